#include "pieces/PlayPoolFactory.h"

#include "board/MainGamePlay.h"
#include "board/Refill.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "level/CellCode.h"
#include "level/Level.h"
#include "pieces/Colors.h"

#include <algorithm>
#include <cmath>

static const auto playPoolFactoryDescription =
    Describe<PlayPoolFactory>("PlayPoolFactory").Rank(10).Field("Templates", &PlayPoolFactory::Templates);

namespace {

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

void PlayPoolFactory::OnDestroy()
{
	if (current == this)
		current = nullptr;
}

void PlayPoolFactory::Begin(const Level& level)
{
	ForEach([](CandyController& piece) { piece.object->SetActive(false); });
	cells = Grid<CandyController*>(level.Columns, level.Rows);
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
	CandyController** place = &cells(piece.column, piece.row);
	while (*place && (*place)->order < piece.order)
		place = &(*place)->nextInCell;
	piece.nextInCell = *place;
	*place = &piece;
}

void PlayPoolFactory::Leave(CandyController& piece)
{
	if (!cells.Has(piece.column, piece.row))
		return;
	for (CandyController** place = &cells(piece.column, piece.row); *place; place = &(*place)->nextInCell) {
		if (*place == &piece) {
			*place = piece.nextInCell;
			break;
		}
	}
	piece.nextInCell = nullptr;
}

CandyController* PlayPoolFactory::GetJewelAtCoordination(int column, int row, bool force) const
{
	// A reinforced piece shows only to who looks for it, and behind a curtain to nobody.
	const Cover cover = MainGamePlay::current->level->CoverAt(column, row);
	if ((cover.strength > 0 && (cover.isCurtain || !force)) || !cells.Has(column, row))
		return nullptr;
	CandyController* found = cells(column, row);
#ifdef __SANITIZE_ADDRESS__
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
	return cells.Has(column, row) && cells(column, row);
}

CandyController* PlayPoolFactory::GetJewelAtLocation(int x, int y) const
{
	const auto column = static_cast<float>(x);
	const auto row = static_cast<float>(y);
	for (const auto& list : lists) {
		for (CandyController* piece : list) {
			if (!piece->IsActive)
				continue;
			const Vec3 place = piece->object->position;
			if (place.x == column && (&list == &lists[0] ? std::ceil(place.y) : place.y) == row)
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
	const std::vector<Template>& templates = Templates[static_cast<std::size_t>(kind)];
	const int count = static_cast<int>(templates.size());
	if (kind != PieceKind::GiftBox)
		type = count > 1 ? std::max(0, Colors::Index(Colors::Pool, color)) : 0;
	else if (type < 0 || type >= count)
		type = Random::Whole(0, count, "gift box");

	const std::size_t place = ListOf(kind);
	auto& list = lists[place];
	const auto idle = std::find_if(list.begin(), list.end(), [kind, type](const CandyController* piece) {
		return piece->type == type && piece->kind == kind && !piece->object->IsActive();
	});
	CandyController* piece = idle == list.end() ? nullptr : *idle;
	if (!piece) {
		const Template& from = templates.at(static_cast<std::size_t>(type));
		Object* made = from.Make(object);
		piece = made ? made->Get<CandyController>() : nullptr;
		if (!piece)
			throw std::runtime_error("no piece can be made from " + from.Path());
		made->SetActive(false);
		piece->kind = kind;
		piece->type = type;
		piece->order = static_cast<int>(place) * 100'000 + this->made++;
		list.push_back(piece);
	}
	piece->PowerUp = kind == PieceKind::ColourBomb ? ColourBomb : PlainPiece;
	piece->Horizontal = true;
	const std::string_view name = NameOf(kind);
	piece->SetColor(name.empty() ? color : name);
	if (piece->IsLilipad())
		piece->SetHitPoints(hits);
	return piece;
}

// ---- Colours by chance ----

// What the gun with this code collects; empty for everything else.
static std::string_view TargetOf(int code)
{
	const ItemDesign* item = CellCode::Of(code).item;
	return item ? std::string_view(item->target) : std::string_view();
}

// What goals, guns and curtains collect.
static std::vector<std::string_view> Collected(const Level& level)
{
	std::vector<std::string_view> names;
	for (const Level::Goal& goal : level.Goals)
		names.push_back(goal.name);
	for (int column = 0; column < level.Columns; column++)
		for (int row = 0; row < level.Rows; row++)
			if (const std::string_view target = TargetOf(level.Map(column, row)); !target.empty())
				names.push_back(target);
	for (const DropperLocation& dropper : level.DropperLocations)
		for (const int code : dropper.dropList)
			names.push_back(TargetOf(code));
	for (const SC& gun : level.SuperCell)
		names.push_back(gun.targetName);
	for (const DropLocation& placement : level.AllDrop) {
		// "Curtain33:b:12" and "Curtain33:blue:12" collect blue pieces.
		const std::string name = placement.dropName.value_or("");
		const std::size_t colon = name.find(':');
		if (name.find("Curtain") == std::string::npos || colon == std::string::npos)
			continue;
		const std::string_view target = std::string_view(name).substr(colon + 1, name.find(':', colon + 1) - colon - 1);
		for (const std::string_view color : Colors::Pool)
			if (target == color || target == color.substr(0, 1))
				names.push_back(color);
	}
	return names;
}

void PlayPoolFactory::UpdateColor(const Level& level)
{
	std::vector<std::string_view> needed = Collected(level);
	for (int column = 0; column < level.Columns; column++)
		for (int row = 0; row < level.Rows; row++)
			for (const std::string& color : CellCode::Of(level.Map(column, row)).colors)
				needed.push_back(color);

	colorsDrop.clear();
	for (const std::string& color : level.Colors)
		if (const int index = Colors::Index(Colors::Pool, color); index >= 0)
			colorsDrop.push_back(Colors::Pool[static_cast<std::size_t>(index)]);
	std::stable_partition(colorsDrop.begin(), colorsDrop.end(),
	    [&needed](std::string_view color) { return std::find(needed.begin(), needed.end(), color) != needed.end(); });
}

bool PlayPoolFactory::LeaveOutColor(const Level& level)
{
	const std::vector<std::string_view> collected = Collected(level);
	const auto spare = std::find_if(colorsDrop.rbegin(), colorsDrop.rend(),
	    [&collected](std::string_view color) { return std::ranges::find(collected, color) == collected.end(); });
	if (spare == colorsDrop.rend())
		return false;
	colorsDrop.erase(std::next(spare).base());
	return true;
}

std::span<const std::string_view> PlayPoolFactory::ColorsInPlay(int jewelTypes) const
{
	return std::span(colorsDrop).first(std::min(colorsDrop.size(), static_cast<std::size_t>(std::max(jewelTypes, 0))));
}

std::string_view PlayPoolFactory::GetRandomColor(std::span<const std::string_view> ignore, int jewelTypes) const
{
	std::vector<std::string_view> colors;
	for (const std::string_view color : ColorsInPlay(jewelTypes))
		if (std::find(ignore.begin(), ignore.end(), color) == ignore.end())
			colors.push_back(color);
	if (colors.empty())
		return {};
	return colors[static_cast<std::size_t>(Random::Whole(0, static_cast<int>(colors.size()), "colour"))];
}
