#include "economy/events/weekly/EndlessItemControl.h"

#include "app/dialogs/CommonTextTips.h"
#include "app/windows/WindowController.h"
#include "data/text/LocalizedText.h"
#include "economy/events/weekly/EndlessList.h"
#include "economy/events/weekly/EndlessTiers.h"
#include "economy/rewards/AwardRow.h"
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

void EndlessItemControl::ScrollCellIndex(int index)
{
	Id = index;
	if (index >= EndlessTiers::Count())
		return;
	const EndlessTier& tier = EndlessTiers::Tier(Id);
	btnText->SetKey(tier.type.empty() ? "IDS_COMMON_BUTTON_FREE" : tier.type);
	itemList->DestroyChildren();
	itemTempList.clear();
	for (const AwardItem& item : EndlessTiers::AwardOf(tier)) {
		itemTempList.emplace_back(itemObj.Make<ItemCommonControl>({}, itemList));
		itemTempList.back()->SetInfo({item});
	}
	LockType();
	getAni->Play("EndlessItemRest");
	ani->Play(River().IsFirst ? "EndlessItemStand" : "EndlessItemAppear");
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
	if (Id <= EndlessTiers::Next())
		return GetSuccess();
	getAni->Play("EndlessItemlock");
	CommonTextTips::Show().SetText("IDS_COMMON_RIVER_LOCKED");
}

void EndlessItemControl::GetSuccess()
{
	if (!EndlessTiers::Claim(Id))
		return;
	AwardShown.Announce(GrantAward(EndlessTiers::AwardOf(EndlessTiers::Tier(Id))));

	Object* window = object->GetInParents<WindowController>()->object;
	for (const Ref<ItemCommonControl>& item : itemTempList) {
		auto* tip = getObj.Make<ItemCommonTips>({}, window);
		tip->Init(item->Item);
		tip->object->SetWorldPosition(item->object->WorldPosition());
	}
	getAni->Play("EndlessItemGet");
	River().Run(River().ProgressAdd(this));
}

float EndlessItemControl::Leave()
{
	ani->Play("EndlessItemdisAppear");
	return ani->Length("EndlessItemdisAppear");
}

void EndlessItemControl::ComeBack()
{
	LockType();
	ani->Play("EndlessItemRecover");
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
