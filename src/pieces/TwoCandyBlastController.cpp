#include "pieces/TwoCandyBlastController.h"

#include "engine/draw/SpriteGraphic.h"

static const auto twoCandyBlastControllerDescription = Describe<TwoCandyBlastController>("TwoCandyBlastController")
                                                           .Field("Bomb1Obj", &TwoCandyBlastController::Bomb1Obj)
                                                           .Field("Bomb2Obj", &TwoCandyBlastController::Bomb2Obj);

void TwoCandyBlastController::Init(const Sprite& first, const Sprite& second)
{
	const float upright = -object->rotation;
	if (Bomb1Obj) {
		SetSprite(*Bomb1Obj, first);
		Bomb1Obj->rotation = upright;
	}
	if (Bomb2Obj) {
		SetSprite(*Bomb2Obj, second);
		Bomb2Obj->rotation = upright;
	}
}
