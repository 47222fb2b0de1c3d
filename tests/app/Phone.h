#pragma once

// The whole game from its start screen on, as a player touches it. It ends with this object; with a folder, the next
// one finds what this one has stored there. With GLIMMERWAY_SHOTS=<folder> every Look leaves its picture there, and
// GLIMMERWAY_LANGUAGE=German chooses the words.

#include "data/player/DataBase.h"
#include "data/settings/Keys.h"
#include "data/text/Localization.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Text.h"
#include "engine/run/Script.h"
#include "platform/Device.h"

#include <gmock/gmock.h>

class Phone
{
public:
	explicit Phone(const std::filesystem::path& folder = {}) : device(folder)
	{
		Screen::SetSize(540, 960);
		Random::Seed(3);
		const char* language = std::getenv("GLIMMERWAY_LANGUAGE");
		Localization::SwitchLanguage(language ? language : "English");
		world.At(World::Phase::Input, [] { Device::Get().Frame(); });
	}
	~Phone() { device->preferences.Flush(); }

	static DataBase& Data() { return *DataBase::Instance(); }
	// Somebody has played here.
	static void Reach(int level, int coins = 0)
	{
		Data().SaveFirstLoading(1);
		Data().SaveOpendedLevel(level);
		Data().SavePlayerCoin(coins - Data().playerCoin);
	}
	void Start()
	{
		world.LoadScene("Splash");
		Frames(60);
	}
	// From the start screen; what greets the player there is sent away.
	void GoToMap()
	{
		Do("tap Start/PlayBtn\nuntil MapScene\ngone LoadingChangeBg(Clone)\nwait 60");
		while (Shows("PopupBackground"))
			Do("key back\nwait 60");
	}
	// Until the tap that answers the account window.
	void AskFor(const std::string& name)
	{
		Tap("SignInBtn");
		Write("AccountChooser(Clone)/NameEdit", name);
		Do("tap AccountChooser(Clone)/OkBtn");
	}
	void SignIn(const std::string& name)
	{
		AskFor(name);
		Frames(60);
	}

	void Frames(int count)
	{
		while (count-- > 0)
			world.Frame();
	}
	void Do(const std::string& steps)
	{
		Script finger;
		finger.Add(steps).Play();
		for (int frame = 0; frame < 3000 && !finger.IsOver(); frame++)
			world.Frame();
		if (!finger.IsOver() || finger.HasFailed())
			throw std::runtime_error("these steps cannot be done:\n" + steps);
	}
	void Tap(const std::string& name) { Do("tap " + name + "\nwait 25"); }
	// In place of what the field holds.
	void Write(const std::string& field, const std::string& text)
	{
		Do("tap " + field + "\ntype " + std::string(40, '\b') + text + "\nkey enter\nwait 2");
	}

	static bool Shows(const std::string& name) { return Object::Find(name); }
	static std::string Words(const std::string& label)
	{
		const Object* object = Object::Find(label);
		return object ? object->Get<Text>()->text : "(" + label + " is not shown)";
	}
	// Draws the screen, on which every word must have been found.
	void Look(const std::string& name) const
	{
		for (const Object* root : world.Roots())
			root->ForEach<Text>([](const Text* label) { EXPECT_THAT(label->text, Not(testing::HasSubstr("IDS_"))); });
		const Picture picture = SceneView::Take();
		if (const char* folder = std::getenv("GLIMMERWAY_SHOTS"))
			picture.SavePng(std::string(folder) + "/" + name + ".png");
	}
	int Stored(const char* key) const { return device->preferences.GetInt(key); }
	// The addresses that were opened since the last call.
	std::vector<std::string> Opened() const { return std::exchange(device->links->opened, {}); }

	TestDevice device;
	World world;
};
