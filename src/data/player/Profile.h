#pragma once

// What a player has: coins, items, the opened level, progress in events. Each of these values is one preference, one
// member of the saved game and one member of its copy in the cloud, all under the same key. The table in Profile.cpp
// says which, so loading, saving, migrating and wiping cannot forget one.

#include <span>
#include <string>
#include <variant>

struct Profile
{
	int firstPay = 0;     // 1: no banners, companion 3 is owned
	int firstLoading = 0; // 0 until the player is sent into the first level
	int playerCoin = 0;
	int zhuCoin = 0;    // in the piggy bank
	int BuffWining = 0; // levels won in a row
	int openedLevel = 1;

	// Boosters in a level.
	int singleBreaker = 1;
	int rowBreaker = 1;
	int columnBreaker = 1;
	int rainbowBreaker = 1;
	int ovenBreaker = 1;
	int fiveMoves = 1;
	// Items chosen before a level.
	int beginEffectOne = 1;
	int beginEffectThree = 1;
	int beginEffectTwo = 1;

	int startAwardId = 0;      // the last star chest that was opened
	std::string activityIds;   // gifts taken, joined by ":"
	std::string wonLevelGifts; // levels whose gift along the road was won, joined by ":"; some are taken
	std::string alreadyBuyId;  // baskets of the shop that were taken, each with a ":" before it
	std::string seasonIds;     // head icons joined by "#", "-", head frames joined by "#"
	int CurOpenSeasonId = 0;
	int CurOpenSeasonVip = 0;
	std::string hardLevelData;

	// What two computers' values of a game are together (Pages.h).
	enum class Join
	{
		Sum, // of what each computer has added
		Highest,
		All,     // of the items in both lists
		Further, // that of the game which has come further
	};
	struct Field
	{
		const char* key;
		Join join;
		int Profile::*number = nullptr;
		std::string Profile::*text = nullptr;
		// Also part of the packed profile.
		bool basic = true;
	};
	// In the order in which a saved game lists them.
	static std::span<const Field> Fields();
	static const Field& FieldOf(int Profile::*number);
	static const Field& FieldOf(std::string Profile::*text);

	using Value = std::variant<int, std::string>;
	Value ValueOf(const Field& field) const;
	void SetValue(const Field& field, const Value& value);
};
