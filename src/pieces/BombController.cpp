#include "pieces/BombController.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/draw/Text.h"
#include "level/Level.h"

#include <algorithm>
#include <string>

static const auto bombControllerDescription = Describe<BombController>("BombController")
                                                  .Field("Sparkle", &BombController::Sparkle)
                                                  .Field("TimeText", &BombController::TimeText);

static constexpr int Urgent = 3; // from here on the number is red

void BombController::OnEnable()
{
	explosionDelay = MainGamePlay::current->level->BombPhase;
	Sparkle->SetActive(true);
	ShowNumber();
}

void BombController::CountDown()
{
	explosionDelay = std::max(0, explosionDelay - 1);
	ShowNumber();
}

void BombController::ShowNumber()
{
	TimeText->text = std::to_string(explosionDelay);
	TimeText->color = explosionDelay <= Urgent ? Color{0.85f, 0.1f, 0.08f} : Color{0.26f, 0.15f, 0.1f};
}
