#pragma once

// What is left of a broken thing: at every show the object's children get a push, turn, fall and fade. A push from
// below the middle lets what lies to the left and to the right of it turn to opposite sides, as it would with real
// splinters.

#include "engine/core/Component.h"

#include <vector>

class Debris : public Component
{
public:
	// The speed that the push gives.
	Vec2 Push = {0, 4};

	void OnEnable() override;
	void Update() override;
	// Puts the pieces back for the next show.
	void OnDisable() override;

private:
	struct Piece
	{
		Ref<Object> object;
		Vec3 place;
		float rotation;
		Vec2 speed;
		float turn;
	};
	std::vector<Piece> pieces;
	double begun = 0;
};
