// Special pieces that the player brings into a level, or that come with bought moves.

#include "board/Boosters.h"
#include "board/MainGamePlay.h"
#include "engine/core/Random.h"
#include "level/Level.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"

#include <algorithm>

namespace {

constexpr float BeforeGifts = 0.1f;

const Gift RowLine = {"line-h", LinePiece, true};
const Gift ColumnLine = {"line-v", LinePiece, false};
const Gift Bomb = {"bomb", AreaBomb};
const Gift Colours = {"colour-bomb", ColourBomb};

} // namespace

std::vector<Gift> Boosters::FindPieces(std::vector<Gift> gifts) const
{
	const auto pieces = board.level->GetRandomNonePowerUpJewelList(static_cast<int>(gifts.size()));
	for (std::size_t i = 0; i < gifts.size(); i++)
		gifts[i].piece = pieces[i];
	std::erase_if(gifts, [](const Gift& gift) { return !gift.piece; });
	return gifts;
}

// The player may have made use of the chosen piece while the gift flew. Then another takes its place.
static CandyController* TakerOf(const Gift& gift)
{
	if (gift.piece && gift.piece->CanBecome(gift.powerUp))
		return gift.piece;
	CandyController* other = MainGamePlay::current->level->GetRandomNonePowerUpJewelList(1)[0];
	if (!other || !other->CanBecome(gift.powerUp))
		return nullptr;
	Effects::Show("reward", other->object->position);
	return other;
}

Routine Boosters::Bring(std::vector<Gift> gifts)
{
	co_await board.host->ShowGifts(gifts);
	std::ranges::reverse(gifts);
	for (const Gift& gift : gifts) {
		if (gift.powerUp == PlainPiece)
			continue;
		CandyController* piece = TakerOf(gift);
		while (!piece) {
			co_await NextFrame();
			piece = TakerOf(gift);
		}
		// At first it is as large as the icon that flew there.
		piece->SetPowerUp(gift.powerUp, gift.horizontal)->ShowArrival(1);
	}
}

void Boosters::GiveBoughtPieces(int purchase)
{
	board.Run(BringBought(purchase), "bought pieces");
}

Routine Boosters::BringBought(int purchase)
{
	if (purchase < 2)
		co_return;
	const Hold hold = board.holds.Take("bought pieces", 5);
	std::vector gifts = {RowLine, RowLine};
	if (purchase > 2)
		gifts.push_back(Bomb);
	// A colour bomb needs a free piece, and those are handed out first. It is brought last: should none be free yet,
	// the others do not wait for it.
	if (purchase > 3)
		gifts.insert(gifts.begin(), Colours);
	co_await Bring(FindPieces(std::move(gifts)));
}

Routine Boosters::BeginLevel(LevelStart start)
{
	co_await board.host->ShowGoals();
	// If the goals were closed at once, pieces still fall and match. A gift needs one that stays.
	if (start.twoLines || start.areaBomb || start.videoReward)
		co_await Until([this] { return !board.IsAnythingUnderWay(); });

	std::vector<Gift> gifts;
	if (start.twoLines)
		gifts = {RowLine, ColumnLine};
	if (start.areaBomb)
		gifts.push_back(Bomb);
	gifts = FindPieces(std::move(gifts));
	start.twoLines = std::ranges::count(gifts, LinePiece, &Gift::powerUp) > 0;
	start.areaBomb = std::ranges::count(gifts, AreaBomb, &Gift::powerUp) > 0;
	board.host->TakeAlong(start);
	if (start.threeMoves)
		gifts.push_back({"moves-3"});
	if (!gifts.empty()) {
		co_await Seconds(BeforeGifts);
		co_await Bring(std::move(gifts));
	}
	if (start.threeMoves)
		board.AddMoves(3);

	if (start.videoReward) {
		for (const Ref<CandyController> piece : board.level->GetRandomNonePowerUpJewelList(2)) {
			if (!piece)
				continue;
			const int end = piece->CanBecome(ColourBomb) ? ColourBomb + 1 : ColourBomb;
			const auto code = static_cast<PowerUpCode>(Random::Whole(LinePiece, end, "video reward"));
			Effects::Show("reward", piece->object->position);
			piece->SetPowerUp(code, board.NextSilver());
		}
	}
}
