#include "hud/Header.h"

#include "app/windows/WindowController.h"
#include "board/BlastTipsController.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/reports/Reports.h"
#include "data/settings/BaseConfig.h"
#include "data/settings/Choices.h"
#include "data/text/LocalizedText.h"
#include "economy/ads/AdsFactory.h"
#include "economy/events/BuffWiningManager.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "engine/run/Runner.h"
#include "engine/ui/Input.h"
#include "hud/BoosterBar.h"
#include "hud/lessons/Guidefinger.h"
#include "hud/lessons/NoviceGuideController.h"
#include "hud/LevelStartWinController.h"
#include "hud/Show.h"
#include "level/Level.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"

#include <algorithm>

namespace {

constexpr const char* LevelEndWindow = "UI/Play/LevelEndWindow/LevelEndWindow";
constexpr float PauseDelay = 0.2f;
constexpr float GoalsAppear = 0.8f;
constexpr float GoalsSeen = 0.25f;
constexpr float TestSpeed = 100;
constexpr float SinkTime = 0.2f; // of the boosters, off the lower edge of the screen

const auto headerDescription = Describe<Header>("Header")
                                   .Field("TopView", &Header::TopView)
                                   .Field("DownView", &Header::DownView)
                                   .Field("MovesObj", &Header::MovesObj)
                                   .Field("TimeObj", &Header::TimeObj)
                                   .Field("LevelNumber", &Header::LevelNumber)
                                   .Field("TargetObj", &Header::TargetObj)
                                   .Field("Cleared", &Header::LevelClearedMessageObj)
                                   .Field("Message", &Header::Message)
                                   .Field("MessageText", &Header::MessageText)
                                   .Field("QuickEnd", &Header::quickEnd)
                                   .Field("Energy", &Header::Energy)
                                   .Field("Tester", &Header::Tester)
                                   .Field("Finger", &Header::HintHandObj)
                                   .Operation("Back", &Header::Back)
                                   .Operation("ShowPauseMenu", &Header::ShowPauseMenu)
                                   .Operation("ShowLaserWin", &Header::ShowLaserWin)
                                   .Operation("SetRandomJewelLaser", &Header::SetRandomJewelLaser)
                                   .Operation("QuickEndFun", &Header::QuickEndFun)
                                   .MayLack("Finger");

// From its first picture on, even if it was still to be seen.
void ShowAgain(const Ref<Object>& object)
{
	Show(object, false);
	Show(object, true);
}

void Sink(const Ref<Object>& view)
{
	constexpr float Depth = 200;
	if (!view->IsActive())
		return;
	for (Object* part : view->Children())
		Tween(part).MoveBy({0, -Depth}, SinkTime).Ease(Ease::InQuad);
	Fade(view, false);
}

} // namespace

void Header::Awake()
{
	current = this;
	BaseConfig& config = *BaseConfig::Instance();
	DataBase& data = *DataBase::Instance();
	data.CurrentSence = "PlayNew";
	// Nothing that the last level has brought comes home from this one.
	data.PassLevelAddStarNum = data.zhuCoinCurAdd = data.collect02CurAdd = 0;
	data.IsPassMaxLevel = false;
	data.ResetNum();
	data.BuyMoveTimesCur = 0;
	data.AddMoveTimes = 0;
	if (data.OneLevelFailId != LevelFactory::LevelToPlay())
		data.OneLevelFailCur = 0;
	Effects::Sparing = Choices::powersavingmode == 1;
	Time::SetScale(data.AutoRunLevel ? TestSpeed : Choices::speed_multiple());
	Runner::SetFrameRate(config.frame_number != 0 ? config.frame_number : 60);
	MainGamePlay* board = MainGamePlay::current;
	if (!board)
		return;
	board->host = this;
	start = BringAlong();
	records.Begin(start);
	board->testMode = data.AutoRunLevel || data.AutoRunLevelTestPass;
	board->testPass = data.AutoRunLevelTestPass;
	board->Listen([self = Ref<Header>(this)](const PlayEvent& event) {
		if (self)
			self->Hear(event);
	});
	// Read now, it opens in half the time.
	Template(LevelEndWindow).Check();
}

