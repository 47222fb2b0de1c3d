#include "economy/rewards/GiftController.h"

#include "app/sound/MusicFactory.h"
#include "app/start/Transition.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/settings/Keys.h"
#include "data/settings/Paths.h"
#include "data/tables/JsonLoader.h"
#include "data/text/LocalizedText.h"
#include "economy/rewards/AwardRow.h"
#include "engine/motion/ClipPlayer.h"
#include "platform/Device.h"

#include <algorithm>

static const auto giftControllerDescription = Describe<GiftController>("GiftController")
                                                  .Field("Ani", &GiftController::Ani)
                                                  .Field("ItemParent", &GiftController::ItemParent)
                                                  .Field("NewItems", &GiftController::NewItems)
                                                  .Field("TitleText", &GiftController::TitleText)
                                                  .Field("InfoText", &GiftController::InfoText)
                                                  .Field("CollectBtn", &GiftController::CollectBtn)
                                                  .Field("ItemOpenLevel", &GiftController::ItemOpenLevel)
                                                  .Field("ItemIdList", &GiftController::ItemIdList)
                                                  .Field("ItemNumList", &GiftController::ItemNumList)
                                                  .Operation("GetActivityGift", &GiftController::GetActivityGift)
                                                  .Operation("CloseWin", &GiftController::CloseWin)
                                                  .Operation("PlayAni", &GiftController::PlayAni)
                                                  .Operation("GiftGetAudio", &GiftController::GiftGetAudio);

static constexpr float SeeingTime = 1;
static constexpr const char* NewTitle = "IDS_COMMON_GIFT_NEW";

static std::string WhatItDoes(int item)
{
	return "IDS_COMMON_SHOPPROP_WIN_2_" + std::to_string(item);
}

GiftController* GiftController::Open()
{
	return WindowController::Open<GiftController>(Paths::Gift, "CanvasH");
}

GiftController* GiftController::Give(std::string_view award)
{
	GiftController* window = Open();
	window->SetCommonInfo(ReadAward(award), true);
	return window;
}

GiftController* GiftController::Show(const Award& award)
{
	if (award.empty())
		return nullptr;
	GiftController* window = Open();
	window->SetCommonInfo(award, false);
	return window;
}

void GiftController::Start()
{
	MusicFactory::Current()->CoinPayAudio();
	Run(OfferToCollect());
}

Routine GiftController::OfferToCollect()
{
	co_await Until([this] { return Get<WindowController>()->WasSeen(); });
	CollectBtn->SetActive(true);
}

void GiftController::Present(const Award& award)
{
	shown = award;
	LayOut(award);
	// The name alone does not tell what double joy does.
	if (std::ranges::find(award, ItemId::DoubleBuff, &AwardItem::id) != award.end())
		Explain(WhatItDoes(ItemId::DoubleBuff));
	AwardShown.Announce(award);
}

void GiftController::LayOut(const Award& award)
{
	PlayAni("gift");
	// A few things have room to be larger.
	const float scale = award.size() <= 3 ? 1.35f : 1;
	ItemParent->object->scale = {scale, scale};
	ItemParent->Show(award);
	Get<WindowController>()->ShowTime = ItemParent->PopTime() + SeeingTime;
}

void GiftController::Explain(const std::string& key)
{
	InfoText->SetKey(key);
	InfoText->object->SetActive(true);
}

void GiftController::IntroduceLater(const Award& boosters)
{
	if (!boosters.empty())
		Device::Get().preferences.SetText(Keys::new_boosters, AwardText(boosters));
}

Routine GiftController::IntroduceNow()
{
	Preferences& store = Device::Get().preferences;
	if (!store.Has(Keys::new_boosters) || DataBase::Instance()->AutoRunLevel)
		co_return;
	const Award boosters = ReadAward(store.GetText(Keys::new_boosters));
	store.Delete(Keys::new_boosters);
	if (boosters.empty())
		co_return;
	GiftController* gift = Open();
	gift->Introduce(boosters);
	co_await gift->Get<WindowController>()->Closing();
}

void GiftController::Introduce(const Award& award)
{
	if (award.size() == 1) {
		ItemParent->ShowsCards = false;
		Explain(WhatItDoes(award.front().id));
	} else {
		ItemParent = NewItems;
	}
	LayOut(award);
	TitleText->SetKey(NewTitle);
}

void GiftController::SetInfo(int level)
{
	const auto index = std::size_t(std::ranges::find(ItemOpenLevel, level) - ItemOpenLevel.begin());
	if (index < std::min(ItemIdList.size(), ItemNumList.size()))
		Introduce({{ItemIdList[index], ItemNumList[index]}});
}

void GiftController::SetCommonInfo(const Award& itemList, bool GetItem, std::string_view sceneName)
{
	SceneName = sceneName;
	Present(GetItem ? GrantAward(itemList) : itemList);
}

void GiftController::SetItemInfo(std::string_view pack)
{
	const auto& baskets = JsonLoader::Instance().PayGiftList;
	const auto basket = std::ranges::find(baskets, pack, &PaymentItem::itemId);
	Present(basket == baskets.end() ? Award() : ContentsOf(*basket));
}

void GiftController::SetFriendInfo(int item)
{
	const AwardItem companion = {item, 1};
	Present({companion});
	TitleText->SetKey(NewTitle);
	Explain("IDS_COMMON_FRIEND_INFO_5_" + std::to_string(companion.Companion()));
}

void GiftController::SetActivityInfo(const Activity& activity)
{
	if (!ActivityCanGet(activity.id)) {
		Get<WindowController>()->CloseTime = 0;
		CloseWin();
		return;
	}
	activityGift = activity.id;
	if (!activity.name.empty())
		TitleText->SetKey(activity.name);
	Present(ReadAward(activity.award));
}

void GiftController::GetActivityGift()
{
	ItemParent->Collect();
	CloseWin();
}

void GiftController::CloseWin()
{
	auto* window = Get<WindowController>();
	if (window->IsClosing())
		return;
	window->Close();
	if (activityGift)
		TakeActivityGift(*activityGift, shown);
	if (!SceneName.empty())
		PlayGame();
}

void GiftController::PlayGame() const
{
	for (const AwardItem& item : shown)
		if (item.id >= ItemId::Item7 && item.id <= ItemId::Item9)
			DataBase::Instance()->beginChoose[std::size_t(item.id - ItemId::Item7)] = true;
	Transition::LoadLevel(SceneName);
}

void GiftController::PlayAni(const std::string& state)
{
	Ani->Play(state);
}

void GiftController::GiftGetAudio()
{
	MusicFactory::Current()->GiftGetAudio();
}
