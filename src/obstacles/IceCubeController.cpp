/*
 * Keeps the leaves that lie under a piece in one cell. Each hit shows an effect and takes one
 * layer; while layers remain only the picture changes, and the last hit marks the object as
 * broken, destroys it and clears the cell's entry in the level.
 */
#include "obstacles/IceCubeController.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "level/Level.h"
#include "obstacles/CollectItemController.h"
#include "pieces/Effects.h"

static const auto description =
    Describe<IceCubeController>("IceCubeController").Field("HitLives", &IceCubeController::HitLives);

std::string_view IceCubeController::NameOf(int layers)
{
	constexpr std::string_view names[] = {"Leaves", "BrownLeaves", "PileLeaves"};
	return layers >= 1 && layers <= 3 ? names[layers - 1] : std::string_view();
}

Sprite IceCubeController::PictureOf(int layers)
{
	const MainGamePlay* board = MainGamePlay::current;
	if (!board || !board->level)
		return {};
	// Pictures come in two sets of three: two layers give entry 1, or entry 4 in a Penguin level.
	const auto index = static_cast<std::size_t>(layers) - 1 + (board->level->IsLevelType("Penguin") ? 3 : 0);
	return index < board->LeaveSprite.size() ? Sprite(board->LeaveSprite[index]) : Sprite();
}

void IceCubeController::ShowLayers()
{
	const Sprite layers = PictureOf(HitLives);
	if (auto* picture = Get<SpriteRenderer>(); picture && !layers.IsEmpty())
		picture->sprite = layers;
}

void IceCubeController::OnHit()
{
	if (object->IsDying())
		return;
	MainGamePlay& board = *MainGamePlay::current;
	const bool isSnow = board.level->IsLevelType("Penguin");
	Effects::Show(isSnow ? "BreakSnow" : "BreakLeaves", object->WorldPosition());
	Effects::Sound("LeafDestroy");
	if (--HitLives > 0) {
		ShowLayers();
		board.level->Touch();
		return;
	}
	// Marked while the object still stands; CheckPenguin runs only after the cell has lost its
	// leaves.
	CollectItemController::MarkBroken(*object);
	object->Destroy();
	board.level->SetLeavesAtLocationNull(column, row);
	board.CheckPenguin(column, row);
}
