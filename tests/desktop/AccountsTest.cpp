// Two games of one player meet, and the process dies in any frame of that. Her best game is there all the same.

#include "data/settings/Keys.h"
#include "Phone.h"

#include <csignal>
#include <sys/wait.h>

namespace {

namespace fs = std::filesystem;
using Game = std::pair<int, int>; // level and coins

constexpr int Frames = 14;

void SignOut(Phone& phone)
{
	phone.Tap("SignedInBtn");
	phone.Tap("OutBtn");
}

struct Meeting
{
	const char* what;
	Game reached; // after she has signed out
	std::function<void(Phone&)> begin;
	Game best;
};

void PrintTo(const Meeting& meeting, std::ostream* out)
{
	*out << meeting.what;
}

class Killed : public testing::TestWithParam<Meeting>
{
protected:
	Killed()
	{
		Phone phone(folder / "left/home");
		Phone::Reach(14, 321);
		phone.device->preferences.SetInt(Keys::privacy_policy, 1);
		phone.Start();
		phone.SignIn("Ann");
		phone.Tap("FbLogin(Clone)/OkBtn");
		SignOut(phone);
		Phone::Reach(GetParam().reached.first, GetParam().reached.second);
	}
	~Killed() override { fs::remove_all(folder); }

	static void DieIn(int frame, const fs::path& home)
	{
		const pid_t child = fork();
		if (child == 0) {
			Phone phone(home);
			phone.Start();
			GetParam().begin(phone);
			phone.Frames(frame);
			raise(SIGKILL);
		}
		int status = 0;
		waitpid(child, &status, 0);
		ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL);
	}

	const fs::path folder = fs::temp_directory_path() / ("killed-" + std::to_string(getpid()));
};

TEST_P(Killed, NoGameIsGone)
{
	for (int frame = 0; frame < Frames; frame++) {
		SCOPED_TRACE(frame);
		const fs::path left = folder / std::to_string(frame);
		fs::copy(folder / "left", left, fs::copy_options::recursive);
		DieIn(frame, left / "home");

		Phone phone(left / "home");
		// A new game would begin in its first level.
		Phone::Data().SaveFirstLoading(1);
		phone.Start();
		// The question that was open comes again.
		if (Phone::Shows("GameChoice(Clone)"))
			phone.Do("key back\nwait 30");
		if (Phone::Shows("SignedInBtn") && Phone::Words("SignedInBtn/Label") != "Ann")
			SignOut(phone);
		if (Phone::Shows("SignInBtn"))
			phone.SignIn("Ann");
		EXPECT_EQ(Game(Phone::Data().openedLevel, Phone::Data().playerCoin), GetParam().best);
		phone.Frames(5);
		const std::string copy = phone.device.cloud.At("messages/ann/opened_level");
		EXPECT_THAT(copy, testing::HasSubstr(std::to_string(GetParam().best.first)));
	}
}

const Meeting Meetings[] = {
    {"another name was typed", {60, 2500},
        [](Phone& phone) {
	        phone.SignIn("Anna");
	        phone.Do("tap GameChoice(Clone)/Theirs/PlayBtn");
        },
        {60, 2500}},
    {"the copy is older", {14, 2500}, [](Phone& phone) { phone.AskFor("Ann"); }, {14, 2500}},
    {"she has come further elsewhere", {14, 321},
        [](Phone& phone) {
	        phone.SignIn("Ann");
	        phone.device.cloud.Write("messages/ann", R"({"file_version":4,"opened_level":80,"player_coin":22})");
	        phone.device->calendar.Advance(3600);
	        Phone::Data().SavePlayerCoin(9);
        },
        {80, 22}},
};
INSTANTIATE_TEST_SUITE_P(InEveryFrame, Killed, testing::ValuesIn(Meetings));

} // namespace
