#include "hud/EnergyBar.h"

#include "board/MainGamePlay.h"
#include "data/player/DataBase.h"
#include "engine/core/Describe.h"
#include "engine/draw/Image.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "hud/FriendSkillController.h"
#include "level/Level.h"
#include "pieces/Effects.h"
#include "pieces/Projectiles.h"

namespace {

constexpr float FillTime = 0.3f;
// The bolt lies over the end of the bar, which only a full one reaches.
constexpr float BeforeBolt = 0.92f;
// Above the bar, beside the companion: where its presents appear. Those that wait there stand lower.
const Vec3 WaitingPlace(-2, 0.5f);
const Vec3 StartingPlace(-2, 1.5f);

const auto energyBarDescription = Describe<EnergyBar>("EnergyBar")
                                      .Field("Bar", &EnergyBar::LaserProgess)
                                      .Field("Companion", &EnergyBar::EnergyBallBtn)
                                      .Field("Full", &EnergyBar::Full);

} // namespace

void EnergyBar::Awake()
{
	EnergyBallBtn->Show(DataBase::Instance()->FriendSpineId);
	if (!MainGamePlay::current)
		return;
	MainGamePlay::current->Listen([self = Ref<EnergyBar>(this)](const PlayEvent& event) {
		if (self && event.kind == PlayEvent::EnergyGained)
			self->SetLaserProgess(event.amount);
	});
}

void EnergyBar::OnEnable()
{
	LaserProgess->fill = curProgress * BeforeBolt;
	// If the bar was hidden meanwhile, the wait for the board has ended.
	if (IsEnergyBallFull)
		Run(EnergyBallShootingWait(), "energy");
}

void EnergyBar::SetLaserProgess(int powerup)
{
	const DataBase& data = *DataBase::Instance();
	const MainGamePlay& board = *MainGamePlay::current;
	const bool isUnderWay = IsUnderWay(board.GameMode) && !board.IsWon;
	if (!IsShown() || !data.IsOpenLaser() || !isUnderWay || IsEnergyBallFull || data.LaserEnergyMax < 1)
		return;
	const int energies[] = {data.LaserEnergy0, data.LaserEnergy1, data.LaserEnergy2, data.LaserEnergy3};
	const int energy = powerup >= 0 && powerup < 4 ? energies[powerup] : 0;
	curProgress += board.level->LaserRatio * static_cast<float>(energy) / static_cast<float>(data.LaserEnergyMax);
	Tween::StopAll(LaserProgess->object);
	if (curProgress < 1) {
		Tween(LaserProgess).FillTo(curProgress * BeforeBolt, FillTime);
		return;
	}
	curProgress = 0;
	Tween(LaserProgess).FillTo(1, FillTime).FillTo(0, FillTime);
	Run(EnergyBallShootingWait(), "energy");
}

Routine EnergyBar::EnergyBallShootingWait()
{
	MainGamePlay& board = *MainGamePlay::current;
	IsEnergyBallFull = true;
	Full->Play();
	const Hold hold = board.holds.Take("the companion", Holds::UntilRest);
	co_await Until([&board] { return board.IsLanded || board.IsWon; });
	IsEnergyBallFull = false;
	if (board.IsWon)
		co_return;
	EnergyBallShow();
	// What has been launched holds the board from its next step on.
	co_await NextFrame();
}

void EnergyBar::EnergyBallShow()
{
	const int companion = DataBase::Instance()->EnergyBallChoose();
	const Vec3 bar = object->WorldPosition();
	// The two in the middle make special pieces. The others send a ball, and that of the last one explodes.
	const bool explodes = companion == 3;
	if (companion == 1) {
		Projectiles::EnergyBalls(bar + StartingPlace, 2, LinePiece);
	} else if (companion == 2) {
		Projectiles::EnergyBalls(bar + StartingPlace, 1, AreaBomb);
	} else {
		Projectiles::Launch({.from = bar + WaitingPlace,
		    .picture = explodes ? "energy-ball-2" : "energy-ball-1",
		    .wait = 1,
		    .pattern = explodes ? Projectiles::Blast : Projectiles::HitOnly,
		    .spreadsLeaves = true});
	}
	EnergyBallBtn->FriendSkill();
}
