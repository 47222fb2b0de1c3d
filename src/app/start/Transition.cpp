/*
 * LoadLevel finds or makes the one Transition object and runs RunFade on it, which takes all steps
 * in order: music, loading picture, advertising, the new scene, the fade out. The object hangs
 * under a canvas that is kept across scenes, so the routine lives on through the LoadScene in its
 * midst. The loading picture is made once under the same canvas and afterwards only shown and
 * hidden.
 */
#include "app/start/Transition.h"

#include "app/sound/BgMusicController.h"
#include "app/sound/MusicFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/Paths.h"
#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Canvas.h"
#include "engine/motion/Tween.h"

static const auto transitionDescription = Describe<Transition>("Transition");
static const auto sceneJumpControllerDescription =
    Describe<SceneJumpController>("SceneJumpController").Field("Scene", &SceneJumpController::scene);
static const auto loadLoadingBgControllerDescription = Describe<LoadLoadingBgController>("LoadLoadingBgController")
                                                           .Field("LoadingBg", &LoadLoadingBgController::LoadingBg)
                                                           .Field("LoadingIcon", &LoadLoadingBgController::LoadingIcon);

static constexpr float FadeInTime = 0.3f;
static constexpr float FadeOutTime = 0.2f;
static constexpr float AdsStart = 0.5f;
static constexpr int PictureCount = 10;
// A map that never says that it is ready is shown all the same.
static constexpr float LongestMapWait = 0.5f;

void Transition::LoadLevel(const std::string& scene, bool lacksLife)
{
	Object* transition = Object::Find("Transition");
	if (!transition) {
		Object* ground = Object::Make("TransitionCanvas");
		ground->KeepAcrossScenes();
		ground->Add<Canvas>()->layer = "Overlay";
		transition = Object::Make("Transition", ground);
		transition->Add<Transition>();
	}
	auto* change = transition->Get<Transition>();
	change->Run(change->RunFade(scene, lacksLife));
}

bool Transition::StartAds()
{
	const DataBase& data = *DataBase::Instance();
	// Reaching the level is enough: were AdmobInitLevel 5, a player with openedLevel 4 would be
	// turned away and one with 5 let through.
	if (data.AdmobIsInit || data.openedLevel < data.AdmobInitLevel)
		return false;
	Template(Paths::GetAdsFactory).Make()->KeepAcrossScenes();
	return true;
}

Routine Transition::RunFade(std::string scene, bool lacksLife)
{
	MusicFactory::Current()->FadeTune();
	if (auto* music = BgMusicController::Current())
		music->MakeWayFor(scene);
	if (scene != "Splash") {
		ShowLoading();
		// As long as the fade itself, so the old scene is fully covered before it goes.
		co_await Seconds(FadeInTime);
	}
	if (StartAds())
		co_await Seconds(AdsStart);
	// Asked only now, right before the scene changes, so a Hold made during the fade still counts.
	co_await Until([] { return holds == 0; });
	World::Current().LoadScene(scene);
	co_await EndOfFrame();
	if (scene == "LevelMap")
		co_await WaitLoadingMapOk();
	co_await HideLoading();
	if (lacksLife) {
		// The map's windows open only once the loading screen has gone.
		co_await Until([] { return !DataBase::WaitLoading(); });
		LivesWanted.Announce();
	}
}

Routine Transition::WaitLoadingMapOk()
{
	// Cleared first, so that only a report from the new map ends the wait. It is set again below,
	// and a map that ran out of time counts as ready too.
	DataBase::Instance()->LoadingMapOk = false;
	// Adds one fixed step a frame, not the time that has really passed, so the limit is a number
	// of frames: with a step of 0.125 it would be five.
	for (float waited = 0; !DataBase::Instance()->LoadingMapOk && waited <= LongestMapWait; waited += Time::FixedStep)
		co_await NextFrame();
	DataBase::Instance()->LoadingMapOk = true;
}

void Transition::ShowLoading()
{
	if (loadingImage)
		loadingImage->object->SetActive(true);
	else
		loadingImage = Template(Paths::LoadingImage).Make<LoadLoadingBgController>({}, object->Parent());
	loadingImage->InFade();
	loadingImage->ShowPicture(Random::Whole(0, PictureCount));
}

Routine Transition::HideLoading()
{
	// A scene's first picture takes a moment, over which the fade would jump.
	co_await NextFrame();
	co_await NextFrame();
	if (loadingImage)
		loadingImage->OutFade();
}

void LoadLoadingBgController::Awake()
{
	DataBase::LoadingScreen = object;
}

void LoadLoadingBgController::InFade()
{
	// An OutFade still under way would pull against this one and, at its end, hide the screen that
	// has just come up.
	Tween::StopAll(LoadingBg);
	auto* group = LoadingBg->Get<CanvasGroup>();
	group->alpha = 0;
	Tween(group).FadeTo(1, FadeInTime);
}

void LoadLoadingBgController::OutFade()
{
	// Unlike InFade this sets no alpha to start from, so a screen that is only half faded in goes
	// out from there without a jump.
	Tween::StopAll(LoadingBg);
	Tween(LoadingBg->Get<CanvasGroup>()).FadeTo(0, FadeOutTime).Then([this] { object->SetActive(false); });
}

void LoadLoadingBgController::ShowPicture(int number)
{
	// The screen is used again for each change, so the last picture must go or they would pile up.
	LoadingIcon->DestroyChildren();
	Template(Paths::LoadingIcon + std::to_string(number)).Make(LoadingIcon);
}
