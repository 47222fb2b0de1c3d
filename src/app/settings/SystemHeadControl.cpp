#include "app/settings/SystemHeadControl.h"

#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "data/text/LocalizedText.h"
#include "engine/core/Template.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "platform/Device.h"

#include <algorithm>

static const auto headCellDescription = Describe<HeadCell>("HeadCell")
                                            .Field("Id", &HeadCell::Id)
                                            .Field("Picture", &HeadCell::Picture)
                                            .Field("LockObj", &HeadCell::LockObj)
                                            .Field("ToggleBtn", &HeadCell::ToggleBtn)
                                            .Operation("OnClick_Toggle", &HeadCell::OnClick_Toggle);
static const auto headIconControlDescription = Describe<HeadIconControl, HeadCell>("HeadIconControl");
static const auto headSideControlDescription = Describe<HeadSideControl, HeadCell>("HeadSideControl");
static const auto systemHeadControlDescription = Describe<SystemHeadControl>("SystemHeadControl")
                                                     .Field("IconObj", &SystemHeadControl::IconObj)
                                                     .Field("SideObj", &SystemHeadControl::SideObj)
                                                     .Field("Preview", &SystemHeadControl::Preview)
                                                     .Field("NameEdit", &SystemHeadControl::NameEdit)
                                                     .Field("NameTips", &SystemHeadControl::NameTips)
                                                     .Field("NameTipsText", &SystemHeadControl::NameTipsText)
                                                     .Field("OkBtn", &SystemHeadControl::OkBtn)
                                                     .Field("OkGrayBtn", &SystemHeadControl::OkGrayBtn)
                                                     .Operation("ToggleIcon", &SystemHeadControl::ToggleIcon)
                                                     .Operation("ToggleSide", &SystemHeadControl::ToggleSide)
                                                     .Operation("NameEditClick", &SystemHeadControl::NameEditClick)
                                                     .Operation("OkClick", &SystemHeadControl::OkClick);

static constexpr int LongestName = 20;

static int& OwnId(PortraitPart part)
{
	BaseConfig& config = *BaseConfig::Instance();
	return part == PortraitPart::Icon ? config.UserHeadId : config.UserHeadSideId;
}

void HeadCell::Awake()
{
	const Template shown(part == PortraitPart::Icon ? Paths::PersonIcon(Id) : Paths::PersonSide(Id));
	shown.Make<IconSideType>({}, Picture)->HideArrow(false);
	LockObj->SetActive(!IsOpen());
}

bool HeadCell::IsOpen() const
{
	return SeasonIconAndSideIsOpen(DataBase::Instance()->seasonIds, part, Id);
}

void HeadCell::OnClick_Toggle(bool isOn)
{
	if (isOn)
		object->GetInParents<SystemHeadControl>()->TryOn(*this);
}

void SystemHeadControl::Start()
{
	NameEdit->SetText(ShownName());
	object->ForEach<HeadCell>([](HeadCell* cell) { cell->ToggleBtn->SetQuietly(cell->Id == OwnId(cell->part)); }, true);
	ShowOk();
}

std::vector<const HeadCell*> SystemHeadControl::Chosen() const
{
	std::vector<const HeadCell*> chosen;
	object->ForEach<HeadCell>(
	    [&](const HeadCell* cell) {
		    if (cell->ToggleBtn->isOn)
			    chosen.push_back(cell);
	    },
	    true);
	return chosen;
}

void SystemHeadControl::ShowOk() const
{
	const bool owned = std::ranges::all_of(Chosen(), &HeadCell::IsOpen);
	OkBtn->SetActive(owned);
	OkGrayBtn->SetActive(!owned);
}

void SystemHeadControl::ShowTip(const std::string& key) const
{
	NameTips->object->SetActive(true);
	NameTipsText->SetKey(key);
	NameTips->Play("NameTip");
}

void SystemHeadControl::TryOn(const HeadCell& cell)
{
	Preview->Show(cell.part, cell.Id);
	ShowOk();
	if (!cell.IsOpen())
		ShowTip((cell.part == PortraitPart::Icon ? "IDS_COMMON_HEADE_ICON_TIPS_" : "IDS_COMMON_HEADE_SIDE_TIPS_") +
		    std::to_string(cell.Id));
}

void SystemHeadControl::NameEditClick()
{
	const int length = InputField::Length(NameEdit->text);
	if (length > LongestName && IsShown())
		ShowTip("IDS_COMMON_NAME_TIPS_1");
	if (length == 0 || length > LongestName) {
		NameEdit->SetText(ShownName());
		return;
	}
	BaseConfig::Instance()->UserNameShow = NameEdit->text;
	Device::Get().preferences.SetText(Keys::string_name_ingame, NameEdit->text);
}

void SystemHeadControl::OnDisable()
{
	ProfileChanged.Announce();
}

void SystemHeadControl::OkClick()
{
	for (const HeadCell* cell : Chosen())
		if (cell->IsOpen())
			OwnId(cell->part) = cell->Id;
	Preferences& store = Device::Get().preferences;
	store.SetInt(Keys::string_head_id, OwnId(PortraitPart::Icon));
	store.SetInt(Keys::string_head_side_id, OwnId(PortraitPart::Side));
	NameEditClick();
	Get<WindowController>()->Close();
}
