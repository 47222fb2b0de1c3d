#include "engine/motion/Tween.h"

#include "engine/core/World.h"
#include "engine/motion/Shaking.h"

#include <algorithm>
#include <cmath>
#include <deque>

// What a tween still has to do. Its steps go in groups: those that go side by side begin together, and the next group
// begins when the longest of them is over.
class TweenRun final : public Movement
{
public:
	explicit TweenRun(Object* object) : object(object), begun(Time::Clock()) { Begin(); }

	void Add(float seconds, std::function<Tween::Show(Object&)> begin)
	{
		steps.push_back({std::max(seconds, 0.0f), std::move(begin)});
		steps.back().alongside = joins;
		joins = false;
	}

	bool Advance(double now) override
	{
		while (GoesOn() && (first < end || BeginGroup())) {
			if (!CarryGroup(now))
				return GoesOn();
			EndGroup();
		}
		return false;
	}

	void Stop()
	{
		stopped = true;
		if (shaking)
			shaking->End();
	}

	struct Step
	{
		float seconds;
		std::function<Tween::Show(Object&)> begin;
		Ease ease = Ease::OutQuad;
		// Begins with the step before it.
		bool alongside = false;
		// Made as the step begins.
		Tween::Show show;
		bool over = false;
	};
	// A callback may add steps to this very tween while it is called from here, so they must stay where they are.
	std::deque<Step> steps;
	Ref<Object> object;
	int rounds = 1;
	// The next step goes alongside the last.
	bool joins = false;
	std::shared_ptr<Shaking> shaking;

private:
	bool GoesOn() const { return object && !stopped; }

	bool BeginGroup()
	{
		if (first == steps.size())
			return false;
		length = 0;
		do {
			Step& step = steps[end++];
			step.show = step.begin(*object);
			step.over = false;
			length = std::max(length, step.seconds);
		} while (end < steps.size() && steps[end].alongside);
		return true;
	}

	// True once all its steps are over.
	bool CarryGroup(double now)
	{
		bool over = true;
		for (std::size_t i = first; i < end && GoesOn(); i++) {
			Step& step = steps[i];
			if (step.over)
				continue;
			step.over = now >= begun + step.seconds;
			over &= step.over;
			step.show(step.over ? 1 : Eased(step.ease, static_cast<float>((now - begun) / step.seconds)));
		}
		return over;
	}

	void EndGroup()
	{
		begun += length;
		first = end;
		if (first == steps.size() && rounds > 1) {
			rounds--;
			first = end = 0;
		}
	}

	// The group that is on its way: the steps from `first` up to `end`, without that one. None if they are the same.
	std::size_t first = 0;
	std::size_t end = 0;
	// When the group began, and how long its longest step takes.
	double begun;
	float length = 0;
	bool stopped = false;
};

namespace {

// The way of a property from its present values to others, which ends exactly there.
auto WayOf(const Property& property, const Property::Values& to)
{
	return [property, from = property.Read(), to](float part) { property.Write(Mix(from, to, part)); };
}

Vec3 Between(Vec3 from, Vec3 to, float part)
{
	return part == 1 ? to : Mix(from, to, part);
}

Property::Values Numbers(Vec3 v)
{
	return {v.x, v.y, v.z};
}

} // namespace

Tween::Tween(Object* object) : run(object ? new TweenRun(object) : nullptr) {}

Tween::Tween(Component* component) : Tween(component ? component->object : nullptr)
{
	only = component;
}

TweenRun* Tween::Run() const
{
	return static_cast<TweenRun*>(run.Get());
}

Tween& Tween::Add(float seconds, std::function<Show(Object&)> begin)
{
	// Once its object has gone, a tween does nothing.
	if (TweenRun* run = Run())
		run->Add(seconds, std::move(begin));
	return *this;
}

Tween& Tween::Change(const char* property, Property::Values to, float seconds)
{
	return Add(seconds, [=, only = only](Object& object) { return WayOf(Property::Find(object, property, only), to); });
}

