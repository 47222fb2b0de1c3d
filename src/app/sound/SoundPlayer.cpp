#include "app/sound/MusicFactory.h"
#include "engine/core/Describe.h"

namespace {

// Lets a clip make a sound at its moment: "SoundPlayer.Play(GiftGet)".
class SoundPlayer : public Component
{
public:
	void Play(const std::string& sound) { MusicFactory::Current()->Play(sound); }
};

const auto soundPlayerDescription = Describe<SoundPlayer>("SoundPlayer").Operation("Play", &SoundPlayer::Play);

} // namespace
