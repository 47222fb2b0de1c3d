#include "data/player/Profile.h"

#include "data/settings/Keys.h"

#include <stdexcept>

static constexpr Profile::Field Table[] = {
    {Keys::first_pay, &Profile::firstPay},
    {Keys::first_loading, &Profile::firstLoading},
    {Keys::player_coin, &Profile::playerCoin},
    {Keys::zhu_coin, &Profile::zhuCoin},
    {Keys::buff_wining, &Profile::BuffWining},
    {Keys::opened_level, &Profile::openedLevel},
    {Keys::single_breaker, &Profile::singleBreaker},
    {Keys::row_breaker, &Profile::rowBreaker},
    {Keys::column_breaker, &Profile::columnBreaker},
    {Keys::rainbow_breaker, &Profile::rainbowBreaker},
    {Keys::oven_breaker, &Profile::ovenBreaker},
    {Keys::five_moves, &Profile::fiveMoves},
    {Keys::begin_five_moves, &Profile::beginEffectOne},
    {Keys::begin_rainbow, &Profile::beginEffectThree},
    {Keys::begin_bomb_breaker, &Profile::beginEffectTwo},
    {Keys::start_award_id, &Profile::startAwardId},
    {Keys::activity_ids, nullptr, &Profile::activityIds},
    {Keys::season_ids, nullptr, &Profile::seasonIds, false},
    {Keys::is_curopen_season, &Profile::CurOpenSeasonId, nullptr, false},
    {Keys::is_curopen_season_vip, &Profile::CurOpenSeasonVip, nullptr, false},
    {Keys::hardlevel_data, nullptr, &Profile::hardLevelData, false},
};

std::span<const Profile::Field> Profile::Fields()
{
	return Table;
}

const Profile::Field& Profile::FieldOf(int Profile::*number)
{
	for (const Field& field : Table)
		if (field.number == number)
			return field;
	throw std::logic_error("a number of the profile that is not in its table");
}

const Profile::Field& Profile::FieldOf(std::string Profile::*text)
{
	for (const Field& field : Table)
		if (field.text == text)
			return field;
	throw std::logic_error("a text of the profile that is not in its table");
}
