#include "app/windows/WindowController.h"

#include "app/sound/MusicFactory.h"
#include "engine/core/Template.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Layout.h"
#include "engine/motion/Animator.h"

static const auto description = Describe<WindowController>("WindowController")
                                    .Field("BackgroundColor", &WindowController::backgroundColor)
                                    .Field("ActiveName", &WindowController::ActiveName)
                                    .Field("CloseTime", &WindowController::CloseTime)
                                    .Field("OpenFadeIn", &WindowController::OpenFadeIn)
                                    .Field("OpenFadeInTime", &WindowController::OpenFadeInTime)
                                    .Field("CloseFadeOut", &WindowController::CloseFadeOut)
                                    .Field("CloseFadeOutTime", &WindowController::CloseFadeOutTime)
                                    .Operation("Open", &WindowController::OpenOn)
                                    .Operation("Close", &WindowController::Close)
                                    .Operation("Hide", &WindowController::Hide)
                                    .Operation("MenuOpenClickAudio", &WindowController::MenuOpenClickAudio)
                                    .Operation("MenuCloseClickAudio", &WindowController::MenuCloseClickAudio);

WindowController* WindowController::Open(const std::string& path, const std::string& canvas, bool withoutBackground)
{
	auto* window = Template(path).Make<WindowController>({}, Object::Find(canvas));
	if (window)
		window->Appear(canvas, withoutBackground);
	return window;
}

bool WindowController::IsOpen(std::string_view name)
{
	return Object::Find(std::string(name) + "(Clone)");
}

WindowController* WindowController::Topmost(const Object& canvas)
{
	WindowController* top = nullptr;
	for (Object* child : canvas.Children())
		if (auto* window = child->IsActive() ? child->Get<WindowController>() : nullptr)
			top = window;
	return top;
}

void WindowController::Appear(const std::string& canvas, bool withoutBackground)
{
	ParentCanvasName = canvas;
	if (OpenFadeIn)
		Fade(true, OpenFadeInTime);
	if (auto* animator = Get<Animator>(); animator && ActiveName != "UseOther") {
		if (ActiveName == "Open")
			object->scale = {0, 0};
		animator->Play(ActiveName == "Open" ? "Open" : ActiveName + "Open");
	}
	if (!withoutBackground)
		AddBackground();
}

void WindowController::Fade(bool in, float seconds)
{
	object->ForEach<Graphic>([&](Graphic* graphic) {
		const Color full = graphic->color;
		const Color clear = {full.r, full.g, full.b, 0};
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
	m_background = Object::Make("PopupBackground", canvas);
	m_background->Add<Layout>()->stretch = {1, 1};
	auto* image = m_background->Add<Image>();
	image->color = backgroundColor;
	image->alpha = 0;
	Tween(image).FadeTo(1, 0.3f);
	// Right beneath the window: it takes the touches that miss it.
	m_background->SetSiblingIndex(object->SiblingIndex());
}

void WindowController::PlayClose()
{
	if (auto* animator = Get<Animator>(); animator && animator->State() == ActiveName + "Open")
		animator->Play(ActiveName + "Close");
}

void WindowController::Close()
{
	if (CloseFadeOut)
		Fade(false, CloseFadeOutTime);
	if (m_background)
		if (auto* image = m_background->Get<Image>())
			Tween(image).TintTo({backgroundColor.r, backgroundColor.g, backgroundColor.b, 0}, CloseFadeOutTime);
	PlayClose();
	if (IsShown())
		Run(RunPopupDestroy());
	else
		object->Destroy();
}

Routine WindowController::RunPopupDestroy()
{
	co_await Seconds(CloseTime);
	object->Destroy();
}

void WindowController::OnDestroy()
{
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
