#include "board/MainGamePlay.h"

#include "board/BoardBuilder.h"
#include "board/Boosters.h"
#include "board/Dealing.h"
#include "board/Ending.h"
#include "board/Goals.h"
#include "board/Hints.h"
#include "board/Judge.h"
#include "board/Refill.h"
#include "board/SelfPlay.h"
#include "board/Turn.h"
#include "catalogue/LevelFactory.h"
#include "data/settings/BaseConfig.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Input.h"
#include "level/Level.h"
#include "level/Machines.h"
#include "obstacles/fixtures/RopeController.h"
#include "obstacles/fixtures/SugarMonster.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/BombController.h"
#include "pieces/CandyController.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>

namespace {

// Every so many failures in a row, a level loses a colour for the next try. If it needs all that it has, it gives a
// third more moves, then two thirds, and so on. Not so the last levels of the map.
constexpr int FailuresPerHelp = 5;
constexpr int LastLevelsStayHard = 30;
constexpr int FewestColours = 4;

PlayHost nobody;

const auto mainGamePlayDescription = Describe<MainGamePlay>("MainGamePlay")
                                         .Rank(-10)
                                         .Field("TilePrefab", &MainGamePlay::TilePrefab)
                                         .Field("RimPrefab", &MainGamePlay::RimPrefab)
                                         .Field("TeleporterPrefabs", &MainGamePlay::TeleporterPrefabs)
                                         .Field("ChrocodilePrefab", &MainGamePlay::ChrocodilePrefab)
                                         .Field("RopePrefab", &MainGamePlay::RopePrefab)
                                         .Field("DropperPrefab", &MainGamePlay::DropperPrefab)
                                         .Field("ArrowPrefab", &MainGamePlay::ArrowPrefab)
                                         .Field("LeaveSprite", &MainGamePlay::LeaveSprite)
                                         .Field("Cells", &MainGamePlay::Cells)
                                         .Field("GameCamera", &MainGamePlay::GameCamera);

} // namespace

// Testers type these in; whatever they say, pieces come down.
Fall PlayHost::FallOfPieces() const
{
	constexpr float slowest = -0.5f;
	const Tuning& tuning = *BaseConfig::Instance();
	return {
	    .start = std::min(tuning.drop_gravity.y, slowest),
	    .gain = std::min(tuning.drop_speed.y, 0.0f),
	    .most = std::max(tuning.drop_gravity_springback.y, tuning.drop_speed_max),
	    .bounceTime = tuning.bounce_time,
	    .bounceHeight = tuning.bounce_height,
	};
}

LevelStart PlayHost::LevelToStart()
{
	return {.level = LevelFactory::CurrentLevel};
}

MainGamePlay::MainGamePlay() : host(&nobody) {}
MainGamePlay::~MainGamePlay() = default;

void MainGamePlay::Awake()
{
	current = this;
}

// A test starts its own level before the first frame.
void MainGamePlay::Start()
{
	if (level)
		return;
	const LevelStart asked = host->LevelToStart();
	StartGame(LevelFactory::GetLevel(asked.level), asked);
}

void MainGamePlay::StartGame(LevelDesign design, const LevelStart& start)
{
	level = std::make_unique<Level>(std::move(design));
	SetMode(GameModes::Init);

	level->JewelTypes = std::clamp(level->JewelTypes, 0, static_cast<int>(level->Colors.size()));
	level->Colors.resize(static_cast<std::size_t>(level->JewelTypes));

	MovesLeft = level->MaxMoves;
	SecondsLeft = static_cast<float>(level->TimeLimit);
	Score = 0;
	CandyController::ComboHitCounter = 0;
	refill = std::make_unique<Refill>(*this);
	turn = std::make_unique<Turn>(*this);
	judge = std::make_unique<Judge>(*this);
	dealing = std::make_unique<Dealing>(*this);
	goals = std::make_unique<Goals>(*this);
	boosters = std::make_unique<Boosters>(*this);
	hints = std::make_unique<Hints>(*this, start.firstLevel);
	selfPlay = std::make_unique<SelfPlay>(*this);
	ending = std::make_unique<Ending>(*this);

	PlayPoolFactory::current->Begin(*level);
	PlayPoolFactory::current->UpdateColor(*level);
	MakeEasier(start);
	fall = host->FallOfPieces();
	FallVelocity = fall.start;
	FitCamera();

	SetMode(GameModes::Spawn);
	BuildBoard(*this);
	host->SlideIn();
	AllowMove = true;
	SetMode(GameModes::Play);
	if (level->ShowHint && start.newest && !testMode) {
		SetMode(GameModes::Hint);
		if (!host->StartLesson())
			SetMode(GameModes::Play);
	}
	if (EventMoveController::current)
		EventMoveController::current->OnSwipe = [this](Actions action) { OnSwipe(action); };
	Run(PlayIntro(start), "intro");
}

Routine MainGamePlay::PlayIntro(LevelStart start)
{
	co_await boosters->BeginLevel(start);
	introOver = true;
}

void MainGamePlay::MakeEasier(const LevelStart& start)
{
	const int help = start.failures / FailuresPerHelp;
	if (help == 0 || start.failures % FailuresPerHelp != 0 ||
	    start.level > LevelFactory::LastLevel() - LastLevelsStayHard)
		return;
	if (level->JewelTypes > FewestColours && PlayPoolFactory::current->LeaveOutColor(*level))
		--level->JewelTypes;
	else
		MovesLeft += MovesLeft * help / 3;
}

