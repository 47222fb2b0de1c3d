/*
 * Opens, stacks, covers and closes windows. Appear enters a window into the shared list
 * openWindows, adds its ground and starts Come, which ends by setting `state` to InFront and
 * noting the time in `came`. From then on Update compares the window with those behind it in the
 * list and fades it out or back in, while Stands and WasSeen derive from `state` and `came` what
 * the player may do. Close plays the way out and lets the object live on for CloseTime, and the
 * destructor removes it from the list.
 */
#include "app/windows/WindowController.h"

#include "app/sound/MusicFactory.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Allowance.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Layout.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Input.h"

#include <algorithm>

static const auto windowControllerDescription =
    Describe<WindowController>("WindowController")
        .Field("BackgroundColor", &WindowController::backgroundColor)
        .Field("ActiveName", &WindowController::ActiveName)
        .Field("CloseTime", &WindowController::CloseTime)
        .Field("OpenFadeIn", &WindowController::OpenFadeIn)
        .Field("OpenFadeInTime", &WindowController::OpenFadeInTime)
        .Field("CloseFadeOut", &WindowController::CloseFadeOut)
        .Field("CloseFadeOutTime", &WindowController::CloseFadeOutTime)
        .Field("OnBack", &WindowController::OnBack)
        .Field("IgnoresBack", &WindowController::IgnoresBack)
        .Field("HidesOthers", &WindowController::HidesOthers)
        .Field("ShowTime", &WindowController::ShowTime)
        .Operation("Open", &WindowController::OpenOn)
        .Operation("Close", &WindowController::Close)
        .Operation("Hide", &WindowController::Hide)
        .Operation("MenuOpenClickAudio", &WindowController::MenuOpenClickAudio)
        .Operation("MenuCloseClickAudio", &WindowController::MenuCloseClickAudio);

static constexpr float StepBackTime = 0.15f;
static constexpr float SeeingTime = 1;
static constexpr float CloseButtonFades = 0.15f;
static constexpr float DoubleTap = 0.5f;
static constexpr float FingerWidth = 160;
// Drawn, but not seen.
static constexpr float Faint = 0.001f;
static constexpr float LongestPreparation = 0.5f;

// As they are drawn, the hindmost first: by canvas, then by the time of opening.
static std::vector<WindowController*> openWindows;

// A window without a canvas above it counts as order 0.
static int CanvasOrder(const WindowController* window)
{
	const Canvas* canvas = window->object->GetInParents<Canvas>();
	return canvas ? canvas->order : 0;
}

WindowController* WindowController::Open(const std::string& path, const std::string& canvas, bool withoutBackground)
{
	auto* window = Template(path).Make<WindowController>({}, Object::Find(canvas));
	if (window)
		window->Appear(canvas, withoutBackground);
	return window;
}

// Goes by the name of the copy in the scene: "ShopProp" looks for "ShopProp(Clone)".
bool WindowController::IsOpen(std::string_view name)
{
	return Object::Find(std::string(name) + "(Clone)");
}

WindowController* WindowController::Topmost()
{
	// Searches from the back of the list, where the foremost window is, and passes over hidden and
	// closing ones.
	const auto found = std::find_if(openWindows.rbegin(), openWindows.rend(), std::mem_fn(&WindowController::IsThere));
	return found == openWindows.rend() ? nullptr : *found;
}

bool WindowController::Stands() const
{
	return IsShown() && state == State::InFront && Time::Clock() >= came + ComingTime();
}

bool WindowController::WasSeen() const
{
	return Stands() && Time::Clock() >= came + ShowTime;
}

void WindowController::StayOpen(float seconds)
{
	// ShowTime counts from `came`, so the time already gone has to be added. Ten seconds after
	// coming, StayOpen(3) sets 10 + 3 + 1 = 14, which leaves four seconds from now.
	ShowTime = static_cast<float>(Time::Clock() - came) + seconds + SeeingTime;
}

bool WindowController::Covers() const
{
	// A window still being prepared does not cover yet, so the one beneath stays visible until
	// there is something to replace it. One without a ground never covers.
	return IsThere() && state != State::Unseen && HidesOthers && m_background;
}

