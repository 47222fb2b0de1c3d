#include "pieces/CandyController.h"

#include "board/Goals.h"
#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/draw/SpriteRenderer.h"
#include "level/CellCode.h"
#include "level/Level.h"
#include "obstacles/CollectItemController.h"
#include "pieces/Board.h"
#include "pieces/BombController.h"
#include "pieces/Chosen.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>

// What a piece is, and how it falls. What happens when it is hit stands in PieceHits.cpp.

static const auto candyControllerDescription =
    Describe<CandyController>("CandyController")
        .Field("Picture", &CandyController::Picture)
        .Field("Face", &CandyController::Face)
        .Field("Faces", &CandyController::Faces)
        .Field("ColorFaces", &CandyController::ColorFaces)
        .Field("LilipadRes", &CandyController::LilipadRes)
        .Field("Wrap", &CandyController::Wrap)
        .Field("GiftboxBreakList", &CandyController::GiftboxBreakList)
        .Field("GiftboxBreakRandomList", &CandyController::GiftboxBreakRandomList)
        .Field("BombPref", &CandyController::BombPref)
        .MayLack("BombPref", "Wrap");

namespace {

constexpr float HitCoolDown = 0.2f;
const Vec3 StartVelocity(0, -4);

bool FallsAlways(GameModes mode)
{
	return mode == GameModes::ShowTime || mode == GameModes::LevelCleared;
}

} // namespace

// ---- Its life ----

void CandyController::OnEnable()
{
	BeginNewLife();
	object->BeginNewLife();
	IsActive = true;
	AllowMove = true;
	IsLanded = IsDestroyed = IsButterflyAttack = OrbShooting = IsFromTrophy = false;
	ButterflyLevel = 0;
	Rider = nullptr;
	safeUntil = 0;
	PowerUp = kind == PieceKind::Laser ? LaserPiece : kind == PieceKind::ColourBomb ? ColourBomb : PlainPiece;
	velocity = StartVelocity;
	ResetPicture();
	Face->color = {};
	ShowFace();
	PlayPoolFactory::current->Enter(*this);
	TheLevel().Touch();
}

void CandyController::OnDisable()
{
	ReleaseLock();
	ShowLaser(false);
	IsActive = false;
	timeBonus = 0;
	ShowTimeBonus(0);
	if (!PlayPoolFactory::current)
		return;
	PlayPoolFactory::current->Leave(*this);
	if (MainGamePlay::current && MainGamePlay::current->level)
		TheLevel().Touch();
}

void CandyController::SetCell(int newColumn, int newRow)
{
	if (IsActive)
		PlayPoolFactory::current->Leave(*this);
	column = newColumn;
	row = newRow;
	if (IsActive) {
		PlayPoolFactory::current->Enter(*this);
		TheLevel().Touch();
	}
}

void CandyController::PlaceAt(int newColumn, int newRow)
{
	SetCell(newColumn, newRow);
	object->position = PlaceOf(column, row);
	ResetPicture();
}

void CandyController::SetColor(std::string_view name)
{
	color = name;
	object->tag = name;
	ShowFace();
}

void CandyController::ShowFace()
{
	Wear(color, PowerUp == LinePiece ? (Horizontal ? 1 : 2) : PowerUp == AreaBomb ? 3 : 0, LilipadHitPoints);
}

bool CandyController::IsLocked() const
{
	return TheLevel().IsCellLocked(column, row);
}

bool CandyController::IsReinforce() const
{
	return TheLevel().GetTopReinforceLevelBool(column, row);
}

bool CandyController::IsBare() const
{
	return IsPlain() && !IsRandom() && !IsButterfly() && !IsDestroyed;
}

std::string_view CandyController::GoalName() const
{
	switch (kind) {
	case PieceKind::Fruit:
		return {}; // counts when it leaves the board
	case PieceKind::GiftBox:
		return "GiftBox";
	case PieceKind::Dirt:
		return "Dirt";
	case PieceKind::Random:
		return "random";
	default:
		return color;
	}
}

bool CandyController::IsNeeded() const
{
	if (!IsLilipad() && !IsDirt() && !IsBomb() && !IsRandom())
		return false;
	return TheLevel().IsWaitedFor(IsBomb() ? "BombJewel" : GoalName());
}

// ---- The board's lock ----

void CandyController::TakeLock()
{
	if (!std::exchange(holdsLock, true))
		++PlayPoolFactory::current->locks;
}

void CandyController::ReleaseLock()
{
	if (std::exchange(holdsLock, false) && PlayPoolFactory::current)
		--PlayPoolFactory::current->locks;
}

// ---- Turning into something else ----

CandyController* CandyController::ReplaceBy(CandyController& piece)
{
	const bool landed = IsLanded;
	const Vec3 place = object->position;
	piece.PlaceAt(column, row);
	piece.object->position = place;
	piece.object->SetActive(true);
	piece.IsLanded = landed;
	Chosen::Replace(*this, piece);
	IsDestroyed = true;
	return &piece;
}

