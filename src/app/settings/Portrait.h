#pragma once

// The player's face: a picture in a frame. Each picture and each frame is a small template of its own,
// UI/LevelMap/Setting/IconType<id> and SideType<id>. Those from 1000 on are a season's, and locked unless
// the player owns them.

#include "engine/core/Notice.h"

#include <string>

class Text;

enum class PortraitPart
{
	Icon,
	Side
};

// `seasonIds` as the profile keeps them: "1001#1002-2001".
bool SeasonIconAndSideIsOpen(std::string_view seasonIds, PortraitPart part, int id);
// "Jack" until the player has given one.
std::string ShownName();

// The player has chosen another name, picture or frame.
inline Notice<> ProfileChanged;

// On the template of a picture or a frame.
class IconSideType : public Component
{
public:
	int Id = 0;
	Ref<Object> Arrow; // below a frame: points at the level on which the player stands

	void ShowArrow(bool shown);
	void ChangeCanvasLayer(const std::string& layer, int amount);
};

// UI/LevelMap/Setting/Portrait: shows the player's own, and follows when that changes.
class IconAndSideControl : public Component
{
public:
	Ref<Object> CurIconObj;
	Ref<Object> CurSideObj;
	Ref<Text> NameText;  // if there is room for it
	bool Points = false; // shows the frame's arrow
	int Order = 0;       // above its neighbours by so much

	// Shows another one for now. A number that this version does not know shows the first of its kind.
	void Show(PortraitPart part, int id);

	void Awake() override;
	void OnEnable() override { ShowOwn(); }

private:
	void ShowOwn();
	Ref<IconSideType> shown[2];
};
