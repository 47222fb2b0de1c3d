/*
 * Lets a tester choose the frame rate, the screen's size, power saving and the frame counter.
 * Start fills the controls from the stored settings. The rate goes from the toggles through
 * OnRateChanged, which finds the one that is on, turns it into a number and gives it to
 * BaseConfig, Runner and the preferences. The tester's own rate comes from a text field, so that
 * field has to be filled before its toggle is read.
 */
#include "app/testers/Displays.h"
#include "data/settings/BaseConfig.h"
#include "data/settings/Choices.h"
#include "engine/core/Describe.h"
#include "engine/draw/Screen.h"
#include "engine/run/Runner.h"
#include "engine/ui/Toggle.h"
#include "map/testers/TypedNumber.h"
#include "platform/Device.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace {

// The second page of the testers' panel: how many frames a second, and the size of the screen.
class DebugScreen : public Component
{
public:
	std::vector<Ref<Toggle>> RateToggles; // 30, 60, as many as the display shows, and the tester's own
	Ref<Toggle> PowerToggle;
	Ref<Toggle> CounterToggle;
	Ref<InputField> FrameCustomText;
	Ref<InputField> ScreenWText;
	Ref<InputField> ScreenHText;

	void OnRateChanged();
	void OnClick_SetFrameCustom();
	void OnPowerSaving(bool on);
	void OnFrameCounter(bool on);
	void OnSetResolutionClick();

	void Start() override;
};

const auto debugScreenDescription = Describe<DebugScreen>("DebugScreen")
                                        .Field("RateToggles", &DebugScreen::RateToggles)
                                        .Field("PowerToggle", &DebugScreen::PowerToggle)
                                        .Field("CounterToggle", &DebugScreen::CounterToggle)
                                        .Field("FrameCustomText", &DebugScreen::FrameCustomText)
                                        .Field("ScreenWText", &DebugScreen::ScreenWText)
                                        .Field("ScreenHText", &DebugScreen::ScreenHText)
                                        .Operation("OnRateChanged", &DebugScreen::OnRateChanged)
                                        .Operation("OnClick_SetFrameCustom", &DebugScreen::OnClick_SetFrameCustom)
                                        .Operation("OnPowerSaving", &DebugScreen::OnPowerSaving)
                                        .Operation("OnFrameCounter", &DebugScreen::OnFrameCounter)
                                        .Operation("OnSetResolutionClick", &DebugScreen::OnSetResolutionClick);

} // namespace

// By toggle; the last one takes any other number.
static constexpr int Rates[] = {30, 60, -1};
// An index into Rates, not a rate: 1 stands for 60.
static constexpr std::size_t UsualRate = 1;
// One past the fixed rates, so 3, the fourth toggle. RateToggles must keep the order of Rates with
// the tester's own toggle after them.
static constexpr std::size_t CustomRate = std::size(Rates);
static constexpr int SuggestedRate = 45;

void DebugScreen::Start()
{
	const int rate = Device::Get().preferences.GetInt(Keys::string_frameratemode, Rates[UsualRate]);
	// A rate that is not in the list gives the end of it, which equals CustomRate: 30 gives 0, 45
	// gives 3. Without a stored rate it is 60, and so 1.
	const auto choice = static_cast<std::size_t>(std::ranges::find(Rates, rate) - Rates);
	// Before the toggle, which reads it.
	if (choice == CustomRate)
		FrameCustomText->SetText(std::to_string(rate));
	RateToggles[choice]->Set(true);
	PowerToggle->SetQuietly(Choices::powersavingmode == 1);
	CounterToggle->SetQuietly(FrameCounter::IsOn());
	// Rounded to whole numbers, the kind that OnSetResolutionClick reads from these fields.
	ScreenWText->SetText(std::to_string(std::lround(Screen::Size().x)));
	ScreenHText->SetText(std::to_string(std::lround(Screen::Size().y)));
}

void DebugScreen::OnRateChanged()
{
	std::size_t choice = 0;
	// The first toggle that is on decides. If none is, the index ends at the size of the list.
	while (choice < RateToggles.size() && !RateToggles[choice]->isOn)
		choice++;
	// Some rate has to be chosen, so 60 is turned on again.
	if (choice == RateToggles.size()) {
		RateToggles[UsualRate]->Set(true);
		return;
	}
	// The suggestion is written into the field before it is read below, so the tester sees the 45
	// that is used.
	if (choice == CustomRate && FrameCustomText->text.empty())
		FrameCustomText->SetText(std::to_string(SuggestedRate));
	// What is stored is the rate and not the toggle. An own rate of 60 is therefore found in Rates
	// at the next Start and shows as the second toggle.
	const std::optional<int> rate = choice == CustomRate ? TypedNumber(*FrameCustomText) : Rates[choice];
	// Unusable text leaves the running rate and the stored one as they were.
	if (!rate)
		return;
	BaseConfig::Instance()->frame_number = *rate;
	Runner::SetFrameRate(*rate);
	Device::Get().preferences.SetInt(Keys::string_frameratemode, *rate);
}

void DebugScreen::OnClick_SetFrameCustom()
{
	if (const auto rate = TypedNumber(*FrameCustomText, SuggestedRate)) {
		Device::Get().preferences.SetInt(Keys::string_frame_custom, *rate);
		// OnRateChanged is also called outright, so that a new number counts even if this toggle
		// was on already. It reads the field again and puts 45 into an empty one.
		RateToggles[CustomRate]->Set(true);
		OnRateChanged();
	}
}

void DebugScreen::OnPowerSaving(bool on)
{
	// The bool becomes 1 or 0, and Start compares it with 1.
	Choices::powersavingmode = on;
}

void DebugScreen::OnFrameCounter(bool on)
{
	FrameCounter::Show(on);
}

void DebugScreen::OnSetResolutionClick()
{
	// Width and height count as a pair: if either cannot be read, the size stays as it is.
	if (const auto width = TypedNumber(*ScreenWText), height = TypedNumber(*ScreenHText); width && height)
		Screen::SetResolution(*width, *height);
}
