#include "engine/core/World.h"
#include "engine/sound/Audio.h"
#include "engine/sound/AudioSource.h"

#include <gmock/gmock.h>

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
