#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "data/text/LocalizedText.h"
#include "economy/rewards/AwardRow.h"
#include "economy/rewards/PageGifts.h"
#include "map/start/StartBooster.h"
#include "map/world/LifeBar.h"
#include "map/world/MapController.h"

#include <array>

namespace {

// Shows the things in a gift.
class LevelGiftControl : public Component
{
public:
	static constexpr int LastPrize = -1; // offered
	Ref<AwardRow> Items;

	// The page gift of that level, if it has one, or LastPrize.
	void init(int level);
};

// The start popup of the fixed pages, for LevelFactory::CurrentLevel: its stars, the boosters for a start, and a way in
// that costs a life. Nothing else in the game takes one.
class UILevelPopup : public Component
{
public:
	Ref<LocalizedText> levelText;
	std::array<Ref<Object>, 3> Stars;
	Ref<LevelGiftControl> Gift;
	Ref<LocalizedText> LivesText;

	// Without a life, lives are offered.
	void PlayButtonClick();

	void Awake() override;
	void Update() override;
};

const auto uILevelPopupDescription = Describe<UILevelPopup>("UILevelPopup")
                                         .Field("LevelText", &UILevelPopup::levelText)
                                         .Field("Stars", &UILevelPopup::Stars)
                                         .Field("Gift", &UILevelPopup::Gift)
                                         .Field("LivesText", &UILevelPopup::LivesText)
                                         .Operation("PlayButtonClick", &UILevelPopup::PlayButtonClick)
                                         .Operation("PlayButtonClickNew", &UILevelPopup::PlayButtonClick);
const auto levelGiftControlDescription = Describe<LevelGiftControl>("LevelGiftControl")
                                             .Field("Items", &LevelGiftControl::Items)
                                             .Operation("init", &LevelGiftControl::init);

} // namespace

void UILevelPopup::Awake()
{
	DataBase& data = *DataBase::Instance();
	const int level = LevelFactory::CurrentLevel;
	levelText->Fill({std::to_string(level)});
	for (std::size_t i = 0; i < Stars.size(); i++)
		Stars[i]->SetActive(static_cast<int>(i) < data.GetLevelStar(level));
	Gift->object->SetActive(level >= data.openedLevel && !PageGifts::Of(level).empty());
	Gift->init(level);
	Update();
}

// Lives come back while it is open.
void UILevelPopup::Update()
{
	const BaseConfig& config = *BaseConfig::Instance();
	if (config.IsInfinite())
		LivesText->SetKey("IDS_COMMON_ITEM_11");
	else
		LivesText->Show("IDS_COMMON_LEVEL_LIVES", {std::to_string(config.LivesLeft()), std::to_string(config.maxLife)});
}

void UILevelPopup::PlayButtonClick()
{
	if (DataBase::WaitLoading() || Get<WindowController>()->IsClosing())
		return;
	const BaseConfig& config = *BaseConfig::Instance();
	MapController& map = *MapController::instance;
	MusicFactory::Current()->ButtonClickAudio();
	if (config.LivesLeft() <= 0 && !config.IsInfinite()) {
		map.OpenWindow("ShopLife");
		return;
	}
	LevelFactory::MaxRandomLevel = 0;
	object->ForEach<StartBooster>([](const StartBooster* booster) { booster->TakeAlong(); });
	map.TopsLife->GetInParents<Life>()->ReduceLife(1);
	map.GoToPlayNew();
}

void LevelGiftControl::init(int level)
{
	const DataBase& data = *DataBase::Instance();
	const Award gift = level == LastPrize ? Award{{data.AwardItemId, data.AwardItemNum}} : PageGifts::Of(level);
	if (!gift.empty())
		Items->Show(gift);
}
