#include "board/MainGamePlay.h"
#include "engine/core/Object.h"
#include "engine/core/Random.h"
#include "level/AnyOf.h"
#include "level/CellCode.h"
#include "level/Level.h"
#include "level/Machines.h"
#include "level/Matching.h"
#include "obstacles/CollectItemController.h"
#include "obstacles/fixtures/Transmit.h"
#include "pieces/Colors.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>
#include <array>

// What a level answers by looking at the pieces on it. The rest is in Level.cpp.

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

// ---- Spreading leaves ----

bool Level::GetLeavesSpreadCanMove(int column, int row) const
{
	if (!IsOnBoard(column, row) || !LeavesSpreadMap(column, row))
		return false;
	if (GetJewel(column, row) && !IsCellLocked(column, row))
		return true;
	return Map(column, row) != 0 && !GetGhostAtLocation(column, row) && !GetBlockAtLocation(column, row) &&
	    !GetLeavesAtLocation(column, row);
}

bool Level::GetLeavesSpreadAtLocationBomb(int column, int row, bool big) const
{
	if (LeavesSpreadNum <= 0)
		return true;
	const std::vector<Cell> cells = GetNeighborCellsBomb(column, row, big);
	return std::any_of(
	    cells.begin(), cells.end(), [this](const Cell& cell) { return GetLeavesSpreadCanMove(cell.Column, cell.Row); });
}

// ---- Goals ----

bool Level::TakesFruit() const
{
	const int fruits = PlayPoolFactory::current->GetActiveFruitCount();
	return BananaLeft >= 1 && fruits <= BananaLeftAll && fruits < BananaHaveMax;
}

bool Level::GoalsMet() const
{
	const int score = MainGamePlay::current->Score;
	if (score == 0 || score < TargetScore || MapContainsBlocks())
		return false;
	if (PuzzleHide && GetMapContainsPuzzle() > 0)
		return false;
	return BananaLeft < 1 && PlayPoolFactory::current->GetActiveFruitCount() < 1;
}

