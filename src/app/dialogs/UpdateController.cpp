#include "app/dialogs/UpdateController.h"

#include "app/dialogs/URLManager.h"
#include "data/settings/Keys.h"
#include "engine/ui/Toggle.h"
#include "platform/Device.h"

static const auto updateControllerDescription = Describe<UpdateController>("UpdateController")
                                                    .Field("NotToday", &UpdateController::m_AutoAcceptToggle1)
                                                    .Operation("NeedUpdate", &UpdateController::NeedUpdate)
                                                    .Operation("CloseWin", &UpdateController::CloseWin);

void UpdateController::NeedUpdate()
{
	URLManager::OpenStore();
	CloseWin();
}

void UpdateController::CloseWin()
{
	Device& device = Device::Get();
	if (m_AutoAcceptToggle1 && m_AutoAcceptToggle1->isOn)
		device.preferences.SetInt(Keys::show_update_tips_day, device.calendar.Now().Day());
}
