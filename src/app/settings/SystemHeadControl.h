#pragma once

// The window in which the player chooses a name, a picture and a frame, of those that are theirs.

#include "app/settings/Portrait.h"

class ClipPlayer;
class InputField;
class Toggle;

// One picture or frame to choose.
class HeadCell : public Component
{
public:
	int Id = 0;
	Ref<Object> Picture;
	Ref<Toggle> ToggleBtn;
	PortraitPart part = PortraitPart::Icon;

	void OnClick_Toggle(bool isOn);
	void Awake() override;
};

struct HeadIconControl : HeadCell
{};

struct HeadSideControl : HeadCell
{
	HeadSideControl() { part = PortraitPart::Side; }
};

class SystemHeadControl : public Component
{
public:
	Ref<Object> IconObj; // the two pages, with the cells
	Ref<Object> SideObj;
	Ref<IconAndSideControl> Preview;
	Ref<InputField> NameEdit;
	Ref<ClipPlayer> NameTips;

	void ToggleIcon(bool shown) { IconObj->SetActive(shown); }
	void ToggleSide(bool shown) { SideObj->SetActive(shown); }
	// A name that fits is kept at once, and nothing or only spaces bring the last one back. The letters of one that is
	// too long stay, to be made shorter.
	void NameEditClick();
	void OkClick();

	void Start() override;
	void OnDisable() override;

private:
	bool NameIsTooLong() const;
};
