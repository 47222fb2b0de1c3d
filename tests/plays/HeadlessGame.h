#pragma once

// A level that is played with nobody looking: the real play scene, around it a host that answers by policy, and a log
// of everything that happens. Frames are those of the game, 1/60 s each, without sleeping.

#include "board/Boosters.h"
#include "board/MainGamePlay.h"
#include "engine/core/Random.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "EventLog.h"
#include "level/Level.h"
#include "pieces/Effects.h"

#include <functional>
#include <memory>
#include <string>

// What the player does when the game asks.
class Policy : public PlayHost
{
public:
	int buysMoves = 0; // how often
	int movesBought = 5;
	bool rescuesFromBombs = false;
	Booster booster{};   // chosen on the booster bar
	bool isOver = false; // the window at the end of the level has opened

	Booster ActiveBooster() const override { return booster; }
	void CancelBoosters() override { booster = {}; }
	Routine OfferMoves() override
	{
		co_await Seconds(0.5f);
		if (purchases >= buysMoves)
			co_return;
		MainGamePlay::current->AddMoves(movesBought);
		MainGamePlay::current->boosters->GiveBoughtPieces(++purchases);
	}
	Routine OfferBombRescue() override
	{
		co_await Seconds(0.5f);
		if (rescuesFromBombs)
			MainGamePlay::current->boosters->DefuseBombs();
	}
	void OpenLevelEnd() override { isOver = true; }

private:
	int purchases = 0;
};

class HeadlessGame
{
public:
	// watched: with everything that only the eye needs.
	explicit HeadlessGame(std::uint64_t seed, bool watched = false)
	{
		Effects::Shown = watched;
		Random::Seed(seed);
		Template("Scenes/Board").Make();
		board = MainGamePlay::current;
		if (!board)
			throw std::runtime_error("the play scene has no board");
		board->host = &host;
	}

	void Start(LevelDesign level, const LevelStart& start = {}) { board->StartGame(std::move(level), start); }

	// False if the board still moves after so many frames.
	bool UntilRest(int most = 3600)
	{
		const auto rests = [this] {
			return host.isOver || (board->GameMode == GameModes::Play && !board->WhyNotAtRest());
		};
		// What has just been done shows in the next frame.
		world.Frame();
		for (int frame = 0; frame < most && !rests(); frame++)
			world.Frame();
		return rests();
	}

	World world;
	Policy host;
	MainGamePlay* board = nullptr;
};
