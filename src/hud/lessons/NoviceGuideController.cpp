#include "hud/lessons/NoviceGuideController.h"

#include "board/Hints.h"
#include "board/MainGamePlay.h"
#include "data/settings/Paths.h"
#include "engine/core/Describe.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/motion/ClipPlayer.h"
#include "hud/Fade.h"
#include "hud/Header.h"
#include "hud/lessons/Guidefinger.h"
#include "hud/lessons/LessonBubble.h"
#include "hud/lessons/Lessons.h"
#include "hud/lessons/LessonShade.h"
#include "pieces/CandyController.h"

namespace {

constexpr float ClosingTime = 0.3f;
constexpr float waitHandTime = 2.5f;
constexpr float ReadingTick = 0.5f;
constexpr float GoalToArrow = 0.3f;

const auto noviceGuideControllerDescription = Describe<NoviceGuideController>("NoviceGuideController")
                                                  .Field("Skip", &NoviceGuideController::SkipMaxBtn)
                                                  .Field("Hammer", &NoviceGuideController::HammerObj)
                                                  .Field("WaitNextTime", &NoviceGuideController::waitNextTime)
                                                  .Operation("IsMoveValidNext", &NoviceGuideController::ShowNextOk)
                                                  .Operation("Close_Guide", &NoviceGuideController::Close_Guide)
                                                  .Operation("Close_GuideMax", &NoviceGuideController::Close_GuideMax);

bool IsPaused()
{
	return MainGamePlay::current->GameMode == GameModes::Paused;
}

} // namespace

bool NoviceGuideController::Begin(Object* canvas, Guidefinger* finger)
{
	const Lesson* lesson = Lesson::Of(MainGamePlay::current->level->LevelNumber);
	auto* guide = lesson ? Template(Paths::GuideManager).Make<NoviceGuideController>({}, canvas) : nullptr;
	if (!guide)
		return false;
	current = guide;
	guide->lesson = lesson;
	guide->finger = finger;
	return true;
}

void NoviceGuideController::Start()
{
	teaching = Run(Teach(), "lesson");
}

// ---- The lesson ----

Routine NoviceGuideController::Teach()
{
	MainGamePlay& board = *MainGamePlay::current;
	const LessonBubble* bubble = Get<LessonBubble>();
	Get<LessonShade>()->CoverBoard();
	for (const LessonStep& step : lesson->steps) {
		const bool isFirst = &step == &lesson->steps.front();
		if (!isFirst) {
			HideHand();
			Fade(Get<LessonShade>()->Shade, false);
		}
		if (!isFirst && lesson->manner == Lesson::PlaysBetween) {
			co_await PlayUntilTileStands();
			// The last move may have decided the level.
			if (board.IsWon || (!board.IsTimed() && board.MovesLeft < 1))
				break;
			board.host->CancelBoosters();
			board.SetMode(GameModes::Hint);
		}
		co_await Until([&board, bubble] {
			return !IsPaused() && !board.WhyNotAtRest() && !Header::current->TargetObj->IsActive() &&
			    bubble->TimeToRead() == 0;
		});
		if (step.kind == LessonStep::Move)
			co_await AskForMove(&step);
		else
			co_await Explain(&step);
	}
	co_await Until([] { return !IsPaused(); });
	if (lesson->level == 1)
		board.Run(board.hints->ShowAtRest(), "hint");
	Close_Guide();
}

// Left out if what happened before has taken the move away.
Routine NoviceGuideController::AskForMove(const LessonStep* step)
{
	const MainGamePlay& board = *MainGamePlay::current;
	Match move;
	for (const Cell cell : step->cells)
		move.jewels.emplace_back(board.level->GetJewel(cell.Column, cell.Row));
	targetJewel = move.jewels[0];
	destinationJewel = move.jewels[1];
	const auto isSpecial = [](const CandyController* piece) { return piece && piece->PowerUp != PlainPiece; };
	// A booster for the start may have made one of them special too.
	if (!HasMove() || isSpecial(targetJewel) + isSpecial(destinationJewel) < step->specials)
		co_return;
	task = Task::Move;
	Get<LessonBubble>()->ShowMessage(step->message);
	Get<LessonShade>()->Light(*step, lesson->manner != Lesson::KeepsSceneryBright);
	for (const Cell cell : step->others)
		if (CandyController* piece = board.level->GetJewel(cell.Column, cell.Row))
			piece->SetJewelTipsAni();

	// The board moves as soon as the player has done it.
	const auto isOver = [this, &board] { return task != Task::Move || !board.IsLanded || !HasMove(); };
	while (!isOver()) {
		ShowHand(move);
		const double through = Time::Clock() + waitHandTime;
		co_await Until([&] { return Time::Clock() >= through || (lesson->manner != Lesson::Unhurried && isOver()); });
	}
	task = Task::None;
}

