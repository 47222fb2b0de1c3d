#include "economy/ads/AdsFactory.h"

#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/sound/Audio.h"
#include "platform/Device.h"

static const auto description = Describe<AdsFactory>("AdsFactory").Field("VideoUnit", &AdsFactory::VideoUnit);

namespace {

// A video that does not say when it closes has been watched by then.
constexpr float LongestVideo = 50;
constexpr float AfterVideo = 0.5f;

// Ends with the window that shows the video, even if that goes before the video does.
class Silence
{
public:
	Silence() { Audio::Pause(true); }
	~Silence() { Audio::Pause(false); }
	Silence(const Silence&) = delete;
};

} // namespace

void AdsFactory::Awake()
{
	current = this;
}

void AdsFactory::OnDestroy()
{
	if (current == this)
		current = nullptr;
}

bool AdsFactory::IsVideoLoaded()
{
	return current && Device::Get().advertising->CanShow(AdKind::Video);
}

void AdsFactory::RequestVideo()
{
	if (IsVideoLoaded())
		return;
	Device::Get().advertising->Load(AdKind::Video, VideoUnit, [self = Ref<AdsFactory>(this)](const AdEvent& event) {
		if (!self)
			return;
		if (event.type == AdEvent::Rewarded)
			self->VideoAdWatched = true;
		else if (event.type == AdEvent::Closed || event.type == AdEvent::ShowFailed)
			self->isPlaying = false;
	});
}

Routine AdsFactory::ShowVideo()
{
	VideoAdWatched = false;
	if (!IsVideoLoaded())
		co_return;
	const Silence silence;
	isPlaying = true;
	Device::Get().advertising->Show(AdKind::Video);
	const float end = Time::RealNow() + LongestVideo;
	co_await Until([this, end] { return !isPlaying || Time::RealNow() > end; });
	if (isPlaying)
		VideoAdWatched = true;
	isPlaying = false;
	RequestVideo();
	co_await Seconds(AfterVideo);
}
