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
	if (isMoving || MainGamePlay::current->GameMode != GameModes::Play)
		return;
	isMoving = true;
	Run(Walk(steps), "walk");
}

Routine WalkingMonster::Walk(int steps)
{
	MainGamePlay& board = *MainGamePlay::current;
	co_await Until([&board] { return board.IsLanded && board.AllowMove; });
	for (; steps > 0; steps--) {
		const std::optional<Cell> next = ChooseStep();
		if (!next)
			break;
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
	std::vector<Cell> cells;
	for (const bool choosy : {true, false}) {
		for (const Cell way : {Cell{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
			const Cell cell = {column + way.Column, row + way.Row};
			const CandyController* piece = level.GetJewel(cell.Column, cell.Row);
			const bool webbed = level.GetLevelMapItemAtLocation(cell.Column, cell.Row) == WebCode;
			if (!piece || piece->IsDirt() || piece->IsDestroyed || (piece->IsLocked() && !webbed) ||
			    level.GetGhostAtLocation(cell.Column, cell.Row))
				continue;
			if (choosy && (cell == lastCell || level.GetTeleporterAtLocation(cell.Column, cell.Row)))
				continue;
			cells.push_back(cell);
			if (choosy && !webbed)
				cells.push_back(cell);
		}
		if (!cells.empty())
			return cells[static_cast<std::size_t>(Random::Whole(0, static_cast<int>(cells.size()), "monster's way"))];
	}
	return {};
}

void CaterpillarMonster::Start()
{
	WaitAgain(6, 10);
}

void CaterpillarMonster::Update()
{
	if (IsTimeToAct())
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

void CaterpillarMonster::OnHit(Force force)
{
	if (IsBusy())
		return;
	IsButterflyAttack = false;
	LastHitTime = Time::Now();
	if (force == Force::Special)
		TakeHit();
}

void FurballMonster::TakeTurn()
{
	MoveAround(1);
}

void FurballMonster::OnHit(Force /*force*/)
{
	if (IsBusy())
		return;
	IsButterflyAttack = false;
	TakeHit();
}
