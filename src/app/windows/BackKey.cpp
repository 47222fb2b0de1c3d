/*
 * Asks for the back key each frame and passes a press to a single receiver.
 */
#include "app/windows/BackKey.h"

#include "app/windows/WindowController.h"
#include "engine/ui/Input.h"

static const auto backKeyDescription = Describe<BackKey>("BackKey").Field("WithoutWindow", &BackKey::WithoutWindow);

void BackKey::Update()
{
	if (!Input::BackPressed())
		return;
	// An open window uses up the press even when its Back() does nothing.
	if (WindowController* window = WindowController::Topmost())
		window->Back();
	else
		WithoutWindow.Fire();
}
