/*
 * Offers operations by name: sounds, sparks, a shake, the start of another clip and the next
 * picture of the prize. Order and timing are left to the caller, as each operation does its part
 * at once and waits for nothing. Only the heap of coins remembers something between calls, namely
 * which picture is due.
 */
#include "app/sound/MusicFactory.h"
#include "engine/core/Describe.h"
#include "engine/motion/ClipPlayer.h"
#include "pieces/AddParticle.h"
#include "pieces/Effects.h"

#include <array>

namespace {

// What the clips of a won level's window call on their way.

// On each of its stars.
class StarShowAnimator : public Component
{
public:
	int Index = 0; // each star sounds higher than the one before
	Ref<ClipPlayer> CurAni;

	void playVoide();
	void PlayNextAni(const std::string& state);
	void Shake();
};

// On its prize, a heap of coins that grows.
class LevelEndWindowAni : public Component
{
public:
	std::array<Ref<Object>, 3> GoldPic;

	void PlayStarAniEnd();
	void PlayStarGoldGetMusic();

private:
	std::size_t showNum = 0;
};

const auto starShowAnimatorDescription = Describe<StarShowAnimator>("StarShowAnimator")
                                             .Field("Index", &StarShowAnimator::Index)
                                             .Field("CurAni", &StarShowAnimator::CurAni)
                                             .Operation("playVoide", &StarShowAnimator::playVoide)
                                             .Operation("PlayNextAni", &StarShowAnimator::PlayNextAni)
                                             .Operation("Shake", &StarShowAnimator::Shake);
const auto levelEndWindowAniDescription =
    Describe<LevelEndWindowAni>("LevelEndWindowAni")
        .Field("GoldPic", &LevelEndWindowAni::GoldPic)
        .Operation("PlayStarAniEnd", &LevelEndWindowAni::PlayStarAniEnd)
        .Operation("PlayStarGoldGetMusic", &LevelEndWindowAni::PlayStarGoldGetMusic);

} // namespace

void StarShowAnimator::playVoide()
{
	MusicFactory::Current()->PlayStarSound(Index);
	// Sparks are optional: a star without AddParticle only sounds.
	if (auto* sparks = Get<AddParticle>())
		sparks->AddParticleObj();
}

void StarShowAnimator::PlayNextAni(const std::string& state)
{
	CurAni->Play(state);
}

void StarShowAnimator::Shake()
{
	Effects::Shake();
}

void LevelEndWindowAni::PlayStarAniEnd()
{
	// Exactly one picture is on after each call. The calls show 0, 1, 2 and then 0 again, as
	// showNum wraps at the size of GoldPic; the first call shows picture 0, whatever was on
	// before.
	for (std::size_t i = 0; i < GoldPic.size(); i++)
		GoldPic[i]->SetActive(i == showNum);
	showNum = (showNum + 1) % GoldPic.size();
}

void LevelEndWindowAni::PlayStarGoldGetMusic()
{
	MusicFactory::Current()->CoinAddAudio();
}
