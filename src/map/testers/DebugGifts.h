#pragma once

// The first page of the testers' panel: gifts for the player, and packing the files of a release.

#include "engine/core/Component.h"

class InputField;

class DebugGifts : public Component
{
public:
	Ref<InputField> ItemIdText;
	Ref<InputField> ItemNumText;
	Ref<InputField> FilePathText;
	Ref<InputField> FileOutText;

	void OnClick_AddMoney();
	void OnClick_AddLife();
	void OnClick_AddStar();
	void OnClick_addItem();
	// The same item in the plain list of rewards, on the map.
	void OnClick_ListItem();
	void OnClick_addCollect(int count);
	void AddSeasonItem(int count);
	void AddSeasonItemFull();
	void ChangeLanguage();
	void ChangeOtherConf();
	void ChangeFile();
};
