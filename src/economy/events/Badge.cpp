/*
 * Shows a count on the dot, or hides it at 0 and below, where the old text simply stays.
 */
#include "economy/events/Badge.h"

#include "economy/ads/AdsFactory.h"
#include "engine/core/Describe.h"
#include "engine/draw/Text.h"

static const auto badgeDescription = Describe<Badge>("Badge").Field("Count", &Badge::Count);

void Badge::Show(int count)
{
	object->SetActive(count > 0);
	if (count > 0)
		Count->text = std::to_string(count);
}

void Badge::ShowVideosLeft(int left)
{
	Show(AdsFactory::IsVideoLoaded() ? left : 0);
}
