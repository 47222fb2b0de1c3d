#pragma once

// Where the templates lie that code makes objects from. A path that ends in "/" or "_" is completed by whoever uses it.

#include <string>

struct Paths
{
	// Obstacles and monsters.
	static constexpr const char* Blocks = "UI/Play/Blocks/";
	static constexpr const char* PoheCandyBig = "UI/Play/Blocks/PoheCandyBig";
	static constexpr const char* ChocolateCandyBig = "UI/Play/Blocks/ChocolateCandyBig";
	static constexpr const char* FireSkull = "UI/Play/Blocks/FireSkull";
	static constexpr const char* InfernoSkull = "UI/Play/Blocks/InfernoSkull";
	static constexpr const char* BlazeSkull = "UI/Play/Blocks/BlazeSkull";
	static constexpr const char* BlackGhost = "UI/Play/Blocks/BlackGhost";
	static constexpr const char* PurpleGhost = "UI/Play/Blocks/PurpleGhost";
	static constexpr const char* WanderingSpider = "UI/Play/Blocks/WanderingSpider";
	static constexpr const char* HairBall = "UI/Play/Blocks/HairBall";
	static constexpr const char* Bat = "UI/Play/Blocks/Bat";
	static constexpr const char* Snake = "UI/Play/Blocks/Snake";
	static constexpr const char* FriendRescuePig = "UI/Play/Blocks/FriendRescuePig";
	static constexpr const char* FriendRescueStarfish = "UI/Play/Blocks/FriendRescueStarfish";
	static constexpr const char* Mailbox = "UI/Play/Blocks/Mailbox";
	static constexpr const char* SoftRock = "UI/Play/Blocks/SoftRock";
	static constexpr const char* HardRock = "UI/Play/Blocks/HardRock";
	static constexpr const char* AngryWall = "UI/Play/Blocks/AngryWall";
	static constexpr const char* Eye = "UI/Play/Blocks/Eye";
	static constexpr const char* Crab = "UI/Play/Blocks/Crab";
	static constexpr const char* SoftRockIce = "UI/Play/Blocks/SoftRockIce";
	static constexpr const char* Switch = "UI/Play/Blocks/Switch";
	static constexpr const char* AngryRock = "UI/Play/Blocks/AngryRock";
	static constexpr const char* EggBox = "UI/Play/Blocks/EggBox";
	static constexpr const char* Reinforce = "UI/Play/Blocks/Reinforce";
	static constexpr const char* CandyBoxBlue = "UI/Play/Blocks/CandyBoxBlue";
	static constexpr const char* CandyBoxGreen = "UI/Play/Blocks/CandyBoxGreen";
	static constexpr const char* CandyBoxRed = "UI/Play/Blocks/CandyBoxRed";
	static constexpr const char* CandyBoxPink = "UI/Play/Blocks/CandyBoxPink";
	static constexpr const char* CandyBoxYellow = "UI/Play/Blocks/CandyBoxYellow";
	static constexpr const char* CageBox = "UI/Play/Blocks/CageBox";
	static constexpr const char* TrophyButterfly = "UI/Play/Blocks/TrophyButterfly";
	static constexpr const char* TrophyDarts = "UI/Play/Blocks/TrophyDarts";
	static constexpr const char* TrophyPufferfish = "UI/Play/Blocks/TrophyPufferfish";
	static constexpr const char* RG_B = "UI/Play/Blocks/RG_B";
	static constexpr const char* RG_G = "UI/Play/Blocks/RG_G";
	static constexpr const char* RG_R = "UI/Play/Blocks/RG_R";
	static constexpr const char* RG_P = "UI/Play/Blocks/RG_P";
	static constexpr const char* RG_Y = "UI/Play/Blocks/RG_Y";
	static constexpr const char* RG_L = "UI/Play/Blocks/RG_L";
	static constexpr const char* RG_W = "UI/Play/Blocks/RG_W";
	static constexpr const char* Skull = "UI/Play/Blocks/Octopus";
	static constexpr const char* Crate1 = "UI/Play/Blocks/EggBox";
	static constexpr const char* Crate2 = "UI/Play/Blocks/EggBox";

	// Other things on the board.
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
	static constexpr const char* LevelLost = "UI/Play/LevelEndWindow/LevelFailWin";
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
	static constexpr const char* AdProp = "UI/LevelMap/AwardAd/AdsGift";
	static constexpr const char* ThangsgivingShop = "UI/Shop/ThangsgivingShop";
	static constexpr const char* CommonTextTips = "UI/Shop/CommonTextTips";
	static constexpr const char* EndlessTreasure = "UI/Shop/EndlessTreasure";
	static constexpr const char* Setting = "UI/LevelMap/Setting/System";
	static constexpr const char* Appraise = "UI/LevelMap/Map/Appraise";
	static constexpr const char* SystemHead = "UI/LevelMap/Setting/SystemHead";
	static constexpr const char* flyTargetGold = "UI/Effect/CollectCoin";
	// The same window for every companion.
	static std::string LoadFriendsInfoPopup(int) { return "UI/LevelMap/Map/FriendsInfoPopup"; }
	static std::string PersonIcon(int id) { return "UI/LevelMap/Setting/IconType" + std::to_string(id); }
	static std::string PersonSide(int id) { return "UI/LevelMap/Setting/SideType" + std::to_string(id); }

	// Start, loading, leaving, signing in.
	static constexpr const char* LoadingImage = "UI/Loading/LoadingChangeBg";
	static constexpr const char* LoadingIcon = "UI/Loading/loading_";
	static constexpr const char* Out = "UI/Out/QuiteGame";
	static constexpr const char* AccountChooser = "UI/LogIn/AccountChooser";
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
	static constexpr const char* GetPlayPoolFactory = "Logic/Sound/MusicFactory";
	static constexpr const char* AiUi = "Logic/Ai/LevelAuto";
};
