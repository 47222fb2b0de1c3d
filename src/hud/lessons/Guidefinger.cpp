#include "hud/lessons/Guidefinger.h"

#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "pieces/CandyController.h"

namespace {

constexpr float ShownFor = 2.5f;

const auto guidefingerDescription = Describe<Guidefinger>("Guidefinger")
                                        .Field("Hand", &Guidefinger::HandSprite)
                                        .Field("Arrow", &Guidefinger::ArrowSprite)
                                        .Field("ArrowHand", &Guidefinger::ArrowHandSprite);

} // namespace

// The piece leans towards the partner with which it is to change places, if there is one.
static void Pulse(CandyController* piece, const CandyController* partner)
{
	if (!piece)
		return;
	const Vec3 way = partner ? partner->object->position - piece->object->position : Vec3();
	piece->SetJewelTipsAni(way.Flat());
}

void Guidefinger::ShowHint(const Match& hint)
{
	const std::vector<Ref<CandyController>>& pieces = hint.jewels;
	Pulse(pieces[0], pieces[1]);
	// Of two special pieces both move; else the partner only makes room.
	if (pieces.size() == 2)
		Pulse(pieces[1], pieces[0]);
	for (std::size_t i = 2; i < pieces.size(); i++)
		Pulse(pieces[i], nullptr);
	HandSprite->SetActive(false);
	ArrowSprite->SetActive(false);
	CancelCalls("Destroy");
	if (PointsWithHand)
		Point(hint);
	else
		After(
		    ShownFor, [this] { object->SetActive(false); }, "Destroy");
}

// The hand lies on the piece and slides towards the other one: its clip goes to the right.
void Guidefinger::Point(const Match& hint)
{
	if (!hint.jewels[0] || !hint.jewels[1])
		return;
	const Vec2 from = hint.jewels[0]->object->WorldPosition().Flat();
	const Vec2 way = hint.jewels[1]->object->WorldPosition().Flat() - from;
	Place(from, way.Angle(), true);
}

void Guidefinger::Place(Vec2 place, float rotation, bool hand)
{
	object->SetActive(true);
	object->SetWorldPosition(Vec3(place));
	object->rotation = rotation;
	HandSprite->SetActive(hand);
	ArrowSprite->SetActive(!hand);
	// The hand itself stays upright.
	if (!HandSprite->Children().empty())
		HandSprite->Children().front()->rotation = -object->rotation;
}

void Guidefinger::ShowTap(Vec2 place, float rotation, bool changePic)
{
	if (changePic)
		ArrowSprite->Get<SpriteRenderer>()->sprite = ArrowHandSprite;
	Place(place, rotation, false);
}

void Guidefinger::ShowHand(Vec2 place)
{
	Place(place, 0, true);
}
