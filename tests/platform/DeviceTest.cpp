/*
 * Checks the device layer through a TestDevice, whose cloud and advertising follow a script. A
 * test queues reactions in a list named next, makes its calls and then turns frames, since answers
 * and events arrive in Frame on the calling thread. A reaction may carry a delay in frames, and a
 * silent one never answers. With worksAside set, cloud work runs apart from the caller, so tests
 * must let it finish before they count on its result.
 */
#include "platform/Device.h"
#include "Errors.h"

#include <gtest/gtest.h>
#include <malloc.h>
#include <thread>
#include <unistd.h>

TEST(Calendar, ReadsDatesAsPeopleAndProgramsWriteThem)
{
	DateTime evening = DateTime::Of(2024, 2, 29, 21, 5, 9);
	struct Case
	{
		const char* text;
		std::optional<DateTime> date;
	};
	// A wrong date must give nothing rather than a near one. 2023 has no 29 February, and month
	// 257 would become January if it were cut to a byte, as 257 - 256 = 1. The long year does not
	// fit into 32 bits.
	for (auto& [text, date] : {
	         Case{"2024/02/29 21:05:09", evening},
	         Case{"2024-2-29 21:05:09", evening},
	         Case{"2/29/2024 9:05:09 PM", evening},
	         Case{"2024-02-29T21:05:09.5", DateTime{evening.ticks + DateTime::TicksPerSecond / 2}},
	         Case{"2024/2/29", evening.Midnight()},
	         Case{"2023/02/29 21:05:09", {}},
	         Case{"2024/02/29 24:05:09", {}},
	         Case{"2024/02/29 21:05:09 soon", {}},
	         Case{"99999999999/1/1", {}},
	         Case{"2024/257/1", {}},
	         Case{"2024/02", {}},
	         Case{"", {}},
	     })
		EXPECT_EQ(DateTime::ParseAny(text), date) << text;

	EXPECT_EQ(DateTime::ParseAny(evening.RoundTripText()), evening);
	// A Thursday, counted from Sunday as 0.
	EXPECT_EQ(evening.Weekday(), 4);
	EXPECT_EQ(DateTime().Text(), "0001/01/01 00:00:00");
	EXPECT_EQ(evening.PlusDays(1).Text(), "2024/03/01 21:05:09");
}

TEST(Answers, RunOnTheCallersThreadAndOutliveAFailure)
{
	TestDevice device;
	std::vector<int> order;
	auto here = std::this_thread::get_id();
	// The join ends the other thread before the frame, so both answers are waiting and nothing
	// races for the list.
	std::thread([&] {
		device->answers->Post([&] {
			order.push_back(1);
			EXPECT_EQ(std::this_thread::get_id(), here);
			// Posted while answers are being run, this one waits for the next frame. The exception
			// after it must not keep the second answer from running.
			device->answers->Post([&] { order.push_back(3); });
			throw std::runtime_error("broken answer");
		});
		device->answers->Post([&] { order.push_back(2); });
	}).join();
	device->Frame();
	EXPECT_EQ(order, (std::vector{1, 2}));
	device->Frame();
	EXPECT_EQ(order, (std::vector{1, 2, 3}));
	EXPECT_NE(TakeErrors().at(0).find("broken answer"), std::string::npos);
}

TEST(Cloud, HasATextForEachWriterAndTheScriptDecides)
{
	TestDevice device;
	device.cloud.Write("messages/a/1", "5");
	device.cloud.Write("messages/a/1", "6");
	device.cloud.Write("messages/a/2", "7");
	// This path begins with the same letters as messages/a but is not below it, so its text must
	// not show up there.
	device.cloud.Write("messages/ab/1", "8");
	device.cloud.writes.next = {{Reaction::Failed}};
	device.cloud.Write("messages/a/1", "9");
	EXPECT_EQ(device.cloud.At("messages/a").texts, (std::vector<std::string>{"6", "7"}));
	// The failed write counts as an attempt, though it left the 6 in place.
	EXPECT_EQ(device.cloud.attempts, 5);

	// One reaction for each read in turn. The first answers after three frames and so comes last,
	// the third never does, and the fourth read has no script and finds nothing.
	device.cloud.reads.next = {{Reaction::Done, 3}, {Reaction::Failed}, {Reaction::Silent}};
	std::vector<std::string> answers;
	auto note = [&](const Cloud::Node& node) {
		answers.push_back(node.failed ? "failed" : node.texts.empty() ? "" : node.texts[0]);
	};
	device.cloud.Read("messages/a/2", note);
	device.cloud.Read("messages/a/2", note);
	device.cloud.Read("messages/a/2", note);
	device.cloud.Read("messages/b", note);
	for (int frame = 0; frame < 5; ++frame)
		device->Frame();
	EXPECT_EQ(answers, (std::vector<std::string>{"failed", "", "7"}));
}

