#include "app/sound/MusicFactory.h"
#include "data/player/DataBase.h"
#include "data/reports/Reports.h"
#include "data/save/GameUtil.h"
#include "data/settings/BaseConfig.h"
#include "data/text/LocalizedText.h"
#include "economy/ads/VideoOffer.h"
#include "economy/shop/ShopController.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"

namespace {

// The lives shop: the hearts that the player has and when the next one comes; all of them for coins, or one for a
// video. Lives also come back while it is open, so it looks at them anew in every frame and at every tap.
class ShopBuyLifeController : public Component
{
public:
	std::vector<Ref<Object>> Hearts; // each is shown while the player has that many
	Ref<Text> lifeTypeText;
	Ref<Text> lifeNumText;
	Ref<LocalizedText> NextLifeTime;
	Ref<Button> GoldBuyBtn;
	Ref<Text> recoveryCost;
	Ref<Object> PlayIsFree; // in place of both offers while no life is missing

	void GoldBuyLifeClick();
	// The video has been watched.
	void AdMobVideoBack();

	void Awake() override { Update(); }
	void Update() override;

private:
	static void GiveLives(int count, int price);
};

const auto shopBuyLifeControllerDescription =
    Describe<ShopBuyLifeController>("ShopBuyLifeController")
        .Field("Hearts", &ShopBuyLifeController::Hearts)
        .Field("lifeTypeText", &ShopBuyLifeController::lifeTypeText)
        .Field("lifeNumText", &ShopBuyLifeController::lifeNumText)
        .Field("NextLifeTime", &ShopBuyLifeController::NextLifeTime)
        .Field("GoldBuyBtn", &ShopBuyLifeController::GoldBuyBtn)
        .Field("recoveryCost", &ShopBuyLifeController::recoveryCost)
        .Field("PlayIsFree", &ShopBuyLifeController::PlayIsFree)
        .Operation("GoldBuyLifeClick", &ShopBuyLifeController::GoldBuyLifeClick)
        .Operation("AdMobVideoBack", &ShopBuyLifeController::AdMobVideoBack);

} // namespace

// A refill has the price of so many lives, however few are missing.
static constexpr int LivesInRefill = 5;

static int Missing(const Lives& lives)
{
	return lives.IsInfinite() ? 0 : std::max(0, lives.maxLife - lives.LivesLeft());
}

// 0: there is no refill now.
static int Cost(const Lives& lives)
{
	const bool isOffered = Missing(lives) > 0 && lives.LivesLeft() < LivesInRefill;
	return isOffered ? std::max(0, lives.recoveryCostPerLife * LivesInRefill) : 0;
}

void ShopBuyLifeController::Update()
{
	const Lives& lives = *BaseConfig::Instance();
	if (lives.IsInfinite()) {
		lifeTypeText->text = "∞";
		lifeNumText->text = GameUtil::HoursText(int(lives.InfiniteLeft()));
		NextLifeTime->SetKey("IDS_COMMON_SHOPLIFE_WIN_2_2");
	} else {
		lifeTypeText->text = "+";
		lifeNumText->text = std::to_string(lives.LivesLeft()) + "/" + std::to_string(lives.maxLife);
		const int wait = int(lives.NextLifeIn());
		if (Missing(lives) == 0)
			NextLifeTime->SetKey("IDS_COMMON_SHOPLIFE_WIN_2_1");
		else
			NextLifeTime->Show("IDS_COMMON_SHOPLIFE_WIN_2",
			    {lives.lifeRecoveryHour < 1 ? GameUtil::MinutesText(wait) : GameUtil::HoursText(wait)});
	}
	for (std::size_t i = 0; i < Hearts.size(); i++)
		Hearts[i]->SetActive(lives.IsInfinite() || int(i) < lives.LivesLeft());

	recoveryCost->text = std::to_string(Cost(lives));
	GoldBuyBtn->interactable = Cost(lives) > 0;
	// A video that has begun pays, even if the last life comes back by itself meanwhile.
	const bool hasOffers = Missing(lives) > 0 || Get<VideoOffer>()->IsWatching();
	GoldBuyBtn->object->SetActive(hasOffers);
	Get<VideoOffer>()->SetOffered(hasOffers);
	PlayIsFree->SetActive(!hasOffers);
}

void ShopBuyLifeController::GoldBuyLifeClick()
{
	const Lives& lives = *BaseConfig::Instance();
	const int cost = Cost(lives);
	if (cost > DataBase::Instance()->playerCoin) {
		ShopController::Open();
	} else if (cost > 0) {
		DataBase::Instance()->SavePlayerCoin(-cost);
		GiveLives(Missing(lives), cost);
	}
}

void ShopBuyLifeController::AdMobVideoBack()
{
	GiveLives(1, 0);
}

void ShopBuyLifeController::GiveLives(int count, int price)
{
	DataBase::Instance()->ItemsUpdate(ItemId::Life, count);
	AnalyticsSendBuy(ItemId::Life, price);
	MusicFactory::Current()->Play("HeartsFill");
}
