/*
 * Checks that an award is paid exactly once, even if the game ends midway or its button is pressed
 * twice. One undisturbed run notes the stored files whenever they change, and new games then start
 * from each of these states. ExpectPaidOnce compares what the player owns with the stock before
 * the claim plus the award, while AfterEveryWrite leaves the check to its caller.
 */
#include "economy/PaidOnce.h"

#include "engine/core/Random.h"
#include "engine/ui/Button.h"

#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

namespace {

namespace fs = std::filesystem;

// What the end of the process would leave: files by name.
using Disk = std::map<std::string, std::string>;

// The path depends only on the process, so two folders alive at once would share their files. Each
// has to be gone before the next is made.
struct Folder
{
	explicit Folder(const Disk& disk)
	{
		fs::create_directories(path);
		for (const auto& [name, bytes] : disk)
			std::ofstream(path / name, std::ios::binary) << bytes;
	}
	~Folder() { fs::remove_all(path); }

	// Adds the disk as it is now, unless that is the last one already.
	void Note(std::vector<Disk>& disks) const
	{
		Disk disk;
		for (const fs::directory_entry& file : fs::directory_iterator(path)) {
			// The store's shared memory is made anew.
			if (!file.is_regular_file() || file.path().string().ends_with("-shm"))
				continue;
			std::string& bytes = disk[file.path().filename()];
			bytes.resize(file.file_size());
			std::ifstream(file.path(), std::ios::binary).read(bytes.data(), std::streamsize(bytes.size()));
		}
		// Only neighbours are compared: a state that returns after a different one is noted again.
		if (disks.empty() || disks.back() != disk)
			disks.push_back(std::move(disk));
	}

	const fs::path path = fs::temp_directory_path() / ("paid-once-" + std::to_string(getpid()));
};

// One start of the game from a disk, up to the claim's button.
struct Run
{
	Run(const Claim& claim, const Disk& disk) : folder(disk), game(folder.path)
	{
		game.device->calendar.Set(claim.date);
		game.OpenMap();
		if (claim.start)
			claim.start(game);
		game.Seconds(0.5f);
		// Taps all but the last name of the way and stops early where one is not shown. The way
		// needs at least one name.
		for (std::size_t i = 0; i + 1 < claim.way.size() && Phone::Shows(claim.way[i]); i++)
			game.Tap(claim.way[i]);
		if (const Object* last = Object::Find(claim.way.back()))
			button = last->GetInParents<Button>();
		// Seeded again because the way here may have used up random numbers; the claim itself then
		// starts from the same seed in each run.
		Random::Seed(3);
	}

	// Declared before the game, so that the game is destroyed first and its files are removed
	// after it.
	Folder folder;
	UsedPhone game;
	Ref<Button> button; // none if it is not offered
};

Disk Prepare(const Claim& claim)
{
	const Folder folder({});
	UsedPhone game(folder.path);
	game.device->calendar.Set(claim.date);
	if (claim.prepare)
		claim.prepare(game);
	game.Frames(1);
	std::vector<Disk> disks;
	folder.Note(disks);
	return disks.front();
}

} // namespace

void ExpectPaidOnce(const Claim& claim)
{
	const Disk fresh = Prepare(claim);
	const std::string tap = "tap \"" + claim.way.back() + "\"";
	std::vector<Disk> disks;
	Stock before, paid;
	{
		Run run(claim, fresh);
		ASSERT_TRUE(run.button) << claim.way.back() << " is not offered";
		before = run.game.Owned();
		paid = before + ReadAward(claim.award);
		run.game.world.At(World::Phase::Input, [&] { run.folder.Note(disks); });
		run.game.Do(tap);
		run.game.Seconds(claim.seconds);
		run.game.Collect();
		// The later parts measure against paid, so they make no sense if the plain run misses it.
		ASSERT_EQ(run.game.Owned(), paid) << "undisturbed";
	}

	for (std::size_t i = 0; i < disks.size(); i++) {
		SCOPED_TRACE("ended after write " + std::to_string(i) + " of " + std::to_string(disks.size() - 1));
		if (!claim.isRemembered) {
			const Folder folder(disks[i]);
			const Stock stored = UsedPhone(folder.path).Owned();
			// Either all or nothing may be stored, and after the last write it must be all.
			EXPECT_TRUE(stored == paid || (stored == before && i + 1 < disks.size()));
			continue;
		}
		Run run(claim, disks[i]);
		if (run.game.Owned() != paid) {
			EXPECT_EQ(run.game.Owned(), before) << "half of it was stored";
		}
		// If the button is still offered it is pressed again, even when the award is already
		// there, so a second payment would show below.
		if (run.button) {
			run.game.Do(tap);
			run.game.Seconds(claim.seconds);
		}
		run.game.Collect();
		EXPECT_EQ(run.game.Owned(), paid);
	}

	// The second press comes from at once up to three quarters of a second later.
	for (const int frames : {0, 4, 15, 45}) {
		SCOPED_TRACE("tapped again after " + std::to_string(frames) + " frames");
		Run run(claim, fresh);
		ASSERT_TRUE(run.button);
		run.button->Click();
		run.game.Frames(frames);
		// No finger would reach it through a window that lies above it by now. This does.
		if (run.button && run.button->IsShown())
			run.button->Click();
		run.game.Seconds(claim.seconds);
		run.game.Collect();
		EXPECT_EQ(run.game.Owned(), paid);
	}
}

void AfterEveryWrite(const Step& prepare, const Step& play, const Step& check)
{
	std::vector<Disk> disks;
	{
		const Folder folder({});
		UsedPhone game(folder.path);
		prepare(game);
		game.Frames(1);
		// Looks once a frame, so several writes within one frame count as a single state. Hooked
		// in after prepare, whose own writes are thus not played through one by one.
		game.world.At(World::Phase::Input, [&] { folder.Note(disks); });
		play(game);
	}
	for (std::size_t i = 0; i < disks.size(); i++) {
		SCOPED_TRACE("ended after write " + std::to_string(i) + " of " + std::to_string(disks.size() - 1));
		const Folder folder(disks[i]);
		UsedPhone game(folder.path);
		check(game);
	}
}
