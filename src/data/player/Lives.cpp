/*
 * Works out lives and endless time on demand from a stored amount, a number of seconds and the
 * moment at which both were true. Each change first settles what has passed since then, next
 * stamps a new moment and saves; the queries store nothing. The maximum and the recovery time must
 * be set before LoadLives, which uses both.
 */
#include "data/player/Lives.h"

#include "data/player/Amount.h"
#include "data/save/GameUtil.h"
#include "data/settings/Keys.h"
#include "platform/Device.h"

#include <algorithm>
#include <cmath>

static UniversalTime Moment()
{
	return Device::Get().calendar.Moment();
}

// One that is still to come was stored by another clock: nobody knows how long ago that is.
static std::optional<UniversalTime> PastMoment(const char* key)
{
	const auto when = UniversalTime::Parse(Device::Get().preferences.GetText(key));
	return when <= Moment() ? when : std::nullopt;
}

void Lives::LoadLives()
{
	Preferences& store = Device::Get().preferences;
	life = SoundAmount(store.GetInt(Keys::stringLife, maxLife));
	// If the recovery time has become shorter since the last save, the stored wait shrinks to it.
	timer = std::clamp<double>(store.GetFloat(Keys::stringTimer), 0, OneLifeRecoveryTime());
	timerInfinite = store.GetFloat(Keys::stringTimerInfinite);
	// A wrong clock costs the player nothing: the lives are back, and endless ones begin now.
	exitDateTime = PastMoment(Keys::exit_date_time).value_or(UniversalTime());
	exitDateTimeInfinite = PastMoment(Keys::exit_date_timeInfinite).value_or(Moment());
	if (!store.Has(Keys::stringLife))
		SaveLives();
}

void Lives::SaveLives() const
{
	Preferences& store = Device::Get().preferences;
	store.SetInt(Keys::stringLife, life);
	store.SetFloat(Keys::stringTimer, float(timer));
	store.SetText(Keys::exit_date_time, exitDateTime.Text());
	store.SetFloat(Keys::stringTimerInfinite, float(timerInfinite));
	store.SetText(Keys::exit_date_timeInfinite, exitDateTimeInfinite.Text());
}

double Lives::OneLifeRecoveryTime() const
{
	// At least 1, because LivesLeft divides by it.
	return std::max(1, lifeRecoveryHour * 3600 + lifeRecoveryMinute * 60 + lifeRecoverySecond);
}

int Lives::LivesLeft() const
{
	// Below zero the next life is still to come. With 2 lives, a timer of 600, a recovery time of
	// 1800 and 2500 seconds gone, this is 1900: lives came at 600 and 2400, so 2 + 1 + 1 = 4, if
	// maxLife allows.
	const double sinceNext = Moment().SecondsSince(exitDateTime) - timer;
	if (life >= maxLife || sinceNext < 0)
		return life;
	return int(std::min<double>(maxLife, life + 1 + std::floor(sinceNext / OneLifeRecoveryTime())));
}

double Lives::NextLifeIn() const
{
	const int lives = LivesLeft();
	// In the same example the third life is due at 600 + 2 * 1800 = 4200, so 1700 seconds are
	// left.
	return lives >= maxLife ? 0 : timer + (lives - life) * OneLifeRecoveryTime() - Moment().SecondsSince(exitDateTime);
}

double Lives::InfiniteLeft() const
{
	return std::max(0.0, timerInfinite - Moment().SecondsSince(exitDateTimeInfinite));
}

bool Lives::ChangeLife(int count)
{
	if (count < 0 && IsInfinite())
		return false;
	// Both queries count from exitDateTime, so they come before it moves. A running wait goes on;
	// from full lives a whole one begins.
	const int before = LivesLeft();
	timer = before < maxLife ? NextLifeIn() : OneLifeRecoveryTime();
	life = SoundAmount(before + count);
	exitDateTime = Moment();
	SaveLives();
	return true;
}

void Lives::AddInfinite(double seconds)
{
	timerInfinite = std::min(InfiniteLeft() + seconds, LongestInfinite);
	exitDateTimeInfinite = Moment();
	SaveLives();
}

std::string Lives::Countdown() const
{
	if (!IsInfinite() && LivesLeft() >= maxLife)
		return "";
	const int seconds = int(IsInfinite() ? InfiniteLeft() : NextLifeIn());
	// A recovery time set as 90 minutes and no hours is shown in minutes throughout.
	const bool withoutHours = seconds < 3600 || (!IsInfinite() && lifeRecoveryHour == 0);
	return withoutHours ? GameUtil::MinutesText(seconds) : GameUtil::HoursText(seconds);
}
