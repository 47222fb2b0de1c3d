// The boosters for a level's start, in the window before it.

#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "engine/draw/Canvas.h"
#include "level/Level.h"
#include "Phone.h"
#include "pieces/CandyController.h"
#include "pieces/PlayPoolFactory.h"

#include <gtest/gtest.h>

namespace {

struct StartWindow : testing::Test, UsedPhone
{
	StartWindow()
	{
		for (int item = ItemId::Item7; item <= ItemId::Item9; item++)
			data.SaveStock(item, 3);
	}
	void OpenAt(int level)
	{
		data.SaveOpendedLevel(level);
		OpenMap();
		StartAds();
		Tap("PlayBtn");
		WaitForWindow("LevelStartWin(Clone)");
	}
	std::string Stocks()
	{
		std::string stocks;
		for (int item = ItemId::Item7; item <= ItemId::Item9; item++)
			stocks += std::to_string(data.Stock(item));
		return stocks;
	}
	// What flies onto the board, until it has landed.
	void Start()
	{
		Tap("LevelStartWin(Clone)/StartBtn");
		WaitFor([] { return MainGamePlay::current && !DataBase::WaitLoading(); });
		board = MainGamePlay::current;
	}
	static int Count(int kind)
	{
		int count = 0;
		PlayPoolFactory::current->ForEach([&](const CandyController& piece) { count += piece.PowerUp == kind; });
		return count;
	}
};

TEST_F(StartWindow, WhatIsTakenAlongFliesOntoTheBoardAndIsChosenAnewAfterALoss)
{
	OpenAt(26);
	Tap("StartBoosters/Lines");
	Tap("StartBoosters/Moves");
	Tap("StartBoosters/Bomb");
	Tap("StartBoosters/Moves");
	Look("start-boosters-chosen");
	EXPECT_TRUE(Shows("Lines/Ok") && !Shows("Moves/Ok") && Shows("Bomb/Ok"));
	EXPECT_EQ(Stocks(), "333");
	Start();
	const int lines = Count(LinePiece);
	const int bombs = Count(AreaBomb);
	WaitForWindow("BeginItemWin(Clone)");
	Look("start-boosters-fly");
	EXPECT_TRUE(Shows("Items/2") && !Shows("Items/3"));
	UntilRest();
	EXPECT_EQ(Count(LinePiece), lines + 2);
	EXPECT_EQ(Count(AreaBomb), bombs + 1);
	EXPECT_EQ(Stocks(), "232");

	EndLevel(false);
	Tap("AgainBtn");
	WaitForWindow("LevelStartWin(Clone)");
	EXPECT_FALSE(Shows("Lines/Ok") || Shows("Bomb/Ok"));
	Tap("StartBoosters/Moves");
	Start();
	const int moves = board->MovesLeft;
	UntilRest();
	EXPECT_EQ(board->MovesLeft, moves + 3);
	EXPECT_EQ(Stocks(), "222");
}

TEST_F(StartWindow, AWindowThatIsClosedCostsNothing)
{
	OpenAt(26);
	Tap("StartBoosters/Lines");
	const float& counters = The("Canvas/Top").Get<CanvasGroup>()->alpha;
	EXPECT_EQ(counters, 0) << "the boosters lie there";
	Tap("LevelStartWin(Clone)/CloseBtn");
	EXPECT_EQ(counters, 1);
	Tap("PlayBtn");
	WaitForWindow("LevelStartWin(Clone)");
	EXPECT_FALSE(Shows("Lines/Ok"));
	Start();
	UntilRest();
	EXPECT_EQ(Stocks(), "333");
}

TEST_F(StartWindow, WhatIsBoughtForAnEmptyStockComesAlong)
{
	data.SaveStock(ItemId::Item8, 0);
	SetCoins(5000);
	OpenAt(26);
	EXPECT_FALSE(Shows("Moves/Amount"));
	Tap("StartBoosters/Moves");
	WaitForWindow("ShopProp(Clone)");
	Look("start-boosters-shop");
	Do("key back\ngone ShopProp(Clone)\nwait 30");
	EXPECT_FALSE(Shows("Moves/Ok")) << "nothing was bought";
	Tap("StartBoosters/Moves");
	Tap("ShopProp(Clone)/Three");
	WaitForWindow("ShopProp(Clone)", false);
	Look("start-boosters-bought");
	EXPECT_EQ(Words("Moves/Amount"), "3");
	EXPECT_TRUE(Shows("Moves/Ok"));
	Tap("StartBoosters/Moves");
	EXPECT_FALSE(Shows("Moves/Ok"));
	Tap("StartBoosters/Moves");
	Start();
	UntilRest();
	EXPECT_EQ(Stocks(), "323");
}

TEST_F(StartWindow, EachComesWithItsLevelAndAHand)
{
	const std::vector<std::string> names = {"Lines", "Moves", "Bomb"};
	for (const auto& [level, count, hand] :
	    {std::tuple(9, 0, ""), {10, 1, "Lines"}, {18, 2, "Moves"}, {23, 2, ""}, {24, 3, "Bomb"}, {1970, 3, ""}}) {
		SCOPED_TRACE(level);
		OpenAt(level);
		Look("start-" + std::to_string(level));
		for (std::size_t i = 0; i < names.size(); i++) {
			EXPECT_EQ(Shows("StartBoosters/" + names[i]), int(i) < count);
			EXPECT_EQ(Shows(names[i] + "/Hand"), names[i] == hand);
		}
	}
}

TEST_F(StartWindow, WhereAllPiecesArePinwheelsOnlyMovesAreOfUse)
{
	OpenAt(100);
	Look("start-100");
	EXPECT_TRUE(Shows("StartBoosters/Moves"));
	EXPECT_FALSE(Shows("StartBoosters/Lines") || Shows("StartBoosters/Bomb"));
	EXPECT_FALSE(Shows("LevelStartWin(Clone)/VideoBtn"));
	data.beginChoose.fill(true);
	Enter(100);
	UntilRest();
	EXPECT_EQ(Stocks(), "323") << "the others are kept";
}

TEST_F(StartWindow, AfterANewBoostersGiftAHandWaitsAtItsButton)
{
	device->preferences.SetInt(Keys::is_pingfen_ok, 1);
	Enter(9);
	EndLevel(true);
	Tap("Won/NextBtn");
	WaitForWindow("Gift(Clone)");
	Look("start-gift");
	EXPECT_EQ(Stocks(), "633");
	Do("tap Gift(Clone)/CollectBtn\ngone Gift(Clone)\nwait 40");
	Look("start-gift-collected");
	EXPECT_TRUE(Shows("Lines/Hand"));
	Tap("StartBoosters/Lines");
	EXPECT_TRUE(Shows("Lines/Ok"));
	EXPECT_FALSE(Shows("Lines/Hand"));
}

TEST_F(StartWindow, WhatAStreakGivesCostsNothing)
{
	device->calendar.Set(DateTime::Of(2023, 11, 21));
	data.SaveBuffWining(2);
	OpenAt(33);
	for (const char* booster : {"Lines", "Moves", "Bomb"})
		Tap("StartBoosters/" + std::string(booster));
	Look("start-streak");
	EXPECT_TRUE(Shows("Lines/Streak") && Shows("Moves/Streak") && !Shows("Bomb/Streak"));
	EXPECT_TRUE(Shows("Lines/Ok") && Shows("Moves/Ok") && Shows("Bomb/Ok"));
	Start();
	WaitForWindow("BeginItemWin(Clone)");
	EXPECT_TRUE(Shows("Items/3"));
	EXPECT_EQ(Stocks(), "332");
}

TEST_F(StartWindow, NamesTheFruitThatNobodyCountsAndSoDoesALoss)
{
	OpenAt(1272);
	EXPECT_EQ(Words("LevelStartWin(Clone)/Goals/Banana/Number"), "2");
	Start();
	UntilRest();
	board->LevelLose();
	WaitForWindow("LevelFail1(Clone)");
	EXPECT_EQ(Words("LevelFail1(Clone)/Goals/Banana/Number"), "2");
}

} // namespace