void CandyController::GiveWayTo(CandyController& piece)
{
	ReplaceBy(piece);
	object->SetActive(false);
}

CandyController* CandyController::Recolor(std::string_view name)
{
	if (!ColorFaces.empty()) {
		SetColor(name);
		TheLevel().Touch();
		return this;
	}
	PlayPoolFactory& pool = *PlayPoolFactory::current;
	CandyController& piece = *pool.Take(IsCross() ? PieceKind::Darts : PieceKind::Plain, name);
	const int badge = timeBonus;
	GiveWayTo(piece);
	piece.PowerUp = PowerUp;
	piece.Horizontal = Horizontal;
	piece.IsFromTrophy = IsFromTrophy;
	piece.ShowFace();
	if (badge > 0)
		piece.AddTimeBonus(badge);
	return &piece;
}

CandyController* CandyController::SetPowerUp(int code, bool horizontal, bool addsEnergy, bool spreadsLeaves)
{
	if (!IsActive)
		return this;
	if (spreadsLeaves && TheLevel().TakesSpreadingLeaves(column, row))
		Items::Add("LeavesSpread", column, row);
	isAddLaserEnergy = addsEnergy;
	if (!IsMatchable() || IsDestroyed || kind == PieceKind::ColourBomb)
		return this;

	PlayPoolFactory& pool = *PlayPoolFactory::current;
	const bool isBuilding = MainGamePlay::current->GameMode == GameModes::Spawn;
	if (code == ColourBomb || code == LaserPiece || code == ButterflyMatch) {
		const PieceKind becomes = code == ColourBomb ? PieceKind::ColourBomb
		    : code == LaserPiece                     ? PieceKind::Laser
		                                             : PieceKind::Butterfly;
		CandyController* piece = ReplaceBy(*pool.Take(becomes, color));
		if (code == LaserPiece) {
			piece->AimAtFirstObstacle();
			AddShatterEffect();
		}
		if (!isBuilding)
			Effects::Sound(code == ColourBomb ? "OrbCreation" : "CreateSilver");
		piece->ShowArrival();
		CollectItemController::MarkBroken(*object);
		Destroy();
		return piece;
	}
	if (IsBomb() || IsRandom() || IsButterfly()) {
		CandyController* piece = ReplaceBy(*pool.Take(PieceKind::Plain, color));
		AddShatterEffect();
		CollectItemController::MarkBroken(*object);
		Destroy(0, false);
		return piece->SetPowerUp(code, horizontal, addsEnergy);
	}
	PowerUp = code;
	Horizontal = horizontal;
	TheLevel().Touch();
	ShowFace();
	if (code != PlainPiece && !isBuilding) {
		Effects::Sound(code == LinePiece ? "CreateSilver" : "CreateGold");
		ShowArrival();
	}
	return this;
}

// Its picture points to the right. Without any obstacle it looks to the left.
void CandyController::AimAtFirstObstacle()
{
	const Level& level = TheLevel();
	Cell aim = {-1, -1};
	for (int r = level.Rows - 1; r >= 0; r--)
		for (int c = level.Columns - 1; c >= 0; c--)
			if (level.GetBlockAtLocation(c, r))
				aim = {c, r};
	if (aim.Column != column)
		object->rotation = aim.Column < column ? -180.0f : 0.0f;
	else
		object->rotation = row <= aim.Row ? -270.0f : -90.0f;
}

void CandyController::SetRandomColor(std::string_view name)
{
	if (name.empty())
		Run(ChangeColor(), "colour");
	else
		SetColor(name);
}

Routine CandyController::ChangeColor()
{
	if (IsReinforce())
		co_return;
	MainGamePlay& board = *MainGamePlay::current;
	const Hold hold = board.holds.Take("a change of colour", Holds::UntilRest);
	co_await Until([&board] { return board.IsLanded && board.AllowMove; });

	// No colour that would make a line of three, nor the present one.
	const Level& level = *board.level;
	std::vector<std::string_view> ignore = {color};
	const auto colorAt = [&](int right, int up) -> std::string_view {
		const CandyController* piece = level.GetJewel(column + right, row + up);
		return piece ? std::string_view(piece->color) : std::string_view();
	};
	const auto avoid = [&](std::string_view one, std::string_view other) {
		if (one == other)
			ignore.push_back(one);
	};
	for (const auto& [right, up] : {std::pair(0, -1), {-1, 0}, {0, 1}, {1, 0}})
		avoid(colorAt(right, up), colorAt(2 * right, 2 * up));
	avoid(colorAt(0, 1), colorAt(0, -1));
	avoid(colorAt(1, 0), colorAt(-1, 0));
	const std::string_view next = PlayPoolFactory::current->GetRandomColor(ignore, level.JewelTypes);
	if (next.empty())
		co_return;

	object->tag = color = next;
	board.level->Touch();
	ShowColorChange(color, [this] { ShowFace(); });
	// It may have made a square all the same, which the board then plays.
	if (!level.FindAllMatches().empty())
		board.OnJewelMove();
}