void Header::OnDestroy()
{
	if (current == this)
		current = nullptr;
}

BoosterBar& Header::Bar() const
{
	return *Get<BoosterBar>();
}

LevelStart Header::BringAlong()
{
	DataBase& data = *DataBase::Instance();
	const int level = LevelFactory::LevelToPlay();
	givenByStreak = BuffWiningManager::StartLevel(level);
	std::array<bool, 3> boosters{};
	for (int i = 0; i < 3; i++) {
		const int item = ItemId::Item7 + i;
		const bool isChosen = std::exchange(data.beginChoose[std::size_t(i)], false) && data.Stock(item) > 0;
		boosters[std::size_t(i)] = i < givenByStreak || isChosen;
	}
	return {
	    .level = level,
	    .failures = data.OneLevelFailCur,
	    .newest = level == data.openedLevel,
	    .firstLevel = data.openedLevel == 1,
	    .twoLines = boosters[0],
	    .threeMoves = boosters[1],
	    .areaBomb = boosters[2],
	    .videoReward = std::exchange(data.beginChooseAds, false),
	};
}

// Testers type these in; whatever they say, pieces come down.
Fall Header::FallOfPieces() const
{
	constexpr float slowest = -0.5f;
	const BaseConfig& config = *BaseConfig::Instance();
	const DataBase& data = *DataBase::Instance();
	const bool testRun = data.AutoRunLevel || data.AutoRunLevelTestPass;
	return {
	    .start = std::min(config.drop_gravity.y, slowest),
	    .gain = std::min(config.drop_speed.y, testRun ? std::min(config.drop_gravity_y, 0.0f) : 0.0f),
	    .most = std::max(config.drop_gravity_springback.y, config.drop_speed_max),
	    .bounceTime = config.bounce_time,
	    .bounceHeight = config.bounce_height,
	};
}

void Header::SlideIn()
{
	const MainGamePlay& board = *MainGamePlay::current;
	puzzleTiles = board.level->PuzzleLeft;
	Show(MovesObj, !board.IsTimed());
	Show(TimeObj, board.IsTimed());
	Show(TopView, true);
	Show(DownView, true);
	Show(Energy, DataBase::Instance()->IsOpenLaser());
	Show(Tester, DataBase::Instance()->selfrunlevel);
	if (LevelFactory::IsByChance())
		LevelNumber->Show("IDS_COMMON_HUD_LEVEL_TOP", {std::to_string(LevelFactory::MaxTopLevel)});
	else
		LevelNumber->Show("IDS_COMMON_HUD_LEVEL", {std::to_string(LevelFactory::CurrentLevel)});
	Bar().SetUp();
	ShowBanner();
	LiftBoard();
	Arrange();
	SendDataAnalytics("StartLevel");
}

void Header::Update()
{
	const MainGamePlay* board = MainGamePlay::current;
	if (board && board->level)
		Arrange();
}

void Header::Back()
{
	const MainGamePlay* board = MainGamePlay::current;
	// The goals that are shown before a level take the key themselves.
	if (!board || !board->level || board->GameMode == GameModes::Paused || TargetObj->IsActive())
		return;
	if (quickEnd->IsActive())
		QuickEndFun();
	else
		ShowPauseMenu();
}

