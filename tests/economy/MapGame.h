#pragma once

// The game on its map, as a player touches it. It ends with this object; with a folder, the next one finds what this
// one has stored there.
//
// With GLIMMERWAY_SHOTS=<folder> every Shot leaves a picture there, and GLIMMERWAY_LANGUAGE=German chooses its words.

#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/rewards/Award.h"
#include "engine/core/World.h"
#include "engine/run/Script.h"
#include "platform/Device.h"

#include <functional>
#include <map>

// What the player owns, by item number. Companions count one each, endless lives and the double buff in minutes.
using Stock = std::map<int, int>;
Stock operator+(Stock stock, const Award& award);

class MapGame
{
public:
	using Step = std::function<void(MapGame&)>;

	// A player at level 30 with three stars everywhere, on 16 October 2023, and no scene yet.
	explicit MapGame(const std::filesystem::path& folder = {});

	// Windows that open by themselves there are closed again.
	void OpenMap();
	// The advertising service, with a video loaded.
	void StartAds();

	void Frames(int count);
	void Seconds(float seconds) { Frames(int(seconds * 60)); }
	// Throws if it does not come within twenty seconds.
	void WaitFor(const std::function<bool()>& test);
	// Steps of a Script.
	void Do(const std::string& steps);
	// Taps it, and lets what follows open or close.
	void Tap(const std::string& name);
	// Collects from every reward window that is open, and waits until all has flown home.
	void Collect();

	static bool Shows(const std::string& name) { return Object::Find(name); }
	static std::string Words(const std::string& label);
	static void Shot(const std::string& name);
	Stock Owned() const;
	void SetCoins(int coins) const { data.SavePlayerCoin(coins - data.playerCoin); }

	TestDevice device;
	World world;
	DataBase& data = *DataBase::Instance();
	BaseConfig& config = *BaseConfig::Instance();
	// Everything that reward windows have shown.
	Award shown;

private:
	Script finger;
};
