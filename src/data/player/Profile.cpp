/*
 * Ties each value of the profile to its key, its way of joining and its member through one table,
 * so that other code can go through all values without knowing them. Values travel as a variant
 * whose kind follows the table entry, and SetValue must be given the kind that ValueOf yields for
 * the same entry.
 */
#include "data/player/Profile.h"

#include "data/settings/Keys.h"

#include <stdexcept>

using Join = Profile::Join;

// Each row names either a number or a text; rows for texts put nullptr in the number's place. A
// member without a row here cannot be saved, since FieldOf throws for it.
static constexpr Profile::Field Table[] = {
    {Keys::first_pay, Join::Highest, &Profile::firstPay},
    {Keys::first_loading, Join::Highest, &Profile::firstLoading},
    {Keys::player_coin, Join::Sum, &Profile::playerCoin},
    {Keys::zhu_coin, Join::Sum, &Profile::zhuCoin},
    {Keys::buff_wining, Join::Further, &Profile::BuffWining},
    {Keys::opened_level, Join::Highest, &Profile::openedLevel},
    {Keys::single_breaker, Join::Sum, &Profile::singleBreaker},
    {Keys::row_breaker, Join::Sum, &Profile::rowBreaker},
    {Keys::column_breaker, Join::Sum, &Profile::columnBreaker},
    {Keys::rainbow_breaker, Join::Sum, &Profile::rainbowBreaker},
    {Keys::oven_breaker, Join::Sum, &Profile::ovenBreaker},
    {Keys::five_moves, Join::Sum, &Profile::fiveMoves},
    {Keys::begin_five_moves, Join::Sum, &Profile::beginEffectOne},
    {Keys::begin_rainbow, Join::Sum, &Profile::beginEffectThree},
    {Keys::begin_bomb_breaker, Join::Sum, &Profile::beginEffectTwo},
    {Keys::start_award_id, Join::Highest, &Profile::startAwardId},
    {Keys::activity_ids, Join::All, nullptr, &Profile::activityIds},
    {Keys::won_level_gifts, Join::All, nullptr, &Profile::wonLevelGifts, false},
    {Keys::string_buy_gift_id, Join::All, nullptr, &Profile::alreadyBuyId, false},
    {Keys::season_ids, Join::All, nullptr, &Profile::seasonIds, false},
    {Keys::is_curopen_season, Join::Further, &Profile::CurOpenSeasonId, nullptr, false},
    {Keys::is_curopen_season_vip, Join::Further, &Profile::CurOpenSeasonVip, nullptr, false},
    {Keys::hardlevel_data, Join::Further, nullptr, &Profile::hardLevelData, false},
};

std::span<const Profile::Field> Profile::Fields()
{
	return Table;
}

const Profile::Field& Profile::FieldOf(int Profile::*number)
{
	// Rows for texts hold a null pointer here, which equals no real member, so they are passed
	// over.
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

Profile::Value Profile::ValueOf(const Field& field) const
{
	if (field.number)
		return this->*field.number;
	return this->*field.text;
}

void Profile::SetValue(const Field& field, const Value& value)
{
	// A value of the wrong kind makes std::get throw, and the member stays as it was.
	if (field.number)
		this->*field.number = std::get<int>(value);
	else
		this->*field.text = std::get<std::string>(value);
}
