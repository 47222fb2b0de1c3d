#include "obstacles/blocks/SplicingMonster.h"

#include "board/MainGamePlay.h"
#include "data/settings/Paths.h"
#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "level/Level.h"
#include "pieces/Effects.h"

#include <array>

namespace {

constexpr float TurnTime = 0.5f;
constexpr int QuarterTurn = 90;
// Of a picture that slides.
constexpr float SunkHeight = -0.85f;
constexpr float Rise = 0.24f;
constexpr float RiseTime = 0.4f;

const auto splicingMonsterDescription = Describe<SplicingMonster, Frog>("SplicingMonster")
                                            .Field("Scrambled", &SplicingMonster::Scrambled)
                                            .Field("Solved", &SplicingMonster::Solved)
                                            .Field("Badge", &SplicingMonster::PuzzleType)
                                            .Field("Badges", &SplicingMonster::Res)
                                            .Field("MoveBg", &SplicingMonster::MoveBg)
                                            .Field("Replacement", &SplicingMonster::Replacement);

const Sprite* PictureOf(const std::vector<Sprite>& pictures, int index)
{
	if (pictures.size() == 1)
		return pictures.data();
	const auto place = static_cast<std::size_t>(index);
	return place < pictures.size() ? &pictures[place] : nullptr;
}

} // namespace

void SplicingMonster::SetIndex(int newIndex, int puzzle)
{
	index = newIndex;
	if (IsGiven())
		degree = 0;
	if (const Sprite* picture = PictureOf(IsGiven() ? Solved : Scrambled, index); picture && spriteRenderer) {
		spriteRenderer->sprite = *picture;
		spriteRenderer->object->rotation = MoveBg ? 0 : static_cast<float>(degree);
	}
	if (MoveBg)
		MoveBg->position.y = SunkHeight;
	if (const auto badge = static_cast<std::size_t>(puzzle); PuzzleType && badge < Res.size())
		PuzzleType->sprite = Res[badge];
}

void SplicingMonster::OnHit(const BlockHit& hit)
{
	IsButterflyAttack = false;
	if (ChainTakes(hit) || IsResolved() || IsRotating)
		return;
	IsRotating = true;
	Run(Rotate());
}

Routine SplicingMonster::Rotate()
{
	MainGamePlay& board = *MainGamePlay::current;
	const Hold hold = board.holds.Take("a puzzle tile", TurnTime + 1);
	Effects::Sound("PuzzleTurn");
	if (MoveBg && Effects::Shown)
		Tween(MoveBg).MoveBy({0, Rise}, RiseTime).Ease(Ease::OutBack);
	else if (spriteRenderer && Effects::Shown)
		Tween(spriteRenderer->object).TurnBy(QuarterTurn, TurnTime).Ease(Ease::OutBack);
	co_await Seconds(MoveBg ? RiseTime : TurnTime);
	degree = (degree + QuarterTurn) % 360;
	IsRotating = false;
	if (!IsResolved())
		co_return;
	ShowSolved();
	Effects::Show("star", object->WorldPosition());
	Effects::Sound("PuzzleReveal");
	board.PuzzleChanged(object);
	board.OnPuzzleResolve();
}

void SplicingMonster::ShowSolved()
{
	if (const Sprite* picture = PictureOf(Solved, index); picture && spriteRenderer)
		spriteRenderer->sprite = *picture;
}

// What hides behind the tiles of a solved puzzle: a switch, or something else behind each of them.
void SplicingMonster::Reveal()
{
	ShowSolved();
	if (Replacement.empty() || object->IsDying())
		return;
	static constexpr std::array<const char*, 10> mystery = {"Mystery", "Crate", "HardRock3", "HardRockChainLock",
	    "SoftRock2", "Octopus", "BlackGhost", "WanderingSpider", "PurpleGhostInferno", "WanderingSpider"};
	static constexpr std::array<const char*, 4> mystery2 = {"AngryWall", "AngryRock", "Eye", "Leaves"};
	std::string name = Replacement;
	const auto place = static_cast<std::size_t>(index);
	if (name == "SwitchSmall")
		name = index > 5 ? "Switch" : "Mystery";
	if (name == "Mystery" && place < mystery.size())
		name = mystery[place];
	else if (name == "Mystery2" && place < mystery2.size())
		name = mystery2[place];
	const bool isSwitch = name == "Switch" && (index == 4 || Scrambled.size() == 1);
	if (name == "Switch")
		name = isSwitch ? "" : "Crate";
	object->Destroy();
	FreeCells(column, row, 1, 1, name);
	if (isSwitch)
		PlaceSwitch();
}

void SplicingMonster::PlaceSwitch()
{
	// Where a single picture serves all tiles, tiles 6 to 9 hide the switches 81 to 87, each of another torch.
	constexpr int firstCode = 81;
	Level& level = *MainGamePlay::current->level;
	auto* made = Template(Paths::Switch).Make<TorchSwitchBlock>(PlaceOf(column, row), object->Parent());
	if (!made)
		return;
	made->SetLocation(column, row);
	made->Code = firstCode + (Scrambled.size() == 1 ? 2 * (index - 6) : 0);
	made->Init();
	made->TargetTorch = level.GetTorchByCode(made->Code - 1);
	level.SetLevelMapCodeAtLocation(made->Code, column, row);
	level.SetBlockLocation(made, column, row);
	level.AddTorchSwitch(made);
}
