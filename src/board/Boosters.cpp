#include "board/Boosters.h"

#include "board/Dealing.h"
#include "board/Hints.h"
#include "board/MainGamePlay.h"
#include "board/Turn.h"
#include "engine/core/Random.h"
#include "level/Level.h"
#include "obstacles/Block.h"
#include "obstacles/fixtures/IceCubeController.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/BombController.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>

namespace {

constexpr float HammerFalls = 0.2f;
constexpr float BeforeGifts = 0.1f;

using Piece = Ref<CandyController>;

// `piece` is the one that lies there openly.
bool TakesHammer(const Level& level, const CandyController* piece, int column, int row)
{
	const FlightTarget* target = level.GetGhostAtLocation(column, row);
	if (!target)
		target = piece;
	if (!target)
		target = level.GetBlockAtLocation(column, row);
	return target ? target->FeelsHits() : level.GetLeavesAtLocation(column, row) && !level.IsCellLocked(column, row);
}

} // namespace

void Boosters::Use(std::string_view booster, int column, int row)
{
	CandyController* piece = board.level->GetJewel(column, row);
	if (piece && piece->IsReinforce())
		piece = nullptr;
	if (booster == "Lightening") {
		if (!TakesHammer(*board.level, piece, column, row))
			return;
		Hammer(column, row);
	} else if (piece) {
		Apply(*piece, booster);
	} else {
		return;
	}
	// One that the piece cannot take waits for another tap.
	if (board.host->ActiveBooster().empty())
		board.host->LessonStepDone();
}

void Boosters::Apply(CandyController& piece, std::string_view booster)
{
	const int kind = booster == "SilverBooster" ? LinePiece
	    : booster == "GoldBooster"              ? AreaBomb
	    : booster == "OrbBooster"               ? ColourBomb
	                                            : PlainPiece;
	if (kind == PlainPiece)
		return;
	if (!piece.CanBecome(kind)) {
		piece.SetJewelShakeAni();
		Effects::Sound("IncorrectMove");
		return;
	}
	board.hints->Forget();
	piece.SetPowerUp(kind, kind == LinePiece && board.NextSilver());
	if (kind != ColourBomb)
		Effects::Show("slam", piece.object->position);
	board.host->SpendBooster(booster);
	board.host->CancelBoosters();
}

void Boosters::Hammer(int column, int row)
{
	board.hints->Forget();
	board.Run(Strike(column, row));
	board.host->SpendBooster("Lightening");
	board.host->CancelBoosters();
}

Routine Boosters::Strike(int column, int row)
{
	const Level& level = *board.level;
	Effects::Show("hammer", PlaceOf(column, row));
	const Turn::Playing busy(*board.turn);
	board.OnJewelMove();
	co_await Seconds(HammerFalls);
	Effects::Sound("BombExplosion");
	Effects::Shake();
	if (FlyingMonster* monster = level.GetGhostAtLocation(column, row)) {
		monster->OnHit(Force::Special);
	} else if (CandyController* piece = level.GetJewel(column, row)) {
		const bool spreads = level.GetLeavesSpreadAtLocation(column, row) ||
		    (piece->PowerUp == AreaBomb && level.GetLeavesSpreadAtLocationBomb(column, row, false));
		piece->OnHit({.delay = 0.1f, .spreadsLeaves = spreads});
	} else if (Block* block = level.GetBlockAtLocation(column, row)) {
		block->OnHit({.force = Force::Special});
	} else if (IceCubeController* leaves = level.GetLeavesAtLocation(column, row)) {
		if (!level.IsCellLocked(column, row))
			leaves->OnHit();
	}
}

void Boosters::Storm()
{
	board.hints->Forget();
	board.dealing->DealAnew(false);
	board.host->SpendBooster("Storm");
	board.host->CancelBoosters();
}

void Boosters::AddMoves(int moves)
{
	board.host->SpendBooster("FiveMoves");
	board.AddMoves(moves);
	board.host->CancelBoosters();
}

void Boosters::DefuseBombs()
{
	board.Run(Defuse(), "defuse");
}

Routine Boosters::Defuse()
{
	defusing = true;
	std::vector<Piece> bombs;
	PlayPoolFactory::current->ForEach([&](CandyController& piece) {
		if (piece.BombPref && piece.BombPref->HasRunOut()) {
			bombs.emplace_back(&piece);
			Effects::Show("thunderbolt", piece.object->position);
		}
	});
	co_await Seconds(0.5f);
	for (const Piece& bomb : bombs)
		if (bomb && bomb->IsActive)
			bomb->OnHit({.throughLock = true});
	defusing = false;
}

