#include "economy/shop/CoinCounter.h"

#include "data/player/Counters.h"
#include "data/player/DataBase.h"
#include "economy/rewards/StarRewardItemController.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

#include <algorithm>

static const auto coinCounterDescription = Describe<CoinCounter>("CoinCounter")
                                               .Field("CoinText", &CoinCounter::CoinText)
                                               .Field("GoldGetAni", &CoinCounter::GoldGetAni)
                                               .Field("CountTime", &CoinCounter::CountTime);
static const auto counterGivesWayDescription = Describe<CounterGivesWay>("CounterGivesWay");

static constexpr int CountSteps = 10;
static constexpr float FadeTime = 0.15f;

Routine CountUp(Ref<Text> label, int from, int to, int steps)
{
	for (int step = 1; step <= steps; step++) {
		label->text = std::to_string(std::min(from + (to - from) / steps * step, to));
		co_await NextFrame();
	}
}

void CoinCounter::Awake()
{
	Show(DataBase::Instance()->playerCoin);
	ItemChanged.Listen(this, [this](int item, int count) {
		if (item != ItemId::Gold)
			return;
		if (count < 0)
			Show(std::max(0, Shown() + count));
		StopRoutines();
		Run(updateCoin());
	});
}

int CoinCounter::Shown() const
{
	return std::stoi(CoinText->text);
}

void CoinCounter::Show(int coins) const
{
	CoinText->text = std::to_string(coins);
}

Routine CoinCounter::updateCoin()
{
	co_await Until(CounterHold::None);
	GoldGetAni->Play("zoom1");
	const int from = Shown();
	const int to = DataBase::Instance()->playerCoin;
	if (CountTime == 0)
		co_await CountUp(CoinText, from, to, CountSteps);
	for (float time = 0; time < CountTime; time += Time::Delta()) {
		Show(from + static_cast<int>(static_cast<float>(to - from) * time / CountTime));
		co_await NextFrame();
	}
	Show(to);
}

void CounterGivesWay::Update()
{
	const bool isHome = RewardTarget::For(ItemId::Gold) == object->GetInChildren<RewardTarget>();
	float& alpha = Get<CanvasGroup>()->alpha;
	alpha = std::clamp(alpha + (isHome ? 1 : -1) * Time::Delta() / FadeTime, 0.0f, 1.0f);
}
