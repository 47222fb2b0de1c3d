#include "economy/shop/CoinCounter.h"

#include "data/player/Counters.h"
#include "data/player/DataBase.h"
#include "engine/core/Describe.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

static const auto description = Describe<CoinCounter>("CoinCounter")
                                    .Field("CoinText", &CoinCounter::CoinText)
                                    .Field("GoldGetAni", &CoinCounter::GoldGetAni);

static constexpr int CountSteps = 10;

void CoinCounter::Awake()
{
	Show(DataBase::Instance()->playerCoin);
	ItemChanged.Listen(this, [this](int item, int count) {
		if (item != ItemId::Gold)
			return;
		if (count < 0)
			Show(std::max(0, shown + count));
		StopRoutines();
		Run(updateCoin());
	});
}

void CoinCounter::Show(int coins)
{
	shown = coins;
	CoinText->text = std::to_string(coins);
}

Routine CoinCounter::updateCoin()
{
	co_await Until(CounterHold::None);
	GoldGetAni->Play("zoom1");
	const int from = shown;
	const int to = DataBase::Instance()->playerCoin;
	for (int step = 1; step <= CountSteps; step++) {
		Show(from + (to - from) * step / CountSteps);
		co_await NextFrame();
	}
}
