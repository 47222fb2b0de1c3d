#include "engine/ui/Toggle.h"

#include <algorithm>

namespace {

const auto toggleDescription = Describe<Toggle, Widget>("Toggle")
                                   .Field("IsOn", &Toggle::isOn)
                                   .Field("Interactable", &Toggle::interactable)
                                   .Field("Mark", &Toggle::mark)
                                   .Field("OffMark", &Toggle::offMark)
                                   .Field("Group", &Toggle::group)
                                   .Field("OnChange", &Toggle::OnChange)
                                   .Operation("Set", &Toggle::Set)
                                   .Operation("Flip", &Toggle::Flip)
                                   .MayLack("Mark", "OffMark", "Group");
const auto toggleGroupDescription = Describe<ToggleGroup>("ToggleGroup").Field("MayBeNone", &ToggleGroup::mayBeNone);

} // namespace

void Toggle::Set(bool on)
{
	if (on == isOn || (!on && group && !group->mayBeNone && group->Current() == this))
		return;
	Change(on);
}

void Toggle::Change(bool on)
{
	SetQuietly(on);
	const Ref<Toggle> self = this;
	if (on && group)
		for (const Ref<Toggle>& other : std::vector<Ref<Toggle>>(group->toggles))
			if (other && other != this && other->isOn)
				other->Change(false);
	if (self)
		OnChange.Fire(on);
}

void Toggle::SetQuietly(bool on)
{
	isOn = on;
	if (mark)
		mark->SetActive(on);
	if (offMark)
		offMark->SetActive(!on);
}

void Toggle::OnTap()
{
	if (interactable)
		Flip();
}

void Toggle::OnEnable()
{
	if (group)
		group->toggles.emplace_back(this);
	SetQuietly(isOn);
}

void Toggle::OnDisable()
{
	if (group)
		std::erase_if(group->toggles, [this](const Ref<Toggle>& toggle) { return !toggle || toggle == this; });
}

Toggle* ToggleGroup::Current() const
{
	for (const Ref<Toggle>& toggle : toggles)
		if (toggle && toggle->isOn)
			return toggle;
	return nullptr;
}
