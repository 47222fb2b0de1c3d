/*
 * Lets a hit through only if it adds a colour that is still lacking. Feel notes that colour and
 * shows its petal; once the base class finds the last life gone, Break starts Wither, which clears
 * the cells after the flight.
 */
#include "obstacles/blocks/Flower.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/motion/Tween.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"

#include <algorithm>

static const auto flowerDescription = Describe<Flower, Frog>("Flower")
                                          .Field("LemonFlower", &Flower::LemonFlower)
                                          .Field("LemonFlowerAni", &Flower::LemonFlowerAni)
                                          .Field("FlowerFlyWait", &Flower::FlowerFlyWait);

// It takes the colour of what hits it, once; from a special piece any colour that it still lacks.
bool Flower::Feel(const BlockHit& hit)
{
	const auto lacks = [this](const std::string& color) {
		return std::ranges::find(CurHitColor, color) == CurHitColor.end();
	};
	// A hit without a piece counts as blue.
	const std::string color = hit.jewel ? hit.jewel->color : "blue";
	auto taken = std::ranges::find(LemonFlower, color);
	if (taken == LemonFlower.end() || !lacks(color)) {
		// With red and blue listed and red taken, a red match is refused, while a red blast takes
		// blue, the first one lacking.
		if (hit.force == Force::Match)
			return false;
		taken = std::ranges::find_if(LemonFlower, lacks);
	}
	if (taken == LemonFlower.end())
		return false;
	CurHitColor.push_back(*taken);
	const auto petal = static_cast<std::size_t>(taken - LemonFlower.begin());
	if (petal < LemonFlowerAni.size() && LemonFlowerAni[petal])
		LemonFlowerAni[petal]->SetActive(true);
	return true;
}

void Flower::Break()
{
	Run(Wither());
}

Routine Flower::Wither()
{
	MainGamePlay& board = *MainGamePlay::current;
	// The hold is taken for a second more than the flight, 1.45 s by default.
	const Hold hold = board.holds.Take("a flower", FlowerFlyWait + 1);
	Effects::Move(object).ScaleTo(1.3f, FlowerFlyWait).And().TurnBy(-144, FlowerFlyWait).Ease(Ease::InQuad);
	co_await Seconds(FlowerFlyWait);
	DestroyThis();
	board.OnJewelMove();
}
