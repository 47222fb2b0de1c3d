#pragma once

// The game on a phone, as a player sees and touches it. A test begins where its player stands:
//
//	Phone phone;           // new, or as it was left with that folder
//	phone.Start();         // the start screen; GoToMap() walks on from there
//
//	UsedPhone phone;       // somebody has played up to level 30
//	phone.OpenMap();       // the map, without the windows that greet the player
//	phone.Play(R"(...)");  // a board of the test's own (see resources/levels), at its first rest
//	phone.Enter(33);       // a level of the game, the newest; EndLevel(true) wins it
//
// and then does what a player does:
//
//	struct Shop : testing::Test, UsedPhone {};
//
//	TEST_F(Shop, WhatIsBoughtIsThereAtOnce)
//	{
//		data.SaveSingleBreaker(0);
//		SetCoins(860);
//		Play(Plain);
//		Tap("Hammer");
//		Tap("Three");
//		WaitForWindow("ShopProp(Clone)", false);
//		EXPECT_EQ(Words("Hammer/Digits/Amount"), "3");
//	}
//
// What cannot be done, or does not come, is thrown. With GLIMMERWAY_SHOTS=<folder> every Look leaves its picture there,
// if there is such a folder, and GLIMMERWAY_LANGUAGE=German chooses the words.

#include "board/MainGamePlay.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/rewards/Award.h"
#include "engine/core/World.h"
#include "platform/Device.h"

#include <functional>
#include <gmock/gmock.h>
#include <map>

// What the player owns, by item number. Companions count one each, endless lives and the double buff in minutes.
using Stock = std::map<int, int>;
Stock operator+(Stock stock, const Award& award);

constexpr int Day = 86400; // by which a test's calendar advances

// What is shown by that name, also by path: The("Canvas/Map").Get<ScrollList>().
Object& The(std::string_view name);

// The caller's line, to be named if nothing comes. (Clang 14 has no std::source_location.)
struct SourceLine
{
	const char* file = __builtin_FILE();
	int number = __builtin_LINE();
};

class Phone
{
public:
	// A small board, on which the hammer is of use.
	static const std::string Plain;

	explicit Phone(const std::filesystem::path& folder = {});
	~Phone() { device->preferences.Flush(); }

	// ---- Where it begins ----

	// Somebody has played up to this level.
	static void Reach(int level, int coins = 0);
	void Start();
	// From the start screen. The windows that greet the player there are sent away.
	void GoToMap();
	void OpenMap();
	void Play(const std::string& level);
	// The board of the level that was chosen; its first frame has not run yet.
	void OpenBoard();
	void Enter(int level);
	// The game has a store, a mailbox and pages on the web.
	static void Publish();
	// The advertising service, with a video loaded.
	void StartAds();

	// ---- What the player does ----

	// Steps of a Script.
	void Do(const std::string& steps);
	// Taps, and gives windows the time to open or close.
	void Tap(const std::string& name);
	// Replaces what the field holds.
	void Write(const std::string& field, const std::string& text);
	// On the start screen. AskFor only answers the account window, SignIn also waits for the cloud.
	void AskFor(const std::string& name);
	void SignIn(const std::string& name);
	// With the back key, one after the other.
	void SendWindowsAway();
	// Takes what every open reward window shows, until all has flown home.
	void Collect();
	// From the loading screen before a level to so long after the window at its end has opened, without playing it.
	void EndLevel(bool won, int score = 0, float seconds = 3);

	void Frames(int count);
	void Seconds(float seconds) { Frames(int(seconds * 60)); }
	void WaitFor(const std::function<bool()>& test, float seconds = 20, SourceLine where = {});
	void UntilRest(SourceLine where = {});
	// Until it stands there, or until it is gone.
	void WaitForWindow(const std::string& name, bool open = true, SourceLine where = {});

	// ---- What there is to see ----

	static bool Shows(const std::string& name) { return Object::Find(name); }
	static std::string Words(const std::string& label);
	// Draws the screen. No text on it may be a key without words.
	void Look(const std::string& name) const;

	static DataBase& Data() { return *DataBase::Instance(); }
	static Stock Owned();
	static void SetCoins(int coins) { Data().SavePlayerCoin(coins - Data().playerCoin); }
	int Stored(const char* key) const { return device->preferences.GetInt(key); }
	// The addresses that were opened since the last call.
	std::vector<std::string> Opened() const { return std::exchange(device->links->opened, {}); }

	TestDevice device;
	World world;
	MainGamePlay* board = nullptr; // the last one that was opened

private:
	// Plays on until the test holds. False if it does not in that time.
	bool Comes(const std::function<bool()>& test, float seconds = 20);

	Ref<Object> scene; // around it
};

// The introduction has been seen. It is 16 October 2023, unless the test sets the calendar, in the time of the autumn
// gifts. The winning streak runs from 20 November to the end of that month.
class UsedPhone : public Phone
{
public:
	explicit UsedPhone(const std::filesystem::path& folder = {});

	DataBase& data = Data();
	BaseConfig& config = *BaseConfig::Instance();
	// Everything that reward windows have shown.
	Award shown;
};
