#include "app/settings/SystemController.h"

#include "app/dialogs/URLManager.h"
#include "app/start/Transition.h"
#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/Paths.h"
#include "engine/draw/Text.h"
#include "platform/Device.h"

static const auto systemControllerDescription =
    Describe<SystemController>("SystemController")
        .Field("CurVersion", &SystemController::CurVersion)
        .Field("ToMap", &SystemController::toMap)
        .Field("MailBtn", &SystemController::MailBtn)
        .Field("RateBtn", &SystemController::RateBtn)
        .Field("OnMap", &SystemController::OnMap)
        .Field("InLevel", &SystemController::InLevel)
        .Field("GM_WIN", &SystemController::GM_WIN)
        .Operation("GoToMap", &SystemController::GoToMap)
        .Operation("Replay", &SystemController::Replay)
        .Operation("SendEmail", &SystemController::SendEmail)
        .Operation("PingfenButtonClick", &SystemController::PingfenButtonClick);

void SystemController::Awake()
{
	CurVersion->text = "v" + Device::Get().version;
	MailBtn->SetActive(!URLManager::Instance().Email.empty());
	RateBtn->SetActive(!URLManager::Instance().GooglePlusURL.empty());
	OnMap->SetActive(!MainGamePlay::current);
	InLevel->SetActive(MainGamePlay::current);
	if (Device::Get().IsForTesters())
		GM_WIN.Make(object);
}

void SystemController::GoToMap()
{
	if (DataBase::WaitLoading())
		return;
	if (MainGamePlay::current)
		MainGamePlay::current->SetMode(GameModes::Quit);
	toMap->PerformTransition();
}

void SystemController::Replay()
{
	if (DataBase::WaitLoading())
		return;
	DataBase::Instance()->autoPopup = LevelFactory::CurrentLevel;
	GoToMap();
}

void SystemController::SendEmail()
{
	URLManager::OpenMail("");
}

void SystemController::PingfenButtonClick()
{
	if (MainGamePlay::current)
		URLManager::OpenStore();
	else if (!WindowController::IsOpen("Appraise"))
		WindowController::Open(Paths::Appraise, "Canvas");
}
