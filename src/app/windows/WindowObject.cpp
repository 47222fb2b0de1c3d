#include "app/windows/WindowObject.h"

#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"

static const auto windowObjectDescription = Describe<WindowObject>("WindowObject")
                                                .Field("PopupPrefab", &WindowObject::popupPrefab)
                                                .Operation("Open", &WindowObject::Open);

WindowController* WindowObject::OpenPopup(bool openMust, const std::string& canvas, bool withoutBackground)
{
	if (!openMust && DataBase::WaitLoading())
		return nullptr;
	WindowController* window = WindowController::Open(popupPrefab.Path(), canvas, withoutBackground);
	popup = window ? window->object : nullptr;
	return window;
}
