#include "app/settings/SettingSwitch.h"

#include "app/sound/BgMusicController.h"
#include "app/sound/MusicFactory.h"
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

void SettingSwitch::Toggle()
{
	const bool on = !Choices::IsOn(key);
	Device::Get().preferences.SetInt(key, on);
	Apply(on);
	Update();
}

void SettingSwitch::Update()
{
	if (auto* picture = Get<SwitchButton>())
		picture->Show(Choices::IsOn(key));
}

void MusicSetController::Apply(bool on)
{
	if (auto* music = BgMusicController::Current())
		music->SetOn(on);
}

void SoundSetController::Apply(bool)
{
	MusicFactory::Current()->UpdateSoundOn();
}

void SpeedSetController::Apply(bool)
{
	if (World::Current().Scene() == "PlayNew")
		Time::SetScale(Choices::speed_multiple());
}
