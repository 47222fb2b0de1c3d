/*
 * Keeps a registry of pieces by kind and a grid of who stands where. Take picks a hidden piece or
 * has Idle make one; it stays hidden until the caller shows it, and a piece whose object is hidden
 * again is free for reuse. Begin has to size the grid before pieces can enter it, since Enter
 * passes over cells that it does not have. Each frame Update steps the active pieces and then lets
 * the board react, while WhyNotLanded tells whether anything is still on its way.
 */
#include "pieces/PlayPoolFactory.h"

#include "board/MainGamePlay.h"
#include "board/Refill.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "level/Level.h"
#include "pieces/Colors.h"

#include <algorithm>
#include <cmath>

static const auto playPoolFactoryDescription =
    Describe<PlayPoolFactory>("PlayPoolFactory").Rank(10).Field("Templates", &PlayPoolFactory::Templates);

namespace {

// Relies on the order of PieceKind: all kinds up to Laser give 0, the one after it 1, the next 2.
// A further kind at the end needs one more entry in `lists`.
constexpr std::size_t ListOf(PieceKind kind)
{
	return kind <= PieceKind::Laser ? 0 : static_cast<std::size_t>(kind) - static_cast<std::size_t>(PieceKind::Laser);
}

// What goals, effects and matches call a piece that has no colour.
constexpr std::string_view NameOf(PieceKind kind)
{
	switch (kind) {
	case PieceKind::ColourBomb:
		return "orb";
	case PieceKind::Laser:
		return "laser";
	case PieceKind::Fruit:
		return "banana";
	case PieceKind::LilyPad:
		return "lilipad";
	case PieceKind::HardLilyPad:
		return "lilipad2";
	case PieceKind::GiftBox:
		return "giftbox";
	case PieceKind::Dirt:
		return "dirt";
	default:
		return {};
	}
}

} // namespace

void PlayPoolFactory::Awake()
{
	current = this;
}

void PlayPoolFactory::Begin(const Level& level)
{
	// The old pieces are hidden while the old grid still stands; the new one starts empty.
	// Clearing the locks keeps a special piece of the last level from holding this one.
	ForEach([](CandyController& piece) { piece.object->SetActive(false); });
	cells = Grid<std::vector<CandyController*>>(level.Columns, level.Rows);
	locks = 0;
}

void PlayPoolFactory::Update()
{
	MainGamePlay* board = MainGamePlay::current;
	if (!board || !board->level)
		return;
	ForEach([](CandyController& piece) { piece.Step(); });
	board->AfterPieces();
}

// ---- Finding ----

void PlayPoolFactory::Enter(CandyController& piece)
{
	if (!cells.Has(piece.column, piece.row))
		return;
	std::vector<CandyController*>& there = cells(piece.column, piece.row);
	// Inserted by order, so the front of the cell is the piece that ForEach would meet first.
	there.insert(std::ranges::lower_bound(there, piece.order, {}, &CandyController::order), &piece);
}

void PlayPoolFactory::Leave(CandyController& piece)
{
	if (cells.Has(piece.column, piece.row))
		std::erase(cells(piece.column, piece.row), &piece);
}

CandyController* PlayPoolFactory::GetJewelAtCoordination(int column, int row, bool force) const
{
	// A reinforced piece shows only to who looks for it, and behind a curtain to nobody.
	const Cover cover = MainGamePlay::current->level->CoverAt(column, row);
	// `force` lifts a reinforcement, but not a curtain.
	if ((cover.strength > 0 && (cover.isCurtain || !force)) || !cells.Has(column, row))
		return nullptr;
	const std::vector<CandyController*>& there = cells(column, row);
	CandyController* found = there.empty() ? nullptr : there.front();
#ifdef __SANITIZE_ADDRESS__
	// Builds with the address sanitizer also search the whole registry, to prove that the grid was
	// kept up to date.
	CandyController* first = nullptr;
	ForEach([&](CandyController& piece) {
		if (!first && piece.column == column && piece.row == row)
			first = &piece;
	});
	if (first != found)
		Log::Error("The grid of pieces is wrong at " + std::to_string(column) + "," + std::to_string(row));
#endif
	return found;
}

