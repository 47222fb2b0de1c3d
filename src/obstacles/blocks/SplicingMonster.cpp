/*
 * Turns a picture tile one step per hit until it is resolved, then can swap it for what hides
 * behind it. SetIndex deals the tile; React starts Rotate, which tells the goals and the board
 * when the tile comes right. Reveal is a separate step: it runs TurnOver, which flips the tile and
 * lets GiveWay fill the cells at the moment the tile is seen edge on. degree holds the position
 * between hits, and IsRotating allows one turn at a time.
 */
#include "obstacles/blocks/SplicingMonster.h"

#include "board/Goals.h"
#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "level/Level.h"
#include "obstacles/fixtures/IceCubeController.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"

#include <algorithm>
#include <map>

namespace {

constexpr float TurnTime = 0.5f;
constexpr int QuarterTurn = 90;
// Tiles that hide something turn over one shortly after the other.
constexpr float NextTurnsOver = 0.05f;
constexpr float TurnOverTime = 0.12f; // until its edge is seen, and as long again until what was behind it is
// Of a picture that slides.
constexpr float SunkHeight = -0.85f;
// Three hits lift the picture by 0.72, from -0.85 to -0.13.
constexpr float Rise = 0.24f;
constexpr float RiseTime = 0.4f;

const auto splicingMonsterDescription = Describe<SplicingMonster, Frog>("SplicingMonster")
                                            .Field("Scrambled", &SplicingMonster::Scrambled)
                                            .Field("Solved", &SplicingMonster::Solved)
                                            .Field("Badge", &SplicingMonster::PuzzleType)
                                            .Field("Badges", &SplicingMonster::Res)
                                            .Field("MoveBg", &SplicingMonster::MoveBg)
                                            .Field("Replacement", &SplicingMonster::Replacement)
                                            .MayLack("MoveBg");

const Sprite* PictureOf(const std::vector<Sprite>& pictures, int index)
{
	// A single picture serves every index. Otherwise an index outside the list gives null, a
	// negative one too, since the cast makes it huge.
	if (pictures.size() == 1)
		return pictures.data();
	const auto place = static_cast<std::size_t>(index);
	return place < pictures.size() ? &pictures[place] : nullptr;
}

// What hides behind the tiles of a picture, by index.
const std::map<std::string, std::vector<std::string>> HiddenByIndex = {
    {"Mystery",
        {"Mystery", "Crate", "HardRock3", "HardRockChainLock", "SoftRock2", "Octopus", "BlackGhost", "WanderingSpider",
            "PurpleGhostInferno", "WanderingSpider"}},
    {"Mystery2", {"AngryWall", "AngryRock", "Eye", "Leaves"}},
    {"Switch", {"Crate", "Crate", "Crate", "Crate", "Switch", "Crate", "Crate", "Crate", "Crate"}},
    {"SwitchSmall",
        {"Mystery", "Crate", "HardRock3", "HardRockChainLock", "SoftRock2", "Octopus", "Switch", "Switch", "Switch",
            "Switch"}}};

} // namespace

void SplicingMonster::SetIndex(int newIndex, int puzzle, int turn)
{
	index = newIndex;
	// A turn of 0 starts at 90 degrees, one of 270 at 0. A given tile keeps the degree it has.
	if (!IsGiven())
		degree = (QuarterTurn + turn) % 360;
	if (const Sprite* picture = PictureOf(IsGiven() ? Solved : Scrambled, index)) {
		spriteRenderer->sprite = *picture;
		// A sliding picture stays upright; its steps are counted in degree alone.
		spriteRenderer->object->rotation = MoveBg ? 0 : static_cast<float>(degree);
	}
	if (MoveBg)
		MoveBg->position.y = SunkHeight;
	// A puzzle number without a badge leaves the picture of the badge as it is.
	if (const auto badge = static_cast<std::size_t>(puzzle); badge < Res.size())
		PuzzleType->sprite = Res[badge];
}

void SplicingMonster::React(const BlockHit& hit)
{
	if (GiveToChain(hit))
		return;
	// Hits during a turn are dropped, not saved up for later.
	if (IsResolved() || IsRotating)
		return;
	// Set before the routine starts, so that the next hit finds it in any case.
	IsRotating = true;
	Run(Rotate());
}

