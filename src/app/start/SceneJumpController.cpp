/*
 * Passes the scene set in the template or by SetMapName on to Transition, along with the window to
 * open.
 */
#include "app/start/SceneJumpController.h"

#include "app/start/Transition.h"
#include "engine/core/Describe.h"

static const auto sceneJumpControllerDescription =
    Describe<SceneJumpController>("SceneJumpController").Field("Scene", &SceneJumpController::scene);

void SceneJumpController::PerformTransition(const std::string& openWindow)
{
	Transition::LoadLevel(scene, openWindow);
}
