#include "hud/lessons/NoviceGuideController.h"

#include "board/Hints.h"
#include "board/MainGamePlay.h"
#include "data/player/DataBase.h"
#include "data/settings/Paths.h"
#include "data/text/LocalizedText.h"
#include "engine/core/Describe.h"
#include "engine/core/Letters.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "hud/BoosterBar.h"
#include "hud/Header.h"
#include "hud/lessons/Guidefinger.h"
#include "hud/Show.h"
#include "level/Machines.h"
#include "obstacles/blocks/Frog.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"

#include <algorithm>

namespace {

constexpr int GiftLevel = 20; // the first one with a gift on the map
constexpr const char* GiftPanel = "ChallengeLevelAwardShow";
constexpr float ClosingTime = 0.3f;
constexpr float TypingTime = 0.8f;
constexpr float ReadingTime = 1; // at least, of all the words
constexpr float waitHandTime = 2.5f;
constexpr float ReadingTick = 0.5f;
constexpr float GoalToArrow = 0.3f;

const auto noviceGuideControllerDescription = Describe<NoviceGuideController>("NoviceGuideController")
                                                  .Field("Messages", &NoviceGuideController::HintMessagesObj)
                                                  .Field("Bubble", &NoviceGuideController::HintMessagesObj2)
                                                  .Field("Words", &NoviceGuideController::GuideInfoText)
                                                  .Field("Skip", &NoviceGuideController::SkipMaxBtn)
                                                  .Field("Mask", &NoviceGuideController::MaskBg)
                                                  .Field("Shade", &NoviceGuideController::Shade)
                                                  .Field("CellOverGround", &NoviceGuideController::CellOverGround)
                                                  .Field("Marker", &NoviceGuideController::elfPrefab)
                                                  .Field("Hammer", &NoviceGuideController::HammerObj)
                                                  .Field("WaitNextTime", &NoviceGuideController::waitNextTime)
                                                  .Operation("IsMoveValidNext", &NoviceGuideController::ShowNextOk)
                                                  .Operation("Close_Guide", &NoviceGuideController::Close_Guide)
                                                  .Operation("Close_GuideMax", &NoviceGuideController::Close_GuideMax);

void Pulse(const Block& block)
{
	const Vec2 size = block.object->scale;
	Tween(block.object).ScaleTo(size * 0.8f, 0.5f).ScaleTo(size, 0.3f).Repeat(2);
}

bool IsPaused()
{
	return MainGamePlay::current->GameMode == GameModes::Paused;
}

bool ShowsGoals()
{
	return Header::current && Header::current->TargetObj && Header::current->TargetObj->IsActive();
}

void ShowCompanion(bool shown)
{
	const Header* header = Header::current;
	if (header && header->ActiveBooster().empty())
		Show(header->Get<BoosterBar>()->HiddenByInfo, shown);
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
	if (lesson)
		Run(Teach(), "lesson");
	else if (DataBase::Instance()->openedLevel == GiftLevel)
		Run(ShowMain25(), "lesson");
	else
		object->Destroy();
}

// What it shows stands on the canvas but belongs to the board, which moves when the window changes its shape.
void NoviceGuideController::Update()
{
	const float size = 1 / Shade->WorldScale().x;
	const auto lay = [size](const Overlay& overlay) {
		overlay.object->SetWorldPosition(PlaceOf(overlay.cell.Column, overlay.cell.Row));
		overlay.object->scale = {size, size};
	};
	std::ranges::for_each(cellOvergrounds, lay);
	std::ranges::for_each(elfs, lay);

	// The larger the board, the further down.
	const Level* level = lesson ? MainGamePlay::current->level.get() : nullptr;
	const float lower = level ? static_cast<float>(std::max(level->Columns, level->Rows)) / 10 : 0;
	const Box view = Camera::View();
	HintMessagesObj->position.y = object->ToLocal({0, Mix(view.from.y, view.to.y, messageHeight) - lower, 0}).y;
}

void NoviceGuideController::OnDestroy()
{
	if (current == this)
		current = nullptr;
}

// ---- The lesson ----

Routine NoviceGuideController::Teach()
{
	MainGamePlay& board = *MainGamePlay::current;
	MakeOverlays();
	for (const LessonStep& step : lesson->steps) {
		co_await Until(
		    [this, &board] { return !IsPaused() && !board.WhyNotAtRest() && !ShowsGoals() && TimeToRead() == 0; });
		const bool isLast = &step == &lesson->steps.back();
		if (step.kind == LessonStep::Move)
			co_await AskForMove(&step);
		else
			co_await Explain(&step);
		// What comes next builds on the move.
		if (isLast || waits == Wait::ForMove)
			break;
		HideHand();
		Fade(Shade, false);
		if (lesson->manner == Lesson::PlaysBetween)
			co_await PlayUntilTileStands();
	}
	co_await Until([] { return !IsPaused(); });
	if (lesson->level == 1)
		board.Run(board.hints->ShowAtRest(), "hint");
	Close_Guide();
}

Routine NoviceGuideController::AskForMove(const LessonStep* step)
{
	const Level& level = *MainGamePlay::current->level;
	Match move;
	for (const Cell cell : step->cells)
		move.jewels.emplace_back(level.GetJewel(cell.Column, cell.Row));
	targetJewel = move.jewels[0];
	destinationJewel = move.jewels[1];
	waits = Wait::ForMove;
	const auto isSpecial = [](const CandyController* piece) { return piece && piece->PowerUp != PlainPiece; };
	// A booster for the start may have made one of them special too.
	if (!HasMove() || isSpecial(targetJewel) + isSpecial(destinationJewel) < step->specials)
		co_return;
	ShowMessage(step->message);
	Light(*step);
	for (const Cell cell : step->others)
		if (CandyController* piece = level.GetJewel(cell.Column, cell.Row))
			piece->SetJewelTipsAni();

	const auto isOver = [this] { return waits != Wait::ForMove || !HasMove(); };
	if (lesson->manner != Lesson::Unhurried) {
		ShowHand(move, true);
		co_await Until(isOver);
	}
	while (!isOver()) {
		ShowHand(move, false);
		co_await Seconds(waitHandTime);
	}
}

void NoviceGuideController::ShowHand(const Match& move, bool repeats)
{
	if (!finger)
		return;
	finger->object->SetActive(true);
	finger->PointsWithHand = true;
	finger->ShowHint(move, repeats);
}

// Something may have gone off meanwhile, or the pieces were dealt anew.
bool NoviceGuideController::HasMove() const
{
	return targetJewel && destinationJewel && targetJewel->IsActive && destinationJewel->IsActive &&
	    MainGamePlay::current->level->IsMove(*targetJewel, *destinationJewel);
}

Routine NoviceGuideController::Explain(const LessonStep* step)
{
	ShowMessage(step->message);
	Light(*step);
	if (lesson->manner == Lesson::PointsAtGoal)
		PointAtGoal();
	co_await Until([this] { return TimeToRead() == 0; });
	Show(SkipMaxBtn, true);
	waits = Wait::ForReader;
	for (explained = 0; explained < waitNextTime; explained += ReadingTick) {
		co_await Seconds(ReadingTick);
		co_await Until([] { return !IsPaused(); });
	}
	waits = Wait::ForNothing;
	Show(SkipMaxBtn, false);
}

// From below, where nothing covers the arrow.
void NoviceGuideController::PointAtGoal()
{
	const Object* goal = Object::Find("TopView/Goals/Row/Blocks2");
	if (!goal)
		goal = Object::Find("TopView/Goals/Row/Blocks");
	if (!goal || !finger)
		return;
	finger->ShowTap(goal->WorldPosition().Flat() - Vec2{0, GoalToArrow}, 180);
	if (auto* clips = goal->Get<ClipPlayer>())
		clips->Play("TargetBigEffectLoop");
	Show(HammerObj, true);
}

// The player tries for himself what he was told.
Routine NoviceGuideController::PlayUntilTileStands()
{
	MainGamePlay& board = *MainGamePlay::current;
	const int before = board.level->GetMapContainsPuzzle();
	waits = Wait::ForTile;
	GiveBoardBack();
	co_await Until([&board, before] {
		return board.GameMode == GameModes::Play && board.level->GetMapContainsPuzzle() < before &&
		    !board.WhyNotAtRest();
	});
	waits = Wait::ForNothing;
	// The last move may have decided the level.
	if (board.IsWon || (!board.IsTimed() && board.MovesLeft < 1)) {
		Close_Guide();
		co_await NextFrame();
	}
	board.host->CancelBoosters();
	board.SetMode(GameModes::Hint);
}

// Beside the panel that shows what a level has hidden.
Routine NoviceGuideController::ShowMain25()
{
	co_await NextFrame();
	ShowMessage({"25_1", 0.55f});
	Show(SkipMaxBtn, true);
	co_await Until([] { return !Object::Find(GiftPanel); });
	object->Destroy();
}

// ---- What the player does ----

bool NoviceGuideController::AllowsSwap(const CandyController& piece, const CandyController& other)
{
	const MainGamePlay& board = *MainGamePlay::current;
	if (waits == Wait::ForTile)
		return true;
	const bool isPair = (&piece == targetJewel.Get() && &other == destinationJewel.Get()) ||
	    (&other == targetJewel.Get() && &piece == destinationJewel.Get());
	if (!isPair || waits != Wait::ForMove || !board.IsLanded)
		return false;
	waits = Wait::ForNothing;
	return true;
}

void NoviceGuideController::ShowNextOk()
{
	HideHand();
	AllowedBooster.clear();
	if (waits == Wait::ForMove)
		waits = Wait::ForNothing;
}

void NoviceGuideController::Close_GuideMax()
{
	HideHand();
	if (waits == Wait::ForReader)
		explained = waitNextTime;
	else if (waits == Wait::ForMove)
		waits = Wait::ForNothing;
	else
		GiveBoardBack();
}

void NoviceGuideController::Close_Guide()
{
	if (current != this)
		return;
	current = nullptr;
	StopRoutines("lesson");
	GiveBoardBack();
	object->DestroyAfter(TimeToRead() + ClosingTime);
}

void NoviceGuideController::GiveBoardBack()
{
	HideHand();
	Fade(MaskBg, false);
	Fade(Shade, false);
	HideMessages();
	Show(SkipMaxBtn, false);
	if (MainGamePlay* board = MainGamePlay::current; board && board->GameMode == GameModes::Hint)
		board->SetMode(GameModes::Play);
}

void NoviceGuideController::HideHand()
{
	if (!finger)
		return;
	finger->PointsWithHand = false;
	finger->object->SetActive(false);
}

// ---- Light and dark ----

void NoviceGuideController::MakeOverlays()
{
	const Level& level = *MainGamePlay::current->level;
	for (int column = 0; column < level.Columns; column++)
		for (int row = 0; row < level.Rows; row++) {
			if (level.IsNullCell(column, row))
				continue;
			cellOvergrounds.push_back({{column, row}, CellOverGround.Make(Shade)});
		}
}

static const Frog* BlockAt(Cell cell)
{
	return dynamic_cast<const Frog*>(MainGamePlay::current->level->GetBlockAtLocation(cell.Column, cell.Row));
}

static bool Stands(LessonStep::Kind kind, Cell cell)
{
	switch (kind) {
	case LessonStep::Marked:
		return BlockAt(cell);
	case LessonStep::Tiles:
		return dynamic_cast<const PuzzleTile*>(BlockAt(cell));
	case LessonStep::Cells:
	case LessonStep::Blocks:
		return true;
	default:
		return MainGamePlay::current->level->GetJewel(cell.Column, cell.Row);
	}
}

void NoviceGuideController::Light(const LessonStep& step)
{
	Fade(MaskBg, lesson->manner != Lesson::KeepsSceneryBright);
	Fade(Shade, true);
	for (const Overlay& marker : std::exchange(elfs, {}))
		marker.object->Destroy();
	for (const Overlay& overlay : cellOvergrounds) {
		const auto isHere = [&overlay](Cell cell) { return cell == overlay.cell; };
		const bool lit = std::ranges::any_of(step.others, isHere) ||
		    (std::ranges::any_of(step.cells, isHere) && Stands(step.kind, overlay.cell));
		overlay.object->SetActive(!lit);
		if (const Frog* block = lit && step.kind == LessonStep::Blocks ? BlockAt(overlay.cell) : nullptr)
			Pulse(*block);
		if (lit && step.kind == LessonStep::Marked)
			elfs.push_back({overlay.cell, elfPrefab.Make(Shade)});
	}
	Update();
}

// ---- The message ----

void NoviceGuideController::ShowMessage(const LessonMessage& message)
{
	CancelCalls("hide");
	readUntil = Time::Now() + TypingTime + ReadingTime;
	messageHeight = message.height;
	// Below the board it takes the place of the companion.
	ShowCompanion(messageHeight > 0.5f);
	Update();
	Show(HintMessagesObj, true);
	if (message.entry != LessonMessage::WordsOnly)
		HintMessagesObj2->Play("novice01");
	if (message.entry == LessonMessage::WithSound)
		Effects::Sound("BoardMove");
	GuideInfoText->SetKey(std::string("IDS_COMMON_GUIDE_") + message.words);
	auto* text = GuideInfoText->Get<Text>();
	// The letters that are still to come keep their room, so that the lines stand still.
	const auto type = [text, words = text->text](float part) {
		std::size_t seen = 0;
		while (static_cast<float>(seen) < part * static_cast<float>(words.size()))
			NextLetter(words, seen);
		text->text = words.substr(0, seen) + "<color=#00000000>" + words.substr(seen) + "</color>";
	};
	type(0);
	Tween::StopAll(text->object);
	Tween(text).Each(TypingTime, type).Ease(Ease::Linear);
}

void NoviceGuideController::HideMessages()
{
	const auto hide = [this] {
		if (HintMessagesObj->IsActive())
			HintMessagesObj2->Play("novice02");
		ShowCompanion(true);
	};
	After(TimeToRead(), hide, "hide");
}

float NoviceGuideController::TimeToRead() const
{
	return std::max(readUntil - Time::Now(), 0.0f);
}
