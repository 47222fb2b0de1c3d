#pragma once

// The settings, from the map or from a level's pause. The switches work by themselves (SettingSwitch); the rest leads
// to other windows, out of the game, or out of the level. A build for testers adds its panel.

#include "engine/core/Component.h"
#include "engine/core/Template.h"

class SceneJumpController;
class Text;

class SystemController : public Component
{
public:
	Ref<Text> CurVersion;
	Ref<SceneJumpController> toMap;
	Ref<Object> MailBtn; // each only with an address to open
	Ref<Object> RateBtn;
	Ref<Object> OnMap; // the buttons for either place
	Ref<Object> InLevel;
	Template GM_WIN;

	void GoToMap();
	// By way of the map, which opens the level's start window.
	void Replay();
	void SendEmail();
	void PingfenButtonClick();

	void Awake() override;
};
