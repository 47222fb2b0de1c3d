#pragma once

// The window in which the player chooses a name, a picture and a frame. What is locked can be tried on, but
// not kept.

#include "app/settings/Portrait.h"

#include <vector>

class ClipPlayer;
class InputField;
class LocalizedText;
class Toggle;

// One picture or frame to choose.
class HeadCell : public Component
{
public:
	int Id = 0;
	Ref<Object> Picture;
	Ref<Object> LockObj;
	Ref<Toggle> ToggleBtn;
	PortraitPart part = PortraitPart::Icon;

	bool IsOpen() const;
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
	Ref<LocalizedText> NameTipsText;
	Ref<Object> OkBtn;
	Ref<Object> OkGrayBtn;

	void ToggleIcon(bool shown) { IconObj->SetActive(shown); }
	void ToggleSide(bool shown) { SideObj->SetActive(shown); }
	void TryOn(const HeadCell& cell);
	// A name that fits is kept at once.
	void NameEditClick();
	void OkClick();

	void Start() override;
	void OnDisable() override;

private:
	void ShowOk() const;
	void ShowTip(const std::string& key) const;
	// Of both pages.
	std::vector<const HeadCell*> Chosen() const;
};
