#pragma once

// A small board that plays headless, written in one line, and what is counted on it.

#include "../plays/HeadlessGame.h"
#include "catalogue/LevelText.h"
#include "obstacles/Block.h"
#include "pieces/CandyController.h"
#include "pieces/PlayPoolFactory.h"

#include <functional>
#include <gmock/gmock.h>
#include <optional>

class SmallBoard : public testing::Test
{
protected:
	// Each start is a new scene.
	void Start(const std::string& goals, const std::string& map, const std::string& more = {})
	{
		std::string text = "moves 30\ncolours 6\ngoals " + goals + "\nmap\n";
		for (std::size_t from = 0, to = 0; from < map.size(); from = to + 1) {
			to = std::min(map.find('/', from), map.size());
			text += "\t" + map.substr(from, to - from) + "\n";
		}
		game.emplace(seed, watched);
		game->board->Listen([this](const PlayEvent& event) {
			if (event.kind == PlayEvent::GoalCounted)
				counted.emplace_back(event.name);
		});
		game->Start(ReadLevel(text + more), {.failures = failures});
		game->UntilRest();
	}

	// What a match, a special piece or a butterfly does to the cell 1,1 of a board, without moving a piece.
	void Hit(char by)
	{
		MainGamePlay& board = *game->board;
		CandyController* beside = board.level->GetJewel(1, 0);
		switch (by) {
		case 'r':
		case 'b':
			beside->SetColor(by == 'r' ? "red" : "blue");
			board.OnHit(1, 0, {.jewel = beside, .neighbors = true});
			break;
		case 'm':
			board.OnHit(1, 1, {.jewel = board.level->GetJewel(1, 1), .neighbors = true});
			break;
		case 'S':
			board.OnHit(1, 1, {.force = Force::Special});
			break;
		case 'B':
			board.OnHit(1, 1, {.force = Force::Piercing});
			break;
		default:
			FAIL() << "unknown hit " << by;
		}
		game->world.Frame();
		game->world.Frame();
	}

	void Wait(float seconds)
	{
		for (const float end = Time::Now() + seconds; Time::Now() < end;)
			game->world.Frame();
	}

	// The monsters' clocks rest when the player does. Here something is under way all the time.
	void WaitBusily(float seconds)
	{
		const Hold flight = game->board->holds.Take("a flight", seconds);
		Wait(seconds);
	}

	Level& TheLevel() const { return *game->board->level; }

	// How many pieces answer yes to a field or a function of theirs.
	template <class Test>
	int Count(Test test) const
	{
		int count = 0;
		PlayPoolFactory::current->ForEach([&](const CandyController& piece) { count += std::invoke(test, piece); });
		return count;
	}

	// As the obstacles see them.
	void Moves(int count)
	{
		for (int i = 0; i < count; i++) {
			game->board->OnMove();
			Wait(0.2f);
		}
	}

	Block* At(int column, int row) const { return game->board->level->GetBlockAtLocation(column, row); }

	std::optional<HeadlessGame> game;
	std::uint64_t seed = 1;
	bool watched = false; // with pictures and sounds
	int failures = 0;     // of the level, before
	std::vector<std::string> counted;
};