bool WindowController::IsCovered() const
{
	const auto own = std::ranges::find(openWindows, this);
	return own != openWindows.end() && std::any_of(own + 1, openWindows.end(), std::mem_fn(&WindowController::Covers));
}

bool WindowController::IsOutOfSight() const
{
	// Exactly 0 is reached because Update clamps the alpha. A window in preparation has Faint
	// instead and does not count as out of sight.
	return Get<CanvasGroup>()->alpha == 0;
}

void WindowController::Awake()
{
	if (!Get<CanvasGroup>())
		object->Add<CanvasGroup>();
}

void WindowController::Update()
{
	auto* group = Get<CanvasGroup>();
	const bool covered = IsCovered();
	if (covered && state == State::InFront)
		state = State::Behind;
	if (state == State::Behind) {
		const float step = Time::Delta() / StepBackTime;
		// The way there and back takes 0.15 seconds, and it can turn round halfway if the covering
		// window closes early. The clamp makes the alpha land on exactly 1, which the next
		// condition relies on.
		group->alpha = std::clamp(group->alpha + (covered ? -step : step), 0.0f, 1.0f);
		if (!covered && group->alpha == 1)
			state = State::InFront;
	}
	group->interactable = Stands();
	ShowCloseButton();
}

void WindowController::ShowCloseButton() const
{
	const Object* button = object->Child("CloseBtn");
	auto* group = button ? button->Get<CanvasGroup>() : nullptr;
	if (!group)
		return;
	group->interactable = Time::Clock() >= came + ShowTime;
	// While the window does not stand, a step of 1 puts the button at its final alpha at once, so
	// with a ShowTime of 0 it arrives together with the window. Only in a standing window does it
	// fade in.
	const float step = Stands() ? Time::Delta() / CloseButtonFades : 1;
	group->alpha = std::clamp(group->alpha + (group->interactable ? step : -step), 0.0f, 1.0f);
}

void WindowController::Back()
{
	if (!WasSeen())
		return;
	// OnBack goes first, so a window with both OnBack and IgnoresBack still answers the key.
	if (!OnBack.IsEmpty())
		OnBack.Fire();
	else if (!IgnoresBack)
		Close();
}

void WindowController::Appear(const std::string& canvas, bool withoutBackground)
{
	ParentCanvasName = canvas;
	std::erase(openWindows, this);
	// upper_bound puts it behind windows of the same canvas order: with orders 0, 0, 5 a new 0
	// becomes the third. That needs a sorted list, and the erase before it keeps a window that
	// opens again from being listed twice.
	openWindows.insert(std::ranges::upper_bound(openWindows, CanvasOrder(this), {}, CanvasOrder), this);
	Get<CanvasGroup>()->interactable = false;
	if (!withoutBackground)
		AddBackground();
	coming = Run(Come(), "come");
}

Routine WindowController::Come()
{
	if (Allowance::IsLimited())
		co_await GetReady();
	if (OpenFadeIn)
		Fade(true, OpenFadeInTime);
	if (auto* clips = Get<ClipPlayer>()) {
		// Keeps the window from showing at full size before its clip begins to grow it.
		if (ActiveName == "Open")
			object->scale = {0, 0};
		clips->Play(OpeningClip());
	}
	state = State::InFront;
	// Stands and WasSeen count from here, so time spent in GetReady does not shorten ShowTime.
	came = Time::Clock();
}

std::string WindowController::OpeningClip() const
{
	// An empty prefix gives "Open", "Shop" gives "ShopOpen", and the prefix "Open" stays "Open".
	return ActiveName == "Open" ? "Open" : ActiveName + "Open";
}

float WindowController::ComingTime() const
{
	const auto* clips = Get<ClipPlayer>();
	// A fade and a clip run side by side, so the longer one decides.
	return std::max(OpenFadeIn ? OpenFadeInTime : 0, clips ? clips->Length(OpeningClip()) : 0);
}

// Nobody sees it before its pictures are read and its words written: its buttons would be blank.
Routine WindowController::GetReady()
{
	auto* group = Get<CanvasGroup>();
	const double latest = Time::Clock() + LongestPreparation;
	group->alpha = Faint;
	co_await NextFrame(); // in which lists fill
	do
		co_await NextFrame();
	while (Allowance::SomethingWaits() && Time::Clock() < latest);
	group->alpha = 1;
}

