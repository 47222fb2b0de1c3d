#include "engine/motion/Tween.h"

#include "engine/core/World.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

struct Step
{
	enum class Kind : std::uint8_t
	{
		Wait,
		Change,
		Turn,
		Jump,
		Shake,
		Each,
		Call
	};
	Kind kind = Kind::Wait;
	Ease ease = Ease::OutQuad;
	// Begins with the step before it.
	bool alongside = false;
	// `to` counts from where it begins.
	bool relative = false;
	int count = 0;
	float seconds = 0;
	float height = 0;
	Property::What what = Property::What::None;
	Property property;
	Property::Values from{};
	Property::Values to{};
	std::string field;
	std::function<void(float)> each;
	std::function<void()> call;
};

struct Shaking
{
	Ref<Object> object;
	const Managed* shaker;
	Vec3 home;
	Vec3 shown;
};

std::vector<Shaking>& AllShaking()
{
	static std::vector<Shaking> all;
	return all;
}

} // namespace

class TweenRun final : public Movement
{
public:
	TweenRun(Object* object, Component* component) : object(object), component(component), begun(Time::Clock())
	{
		Begin();
	}
	~TweenRun() override { EndShakes(); }

	bool Advance(double now) override
	{
		while (object && !stopped) {
			if (!inGroup && !BeginGroup())
				return false;
			bool over = true;
			for (std::size_t i = first; i < last && !stopped && object; i++)
				over &= Carry(i, now);
			if (!over || stopped)
				return !stopped;
			begun += length;
			first = last;
			inGroup = false;
			if (first == steps.size() && rounds > 1) {
				rounds--;
				first = 0;
			}
		}
		return false;
	}

	Step& Add(Step::Kind kind, float seconds)
	{
		Step& step = steps.emplace_back();
		step.kind = kind;
		step.seconds = std::max(seconds, 0.0f);
		step.alongside = std::exchange(joins, false);
		return step;
	}

	void Stop()
	{
		stopped = true;
		EndShakes();
	}

	void EndShakes()
	{
		std::erase_if(AllShaking(), [this](const Shaking& shaking) {
			if (shaking.shaker != this)
				return false;
			if (shaking.object)
				shaking.object->position = shaking.home;
			return true;
		});
	}

	std::vector<Step> steps;
	Ref<Object> object;
	int rounds = 1;
	bool joins = false;

private:
	bool BeginGroup()
	{
		if (first >= steps.size())
			return false;
		last = first + 1;
		while (last < steps.size() && steps[last].alongside)
			last++;
		length = 0;
		for (std::size_t i = first; i < last; i++) {
			BeginStep(steps[i]);
			length = std::max(length, steps[i].seconds);
		}
		inGroup = true;
		return true;
	}

	void BeginStep(Step& step)
	{
		switch (step.kind) {
		case Step::Kind::Change:
			step.property = step.what == Property::What::None ? Property::Find(*object, step.field, component)
			                                                  : Property(*object, step.what);
			if (step.property)
				step.from = step.property.Read();
			break;
		case Step::Kind::Turn:
			step.from[0] = object->rotation;
			break;
		case Step::Kind::Jump:
			step.from = Property(*object, Property::What::Position).Read();
			break;
		case Step::Kind::Shake: {
			// A shake that is on its way gives up its place.
			Vec3 home = object->position;
			std::erase_if(AllShaking(), [&](const Shaking& other) {
				if (other.object && other.object != object)
					return false;
				if (other.object)
					home = object->position = other.home;
				return true;
			});
			AllShaking().push_back({object, this, home, home});
			break;
		}
		default:
			break;
		}
	}

	// True once the step's time is over.
	bool Carry(std::size_t index, double now)
	{
		// A callback may add steps to this very tween: what it needs must not lie in the list meanwhile.
		Step& step = steps[index];
		if (step.kind == Step::Kind::Call) {
			std::function<void()> call = std::move(step.call);
			World::Guard(object, "a tween's callback", call);
			steps[index].call = std::move(call);
			return true;
		}
		const bool over = now >= begun + step.seconds;
		const float passed = over ? 1 : static_cast<float>((now - begun) / step.seconds);
		const float part = over ? 1 : Eased(step.ease, passed);
		switch (step.kind) {
		case Step::Kind::Change:
			if (step.property) {
				Property::Values values;
				for (std::size_t i = 0; i < values.size(); i++) {
					const float to = step.relative ? step.from[i] + step.to[i] : step.to[i];
					values[i] = over ? to : Mix(step.from[i], to, part);
				}
				step.property.Write(values);
			}
			break;
		case Step::Kind::Turn: {
			const float way = std::remainder(step.to[0] - step.from[0], 360.0f);
			object->rotation = over ? step.to[0] : step.from[0] + way * part;
			break;
		}
		case Step::Kind::Jump: {
			const float hop = part * static_cast<float>(step.count);
			const float inHop = hop - std::floor(hop);
			const Vec3 from{step.from[0], step.from[1], step.from[2]};
			const Vec3 to{step.to[0], step.to[1], step.to[2]};
			object->position = over ? to : Mix(from, to, part) + Vec3(0, 4 * inHop * (1 - inHop) * step.height);
			break;
		}
		case Step::Kind::Shake:
			Shake(step, over, passed);
			break;
		case Step::Kind::Each: {
			std::function<void(float)> call = std::move(step.each);
			World::Guard(object, "a tween's step", [&] { call(part); });
			steps[index].each = std::move(call);
			break;
		}
		default:
			break;
		}
		return over;
	}

