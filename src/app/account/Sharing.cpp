/*
 * Reads friends' scores and other records out of the server's text, and posts invitations, stories
 * and scores to the social network. ParseUserData fills `friends`, which
 * PublishLevelCompleteAction searches for scores that the player has just beaten. Times, progress
 * and gifts from the same text go to SocialFactory, to DataBase and into GiftBox.
 */
#include "app/account/Sharing.h"

#include "app/account/PlatformFactory.h"
#include "app/account/SocialFactory.h"
#include "data/player/DataBase.h"
#include "data/save/GameUtil.h"
#include "data/settings/BaseConfig.h"
#include "engine/core/World.h"
#include "engine/draw/SceneView.h"
#include "platform/Device.h"

static const auto sharingDescription = Describe<Sharing>("Sharing")
                                           .Field("AppNamespace", &Sharing::AppNamespace)
                                           .Field("LevelPage", &Sharing::LevelPage)
                                           .Field("BoastMessage", &Sharing::BoastMessage)
                                           .Field("DigestKey", &Sharing::DigestKey);

static constexpr float SecondsBetweenStories = 600;
static constexpr int MostInvited = 5;

Sprite Sharing::LoadFacebookSprite(const Picture* texture, bool isFriend)
{
	if (!texture)
		return {};
	const int width = texture->Width(), height = texture->Height();
	if (isFriend)
		return Sprite(*texture);
	const Vec2 middle = Vec2{static_cast<float>(width), static_cast<float>(height)} * 0.5f;
	return Sprite(GameUtil::CalculateTexture(width, height, middle.x, middle.x, middle.y, *texture));
}

void Sharing::Invite()
{
	// If the player is logged in already, Login calls back at once; otherwise the invitation waits
	// for the login and is dropped if that fails.
	PlatformFactory::Current()->Login([](bool isConnected) {
		if (isConnected)
			Device::Get().social->Post("/apprequests",
			    {{"message", "Come play with me!"}, {"title", "Invite Friends"},
			        {"max_recipients", std::to_string(MostInvited)}});
	});
}

void Sharing::PublishLevelCompleteAction(int levelNumber, int stars, int score)
{
	Social& social = *Device::Get().social;
	if (!PlatformFactory::Current()->IsLoggedIn() || !social.HasPermission("publish_actions"))
		return;
	// A friend is beaten only if a score of theirs is known for this level and is lower: with 500
	// here, a friend's 499 brings a story and a friend's 500 does not.
	const std::string stories = "/me/" + AppNamespace, page = LevelPage + std::to_string(levelNumber);
	for (const auto& [account, other] : friends)
		if (const auto theirs = other.scores.find(levelNumber); theirs != other.scores.end() && theirs->second < score)
			social.Post(stories + ":beat", {{"profile", account}, {"level", page}, {"ref", "levelbeat-story"}});
	// The first completed level brings a story at once, as lastStory is still empty. After one at
	// second 1000 the next can follow from second 1600 on. The stories about beaten friends and
	// the score below are not held back.
	if (!lastStory || Time::RealNow() - *lastStory >= SecondsBetweenStories) {
		lastStory = Time::RealNow();
		social.Post(
		    stories + ":complete", {{"level", page}, {"stars", std::to_string(stars)}, {"ref", "complete-story"}});
	}
	social.Post("/me/scores", {{"score", std::to_string(score)}});
}

std::map<std::string, std::string> Sharing::LogEvent(const std::string& eventName, int level, const std::string& name)
{
	// The search minds capitals: a name that contains "Booster" files the item under "booster",
	// any other under "item".
	const bool ofBooster = eventName.find("Booster") != eventName.npos;
	return {
	    {"Level", std::to_string(level)}, {"Version", Device::Get().version}, {ofBooster ? "booster" : "item", name}};
}

Routine Sharing::Photograph(int levelNumber)
{
	// The picture is taken only now, so until the frame ends `screenshot` keeps what it held
	// before.
	co_await EndOfFrame();
	screenshot = {SceneView::Take(), BoastMessage + std::to_string(levelNumber)};
}

// Takes the text up to the mark, and the mark, off the front.
static std::string_view Cut(std::string_view& text, char mark)
{
	// Without the mark, `find` gives npos and the front is the whole text; the `min` below then
	// keeps the removal within its length. Of "a-b" this returns "a" and leaves "b"; of "b" it
	// returns "b" and leaves nothing.
	const std::string_view front = text.substr(0, text.find(mark));
	text.remove_prefix(std::min(front.size() + 1, text.size()));
	return front;
}

void Sharing::ParseUserData(std::string_view friendsData, const std::string& salt)
{
	// Each round takes at least one character off the text, even for an empty record, so the loop
	// comes to an end.
	while (!friendsData.empty()) {
		std::string_view record = Cut(friendsData, '!');
		const std::string_view kind = Cut(record, '-');
		const std::string value(Cut(record, '-'));
		// What is left of the record after kind and value has to equal the digest of key, salt and
		// value, joined in that order. Without a key nothing counts as signed.
		const bool isSigned = !DigestKey.empty() && record == GameUtil::MD5(DigestKey + salt + value);
		if (kind == "friendscore") {
			// Here the rest of the record is level and score: "friendscore-7-12-500" sets level 12
			// of account "7" to 500. A later record for the same level replaces it, and a level or
			// score of zero or less is ignored.
			const int level = GameUtil::StrToInteger(Cut(record, '-'), 0);
			if (const int score = GameUtil::StrToInteger(record, 0); level > 0 && score > 0)
				friends[value].scores[level] = score;
		} else if (kind == "progressdata") {
			DataBase::Instance()->scores.RestoreProgress(
			    GameUtil::Base64Decode(value).value_or(""), BaseConfig::Instance()->maxLevel);
		} else if (kind == "time" && isSigned) {
			SocialFactory::Current()->SetServerTime(GameUtil::StrToInteger(value, 0));
		} else if (kind == "giftbox" && isSigned) {
			GiftBox = value;
		}
	}
}
