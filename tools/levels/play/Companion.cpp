/*
 * Turns the energy of pieces into shots. The constructor puts a listener on the board if the level
 * is high enough; its events go to Gain, which fills the bar and starts Shoot when that reaches 1.
 * Shoot waits for the board to land, then empties the bar and launches.
 */
#include "play/Companion.h"

#include "board/MainGamePlay.h"
#include "engine/core/Assets.h"
#include "level/Level.h"
#include "pieces/Projectiles.h"

#include <nlohmann/json.hpp>

namespace {

struct Energy
{
	int firstLevel;
	float full;
	std::array<float, 4> ofPowerUp;
};

const Energy& TheEnergy()
{
	static const Energy energy = [] {
		const auto data =
		    nlohmann::json::parse(Assets::Read("templates/Logic/Base/DataBase.json")).at("components").at("DataBase");
		return Energy{data.at("openedLaserLevel"), data.at("LaserEnergyMax"),
		    {data.at("LaserEnergy0"), data.at("LaserEnergy1"), data.at("LaserEnergy2"), data.at("LaserEnergy3")}};
	}();
	return energy;
}

} // namespace

Companion::Companion(MainGamePlay& board) : board(board)
{
	if (board.level->LevelNumber >= TheEnergy().firstLevel)
		board.Listen([this](const PlayEvent& event) {
			if (event.kind == PlayEvent::EnergyGained)
				Gain(event.amount);
		});
}

void Companion::Gain(int powerUp)
{
	// A full bar takes no more until Shoot empties it, so one filling starts one shot. The range
	// check also guards the index into ofPowerUp.
	if (bar >= 1 || board.GameMode != GameModes::Play || board.IsWon || powerUp < PlainPiece || powerUp > ColourBomb)
		return;
	bar += board.level->LaserRatio * TheEnergy().ofPowerUp[static_cast<std::size_t>(powerUp)] / TheEnergy().full;
	if (bar >= 1)
		board.Run(Shoot(), "companion");
}

Routine Companion::Shoot()
{
	const Hold hold = board.holds.Take("the companion", Holds::UntilRest);
	co_await Until([this] { return board.IsLanded || board.IsWon; });
	bar = 0;
	// A win also ends the wait, and then there is no shot.
	if (board.IsWon)
		co_return;
	Projectiles::Launch({.picture = "energy-ball-1", .wait = 1, .spreadsLeaves = true});
	co_await NextFrame();
}
