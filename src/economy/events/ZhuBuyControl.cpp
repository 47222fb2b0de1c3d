#include "economy/events/ZhuBuyControl.h"

#include "app/windows/WindowController.h"
#include "data/player/Counters.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/events/MapRequests.h"
#include "economy/events/PiggyBank.h"
#include "economy/rewards/StarRewardItemController.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

#include <algorithm>

static const auto zhuBuyControlDescription = Describe<ZhuBuyControl>("ZhuBuyControl")
                                                 .Field("GPCoinText", &ZhuBuyControl::GPCoinText)
                                                 .Field("Bar", &ZhuBuyControl::Bar)
                                                 .Field("Marks", &ZhuBuyControl::Marks)
                                                 .Field("Gray", &ZhuBuyControl::Gray)
                                                 .Field("OpenText", &ZhuBuyControl::OpenText)
                                                 .Field("Ani", &ZhuBuyControl::Ani)
                                                 .Field("Coins", &ZhuBuyControl::Coins)
                                                 .Operation("BreakClick", &ZhuBuyControl::BreakClick)
                                                 .Operation("HelpClick", &ZhuBuyControl::HelpClick);

static constexpr float RattleTime = 1;

void ZhuBuyControl::Awake()
{
	const int coins = DataBase::Instance()->zhuCoin;
	const auto& marks = BaseConfig::Instance()->zhu_coin_list;
	for (std::size_t i = 0; i < Marks.size(); i++)
		Marks[i]->text = std::to_string(marks[i]);
	GPCoinText->text = std::to_string(coins);
	SetBar(static_cast<float>(coins) / static_cast<float>(marks.back()));
	Gray->SetActive(!PiggyBank::CanBreak());
	OpenText->SetActive(!PiggyBank::CanBreak());
}

void ZhuBuyControl::SetBar(float part)
{
	Bar->fill = std::clamp(part, 0.0f, 1.0f);
}

void ZhuBuyControl::BreakClick()
{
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
	co_await Seconds(RattleTime);
	NewestLevelWanted.Announce();
	Get<WindowController>()->Close();
}

Routine ZhuBuyControl::Burst()
{
	const CounterHold hold;
	const int coins = PiggyBank::Break();
	AwardShown.Announce({{ItemId::Gold, coins}});
	PiggyBankBroken.Announce();

	Coins->SetInfo(ItemId::Gold, coins, false, true);
	Ani->Play("Burst");
	Tween(Bar.Get()).FillTo(0, Ani->Length("Burst") / 2);
	co_await Until([this] { return !Ani->IsPlaying(); });
	Coins->GoToBtn();
	Get<WindowController>()->Close();
}
