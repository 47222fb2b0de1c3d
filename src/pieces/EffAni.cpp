#include "pieces/EffAni.h"

#include "engine/core/Describe.h"
#include "engine/draw/Graphic.h"
#include "level/Level.h"
#include "obstacles/Block.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/Board.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>

static const auto effAniDescription = Describe<EffAni>("EffAni").Field("Reach", &EffAni::Reach);

// More than anything on the board has by itself.
constexpr int Lift = 200;

static bool Has(const std::vector<Ref<Graphic>>& graphics, const Graphic* graphic)
{
	return std::ranges::find(graphics, graphic) != graphics.end();
}

std::vector<Ref<Graphic>> EffAni::Touched() const
{
	const Level& level = TheLevel();
	std::vector<Ref<Graphic>> touched;
	const auto touch = [&touched](const Component* thing) {
		if (!thing)
			return;
		// A large obstacle is met in several cells.
		thing->object->ForEach<Graphic>([&touched](Graphic* graphic) {
			if (!Has(touched, graphic))
				touched.emplace_back(graphic);
		});
	};
	// The board is not turned, but the effect may be.
	const Vec2 size{(object->ToWorld(Reach) - object->ToWorld({})).Flat()};
	const Vec2 middle = object->WorldPosition().Flat();
	const Vec2 half = Vec2{std::abs(size.x), std::abs(size.y)} * 0.5f;
	const auto covers = [middle, half](Vec2 place) {
		return std::abs(place.x - middle.x) <= half.x && std::abs(place.y - middle.y) <= half.y;
	};
	for (int c = 0; c < level.Columns; c++) {
		for (int r = 0; r < level.Rows; r++) {
			if (covers(PlaceOf(c, r).Flat())) {
				touch(level.GetBlockAtLocation(c, r));
				touch(level.GetGhostAtLocation(c, r));
			}
		}
	}
	PlayPoolFactory::current->ForEach([&](const CandyController& piece) {
		if (covers(piece.SeenAt().Flat()) && !piece.IsReinforce())
			touch(&piece);
	});
	return touched;
}

void EffAni::Update()
{
	if (!MainGamePlay::current || !MainGamePlay::current->level)
		return;
	std::vector<Ref<Graphic>> touched = Touched();
	for (const Ref<Graphic>& graphic : touched)
		if (!Has(lifted, graphic))
			graphic->order += Lift;
	for (const Ref<Graphic>& graphic : lifted)
		if (graphic && !Has(touched, graphic))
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