bool PlayPoolFactory::IsTaken(int column, int row) const
{
	return cells.Has(column, row) && !cells(column, row).empty();
}

CandyController* PlayPoolFactory::GetJewelAtLocation(int x, int y) const
{
	const auto column = static_cast<float>(x);
	const auto row = static_cast<float>(y);
	for (std::size_t i = 0; i < lists.size(); i++) {
		// The first list also holds colour bombs and lasers. Rounding up finds a falling piece in
		// the cell that it leaves: at height 3.4 it counts for row 4, at exactly 3 for row 3. The
		// others must match exactly.
		const bool isPlain = i == 0;
		for (CandyController* piece : lists[i]) {
			const Vec3 place = piece->object->position;
			if (piece->IsActive && place.x == column && (isPlain ? std::ceil(place.y) : place.y) == row)
				return piece;
		}
	}
	return nullptr;
}

// ---- Rest ----

const char* PlayPoolFactory::WhyNotLanded() const
{
	const MainGamePlay* board = MainGamePlay::current;
	if (!board || !board->level)
		return "there is no level";
	if (locks > 0)
		return "a special piece holds the board";
	for (const auto& list : lists) {
		for (const CandyController* piece : list) {
			if (!piece->IsActive)
				continue;
			if (piece->IsDestroyed)
				return "a piece goes off";
			if (!piece->AllowMove)
				return "a piece is held";
			if (!piece->IsJewelLanded())
				return "a piece falls";
		}
	}
	// Even with every piece at rest, one may be waiting to enter a column.
	for (int column = 0; column < board->level->Columns; column++)
		if (board->refill->Entry(column))
			return "a piece is due";
	return board->level->TeleportersLanded() ? nullptr : "a portal moves a piece";
}

int PlayPoolFactory::GetActiveFruitCount() const
{
	const auto& fruits = lists[ListOf(PieceKind::Fruit)];
	return static_cast<int>(
	    std::count_if(fruits.begin(), fruits.end(), [](const CandyController* fruit) { return fruit->IsActive; }));
}

// ---- New pieces ----

CandyController* PlayPoolFactory::Take(PieceKind kind, std::string_view color, int hits, int type)
{
	const int count = static_cast<int>(Templates[static_cast<std::size_t>(kind)].size());
	// A single template serves all colours. With several, the place of the colour in the pool
	// picks one, and an unknown colour gets the first. Gift boxes keep a valid type.
	if (kind != PieceKind::GiftBox)
		type = count > 1 ? std::max(0, Colors::Index(Colors::Pool, color)) : 0;
	else if (type < 0 || type >= count)
		type = Random::Whole(0, count, "gift box");

	CandyController& piece = Idle(kind, type);
	const std::string_view name = NameOf(kind);
	// A kind with a name of its own ignores the colour that was passed.
	piece.SetColor(name.empty() ? color : name);
	if (piece.IsLilipad())
		piece.SetHitPoints(hits);
	return &piece;
}

CandyController& PlayPoolFactory::Idle(PieceKind kind, int type)
{
	const std::size_t place = ListOf(kind);
	auto& list = lists[place];
	// Nothing marks the piece as taken. Until the caller shows it, a second request for the same
	// kind and type returns the same piece.
	const auto idle = std::ranges::find_if(list, [kind, type](const CandyController* piece) {
		return piece->type == type && piece->kind == kind && !piece->object->IsActive();
	});
	if (idle != list.end())
		return **idle;

	// at() throws if the kind has no template of this type.
	const Template& from = Templates[static_cast<std::size_t>(kind)].at(static_cast<std::size_t>(type));
	auto* piece = from.Make<CandyController>({}, object);
	if (!piece)
		throw std::runtime_error("no piece can be made from " + from.Path());
	piece->object->SetActive(false);
	piece->kind = kind;
	piece->type = type;
	// Sorts by list first, then by age: the piece made as number 42 for list 1 gets 100042, behind
	// everything in list 0. This matches ForEach as long as fewer than 100,000 are made.
	piece->order = static_cast<int>(place) * 100'000 + made++;
	list.push_back(piece);
	return *piece;
}
