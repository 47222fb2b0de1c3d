// Which pieces stand on a level, some of them by chance, and how they fall.

#include "engine/core/Object.h"
#include "engine/core/Random.h"
#include "level/AnyOf.h"
#include "level/CellCode.h"
#include "level/Level.h"
#include "obstacles/fixtures/Transmit.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>

using Pieces = std::vector<CandyController*>;

// ---- What stands in a cell ----

CandyController* Level::GetJewel(int column, int row, bool force) const
{
	return IsOnBoard(column, row) ? PlayPoolFactory::current->GetJewelAtCoordination(column, row, force) : nullptr;
}

bool Level::IsCellEmpty(int column, int row) const
{
	return HoldsPieces(column, row) && !PlayPoolFactory::current->IsTaken(column, row);
}

bool Level::TeleportersLanded() const
{
	return std::none_of(teleporters.begin(), teleporters.end(),
	    [](const Ref<Transmit>& teleporter) { return teleporter && teleporter->CanTeleport(); });
}

Pieces Level::GetNeighbors(int column, int row, bool cross) const
{
	static constexpr int steps[][2] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}, {-1, -1}, {1, 1}, {-1, 1}, {1, -1}};
	Pieces found;
	for (int i = 0; i < (cross ? 8 : 4); i++)
		if (CandyController* piece = GetJewel(column + steps[i][0], row + steps[i][1]))
			found.push_back(piece);
	return found;
}

// ---- A piece by chance ----

template <class Test>
static Pieces Select(const Level& level, Test&& fits)
{
	Pieces found;
	for (int column = 0; column < level.Columns; column++)
		for (int row = 0; row < level.Rows; row++)
			if (CandyController* piece = level.GetJewel(column, row); piece && fits(*piece))
				found.push_back(piece);
	return found;
}

template <class Test>
static CandyController* AnyPiece(const Level& level, Test&& fits)
{
	return AnyOf(Select(level, fits), "piece");
}

std::string Level::GetRandomJewelColor() const
{
	const CandyController* piece =
	    AnyPiece(*this, [](const CandyController& p) { return p.PowerUp == PlainPiece && p.IsMatchable(); });
	return piece ? piece->color : "blue";
}

// Under a curtain, no hit would reach it.
static bool IsInReach(const CandyController& piece)
{
	return !piece.IsDestroyed && !piece.IsReinforce();
}

CandyController* Level::GetRandomNonePowerUpJewel() const
{
	return AnyPiece(
	    *this, [](const CandyController& p) { return IsInReach(p) && p.IsPlain() && !p.IsButterflyAttack; });
}

CandyController* Level::GetRandomNonePowerUpJewelWithoutChain() const
{
	return AnyPiece(*this, [](const CandyController& p) { return p.IsFree(); });
}

CandyController* Level::GetRandomPowerUpJewel() const
{
	return AnyPiece(*this,
	    [](const CandyController& p) { return IsInReach(p) && p.PowerUp > PlainPiece && p.PowerUp != ColourBomb; });
}

// Appends `count` pieces of the pool, one out of each of as many equal parts, so that they lie apart.
static void SpreadOver(const Pieces& pool, int count, Pieces& chosen)
{
	const int size = static_cast<int>(pool.size());
	if (size < count) {
		chosen.insert(chosen.end(), pool.begin(), pool.end());
		return;
	}
	for (int part = 0; part < count; part++) {
		const int from = part * (size / count);
		const int to = part + 1 < count ? from + size / count : size;
		chosen.push_back(pool[static_cast<std::size_t>(Random::Whole(from, to, "piece"))]);
	}
}

// What is given or thrown onto the board may take its place. A chain stays, around the new one.
static bool CanGiveWay(const CandyController& piece)
{
	return IsInReach(piece) && piece.IsPlain() && !piece.IsButterflyAttack && !piece.IsNeeded();
}

Pieces Level::GetRandomNonePowerUpJewelList(int number) const
{
	Pieces free = Select(*this, [](const CandyController& p) { return CanGiveWay(p) && p.IsFree(); });
	const Pieces others =
	    Select(*this, [](const CandyController& p) { return CanGiveWay(p) && !p.IsFree() && !p.IsButterfly(); });
	Pieces chosen;
	// The first one lies beside a special piece, if there is one: they may meet.
	for (const CandyController* special :
	    Select(*this, [](const CandyController& p) { return p.PowerUp > PlainPiece; })) {
		static constexpr int steps[][2] = {{0, 1}, {0, -1}, {1, 0}, {-1, 0}};
		for (const auto& [right, up] : steps) {
			CandyController* beside = GetJewel(special->Column() + right, special->Row() + up);
			if (chosen.empty() && std::erase(free, beside) > 0)
				chosen.push_back(beside);
		}
	}
	for (const Pieces& pool : {free, others})
		SpreadOver(pool, number - static_cast<int>(chosen.size()), chosen);
	chosen.resize(static_cast<std::size_t>(number));
	return chosen;
}

Pieces Level::GetRandomNonePowerUpJewelList2(int number, std::string_view outColor) const
{
	Pieces chosen;
	const auto fits = [&](const CandyController& p) { return CanGiveWay(p) && p.IsLanded && p.color != outColor; };
	SpreadOver(Select(*this, fits), number, chosen);
	for (CandyController* piece : chosen)
		piece->SetIsButterflyAttack();
	chosen.resize(static_cast<std::size_t>(number));
	return chosen;
}

// ---- How pieces fall ----

bool Level::AllowSideMove(int column, int row) const
{
	if (column < 0 || row < 0 || column >= Columns || row > Rows)
		return false;
	for (; row < Rows; row++) {
		const Transmit* teleporter = GetTeleporterAtLocation(column, row);
		const CellCode& cell = CellCode::Of(GetLevelMapItemAtLocation(column, row));
		const bool closed = (!cell.isOpen && cell.kind != CellCode::Gap) || IsCellLocked(column, row);
		if ((closed && !teleporter) || HasRope(column, row, true) || GetTopReinforceLevelBool(column, row))
			return true;
		// A piece that waits at the entrance will come out here.
		if ((teleporter && teleporter->target && teleporter->target->GetJewel()) || GetJewel(column, row))
			return false;
	}
	return true;
}

// A new piece falls in step with the one below it or, if that one does not fall, with those beside it.
float Level::GetJewelMoveDistance(int column, int row) const
{
	float distance = 0;
	for (int beside : {column, column + 1, column - 1}) {
		if (const CandyController* piece = GetJewel(beside, row))
			distance = static_cast<float>(piece->Row() + 1) - piece->object->position.y;
		if (distance != 0 && distance != 1)
			return distance;
	}
	return 0;
}
