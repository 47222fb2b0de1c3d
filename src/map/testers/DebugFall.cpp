/*
 * Shows the numbers for falling pieces in a row of text fields and writes what a tester types
 * straight into the shared BaseConfig. Start and OnClick_SetDrop both go through DropValues, whose
 * order ties a field to its number. The switch for continuity goes its own way and is also stored
 * in the preferences.
 */
#include "data/settings/BaseConfig.h"
#include "engine/core/Describe.h"
#include "map/testers/TypedNumber.h"
#include "platform/Device.h"

#include <sstream>
#include <variant>
#include <vector>

namespace {

// The last page of the testers' panel: how pieces fall, from the next level on and until the game is left.
class DebugFall : public Component
{
public:
	std::vector<Ref<InputField>> DropFields;

	void OnClick_SetDrop(int field);
	void OnClick_DropContinuityToggle(bool on);

	void Start() override;
};

const auto debugFallDescription =
    Describe<DebugFall>("DebugFall")
        .Field("DropFields", &DebugFall::DropFields)
        .Operation("OnClick_SetDrop", &DebugFall::OnClick_SetDrop)
        .Operation("OnClick_DropContinuityToggle", &DebugFall::OnClick_DropContinuityToggle);

} // namespace

// In the order of the fields. One is a whole number.
static std::vector<std::variant<float*, int*>> DropValues()
{
	Tuning& tuning = *BaseConfig::Instance();
	// These are pointers into BaseConfig, so a write through them changes it at once. The place in
	// the list is the field's number in DropFields: field 2, for example, is drop_gravity.y.
	return {&tuning.drop_speed.y, &tuning.drop_speed_max, &tuning.drop_gravity.y, &tuning.drop_speed_springback[0],
	    &tuning.drop_speed_springback[1], &tuning.drop_speed_springback[2], &tuning.drop_gravity_springback.y,
	    &tuning.drop_number_springback, &tuning.drop_time_springback};
}

void DebugFall::Start()
{
	const auto values = DropValues();
	for (std::size_t field = 0; field < values.size(); field++) {
		std::ostringstream text;
		std::visit([&](const auto* value) { text << *value; }, values[field]);
		DropFields.at(field)->SetText(text.str());
	}
}

void DebugFall::OnClick_SetDrop(int field)
{
	const InputField& input = *DropFields.at(static_cast<std::size_t>(field));
	// The lambda is made for float and for int, so the text is read as the type its number has.
	// Without a usable number, value_or writes the old value back.
	std::visit([&]<class T>(T* value) { *value = TypedNumber<T>(input).value_or(*value); },
	    DropValues().at(static_cast<std::size_t>(field)));
}

void DebugFall::OnClick_DropContinuityToggle(bool on)
{
	BaseConfig::Instance()->drop_continuity = on;
	Device::Get().preferences.SetInt(Keys::string_drop_continuity, on);
}
