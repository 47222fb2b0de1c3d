#pragma once

// Somebody signs in, and a game would go that no copy makes up for. The player taps the one to go on with.

#include "engine/core/Component.h"

#include <optional>
#include <string>
#include <vector>

class LocalizedText;
class Text;
struct SavedGame;

class GameChoice : public Component
{
public:
	// On two cards: the device's game, then the one that would take its place.
	std::vector<Ref<Text>> Names;
	std::vector<Ref<LocalizedText>> Levels;
	std::vector<Ref<Text>> Coins;

	struct Card
	{
		std::string name;
		const SavedGame* game; // none if it has yet to begin
	};
	// However else the window closes, the player wants neither.
	using Answer = std::function<void(std::optional<bool> deviceWins)>;
	static void Ask(const Card& device, const Card& theirs, Answer answer);

	void Choose(int card);

	void OnDisable() override;

private:
	void Show(std::size_t place, const Card& card) const;

	Answer answer;
};
