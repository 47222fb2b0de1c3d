#include "data/settings/BaseConfig.h"

#include "catalogue/LevelFactory.h"
#include "data/settings/Persistent.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "level/GoalKind.h"
#include "platform/Device.h"

static const auto baseConfigDescription = Describe<BaseConfig>("BaseConfig")
                                              .Field("FixedPages", &BaseConfig::FixedPages)
                                              .Field("buyMoveFreeLevel", &BaseConfig::buyMoveFreeLevel)
                                              .Field("AppraiseOpenLevel", &BaseConfig::AppraiseOpenLevel)
                                              .Field("maxLife", &BaseConfig::maxLife)
                                              .Field("lifeRecoveryHour", &BaseConfig::lifeRecoveryHour)
                                              .Field("lifeRecoveryMinute", &BaseConfig::lifeRecoveryMinute)
                                              .Field("lifeRecoverySecond", &BaseConfig::lifeRecoverySecond)
                                              .Field("recoveryCostPerLife", &BaseConfig::recoveryCostPerLife)
                                              .Field("AdsTimesFreegiftMax", &BaseConfig::AdsTimesFreegiftMax)
                                              .Field("AdsTimesShopcoinMax", &BaseConfig::AdsTimesShopcoinMax)
                                              .Field("AdsTimesTGMax", &BaseConfig::AdsTimesTGMax)
                                              .Field("AddMoveTimesMax", &BaseConfig::AddMoveTimesMax)
                                              .Field("zhu_open", &BaseConfig::zhu_open)
                                              .Field("zhu_enough", &BaseConfig::zhu_enough)
                                              .Field("zhu_coin_num", &BaseConfig::zhu_coin_num)
                                              .Field("BuffWiningOpenLevel", &BaseConfig::BuffWiningOpenLevel)
                                              .Field("BuffWiningStartTime", &BaseConfig::BuffWiningStartTime)
                                              .Field("BuffWiningEndTime", &BaseConfig::BuffWiningEndTime)
                                              .Field("ThanksgivingStartTime", &BaseConfig::ThanksgivingStartTime)
                                              .Field("ThanksgivingEndTime", &BaseConfig::ThanksgivingEndTime)
                                              .Field("drop_speed", &BaseConfig::drop_speed)
                                              .Field("drop_gravity", &BaseConfig::drop_gravity)
                                              .Field("drop_gravity_springback", &BaseConfig::drop_gravity_springback)
                                              .Field("bounce_time", &BaseConfig::bounce_time)
                                              .Field("drop_speed_max", &BaseConfig::drop_speed_max)
                                              .Field("drop_gravity_y", &BaseConfig::drop_gravity_y)
                                              .Field("drop_speed_springback", &BaseConfig::drop_speed_springback)
                                              .Field("drop_number_springback", &BaseConfig::drop_number_springback)
                                              .Field("drop_time_springback", &BaseConfig::drop_time_springback)
                                              .Field("bounce_height", &BaseConfig::bounce_height)
                                              .Field("ItemRes", &BaseConfig::ItemRes)
                                              .Field("ItemBoxRes", &BaseConfig::ItemBoxRes);

static Ref<BaseConfig> current;

BaseConfig* BaseConfig::Instance()
{
	return MakeOnce(current, "Logic/Base/BaseConfig");
}

void BaseConfig::Awake()
{
	current = this;
	maxLevel = LevelFactory::LastLevel();
	InitPlayerPrefs();
}

Sprite BaseConfig::GetTargetRes(std::string_view goal) const
{
	return Sprite(GoalKind::Of(goal).picture);
}

void BaseConfig::OnApplicationPause(bool paused)
{
	if (paused)
		Device::Get().preferences.Flush();
}

void BaseConfig::OnApplicationQuit()
{
	Log::Info("============退出游戏=========存档 (Leaving the game: saving.)");
	Device::Get().preferences.Flush();
}
