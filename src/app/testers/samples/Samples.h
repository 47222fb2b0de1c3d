#pragma once

// Small components with which a developer tries one thing out. They stand in Scenes/Workbench (`./play --scene
// Workbench`); nothing in the game uses them.

#include "engine/core/Notice.h"

#include <string>
#include <vector>

class InputField;
class LocalizedText;
class Pager;
class Text;

// How many particles fly below its object.
class ParticleCountApi : public Component
{
public:
	Ref<Text> Label;
	void Update() override;
};

// Chases a target, which the arrow keys move. Both come back in at the other side of their parent's box.
class AITrackAdvanced : public Component
{
public:
	Ref<Object> target;
	float target_moveSpeed = 3;
	float MIN_trackingRate = 0;
	float MIN_TrackingDis = 0;
	float MAX_trackingVel = 0;
	Vec2 velocity;

	void Update() override;
};

// A text with a number in it, which follows the language.
class UITest : public Component
{
public:
	Ref<LocalizedText> _dynamicText;
	void Start() override;
};

class UGUITest : public Component
{
public:
	void ChangeCN();
	void ChangeEN();
};

// Takes on another size when `change` is set, and its distance from the parent's middle grows along.
class TestScale : public Component
{
public:
	float scale = 1;
	bool change = false;

	void Change(float newScale);
	void Update() override;
};

// Turns a pager to the page that was typed.
class GameController : public Component
{
public:
	Ref<Text> pageNumber;
	Ref<InputField> inputField;
	Ref<Pager> pageView;

	void pageChanged(int index);
	void onClick();
	void Start() override { pageChanged(0); }
};

// Spins about its upright axis, which on a flat screen is a matter of width.
class Rotate : public Component
{
public:
	void Start() override { width = object->scale.x; }
	void Update() override;

private:
	float width = 1;
	float degrees = 0;
};

// How NotificationCenter is used: three sliders colour a picture that does not know them.
class Example : public Component
{
public:
	void OnValueChanged();
	void Start() override;
	void OnDestroy() override;
};

// The same without the bus: the subscriber knows the publisher.
struct CustomEventData
{
	std::vector<std::string> EventInfo;
};

class Publisher : public Component
{
public:
	Notice<const CustomEventData&> CustomEventOccurred;
	void PublishEvent();
};

class Subscriber : public Component
{
public:
	void Awake() override;

private:
	static void OnCustomEventOccurred(const CustomEventData& data);
};
