/*
 * Opens the window of popupPrefab on a given canvas and remembers its object in `popup`.
 */
#include "app/windows/WindowObject.h"

#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"

static const auto windowObjectDescription = Describe<WindowObject>("WindowObject")
                                                .Field("PopupPrefab", &WindowObject::popupPrefab)
                                                .Operation("Open", &WindowObject::Open);

WindowController* WindowObject::OpenPopup(const std::string& canvas)
{
	// Returns before `popup` is touched, so an earlier one stays remembered.
	if (DataBase::WaitLoading())
		return nullptr;
	WindowController* window = WindowController::Open(popupPrefab.Path(), canvas);
	// A window that could not be made clears `popup`.
	popup = window ? window->object : nullptr;
	return window;
}
