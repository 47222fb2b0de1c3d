#include "app/dialogs/Opinion.h"

#include "app/dialogs/URLManager.h"
#include "app/windows/WindowController.h"
#include "app/windows/WindowObject.h"
#include "data/player/DataBase.h"
#include "data/reports/Reports.h"
#include "data/reports/UserRecords.h"
#include "data/save/GameUtil.h"
#include "data/settings/Keys.h"
#include "engine/ui/Toggle.h"
#include "platform/Device.h"

static const auto appraiseControllerDescription = Describe<AppraiseController>("AppraiseController")
                                                      .Field("Obj1", &AppraiseController::Obj1)
                                                      .Field("Obj2", &AppraiseController::Obj2)
                                                      .Field("StarObj", &AppraiseController::StarObj)
                                                      .Field("PingFenBtn0", &AppraiseController::PingFenBtn0)
                                                      .Field("PingFenBtn", &AppraiseController::PingFenBtn)
                                                      .Operation("StarClick", &AppraiseController::StarClick)
                                                      .Operation("PingFenClick", &AppraiseController::PingFenClick)
                                                      .Operation("PingFenClose", &AppraiseController::PingFenClose);
static const auto feedbackControlDescription = Describe<FeedbackControl>("FeedbackControl")
                                                   .Field("Toggles", &FeedbackControl::Toggles)
                                                   .Field("SubmissionBtn0", &FeedbackControl::SubmissionBtn0)
                                                   .Field("SubmissionBtn", &FeedbackControl::SubmissionBtn)
                                                   .Operation("ToggleClick", &FeedbackControl::ToggleClick)
                                                   .Operation("SubmissionClick", &FeedbackControl::SubmissionClick)
                                                   .Operation("SubmissionClose", &FeedbackControl::SubmissionClose)
                                                   .Operation("SubmissionOkClick", &FeedbackControl::SubmissionOkClick);
static const auto pingfenControlDescription = Describe<PingfenControl>("PingfenControl")
                                                  .Field("PingfenPopup", &PingfenControl::PingfenPopup)
                                                  .Field("EmailPopup", &PingfenControl::EmailPopup)
                                                  .Operation("PingfenWin", &PingfenControl::PingfenWin)
                                                  .Operation("EmailWin", &PingfenControl::EmailWin)
                                                  .Operation("OnGooglePlusClick", &PingfenControl::OnGooglePlusClick)
                                                  .Operation("OnGooglePlusClose", &PingfenControl::OnGooglePlusClose)
                                                  .Operation("SendEmail", &PingfenControl::SendEmail)
                                                  .MayLack("EmailPopup", "PingfenPopup");

static constexpr int HappyStars = 4;

// How an opinion's record says what was done.
static constexpr const char* FormClosed = "1";
static constexpr const char* FormSent = "2";
static constexpr const char* StoreDeclined = "3";
static constexpr const char* StoreOpened = "4";

bool MayAskForRating()
{
	return Device::Get().preferences.GetInt(Keys::is_pingfen_ok) == 0 && !URLManager::Instance().GooglePlusURL.empty();
}

static void NoteAnswered()
{
	Device::Get().preferences.SetInt(Keys::is_pingfen_ok, 1);
}

void AppraiseController::Start()
{
	SendUserOpinionOpenDataToWeb({});
}

void AppraiseController::StarClick(int number)
{
	DataBase::Instance()->StarLevel = starNumber = number;
	PingFenBtn0->SetActive(false);
	PingFenBtn->SetActive(true);
	for (int star = 0; star < std::ssize(StarObj); star++)
		StarObj[star]->SetActive(star < number);
}

void AppraiseController::PingFenClick()
{
	Obj1->SetActive(false);
	Obj2->SetActive(true);
	NoteAnswered();
	if (starNumber >= HappyStars)
		URLManager::OpenStore();
}

// Leaving the thanks is no refusal.
void AppraiseController::PingFenClose()
{
	if (Obj1->IsActive())
		SendUserOpinionCancelDataToWeb({});
}

void FeedbackControl::ToggleClick()
{
	const bool any = !GetChoice().empty();
	SubmissionBtn->SetActive(any);
	SubmissionBtn0->SetActive(!any);
}

std::string FeedbackControl::GetChoice() const
{
	std::string choice;
	for (std::size_t number = 1; number <= Toggles.size(); number++)
		if (Toggles[number - 1] && Toggles[number - 1]->isOn)
			choice += std::to_string(number) + (number < Toggles.size() ? "," : "");
	return choice;
}

// The empty piece behind a last comma is an event too, and the statistics know it.
void FeedbackControl::SubmissionClick()
{
	const std::string choice = GetChoice();
	for (const std::string_view number : GameUtil::Split(choice, ','))
		LogEventJustTimes("SubmissionClick" + std::string(number));
	SendUserOpinionDataToWeb({choice, FormSent});
}

void FeedbackControl::SubmissionClose()
{
	LogEventOpenedLevel(GameEvents::SubmissionClose);
	SendUserOpinionDataToWeb({GetChoice(), FormClosed});
}

void FeedbackControl::SubmissionOkClick()
{
	NoteAnswered();
}

static void CloseQuestion()
{
	if (Object* question = Object::Find("pingfen_1(Clone)"))
		question->Get<WindowController>()->Close();
}

void PingfenControl::PingfenWin()
{
	if (!WindowController::IsOpen("pingfen_3"))
		PingfenPopup->Open();
}

void PingfenControl::EmailWin()
{
	if (!WindowController::IsOpen("pingfen_2"))
		EmailPopup->Open();
	CloseQuestion();
}

void PingfenControl::OnGooglePlusClick()
{
	LogEventOpenedLevel(GameEvents::GooglePlusClick);
	SendUserOpinionDataToWeb({"", StoreOpened});
	CloseQuestion();
	NoteAnswered();
	URLManager::OpenStore();
}

void PingfenControl::OnGooglePlusClose()
{
	LogEventOpenedLevel(GameEvents::GooglePlusClose);
	SendUserOpinionDataToWeb({"", StoreDeclined});
}

void PingfenControl::SendEmail()
{
	CloseQuestion();
	URLManager::OpenMail(URLManager::Instance().EmailBody);
}
