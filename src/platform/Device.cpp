/*
 * Owns the device in use and puts its parts together. Get makes one in memory when there is none,
 * Use swaps in another, and a TestDevice holds the earlier one and puts it back at its end.
 * OfThisMachine takes folder and language from the environment and adds links that reach the
 * desktop.
 */
#include "platform/Device.h"

#include "platform/Build.h"

#include <cstdlib>

static std::unique_ptr<Device>& Current()
{
	// Made at the first call, so it is ready even for code that runs before main.
	static std::unique_ptr<Device> device;
	return device;
}

Device& Device::Get()
{
	if (!Current())
		Current() = std::make_unique<Device>();
	return *Current();
}

std::unique_ptr<Device> Device::Use(std::unique_ptr<Device> device)
{
	// After the swap the parameter holds the earlier device, which now belongs to the caller.
	std::swap(Current(), device);
	return device;
}

// Empty if it is not set.
static std::string Variable(const char* name)
{
	const char* value = std::getenv(name);
	return value ? value : "";
}

std::string Device::LanguageOfThisMachine()
{
	std::string code;
	// The first variable with a value wins, and an empty one counts as not set.
	for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
		if (code.empty())
			code = Variable(name);
	// The first match counts, so the longer Chinese codes must stand before "zh", which would
	// match them too.
	static const std::pair<const char*, const char*> languages[] = {{"zh_TW", "ChineseTraditional"},
	    {"zh_HK", "ChineseTraditional"}, {"zh", "ChineseSimplified"}, {"ru", "Russian"}, {"de", "German"},
	    {"fr", "French"}, {"it", "Italian"}, {"es", "Spanish"}, {"pt", "Portuguese"}, {"vi", "Vietnamese"},
	    {"pl", "Polish"}, {"ja", "Japanese"}};
	for (const auto& [start, name] : languages)
		if (code.starts_with(start))
			return name;
	return "English";
}

// The testers' panel changes a game for good, so their build keeps away from a player's.
static std::filesystem::path OfThisBuild(std::filesystem::path folder)
{
	if (Build::IsDebugVersion(Build::Version()))
		folder += "-testers";
	return folder;
}

std::filesystem::path Device::FolderOfThisMachine()
{
	std::filesystem::path data = Variable("XDG_DATA_HOME");
	if (data.empty())
		data = std::filesystem::path(Variable("HOME")) / ".local/share";
	const std::filesystem::path chosen = Variable("GLIMMERWAY_DATA");
	return OfThisBuild(chosen.empty() ? data / "glimmerway" : chosen);
}

std::unique_ptr<Device> Device::OfThisMachine()
{
	const std::filesystem::path folder = FolderOfThisMachine();
	auto device = std::make_unique<Device>(folder);
	device->language = LanguageOfThisMachine();
	device->links = std::make_unique<DesktopLinks>();
	return device;
}

// Never inside the folder: a copy has to outlive what it is a copy of.
static std::filesystem::path CloudOf(const std::filesystem::path& folder)
{
	if (folder.empty())
		return {};
	if (const std::string shared = Variable("GLIMMERWAY_CLOUD"); !shared.empty())
		return OfThisBuild(shared);
	// With the added slash, "/a/save" and "/a/save/" both end as "/a/save-cloud"; a slash left at
	// the end would put the cloud inside the folder.
	return (std::filesystem::absolute(folder) / "").lexically_normal().parent_path().string() + "-cloud";
}

// Members are built in the order of the header, so files and answers exist before the parts that
// receive them.
Device::Device(const std::filesystem::path& folder)
    : files(folder),
      preferences(folder.empty() ? folder : folder / StoreName),
      social(std::make_unique<LocalSocial>(*answers, files)),
      cloud(std::make_unique<LocalCloud>(answers, CloudOf(folder))),
      analytics(std::make_unique<LocalAnalytics>()),
      advertising(std::make_unique<LocalAdvertising>(*answers)),
      consent(std::make_unique<LocalConsent>(*answers)),
      links(std::make_unique<Links>())
{}

Device::~Device() = default;

void Device::Frame()
{
	preferences.Frame();
	answers->Run();
}

// The new device must be in use before Get is called, so "before" has to stay declared ahead of
// "device". The casts hold because Device's constructor makes the local kinds.
TestDevice::TestDevice(const std::filesystem::path& folder)
    : before(Device::Use(std::make_unique<Device>(folder))),
      device(Device::Get()),
      social(static_cast<LocalSocial&>(*device.social)),
      cloud(static_cast<LocalCloud&>(*device.cloud)),
      analytics(static_cast<LocalAnalytics&>(*device.analytics)),
      advertising(static_cast<LocalAdvertising&>(*device.advertising)),
      consent(static_cast<LocalConsent&>(*device.consent))
{
	device.calendar.Set(DateTime::Of(2023, 10, 16, 12));
}

TestDevice::~TestDevice()
{
	Device::Use(std::move(before));
}
