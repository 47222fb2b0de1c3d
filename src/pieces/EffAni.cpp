#include "pieces/EffAni.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/draw/Graphic.h"
#include "level/Level.h"
#include "obstacles/Block.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>

static const auto effAniDescription = Describe<EffAni>("EffAni").Field("Reach", &EffAni::Reach);

// More than anything on the board has by itself.
constexpr int Lift = 200;

void EffAni::Update()
{
	if (!MainGamePlay::current || !MainGamePlay::current->level)
		return;
	const Level& level = *MainGamePlay::current->level;
	std::vector<Ref<Graphic>> touched;
	const auto touch = [&](const Component* thing) {
		if (!thing)
			return;
		// A large obstacle is met in several cells.
		thing->object->ForEach<Graphic>([&](Graphic* graphic) {
			if (std::find(touched.begin(), touched.end(), graphic) == touched.end())
				touched.emplace_back(graphic);
		});
	};
	// The board is not turned, but the effect may be.
	const Vec2 size{(object->ToWorld(Reach) - object->ToWorld({})).Flat()};
	const Vec2 middle = object->WorldPosition().Flat();
	const Vec2 half = Vec2{std::abs(size.x), std::abs(size.y)} * 0.5f;
	for (int c = static_cast<int>(std::ceil(middle.x - half.x)); static_cast<float>(c) <= middle.x + half.x; c++) {
		for (int r = static_cast<int>(std::ceil(middle.y - half.y)); static_cast<float>(r) <= middle.y + half.y; r++) {
			touch(level.GetBlockAtLocation(c, r));
			touch(level.GetGhostAtLocation(c, r));
		}
	}
	PlayPoolFactory::current->ForEach([&](const CandyController& piece) {
		const Vec2 off = piece.SeenAt().Flat() - middle;
		if (std::abs(off.x) <= half.x && std::abs(off.y) <= half.y && !piece.IsReinforce())
			touch(&piece);
	});
	for (const Ref<Graphic>& graphic : touched)
		if (std::find(lifted.begin(), lifted.end(), graphic) == lifted.end())
			graphic->order += Lift;
	for (const Ref<Graphic>& graphic : lifted)
		if (graphic && std::find(touched.begin(), touched.end(), graphic) == touched.end())
			graphic->order -= Lift;
	lifted = std::move(touched);
}

void EffAni::OnDisable()
{
	for (const Ref<Graphic>& graphic : lifted)
		if (graphic)
			graphic->order -= Lift;
	lifted.clear();
}
