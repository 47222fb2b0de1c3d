#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/player/VideoCounts.h"
#include "economy/events/AutumnOffer.h"
#include "economy/events/Badge.h"
#include "economy/rewards/AwardRow.h"
#include "economy/rewards/GiftController.h"
#include "engine/draw/Text.h"

namespace {

// The autumn gifts as the player sees them: a button on the map while they are offered, and the window with the packs.
class ThanksgivingGift : public Component
{
public:
	Ref<Badge> IsGetPicTG;
	Ref<Text> OpenTimeTxt;

	void Awake() override;

private:
	void UpdateRed();
};

class ThanksGiving : public Component
{
public:
	std::array<Ref<Object>, AutumnOffer::Packs.size()> BuyGift;
	std::array<Ref<AwardRow>, AutumnOffer::Packs.size()> Contents;

	// Packs count from 1 here, as the player sees them.
	void TakePack(int number);

	void Awake() override;

private:
	void ShowPacks() const;
};

const auto thanksgivingGiftDescription = Describe<ThanksgivingGift>("ThanksgivingGift")
                                             .Field("IsGetPicTG", &ThanksgivingGift::IsGetPicTG)
                                             .Field("OpenTimeTxt", &ThanksgivingGift::OpenTimeTxt);
const auto thanksGivingDescription = Describe<ThanksGiving>("ThanksGiving")
                                         .Field("BuyGift", &ThanksGiving::BuyGift)
                                         .Field("Contents", &ThanksGiving::Contents)
                                         .Operation("TakePack", &ThanksGiving::TakePack);

} // namespace

void ThanksgivingGift::Awake()
{
	UpdateRed();
	Every(1, 1, [this] { UpdateRed(); });
}

void ThanksgivingGift::UpdateRed()
{
	IsGetPicTG->ShowVideosLeft(VideoCounts::AdsTimesTG.Left());
	OpenTimeTxt->text = DataBase::ChangeTimeToString(AutumnOffer::SecondsLeft(), false);
	object->SetActive(AutumnOffer::IsOpen());
}

void ThanksGiving::Awake()
{
	for (std::size_t pack = 0; pack < Contents.size(); pack++)
		Contents[pack]->Show(ReadAward(AutumnOffer::Packs[pack]));
	ShowPacks();
}

void ThanksGiving::ShowPacks() const
{
	for (std::size_t pack = 0; pack < BuyGift.size(); pack++)
		BuyGift[pack]->SetActive(AutumnOffer::CanTake(pack));
}

void ThanksGiving::TakePack(int number)
{
	const auto pack = static_cast<std::size_t>(number - 1);
	// The last pack has no mark that would stop a second tap.
	if (WindowController::IsOpen("Gift") || !AutumnOffer::Take(pack))
		return;
	GiftController::Give(AutumnOffer::Packs[pack]);
	ShowPacks();
}