void CandyController::SetHitPoints(int points)
{
	LilipadHitPoints = points;
	ShowFace();
}

void CandyController::AddTimeBonus(int seconds)
{
	if (timeBonus > 0)
		return;
	timeBonus = seconds != 0 ? seconds : Random::Whole(0, 2, "time bonus") == 0 ? 5 : 3;
	ShowTimeBonus(timeBonus);
}

void CandyController::SetHitCoolDown()
{
	safeUntil = Time::Now() + HitCoolDown;
}

bool CandyController::StopsSweep() const
{
	return IsLilipadHard() && !IsReinforce();
}

void CandyController::TakeTurn()
{
	if (BombPref && !IsDestroyed)
		BombPref->CountDown();
	if (IsRandom() && !IsDestroyed)
		SetRandomColor({});
}

// ---- Falling ----

void CandyController::Step()
{
	MainGamePlay& board = *MainGamePlay::current;
	const bool fallsAlways = FallsAlways(board.GameMode);
	if ((board.IsLanded && IsLanded && !fallsAlways) || IsDestroyed)
		return;
	const bool locked = PlayPoolFactory::current->Locks() > 0;
	if (locked)
		velocity = StartVelocity;
	if (!AllowMove || !board.AllowMove || (locked && !fallsAlways))
		return;

	Vec3& place = object->position;
	if (place.x == static_cast<float>(column) && place.y == static_cast<float>(row)) {
		if (IsFruit() && IsAtExit()) {
			LeaveBoard();
			return;
		}
		const Cell next = GetNextFallPosition();
		if (next != Cell{column, row}) {
			if (IsLanded)
				velocity = StartVelocity;
			SetCell(next.Column, next.Row);
			IsLanded = false;
			board.OnJewelMove();
		} else if (!IsLanded) {
			Land();
		}
	}
	if (IsLanded)
		return;

	velocity = Vec3(0, board.FallVelocity);
	const float way = -velocity.y * Time::Delta();
	place.y = std::max(place.y - way, static_cast<float>(row));
	// Sideways it closes in on its column at the speed of the fall.
	const auto target = static_cast<float>(column);
	place.x = place.x < target ? std::min(place.x + way, target) : std::max(place.x - way, target);
}

Cell CandyController::GetNextFallPosition() const
{
	const Level& level = TheLevel();
	if (fallVersion == level.Version())
		return nextCell;
	const auto choose = [&]() -> Cell {
		const Cell stay = {column, row};
		const int below = row - 1;
		if (row <= 0 || IsLocked())
			return stay;
		// A single missing cell is passed.
		if (CellCode::Of(level.GetLevelMapItemAtLocation(column, below)).kind == CellCode::Gap &&
		    level.IsCellEmpty(column, row - 2))
			return {column, row - 2};
		if (level.HasRope(column, below, true))
			return stay;
		if (level.IsCellEmpty(column, below))
			return {column, below};
		if (IsDirt())
			return stay;
		if (!level.HasRope(column - 1, below, false) && level.IsCellEmpty(column - 1, below) &&
		    level.AllowSideMove(column - 1, below))
			return {column - 1, below};
		if (!level.HasRope(column, below, false) && level.IsCellEmpty(column + 1, below) &&
		    level.AllowSideMove(column + 1, below))
			return {column + 1, below};
		return stay;
	};
	nextCell = choose();
	fallVersion = level.Version();
	return nextCell;
}

bool CandyController::IsJewelLanded() const
{
	if (IsDestroyed || !AllowMove || PlayPoolFactory::current->Locks() > 0)
		return false;
	return IsLanded && (MainGamePlay::current->IsLanded || GetNextFallPosition() == Cell{column, row});
}

void CandyController::StopBounce()
{
	PlaceAt(column, row);
	IsLanded = true;
	velocity = {};
}

void CandyController::Land()
{
	const bool fell = velocity.y != StartVelocity.y;
	IsLanded = true;
	if (fell)
		ShowLanding(std::min(velocity.y / -30, 1.0f));
	velocity = {};
}

bool CandyController::IsAtExit() const
{
	const Level& level = TheLevel();
	const bool isExit = row == 0 ||
	    std::any_of(level.FruitDrop.begin(), level.FruitDrop.end(),
	        [this](const auto& exit) { return exit.column == column && exit.row == row; });
	return isExit && !level.GetTeleporterAtLocation(column, row) && !IsLocked() &&
	    !MainGamePlay::current->IsChrocodile(column, row);
}

// A fruit has come to the end of its way.
void CandyController::LeaveBoard()
{
	MainGamePlay& board = *MainGamePlay::current;
	board.AddScore(100, true, object->position, color);
	Effects::Show("star", object->position);
	board.goals->CollectFruit(object);
	GoOff({.delay = board.togetherWaitTime + 0.1f}, false);
}
