#pragma once

// A window: a template that opens over a screen, dims what lies behind it, and closes again. The topmost one gets the
// back key, and those that it covers step out of sight meanwhile.
//
// A window takes no touch and no back key while it opens, closes or comes back from under another: nobody has seen yet
// what they would touch. A press that began in that time does not count either. It is seen as soon as its pictures have
// been read, but after half a second at the latest.
//
//	auto* shop = WindowController::Open<ShopItemController>("UI/Shop/ShopProp", "Canvas");
//	shop->UpdateItemIcon(hammer);
//	co_await shop->Get<WindowController>()->Closed();

#include "engine/core/Describe.h"
#include "engine/motion/Tween.h"

#include <string>
#include <string_view>

class WindowController : public Component
{
public:
	Color backgroundColor = {10 / 255.0f, 10 / 255.0f, 10 / 255.0f, 0.6f};
	// Offered: a prefix for the names of its clips "Open" and "Close". With the prefix "Open" it has only the clip
	// "Open", which grows it from nothing.
	std::string ActiveName;
	float CloseTime = 0.2f;
	bool OpenFadeIn = false; // offered
	float OpenFadeInTime = 1;
	bool CloseFadeOut = false;
	float CloseFadeOutTime = 1; // also that of the ground behind the window
	std::string ParentCanvasName = "Canvas";
	Ref<Object> m_background;
	// What the back key does in place of closing it.
	Signal OnBack;
	// The player has to choose: the back key does nothing.
	bool IgnoresBack = false;
	// Off for a small tip or question that belongs to the window beneath it.
	bool HidesOthers = true;
	// For what is shown only once: nobody can close the window before so much time has passed. Its close button comes
	// then.
	float ShowTime = 0;

	// Makes the window of a template and opens it, also while the loading screen is up. None without such a template.
	static WindowController* Open(const std::string& path, const std::string& canvas, bool withoutBackground = false);
	// The same, for an opener that fills the window: gives that component of it.
	template <class T>
	static T* Open(const std::string& path, const std::string& canvas, bool withoutBackground = false)
	{
		const WindowController* window = Open(path, canvas, withoutBackground);
		return window ? window->Get<T>() : nullptr;
	}
	// A window of this template is shown.
	static bool IsOpen(std::string_view name);
	// The window that lies above all others and is not closing; none if nothing is open.
	static WindowController* Topmost();

	// For a window that was made by other means and stands on its canvas. Operation "Open".
	void OpenOn(const std::string& canvas) { Appear(canvas, false); } // offered
	// It is gone after CloseTime.
	void Close();
	bool IsClosing() const { return state == State::Closing; }
	// To be awaited: until the window is gone.
	auto Closed()
	{
		return Until([window = Ref<WindowController>(this)] { return !window; });
	}
	// Already when it begins to go: the next one then opens in its place, and the screen stays dark.
	auto Closing()
	{
		return Until([window = Ref<WindowController>(this)] { return !window || window->IsClosing(); });
	}
	// Once another window opens above it: until nothing of this one is seen, and what it shows may change.
	auto Covered()
	{
		return Until([window = Ref<WindowController>(this)] { return !window || window->IsOutOfSight(); });
	}
	// For whatever a tap closes: a double tap's second one does not reach what lay beneath.
	static void CatchSecondTap(Object* canvas);
	// Something is being unwrapped in it for so long. It can't be closed until that has been seen.
	void StayOpen(float seconds);
	// Everything in it can be seen and touched.
	bool Stands() const;
	// The player may close it.
	bool WasSeen() const;
	// The answer to the back key.
	void Back();
	// Out of sight at once; its background stays.
	void Hide(); // offered

	// For the clips with which it comes and goes.
	void MenuOpenClickAudio();
	void MenuCloseClickAudio();

	void Awake() override;
	void Update() override;
	void OnDestroy() override;
	~WindowController() override;

private:
	enum class State
	{
		Unseen, // its pictures are still being read
		InFront,
		Behind, // out of sight under another window, or on the way there or back
		Closing,
	};

	void Appear(const std::string& canvas, bool withoutBackground);
	Routine Come();
	Routine GetReady();
	std::string OpeningClip() const;
	float ComingTime() const;
	void AddBackground();
	void PlayClose();
	void Fade(bool in, float seconds);
	void ShowCloseButton() const;
	bool IsThere() const { return IsShown() && !IsClosing(); }
	bool Covers() const;
	bool IsCovered() const;
	bool IsOutOfSight() const;

	State state = State::Unseen;
	Running coming;
	double came = 0; // when it was first seen
};
