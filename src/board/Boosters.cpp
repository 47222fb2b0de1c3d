#include "board/Boosters.h"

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

namespace {

constexpr float HammerFalls = 0.2f;
constexpr float BeforeGifts = 0.1f;

using Piece = Ref<CandyController>;

} // namespace

void Boosters::Apply(CandyController& piece, std::string_view booster)
{
	if (booster == "Lightening") {
		Hammer(piece.Column(), piece.Row());
		return;
	}
	if (!piece.IsPlain())
		return;
	board.hints->Forget();
	if (booster == "SilverBooster")
		piece.SetPowerUp(LinePiece, board.NextSilver());
	else if (booster == "GoldBooster")
		piece.SetPowerUp(AreaBomb, false);
	else if (booster == "OrbBooster")
		piece.SetPowerUp(ColourBomb, false);
	else
		return;
	if (booster != "OrbBooster")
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
		monster->OnHit(1);
	} else if (CandyController* piece = level.GetJewel(column, row)) {
		const bool spreads = level.GetLeavesSpreadAtLocation(column, row) ||
		    (piece->PowerUp == AreaBomb && level.GetLeavesSpreadAtLocationBomb(column, row, false));
		piece->OnHit({.delay = 0.1f, .spreadsLeaves = spreads});
	} else if (Block* block = level.GetBlockAtLocation(column, row)) {
		block->OnHit({.powerup = 1});
	} else if (IceCubeController* leaves = level.GetLeavesAtLocation(column, row)) {
		if (!level.IsCellLocked(column, row))
			leaves->OnHit();
	}
}

Routine Boosters::DefuseBombs()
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

static void AddGift(std::vector<Gift>& gifts, const char* icon, CandyController* piece)
{
	if (piece)
		gifts.push_back({icon, piece});
}

Routine Boosters::Bring(std::vector<Gift> gifts)
{
	co_await board.host->ShowGifts(gifts);
	for (const auto& [name, piece] : gifts) {
		const std::string_view icon = name;
		const int kind = icon == "bomb" ? AreaBomb : icon == "colour-bomb" ? ColourBomb : LinePiece;
		if (piece)
			piece->SetPowerUp(kind, icon == "line-h");
	}
}

Routine Boosters::GiveBoughtPieces(int purchase)
{
	if (purchase < 2)
		co_return;
	const Hold hold = board.holds.Take("bought pieces", 5);
	const auto pieces = board.level->GetRandomNonePowerUpJewelList(4);
	std::vector<Gift> gifts;
	AddGift(gifts, "line-h", pieces[0]);
	AddGift(gifts, "line-h", pieces[1]);
	if (purchase > 3)
		AddGift(gifts, "colour-bomb", pieces[2]);
	if (purchase > 2)
		AddGift(gifts, "bomb", pieces[3]);
	co_await Bring(std::move(gifts));
}

Routine Boosters::BeginLevel(LevelStart start)
{
	const Level& level = *board.level;
	co_await board.host->ShowGoals();

	std::vector<CandyController*> pieces;
	if (start.twoLines || start.areaBomb)
		pieces = level.GetRandomNonePowerUpJewelList(4);
	std::vector<Gift> gifts;
	if (start.twoLines) {
		AddGift(gifts, "line-h", pieces[0]);
		AddGift(gifts, "line-v", pieces[1]);
	}
	if (start.threeMoves)
		gifts.push_back({"moves-3", nullptr});
	if (start.areaBomb)
		AddGift(gifts, "bomb", pieces[3]);
	if (!gifts.empty()) {
		co_await Seconds(BeforeGifts);
		co_await Bring(std::move(gifts));
	}
	if (start.threeMoves)
		board.AddMoves(3);

	if (start.videoReward) {
		for (const Piece piece : level.GetRandomNonePowerUpJewelList(2)) {
			if (!piece)
				continue;
			const int code = Random::Whole(LinePiece, ColourBomb + 1, "video reward");
			Effects::Show("reward", piece->object->position);
			piece->SetPowerUp(code, board.NextSilver());
		}
	}
	board.introOver = true;
}

Routine Boosters::Sweep()
{
	const Level& level = *board.level;
	for (int column = 0; column < level.Columns; column++) {
		board.AllowMove = false;
		for (int row = 0; row < level.Rows; row++) {
			if (FlyingMonster* monster = level.GetGhostAtLocation(column, row)) {
				monster->OnHit(1);
			} else if (Block* block = level.GetBlockAtLocation(column, row)) {
				block->OnHit({.neighbor = true, .powerup = 1, .everywhere = true});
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
