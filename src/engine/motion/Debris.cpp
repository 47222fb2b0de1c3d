#include "engine/motion/Debris.h"

#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/draw/Graphic.h"

#include <algorithm>

static const auto debrisDescription = Describe<Debris>("Debris").Field("Push", &Debris::Push);

// Where the push strikes.
static constexpr Vec2 Below = {0, -3};
// They also fly apart, the faster the further they lie from the middle.
static constexpr float Apart = 4;
static constexpr float Gravity = -14;
static constexpr float Life = 0.7f;

void Debris::OnEnable()
{
	// A square of one unit that is pushed one unit beside its middle turns by 6 radians on each unit of its way.
	constexpr float degreesPerPush = 6 * 57.29578f;
	begun = Time::Clock();
	pieces.clear();
	for (Object* child : object->Children()) {
		const Vec2 arm = Below - child->position.Flat();
		const float turn = (arm.x * Push.y - arm.y * Push.x) * degreesPerPush;
		pieces.push_back({child, child->position, child->rotation, Push + child->position.Flat() * Apart,
		    std::clamp(turn, -720.0f, 720.0f)});
	}
}

void Debris::Update()
{
	const auto age = static_cast<float>(Time::Clock() - begun);
	// Whole for the first half of its life, then it fades.
	const float alpha = std::clamp(2 - 2 * age / Life, 0.0f, 1.0f);
	for (const Piece& piece : pieces) {
		if (!piece.object)
			continue;
		piece.object->position = piece.place + Vec3(piece.speed * age) + Vec3(0, Gravity * age * age / 2);
		piece.object->rotation = piece.rotation + piece.turn * age;
		if (auto* graphic = piece.object->Get<Graphic>())
			graphic->alpha = alpha;
	}
}

void Debris::OnDisable()
{
	for (const Piece& piece : pieces) {
		if (!piece.object)
			continue;
		piece.object->position = piece.place;
		piece.object->rotation = piece.rotation;
		if (auto* graphic = piece.object->Get<Graphic>())
			graphic->alpha = 1;
	}
}
