#include "app/settings/SettingSwitch.h"

#include "app/sound/BgMusicController.h"
#include "app/sound/MusicFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/Choices.h"
#include "engine/core/World.h"
#include "engine/draw/SpriteGraphic.h"
#include "platform/Device.h"

namespace {

const auto switchButtonDescription = Describe<SwitchButton>("SwitchButton")
                                         .Field("EnabledSprite", &SwitchButton::enabledSprite)
                                         .Field("DisabledSprite", &SwitchButton::disabledSprite)
                                         .Field("EnabledObj", &SwitchButton::enabledObj)
                                         .Field("DisabledObj", &SwitchButton::disabledObj);
const auto settingSwitchDescription =
    Describe<SettingSwitch>("SettingSwitch").Operation("Toggle", &SettingSwitch::Toggle);
const auto musicSetControllerDescription = Describe<MusicSetController, SettingSwitch>("MusicSetController");
const auto soundSetControllerDescription = Describe<SoundSetController, SettingSwitch>("SoundSetController");
const auto speedSetControllerDescription = Describe<SpeedSetController, SettingSwitch>("SpeedSetController");

} // namespace

void SwitchButton::Show(bool on)
{
	if (const Sprite& sprite = on ? enabledSprite : disabledSprite; !sprite.IsEmpty())
		SetSprite(*object, sprite);
	enabledObj->SetActive(on);
	disabledObj->SetActive(!on);
}

bool SettingSwitch::IsOn() const
{
	return Device::Get().preferences.GetInt(Key(), 1) == 1;
}

void SettingSwitch::Toggle()
{
	Device::Get().preferences.SetInt(Key(), IsOn() ? 0 : 1);
	Apply(IsOn());
	Update();
}

void SettingSwitch::Update()
{
	if (auto* picture = Get<SwitchButton>())
		picture->Show(IsOn());
}

const char* MusicSetController::Key() const
{
	return Keys::music_on;
}

void MusicSetController::Apply(bool on)
{
	if (auto* music = BgMusicController::Current())
		music->SetOn(on);
}

const char* SoundSetController::Key() const
{
	return Keys::sound_on;
}

void SoundSetController::Apply(bool)
{
	MusicFactory::Current()->UpdateSoundOn();
}

const char* SpeedSetController::Key() const
{
	return Keys::notice_on;
}

void SpeedSetController::Apply(bool)
{
	if (DataBase::Instance()->CurrentSence == "PlayNew")
		Time::SetScale(Choices::speed_multiple());
}
