#pragma once

// The four friends who come along into a level. A companion's number is its skill, 0 to 3, plus ten for each further
// dress: 12 is the third friend in its second dress. What each looks like stands in UI/Play/Top/SpineFriend<number>.

#include "data/player/Player.h"
#include "data/settings/Settings.h"
#include "data/text/LocalizedText.h"
#include "engine/draw/Sprite.h"

#include <algorithm>
#include <string>

// Says where one comes from.
inline void TellOrigin(LocalizedText& label, int companion)
{
	const auto place = static_cast<std::size_t>(companion);
	const bool joinsByLevel = place < Player::FriendLevels.size();
	label.Show("IDS_COMMON_FRIEND_INFO_4_" + std::to_string(companion),
	    {joinsByLevel ? std::to_string(Player::FriendLevels[place]) : ""});
}

// The face in a round frame.
inline Sprite PortraitOf(int companion)
{
	constexpr const char* names[] = {"otter", "rabbit", "fox", "owl"};
	const std::string name = names[std::clamp(Settings::SkillIconChange(companion), 0, 3)];
	return Sprite("figures/" + name + "-portrait-" + std::to_string(std::clamp(companion / 10, 0, 2) + 1));
}
