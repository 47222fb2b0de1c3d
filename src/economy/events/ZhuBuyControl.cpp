/*
 * Fills the piggy bank's window once in Awake and then waits for a tap. BreakClick picks one of
 * two routines, which play their animation, announce what the map has to know and close the
 * window. The running routine is kept in `leaving`, and while it lasts further taps do nothing.
 * Whether the bank can be broken is decided by PiggyBank alone, for the look as well as for the
 * tap.
 */
#include "economy/events/ZhuBuyControl.h"

#include "app/windows/WindowController.h"
#include "data/player/Counters.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "data/text/LocalizedText.h"
#include "economy/events/MapRequests.h"
#include "economy/events/PiggyBank.h"
#include "economy/rewards/StarRewardItemController.h"
#include "engine/draw/Image.h"
#include "engine/draw/Layout.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

#include <algorithm>
#include <cmath>

static const auto zhuBuyControlDescription = Describe<ZhuBuyControl>("ZhuBuyControl")
                                                 .Field("GPCoinText", &ZhuBuyControl::GPCoinText)
                                                 .Field("Bar", &ZhuBuyControl::Bar)
                                                 .Field("Marks", &ZhuBuyControl::Marks)
                                                 .Field("Words", &ZhuBuyControl::Words)
                                                 .Field("Gray", &ZhuBuyControl::Gray)
                                                 .Field("OpenText", &ZhuBuyControl::OpenText)
                                                 .Field("Ani", &ZhuBuyControl::Ani)
                                                 .Field("Coins", &ZhuBuyControl::Coins)
                                                 .Operation("BreakClick", &ZhuBuyControl::BreakClick)
                                                 .Operation("HelpClick", &ZhuBuyControl::HelpClick);

static constexpr float RattleTime = 1;

static float PartOf(int coins)
{
	// Cast before dividing, since whole numbers would give 0 for anything less than full.
	return static_cast<float>(coins) / static_cast<float>(Player::zhuCoinMax);
}

void ZhuBuyControl::Awake()
{
	const DataBase& data = *DataBase::Instance();
	const std::array marks = {0, BaseConfig::Instance()->zhu_enough, Player::zhuCoinMax};
	const Box bar = Layout::BoxOf(*Bar->object);
	for (std::size_t i = 0; i < Marks.size(); i++) {
		Marks[i]->text = std::to_string(marks[i]);
		// The sign goes to its share of the bar: on one from 100 to 300, a mark at half of the
		// maximum lands at 200.
		Marks[i]->object->Parent()->position.x = std::lerp(bar.from.x, bar.to.x, PartOf(marks[i]));
	}
	// Without new levels a single coin is enough to break the bank, so the middle mark would
	// mislead.
	Marks[1]->object->Parent()->SetActive(data.HasNewLevels());
	GPCoinText->text = std::to_string(data.zhuCoin);
	SetBar(PartOf(data.zhuCoin));
	// The first case wins, so a full bank without new levels still shows the text for the last
	// one. If neither holds, the words stay as they are.
	if (!data.HasNewLevels())
		Words->SetKey("IDS_COMMON_PIGGY_LAST");
	else if (data.zhuCoin >= Player::zhuCoinMax)
		Words->SetKey("IDS_COMMON_PIGGY_OVERFLOWS");
	Gray->SetActive(!PiggyBank::CanBreak());
	OpenText->SetActive(!PiggyBank::CanBreak());
}

void ZhuBuyControl::SetBar(float part)
{
	// Keeps the bar within its frame if more coins are saved than the maximum.
	Bar->fill = std::clamp(part, 0.0f, 1.0f);
}

void ZhuBuyControl::BreakClick()
{
	// A second tap must not start another routine, nor may one start in a window that is already
	// closing.
	if (leaving.IsOver() && !Get<WindowController>()->IsClosing())
		leaving = Run(PiggyBank::CanBreak() ? Burst() : OpenLevel());
}

void ZhuBuyControl::HelpClick()
{
	if (leaving.IsOver() && !WindowController::IsOpen("ZhuHelp"))
		WindowController::Open(Paths::ZhuHelp, "CanvasH");
}

Routine ZhuBuyControl::OpenLevel()
{
	Ani->Play("Shake");
	// Leaves the rattle time to be seen before the window goes.
	co_await Seconds(RattleTime);
	NewestLevelWanted.Announce();
	Get<WindowController>()->Close();
}

Routine ZhuBuyControl::Burst()
{
	// Lives as long as this routine, so it is in place before the payment and until the coins have
	// been sent off and the window told to close.
	const CounterHold hold;
	// Pays at once, before anything moves, so the coins do not depend on the animation reaching
	// its end. The amount is kept because the bank is empty afterwards.
	const int coins = PiggyBank::Break();
	AwardShown.Announce({{ItemId::Gold, coins}});
	PiggyBankBroken.Announce();

	Coins->SetInfo(ItemId::Gold, coins, false, true);
	Ani->Play("Burst");
	// The bar runs dry in half of the clip: one second for a clip of two.
	Tween(Bar.Get()).FillTo(0, Ani->Length("Burst") / 2);
	// The coins set off only when the burst has played out.
	co_await Until([this] { return !Ani->IsPlaying(); });
	Coins->GoToBtn();
	Get<WindowController>()->Close();
}
