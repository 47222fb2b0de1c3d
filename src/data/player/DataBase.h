#pragma once

// The player in the running game: one object that is there in every scene, made and loaded at the first request. The
// rules and the saved state are Player's, what screens hand to one another is Session's, and the tuning stands here.
// Screens learn of changes by the notice in Counters.h.

#include "data/player/Player.h"
#include "data/player/Session.h"
#include "engine/core/Component.h"

class DataBase : public Component, public Player, public Program, public Session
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
	void TakeTurns(const std::string& from, const std::string& to) override;

	// The loading screen is up: windows and further changes of scene hold back.
	static bool WaitLoading();
	static inline Ref<Object> LoadingScreen; // it notes itself here
	static bool CheckInternet();             // offered
	bool AdMobIsHide() const { return HasPack() || openedLevel < AdOpenLevel; }
	bool IsOpenLaser() const { return openedLevel >= openedLaserLevel; }
	bool IsZhuOpen() const;
	using Player::ItemsUpdate;
	// offered: with `wait`, the counters on the screen move a second later, and not before a reward's window has
	// closed.
	bool ItemsUpdate(int item, int count, bool wait);
	// Some are still to be opened. After that, nothing comes into the piggy bank and the streak any more.
	bool HasNewLevels() const;
	// The last level has all its stars: from now on, earlier ones come in its place.
	bool HasWonTheRoad() const;

	static std::string GetBackgroundInfo(int level) { return level / 10 % 2 == 0 ? "bg2-512" : "bg1-512"; }
	static bool IsShowGiftEffect(int level);                         // offered
	static std::string_view getLevelType(int level, int difficulty); // offered
	// A span of time as "09:59" (minutes and seconds), "02:30" (hours and minutes) or "3 days", rounded up. `inWords`,
	// from an hour on, as "2h 30m" and "2d 4h".
	static std::string ChangeTimeToString(int seconds, bool inWords);
	static Vec3 GetBezierPoint(float t, Vec3 start, Vec3 center, Vec3 end);
};