void WindowController::Fade(bool in, float seconds)
{
	// Tints each graphic by itself; the alpha of the CanvasGroup belongs to Update, which uses it
	// for covering.
	object->ForEach<Graphic>([&](Graphic* graphic) {
		const Color full = graphic->color;
		const Color clear = full.WithAlpha(0);
		if (in)
			graphic->color = clear;
		Tween(graphic).TintTo(in ? full : clear, seconds);
	});
}

void WindowController::AddBackground()
{
	Object* canvas = Object::Find(ParentCanvasName);
	if (!canvas)
		return;
	// It takes the touches that miss the window above it. While another one is going, it follows on that one's ground,
	// beneath both: the screen stays dark, and the windows bright.
	const Object* above = object;
	Color from = backgroundColor.WithAlpha(0);
	for (const WindowController* window : openWindows)
		if (window->IsClosing() && window->m_background && window->m_background->IsShown()) {
			window->m_background->SetActive(false);
			from = window->backgroundColor;
			// The ground can lie beneath the going window only if that one's canvas is not in
			// front of this one's. `canvas` has to change along with `above`, because a sibling
			// index counts only among children of the same parent.
			if (CanvasOrder(window) <= CanvasOrder(this)) {
				above = window->object;
				canvas = above->Parent();
			}
		}
	m_background = Object::Make("PopupBackground", canvas);
	m_background->Add<Layout>()->stretch = {1, 1};
	auto* image = m_background->Add<Image>();
	image->color = from;
	Tween(image).TintTo(backgroundColor, 0.3f);
	m_background->SetSiblingIndex(above->SiblingIndex());
}

void WindowController::PlayClose()
{
	// Closes with a clip only if the opening one was the last played. With the prefix "Open" this
	// compares with "OpenOpen", so no closing clip is asked for.
	if (auto* clips = Get<ClipPlayer>(); clips && clips->Latest() == ActiveName + "Open")
		clips->Play(ActiveName + "Close");
}

void WindowController::CatchSecondTap(Object* canvas)
{
	if (!canvas)
		return;
	Object* catcher = Object::Make("SecondTap", canvas);
	catcher->position = canvas->ToLocal(Input::ToWorld(Input::First().position));
	catcher->Add<Layout>()->size = {FingerWidth, FingerWidth};
	catcher->Add<Image>()->alpha = 0;
	catcher->DestroyAfter(DoubleTap);
}

void WindowController::Close()
{
	CatchSecondTap(object->Parent());
	// A Come that is still waiting would otherwise set `state` back to InFront after the window
	// has begun to close.
	coming.Stop();
	if (CloseFadeOut)
		Fade(false, CloseFadeOutTime);
	// It waits a frame, in which the next window may open.
	if (m_background)
		Tween(m_background->Get<Image>())
		    .Wait(0.02f)
		    .TintTo(backgroundColor.WithAlpha(0), CloseFadeOutTime)
		    .Ease(Ease::OutCubic);
	// One that is out of sight does not come back to say goodbye.
	if (state == State::InFront)
		PlayClose();
	// Set only after the check above, which needs the old state. The window stays in openWindows
	// meanwhile, where AddBackground finds it and takes over its ground.
	state = State::Closing;
	if (IsShown())
		object->DestroyAfter(CloseTime);
	else
		object->Destroy();
}

WindowController::~WindowController()
{
	// The list holds bare pointers and is read by every window's Update, so none may stay behind.
	std::erase(openWindows, this);
}

void WindowController::OnDestroy()
{
	// The ground is a sibling of the window and not its child, so it has to be destroyed
	// separately.
	if (m_background)
		m_background->Destroy();
}

void WindowController::Hide()
{
	PlayClose();
	object->SetActive(false);
}

void WindowController::MenuOpenClickAudio()
{
	MusicFactory::Current()->MenuOpenClickAudio();
}
void WindowController::MenuCloseClickAudio()
{
	MusicFactory::Current()->MenuCloseClickAudio();
}