void MainGamePlay::FitCamera()
{
	FitCameraSize();
	const float middle = static_cast<float>(level->Columns) * 0.5f - 0.5f;
	GameCamera->object->position = {middle + level->FixColums, level->FixRow + 3.4f, -9};
}

void MainGamePlay::FitCameraSize()
{
	const float columns = static_cast<float>(level->RealColums != 0 ? level->RealColums : level->Columns) + 0.4f;
	const float aspect = Camera::Aspect();
	GameCamera->size = aspect > 0.57f ? columns / 1.12f : columns * 0.5f / aspect;
}

void MainGamePlay::SetMode(GameModes mode)
{
	if (GameMode == mode)
		return;
	GameMode = mode;
	if (judge)
		judge->Changed();
	Tell({.kind = PlayEvent::ModeChanged, .amount = static_cast<int>(mode)});
}

void MainGamePlay::Update()
{
	if (!level)
		return;
	// The window may change its shape at any time.
	FitCameraSize();
	goals->Step();
	if (GameMode == GameModes::Paused)
		return;
	if (GameMode == GameModes::Play && introOver && IsTimed() && SecondsLeft > 0) {
		const int before = static_cast<int>(SecondsLeft);
		SecondsLeft = std::max(0.0f, SecondsLeft - Time::FixedStep);
		if (static_cast<int>(SecondsLeft) != before)
			Tell({.kind = PlayEvent::TimeChanged, .total = static_cast<int>(SecondsLeft)});
		if (SecondsLeft == 0 && !IsWon)
			ending->TimeIsUp();
	}
	if (IsLanded)
		FallVelocity = fall.start;
	else if (FallVelocity > fall.most)
		FallVelocity = std::max(fall.most, FallVelocity + fall.gain * Time::FixedStep);
	refill->Step();
	hints->Step();
	selfPlay->Step();
}

void MainGamePlay::AfterPieces()
{
	if (!level)
		return;
	turn->Settle();
	if (IsWon || !introOver || HasEnded(GameMode) || GameMode == GameModes::Quit)
		return;
	if (goals->AreMet())
		ending->Win();
	else
		judge->Step();
}

bool MainGamePlay::IsAnythingUnderWay()
{
	return !IsLanded || turn->IsPlaying() || holds.Any();
}

const char* MainGamePlay::WhyNotAtRest()
{
	if (!level)
		return "there is no level";
	if (!introOver)
		return "the intro runs";
	if (turn->IsPlaying())
		return "a match is played";
	if (const char* why = PlayPoolFactory::current->WhyNotLanded())
		return why;
	return turn->HasSettled() ? holds.First() : "the board has not settled";
}

void MainGamePlay::ForceReSpawn()
{
	dealing->EnsureMove(0);
}

void MainGamePlay::OnJewelMove()
{
	IsLanded = false;
}

// ---- Numbers ----

bool MainGamePlay::IsTimed() const
{
	return level->MaxMoves < 1;
}

bool MainGamePlay::DoClocksRun() const
{
	return GameMode == GameModes::Play && AllowMove && !judge->IsPlayerAwaited();
}

void MainGamePlay::OnMove()
{
	const bool counts = GameMode != GameModes::LevelCleared;
	if (counts)
		++UseStepNum;
	SetMoves(std::max(0, MovesLeft - 1));
	if (!counts)
		return;
	if (MovesLeft == 5)
		Tell({.kind = PlayEvent::FewMoves});
	TakeTurns();
}

void MainGamePlay::SetMoves(int moves)
{
	const int change = moves - MovesLeft;
	MovesLeft = moves;
	if (judge)
		judge->Changed();
	Tell({.kind = PlayEvent::MovesChanged, .amount = change, .total = moves});
}

void MainGamePlay::AddMoves(int moves)
{
	SetMoves(MovesLeft + moves);
}

void MainGamePlay::AddTime(float seconds)
{
	SecondsLeft = std::clamp(SecondsLeft + seconds, 0.0f, 100000.0f);
	Tell({.kind = PlayEvent::TimeChanged, .total = static_cast<int>(SecondsLeft)});
}

void MainGamePlay::AddScore(int points, bool visible, Vec3 place, std::string_view color)
{
	if (visible)
		points = std::clamp(points + 10 * ComboCount, 10, 100);
	Score += points;
	judge->Changed();
	Tell({.kind = PlayEvent::Scored,
	    .amount = points,
	    .total = Score,
	    .name = visible ? color : std::string_view(),
	    .place = place});
}

std::vector<Ref<CandyController>> MainGamePlay::BombsRunOut() const
{
	std::vector<Ref<CandyController>> bombs;
	PlayPoolFactory::current->ForEach([&bombs](CandyController& piece) {
		if (piece.BombPref && !piece.IsDestroyed && piece.BombPref->HasRunOut())
			bombs.emplace_back(&piece);
	});
	return bombs;
}

// ---- The end ----

void MainGamePlay::LevelWin()
{
	SetMode(GameModes::Play);
	ending->Win();
}

void MainGamePlay::LevelLose()
{
	SetMoves(0);
	ending->OutOfMoves();
}

void MainGamePlay::QuickEnd()
{
	World::Current().AfterFrame([board = Ref(this)] {
		if (board)
			World::Current().PlayUnseen([&] { return board->IsOver(); });
	});
}

bool MainGamePlay::IsOver() const
{
	return ending->IsOver();
}
