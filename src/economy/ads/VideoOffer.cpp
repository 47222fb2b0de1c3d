#include "economy/ads/VideoOffer.h"

#include "app/windows/WindowController.h"
#include "data/reports/Reports.h"
#include "economy/ads/AdsFactory.h"

static const auto videoOfferDescription = Describe<VideoOffer>("VideoOffer")
                                              .Field("Place", &VideoOffer::Place)
                                              .Field("AwardEvent", &VideoOffer::AwardEvent)
                                              .Field("VideoBtn", &VideoOffer::VideoBtn)
                                              .Field("LoadingBtn", &VideoOffer::LoadingBtn)
                                              .Field("OnWatched", &VideoOffer::OnWatched)
                                              .Operation("Watch", &VideoOffer::Watch)
                                              .MayLack("LoadingBtn");

static constexpr float PressIsSeen = 0.1f;

void VideoOffer::Start()
{
	if (AdsFactory::current)
		AdsFactory::current->RequestVideo();
}

void VideoOffer::Update()
{
	const bool loaded = AdsFactory::IsVideoLoaded();
	VideoBtn->SetActive(isOffered && loaded);
	if (LoadingBtn)
		LoadingBtn->SetActive(isOffered && !loaded);
}

void VideoOffer::SetOffered(bool offered)
{
	isOffered = offered;
	Update();
}

void VideoOffer::End()
{
	isOffered = false;
	enabled = false;
}

void VideoOffer::Watch()
{
	if (!isOffered || IsWatching() || !AdsFactory::IsVideoLoaded())
		return;
	if (Place.empty())
		LogEventOpenedLevel(GameEvents::AdMob_Quest);
	else
		LogEventStringWithLevel("AdMob_Quest_" + Place);
	watching = Run(ShowVideo());
}

Routine VideoOffer::ShowVideo()
{
	co_await Seconds(PressIsSeen);
	// There would be nobody left to get anything.
	if (!isOffered || object->GetInParents<WindowController>()->IsClosing())
		co_return;
	co_await AdsFactory::current->ShowVideo();
	if (!AdsFactory::current->VideoAdWatched || !isOffered)
		co_return;
	const std::string usual = Place.empty() ? "AdMob_GetAward" : "AdMob_GetAward_" + Place;
	LogEventStringWithLevel(AwardEvent.empty() ? usual : AwardEvent);
	OnWatched.Fire();
}
