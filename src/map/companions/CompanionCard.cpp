/*
 * Fills a companion's card in two independent steps: a picture, either the moving figure or a
 * still portrait, and then the texts with the skill's icon. Both kinds of picture hang under the
 * same object and empty it first, so the card holds one at a time. The popup takes an award's
 * number as well, turns it into a companion's, and runs both steps for it.
 */
#include "map/companions/CompanionCard.h"

#include "data/player/Companions.h"
#include "data/player/DataBase.h"
#include "data/settings/Paths.h"
#include "data/text/LocalizedText.h"
#include "economy/rewards/Award.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/core/Template.h"
#include "engine/draw/Image.h"
#include "engine/draw/Layout.h"
#include "engine/motion/Figure.h"

static const auto companionCardDescription = Describe<CompanionCard>("CompanionCard")
                                                 .Field("FriendShowObj", &CompanionCard::FreindShowObj)
                                                 .Field("SkillIcon", &CompanionCard::FriendSkillIcon)
                                                 .Field("SkillRes", &CompanionCard::SkillRes)
                                                 .Field("SkillText", &CompanionCard::FriendSkillInfoText)
                                                 .Field("InfoText", &CompanionCard::FriendInfoText)
                                                 .Field("FromText", &CompanionCard::FriendFromText);
static const auto friendsInfoPopupDescription = Describe<FriendsInfoPopup>("FriendsInfoPopup")
                                                    .Field("Card", &FriendsInfoPopup::Card)
                                                    .Operation("SetInfo", &FriendsInfoPopup::SetInfo);

static constexpr float PortraitSize = 258;

void CompanionCard::ShowFigure(int companion) const
{
	FreindShowObj->DestroyChildren();
	Template(Paths::LoadFriendSpine(companion)).Make<Figure>({}, FreindShowObj)->Play(1, "jump", false);
}

void CompanionCard::ShowPortrait(int companion) const
{
	FreindShowObj->DestroyChildren();
	Object* picture = Object::Make("FriendPic", FreindShowObj);
	picture->Add<Image>()->sprite = PortraitOf(companion);
	auto* layout = picture->Add<Layout>();
	layout->size = {PortraitSize, PortraitSize};
	layout->pivot = {0.5f, 0};
}

void CompanionCard::Tell(int companion) const
{
	// One number picks both the icon and the text: skill 2 takes SkillRes[2] and the key that ends
	// in 3_2. It has to lie between 0 and 3, since at() throws for anything else.
	const int skill = Settings::SkillIconChange(companion);
	FriendSkillIcon->sprite = SkillRes.at(static_cast<std::size_t>(skill));
	FriendSkillInfoText->SetKey("IDS_COMMON_FRIEND_INFO_3_" + std::to_string(skill));
	// How a companion is won matters until they have joined. The first one has been there from the start.
	if (companion > 0 && DataBase::Instance()->IsFriendOpen(companion))
		FriendFromText->SetKey("IDS_COMMON_MAP_WIN_6_1");
	else
		TellOrigin(*FriendFromText, companion);
	FriendInfoText->SetKey("IDS_COMMON_FRIEND_INFO_5_" + std::to_string(companion));
}

void FriendsInfoPopup::SetInfo(int friendId)
{
	// Numbers above AwardItem::Companions are awards: Companions + 3 means companion 3. Companions
	// itself still counts as a plain number.
	const int companion = friendId > AwardItem::Companions ? friendId - AwardItem::Companions : friendId;
	// Checked before the card is touched, so a companion without a figure leaves it as it was.
	if (!Template(Paths::LoadFriendSpine(companion)).Exists()) {
		Log::Error("赛季界面查看伙伴无信息===friendId:" + std::to_string(companion) +
		    " (The season shows a companion of whom nothing is known)");
		return;
	}
	Card->ShowFigure(companion);
	Card->Tell(companion);
}
