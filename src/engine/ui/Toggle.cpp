#include "engine/ui/Toggle.h"

static const auto toggleDescription = Describe<Toggle, Widget>("Toggle")
                                          .Field("IsOn", &Toggle::isOn)
                                          .Field("Mark", &Toggle::mark)
                                          .Field("Group", &Toggle::group)
                                          .Field("OnChange", &Toggle::OnChange)
                                          .MayLack("Mark", "Group");
static const auto toggleGroupDescription =
    Describe<ToggleGroup>("ToggleGroup").Field("MayBeNone", &ToggleGroup::mayBeNone);

void Toggle::Set(bool on)
{
	if (on == isOn || (!on && group && !group->mayBeNone))
		return;
	Toggle* before = on && group ? group->Current() : nullptr;
	SetQuietly(on);
	if (before) {
		before->SetQuietly(false);
		before->OnChange.Fire(false);
	}
	OnChange.Fire(on);
}

void Toggle::SetQuietly(bool on)
{
	isOn = on;
	if (mark)
		mark->SetActive(on);
}

Toggle* ToggleGroup::Current() const
{
	Toggle* current = nullptr;
	object->ForEach<Toggle>(
	    [&](Toggle* toggle) {
		    if (toggle->isOn && toggle->group == this)
			    current = toggle;
	    },
	    true);
	return current;
}
