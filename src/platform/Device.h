#pragma once

// Everything that the game asks of the device it runs on, in one place. Until a program says otherwise the device lives
// in memory only, so that no test or tool ever touches a player's real save.

#include "platform/Advertising.h"
#include "platform/Analytics.h"
#include "platform/Answers.h"
#include "platform/Build.h"
#include "platform/Calendar.h"
#include "platform/Cloud.h"
#include "platform/Consent.h"
#include "platform/Files.h"
#include "platform/Links.h"
#include "platform/Preferences.h"
#include "platform/Social.h"

#include <filesystem>
#include <memory>
#include <string>

class Device
{
public:
	// The device in use. Don't keep the reference beyond a call: tests replace it.
	static Device& Get();
	// Puts another device in place and returns the one that was there.
	static std::unique_ptr<Device> Use(std::unique_ptr<Device> device);
	// The machine that the game is installed on, with the player's own data folder ($GLIMMERWAY_DATA moves it); the
	// testers' build has one beside it.
	static std::unique_ptr<Device> OfThisMachine();
	static std::filesystem::path FolderOfThisMachine();
	static std::string LanguageOfThisMachine();
	// The preferences' file in that folder.
	static constexpr const char* StoreName = "preferences.db";

	// Keeps everything in this folder, or in memory without one. The cloud lies in $GLIMMERWAY_CLOUD, else beside it.
	explicit Device(const std::filesystem::path& folder = {});
	~Device();

	// Once a frame, before anything else: what the last frame wrote goes to the disk, then answers that are due run.
	void Frame();

	std::string version = Build::Version();
	int versionCode = Build::VersionCode();
	bool IsForTesters() const { return Build::IsDebugVersion(version); }
	// The name of the system's language, such as "English" or "ChineseSimplified".
	std::string language = "English";
	bool online = true;

	Calendar calendar;
	Files files;
	Preferences preferences;
	std::shared_ptr<Answers> answers = std::make_shared<Answers>(); // the cloud's work may outlive the device
	std::unique_ptr<Social> social;
	std::unique_ptr<Cloud> cloud;
	std::unique_ptr<Analytics> analytics;
	std::unique_ptr<Advertising> advertising;
	std::unique_ptr<Consent> consent;
	std::unique_ptr<Links> links;
};

// A device for one test: in memory, with its stand-ins at hand. It is in use as long as this object lives.
class TestDevice
{
public:
	explicit TestDevice(const std::filesystem::path& folder = {});
	~TestDevice();
	TestDevice(const TestDevice&) = delete;
	TestDevice& operator=(const TestDevice&) = delete;

	Device* operator->() const { return &device; }

private:
	std::unique_ptr<Device> before;
	Device& device;

public:
	LocalSocial& social;
	LocalCloud& cloud;
	LocalAnalytics& analytics;
	LocalAdvertising& advertising;
	LocalConsent& consent;
};