std::vector<Collector*> Level::CurtainsCollect(std::string_view goal)
{
	std::vector<Collector*> collectors;
	for (std::size_t i = 0; i < curtains.size(); i++) {
		Collector* curtain = curtains[i];
		if (!curtain || curtain->TargetName != goal)
			continue;
		curtain->UpdateNum();
		if (curtain->IsFull())
			curtains.erase(curtains.begin() + static_cast<std::ptrdiff_t>(i));
		collectors.push_back(curtain);
		break;
	}
	for (Collector* gun : rocketguns)
		if (gun && !gun->IsFull() && gun->TargetName == goal && !GetTopReinforceLevelBool(gun->column, gun->row)) {
			gun->UpdateNum();
			collectors.push_back(gun);
			break;
		}
	return collectors;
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
float Level::GetJewelVelocity(int column, int row) const
{
	float velocity = 0;
	for (int beside : {column, column + 1, column - 1}) {
		if (const CandyController* piece = GetJewel(beside, row))
			velocity = piece->velocity.y;
		if (velocity != 0 && velocity != MainGamePlay::current->fall.start)
			break;
	}
	return velocity;
}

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

// ---- Matches and moves ----

struct Level::Board
{
	MatchBoard board;
	std::array<CandyController*, 256> pieces{};

	explicit Board(const Level& level) : board(level.Columns, level.Rows)
	{
		for (int column = 0; column < level.Columns; column++)
			for (int row = 0; row < level.Rows; row++) {
				const MatchBoard::At at = MatchBoard::Of(column, row);
				Spot& spot = board[at];
				spot.ropeAbove = level.HasRope(column, row, true);
				spot.ropeRight = level.HasRope(column, row, false);
				CandyController* piece = level.GetJewel(column, row);
				if (!piece)
					continue;
				pieces[at] = piece;
				spot.colour = piece->color == "orb"
				    ? Spot::Bomb
				    : static_cast<std::int8_t>(Colors::Index(Colors::Pool, piece->color));
				spot.powerUp = static_cast<std::uint8_t>(piece->PowerUp);
				spot.matchable = piece->IsMatchable();
				spot.gone = piece->IsDestroyed;
				spot.covered = level.GetTopReinforceLevelBool(column, row);
				spot.free =
				    !piece->IsDestroyed && !piece->IsDirt() && piece->AllowMove && !level.IsCellLocked(column, row);
			}
	}

	Match ToMatch(const FoundMatch& found) const
	{
		Match match;
		for (MatchBoard::At cell : found.cells)
			match.jewels.push_back(pieces[cell]);
		match.powerUp = found.powerUp;
		if (found.special)
			match.powerUpJewel = pieces[*found.special];
		return match;
	}
};

MatchList Level::FindAllMatches() const
{
	const Board board(*this);
	MatchList matches;
	for (const FoundMatch& found : ::FindAllMatches(board.board))
		matches.push_back(board.ToMatch(found));
	return matches;
}

Match Level::FindBestMatch(const CandyController* moved, const CandyController* partner) const
{
	const Board board(*this);
	if (!moved || !partner)
		return board.ToMatch(::FindBestMatch(board.board, nullptr));
	const SwappedCells swapped = {
	    MatchBoard::Of(moved->Column(), moved->Row()), MatchBoard::Of(partner->Column(), partner->Row())};
	return board.ToMatch(::FindBestMatch(board.board, &swapped));
}

bool Level::HasMove() const
{
	return ::HasMove(Board(*this).board);
}

bool Level::IsMove(const CandyController& piece, const CandyController& partner) const
{
	const MatchBoard::At one = MatchBoard::Of(piece.Column(), piece.Row());
	const MatchBoard::At other = MatchBoard::Of(partner.Column(), partner.Row());
	return std::ranges::any_of(FindMoves(Board(*this).board), [one, other](const FoundMove& move) {
		return (move.cells[0] == one && move.cells[1] == other) || (move.cells[0] == other && move.cells[1] == one);
	});
}

Match Level::FindButterflyPair() const
{
	for (CandyController* butterfly : Select(*this, [](const CandyController& p) { return p.IsButterfly(); }))
		for (CandyController* other : GetNeighbors(butterfly->Column(), butterfly->Row(), false))
			if ((other->IsButterfly() || other->IsLineOrAreaBomb()) &&
			    MainGamePlay::current->IsMoveValid(butterfly, other, false))
				return {.jewels = {butterfly, other}};
	return {};
}

// Whether clearing a piece beside this obstacle brings a goal nearer.
static bool IsWanted(const Level& level, const Block* block)
{
	if (const auto* tile = dynamic_cast<const PuzzleTile*>(block))
		return !tile->IsResolved();
	if (!dynamic_cast<const Frog*>(block))
		return false;
	const auto* marker = block->Get<CollectItemController>();
	return marker && level.StillAsksFor(marker->ObstacleName);
}

Match Level::GetHintList() const
{
	const Board board(*this);
	std::vector<FoundMove> moves = FindMoves(board.board);
	Worth worth{};
	for (int column = 0; column < Columns; column++)
		for (int row = 0; row < Rows; row++) {
			const MatchBoard::At at = MatchBoard::Of(column, row);
			if (!board.pieces[at])
				continue;
			int sum = AsksFor(board.pieces[at]->color);
			sum += AsksFor("Leaves") && GetLeavesAtLocation(column, row);
			for (const auto& [right, up] : {std::pair(1, 0), {-1, 0}, {0, 1}, {0, -1}})
				sum += IsWanted(*this, GetBlockAtLocation(column + right, row + up));
			worth[at] = static_cast<std::uint8_t>(sum);
		}
	const FoundMove* move = ChooseMove(moves, board.board, worth, moveSettings);
	return move ? board.ToMatch({move->cells}) : Match();
}
