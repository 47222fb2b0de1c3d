/*
 * Draws the tiles, the button and the countdown of the coin calendar from the state of its
 * SignInPart, and passes presses on to it. Start makes the tiles before the first UpdateUI, which
 * finds them by their place in the group. A successful claim comes back as onClaimPrize, and that
 * opens the reward panel. The handlers that change the calendar call UpdateUI themselves, since
 * the part sends no notice when its state is merely checked again.
 */
#include "economy/daily/SignInFactory.h"

#include "app/sound/MusicFactory.h"
#include "data/save/GameUtil.h"
#include "data/text/LocalizedText.h"
#include "economy/daily/SignInPart.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "platform/Device.h"

static const auto sevenDayPartDescription = Describe<SevenDayPart>("SevenDayPart")
                                                .Field("txtDay", &SevenDayPart::txtDay)
                                                .Field("txtReward", &SevenDayPart::txtReward)
                                                .Field("imgBackground", &SevenDayPart::imgBackground)
                                                .Field("Tick", &SevenDayPart::Tick)
                                                .Field("availableColor", &SevenDayPart::availableColor)
                                                .Field("claimedColor", &SevenDayPart::claimedColor);
static const auto signInFactoryDescription = Describe<SignInFactory>("SignInFactory")
                                                 .Field("dailyRewardPrefab", &SignInFactory::dailyRewardPrefab)
                                                 .Field("dailyRewardsGroup", &SignInFactory::dailyRewardsGroup)
                                                 .Field("btnClaim", &SignInFactory::btnClaim)
                                                 .Field("txtTimeDue", &SignInFactory::txtTimeDue)
                                                 .Field("panelReward", &SignInFactory::panelReward)
                                                 .Field("txtReward", &SignInFactory::txtReward)
                                                 .Field("TestControls", &SignInFactory::TestControls)
                                                 .Operation("OnClaimClick", &SignInFactory::OnClaimClick)
                                                 .Operation("OnCloseRewardsClick", &SignInFactory::OnCloseRewardsClick)
                                                 .Operation("OnResetClick", &SignInFactory::OnResetClick)
                                                 .Operation("OnAdvanceDayClick", &SignInFactory::OnAdvanceDayClick)
                                                 .Operation("OnAdvanceHourClick", &SignInFactory::OnAdvanceHourClick);

void SevenDayPart::Refresh(int day, int reward, bool isAvailable, bool isClaimed) const
{
	txtDay->Fill({std::to_string(day)});
	txtReward->text = std::to_string(reward);
	Tick->SetActive(isClaimed);
	// Claimed goes before available; a tile that is neither is plain white.
	imgBackground->color = isClaimed ? claimedColor : isAvailable ? availableColor : Color{1, 1, 1, 1};
}

void SignInFactory::Start()
{
	TestControls->SetActive(Device::Get().IsForTesters());
	Get<SignInPart>()->onClaimPrize.Listen(this, [this](int day) {
		panelReward->SetActive(true);
		// The notice counts tiles from 1 and rewards from 0, so day 3 shows rewards[2].
		txtReward->Fill({std::to_string(Get<SignInPart>()->rewards[std::size_t(day - 1)])});
		MusicFactory::Current()->Play("Coins");
	});
	for (std::size_t i = 0; i < Get<SignInPart>()->rewards.size(); i++)
		dailyRewardPrefab.Make(dailyRewardsGroup);
	UpdateUI();
}

void SignInFactory::UpdateUI()
{
	const SignInPart& calendar = *Get<SignInPart>();
	for (std::size_t i = 0; i < calendar.rewards.size(); i++) {
		const int day = int(i) + 1;
		// Relies on the group's first children being the tiles, in the order of the rewards.
		// Anything placed before them in the template would shift the match.
		const auto* tile = dailyRewardsGroup->Children()[i]->Get<SevenDayPart>();
		// With lastReward 2 and availableReward 3, tiles 1 and 2 are ticked, 3 has the available
		// colour and the rest wait.
		tile->Refresh(day, calendar.rewards[i], day == calendar.availableReward, day <= calendar.lastReward);
	}
	btnClaim->SetActive(calendar.availableReward > 0);
	// The countdown takes the place of the button. A calendar without rewards shows neither.
	txtTimeDue->object->SetActive(calendar.availableReward == 0 && !calendar.rewards.empty());
}

void SignInFactory::Update()
{
	// Hidden while a tile can be claimed, so there is nothing to count then.
	if (!txtTimeDue->IsShown())
		return;
	const SignInPart& calendar = *Get<SignInPart>();
	// Measured on the part's own clock: a claim at 10:00 leaves 3600 seconds at 9:00 on the next
	// day.
	const double left = calendar.lastRewardTime.PlusDays(1).SecondsSince(calendar.timer);
	// Moving on by 0 hours leaves the clock alone but checks the rewards again. A full day has
	// passed by now, so a tile becomes available and UpdateUI hides this text, which ends the
	// calls.
	if (left <= 0)
		Advance(0);
	else
		txtTimeDue->Fill({GameUtil::HoursText(int(left))});
}

void SignInFactory::OnClaimClick()
{
	auto* calendar = Get<SignInPart>();
	calendar->ClaimPrize(calendar->availableReward);
	UpdateUI();
}

void SignInFactory::OnResetClick()
{
	Get<SignInPart>()->Reset();
	UpdateUI();
}

void SignInFactory::Advance(int hours)
{
	auto* calendar = Get<SignInPart>();
	// Shifts only the calendar's clock, not the device's. 24 hours are 86400 seconds, just enough
	// after a claim for the next tile.
	calendar->timer = calendar->timer.PlusSeconds(hours * 3600);
	calendar->CheckRewards();
	UpdateUI();
}
