/*
 * Counts collected goals and fires a single shot once enough have come in. Two counts run side by
 * side: UpdateNum raises CurCollect and UpdateShowNum raises arrived, and the shot waits for both
 * to reach targetNum. Shoot then gives up the cell, plays the pattern of the cannon or of the
 * bird's colour, and destroys the object. The patterns except the pink one strike through HitCell,
 * which also carries spreading leaves along.
 */
#include "obstacles/RocketGun.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"
#include "pieces/Projectiles.h"

#include <algorithm>
#include <array>

namespace {

constexpr float LongestFlight = 2;
constexpr float LongestShot = 15;
constexpr float LoadTime = 0.1f;
constexpr float FlyCellTime = 0.16f;
constexpr float CrossStep = 0.03f;
constexpr float BeamStep = 0.1f;
constexpr float DieTime = 0.5f; // a bird's last cry

constexpr Cell Up = {0, 1};
constexpr Cell Down = {0, -1};
constexpr Cell Left = {-1, 0};
constexpr Cell Right = {1, 0};

const auto description = Describe<RocketGun, Block>("RocketGun")
                             .Field("IsBird", &RocketGun::IsBird)
                             .Field("Picture", &RocketGun::Picture)
                             .Field("Number", &RocketGun::NumText)
                             .Field("PerNum", &RocketGun::PerNum)
                             .Field("Ready", &RocketGun::Ready)
                             .Field("HitSound", &RocketGun::HitSound)
                             .Field("ShootSound", &RocketGun::ShootSound)
                             .Field("ClickSound", &RocketGun::ClickSound)
                             .Field("ClickSoundAngry", &RocketGun::ClickSoundAngry);

} // namespace

// The count is at least 1, so a gun never starts out full. Directions 0 and 1 both point up, 2
// down, 3 left and 4 right, the same order as the ways in PlayFull; the two tables must be changed
// together.
void RocketGun::SetInfo(std::string_view target, int count, int direction)
{
	TargetName = target;
	targetNum = std::max(count, 1);
	Direction = direction;
	constexpr std::array<float, 5> turns = {0, 0, 180, 90, -90};
	if (Picture && !IsBird && direction >= 0 && direction <= 4) {
		Picture->rotation = turns[static_cast<std::size_t>(direction)];
		// The number stays upright, on the dial that turns with the cannon.
		if (NumText)
			NumText->object->position = Picture->ToWorld(NumText->object->position) - object->WorldPosition();
	}
	if (NumText)
		NumText->text = std::to_string(targetNum);
}

// Raises the count that IsFull reads, ahead of the shown number. The hold is taken when this count
// is full, before the last arrival is shown, and Shoot releases it at its end.
void RocketGun::UpdateNum()
{
	++CurCollect;
	if (IsFull())
		shooting = MainGamePlay::current->holds.Take("a gun", LongestFlight + LongestShot);
}

void RocketGun::UpdateShowNum()
{
	// A bird gets its Ready picture once arrived reaches PerNum of the target: with 6 and 0.7 the
	// bound is 4.2, so the fifth arrival changes it. Arrivals beyond the target leave the number
	// at 0.
	++arrived;
	if (NumText)
		NumText->text = std::to_string(std::max(targetNum - arrived, 0));
	if (IsAngry() && Picture)
		if (auto* picture = Picture->Get<SpriteRenderer>(); picture && !Ready.IsEmpty())
			picture->sprite = Ready;
	if (IsFull() && arrived >= targetNum && !IsShooted) {
		// Set before the routine starts, so that a further arrival cannot start a second shot.
		IsShooted = true;
		Run(Shoot());
		return;
	}
	Effects::Sound(HitSound);
	if (Picture && Effects::Shown)
		Tween(Picture).ScaleTo(1.12f, 0.08f).ScaleTo(1, 0.16f);
}

void RocketGun::OnTouchAni()
{
	if (IsShooted)
		return;
	Effects::Sound(IsAngry() ? ClickSoundAngry : ClickSound);
	if (Picture && Effects::Shown)
		Tween(Picture).ScaleTo({1.12f, 0.9f}, 0.08f).ScaleTo({0.95f, 1.06f}, 0.1f).ScaleTo(1, 0.12f);
}