	void Shake(const Step& step, bool over, float passed)
	{
		const auto shaking = std::find_if(AllShaking().begin(), AllShaking().end(),
		    [this](const Shaking& one) { return one.shaker == this && one.object == object; });
		if (shaking == AllShaking().end())
			return;
		// Somebody else may move the object meanwhile.
		if (object->position != shaking->shown)
			shaking->home += object->position - shaking->shown;
		if (over) {
			object->position = shaking->home;
			AllShaking().erase(shaking);
			return;
		}
		const float swing = passed * static_cast<float>(step.count) * std::numbers::pi_v<float>;
		const float left = 1 - passed;
		shaking->shown = shaking->home +
		    Vec3(step.to[0] * left * std::sin(swing), step.to[1] * left * std::sin(swing * 1.3f + passed));
		object->position = shaking->shown;
	}

	Ref<Component> component;
	double begun = 0;
	std::size_t first = 0;
	std::size_t last = 0;
	float length = 0;
	bool inGroup = false;
	bool stopped = false;
};

namespace {

// A sentence about something that is gone is about nothing.
Step& Add(TweenRun* run, Step::Kind kind, float seconds)
{
	static Step nothing;
	return run ? run->Add(kind, seconds) : nothing = {};
}

Tween& AddChange(
    Tween& tween, TweenRun* run, Property::What what, Property::Values to, float seconds, bool relative = false)
{
	Step& step = Add(run, Step::Kind::Change, seconds);
	step.what = what;
	step.to = to;
	step.relative = relative;
	return tween;
}

Property::Values Numbers(Vec3 v)
{
	return {v.x, v.y, v.z};
}

} // namespace

Tween::Tween(Object* object) : run(object ? new TweenRun(object, nullptr) : nullptr) {}

Tween::Tween(Component* component) : run(component ? new TweenRun(component->object, component) : nullptr) {}

TweenRun* Tween::Run() const
{
	return static_cast<TweenRun*>(run.Get());
}

Tween& Tween::MoveTo(Vec3 place, float seconds)
{
	return AddChange(*this, Run(), Property::What::Position, Numbers(place), seconds);
}

Tween& Tween::MoveBy(Vec3 way, float seconds)
{
	return AddChange(*this, Run(), Property::What::Position, Numbers(way), seconds, true);
}

Tween& Tween::MoveToWorld(Vec3 place, float seconds)
{
	return AddChange(*this, Run(), Property::What::WorldPosition, Numbers(place), seconds);
}

Tween& Tween::TurnTo(float degrees, float seconds)
{
	Add(Run(), Step::Kind::Turn, seconds).to[0] = degrees;
	return *this;
}

Tween& Tween::TurnBy(float degrees, float seconds)
{
	return AddChange(*this, Run(), Property::What::Rotation, {degrees}, seconds, true);
}

Tween& Tween::ScaleTo(Vec2 scale, float seconds)
{
	return AddChange(*this, Run(), Property::What::Scale, {scale.x, scale.y}, seconds);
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

Tween& Tween::Change(std::string field, Property::Values to, float seconds)
{
	Step& step = Add(Run(), Step::Kind::Change, seconds);
	step.field = std::move(field);
	step.to = to;
	return *this;
}

Tween& Tween::JumpTo(Vec3 place, float height, float seconds, int jumps)
{
	Step& step = Add(Run(), Step::Kind::Jump, seconds);
	step.to = Numbers(place);
	step.height = height;
	step.count = jumps;
	return *this;
}

Tween& Tween::Shake(float seconds, int swings, Vec2 strength)
{
	Step& step = Add(Run(), Step::Kind::Shake, seconds);
	step.to = {strength.x, strength.y};
	step.count = swings;
	return *this;
}

Tween& Tween::Each(float seconds, std::function<void(float)> call)
{
	Add(Run(), Step::Kind::Each, seconds).each = std::move(call);
	return *this;
}

Tween& Tween::Wait(float seconds)
{
	Add(Run(), Step::Kind::Wait, seconds);
	return *this;
}

Tween& Tween::Then(std::function<void()> call)
{
	Add(Run(), Step::Kind::Call, 0).call = std::move(call);
	return *this;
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