std::vector<Gift> Boosters::Choose(const std::vector<const char*>& icons) const
{
	const auto pieces = board.level->GetRandomNonePowerUpJewelList(static_cast<int>(icons.size()));
	std::vector<Gift> gifts;
	for (std::size_t i = 0; i < icons.size(); i++)
		if (pieces[i])
			gifts.push_back({icons[i], pieces[i]});
	return gifts;
}

// The player may have made use of the chosen piece while the gift flew. Then another takes its place.
static CandyController* TakerOf(const Gift& gift, int kind)
{
	if (gift.piece && gift.piece->CanBecome(kind))
		return gift.piece;
	CandyController* other = MainGamePlay::current->level->GetRandomNonePowerUpJewelList(1)[0];
	if (!other || !other->CanBecome(kind))
		return nullptr;
	Effects::Show("reward", other->object->position);
	return other;
}

Routine Boosters::Bring(std::vector<Gift> gifts)
{
	co_await board.host->ShowGifts(gifts);
	std::ranges::reverse(gifts);
	for (const Gift& gift : gifts) {
		const std::string_view icon = gift.icon;
		if (icon == "moves-3")
			continue;
		const int kind = icon == "bomb" ? AreaBomb : icon == "colour-bomb" ? ColourBomb : LinePiece;
		CandyController* piece = nullptr;
		co_await Until([&gift, &piece, kind] { return (piece = TakerOf(gift, kind)) != nullptr; });
		// As large as what has flown there.
		piece->SetPowerUp(kind, icon == "line-h")->ShowArrival(1);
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
	std::vector icons = {"line-h", "line-h"};
	if (purchase > 2)
		icons.push_back("bomb");
	// It needs a free piece, and those come first. Should there be none yet, the others do not wait for it.
	if (purchase > 3)
		icons.insert(icons.begin(), "colour-bomb");
	co_await Bring(Choose(icons));
}

Routine Boosters::BeginLevel(LevelStart start)
{
	co_await board.host->ShowGoals();
	// Whoever sends them away at once still sees pieces fall and match, and a gift wants one that stays.
	if (start.twoLines || start.areaBomb || start.videoReward)
		co_await Until([this] { return board.turn->HasSettled() && !board.holds.Any(); });

	std::vector<const char*> icons;
	if (start.twoLines)
		icons = {"line-h", "line-v"};
	if (start.areaBomb)
		icons.push_back("bomb");
	std::vector<Gift> gifts = Choose(icons);
	const auto comes = [&gifts](std::string_view icon) { return std::ranges::count(gifts, icon, &Gift::icon) > 0; };
	start.twoLines = comes("line-h");
	start.areaBomb = comes("bomb");
	board.host->TakeAlong(start);
	if (start.threeMoves)
		gifts.push_back({"moves-3", nullptr});
	if (!gifts.empty()) {
		co_await Seconds(BeforeGifts);
		co_await Bring(std::move(gifts));
	}
	if (start.threeMoves)
		board.AddMoves(3);

	if (start.videoReward) {
		for (const Piece piece : board.level->GetRandomNonePowerUpJewelList(2)) {
			if (!piece)
				continue;
			const int code =
			    Random::Whole(LinePiece, piece->CanBecome(ColourBomb) ? ColourBomb + 1 : ColourBomb, "video reward");
			Effects::Show("reward", piece->object->position);
			piece->SetPowerUp(code, board.NextSilver());
		}
	}
}

void Boosters::Sweep()
{
	board.host->SpendBooster("Storm");
	board.Run(SweepColumns(), "sweep");
	board.host->CancelBoosters();
}

Routine Boosters::SweepColumns()
{
	const Level& level = *board.level;
	for (int column = 0; column < level.Columns; column++) {
		board.AllowMove = false;
		for (int row = 0; row < level.Rows; row++) {
			if (FlyingMonster* monster = level.GetGhostAtLocation(column, row)) {
				monster->OnHit(Force::Special);
			} else if (Block* block = level.GetBlockAtLocation(column, row)) {
				block->OnHit({.neighbor = true, .force = Force::Special, .everywhere = true});
			} else if (CandyController* piece = level.GetJewel(column, row)) {
				Effects::Show("thunderbolt", piece->object->position);
				piece->OnHit({});
			}
		}
		Effects::Sound("BombExplosion");
		co_await NextFrame();
		board.AllowMove = true;
	}
}