// The object lives on until the end, hidden, because the patterns still read its column, row and
// tag after the cell is given up.
Routine RocketGun::Shoot()
{
	MainGamePlay& board = *MainGamePlay::current;
	board.OnJewelMove();
	co_await Seconds(IsBird ? DieTime : LoadTime);
	Effects::Sound(ShootSound);
	Effects::Shake(0.8f, 12, 0.15f, 0.15f);
	// Done before the pattern, so the gun no longer holds its cell when the strikes begin.
	LeaveCell();
	if (Picture && Effects::Shown)
		Tween(Picture).ScaleTo(1.4f, 0.15f).And().FadeTo(0, 0.2f);
	if (NumText)
		NumText->object->SetActive(false);

	// The red and yellow patterns strike in one go. The others take time and are awaited, so that
	// the hold and the object outlast their last hit.
	if (!IsBird)
		co_await PlayFull();
	else if (object->tag == "red")
		BlastBird();
	else if (object->tag == "yellow")
		NeighbourBird();
	else if (object->tag == "pink")
		co_await ColourBird();
	else
		co_await CrossBird(object->tag != "green");
	board.OnJewelMove();
	shooting.Release();
	object->Destroy();
}

// Two guns can share a cell; the last one frees it.
void RocketGun::LeaveCell()
{
	// This gun leaves the list first, or the search would find it as its own neighbour. If another
	// gun stands on the cell, the cell is handed to that one instead of being freed.
	Level& level = *MainGamePlay::current->level;
	std::erase(level.rocketguns, this);
	const auto other = std::ranges::find_if(
	    level.rocketguns, [this](const Collector* gun) { return gun && gun->column == column && gun->row == row; });
	if (other == level.rocketguns.end())
		FreeCells(column, row, 1, 1);
	else
		level.SetBlockLocation(*other, column, row);
}

// Strikes one cell and ignores places off the board, so callers need not check the edges. A cell
// without a piece, or with a ghost, is hit through the board with the full strike. A piece is hit
// directly and learns of the strike only if it is ButterflyMatch; for it the 2 of a blast and the
// 1 of a green bird become 0. A piece already destroyed is left alone.
void RocketGun::HitCell(Cell cell, int strike, bool& carries) const
{
	MainGamePlay& board = *MainGamePlay::current;
	const Level& level = *board.level;
	const auto [c, r] = cell;
	if (!level.IsOnBoard(c, r))
		return;
	// Read before the hit, so that nothing the hit does to the cell can change the answer.
	const bool covered = level.GetLeavesSpreadAtLocation(c, r);
	CandyController* piece = PlayPoolFactory::current->GetJewelAtLocation(c, r);
	if (!piece || level.GetGhostAtLocation(c, r))
		board.OnHit(c, r, {.powerup = strike});
	else if (!piece->IsDestroyed)
		piece->OnHit({.strike = strike == ButterflyMatch ? strike : 0, .isEffect = true, .playSound = false});
	// A covered cell switches carrying on, even if the gun stood on none. Nothing here switches it
	// off, so it lasts for the rest of the caller's path.
	if (covered)
		carries = true;
	else if (carries && !level.CanLeavesSpreadAtLocation(c, r))
		Items::Add("LeavesSpread", c, r);
}

// The cannon.
Routine RocketGun::PlayFull()
{
	const Level& level = *MainGamePlay::current->level;
	constexpr std::array<Cell, 5> ways = {Up, Up, Down, Left, Right};
	// The clamp keeps the index inside the five entries, whatever direction was set.
	const Cell way = ways[static_cast<std::size_t>(std::clamp(Direction, 0, 4))];
	bool carries = level.GetLeavesSpreadAtLocation(column, row);
	Cell cell = {column + way.Column, row + way.Row};
	Object* rocket = Effects::Show("rocket", PlaceOf(column, row), {}, Picture ? Picture->rotation : 0);
	if (rocket) {
		// The picture flies as many cells as the longer side of the board, at FlyCellTime for
		// each, so it keeps pace with the hits below: ten cells take 1.6 seconds.
		const int cells = std::max(level.Columns, level.Rows);
		Tween(rocket)
		    .MoveBy(PlaceOf(way.Column, way.Row) * static_cast<float>(cells), FlyCellTime * static_cast<float>(cells))
		    .Ease(Ease::Linear)
		    .Then([rocket = Ref<Object>(rocket)] { rocket->SetActive(false); });
	}
	// Starts beside the gun and stops at the first place off the board. Each cell is struck as the
	// rocket sets out towards it, one step before it gets there.
	for (; level.IsOnBoard(cell.Column, cell.Row); cell = {cell.Column + way.Column, cell.Row + way.Row}) {
		HitCell(cell, ButterflyMatch, carries);
		co_await Seconds(FlyCellTime);
	}
}

