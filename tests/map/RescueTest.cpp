// The windows between the player and a lost level, as they are touched in the play scene.

#include "data/text/Localization.h"
#include "economy/ads/AdsFactory.h"
#include "engine/sound/Audio.h"
#include "hud/Header.h"
#include "map/end/LoadingBombControl.h"
#include "Phone.h"
#include "pieces/CandyController.h"
#include "pieces/PlayPoolFactory.h"

namespace {

// Two time bombs, which run out with the first move.
const std::string ticking = R"(
moves 9
colours 6
goals red 9
bombs -1 1
map
	5 y g w 5
	r r b r y
	g w y p b
)";

// Loses levels on purpose and checks the windows that offer a way back into play. RunOut calls the
// board's LevelLose and waits for the offer; a test then buys, watches a video or gives up, and
// WaitForMode holds it until the board has reached the expected mode. Where a purchase is tested,
// coins are often set to the exact price, so that a balance of 0 proves a single payment.
struct Rescue : testing::Test, UsedPhone
{
	void RunOut()
	{
		board->LevelLose();
		WaitForWindow("LevelFail1(Clone)");
	}
	// What the open window asks for.
	static int Price() { return std::stoi(Words("BuyBtn/Price/Number")); }
	void WaitForMode(GameModes mode)
	{
		WaitFor([&] { return board->GameMode == mode; });
	}
	// "2 lines, 1 bomb" as {2, 1, 0}.
	static std::array<int, 3> Specials()
	{
		// PowerUp becomes an index by its distance from LinePiece, so the kinds from LinePiece to
		// ColourBomb must be three neighbouring values; other pieces are passed over.
		std::array<int, 3> count{};
		PlayPoolFactory::current->ForEach([&](const CandyController& piece) {
			if (piece.PowerUp >= LinePiece && piece.PowerUp <= ColourBomb)
				++count[static_cast<std::size_t>(piece.PowerUp - LinePiece)];
		});
		return count;
	}
};

TEST_F(Rescue, ATestRunLetsABombGoOff)
{
	SetCoins(500);
	Play(ticking);
	Do("swipe world 3 1 2 1");
	// Set once the first move has run the bombs out: the level then ends without a tap, and the
	// coins stay.
	data.AutoRunLevelTestPass = true;
	WaitForWindow("LevelFail2(Clone)");
	WaitFor([] { return Object::Find("LevelEndWindow(Clone)/Lost"); });
	EXPECT_EQ(data.playerCoin, 500);
}

TEST_F(Rescue, EachPurchaseCostsMoreAndBringsMore)
{
	Play(Plain);
	struct Purchase
	{
		int moves;
		std::array<int, 3> specials; // of all purchases so far
	};
	int price = 0;
	int moves = 0;
	for (const Purchase& wanted :
	    {Purchase{5, {0, 0, 0}}, {10, {2, 0, 0}}, {15, {4, 1, 0}}, {30, {6, 2, 1}}, {30, {8, 3, 2}}}) {
		SCOPED_TRACE(wanted.moves);
		RunOut();
		// exchange stores the new value and returns the old, so this demands that the price rises
		// exactly when the moves do: from 15 to 30 it must go up, from 30 to 30 it must not.
		EXPECT_EQ(Price() > std::exchange(price, Price()), wanted.moves > std::exchange(moves, wanted.moves));
		const int kinds = Shows("Things/Lines") + Shows("Things/Bomb") + Shows("Things/Pinwheel");
		// The specials are counted over all purchases, yet the non-zero entries match this offer,
		// since a kind once brought comes with the later purchases too: {4, 1, 0} means lines and
		// a bomb.
		EXPECT_EQ(kinds, std::ranges::count_if(wanted.specials, std::identity())) << "as it then brings";
		SetCoins(price);
		Do("tap BuyBtn");
		CallOperation(The("LevelFail1(Clone)"), "AddExtraMovesClick"); // an eager player pays once
		WaitForMode(GameModes::Play);
		EXPECT_EQ(data.playerCoin, 0);
		EXPECT_EQ(board->MovesLeft, wanted.moves);
		EXPECT_EQ(Specials(), wanted.specials) << "they have arrived when the player may go on";
	}
	board->SetMode(GameModes::Quit);
	EXPECT_EQ(Header::current->records.UserLevelEnd.item[6], "5");
}

TEST_F(Rescue, TheFirstLevelsCostNothing)
{
	SetCoins(500);
	data.openedLevel = config.buyMoveFreeLevel;
	Play(Plain);
	RunOut();
	// Read as text, since Price would throw on a label without a number.
	EXPECT_EQ(Words("BuyBtn/Price/Number"), Localization::Get("IDS_COMMON_BUTTON_FREE"));
	EXPECT_FALSE(Shows("DownView/Moves/Hand")) << "it would cost one of the player's own";
	Do("tap BuyBtn");
	WaitForMode(GameModes::Play);
	EXPECT_EQ(data.playerCoin, 500);

	data.openedLevel++;
	// Back at 0, so that the price below is that of a first purchase.
	data.BuyMoveTimesCur = 0;
	RunOut();
	const int price = Price();
	// One coin short: the tap opens the shop and takes nothing.
	SetCoins(price - 1);
	Do("tap BuyBtn");
	WaitForWindow("CanvasH/ShopWin(Clone)");
	EXPECT_EQ(data.playerCoin, price - 1);
	EXPECT_EQ(board->MovesLeft, 0);
	SetCoins(price);
	Do("tap ShopWin(Clone)/LeaveBtn\ngone ShopWin(Clone)\ntap BuyBtn");
	WaitForMode(GameModes::Play);
	EXPECT_EQ(data.playerCoin, 0);
}

