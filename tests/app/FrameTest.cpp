// Windows, the change of scenes, sounds and the start of the game: what every screen stands on.

#include "app/dialogs/Dialogs.h"
#include "app/settings/SettingSwitch.h"
#include "app/sound/BgMusicController.h"
#include "app/sound/MusicFactory.h"
#include "app/start/Transition.h"
#include "app/windows/BackKey.h"
#include "app/windows/FixedSizes.h"
#include "app/windows/NotificationCenter.h"
#include "app/windows/WindowController.h"
#include "app/windows/WindowObject.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "data/settings/Choices.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/draw/Allowance.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Layout.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/sound/Audio.h"
#include "engine/ui/Input.h"
#include "hud/LoadBgController.h"
#include "Phone.h"

#include <thread>

using testing::ElementsAre;

namespace {

// Device and world are apart, so that Restart can replace the world while all that was stored on
// the device stays. The world is declared after the device and so goes before it. What is heard
// are sounds with a volume above zero; a silent one does not count.
struct FrameTest : testing::Test
{
	TestDevice device;
	std::unique_ptr<World> world = std::make_unique<World>();
	std::vector<std::string> heard;

	FrameTest()
	{
		LevelFactory::CurrentLevel = 1;
		Audio::Listen([this](const std::string& name, float volume) {
			if (volume > 0)
				heard.push_back(name);
		});
	}
	// The listener points into this fixture, or into the locals of a test that has set its own.
	// Left in place, it would be called after they are gone.
	~FrameTest() override { Audio::Listen(nullptr); }
	void Play(float seconds)
	{
		// Counts down in sixtieths, and a rest still costs a whole frame: 0.03 seconds are two
		// frames.
		for (; seconds > 0; seconds -= 1.0f / 60)
			world->Frame();
	}
	// The program ends and is started again.
	void Restart()
	{
		// The old world has to be gone before the next one is made. A plain assignment would build
		// the new one while the old still lives.
		world.reset();
		world = std::make_unique<World>();
	}
	void StartGame()
	{
		world->LoadScene("Splash");
		world->Frame();
	}
	// False if that never happens.
	template <class Test>
	bool Until(Test test)
	{
		// Waits 600 frames at most, ten seconds of play. The test is asked before a frame is run,
		// so what holds already costs none.
		for (int frame = 0; frame < 600 && !test(); frame++)
			world->Frame();
		return test();
	}
};

// Stands for the map when it is asked for lives.
struct Asked : Component
{
	int times = 0;
	bool duringLoading = false;
	void Awake() override
	{
		// Whether the loading is still on has to be noted within the call; afterwards nobody could
		// tell.
		LivesWanted.Listen(this, [this] {
			times++;
			duringLoading = DataBase::WaitLoading();
		});
	}
};
const auto asked = Describe<Asked>("Asked");

// Looks only at the direct children of the roots, where windows and loading screens lie. It tells
// one from two of the same name, which Object::Find does not.
int CountOf(std::string_view name)
{
	int count = 0;
	for (const Object* canvas : World::Current().Roots())
		for (const Object* child : canvas->Children())
			count += child->Name() == name;
	return count;
}

TEST_F(FrameTest, EveryWindowHasItsOwnGroundAndBothGo)
{
	Object* canvas = Object::Make("Canvas");
	WindowController* first = WindowController::Open("UI/Out/QuiteGame", "Canvas");
	WindowController* second = WindowController::Open("UI/LogIn/ErrorWin", "Canvas");
	ASSERT_TRUE(first && second);
	// Each ground lies right beneath its window, so it takes the touches that miss that one.
	const std::vector<Object*> order{first->m_background, first->object, second->m_background, second->object};
	EXPECT_EQ(canvas->Children(), order);
	EXPECT_TRUE(WindowController::IsOpen("QuiteGame"));
	Play(0.5f);
	first->Close();
	// Closing twice must do no more than closing once: the second window and its ground are still
	// there afterwards.
	first->Close();
	Play(0.6f);
	EXPECT_FALSE(WindowController::IsOpen("QuiteGame"));
	EXPECT_EQ(canvas->Children().size(), 2u);
	// A hidden window can still be closed, and takes its ground along.
	second->Hide();
	second->Close();
	Play(0.6f);
	EXPECT_TRUE(canvas->Children().empty());
}

TEST_F(FrameTest, TheScreenStaysDarkFromOneWindowToTheNext)
{
	Object::Make("MainCamera")->Add<Camera>()->background = {1, 1, 1, 1};
	Object::Make("Canvas")->Add<Canvas>();
	Object::Make("CanvasH")->Add<Canvas>()->order = 100;
	// The corner lies outside the windows, so it shows the white of the camera with nothing but a
	// ground over it.
	const auto corner = [] { return SceneView::Take().At(0, 0); };
	Ref<WindowController> window = WindowController::Open("UI/Out/QuiteGame", "Canvas");
	Play(0.5f);
	const Color dark = corner();
	EXPECT_LT(dark.r, 0.5f);
	// The first window lies on Canvas, so the three rounds go up to the higher canvas, down again,
	// and then from one window to the next on the same canvas.
	for (const char* canvas : {"CanvasH", "Canvas", "Canvas"}) {
		window->Close();
		window = WindowController::Open("UI/LogIn/ErrorWin", canvas);
		// The corner is looked at before the frame runs. Frame 0 is therefore the moment right
		// after the change, when a gap between the two grounds would show first.
		for (int frame = 0; frame < 30; frame++, world->Frame())
			ASSERT_EQ(corner(), dark) << "frame " << frame << " on " << canvas;
	}
}

TEST_F(FrameTest, OnlyTheUpperWindowIsSeenAndGetsTheBackKey)
{
	Object::Make("Canvas")->Add<Canvas>();
	Object::Make("CanvasH")->Add<Canvas>()->order = 100;
	int unanswered = 0;
	Object::Make("screen")->Add<BackKey>()->WithoutWindow.Listen([&](const Argument&) { unanswered++; });
	// The later one lies on the lower canvas.
	const Ref<WindowController> upper = WindowController::Open("UI/Out/QuiteGame", "CanvasH");
	const Ref<WindowController> lower = WindowController::Open("UI/LogIn/ErrorWin", "Canvas");
	const auto back = [this] {
		Input::Back();
		Play(0.6f);
	};
	// A window that ignores the key still keeps it from the one below: both are there afterwards,
	// and the press is not counted as unanswered.
	upper->IgnoresBack = true;
	back();
	ASSERT_TRUE(upper && lower);
	// The order of the canvases decides, not that of opening: the later window is unseen because
	// its canvas lies below the one with order 100.
	EXPECT_EQ(lower->Get<CanvasGroup>()->alpha, 0);
	upper->IgnoresBack = false;
	back();
	ASSERT_TRUE(!upper && lower);
	EXPECT_EQ(lower->Get<CanvasGroup>()->alpha, 1);
	back();
	EXPECT_FALSE(lower);
	EXPECT_EQ(unanswered, 0);
	back();
	EXPECT_EQ(unanswered, 1);
}

TEST_F(FrameTest, AWindowHearsNoFingerUntilItStandsAndNoPressThatBeganBefore)
{
	Object::Make("Canvas")->Add<Canvas>();
	Object::Make("screen")->Add<BackKey>();
	const Ref<WindowController> window = WindowController::Open("UI/Out/QuiteGame", "Canvas");
	const auto press = [] { Input::Press(Input::ToPixel(The("StayBtn").WorldPosition().Flat())); };
	const auto release = [] { Input::Release(Input::First().position); };
	// Eight rounds of two frames are 16, about 0.27 seconds, in which neither the button nor the
	// back key may close the window. The two frames after them make it 0.3 seconds, and by then it
	// must stand.
	for (int tap = 0; tap < 8; tap++) {
		press();
		Input::Back();
		world->Frame();
		release();
		world->Frame();
		ASSERT_FALSE(window->IsClosing()) << tap;
	}
	Play(0.03f);
	EXPECT_TRUE(window->Stands()) << "nobody is kept waiting";

	const Ref<WindowController> upper = WindowController::Open("UI/LogIn/ErrorWin", "Canvas");
	Play(0.5f);
	upper->Close();
	// This press falls into the time in which the upper window is still closing. When the finger
	// is lifted the lower one stands again, yet the tap must not count, because it began too
	// early. Only the fresh press further down closes the window.
	press();
	Play(0.5f);
	release();
	world->Frame();
	EXPECT_FALSE(window->IsClosing()) << "the finger was there before the window came back";
	press();
	world->Frame();
	release();
	world->Frame();
	EXPECT_TRUE(window->IsClosing());
}

// Frames that are watched have little time to read pictures and to write words.
TEST_F(FrameTest, AWindowIsSeenOnceItIsWhole)
{
	Painter painter(540, 960);
	painter.isLive = true;
	SceneView view;
	// The picture is drawn within the frame, as in a watched game, so that reading and writing
	// compete for the time of that frame.
	world->At(World::Phase::Draw, [&] {
		view.Draw(painter);
		painter.Finish();
	});
	Object::Make("Canvas")->Add<Canvas>();
	// Another test may have read its pictures. After a second unseen, they can be let go.
	Play(1.1f);
	Sprite::ReleaseUnused();
	const WindowController* window = WindowController::Open("UI/LevelMap/Setting/System", "Canvas");
	int unseen = 0;
	for (; !window->Stands(); world->Frame()) {
		// Pictures that are read beside the game have as long as in a real one.
		std::this_thread::sleep_for(std::chrono::milliseconds(16));
		// As long as pictures or words are missing the window has to stay invisible. From the
		// first frame in which it can be seen, nothing may wait any more.
		if (window->Get<CanvasGroup>()->alpha < 0.01f)
			unseen++;
		else
			ASSERT_FALSE(Allowance::SomethingWaits()) << Time::Frame();
	}
	// Had everything been ready at once, the loop would have proved nothing. Some unseen frames
	// show that there was something to wait for.
	EXPECT_GT(unseen, 3);
	Allowance::Renew(false);
}

TEST_F(FrameTest, ErrorsGatherInOneWindowUntilItCloses)
{
	Object::Make("Canvas")->Add<Canvas>();
	const auto words = [] { return WindowController::Topmost()->Get<ErrorController>()->errorText->text; };
	ErrorShow("one", false);
	ErrorShow("two", false);
	EXPECT_THAT(words(), testing::EndsWith(" one two"));
	WindowController::Topmost()->Close();
	// The window is closing but has not gone yet. This word must open a new one instead of joining
	// the old, or it would vanish with it; the older words do not come along.
	ErrorShow("three", false);
	Play(1);
	ASSERT_EQ(CountOf("ErrorShow(Clone)"), 1) << "it went with the window that was closing";
	EXPECT_THAT(words(), testing::AllOf(testing::EndsWith(" three"), Not(testing::HasSubstr("two"))));
}

TEST_F(FrameTest, AWindowMayFadeInAndOut)
{
	Object* ground = Object::Make("window", Object::Make("Canvas"));
	auto* picture = ground->Add<Image>();
	picture->color.a = 0.8f;
	auto* window = ground->Add<WindowController>();
	window->OpenFadeIn = window->CloseFadeOut = true;
	// Long enough for the window to be there still when its picture is looked at, 1.1 seconds
	// after Close. The fade has ended by then.
	window->CloseTime = 2;
	window->OpenOn("Canvas");
	EXPECT_EQ(picture->color.a, 0);
	Play(1.1f);
	// The fade ends at the 0.8 the picture had before, not at full strength.
	EXPECT_FLOAT_EQ(picture->color.a, 0.8f);
	window->Close();
	Play(1.1f);
	EXPECT_EQ(picture->color.a, 0);
}

TEST_F(FrameTest, AWindowMayGrowFromNothing)
{
	Object* window = Template("UI/Out/QuiteGame").Make(Object::Make("Canvas"));
	window->Get<WindowController>()->ActiveName = "Open";
	window->Get<WindowController>()->OpenOn("Canvas");
	EXPECT_EQ(window->Get<ClipPlayer>()->Latest(), "Open");
	Play(1);
	EXPECT_EQ(window->scale, (Vec2{1, 1}));
	window->Get<WindowController>()->Close();
	EXPECT_EQ(window->Get<ClipPlayer>()->Latest(), "Open") << "it has no way back";
}

TEST_F(FrameTest, BoxesOfAFixedSize)
{
	// The sizes below are in units of the canvas, 720 across. At 540 pixels that is a factor of
	// 4/3, so the 960 pixels of height become 1280.
	Screen::SetSize(540, 960);
	Object* canvas = Object::Make("Canvas");
	canvas->Add<Canvas>();
	const auto box = [](Object* parent, float height = 0) {
		auto* layout = Object::Make("box", parent)->Add<Layout>();
		layout->size.y = height;
		return layout;
	};
	Layout* view = box(canvas);
	Layout* content = box(view->object);
	Layout* square = box(canvas);
	view->object->Add<UIScrollViewport>();
	content->object->Add<UIScrollContent>()->images = {
	    // The heights add up to 1000 + 50 = 1050, and the content is to be 400 longer than that.
	    // Its width is that of the view.
	    box(content->object, 1000)->object, box(content->object, 50)->object};
	canvas->Add<LoadLoadingBgTwoController>()->imagebg = square;
	Play(0.1f);
	EXPECT_EQ(view->Size(), (Vec2{720, 1280}));
	EXPECT_EQ(content->Size(), (Vec2{720, 1450}));
	EXPECT_EQ(square->Size(), (Vec2{720, 720}));
}

TEST_F(FrameTest, ABackgroundIsReadFromAFileIfThatIsAPicture)
{
	// The process number keeps two runs at the same time from using one file. The name has no
	// ending, so the picture must be known by its content.
	const auto file = std::filesystem::temp_directory_path() / ("glimmerway-ground" + std::to_string(getpid()));
	Picture(3, 5, {1, 0, 0, 1}).SavePng(file);
	auto* loader = Object::Make("ground", nullptr, false)->Add<LoadBgController>();
	loader->LoadFromFile(file);
	std::filesystem::remove(file);
	EXPECT_EQ(loader->m_Tex.Size(), (Vec2{3, 5}));
	// The file is gone by now. The loader must end up empty and not go on with the picture it had.
	loader->ReadPNG(file);
	EXPECT_TRUE(loader->m_Tex.IsEmpty());
}

TEST_F(FrameTest, WindowsStayShutWhileTheSceneChanges)
{
	StartGame();
	Transition::LoadLevel("PlayNew");
	auto* holder = Object::Make("holder")->Add<WindowObject>();
	// The holder is used before, during and after the change, so it must not go with the old
	// scene.
	holder->object->KeepAcrossScenes();
	holder->popupPrefab = Template("UI/Out/QuiteGame");
	EXPECT_TRUE(DataBase::WaitLoading());
	EXPECT_FALSE(holder->OpenPopup("Canvas"));
	ASSERT_TRUE(Until([&] { return world->Scene() == "PlayNew"; }));
	EXPECT_FALSE(holder->OpenPopup("Canvas")) << "the loading screen is still fading";
	ASSERT_TRUE(Until([] { return !DataBase::WaitLoading(); }));
	EXPECT_TRUE(holder->OpenPopup("Canvas"));
	EXPECT_TRUE(holder->popup);

	// The next change has another picture on the same screen.
	Transition::LoadLevel("Splash");
	EXPECT_FALSE(DataBase::WaitLoading()) << "the start scene has a bar of its own";
	ASSERT_TRUE(Until([&] { return world->Scene() == "Splash"; }));
	Transition::LoadLevel("PlayNew");
	world->Frame();
	// The screen is neither doubled nor does it pile up pictures: the one from the earlier change
	// has made room for the new one.
	EXPECT_EQ(CountOf("LoadingChangeBg(Clone)"), 1);
	EXPECT_EQ(The("LoadingChangeBg(Clone)/Ground/Picture").Children().size(), 1u);
}

TEST_F(FrameTest, AWishForLivesWaitsUntilTheMapIsSeen)
{
	Object* map = Object::Make("Listener");
	map->KeepAcrossScenes();
	auto* wish = map->Add<Asked>();
	DataBase::Instance()->SaveFirstLoading(1);
	// The second argument asks for lives on arrival. The wish is still held back when the map's
	// scene is there, since the loading screen covers it, and is then told exactly once.
	Transition::LoadLevel("LevelMap", true);
	ASSERT_TRUE(Until([&] { return world->Scene() == "LevelMap"; }));
	EXPECT_EQ(wish->times, 0);
	Play(2);
	EXPECT_EQ(wish->times, 1);
	EXPECT_FALSE(wish->duringLoading) << "its window would have stayed shut";
}

TEST_F(FrameTest, ScenesLeaveNothingBehind)
{
	DataBase::Instance()->SaveFirstLoading(1);
	StartGame();
	Play(1);
	std::size_t objects = 0;
	for (int round = 0; round < 4; round++) {
		for (const char* scene : {"PlayNew", "Splash"}) {
			Transition::LoadLevel(scene);
			Play(2);
			ASSERT_EQ(world->Scene(), scene);
		}
		// Counted after the first round, because what is made once and stays is no leak. The three
		// rounds after it may add nothing.
		if (round == 0)
			objects = world->ObjectCount();
	}
	EXPECT_EQ(world->ObjectCount(), objects);
}

TEST_F(FrameTest, SoundsShareTheirVoicesAndObeyTheSwitch)
{
	BaseConfig::Instance();
	MusicFactory& service = *MusicFactory::Current();
	// HitFire, CreateGold, LeafDestroy and PuzzleTurn take the four voices; the second HitFire
	// uses the one its kind has already. CreateSilver would be a fifth kind and is not heard,
	// while Eat does without a shared voice.
	for (const char* sound : {"HitFire", "CreateGold", "LeafDestroy", "HitFire", "PuzzleTurn", "CreateSilver", "Eat"})
		service.Play(sound);
	EXPECT_THAT(heard, ElementsAre("HitFire", "CreateGold", "LeafDestroy", "HitFire", "PuzzleTurn", "Eat"))
	    << "the fifth kind finds no free voice, and single sounds need none";
	// Now the first voice is free, but CreateGold has one of its own. If it took the free one, two
	// voices would hold its clip.
	service.audioSources[0]->Stop();
	service.Play("CreateGold");
	EXPECT_EQ(std::ranges::count(service.audioSources, Sound("CreateGold"), &AudioSource::clip), 1)
	    << "it begins anew, though another voice is free";

	heard.clear();
	auto* control = Object::Make("switch")->Add<SoundSetController>();
	control->Toggle();
	// Three ways to a sound: a shared voice, the click of a button, and one played past the
	// service. The switch has to silence them all.
	service.Play("HitFire");
	service.ButtonClickAudio();
	Audio::PlayOnce(Sound("Mumble0"));
	EXPECT_THAT(heard, ElementsAre());

	// The new world has only what the device has stored, so silence here means that the switch was
	// saved.
	Restart();
	BaseConfig::Instance();
	MusicFactory::Current()->ButtonClickAudio();
	Audio::PlayOnce(Sound("Mumble0"));
	EXPECT_THAT(heard, ElementsAre()) << "the switch is forgotten";
	control = Object::Make("switch")->Add<SoundSetController>();
	control->Toggle();
	MusicFactory::Current()->ButtonClickAudio();
	EXPECT_THAT(heard, ElementsAre("ButtonClick"));
}

TEST_F(FrameTest, MusicFadesWithItsSceneUnlessTheNextOneHasTheSame)
{
	DataBase::Instance()->SaveFirstLoading(1);
	std::vector<std::string> begun;
	// Here the volume does not matter, because music may begin silently and fade in. What counts
	// is how often a piece is started.
	Audio::Listen([&](const std::string& name, float) {
		if (name.starts_with("Music"))
			begun.push_back(name);
	});
	world->LoadScene("LevelMap");
	Play(3);
	const AudioSource& music = *The("BgMusic").Get<AudioSource>();
	const AudioSource& tune = *MusicFactory::Current()->TuneSound;
	// What is left of both in the last frame of the old scene.
	const auto leaveFor = [&](const char* scene, int level) {
		LevelFactory::CurrentLevel = level;
		MusicFactory::Current()->PlayMusic("LevelWon");
		Transition::LoadLevel(scene);
		std::pair<float, float> left;
		// The volumes are noted before each frame, so the last pair belongs to the old scene. Read
		// after the loop, they could already be those of the new one.
		while (DataBase::WaitLoading() && world->Scene() != scene) {
			left = {music.volume, tune.volume};
			world->Frame();
		}
		EXPECT_FALSE(tune.IsPlaying());
		Play(3);
		return left;
	};
	const auto [map, won] = leaveFor("PlayNew", 5);
	EXPECT_LT(map, 0.1f);
	EXPECT_LT(won, 0.1f);
	EXPECT_NEAR(music.volume, 0.9f, 0.01f);
	EXPECT_THAT(begun, ElementsAre("MusicMap", "MusicPlay1"));

	world->LoadScene("LevelMap");
	Play(3);
	Transition::LoadLevel("Splash");
	Play(1);
	EXPECT_NEAR(music.volume, 0.9f, 0.01f);
	// The third entry comes from the return to the map. The change to the start scene adds none,
	// so the piece runs on instead of beginning anew.
	EXPECT_THAT(begun, ElementsAre("MusicMap", "MusicPlay1", "MusicMap")) << "the start page goes on with the map's";

	auto* control = Object::Make("switch")->Add<MusicSetController>();
	control->object->KeepAcrossScenes();
	control->Toggle();
	// The new scene would fade its music in; with the switch off the volume has to stay at zero
	// all the same.
	leaveFor("PlayNew", 5);
	EXPECT_EQ(music.volume, 0) << "it is switched off";
	control->Toggle();
	EXPECT_EQ(music.volume, 1);
}

TEST_F(FrameTest, SoundsAreAsLoudAsTheServiceIsSet)
{
	BaseConfig::Instance();
	MusicFactory& service = *MusicFactory::Current();
	std::vector<float> volumes;
	Audio::Listen([&](const std::string&, float volume) { volumes.push_back(volume); });
	// The service counts in hundredths and stops at full: 250 gives 1, and 50 gives 0.5. A volume
	// passed with the sound is multiplied by that, so Eat comes at 0.5 * 0.5 = 0.25.
	service.SetMusicVolume(250);
	service.StartGameAudio();
	service.SetMusicVolume(50);
	service.CollectTargetFlyAudio();
	service.PlayCandyDown();
	service.PingJiaClickAudio();
	service.PlaySound("Eat", 0.5f);
	EXPECT_THAT(volumes, ElementsAre(1, 0.5f, 0.5f, 0.5f, 0.25f));
}

TEST_F(FrameTest, TheSpeedSwitchHurriesLevelsOnly)
{
	auto* control = Object::Make("switch")->Add<SpeedSetController>();
	// Switched on outside a level, it changes nothing yet; the scene PlayNew takes the speed over
	// when it begins.
	control->Toggle();
	EXPECT_EQ(Time::Scale(), 1);
	world->LoadScene("PlayNew");
	Play(0.2f);
	EXPECT_EQ(Time::Scale(), 1.8f);
	// Another switch turns the same setting off, so the state does not belong to the single
	// control. This time it works at once, within the level.
	Object::Make("switch")->Add<SpeedSetController>()->Toggle();
	EXPECT_EQ(Time::Scale(), 1);
}

TEST(NotificationCenter, OneListenerHearsAWordAndMayLeaveWhileItDoes)
{
	NotificationCenter& center = NotificationCenter::Get();
	std::string heard;
	center.AddEventListener("tide", [&](const Notification& tide) {
		heard += std::any_cast<const char*>(tide.param);
		// The listener removes itself while it runs, so the center must not destroy the function
		// under it. The word sent next finds nobody: neither "none" nor "second" may be heard,
		// which also shows that the second listener was not kept in reserve.
		center.RemoveEventListener("tide");
		center.DispatchEvent("tide", "none");
	});
	center.AddEventListener("tide", [&](const Notification&) { heard += "second"; });
	center.DispatchEvent("tide", "high");
	EXPECT_EQ(heard, "high");
}

TEST_F(FrameTest, ANewcomerGoesStraightIntoTheFirstLevel)
{
	Choices::PrivacyPolicyOK = 1;
	StartGame();
	Play(0.4f);
	EXPECT_FALSE(DataBase::WaitLoading());
	ASSERT_TRUE(Until([&] { return world->Scene() == "PlayNew"; }));
	EXPECT_FALSE(Object::Find("Canvas/Start"));

	// The same device in a new world: the first visit has been stored, so the start scene now
	// stays and shows its panel.
	Restart();
	StartGame();
	ASSERT_TRUE(Until([] { return Object::Find("Canvas/Start"); })) << "the panel for those who come back";
	EXPECT_FALSE(Object::Find("Canvas/Loading"));
	Play(1);
	EXPECT_EQ(world->Scene(), "Splash");
	EXPECT_TRUE(Object::Find("BgMusic"));
}

TEST_F(FrameTest, ConsentIsAskedAtTheFirstStartAndItsFailureOnlyLogged)
{
	auto& consent = dynamic_cast<LocalConsent&>(*device->consent);
	// Two failures lie ready for two visits. One is left at the end, so the second visit to the
	// start screen in the same run does not ask again.
	consent.requests.next = {{Reaction::Failed}, {Reaction::Failed}};
	consent.forms.next = {{Reaction::Done}};
	DataBase::Instance()->SaveFirstLoading(1);
	world->At(World::Phase::Input, [] { Device::Get().Frame(); });
	for (int visit = 0; visit < 2; visit++) {
		StartGame();
		Play(1);
		EXPECT_TRUE(Object::Find("Canvas/Start"));
	}
	EXPECT_THAT(Log::Latest(8), testing::Contains(testing::HasSubstr("Consent: ")));
	EXPECT_EQ(consent.requests.next.size(), 1u);
	EXPECT_EQ(consent.forms.next.size(), 1u) << "no form after a failed request";
}

TEST_F(FrameTest, WhatTheMonitoringSendsIsLogged)
{
	struct Monitored : LocalAnalytics
	{
		int StartMonitoring(std::function<void(std::string)> uploaded) override
		{
			// The upload is reported before the start has returned, so the callback must work from
			// the first moment on.
			uploaded("an upload");
			return 7;
		}
	};
	device->analytics = std::make_unique<Monitored>();
	DataBase::Instance()->SaveFirstLoading(1);
	StartGame();
	Play(0.1f);
	EXPECT_THAT(Log::Latest(20), testing::IsSupersetOf({"an upload", "Performance monitoring starts: 7"}));
}

TEST_F(FrameTest, PlayLeadsToALevelThatExists)
{
	const int last = LevelFactory::LastLevel();
	struct
	{
		int opened;
		bool passed;
		int then;
	} cases[] = {{7, true, 8}, {7, false, 7}, {last, true, last}, {last + 100, false, last}};
	// A passed level leads to the next, 7 to 8, and one that is not passed stays. After the last
	// there is no next, and a stored number 100 beyond it comes back to the last.
	for (const auto& [opened, passed, then] : cases) {
		DataBase& data = *DataBase::Instance();
		data.SaveFirstLoading(1);
		data.SaveOpendedLevel(opened);
		if (passed)
			data.SaveLevelStatistics(opened, 1000, 2);
		StartGame();
		ASSERT_TRUE(Until([] { return Object::Find("Canvas/Start"); }));
		CallOperation(*Object::Find("Canvas"), "OnClickLeve", true);
		EXPECT_EQ(data.openedLevel, then);
		// Without this the statistics of one case would reach the next: level 7, passed in the
		// first, would lead to 8 in the second as well.
		device->preferences.DeleteAll();
		Restart();
	}
}

} // namespace
