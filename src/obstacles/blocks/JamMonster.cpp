#include "obstacles/blocks/JamMonster.h"

#include "board/Goals.h"
#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/motion/Tween.h"
#include "level/AnyOf.h"
#include "level/CellCode.h"
#include "level/Level.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"

static std::map<std::string, FireKind> NamesOf(FireKind)
{
	return {{"Fire", FireKind::Fire}, {"Inferno", FireKind::Inferno}, {"Blaze", FireKind::Blaze}};
}

namespace {

// What it puts into a cell, and how it is seen to come there.
struct FireDesign
{
	const char* item;
	const char* flame;
	const char* burning;
};

const FireDesign& DesignOf(FireKind kind)
{
	static constexpr FireDesign designs[] = {{"Fire", "flame", "burning"},
	    {"Inferno", "flame-inferno", "burning-inferno"}, {"Blaze", "flame-blaze", "burning-blaze"}};
	return designs[static_cast<std::size_t>(kind)];
}

constexpr int BlazePasses = 4;
constexpr float BlazeStep = 0.1f;
// A new fire shows itself once the piece has charred.
constexpr float CharTime = 0.25f;
constexpr float GrowTime = 0.25f;

const auto jamMonsterDescription = Describe<JamMonster, Frog>("JamMonster")
                                       .Field("Kind", &JamMonster::Kind)
                                       .Field("SpreadDelay", &JamMonster::SpreadDelay);

MainGamePlay::FireTurn& TurnOf(FireKind kind)
{
	return MainGamePlay::current->fires[static_cast<std::size_t>(kind)];
}

// In one move one fire of a kind spreads at most, and none of a kind of which one was put out. Where a machine has lit
// a fire, only blazes still run.
bool MaySpread(FireKind kind)
{
	const MainGamePlay::FireTurn& turn = TurnOf(kind);
	if (turn.hasSpread || turn.wasPutOut)
		return false;
	return kind == FireKind::Blaze ||
	    (MainGamePlay::current->GameMode == GameModes::Play && !TurnOf(FireKind::Fire).wasLit);
}

} // namespace

// A blaze takes special pieces too, but no colour bomb.
static bool CanBlaze(const CandyController* piece)
{
	return piece && piece->CanBeTaken() && !piece->IsBomb() && !piece->IsLilipad() && !piece->IsDirt() &&
	    piece->PowerUp != ColourBomb;
}

bool JamMonster::CanBurn(const CandyController* piece)
{
	return CanBlaze(piece) && piece->PowerUp == PlainPiece && !piece->IsLocked();
}

void JamMonster::Burn(FireKind kind, CandyController& piece)
{
	MainGamePlay& board = *MainGamePlay::current;
	// A fruit that burns is dealt again.
	if (piece.IsFruit())
		++board.level->BananaLeft;
	const int column = piece.Column();
	const int row = piece.Row();
	Effects::ShowLeaving(DesignOf(kind).burning, piece);
	piece.object->SetActive(false);
	Items::Add(DesignOf(kind).item, column, row);
	if (const Block* fire = board.level->GetBlockAtLocation(column, row); fire && Effects::Shown) {
		fire->object->scale = {};
		Tween(fire->object).Wait(CharTime).ScaleTo(1, GrowTime).Ease(Ease::OutBack);
	}
	board.OnJewelMove();
}

void JamMonster::ReachOver(Vec3 from, FireKind kind, CandyController& piece)
{
	Effects::ShowRay(DesignOf(kind).flame, from, piece.object->position);
	Burn(kind, piece);
}

void JamMonster::TakeTurn()
{
	if (MainGamePlay::current->CanFireMove(column, row))
		Run(MoveSpread());
}

Routine JamMonster::MoveSpread()
{
	MainGamePlay& board = *MainGamePlay::current;
	co_await NextFrame();
	co_await board.AtRest();
	++counter;
	if (counter < SpreadDelay)
		co_return;
	counter = 0;
	if (!MaySpread(Kind))
		co_return;
	bool& hasSpread = TurnOf(Kind).hasSpread;
	if (Kind != FireKind::Blaze) {
		hasSpread = Spread(Kind, object->position, board.level->GetNeighborCells(column, row, false));
	} else if (!board.level->GetNeighbors(column, row, false).empty()) {
		hasSpread = true;
		co_await RunOn();
	}
}

bool JamMonster::Spread(FireKind kind, Vec3 from, const std::vector<Cell>& cells)
{
	MainGamePlay& board = *MainGamePlay::current;
	std::vector<CandyController*> burning;
	for (const Cell cell : cells)
		if (CandyController* piece = board.level->GetJewel(cell.Column, cell.Row); CanBurn(piece))
			burning.push_back(piece);
	if (burning.empty())
		return false;
	if (kind == FireKind::Fire)
		burning = {AnyOf(burning, "fire")};
	for (CandyController* piece : burning)
		ReachOver(from, kind, *piece);
	Effects::Sound(kind == FireKind::Fire ? "CreateFire0" : "CreateFire1");
	board.goals->RecountFires();
	return true;
}

// It runs from piece to piece, a few times in a new direction.
Routine JamMonster::RunOn()
{
	MainGamePlay& board = *MainGamePlay::current;
	const Hold hold = board.holds.Take("a blaze", 5);
	const Level& level = *board.level;
	std::vector<Cell> around = level.GetNeighborCells(column, row, false);
	Vec3 from = object->position;
	bool isHeard = false;
	for (int pass = 0; pass < BlazePasses; pass++) {
		for (std::size_t i = 0; i < around.size(); i++) {
			const auto [c, r] = around[i];
			CandyController* piece = level.GetJewel(c, r);
			if (CanBlaze(piece) && level.GetLevelMapItemAtLocation(c, r) == PlainPieceCode) {
				ReachOver(from, FireKind::Blaze, *piece);
				if (!isHeard)
					Effects::Sound("CreateFire1");
				isHeard = true;
				// From there it tries the ways that are left of this pass.
				from = PlaceOf(c, r);
				around = level.GetNeighborCells(c, r, false);
			}
			co_await Seconds(BlazeStep);
		}
	}
}

void JamMonster::React(const BlockHit& hit)
{
	Frog::React(hit);
	if (object->IsDying())
		TurnOf(Kind).wasPutOut = true;
}
