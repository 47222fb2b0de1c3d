#pragma once

// Where the templates lie that code makes objects from. A path that ends in "/" or "_" is completed by whoever uses it.

#include <string>

struct Paths
{
	// On the board. The other obstacles and monsters are named by tables/items.json.
	static constexpr const char* Switch = "UI/Play/Blocks/Switch";
	static constexpr const char* Puzzles = "UI/Play/Puzzles/";
	// By the number that a level gives; for any other the bare folder, which is no template.
	static std::string LoadPuzzle(int type)
	{
		constexpr const char* names[] = {"Ship", "Skull", "Chest", "Dagger", "Sword", "Crate", "Fire", "Inferno",
		    "Switch", "GemPuzzle", "MysteryPuzzle", "SwitchSmall", "SkullReplace", "Ghost", "Bat", "MysteryPuzzle2"};
		return std::string(Puzzles) + (type >= 0 && type < std::ssize(names) ? names[type] : "");
	}
	static std::string LoadFriendSpine(int id) { return "UI/Play/Top/SpineFriend" + std::to_string(id); }

	// Windows of the play scene.
	static constexpr const char* Pause = "UI/Pause/pause";
	static constexpr const char* Timeover = "UI/Play/Other/Timeover";
	static constexpr const char* LoadingBoard = "UI/Play/LevelEndWindow/LevelFail1";
	static constexpr const char* LoadingBomb = "UI/Play/LevelEndWindow/LevelFail2";
	static constexpr const char* BeginItemWin = "UI/Play/BeginTarget/BeginItemWin";
	static constexpr const char* ShopProp = "UI/Shop/ShopProp";
	static constexpr const char* ShopWin = "UI/Shop/ShopWin";

	// Windows of the map, the shop and the events.
	static constexpr const char* ObjectivesNew = "UI/LevelMap/LevelStart/LevelStartWin";
	static constexpr const char* Gift = "UI/LevelMap/Gift/Gift";
	static constexpr const char* ZhuBuy = "UI/LevelMap/AwardDaily/ZhuBuy";
	static constexpr const char* ZhuHelp = "UI/LevelMap/AwardDaily/ZhuHelp";
	static constexpr const char* CandyPassHelp = "UI/LevelMap/AwardDaily/CandyPassHelp";
	static constexpr const char* CandyCollect = "UI/LevelMap/AwardDaily/CandyCollect";
	static constexpr const char* CandyCollectAward = "UI/LevelMap/AwardDaily/CandyCollectAward";
	static constexpr const char* BuffWiningWin = "UI/LevelMap/Map/BuffWiningPopup";
	static constexpr const char* ErrorShow = "UI/LevelMap/Error/ErrorShow";
	static constexpr const char* PrivacyPolicy = "UI/LevelMap/AwardAd/PrivacyPolicy";
	static constexpr const char* AdProp = "UI/LevelMap/AwardAd/AdsGift"; // offered
	static constexpr const char* ThangsgivingShop = "UI/Shop/ThangsgivingShop";
	static constexpr const char* CommonTextTips = "UI/Shop/CommonTextTips";
	static constexpr const char* EndlessTreasure = "UI/Shop/EndlessTreasure";
	static constexpr const char* Setting = "UI/LevelMap/Setting/System";
	static constexpr const char* Appraise = "UI/LevelMap/Map/Appraise";
	static constexpr const char* SystemHead = "UI/LevelMap/Setting/SystemHead";
	// The same window for every companion.
	static std::string LoadFriendsInfoPopup(int) { return "UI/LevelMap/Map/FriendsInfoPopup"; }
	static std::string PersonIcon(int id) { return "UI/LevelMap/Setting/IconType" + std::to_string(id); }
	static std::string PersonSide(int id) { return "UI/LevelMap/Setting/SideType" + std::to_string(id); }

	// Start, loading, leaving, signing in.
	static constexpr const char* LoadingImage = "UI/Loading/LoadingChangeBg";
	static constexpr const char* LoadingIcon = "UI/Loading/loading_";
	static constexpr const char* Out = "UI/Out/QuiteGame";
	static constexpr const char* AccountChooser = "UI/LogIn/AccountChooser";
	static constexpr const char* GameQuestion = "UI/LogIn/GameQuestion";
	static constexpr const char* FacebookOut = "UI/LogIn/FacebookQuite";
	static constexpr const char* ShowFail = "UI/LogIn/ErrorWin";
	static constexpr const char* UpdateWin = "UI/LogIn/LogIn_update";
	static constexpr const char* GuideManager = "UI/Guide/LeadFactory";

	// What is there in every scene.
	static constexpr const char* DataBaseManager = "Logic/Base/DataBase";
	static constexpr const char* ActivityManager = "Logic/Base/ActivityManager";
	static constexpr const char* LoadSocialManager = "Logic/Base/SocialPFactory";
	static constexpr const char* GetAdsFactory = "AdRotator/AdsFactory";
	static constexpr const char* PlayPoolFactory = "Logic/Sound/MusicFactory";
	static constexpr const char* AiUi = "Logic/Ai/LevelAuto";
};
