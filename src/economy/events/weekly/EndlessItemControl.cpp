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

#include <algorithm>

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

// Heard by the tier of that number. The first tells which tier can be taken now; the second takes the tier, if it comes
// with the tier's `buyid`.
static std::string UnlockKey(int tier)
{
	return "ENDLESS_UNLOCK" + std::to_string(tier);
}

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
	ShowBackground();
	getAni->Play("EndlessItemRest");
	ani->Play(object->GetInParents<EndlessList>()->IsFirst ? "EndlessItemStand" : "EndlessItemAppear");
	Listen();
}

void EndlessItemControl::Listen()
{
	NotificationCenter& center = NotificationCenter::Get();
	center.AddEventListener(
	    UnlockKey(Id), [this](const Notification& notice) { EndlessUnlock(std::any_cast<int>(notice.param)); });
	center.AddEventListener(GetKey(Id), [this](const Notification& notice) {
		const auto* key = std::any_cast<std::string>(&notice.param);
		if (key && *key == Tier(Id).buyid)
			GetSuccess();
	});
}

void EndlessItemControl::StopListening() const
{
	NotificationCenter::Get().RemoveEventListener(UnlockKey(Id));
	NotificationCenter::Get().RemoveEventListener(GetKey(Id));
}

void EndlessItemControl::LockType()
{
	const int next = EndlessTiers::Next();
	getBtn->SetActive(Id >= next);
	lockBtn->SetActive(Id > next);
	okBtn->SetActive(Id < next);
}

void EndlessItemControl::ShowBackground()
{
	const int behind = Id - EndlessTiers::Next();
	const auto shown = behind < 0 ? bgList.size() - 1 : std::min(static_cast<std::size_t>(behind), bgList.size() - 1);
	for (std::size_t i = 0; i < bgList.size(); i++)
		bgList[i]->SetActive(i == shown);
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
	for (int tier = Id; tier <= Id + 2; tier++)
		NotificationCenter::Get().DispatchEvent(UnlockKey(tier), Id + 1);
	// The river moves on even if the list has taken this raft back meanwhile.
	AniUtils::PlayAnim(ani, "EndlessItemdisAppear", [self = Ref<EndlessItemControl>(this)] {
		if (self)
			self->MoveOn();
	});
}

void EndlessItemControl::MoveOn()
{
	LockType();
	ShowBackground();
	ani->Play("EndlessItemRecover");
	NotificationCenter::Get().DispatchEvent(EndlessList::Move, 0);
}

void EndlessItemControl::EndlessUnlock(int next)
{
	if (Id < next)
		return;
	LockType();
	ShowBackground();
	if (Id == next)
		getAni->Play("EndlessItemUnlock");
	ani->Play(Id == next ? "EndlessItem2to3" : "EndlessItem1to2");
}
