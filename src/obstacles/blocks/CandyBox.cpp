#include "obstacles/blocks/CandyBox.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "level/Level.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"

namespace {

constexpr float WaitTime = 0.1f;
constexpr float FlightTime = 0.7f;

const auto candyBoxDescription = Describe<CandyBox, Frog>("CandyBox")
                                     .Field("Kind", &CandyBox::Kind)
                                     .Field("HitLevel", &CandyBox::hitLevel)
                                     .Field("EjectNum", &CandyBox::ejectNum);

} // namespace

// HitSprites: with no lamp lit, with one ...
void CandyBox::ShowLamps()
{
	if (const auto lamps = static_cast<std::size_t>(curhitLevel); spriteRenderer && lamps < HitSprites.size())
		spriteRenderer->sprite = HitSprites[lamps];
}

void CandyBox::OnHit(const BlockHit& /*hit*/)
{
	if (WaitEjectJewel || !IsNewHit(LongGuardTime))
		return;
	IsButterflyAttack = false;
	Effects::Animate(*object, "TrophyHit" + std::to_string(curhitLevel++));
	ShowLamps();
	if (curhitLevel < hitLevel) {
		Effects::Sound(HitSound);
		return;
	}
	WaitEjectJewel = true;
	Effects::Sound(CrackSound);
	Run(Volley());
}

Routine CandyBox::Volley()
{
	MainGamePlay& board = *MainGamePlay::current;
	const Hold hold = board.holds.Take("a cup", WaitTime + FlightTime + 1);
	co_await Seconds(WaitTime);
	curhitLevel = 0;
	Effects::Animate(*object, "TrophyIdle0");
	ShowLamps();
	const std::string avoided = Kind == PieceKind::Plain ? object->tag : "";
	const bool isOver = board.IsWon || HasEnded(board.GameMode);
	for (int i = 0; i < ejectNum && !isOver; i++)
		if (CandyController* target = board.level->GetRandomNonePowerUpJewelList2(1, avoided)[0]) {
			Effects::Animate(*object, "TrophyEject");
			Run(Throw(target));
		}
	co_await Seconds(FlightTime);
	co_await NextFrame();
	WaitEjectJewel = false;
}

Routine CandyBox::Throw(Ref<CandyController> target)
{
	Level& level = *MainGamePlay::current->level;
	const std::string color = Kind == PieceKind::Plain ? object->tag : target->color;
	const int c = target->Column();
	const int r = target->Row();
	const char* picture = Kind == PieceKind::Butterfly ? "butterfly-fly"
	    : Kind == PieceKind::Darts                     ? "darts-fly"
	    : Kind == PieceKind::Random                    ? "thrown-random"
	                                                   : "thrown";
	if (Object* flyer = Effects::Show(picture, object->WorldPosition(), color))
		Tween(flyer).JumpTo(PlaceOf(c, r), 2.5f, FlightTime).Then([flyer = Ref<Object>(flyer)] {
			flyer->SetActive(false);
		});
	co_await Seconds(FlightTime);

	// It may have become something better, or have fallen away. A chain stays, around the new one.
	CandyController* there = level.GetJewel(c, r);
	if (target)
		target->IsButterflyAttack = false;
	if (there &&
	    (there->PowerUp != PlainPiece || there->IsFruit() || there->IsDestroyed || !there->AllowMove ||
	        there->IsNeeded()))
		co_return;
	if (!there && !level.IsCellEmpty(c, r))
		co_return;
	if (there)
		there->Destroy();
	CandyController* piece = PlayPoolFactory::current->Take(Kind, color);
	piece->PlaceAt(c, r);
	piece->object->SetActive(true);
	piece->IsLanded = piece->IsFromTrophy = true;
	if (level.GetLeavesSpreadAtLocation(column, row) && !level.CanLeavesSpreadAtLocation(c, r))
		Items::Add("LeavesSpread", c, r);
	MainGamePlay::current->OnJewelMove();
}