TEST(Cloud, GoesOnAfterWhatCannotBeDone)
{
	TestDevice device;
	device.cloud.worksAside = true;
	device.cloud.Write("messages/ann", []() -> std::string { throw std::runtime_error("broken text"); });
	device.cloud.Write("messages/ann", "1");
	int answers = 0;
	device.cloud.Read("messages/ann", [&](const Cloud::Node& node) { answers += !node.texts.empty(); });
	// Looking at the cloud lets the work before it finish, so that a single frame can deliver the
	// answer.
	device.cloud.At("");
	device->Frame();
	EXPECT_EQ(answers, 1);
}

TEST(Cloud, WorkThatHangsOutlivesTheDevice)
{
	std::promise<void> folderAnswers;
	// Shared with the work, which may still be using it when this test returns.
	const auto over = std::make_shared<std::promise<void>>();
	{
		// The device goes away while its first write still waits for folderAnswers. If its end
		// waited for that work, the line that releases it would never be reached.
		TestDevice device;
		device.cloud.worksAside = true;
		device.cloud.Write("messages/ann", [&]() -> std::string {
			folderAnswers.get_future().wait();
			return "1";
		});
		device.cloud.Write("messages/ann", [over]() -> std::string {
			over->set_value();
			return "2";
		});
	}
	folderAnswers.set_value();
	EXPECT_EQ(over->get_future().wait_for(std::chrono::minutes(1)), std::future_status::ready);
}

TEST(Cloud, KeepsNothingOfWhatItWasAsked)
{
	constexpr int Calls = 50;
	TestDevice device;
	device.cloud.worksAside = true;
	const auto use = [&](int calls) {
		for (int call = 0; call < calls; call++) {
			device.cloud.Write("messages/ann", std::string(10'000, 'x'));
			device.cloud.At("");
			device->Frame();
		}
		return mallinfo2().uordblks;
	};
	// The first round pays for what is allocated once. Were the texts kept, the second would add
	// 50 times 10,000 bytes; 5,000 are allowed.
	const std::size_t before = use(Calls);
	EXPECT_LT(use(Calls), before + 100 * Calls);
}

TEST(Advertising, AVideoEarnsItsRewardOnlyWhenWatchedToTheEnd)
{
	TestDevice device;
	std::vector<AdEvent::Type> events;
	auto watch = [&](Reaction reaction) {
		events.clear();
		device.advertising.shows.next = {{reaction}};
		device.advertising.Load(AdKind::Video, "unit", [&](const AdEvent& event) { events.push_back(event.type); });
		device->Frame();
		device.advertising.Show(AdKind::Video);
		// Showing uses up the loaded video at once, before any frame brings its events.
		EXPECT_FALSE(device.advertising.CanShow(AdKind::Video));
		for (int frame = 0; frame < 5; ++frame)
			device->Frame();
		return events;
	};
	EXPECT_EQ(
	    watch(Reaction::Done), (std::vector{AdEvent::Loaded, AdEvent::Opened, AdEvent::Rewarded, AdEvent::Closed}));
	EXPECT_EQ(watch(Reaction::Cancelled), (std::vector{AdEvent::Loaded, AdEvent::Opened, AdEvent::Closed}));
	EXPECT_EQ(watch(Reaction::Failed), (std::vector{AdEvent::Loaded, AdEvent::ShowFailed}));
	EXPECT_EQ(watch(Reaction::Silent), (std::vector{AdEvent::Loaded, AdEvent::Opened}));
}

TEST(Device, LetsNothingOutOfItsFolderAndOpensOnlyPagesAndMails)
{
	// The process number keeps test runs at the same time out of each other's folder.
	auto folder = std::filesystem::temp_directory_path() / ("device-" + std::to_string(getpid()));
	{
		TestDevice device(folder);
		EXPECT_TRUE(device->files.AppendLine("log.txt", "one"));
		EXPECT_TRUE(device->files.AppendLine("log.txt", "two"));
		EXPECT_EQ(device->files.Read("log.txt"), "one\ntwo\n");
		EXPECT_FALSE(device->files.Write("../escaped.txt", "x"));
		EXPECT_FALSE(device->files.Read("/etc/passwd"));
		// Somebody who shares the folder has put a link where the next file will be written.
		std::filesystem::create_symlink("log.txt", folder / "game.json.new");
		EXPECT_TRUE(device->files.Write("game.json", "{}"));
		// Had the write followed the link, its text would have landed in the log.
		EXPECT_EQ(device->files.Read("log.txt"), "one\ntwo\n");
		EXPECT_EQ(device->files.Read("game.json"), "{}");
		EXPECT_TRUE(device->links->Open("https://example.org/privacy"));
		EXPECT_FALSE(device->links->Open("file:///etc/passwd"));
	}
	std::filesystem::remove_all(folder);
}
