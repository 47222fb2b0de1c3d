/*
 * Moves monsters step by step to adjacent cells. MoveAround starts Walk, which waits for the board
 * to rest and then repeats for each step: choose a cell, take it, call LeaveCell for the old one,
 * and fly. The spider starts its walks by its clock and leaves webs behind; the furball walks when
 * TakeTurn is called.
 */
#include "obstacles/monsters/WalkingMonster.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "obstacles/blocks/Frog.h"
#include "obstacles/CollectItemController.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"

namespace {

constexpr int WebCode = 15;

const auto spider = Describe<CaterpillarMonster, FlyingMonster>("CaterpillarMonster");
const auto furball = Describe<FurballMonster, FlyingMonster>("FurballMonster");

} // namespace

void WalkingMonster::MoveAround(int steps)
{
	// A request during a walk is dropped, not queued.
	if (isMoving || MainGamePlay::current->GameMode != GameModes::Play)
		return;
	isMoving = true;
	Run(Walk(steps), "walk");
}

Routine WalkingMonster::Walk(int steps)
{
	MainGamePlay& board = *MainGamePlay::current;
	co_await board.AtRest();
	for (; steps > 0; steps--) {
		const std::optional<Cell> next = ChooseStep();
		if (!next)
			break;
		// TakeCell overwrites column and row, so the old cell is noted first, for LeaveCell and
		// for the next choice.
		lastCell = {column, row};
		TakeCell(*next);
		LeaveCell(lastCell);
		co_await FlyToCell();
	}
	co_await NextFrame();
	isMoving = false;
}

std::optional<Cell> WalkingMonster::ChooseStep() const
{
	const Level& level = *MainGamePlay::current->level;
	std::vector<Cell> best;
	std::vector<Cell> others; // back, or onto a portal
	for (const Cell way : {Cell{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
		const Cell cell = {column + way.Column, row + way.Row};
		const auto [c, r] = cell;
		const CandyController* piece = level.GetJewel(c, r);
		const bool isWebbed = level.GetLevelMapItemAtLocation(c, r) == WebCode;
		// A web does not bar the way, though a piece locked by anything else does.
		if (!piece || piece->IsDirt() || piece->IsDestroyed || (piece->IsLocked() && !isWebbed) ||
		    level.GetGhostAtLocation(c, r))
			continue;
		if (cell == lastCell || level.GetTeleporterAtLocation(c, r)) {
			others.push_back(cell);
			continue;
		}
		// Twice as likely without a web.
		best.insert(best.end(), isWebbed ? 1 : 2, cell);
	}
	// One free cell and one with a web make three entries, so the free one is taken two times in
	// three. Going back or onto a portal is left for when there is nothing else.
	const std::vector<Cell>& cells = best.empty() ? others : best;
	if (cells.empty())
		return {};
	return cells[static_cast<std::size_t>(Random::Whole(0, static_cast<int>(cells.size()), "monster's way"))];
}

void CaterpillarMonster::Start()
{
	// The first walk comes sooner than later ones, which wait 15 to 20.5 seconds.
	NextMove = Random::Real(6, 10);
}

void CaterpillarMonster::Update()
{
	if (StepClock())
		MoveAround(Random::Whole(1, 4, "spider's steps"));
}

// A new web, or a stronger one.
void CaterpillarMonster::LeaveCell(Cell cell)
{
	const Level& level = *MainGamePlay::current->level;
	auto* block = dynamic_cast<Frog*>(level.GetBlockAtLocation(cell.Column, cell.Row));
	const auto* marker = block ? block->Get<CollectItemController>() : nullptr;
	if (marker && marker->ObstacleName == "Web") {
		block->SetLives(2, 0);
	} else if (!level.IsCellLocked(cell.Column, cell.Row) && !level.GetTeleporterAtLocation(cell.Column, cell.Row)) {
		Items::Add("Web", cell.Column, cell.Row);
		Effects::Sound("WebCreate");
	}
}

// A hit that does not hurt it keeps off those that follow at once, too.
void CaterpillarMonster::OnHit(Force force)
{
	if (IsBusy())
		return;
	IsButterflyAttack = false;
	// This must follow the IsBusy test, or the hit would block itself.
	LastHitTime = Time::Now();
	if (force == Force::Special)
		TakeHit();
	else
		Shrug();
}

void FurballMonster::TakeTurn()
{
	MoveAround(1);
}

void FurballMonster::OnHit(Force /*force*/)
{
	// The force is not looked at, so any hit outside the guard time costs a hit point, even during
	// a walk.
	if (IsBusy())
		return;
	IsButterflyAttack = false;
	TakeHit();
}
