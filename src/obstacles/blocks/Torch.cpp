#include "obstacles/blocks/Torch.h"

#include "board/Goals.h"
#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "level/Level.h"
#include "obstacles/blocks/JamMonster.h"
#include "pieces/Effects.h"

namespace {

constexpr float SwitchStep = 0.03f;

const auto torch = Describe<Torch, Frog>("Torch")
                       .Field("FastSpread", &Torch::FastSpread)
                       .Field("BigSpread", &Torch::BigSpread)
                       .Field("SpreadDelay", &Torch::SpreadDelay)
                       .Field("Flame", &Torch::TorchOverlay)
                       .Field("Smoke", &Torch::Smoke)
                       .Operation("FirstInit", &Torch::FirstInit);
const auto torchSwitch = Describe<TorchSwitch, Frog>("TorchSwitch").Field("IsOn", &TorchSwitch::IsOn);

} // namespace

void Torch::React(const BlockHit& hit)
{
	if (hit.force == Force::Match || object->IsDying())
		return;
	// Only the last life has no guard: so a blast over two of its cells can take the last two at once.
	if (HitLives > 1) {
		if (NoteHit(GuardTime))
			LoseLife();
		return;
	}
	ShowBreak(!Effects::Sparing);
	object->Destroy();
	FreeCells();
	MainGamePlay::current->goals->RecountFires();
}

void Torch::TakeTurn()
{
	if (IsOn)
		Run(MoveSpread());
}

Routine Torch::MoveSpread()
{
	MainGamePlay& board = *MainGamePlay::current;
	co_await NextFrame();
	co_await board.AtRest();
	if (!IsOn)
		co_return;
	++counter;
	if (counter < SpreadDelay)
		co_return;
	counter = 0;
	// Also if none is lit: a goal that waits for the first fire would wait for ever.
	board.goals->RecountFires();
	const FireKind kind = FastSpread ? FireKind::Inferno : FireKind::Fire;
	MainGamePlay::FireTurn& turn = board.fires[static_cast<std::size_t>(kind)];
	// After a fire has been put out, no other is lit in this move; an inferno is.
	const bool isSpared = turn.wasPutOut && kind == FireKind::Fire;
	if (turn.wasLit || isSpared || board.GameMode != GameModes::Play)
		co_return;
	Effects::Move(object).Shake(0.5f, 12, {0.04f, 0.02f});
	const Level& level = *board.level;
	const Vec3 middle = object->position + (BigSpread ? Vec3(0.5f, 0.5f) : Vec3());
	turn.wasLit = JamMonster::Spread(
	    kind, middle, BigSpread ? level.GetBigNeighborCells(column, row) : level.GetNeighborCells(column, row, false));
}

void Torch::FirstInit()
{
	for (MainGamePlay::FireTurn& turn : MainGamePlay::current->fires)
		turn.wasLit = false;
}

void Torch::TurnOn()
{
	IsOn = true;
	TorchOverlay->SetActive(true);
	Smoke->SetActive(false);
	Effects::Sound("CreateFire0");
}

void Torch::TurnOff()
{
	IsOn = false;
	TorchOverlay->SetActive(false);
	Smoke->SetActive(true);
	Effects::Sound("HitFire");
	MainGamePlay::current->goals->RecountFires();
}

void TorchSwitch::Init()
{
	Lock(MainGamePlay::current->level->SwitchLock);
}

// Once turned off, it stays off.
void TorchSwitch::React(const BlockHit& hit)
{
	if (isSolved || !IsUnderWay(MainGamePlay::current->GameMode))
		return;
	if (GiveToChain(hit) || isSwitching)
		return;
	isSwitching = true;
	IsOn = !IsOn;
	isSolved = !IsOn;
	Effects::Sound("SwitchTurn");
	Run(Turn());
}

// HitSprites go from on to off.
Routine TorchSwitch::Turn()
{
	const int frames = static_cast<int>(HitSprites.size());
	for (int i = 0; i < frames; i++) {
		spriteRenderer->sprite = HitSprites[static_cast<std::size_t>(IsOn ? frames - 1 - i : i)];
		co_await Seconds(SwitchStep);
	}
	isSwitching = false;
	TorchBlock* torch = MainGamePlay::current->level->GetTorchByCode(Code - 1);
	if (torch && IsOn)
		torch->TurnOn();
	else if (torch)
		torch->TurnOff();
}