// Strikes four arms at once, one cell further out at each step. The distance stops one short of
// the longer side, which still reaches the far edge from a cell at the other.
Routine RocketGun::CrossBird(bool asButterfly)
{
	const Level& level = *MainGamePlay::current->level;
	Effects::Show("beam", PlaceOf(column, row), object->tag);
	Effects::Show("beam", PlaceOf(column, row), object->tag, 90);
	constexpr std::array<Cell, 4> ways = {Down, Up, Left, Right};
	// Each arm has its own flag: leaves met on the way up are not carried to the left.
	std::array<bool, 4> carries;
	carries.fill(level.GetLeavesSpreadAtLocation(column, row));
	for (int distance = 1; distance < std::max(level.Columns, level.Rows); distance++) {
		for (std::size_t i = 0; i < ways.size(); i++)
			HitCell({column + ways[i].Column * distance, row + ways[i].Row * distance},
			    asButterfly ? ButterflyMatch : 1, carries[i]);
		co_await Seconds(CrossStep);
	}
}

// Covers five by five cells without the four corners, where the distances add up to 4: 21 cells,
// its own among them. They share one flag, so a covered cell matters only to those visited after
// it, column by column from the left.
void RocketGun::BlastBird()
{
	Effects::Show("blast", PlaceOf(column, row), object->tag);
	bool carries = MainGamePlay::current->level->GetLeavesSpreadAtLocation(column, row);
	for (int c = -2; c <= 2; c++)
		for (int r = -2; r <= 2; r++)
			if (std::abs(c) + std::abs(r) < 4)
				HitCell({column + c, row + r}, 2, carries);
}

void RocketGun::NeighbourBird()
{
	bool carries = MainGamePlay::current->level->GetLeavesSpreadAtLocation(column, row);
	// Copied before the four hits, which can set carries. The butterfly thus takes leaves along
	// only if the gun's own cell had them.
	const bool spreads = carries;
	Effects::Show("darts-hit", PlaceOf(column, row), object->tag);
	for (const Cell way : {Right, Left, Up, Down})
		HitCell({column + way.Column, row + way.Row}, 2, carries);
	Projectiles::Launch(
	    {.from = PlaceOf(column, row), .picture = "butterfly-fly", .spreadsLeaves = spreads, .color = "yellow"});
}

// Works in three passes: it gathers the targets, shows a beam on each in turn, then hits them all
// together. Twelve targets take 1.2 seconds before the first hit.
Routine RocketGun::ColourBird()
{
	MainGamePlay& board = *MainGamePlay::current;
	const std::string_view pink = "pink";
	const std::string second(PlayPoolFactory::current->GetRandomColor({&pink, 1}, board.level->JewelTypes));
	std::vector<Ref<CandyController>> targets;
	for (int c = 0; c < board.level->Columns; c++)
		for (int r = 0; r < board.level->Rows; r++) {
			// Pieces still falling, already destroyed or under a top reinforcement are not taken.
			CandyController* piece = board.level->GetJewel(c, r);
			if (piece && piece->IsLanded && !piece->IsDestroyed && (piece->color == pink || piece->color == second) &&
			    !board.level->GetTopReinforceLevelBool(c, r))
				targets.emplace_back(piece);
		}
	// Pieces can go during the waits, so each one is tested again here and before its hit. One
	// that is gone costs no waiting time.
	for (const Ref<CandyController>& target : targets) {
		if (!target || target->IsDestroyed)
			continue;
		Effects::Show("energy-hit", target->object->WorldPosition(), target->color);
		Effects::Sound("OrbExplosion");
		co_await Seconds(BeamStep);
	}
	for (const Ref<CandyController>& target : targets)
		if (target && target->IsActive && !target->IsDestroyed)
			target->OnHit({});
}
