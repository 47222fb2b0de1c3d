#pragma once

// The start of the game. A bar fills while everything that is there in every scene comes into being. Who has never
// played agrees to the privacy policy and goes straight into the first level; everybody else finds the button that
// leads to the map, and can sign in (SplashSignIn.cpp).

#include "engine/core/Component.h"
#include "platform/Cloud.h"

#include <optional>
#include <string>

class Image;
class SceneJumpController;
class Text;
class WindowObject;

class Splash : public Component
{
public:
	static inline Ref<Splash> current;
	// The player comes back here to sign in or out, and need not say so twice.
	static inline bool asksForAccount = false;

	Ref<Object> ShowLoginObj; // the panel with the button
	Ref<Object> FacebookObj;  // and that for the account
	Ref<SceneJumpController> SplashScene;
	Ref<Text> VersionText;
	Ref<Object> BgMusic;
	Ref<Object> LogObj; // for testers

	// Nobody has been sent into a level yet.
	static bool IsFirstPlay();
	// The program's first start is `Start`, then `GameInit` while the bar fills, and `ShowLogin` once it is full. For a
	// player who comes back from another scene there is no bar, and `ShowLogin` follows at once.
	void GameInit();
	Routine ShowLogin();
	void OnClickLeve(bool PlayBtnMusic);
	// Into the level that is current, past the map.
	void OnClickLeve2();
	void ShowQuitWin();

	// The sign-in.
	Ref<Object> FbNoLoginBtn;
	Ref<Object> FbLoginBtn; // with the name of who is signed in
	Ref<Text> FbLoginNameText;
	Ref<WindowObject> FacebookWait;
	Ref<WindowObject> FacebookLogin;
	Ref<WindowObject> FacebookFail;

	void FbLoginButtonClick();
	// Ends the attempt that may still wait, signs out, and says so.
	void FbLoginFailWinOpen();
	// Asks whether to sign out.
	void CallFBLogout();
	void CallFBLogoutOk();
	void OnFacebookLikeClick();

	void Awake() override { current = this; }
	void Start() override;

private:
	void InitUMP();
	void PlayFirstLevel();
	void Leave(const std::string& scene);
	Routine OnClickLeveWait(bool PlayBtnMusic);

	// Whoever has played before hears music at once, and goes on with the account so much later.
	Routine OnLoadingCompleted(float waitTime);
	// Goes on with whoever the social network still knows.
	void GoOnSignedIn();
	void ShowAccount() const;
	Routine LogIn();
	Routine FireBaseLogin();
	Routine SetUsersInfo(Cloud::Account account);
	void JoinGame(const Cloud::Account& account, const Cloud::Node& copies, std::optional<bool> isTheirs);
	Running attempt; // to sign in
	void CloseLoadingBg(const std::string& errorStr = {}, float waitTime = 0) const;
};

class LoadWaiting : public Component
{
public:
	Ref<Image> loadbar;
	Ref<Splash> Login;

	void Start() override;

private:
	Routine Load();
};
