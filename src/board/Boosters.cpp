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

Routine Boosters::GiveBoughtPieces(int purchase)
{
	if (purchase < 2)
		co_return;
	const Hold hold = board.holds.Take("bought pieces", 5);
	std::vector<Piece> pieces;
	for (CandyController* piece : board.level->GetRandomNonePowerUpJewelList(4))
		pieces.emplace_back(piece);
	pieces.resize(4);
	if (purchase == 2 || purchase == 3)
		pieces[2] = nullptr;
	if (purchase == 2)
		pieces[3] = nullptr;
	constexpr const char* icons[] = {"line-h", "line-h", "colour-bomb", "bomb"};
	constexpr int codes[] = {LinePiece, LinePiece, ColourBomb, AreaBomb};
	std::vector<Gift> gifts;
	for (std::size_t i = 0; i < 4; i++)
		if (pieces[i])
			gifts.push_back({icons[i], pieces[i]});
	co_await board.host->ShowGifts(std::move(gifts));
	for (std::size_t i = 0; i < 4; i++)
		if (pieces[i])
			pieces[i]->SetPowerUp(codes[i], true);
}

Routine Boosters::BeginLevel(LevelStart start)
{
	const Level& level = *board.level;
	co_await board.host->ShowGoals();

	std::vector<Piece> pieces(4);
	std::vector<Gift> gifts;
	const auto give = [&gifts](const char* icon, const Piece& piece) {
		if (piece)
			gifts.push_back({icon, piece});
	};
	if (start.twoLines || start.areaBomb) {
		std::size_t next = 0;
		for (CandyController* piece : level.GetRandomNonePowerUpJewelList(4))
			pieces[next++] = piece;
	}
	if (start.twoLines) {
		give("line-h", pieces[0]);
		give("line-v", pieces[1]);
	}
	if (start.threeMoves)
		gifts.push_back({"moves-3", nullptr});
	if (start.areaBomb)
		give("bomb", pieces[3]);
	if (!gifts.empty()) {
		co_await Seconds(BeforeGifts);
		co_await board.host->ShowGifts(std::move(gifts));
	}
	if (start.twoLines) {
		if (pieces[0])
			pieces[0]->SetPowerUp(LinePiece, true);
		if (pieces[1])
			pieces[1]->SetPowerUp(LinePiece, false);
	}
	if (start.threeMoves)
		board.AddMoves(3);
	if (start.areaBomb && pieces[3])
		pieces[3]->SetPowerUp(AreaBomb, false);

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
