#include "map/end/EndShow.h"

#include "app/sound/MusicFactory.h"
#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/motion/ClipPlayer.h"
#include "pieces/AddParticle.h"
#include "pieces/Effects.h"

static const auto starShowAnimatorDescription = Describe<StarShowAnimator>("StarShowAnimator")
                                                    .Field("Index", &StarShowAnimator::Index)
                                                    .Field("CurAni", &StarShowAnimator::CurAni)
                                                    .Operation("playVoide", &StarShowAnimator::playVoide)
                                                    .Operation("PlayNextAni", &StarShowAnimator::PlayNextAni)
                                                    .Operation("Shake", &StarShowAnimator::Shake);
static const auto levelEndWindowAniDescription =
    Describe<LevelEndWindowAni>("LevelEndWindowAni")
        .Field("GoldPic", &LevelEndWindowAni::GoldPic)
        .Operation("PlayStarAniEnd", &LevelEndWindowAni::PlayStarAniEnd)
        .Operation("PlayStarGoldGetMusic", &LevelEndWindowAni::PlayStarGoldGetMusic);

void StarShowAnimator::playVoide()
{
	MusicFactory::Current()->PlayStarSound(Index);
	if (auto* sparks = Get<AddParticle>())
		sparks->AddParticleObj();
}

void StarShowAnimator::PlayNextAni(const std::string& state)
{
	CurAni->Play(state);
}

void StarShowAnimator::Shake()
{
	if (MainGamePlay::current)
		Effects::Shake();
}

void LevelEndWindowAni::PlayStarAniEnd()
{
	for (std::size_t i = 0; i < GoldPic.size(); i++)
		GoldPic[i]->SetActive(i == showNum);
	showNum = (showNum + 1) % GoldPic.size();
}

void LevelEndWindowAni::PlayStarGoldGetMusic()
{
	MusicFactory::Current()->CoinAddAudio();
}