TEST_F(Rescue, ThePlayersOwnMovesStayInReach)
{
	data.SaveFiveMoves(2);
	SetCoins(5000);
	Play(Plain);
	RunOut();
	Seconds(1);
	Look("own-moves");
	EXPECT_TRUE(Shows("DownView/Moves/Hand"));
	Do("tap DownView/Moves");
	WaitForMode(GameModes::Play);
	EXPECT_EQ(board->MovesLeft, 5);
	EXPECT_EQ(data.GetFiveMoves(), 1);
	RunOut();
	// The first tap has bought moves already, so the second must not use up one of the player's
	// own as well.
	Do("tap BuyBtn\ntap DownView/Moves");
	WaitForMode(GameModes::Play);
	EXPECT_EQ(data.GetFiveMoves(), 1) << "some were bought already";
}

TEST_F(Rescue, WhoGivesUpHasLost)
{
	Play(Plain);
	RunOut();
	Do("tap GiveUpBtn");
	WaitForMode(GameModes::OutOfMoves);
	WaitFor([] { return Shows("LevelEndWindow(Clone)"); });
	EXPECT_TRUE(Shows("LevelFail1(Clone)")) << "the screen stays dark between them";
	WaitForWindow("LevelEndWindow(Clone)");
	EXPECT_EQ(Object::Find("LevelFail1(Clone)"), nullptr);
}

TEST_F(Rescue, APauseThatIsStillClosingDoesNotAskTwice)
{
	Play(Plain);
	Do("tap Pause");
	WaitForWindow("pause(Clone)");
	board->SetMoves(0);
	Do("tap ContinueBtn");
	WaitForWindow("pause(Clone)", false);
	// Counted among the canvas's children, as Find would return one window even if there were two.
	int windows = 0;
	for (const Object* child : The("Canvas").Children())
		windows += child->Name() == "LevelFail1(Clone)";
	EXPECT_EQ(windows, 1);
}

TEST_F(Rescue, AVideoBringsThreeMovesThreeTimes)
{
	config.AddMoveTimesMax = 3;
	Play(Plain);
	RunOut();
	EXPECT_EQ(Object::Find("VideoBtn"), nullptr) << "there are no advertisements yet";
	Template("AdRotator/AdsFactory").Make();
	AdsFactory::current->RequestVideo();
	WaitForWindow("VideoBtn");

	device.advertising.shows.next = {{Reaction::Cancelled}};
	Do("tap VideoBtn");
	// The pause must be seen first, or the wait after it would be over before the video began.
	WaitFor([] { return Audio::IsPaused(); });
	WaitFor([] { return !Audio::IsPaused(); });
	EXPECT_EQ(board->MovesLeft, 0) << "it was not watched to its end";
	// The cancelled video did not use up a time, so the count still begins at 3.
	for (const char* left : {"3", "2", "1"}) {
		WaitForWindow("VideoBtn");
		EXPECT_EQ(Words("VideoBtn/Times/Number"), left);
		Do("tap VideoBtn");
		WaitForMode(GameModes::Play);
		EXPECT_EQ(board->MovesLeft, 3);
		RunOut();
	}
	EXPECT_EQ(Object::Find("VideoBtn"), nullptr);
	Do("tap GiveUpBtn");
	WaitForMode(GameModes::OutOfMoves);
	EXPECT_EQ(Header::current->records.UserLevelEnd.item[7], "3");
}

TEST_F(Rescue, BombsAreStoppedOneByOnePrice)
{
	Play(ticking);
	Do("swipe world 3 1 2 1");
	WaitForWindow("LevelFail2(Clone)");
	EXPECT_EQ(Words("Offer/Number"), "x2");
	EXPECT_EQ(Price(), 2 * The("LevelFail2(Clone)").Get<LoadingBombControl>()->BuyOneGold);
	SetCoins(Price());
	Do("tap BuyBtn");
	WaitForMode(GameModes::Play);
	EXPECT_EQ(data.playerCoin, 0);
	EXPECT_TRUE(board->BombsRunOut().empty());
	// The level's 9 moves less the swipe; stopping the bombs neither costs a move nor brings one.
	EXPECT_EQ(board->MovesLeft, 8);
}

TEST_F(Rescue, BombsThatNobodyStopsEndTheLevelOnce)
{
	Play(ticking);
	int losses = 0;
	// Attached before the swipe so that no loss is missed; for ModeChanged, amount carries the new
	// mode.
	board->Listen([&](const PlayEvent& event) {
		losses += event.kind == PlayEvent::ModeChanged && event.amount == static_cast<int>(GameModes::MissionFailed);
	});
	Do("swipe world 3 1 2 1");
	WaitForWindow("LevelFail2(Clone)");
	Do("tap GiveUpBtn");
	WaitForWindow("LevelEndWindow(Clone)");
	EXPECT_EQ(losses, 1);
}

} // namespace
