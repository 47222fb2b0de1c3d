#include "app/dialogs/UpdateController.h"

#include "app/account/Awaited.h"
#include "app/dialogs/URLManager.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "engine/core/Log.h"
#include "engine/ui/Toggle.h"
#include "platform/Device.h"

#include <nlohmann/json.hpp>

static const auto updateControllerDescription = Describe<UpdateController>("UpdateController")
                                                    .Field("NotToday", &UpdateController::m_AutoAcceptToggle1)
                                                    .Operation("NeedUpdate", &UpdateController::NeedUpdate)
                                                    .Operation("CloseWin", &UpdateController::CloseWin);
static const auto updateOfferDescription = Describe<UpdateOffer>("UpdateOffer");

void UpdateController::NeedUpdate()
{
	URLManager::OpenStore();
	CloseWin();
}

void UpdateController::CloseWin()
{
	Device& device = Device::Get();
	if (m_AutoAcceptToggle1->isOn)
		device.preferences.SetInt(Keys::show_update_tips_day, device.calendar.Now().Day());
}

Routine UpdateOffer::StartCloud()
{
	const Awaited<std::string> error;
	Device::Get().cloud->CheckDependencies(error);
	co_await error.Arrival();
	if (error->empty())
		co_await ReadNewestVersion();
	else
		Log::Warning("Could not resolve all Firebase dependencies: " + *error);
}

Routine UpdateOffer::ReadNewestVersion()
{
	// Without a page in the store there is nowhere to get it.
	if (URLManager::Instance().GooglePlusURL.empty())
		co_return;
	const Awaited<Cloud::Node> newest;
	Device::Get().cloud->Read("bundleversioncode", newest);
	co_await newest.Arrival();
	if (newest->texts.empty())
		co_return;
	const nlohmann::json version = nlohmann::json::parse(newest->texts.front(), nullptr, false);
	if (version.is_number_integer() && BaseConfig::Instance()->versionDebug < version.get<std::int64_t>())
		co_await ShowUpdate();
}

Routine UpdateOffer::ShowUpdate()
{
	co_await NextFrame();
	// On a scene that is being left the window would go with it.
	co_await Until([] { return !DataBase::WaitLoading(); });
	const Device& device = Device::Get();
	if (device.calendar.Now().Day() != device.preferences.GetInt(Keys::show_update_tips_day))
		WindowController::Open(Paths::UpdateWin, "CanvasH");
}
