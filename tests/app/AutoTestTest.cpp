#include "app/AutoTestFactory.h"
#include "level/Matching.h"
#include "platform/Device.h"

#include <gtest/gtest.h>

TEST(AutoTest, SettingsTakeEffectAtOnceAndAreNeverNonsense)
{
	TestDevice device;
	AutoTestFactory::InitData();
	EXPECT_EQ(moveSettings.find[0], 80);
	AutoTestFactory::WriteString(AutoTestFactory::MatchTypeFinds[0], "35");
	AutoTestFactory::WriteString(AutoTestFactory::MatchTypes[4], "first");
	EXPECT_EQ(moveSettings.find[0], 35);
	EXPECT_EQ(moveSettings.priority[4], 1);
	EXPECT_EQ(AutoTestFactory::ReadString(AutoTestFactory::MatchTypes[4]), "first");
	moveSettings = {};
}

TEST(AutoTest, TheReportIsOneMailWhateverTheLogSays)
{
	TestDevice device;
	EXPECT_EQ(AutoTestFactory::ReportLink(), "");
	device->files.Write(AutoTestFactory::LogFile, "level 3&cc=x\n");
	EXPECT_TRUE(AutoTestFactory::ReportLink().ends_with("&body=level%203%26cc%3Dx%0A"));
}
