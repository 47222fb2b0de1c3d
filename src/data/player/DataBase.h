#pragma once

// The player in the running game: one object that is there in every scene, made and loaded at the first request. The
// rules are Player's; here they meet the screens, which are told what has changed.

#include "data/player/Player.h"
#include "data/player/Session.h"
#include "engine/core/Component.h"

class DataBase : public Component, public Player, public Session
{
public:
	DataBase();
	// None while the game quits.
	static DataBase* Instance();

	// The laser bar: from which opened level it works, how much it holds, what each kind of special piece adds.
	int openedLaserLevel = 0;
	int LaserEnergyMax = 0;
	int LaserEnergy0 = 0;
	int LaserEnergy1 = 0;
	int LaserEnergy2 = 0;
	int LaserEnergy3 = 0;
	// Levels whose button on the map carries an award.
	std::vector<int> AwardLevelList;

	void Awake() override;

	// The one way to give or take items. With `wait` the counters on screen move only after the reward has been shown;
	// the player owns it at once.
	void ItemsUpdate(int item, int count, bool wait = false);

	// Calls an operation of an object by name, if that is shown.
	static void Tell(const char* object, const char* operation, int value = 0);

	// The notice window, with a text by its key or with the bare words of an error. An open one is used again.
	static void ErrorShow(const std::string& text, bool isKey);
	// The larger one, above everything.
	static void ShowErrorWin(const std::string& key);

	// The loading screen is up: windows and further changes of scene hold back.
	static bool WaitLoading();
	static bool CheckInternet();
	bool AdMobIsHide() const { return firstPay != 0 || openedLevel < AdOpenLevel; }
	bool IsOpenLaser() const { return openedLevel >= openedLaserLevel; }
	bool IsZhuOpen() const;

	static std::string GetBackgroundInfo(int level) { return level / 10 % 2 == 0 ? "bg2-512" : "bg1-512"; }
	static bool IsShowGiftEffect(int level);
	static std::string_view getLevelType(int level, int difficulty);
	// A span of seconds as "09:59", "02:30", or in words from a day on.
	static std::string ChangeTimeToString(int seconds, bool showHours, bool showMinutes);
	static Vec3 GetBezierPoint(float t, Vec3 start, Vec3 center, Vec3 end);

private:
	Routine ShowLater(int item, int count);
	void ShowChange(int item, int count);
};
