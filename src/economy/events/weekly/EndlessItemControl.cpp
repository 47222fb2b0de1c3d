#include "economy/events/weekly/EndlessItemControl.h"

#include "app/dialogs/CommonTextTips.h"
#include "app/dialogs/ItemCells.h"
#include "app/windows/NotificationCenter.h"
#include "app/windows/WindowController.h"
#include "data/text/LocalizedText.h"
#include "economy/events/weekly/AniUtils.h"
#include "economy/events/weekly/EndlessList.h"
#include "economy/events/weekly/EndlessTiers.h"
#include "engine/motion/ClipPlayer.h"

static const auto endlessItemControlDescription = Describe<EndlessItemControl>("EndlessItemControl")
                                                      .Field("ani", &EndlessItemControl::ani)
                                                      .Field("getAni", &EndlessItemControl::getAni)
                                                      .Field("itemList", &EndlessItemControl::itemList)
                                                      .Field("itemObj", &EndlessItemControl::itemObj)
                                                      .Field("getObj", &EndlessItemControl::getObj)
                                                      .Field("getBtn", &EndlessItemControl::getBtn)
                                                      .Field("lockBtn", &EndlessItemControl::lockBtn)
                                                      .Field("okBtn", &EndlessItemControl::okBtn)
                                                      .Field("btnText", &EndlessItemControl::btnText)
                                                      .Field("bgList", &EndlessItemControl::bgList)
                                                      .Operation("Get", &EndlessItemControl::Get);

static std::string GetKey(int tier)
{
	return "ENDLESS_GET" + std::to_string(tier);
}

static const EndlessTier& Tier(int index)
{
	return EndlessTiers::GetEndlessShopList().at(static_cast<std::size_t>(index));
}

void EndlessItemControl::ScrollCellIndex(int index)
{
	StopListening();
	Id = index;
	if (index >= EndlessTiers::Count())
		return;
	const EndlessTier& tier = Tier(Id);
	btnText->SetKey(tier.type.empty() ? "IDS_COMMON_BUTTON_FREE" : tier.type);
	itemList->DestroyChildren();
	itemTempList.clear();
	for (const AwardItem& item : EndlessTiers::AwardOf(tier)) {
		itemTempList.emplace_back(itemObj.Make<ItemCommonControl>({}, itemList));
		itemTempList.back()->SetInfo(AwardText({item}));
	}
	LockType();
	getAni->Play("EndlessItemRest");
	ani->Play(River().IsFirst ? "EndlessItemStand" : "EndlessItemAppear");
	NotificationCenter::Get().AddEventListener(GetKey(Id), [this](const Notification& notice) { EndlessGet(notice); });
}

void EndlessItemControl::StopListening() const
{
	NotificationCenter::Get().RemoveEventListener(GetKey(Id));
}

void EndlessItemControl::EndlessGet(const Notification& notice)
{
	const auto* key = std::any_cast<std::string>(&notice.param);
	if (key && *key == Tier(Id).buyid)
		GetSuccess();
}

EndlessList& EndlessItemControl::River() const
{
	return *object->GetInParents<EndlessList>();
}

void EndlessItemControl::LockType()
{
	const int ahead = Id - EndlessTiers::Next();
	getBtn->SetActive(ahead >= 0);
	lockBtn->SetActive(ahead > 0);
	okBtn->SetActive(ahead < 0);
	bgList[0]->SetActive(ahead == 0);
	bgList[1]->SetActive(ahead == 1);
	bgList[2]->SetActive(ahead < 0 || ahead > 1);
}

void EndlessItemControl::Get()
{
	if (Id > EndlessTiers::Next())
		Refuse();
	else
		GetSuccess();
}

void EndlessItemControl::Refuse()
{
	getAni->Play("EndlessItemlock");
	CommonTextTips::Show().SetText("IDS_COMMON_RIVER_LOCKED");
}

void EndlessItemControl::GetSuccess()
{
	if (!EndlessTiers::Claim(Id))
		return;
	AwardShown.Announce(GrantAward(EndlessTiers::AwardOf(Tier(Id))));

	Object* window = object->GetInParents<WindowController>()->object;
	for (const Ref<ItemCommonControl>& item : itemTempList) {
		auto* tip = getObj.Make<ItemCommonTips>({}, window);
		tip->Init(item->ItemId, item->ItemNum);
		tip->object->SetWorldPosition(item->object->WorldPosition());
	}
	getAni->Play("EndlessItemGet");
	River().UnlockNext();
	// The river moves on even if the list has taken this raft back meanwhile.
	AniUtils::PlayAnim(ani, "EndlessItemdisAppear", [self = Ref<EndlessItemControl>(this)] {
		if (self)
			self->MoveOn();
	});
}

void EndlessItemControl::MoveOn()
{
	LockType();
	ani->Play("EndlessItemRecover");
	River().ProgressAdd();
}

void EndlessItemControl::EndlessUnlock()
{
	LockType();
	if (Id == EndlessTiers::Next()) {
		getAni->Play("EndlessItemUnlock");
		ani->Play("EndlessItem2to3");
	} else {
		ani->Play("EndlessItem1to2");
	}
}
