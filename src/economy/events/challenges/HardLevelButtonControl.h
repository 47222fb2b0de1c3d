#pragma once

// The button of one of a challenge's levels, with the stars that the player has won there.

#include "engine/core/Describe.h"

class Image;
class Text;

class HardLevelButtonControl : public Component
{
public:
	Ref<Object> StarBg;
	std::array<Ref<Object>, 3> StarPic;
	Ref<Image> BtnPic;
	Ref<Text> NameText;
	// Gets the number of the level. Nothing listens while challenges are switched off.
	Signal OnOpen;

	void Init(int level, const std::string& name, int stars, bool open);
	void OpenLevelWin();

private:
	int levelId = 0;
	bool isOpen = false;
};