void Header::Hear(const PlayEvent& event)
{
	DataBase& data = *DataBase::Instance();
	switch (event.kind) {
	case PlayEvent::ModeChanged:
		if (HasEnded(static_cast<GameModes>(event.amount)))
			CancelBoosters();
		NoteEnd(static_cast<GameModes>(event.amount));
		break;
	case PlayEvent::FewMoves:
		ShowMessage("IDS_COMMON_HUD_LOW_MOVES");
		break;
	case PlayEvent::Dealt:
		if (event.amount == 1)
			ShowMessage("IDS_COMMON_HUD_NO_MOVES");
		break;
	case PlayEvent::PieceGone:
		if (event.name == "red")
			data.AddRedCandyNum(1);
		else if (event.name == "butterfly")
			data.AddButterflyNum(1);
		break;
	case PlayEvent::Scored:
		if (const MainGamePlay& board = *MainGamePlay::current; board.IsWon && !board.IsOver())
			NoteWin();
		break;
	default:
		break;
	}
}

void Header::ShowMessage(const std::string& key)
{
	MessageText->SetKey(key);
	ShowAgain(Message);
	Effects::Sound("Notice");
}

void Header::NoteEnd(GameModes mode)
{
	const MainGamePlay& board = *MainGamePlay::current;
	if (HasEnded(mode) && mode != GameModes::LevelCleared)
		records.End("Loser", board, Bar().UseItemNum);
	else if (mode == GameModes::Quit)
		records.End("Quit", board, Bar().UseItemNum);
}

// ---- Pause ----

// The first touch only gives a chosen booster back.
void Header::ShowPauseMenu()
{
	if (!Bar().ActiveBooster.empty())
		CancelBoosters();
	else if (pausing.IsOver())
		pausing = Run(OpenPause(), "pause");
}

Routine Header::OpenPause()
{
	co_await Seconds(PauseDelay);
	MainGamePlay& board = *MainGamePlay::current;
	// What comes with bought moves is still on its way.
	co_await Until([&board] { return board.GameMode != GameModes::Paused || WindowController::Topmost(); });
	if (board.HasBegun() && !board.IsWon && board.WhyNotAtRest())
		co_await FinishMove();
	if (!IsPlayed(board.GameMode) || board.IsWon || WindowController::IsOpen("pause"))
		co_return;
	CancelBoosters();
	WindowController::Open(Paths::Pause, "Canvas");
	// The hand of a lesson stays, under the window.
	if (!NoviceGuideController::current)
		HideHint();
}

// What is under way is played to its end at once, so that a pause finds nothing half done and a move cannot be left
// before it has won.
Routine Header::FinishMove()
{
	World::Current().AfterFrame([] {
		World::Current().PlayUnseen([board = Ref(MainGamePlay::current)] {
			return !board || board->IsWon || board->GameMode == GameModes::Paused || HasEnded(board->GameMode) ||
			    !board->WhyNotAtRest();
		});
	});
	co_await NextFrame();
	co_await Until([] { return World::Current().IsSeen(); });
}

// ---- The start ----

Routine Header::ShowGoals()
{
	if (MainGamePlay::current->testMode)
		co_return;
	TargetObj->SetActive(true);
	const double sound = Time::Clock() + GoalsAppear;
	const double end = sound + MainGamePlay::current->TargetWaitTime;
	co_await Until([] { return !DataBase::WaitLoading(); });
	const double seen = Time::Clock() + GoalsSeen;
	// Who has seen enough taps.
	const auto isOver = [seen](double when) {
		const bool taps = Input::First().phase == Input::Phase::Ended && Input::First().since >= seen;
		return Time::Clock() >= when || taps || (Input::BackPressed() && Time::Clock() >= seen);
	};
	co_await Until([=] { return isOver(sound); });
	Effects::Sound("ReadyGo");
	co_await Until([=] { return isOver(end); });
	if (auto* clips = TargetObj->Get<ClipPlayer>())
		clips->Play("close");
	else
		TargetObj->SetActive(false);
}

// What the player has chosen leaves his stock. What his streak gives costs him nothing.
void Header::TakeAlong(const LevelStart& found)
{
	DataBase& data = *DataBase::Instance();
	const std::array boosters = {found.twoLines, found.threeMoves, found.areaBomb};
	for (int i = givenByStreak; i < 3; i++)
		if (const int item = ItemId::Item7 + i; boosters[std::size_t(i)])
			data.SaveStock(item, data.Stock(item) - 1);
}

