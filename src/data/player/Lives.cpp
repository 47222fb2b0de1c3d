#include "data/player/Lives.h"

#include "data/player/Amount.h"
#include "data/save/GameUtil.h"
#include "data/settings/Keys.h"
#include "platform/Device.h"

#include <algorithm>

// The earliest date stands for a stamp that was never made. A wrong clock has left one from the future.
static float SecondsSince(const std::string& stamp)
{
	if (stamp == DateTime().Text())
		return 0;
	return float(std::max(0.0, Device::Get().calendar.Now().SecondsSince(GameUtil::TryParse(stamp))));
}

void Lives::LoadLives()
{
	Preferences& store = Device::Get().preferences;
	timer = store.GetFloat(Keys::stringTimer, -1);
	exitDateTime = store.GetText(Keys::exit_date_time);
	timerInfinite = store.GetFloat(Keys::stringTimerInfinite, -1);
	exitDateTimeInfinite = store.GetText(Keys::exit_date_timeInfinite);
	life = SoundAmount(store.GetInt(Keys::stringLife, maxLife));
	if (!store.Has(Keys::stringLife))
		SaveLives();
}

void Lives::SaveLives() const
{
	Preferences& store = Device::Get().preferences;
	store.SetInt(Keys::stringLife, life);
	store.SetFloat(Keys::stringTimer, timer);
	store.SetText(Keys::exit_date_time, exitDateTime);
	store.SetFloat(Keys::stringTimerInfinite, timerInfinite);
	store.SetText(Keys::exit_date_timeInfinite, exitDateTimeInfinite);
}

float Lives::OneLifeRecoveryTime() const
{
	return float(std::max(1, lifeRecoveryHour * 3600 + lifeRecoveryMinute * 60 + lifeRecoverySecond));
}

void Lives::SetMaxLifeAdd(bool seasonRuns, std::string_view seasonIds)
{
	maxLifeAdd = seasonRuns && seasonIds.find('-') != seasonIds.npos ? 3 : 0;
}

bool Lives::ChangeLife(int count)
{
	if (count < 0 && IsInfinite())
		return false;
	if (count < 0) {
		if (timer <= 0 && life >= maxLife && life + count < maxLife)
			timer = OneLifeRecoveryTime();
		exitDateTime = GameUtil::TimeNowToString();
	}
	life = SoundAmount(life + count);
	SaveLives();
	return true;
}

void Lives::AddInfinite(float seconds)
{
	float left = timerInfinite - SecondsSince(exitDateTimeInfinite);
	timerInfinite = std::min(std::max(left, 0.0f) + seconds, LongestInfinite);
	exitDateTimeInfinite = GameUtil::TimeNowToString();
	SaveLives();
}

void Lives::WatchLives()
{
	runTimer = false;
	runTimerInfinite = false;
}

void Lives::LeaveLives()
{
	exitDateTime = exitDateTimeInfinite = GameUtil::TimeNowToString();
	SaveLives();
}

void Lives::TickLives()
{
	int before = life;
	bool counted = runTimer || runTimerInfinite;
	runTimer = runTimer || (life < maxLife && CheckRecoveryTime());
	if (runTimer)
		CalculateTimer(1);
	runTimerInfinite = runTimerInfinite || CheckRecoveryTimeInfinite();
	if (runTimerInfinite)
		CalculateTimerInfinite(1);
	if (life >= maxLife) {
		runTimer = false;
		timer = 0;
	}
	// What is stored stays true as the seconds pass. It is stored again only when something else has happened.
	exitDateTime = exitDateTimeInfinite = GameUtil::TimeNowToString();
	if (life != before || counted != (runTimer || runTimerInfinite))
		SaveLives();
}

bool Lives::CheckRecoveryTime()
{
	float elapsed = SecondsSince(exitDateTime);
	// A clock that was wrong may have left a longer one.
	timer = std::min(timer, OneLifeRecoveryTime());
	if (elapsed > OneLifeRecoveryTime() * float(maxLife - life)) {
		life = maxLife;
		timer = 0;
		return false;
	}
	CalculateTimer(elapsed);
	return true;
}

void Lives::CalculateTimer(float duration)
{
	float whole = OneLifeRecoveryTime();
	if (duration < 1 && timer <= 0)
		timer = whole;
	if (timer > duration) {
		timer -= duration;
	} else if (duration < 1) {
		++life;
		timer = whole;
	} else if (duration < whole) {
		++life;
		timer = whole - (duration - timer);
	} else {
		// What is left below zero yields one more life with the next second.
		life += int(duration) / int(whole);
		timer -= float(int(duration) % int(whole));
	}
}

bool Lives::CheckRecoveryTimeInfinite()
{
	if (!IsInfinite())
		return false;
	float elapsed = SecondsSince(exitDateTimeInfinite);
	if (elapsed > timerInfinite) {
		timerInfinite = 0;
		return false;
	}
	CalculateTimerInfinite(elapsed);
	return true;
}

void Lives::CalculateTimerInfinite(float duration)
{
	timerInfinite -= duration;
	if (timerInfinite <= 0)
		runTimerInfinite = false;
}

std::string Lives::Countdown() const
{
	if (!IsInfinite() && life >= maxLife)
		return "";
	int seconds = int(IsInfinite() ? timerInfinite : timer);
	const bool withoutHours = seconds < 3600 || (!IsInfinite() && lifeRecoveryHour == 0);
	return withoutHours ? GameUtil::MinutesText(seconds) : GameUtil::HoursText(seconds);
}
