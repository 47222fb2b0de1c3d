/*
 * Leaves for the scene named in the component's Scene field, and passes on the name of a window to
 * open there.
 */
#include "app/SceneJumpController.h"

#include "app/Transition.h"
#include "engine/Describe.h"

static const auto description = Describe<SceneJumpController>("SceneJumpController")
                                    .Field("Scene", &SceneJumpController::scene)
                                    .Operation("Go", &SceneJumpController::Go);

void SceneJumpController::PerformTransition(const std::string& openWindow)
{
	Transition::LoadLevel(scene, openWindow);
}