Routine SplicingMonster::Rotate()
{
	MainGamePlay& board = *MainGamePlay::current;
	// Held a second beyond the turn, 1.5 s in all.
	const Hold hold = board.holds.Take("a puzzle tile", TurnTime + 1);
	Effects::Sound("PuzzleTurn");
	if (MoveBg)
		Effects::Move(MoveBg).MoveBy({0, Rise}, RiseTime).Ease(Ease::OutBack);
	else
		Effects::Move(spriteRenderer->object).TurnBy(QuarterTurn, TurnTime).Ease(Ease::OutBack);
	co_await Seconds(MoveBg ? RiseTime : TurnTime);
	// The position changes only after the motion, and wraps: 270 + 90 gives 0.
	degree = (degree + QuarterTurn) % 360;
	// Cleared before the test below, or an unsolved tile could never be turned again.
	IsRotating = false;
	if (!IsResolved())
		co_return;
	ShowSolved();
	Effects::Show("star", object->WorldPosition());
	Effects::Sound("PuzzleReveal");
	board.goals->PuzzleChanged(object);
	board.OnPuzzleResolve();
}

void SplicingMonster::ShowSolved()
{
	if (const Sprite* picture = PictureOf(Solved, index))
		spriteRenderer->sprite = *picture;
}

void SplicingMonster::Reveal()
{
	ShowSolved();
	// Without a Replacement the solved picture stays. While a tile is turning over, another call
	// starts nothing.
	if (!Replacement.empty() && turningOver.IsOver())
		turningOver = Run(TurnOver());
}

Routine SplicingMonster::TurnOver()
{
	MainGamePlay& board = *MainGamePlay::current;
	const Level& level = *board.level;
	// Each tile found turning over adds 0.05 s, so that the flips run across the picture. Three of
	// them make a wait of 0.15 s and a hold of 1.15 s.
	float wait = 0;
	for (int c = 0; c < level.Columns; c++)
		for (int r = 0; r < level.Rows; r++)
			if (const auto* tile = dynamic_cast<const SplicingMonster*>(level.GetBlockAtLocation(c, r));
			    tile && !tile->turningOver.IsOver())
				wait += NextTurnsOver;
	const Hold hold = board.holds.Take("a puzzle", wait + 1);
	co_await Seconds(wait);
	Effects::Move(object).ScaleTo({0, 1}, TurnOverTime).Ease(Ease::InSine);
	co_await Seconds(TurnOverTime);
	// The swap happens at zero width, where it is not seen. Nothing may be awaited after it, as
	// this object is now being destroyed.
	GiveWay();
	// With effects off the new thing keeps its scale and is simply there.
	const auto turnUp = [](const Component* thing) {
		if (!thing || !Effects::Shown)
			return;
		thing->object->scale = {0, 1};
		Tween(thing->object).ScaleTo(1, TurnOverTime).Ease(Ease::OutBack);
	};
	// What was hidden may be a block, a ghost or leaves, so all three layers are asked.
	turnUp(level.GetBlockAtLocation(column, row));
	turnUp(level.GetGhostAtLocation(column, row));
	turnUp(level.GetLeavesAtLocation(column, row));
}

std::string SplicingMonster::Hidden() const
{
	// Replacement names either a row of the table or the item itself. "Mystery2" with index 2
	// gives "Eye"; index 4 is past its row and gives "Mystery2" back.
	const auto found = HiddenByIndex.find(Replacement);
	const auto place = static_cast<std::size_t>(index);
	return found != HiddenByIndex.end() && place < found->second.size() ? found->second[place] : Replacement;
}

void SplicingMonster::GiveWay()
{
	const std::string hidden = Hidden();
	object->Destroy();
	if (hidden != "Switch")
		return FreeCells(hidden);
	// A switch needs a code of its own, so the cells are freed with nothing in them and it is
	// added afterwards.
	FreeCells();
	// Tiles 6 to 9 hide the switches 81 to 87, each of another torch. The one in the middle of a picture is 81.
	constexpr int firstCode = 81;
	// Index 8 gives 81 + 2 * 2 = 85; index 4 would go below 81 and is held there.
	const int code = firstCode + 2 * std::max(index - 6, 0);
	Items::AddSwitch(code, column, row);
	// Written last, so that this code stands whatever the steps before have left in the map.
	MainGamePlay::current->level->SetLevelMapCodeAtLocation(code, column, row);
}
