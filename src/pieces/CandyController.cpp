#include "pieces/CandyController.h"

#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/draw/SpriteRenderer.h"
#include "pieces/Board.h"
#include "pieces/BombController.h"
#include "pieces/PlayPoolFactory.h"

// What a piece is. Other sources say how it falls (Falling.cpp), what it can turn into (Becoming.cpp), who takes a hit
// (PieceHits.cpp), and what it does when it goes off (GoingOff.cpp).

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

// ---- Its life ----

void CandyController::OnEnable()
{
	BeginNewLife();
	object->BeginNewLife();
	IsActive = AllowMove = isAddLaserEnergy = true;
	IsLanded = IsDestroyed = IsButterflyAttack = OrbShooting = IsFromTrophy = false;
	ButterflyLevel = Projectiles::HitOnly;
	Rider = nullptr;
	safeUntil = 0;
	PowerUp = PlainPiece;
	if (kind == PieceKind::ColourBomb)
		PowerUp = ColourBomb;
	else if (kind == PieceKind::Laser)
		PowerUp = LaserPiece;
	Horizontal = true;
	velocity = {};
	landsQuietly = true;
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

// ---- What happens to it ----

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
	safeUntil = Time::Now() + 0.2f;
}

void CandyController::TakeTurn()
{
	if (BombPref && !IsDestroyed)
		BombPref->CountDown();
	if (IsRandom() && !IsDestroyed)
		Run(ChangeColor(), "colour");
}
