#include "engine/core/World.h"
#include "engine/sound/Audio.h"
#include "engine/sound/AudioSource.h"

#include <csignal>
#include <fcntl.h>
#include <gmock/gmock.h>
#include <SDL.h>
#include <sys/stat.h>
#include <unistd.h>

TEST(SoundTest, SilenceTakesAsLongAsTheSound)
{
	World world;
	const auto wait = [&world] {
		for (int i = 0; i < 200; i++)
			world.Frame();
	};
	std::vector<std::string> heard;
	Audio::Listen([&heard](const std::string& name, float volume) {
		heard.push_back(name + " " + std::to_string(static_cast<int>(volume * 100)));
	});
	auto* source = Object::Make("Source")->Add<AudioSource>();
	source->Play(); // nothing to play
	EXPECT_FALSE(source->IsPlaying());
	source->clip = Sound("ButtonClick");
	source->Play();
	EXPECT_TRUE(source->IsPlaying());
	Audio::Pause(true);
	wait();
	EXPECT_TRUE(source->IsPlaying());
	Audio::Pause(false);
	wait();
	EXPECT_FALSE(source->IsPlaying());
	Audio::SetMasterVolume(0.5f);
	Audio::PlayOnce(source->clip, 0.5f);
	source->ignoresMasterVolume = source->loop = true;
	source->Play();
	wait();
	EXPECT_TRUE(source->IsPlaying());
	source->object->SetActive(false);
	EXPECT_FALSE(source->IsPlaying());
	Audio::SetMasterVolume(1);
	Audio::Listen(nullptr);
	EXPECT_THAT(heard, testing::ElementsAre("ButtonClick 100", "ButtonClick 25", "ButtonClick 100"));
}

// The device is a pipe: it hangs until somebody listens at its other end, and has gone when nobody does any more.
TEST(SoundTest, TheDeviceMayHangAndGoAndComeBack)
{
	const std::string pipe = testing::TempDir() + "sound-" + std::to_string(getpid());
	ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
	setenv("SDL_AUDIODRIVER", "disk", 1);
	for (const char* name : {"SDL_DISKAUDIOFILE", "SDL_AUDIO_DISK_OUTPUT_FILE"}) // in SDL 2 and SDL 3
		setenv(name, pipe.c_str(), 1);
	std::signal(SIGPIPE, SIG_IGN);

	World world;
	auto* music = Object::Make("Music")->Add<AudioSource>();
	music->clip = Sound("MusicMap");
	music->loop = true;
	Audio::Enable(true);
	music->Play();
	const auto isHeard = [&] {
		const int ear = open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
		for (char unheard[4096]; read(ear, unheard, sizeof unheard) > 0;) // what the last listener has left
			;
		bool heard = false;
		// Neither opening nor reading waits for a writer, so this takes ten seconds if nothing comes.
		for (int part = 0; part < 10'000 && !heard; part++) {
			usleep(1000);
			world.Frame();
			char sound[4096] = {};
			heard = read(ear, sound, sizeof sound) > 0 && std::ranges::any_of(sound, std::identity());
		}
		close(ear);
		usleep(200'000); // in which it notices
		return heard;
	};
	EXPECT_TRUE(isHeard());
	// SDL 3, which calls itself 2.32.50 and more, doesn't tell whose device has gone.
	SDL_version sdl{};
	SDL_GetVersion(&sdl);
	const bool tells = SDL_VERSIONNUM(sdl.major, sdl.minor, sdl.patch) < SDL_VERSIONNUM(2, 32, 50);
	EXPECT_TRUE(!tells || isHeard()) << "the same again";
	Audio::Enable(false);
	unlink(pipe.c_str());
}
