#pragma once

// A window: a template that opens over a screen, dims what lies behind it, and closes again. Windows know nothing of
// each other; whoever must not open a second one looks whether one is open.
//
//	WindowController::Open("UI/Shop/ShopWin", "Canvas");
//	if (!WindowController::IsOpen("ShopWin")) ...

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

#include <string>
#include <string_view>

class WindowController : public Component
{
public:
	Color backgroundColor = {10 / 255.0f, 10 / 255.0f, 10 / 255.0f, 0.6f};
	// Its animator's states are this with "Open" and "Close" behind. "Open" alone grows the window from nothing and has
	// no way back; "UseOther" leaves its looks to somebody else.
	std::string ActiveName;
	float CloseTime = 0.2f;
	bool OpenFadeIn = false;
	float OpenFadeInTime = 1;
	bool CloseFadeOut = false;
	float CloseFadeOutTime = 1; // also that of the ground behind the window
	std::string ParentCanvasName = "Canvas";
	Ref<Object> m_background;

	// Makes the window of a template and opens it, also while the loading screen is up. None without such a template.
	static WindowController* Open(const std::string& path, const std::string& canvas, bool withoutBackground = false);
	// A window of this template is shown.
	static bool IsOpen(std::string_view name);
	// The window that lies above all others there; none if nothing is open.
	static WindowController* Topmost(const Object& canvas);

	// For a window that was made by other means and stands on its canvas. Operation "Open".
	void OpenOn(const std::string& canvas) { Appear(canvas, false); }
	// It is gone after CloseTime.
	void Close();
	// Out of sight at once; its background stays.
	void Hide();

	// For the clips with which it comes and goes.
	void MenuOpenClickAudio();
	void MenuCloseClickAudio();

	void OnDestroy() override;

private:
	void Appear(const std::string& canvas, bool withoutBackground);
	void AddBackground();
	void PlayClose();
	void Fade(bool in, float seconds);
	Routine RunPopupDestroy();
};
