// A player's game on several computers: what each writes into the cloud, and how one becomes what all say together
// (Pages.h).

#include "data/player/Player.h"
#include "data/save/GameUtil.h"
#include "data/save/SavedGame.h"
#include "data/settings/Keys.h"

#include <algorithm>
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

// The values that belong to every save, all as texts.
static Json BasicMembers(const Profile& profile)
{
	Json members = Json::object();
	for (const Profile::Field& field : Profile::Fields())
		if (field.basic)
			members[field.key] = field.number ? std::to_string(profile.*field.number) : profile.*field.text;
	return members;
}

static std::string PackedProfile(const Profile& profile, const ScoreManager& scores, const std::vector<int>& awards)
{
	Json all = BasicMembers(profile);
	Json::object_t levels;
	for (int level = 1; level <= ScoreManager::LastRecord; ++level) {
		int score = scores.GetBestScore(level), stars = scores.GetLevelStars(level);
		if (level <= profile.openedLevel || score || stars)
			levels.emplace_back(std::to_string(level),
			    Json{{Keys::level_number, level}, {Keys::level_score, score}, {Keys::level_star, stars}});
	}
	all[Keys::level_statistics] = std::move(levels);
	all[Keys::levelaward_statistics] = awards;
	return SavedGame::Pack(all.dump());
}

static Json WholeSave(const Profile& profile, const std::string& packed, bool forCloud)
{
	Json save = {{Keys::file_version, Player::FileVersion}, {Keys::game_info, packed}};
	if (forCloud)
		save.update(BasicMembers(profile));
	return save;
}

std::string Player::GameInfoDataString() const
{
	return PackedProfile(*this, scores, levelawardStatistics);
}

std::string Player::PrepareDataBase(bool forCloud) const
{
	return WholeSave(*this, GameInfoDataString(), forCloud).dump();
}

Cloud::Text Player::Copy() const
{
	return [profile = static_cast<const Profile&>(*this), scores = scores, friends = friendsOpenedList,
	           awards = levelawardStatistics] {
		Json copy = WholeSave(profile, PackedProfile(profile, scores, awards), true);
		for (const Field& field : Fields())
			if (!field.basic)
				std::visit([&](const auto& value) { copy[field.key] = value; }, profile.ValueOf(field));
		copy[Keys::friends_list] = SavedGame::ListText(friends);
		copy[Keys::levelaward_statistics] = SavedGame::ListText(awards);
		return copy.dump();
	};
}

Cloud::Text Player::PageAndCopy() const
{
	return pages.Beside(Copy(), *this);
}

void Player::Changed()
{
	pages.CountChange();
	pageIsDue = true;
}

bool Player::GiveOnce(const std::string& gift, const std::function<void()>& give)
{
	if (pages.HasGift(gift))
		return false;
	const Profile before = static_cast<const Profile&>(*this);
	give();
	pages.AddGift(gift, before, *this);
	return true;
}

void Player::Remember(const std::vector<CloudCopy>& copies)
{
	pages.Remember(copies);
}

static std::string ListOfBoth(const std::string& ours, const std::string& theirs, char mark)
{
	if (ours.empty())
		return theirs;
	std::string all = ours;
	const std::vector<std::string_view> known = GameUtil::Split(ours, mark);
	for (const std::string_view item : GameUtil::Split(theirs, mark))
		if (!item.empty() && std::ranges::find(known, item) == known.end())
			all += mark + std::string(item);
	return all;
}

// Gifts are one list. Pictures and frames are two, with "-" between.
static std::string ItemsOfBoth(const std::string& ours, const std::string& theirs)
{
	const std::size_t ourDash = ours.find('-'), dash = theirs.find('-');
	if (ourDash == ours.npos || dash == theirs.npos)
		return ListOfBoth(ours, theirs, ':');
	return ListOfBoth(ours.substr(0, ourDash), theirs.substr(0, dash), '#') + "-" +
	    ListOfBoth(ours.substr(ourDash + 1), theirs.substr(dash + 1), '#');
}

// What one value becomes. The pages have settled the amounts.
static Profile::Value Joined(
    const Profile& game, const Profile::Field& field, const Profile::Value& theirs, bool isFurther)
{
	const Profile::Value ours = game.ValueOf(field);
	switch (field.join) {
	case Profile::Join::Highest:
		return std::max(ours, theirs);
	case Profile::Join::All:
		return ItemsOfBoth(std::get<std::string>(ours), std::get<std::string>(theirs));
	case Profile::Join::Further:
		return isFurther ? theirs : ours;
	default:
		return ours;
	}
}

void Player::Join(const std::vector<CloudCopy>& copies)
{
	// How far a game has come: its level, then how much has happened in it.
	using Progress = std::pair<int, std::int64_t>;
	Progress reached(openedLevel, pages.Changes());
	pages.Remember(copies);
	pages.Settle(*this);
	for (const Field& field : Fields())
		if (field.join == Join::Sum)
			Store(field);

	for (const CloudCopy& copy : copies) {
		const Progress theirs(copy.game.Level(), copy.Changes());
		SavedGame game = copy.game;
		for (auto& [field, value] : game.values)
			value = Joined(*this, *field, value, theirs > reached);
		reached = std::max(reached, theirs);
		Apply(game);
	}
}
