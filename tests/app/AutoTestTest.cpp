/*
 * Checks that settings written as text through AutoTestFactory reach the numbers in the global
 * moveSettings at once, whether they come from code or from the fields of the window. A third test
 * looks at the mail link that carries the log. Since moveSettings outlives a test, those that
 * change it put the defaults back at their end.
 */
#include "app/testers/AutoTestFactory.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/ui/InputField.h"
#include "level/Matching.h"
#include "platform/Device.h"

#include <gtest/gtest.h>

TEST(AutoTest, SettingsTakeEffectAtOnceAndAreNeverNonsense)
{
	TestDevice device;
	AutoTestFactory::InitData();
	EXPECT_EQ(moveSettings.find[0], 80);
	AutoTestFactory::WriteString(AutoTestFactory::MatchTypeFinds[0], "35");
	// A word is no number: the priority is then 1, while the text is kept as it was typed.
	AutoTestFactory::WriteString(AutoTestFactory::MatchTypes[4], "first");
	EXPECT_EQ(moveSettings.find[0], 35);
	EXPECT_EQ(moveSettings.priority[4], 1);
	EXPECT_EQ(AutoTestFactory::ReadString(AutoTestFactory::MatchTypes[4]), "first");
	moveSettings = {};
}

TEST(AutoTest, TheReportIsOneMailWhateverTheLogSays)
{
	TestDevice device;
	EXPECT_EQ(AutoTestFactory::ReportLink(AutoTestFactory::LogFile, "us@example.com"), "");
	device->files.Write(AutoTestFactory::LogFile, "level 3&cc=x\n");
	EXPECT_TRUE(AutoTestFactory::ReportLink(AutoTestFactory::LogFile, "us@example.com")
	                .ends_with("&body=level%203%26cc%3Dx%0A"));
}

TEST(AutoTest, TheWindowShowsTheSettingsAndSavesWhatIsTyped)
{
	TestDevice device;
	World world;
	AutoTestFactory::WriteString(AutoTestFactory::Levels[1], "25");
	Object* window = Template("Logic/Ai/LevelAuto").Make();
	world.Frame();
	EXPECT_EQ(window->Child("Last")->Get<InputField>()->text, "25");

	const auto type = [window](const char* name, const char* text) {
		auto* field = window->Child(name)->Get<InputField>();
		field->BeginEdit();
		field->SetText(text);
		field->EndEdit();
	};
	// The names in the window count from one, the arrays from zero: Chance6 is find[5], Priority1
	// is priority[0].
	type("Chance6", "5");
	type("Priority1", "9");
	type("First", "21");
	type("ThresholdM", "44");
	EXPECT_EQ(std::pair(moveSettings.find[5], moveSettings.priority[0]), std::pair(5, 9));
	EXPECT_EQ(AutoTestFactory::ReadString(AutoTestFactory::Levels[0]), "21");
	EXPECT_EQ(AutoTestFactory::ReadString(AutoTestFactory::Thresholds[1]), "44");
	moveSettings = {};
}
