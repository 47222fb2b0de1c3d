#include "engine/motion/Tween.h"
#include "level/Level.h"
#include "obstacles/CollectItemController.h"
#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/Colors.h"
#include "pieces/ColourBomb.h"
#include "pieces/Effects.h"
#include "pieces/PlayPoolFactory.h"

// How a piece turns into something else: a special piece, a plain one again, another colour.

namespace {

// What a new laser points at: searched from the bottom row up. Without any, it points to the left.
Cell FirstObstacle()
{
	const Level& level = TheLevel();
	for (int r = 0; r < level.Rows; r++)
		for (int c = 0; c < level.Columns; c++)
			if (level.GetBlockAtLocation(c, r))
				return {c, r};
	return {-1, -1};
}

// Shows that a special piece is born, in a light that goes with it when it falls. Not while the board is laid out.
void Welcome(CandyController& piece, std::string_view sound)
{
	constexpr float LightTime = 0.5f;
	if (Board().GameMode == GameModes::Spawn)
		return;
	Effects::Sound(sound);
	piece.ShowArrival();
	Object* light = Effects::Show("birth", piece.object->position, piece.color);
	Effects::Move(light).Each(LightTime, [light, piece = Ref<CandyController>(&piece)](float) {
		if (piece)
			light->position = piece->SeenAt();
	});
}

} // namespace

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
	const int badge = timeBonus; // GiveWayTo takes it off
	GiveWayTo(piece);
	piece.PowerUp = PowerUp;
	piece.Horizontal = Horizontal;
	piece.IsFromTrophy = IsFromTrophy;
	piece.ShowFace();
	if (badge > 0)
		piece.AddTimeBonus(badge);
	return &piece;
}

CandyController* CandyController::SetPowerUp(PowerUpCode code, bool horizontal, bool addsEnergy)
{
	if (!IsActive)
		return this;
	isAddLaserEnergy = addsEnergy;
	if (!IsMatchable() || IsDestroyed || PowerUp == ColourBomb)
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
		Destroy(PlainPiece, false);
		return plain->SetPowerUp(code, horizontal, addsEnergy);
	}
	PowerUp = code;
	Horizontal = horizontal;
	TheLevel().Touch();
	ShowFace();
	if (code != PlainPiece)
		Welcome(*this, code == LinePiece ? "CreateSilver" : "CreateGold");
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
	Welcome(*piece, other == PieceKind::ColourBomb ? "OrbCreation" : "CreateSilver");
	CollectItemController::MarkBroken(*object);
	Destroy();
	return piece;
}

Routine CandyController::ChangeColor()
{
	if (IsReinforce())
		co_return;
	MainGamePlay& board = *MainGamePlay::current;
	const Hold hold = board.holds.Take("a change of colour", Holds::UntilRest);
	co_await board.AtRest();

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
