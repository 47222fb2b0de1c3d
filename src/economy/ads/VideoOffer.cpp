#include "economy/ads/VideoOffer.h"

#include "data/reports/Reports.h"
#include "economy/ads/AdsFactory.h"

static const auto description = Describe<VideoOffer>("VideoOffer")
                                    .Field("Place", &VideoOffer::Place)
                                    .Field("VideoBtn", &VideoOffer::VideoBtn)
                                    .Field("OnWatched", &VideoOffer::OnWatched)
                                    .Operation("Watch", &VideoOffer::Watch);

static constexpr float PressIsSeen = 0.1f;

void VideoOffer::Start()
{
	if (AdsFactory::current)
		AdsFactory::current->RequestVideo();
}

void VideoOffer::Update()
{
	VideoBtn->SetActive(!withdrawn && AdsFactory::IsVideoLoaded());
}

void VideoOffer::Withdraw()
{
	withdrawn = true;
	VideoBtn->SetActive(false);
}

void VideoOffer::Watch()
{
	if (withdrawn || !watching.IsOver() || !AdsFactory::IsVideoLoaded())
		return;
	LogEventStringWithLevel("AdMob_Quest_" + Place);
	watching = Run(ShowVideo());
}

Routine VideoOffer::ShowVideo()
{
	co_await Seconds(PressIsSeen);
	co_await AdsFactory::current->ShowVideo();
	if (!AdsFactory::current->VideoAdWatched || withdrawn)
		co_return;
	LogEventStringWithLevel("AdMob_GetAward_" + Place);
	OnWatched.Fire();
}