void NoviceGuideController::ShowHand(const Match& move)
{
	finger->object->SetActive(true);
	finger->PointsWithHand = true;
	finger->ShowHint(move);
}

// Something may have gone off meanwhile, or the pieces were dealt anew.
bool NoviceGuideController::HasMove() const
{
	return targetJewel && destinationJewel && targetJewel->IsActive && destinationJewel->IsActive &&
	    MainGamePlay::current->level->IsMove(*targetJewel, *destinationJewel);
}

Routine NoviceGuideController::Explain(const LessonStep* step)
{
	const LessonBubble* bubble = Get<LessonBubble>();
	Get<LessonBubble>()->ShowMessage(step->message);
	Get<LessonShade>()->Light(*step, true);
	if (lesson->manner == Lesson::PointsAtGoal)
		PointAtGoal();
	co_await Until([bubble] { return bubble->TimeToRead() == 0; });
	SkipMaxBtn->SetActive(true);
	task = Task::Read;
	for (float read = 0; read < waitNextTime && task == Task::Read; read += ReadingTick) {
		co_await Seconds(ReadingTick);
		co_await Until([] { return !IsPaused(); });
	}
	task = Task::None;
	SkipMaxBtn->SetActive(false);
}

// From below, where nothing covers the arrow.
void NoviceGuideController::PointAtGoal()
{
	const Object* goal = Object::Find("TopView/Goals/Row/Blocks2");
	if (!goal)
		goal = Object::Find("TopView/Goals/Row/Blocks");
	if (!goal)
		return;
	finger->ShowTap(goal->WorldPosition().Flat() - Vec2{0, GoalToArrow}, 180);
	goal->Get<ClipPlayer>()->Play("TargetBigEffectLoop");
	HammerObj->SetActive(true);
}

// The player tries out what was explained.
Routine NoviceGuideController::PlayUntilTileStands()
{
	MainGamePlay& board = *MainGamePlay::current;
	const int before = board.level->GetMapContainsPuzzle();
	task = Task::TurnTile;
	GiveBoardBack();
	co_await Until([&board, before] {
		return board.GameMode == GameModes::Play && board.level->GetMapContainsPuzzle() < before &&
		    !board.WhyNotAtRest();
	});
	task = Task::None;
}

void NoviceGuideController::Close_Guide()
{
	if (current != this)
		return;
	current = nullptr;
	teaching.Stop();
	GiveBoardBack();
	object->DestroyAfter(Get<LessonBubble>()->TimeToRead() + ClosingTime);
}

void NoviceGuideController::GiveBoardBack()
{
	HideHand();
	Get<LessonShade>()->Lift();
	Get<LessonBubble>()->HideMessages();
	SkipMaxBtn->SetActive(false);
	if (MainGamePlay* board = MainGamePlay::current; board && board->GameMode == GameModes::Hint)
		board->SetMode(GameModes::Play);
}

void NoviceGuideController::HideHand()
{
	finger->PointsWithHand = false;
	finger->object->SetActive(false);
}

// ---- What the player does ----

bool NoviceGuideController::AllowsSwap(const CandyController& piece, const CandyController& other) const
{
	const bool isPair = (&piece == targetJewel.Get() && &other == destinationJewel.Get()) ||
	    (&other == targetJewel.Get() && &piece == destinationJewel.Get());
	return task == Task::TurnTile || (task == Task::Move && isPair && MainGamePlay::current->IsLanded);
}

void NoviceGuideController::ShowNextOk()
{
	HideHand();
	AllowedBooster = Booster::None;
	if (task == Task::Move)
		task = Task::None;
}

void NoviceGuideController::Close_GuideMax()
{
	HideHand();
	if (task != Task::TurnTile)
		task = Task::None;
}
