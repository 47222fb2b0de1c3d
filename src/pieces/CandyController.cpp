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
#include "pieces/Colors.h"
#include "pieces/ColourBomb.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>

// What a piece is, and what it can turn into. How it falls stands in Falling.cpp, what happens when it is hit in
// PieceHits.cpp.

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

bool IsBuilding()
{
	return Board().GameMode == GameModes::Spawn;
}

// From the bottom row up. Without any, what lies to the left of the board.
Cell FirstObstacle()
{
	const Level& level = TheLevel();
	for (int r = 0; r < level.Rows; r++)
		for (int c = 0; c < level.Columns; c++)
			if (level.GetBlockAtLocation(c, r))
				return {c, r};
	return {-1, -1};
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
	PowerUp = PlainPiece;
	if (kind == PieceKind::ColourBomb)
		PowerUp = ColourBomb;
	else if (kind == PieceKind::Laser)
		PowerUp = LaserPiece;
	Horizontal = true;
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
	// As Faces lists them.
	int face = 0;
	if (PowerUp == LinePiece)
		face = Horizontal ? 1 : 2;
	else if (PowerUp == AreaBomb)
		face = 3;
	Wear(color, face, LilipadHitPoints);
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
	if (holdsLock)
		return;
	holdsLock = true;
	++PlayPoolFactory::current->locks;
}

void CandyController::ReleaseLock()
{
	if (!holdsLock)
		return;
	holdsLock = false;
	if (PlayPoolFactory::current)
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
	const int badge = timeBonus; // which goes with it
	GiveWayTo(piece);
	piece.PowerUp = PowerUp;
	piece.Horizontal = Horizontal;
	piece.IsFromTrophy = IsFromTrophy;
	piece.ShowFace();
	if (badge > 0)
		piece.AddTimeBonus(badge);
	return &piece;
}

CandyController* CandyController::SetPowerUp(int code, bool horizontal, bool addsEnergy)
{
	if (!IsActive)
		return this;
	isAddLaserEnergy = addsEnergy;
	if (!IsMatchable() || IsDestroyed || kind == PieceKind::ColourBomb)
		return this;

	switch (code) {
	case ColourBomb:
		return BecomeOther(PieceKind::ColourBomb);
	case LaserPiece:
		return BecomeOther(PieceKind::Laser);
	case ButterflyMatch:
		return BecomeOther(PieceKind::Butterfly);
	default:
		break;
	}
	if (IsBomb() || IsRandom() || IsButterfly()) {
		CandyController* plain = ReplaceBy(*PlayPoolFactory::current->Take(PieceKind::Plain, color));
		AddShatterEffect();
		CollectItemController::MarkBroken(*object);
		Destroy(0, false);
		return plain->SetPowerUp(code, horizontal, addsEnergy);
	}
	PowerUp = code;
	Horizontal = horizontal;
	TheLevel().Touch();
	ShowFace();
	if (code != PlainPiece && !IsBuilding()) {
		Effects::Sound(code == LinePiece ? "CreateSilver" : "CreateGold");
		ShowArrival();
	}
	return this;
}

CandyController* CandyController::BecomeOther(PieceKind other)
{
	CandyController* piece = ReplaceBy(*PlayPoolFactory::current->Take(other, color));
	if (other == PieceKind::Laser) {
		// Its picture points to the right.
		const Cell aim = FirstObstacle();
		if (aim.Column != column)
			piece->object->rotation = aim.Column < column ? -180.0f : 0.0f;
		else
			piece->object->rotation = row <= aim.Row ? -270.0f : -90.0f;
		AddShatterEffect();
	}
	if (!IsBuilding())
		Effects::Sound(other == PieceKind::ColourBomb ? "OrbCreation" : "CreateSilver");
	piece->ShowArrival();
	CollectItemController::MarkBroken(*object);
	Destroy();
	return piece;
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

	const Level& level = *board.level;
	std::vector<std::string_view> ignore = Colors::ThatWouldLineUp([this, &level](int right, int up) {
		const CandyController* piece = level.GetJewel(column + right, row + up);
		return piece ? std::string_view(piece->color) : std::string_view();
	});
	ignore.push_back(color);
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
	if (seconds == 0)
		seconds = Random::Whole(0, 2, "time bonus") == 0 ? 5 : 3;
	timeBonus = seconds;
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
