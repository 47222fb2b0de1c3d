#pragma once

// What a colour bomb does when it goes off. That depends on the piece with which it has changed places.

#include "engine/core/Routine.h"
#include "level/Match.h"
#include "pieces/PieceHit.h"

#include <string>
#include <vector>

// The partner as it was when the bomb was hit. Once the bomb goes off, that piece may be gone, or something else.
struct BombPartner
{
	explicit BombPartner(const Ref<CandyController>& piece);

	Ref<CandyController> piece;
	std::string color; // empty without a partner
	PowerUpCode powerUp = PlainPiece;
	bool flies = false;
};

Routine GoOffAsColourBomb(CandyController& bomb, const PieceHit& hit, const BombPartner& partner);

// The pieces that a colour bomb is about to strike, in that order. Lines and blasts pass over them and no portal takes
// them away until they are struck, or until the bomb is gone. A piece that another one replaces meanwhile hands on its
// place.
class Chosen
{
public:
	Chosen();
	~Chosen();
	Chosen(const Chosen&) = delete;

	std::vector<Ref<CandyController>> pieces;

	static bool Has(const CandyController& piece);
	static void Replace(const CandyController& piece, CandyController& by);

private:
	static inline std::vector<Chosen*> all;
};
