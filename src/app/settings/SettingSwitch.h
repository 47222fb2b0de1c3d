#pragma once

// The switches for music, sounds and speed. They are kept on this device, work at once, and can stand in several
// windows at once: each shows what is stored. Ready to be used: UI/MusicSwitch, UI/SoundSwitch, UI/SpeedSwitch.

#include "data/settings/Keys.h"
#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

// Shows one of two pictures, and one of two objects.
class SwitchButton : public Component
{
public:
	Sprite enabledSprite;
	Sprite disabledSprite;
	Ref<Object> enabledObj;
	Ref<Object> disabledObj;

	void Show(bool on);
};

class SettingSwitch : public Component
{
public:
	// Flips it, for a button.
	void Toggle();

	void OnEnable() override { Update(); }
	void Update() override;

protected:
	explicit SettingSwitch(const char* preference) : key(preference) {}
	// The setting has just been stored.
	virtual void Apply(bool on) = 0;

private:
	const char* key;
};

struct MusicSetController : SettingSwitch
{
	MusicSetController() : SettingSwitch(Keys::music_on) {}
	void Apply(bool on) override;
};

struct SoundSetController : SettingSwitch
{
	SoundSetController() : SettingSwitch(Keys::sound_on) {}
	void Apply(bool on) override;
};

// Off, levels run faster.
struct SpeedSetController : SettingSwitch
{
	SpeedSetController() : SettingSwitch(Keys::notice_on) {}
	void Apply(bool on) override;
};