Tween& Tween::MoveTo(Vec3 place, float seconds)
{
	return Change("position", Numbers(place), seconds);
}

Tween& Tween::MoveBy(Vec3 way, float seconds)
{
	return Add(seconds,
	    [way](Object& object) { return WayOf(Property::Find(object, "position"), Numbers(object.position + way)); });
}

Tween& Tween::MoveToWorld(Vec3 place, float seconds)
{
	return Add(seconds, [=](Object& object) {
		return [=, &object, from = object.WorldPosition()](
		           float part) { object.SetWorldPosition(Between(from, place, part)); };
	});
}

Tween& Tween::TurnTo(float degrees, float seconds)
{
	return Add(seconds, [degrees](Object& object) {
		const float from = object.rotation;
		const float way = std::remainder(degrees - from, 360.0f);
		return [=, &object](float part) { object.rotation = part == 1 ? degrees : from + way * part; };
	});
}

Tween& Tween::TurnBy(float degrees, float seconds)
{
	return Add(seconds,
	    [degrees](Object& object) { return WayOf(Property::Find(object, "rotation"), {object.rotation + degrees}); });
}

Tween& Tween::ScaleTo(Vec2 scale, float seconds)
{
	return Change("scale", {scale.x, scale.y}, seconds);
}

Tween& Tween::TintTo(Color color, float seconds)
{
	return Change("color", {color.r, color.g, color.b, color.a}, seconds);
}

Tween& Tween::FadeTo(float alpha, float seconds)
{
	return Change("alpha", {alpha}, seconds);
}

Tween& Tween::FillTo(float amount, float seconds)
{
	return Change("fill", {amount}, seconds);
}

Tween& Tween::JumpTo(Vec3 place, float height, float seconds, int jumps)
{
	return Add(seconds, [=](Object& object) {
		return [=, &object, from = object.position](float part) {
			const float hop = part * static_cast<float>(jumps);
			const float inHop = hop - std::floor(hop);
			object.position = Between(from, place, part) + Vec3(0, 4 * inHop * (1 - inHop) * height);
		};
	});
}

Tween& Tween::Shake(float seconds, int swings, Vec2 strength)
{
	return Add(seconds, [=, run = Run()](Object& object) {
		run->shaking = std::make_shared<Shaking>(object, swings, strength);
		return [shaking = run->shaking](float part) {
			shaking->Show(part);
			if (part == 1)
				shaking->End();
		};
	}).Ease(Ease::Linear);
}

Tween& Tween::Each(float seconds, std::function<void(float)> call)
{
	return Add(seconds, [call = std::move(call)](Object& object) {
		return [&object, call](float part) { World::Guard(&object, "a tween's step", [&] { call(part); }); };
	});
}

Tween& Tween::Wait(float seconds)
{
	return Add(seconds, [](Object&) { return [](float) {}; });
}

Tween& Tween::Then(std::function<void()> call)
{
	return Add(0, [call = std::move(call)](Object& object) {
		return [&object, call](float) { World::Guard(&object, "a tween's callback", call); };
	});
}

Tween& Tween::Ease(::Ease ease)
{
	if (TweenRun* run = Run(); run && !run->steps.empty())
		run->steps.back().ease = ease;
	return *this;
}

Tween& Tween::And()
{
	if (TweenRun* run = Run())
		run->joins = !run->steps.empty();
	return *this;
}

Tween& Tween::Repeat(int times)
{
	if (TweenRun* run = Run())
		run->rounds = times;
	return *this;
}

void Tween::Stop()
{
	if (TweenRun* run = Run())
		run->Stop();
	run = nullptr;
}

void Tween::StopAll(const Object* object)
{
	Movement::Visit([object](Movement& movement) {
		if (auto* run = dynamic_cast<TweenRun*>(&movement); run && run->object == object)
			run->Stop();
	});
}
