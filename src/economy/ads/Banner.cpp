#include "economy/ads/Banner.h"

#include "economy/ads/AdsFactory.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/draw/Layout.h"

static const auto bannerRoomDescription = Describe<BannerRoom>("BannerRoom").Field("Rises", &BannerRoom::Rises);
static const auto bannerPauseDescription = Describe<BannerPause>("BannerPause");

static constexpr float LiftSpeed = 700;

void BannerRoom::Start()
{
	LiftTo(AdsFactory::IsBannerDue() ? BannerHeight : 0);
}

void BannerRoom::Update()
{
	const float step = (AdsFactory::IsBannerDue() ? 1 : -1) * LiftSpeed * Time::Delta();
	LiftTo(std::clamp(lifted + step, 0.0f, BannerHeight));
}

void BannerRoom::LiftTo(float height)
{
	if (height == lifted)
		return;
	for (const Ref<Layout>& thing : Rises)
		thing->SetPlace(thing->Place() + Vec2{0, height - lifted});
	lifted = height;
}

void BannerPause::Awake()
{
	wasVisible = AdsFactory::IsBannerVisible();
	AdsFactory::HideBanners();
}

void BannerPause::OnDestroy()
{
	if (wasVisible)
		AdsFactory::ShowBannerIfAllowed();
}
