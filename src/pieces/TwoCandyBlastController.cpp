/*
 * Gives the two objects their sprites and keeps them upright, however the effect itself is turned.
 */
#include "pieces/TwoCandyBlastController.h"

#include "engine/draw/SpriteGraphic.h"

static const auto twoCandyBlastControllerDescription = Describe<TwoCandyBlastController>("TwoCandyBlastController")
                                                           .Field("Bomb1Obj", &TwoCandyBlastController::Bomb1Obj)
                                                           .Field("Bomb2Obj", &TwoCandyBlastController::Bomb2Obj);

void TwoCandyBlastController::Init(const Sprite& first, const Sprite& second)
{
	// Cancels the effect's own turn: at a rotation of 90 both get -90.
	const float upright = -object->rotation;
	SetSprite(*Bomb1Obj, first);
	SetSprite(*Bomb2Obj, second);
	Bomb1Obj->rotation = Bomb2Obj->rotation = upright;
}
