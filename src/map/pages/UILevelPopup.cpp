#include "map/pages/UILevelPopup.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "data/text/LocalizedText.h"
#include "economy/rewards/AwardRow.h"
#include "economy/rewards/PageGifts.h"
#include "economy/shop/ShopItemController.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "map/world/LifeBar.h"
#include "map/world/MapController.h"

namespace {

const auto uILevelPopupDescription = Describe<UILevelPopup>("UILevelPopup")
                                         .Field("LevelText", &UILevelPopup::levelText)
                                         .Field("Stars", &UILevelPopup::Stars)
                                         .Field("Slots", &UILevelPopup::Slots)
                                         .Field("Gift", &UILevelPopup::Gift)
                                         .Field("LivesText", &UILevelPopup::LivesText)
                                         .Operation("BeginBoosterClick", &UILevelPopup::BeginBoosterClick)
                                         .Operation("PlayButtonClick", &UILevelPopup::PlayButtonClick)
                                         .Operation("PlayButtonClickNew", &UILevelPopup::PlayButtonClick);
const auto beginBoosterSlotDescription = Describe<BeginBoosterSlot>("BeginBoosterSlot")
                                             .Field("Booster", &BeginBoosterSlot::booster)
                                             .Field("Number", &BeginBoosterSlot::number)
                                             .Field("Add", &BeginBoosterSlot::add)
                                             .Field("Tick", &BeginBoosterSlot::tick)
                                             .Field("Locked", &BeginBoosterSlot::locked)
                                             .Field("LockedText", &BeginBoosterSlot::lockedText);
const auto levelGiftControlDescription = Describe<LevelGiftControl>("LevelGiftControl")
                                             .Field("Items", &LevelGiftControl::Items)
                                             .Operation("init", &LevelGiftControl::init);

struct BeginBooster
{
	int item;
	int Tuning::*unlockLevel;
	bool UILevelPopup::*marked;

	bool IsOpen() const { return DataBase::Instance()->level >= BaseConfig::Instance()->*unlockLevel; }
};
constexpr std::array<BeginBooster, 3> Boosters = {{
    {ItemId::Item7, &Tuning::beginFiveMovesLevel, &UILevelPopup::beginEffectOne},
    {ItemId::Item9, &Tuning::beginRainbowLevel, &UILevelPopup::beginEffectThree},
    {ItemId::Item8, &Tuning::beginBombBreakerLevel, &UILevelPopup::beginEffectTwo},
}};

} // namespace

void UILevelPopup::Awake()
{
	DataBase& data = *DataBase::Instance();
	BaseConfig& config = *BaseConfig::Instance();
	data.beginChooseOne = data.beginChooseTwo = data.beginChooseThree = data.beginChooseAds = 0;
	levelText->Fill({std::to_string(data.level)});
	for (std::size_t i = 0; i < Stars.size(); i++)
		Stars[i]->SetActive(static_cast<int>(i) < data.GetLevelStar(data.level));
	for (std::size_t i = 0; i < Slots.size(); i++) {
		Slots[i]->booster->sprite = PictureOf(Boosters[i].item);
		if (!Boosters[i].IsOpen())
			Slots[i]->ShowLocked(config.*Boosters[i].unlockLevel);
	}
	Gift->object->SetActive(data.level >= data.openedLevel && PageGifts::IsLeft(data.level));
	Gift->init(data.level);
	Update();
}

// Boosters are bought and lives come back while it is open.
void UILevelPopup::Update()
{
	const BaseConfig& config = *BaseConfig::Instance();
	for (std::size_t i = 0; i < Slots.size(); i++)
		if (Boosters[i].IsOpen())
			Slots[i]->Show(DataBase::Instance()->Stock(Boosters[i].item), this->*Boosters[i].marked);
	if (config.IsInfinite())
		LivesText->SetKey("IDS_COMMON_ITEM_11");
	else
		LivesText->Show("IDS_COMMON_LEVEL_LIVES", {std::to_string(config.life), std::to_string(config.maxLife)});
}

void UILevelPopup::BeginBoosterClick(int booster)
{
	const auto index = static_cast<std::size_t>(booster - 1);
	if (index >= Boosters.size() || !Boosters[index].IsOpen())
		return;
	const BeginBooster& chosen = Boosters[index];
	MusicFactory::Current()->ButtonClickAudio();
	if (DataBase::Instance()->Stock(chosen.item) > 0)
		this->*chosen.marked = !(this->*chosen.marked);
	else if (!WindowController::IsOpen("ShopProp"))
		WindowController::Open<ShopItemController>(Paths::ShopProp, "Canvas")->UpdateItemIcon(chosen.item);
}

void UILevelPopup::PlayButtonClick()
{
	if (DataBase::WaitLoading() || Get<WindowController>()->IsClosing())
		return;
	const BaseConfig& config = *BaseConfig::Instance();
	MapController& map = *MapController::instance;
	MusicFactory::Current()->ButtonClickAudio();
	if (config.life <= 0 && !config.IsInfinite()) {
		map.OpenWindow("ShopLife");
		return;
	}
	LevelFactory::CurrentLevel = DataBase::Instance()->level;
	LevelFactory::MaxRandomLevel = 0;
	map.TopsLife->GetInParents<Life>()->ReduceLife(1);
	map.GoToPlayNew();
}

void BeginBoosterSlot::ShowLocked(int unlockLevel) const
{
	for (Object* part : {booster->object, number->object->Parent(), add.Get(), tick.Get()})
		part->SetActive(false);
	locked->SetActive(true);
	lockedText->Fill({std::to_string(unlockLevel)});
}

void BeginBoosterSlot::Show(int count, bool marked) const
{
	number->text = std::to_string(count);
	number->object->Parent()->SetActive(!marked);
	add->SetActive(count < 1);
	tick->SetActive(marked);
}

void LevelGiftControl::init(int level)
{
	const DataBase& data = *DataBase::Instance();
	const Award gift = level == LastPrize ? Award{{data.AwardItemId, data.AwardItemNum}} : PageGifts::Of(level);
	if (!gift.empty())
		Items->Show(gift);
}
