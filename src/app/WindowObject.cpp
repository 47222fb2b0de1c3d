/*
 * Opens the window of the prefab that the component's field names, and remembers its object.
 */
#include "app/WindowObject.h"

#include "app/WindowController.h"
#include "data/DataBase.h"

static const auto description = Describe<WindowObject>("WindowObject")
                                    .Field("PopupPrefab", &WindowObject::popupPrefab)
                                    .Operation("Open", &WindowObject::Open);

bool WindowObject::OpenPopup(bool openMust, const std::string& canvas, bool withoutBackground)
{
	// Only openMust gets a window opened during loading.
	if (!openMust && DataBase::WaitLoading())
		return false;
	WindowController* window = WindowController::Open(popupPrefab.Path(), canvas, withoutBackground);
	// A failed opening leaves popup as it was.
	if (window)
		popup = window->object;
	return window;
}