Routine Header::ShowGifts(std::vector<Gift> gifts)
{
	co_await LevelStartWinController::Show(std::move(gifts));
}

// ---- Lessons ----

bool Header::StartLesson()
{
	return NoviceGuideController::Begin(object->Parent(), HintHandObj);
}

bool Header::AllowsSwap(CandyController& piece, CandyController& other)
{
	return !NoviceGuideController::current || NoviceGuideController::current->AllowsSwap(piece, other);
}

bool Header::AllowsBooster(std::string_view booster, int /*column*/, int /*row*/)
{
	return !NoviceGuideController::current || NoviceGuideController::current->AllowedBooster == booster;
}

void Header::LessonStepDone()
{
	if (NoviceGuideController::current)
		NoviceGuideController::current->ShowNextOk();
}

// ---- While playing ----

void Header::ShowHint(const Match& hint)
{
	if (!HintHandObj)
		return;
	HintHandObj->object->SetActive(true);
	HintHandObj->ShowHint(hint, false);
}

void Header::HideHint()
{
	if (HintHandObj)
		HintHandObj->object->SetActive(false);
}

std::string_view Header::ActiveBooster() const
{
	return Bar().ActiveBooster;
}

void Header::CancelBoosters()
{
	Bar().CancelBoosters();
}

void Header::SpendBooster(std::string_view booster)
{
	Bar().SpendBooster(booster);
}

void Header::ShowLaserWin()
{
	if (IsPlayed(MainGamePlay::current->GameMode))
		CancelBoosters();
}

void Header::SetRandomJewelLaser()
{
	if (CandyController* piece = MainGamePlay::current->level->GetRandomNonePowerUpJewelWithoutChain())
		piece->SetPowerUp(LaserPiece, false);
}

// ---- Windows, and the end ----

// Until the player has closed it, and any shop that was opened from it.
Routine Header::WaitForWindow(std::string path)
{
	if (!WindowController::Open(path, "Canvas"))
		co_return;
	co_await NextFrame();
	const std::string name = path.substr(path.rfind('/') + 1);
	const std::string* window = &name;
	co_await Until([window] {
		return !WindowController::IsOpen(*window) && !WindowController::IsOpen("ShopWin") &&
		    !WindowController::IsOpen("ShopProp");
	});
}

Routine Header::OfferMoves()
{
	Bar().OfferMoves(true);
	co_await WaitForWindow(Paths::LoadingBoard);
	Bar().OfferMoves(false);
}

Routine Header::OfferBombRescue()
{
	co_await WaitForWindow(Paths::LoadingBomb);
}

Routine Header::ShowTimeOver()
{
	CancelBoosters();
	const Ref<Object> banner = Template(Paths::Timeover).Make(object);
	co_await Until([banner] { return !banner; });
}

Routine Header::LetPraiseEnd()
{
	const auto* tips = MainGamePlay::current->object->GetInChildren<BlastTipsController>();
	while (tips->messageObject->IsActive())
		co_await NextFrame();
}

Routine Header::ShowCleared()
{
	ShowAgain(LevelClearedMessageObj);
	co_await Until([this] { return !LevelClearedMessageObj->IsActive(); });
}

void Header::ShowQuickEnd(bool shown)
{
	if (shown)
		Sink(DownView);
	Show(quickEnd, shown);
}

void Header::QuickEndFun()
{
	Show(quickEnd, false);
	MainGamePlay::current->QuickEnd();
}

void Header::SlideOut()
{
	Sink(DownView);
	// The bar would move into its place.
	After(SinkTime, AdsFactory::HideBanners);
}

void Header::OpenLevelEnd()
{
	WindowController::Open(LevelEndWindow, "CanvasH");
}
