/*
 * Lets the number on the screen follow the MovesLeft of the board. Each frame Update calls Count,
 * which first takes off the moves held back by living Coming objects; their sum, onTheWay, is
 * static and so shared. A rise is then shown in steps, a fall at once.
 */
#include "hud/LevelSteps.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

#include <algorithm>

namespace {

constexpr float CountTime = 0.1f;
constexpr int Few = 5;

const auto levelStepsDescription = Describe<LevelSteps>("LevelSteps")
                                       .Field("MovesNumber", &LevelSteps::MovesNumber)
                                       .Field("Jump", &LevelSteps::Jump)
                                       .Field("FewColor", &LevelSteps::FewColor);

} // namespace

void LevelSteps::Awake()
{
	current = this;
	usual = MovesNumber->color;
}

void LevelSteps::OnEnable()
{
	Show(MainGamePlay::current ? MainGamePlay::current->MovesLeft : 0);
}

bool LevelSteps::IsAddMoving() const
{
	// Moves on their way are not taken off here, so this can be true before the counting starts.
	return MoveCount < MainGamePlay::current->MovesLeft;
}

void LevelSteps::Update()
{
	Count();
	// Once the level is won, few moves are no danger.
	MovesNumber->color = MoveCount <= Few && !MainGamePlay::current->IsWon ? FewColor : usual;
}

void LevelSteps::Count()
{
	// One of those on their way may have been spent already.
	const int left = std::max(MainGamePlay::current->MovesLeft - onTheWay, 0);
	if (left == MoveCount)
		return;
	if (left > MoveCount) {
		waited += Time::Delta();
		if (waited < CountTime)
			return;
		waited = 0;
	}
	// From 3 to 8 it shows 4, 5 and so on, at least 0.1 seconds apart; from 8 to 6 it goes
	// straight to 6.
	Show(left > MoveCount ? MoveCount + 1 : left);
	Jump->Play();
}

void LevelSteps::Show(int moves)
{
	MoveCount = moves;
	MovesNumber->text = std::to_string(moves);
}
