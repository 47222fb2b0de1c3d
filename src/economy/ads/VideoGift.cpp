#include "economy/ads/VideoGift.h"

#include "app/sound/MusicFactory.h"
#include "data/player/DataBase.h"
#include "economy/rewards/StarRewardItemController.h"

static const auto videoGiftDescription =
    Describe<VideoGift>("VideoGift").Field("GiftBg", &VideoGift::GiftBg).Field("GiftItem", &VideoGift::GiftItem);

void VideoGift::Unwrap(AwardItem item) const
{
	DataBase::Instance()->AwardItemId = item.id;
	DataBase::Instance()->AwardItemNum = item.count;
	GiftBg->SetActive(false);
	GiftItem->object->SetActive(true);
	GiftItem->SetInfo(item.id, item.count, true, true);
	MusicFactory::Current()->Play("CollectMore");
}
