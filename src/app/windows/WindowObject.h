#pragma once

// Where a screen keeps a window that it often opens: the template, and the window that was opened last. While the
// loading screen is up it opens nothing.

#include "engine/core/Component.h"
#include "engine/core/Template.h"

class WindowController;

class WindowObject : public Component
{
public:
	Template popupPrefab;
	Ref<Object> popup; // none once it has closed

	// None if no window opened.
	WindowController* OpenPopup(const std::string& canvas);
	// For buttons.
	void Open() { OpenPopup("Canvas"); }
};
