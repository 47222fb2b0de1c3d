/*
 * Darkens the board during a lesson and leaves open the cells that a step is about. CoverBoard
 * makes the covers and must run before Light, which only switches covers that exist already. Light
 * also pulses blocks or sets markers, depending on the kind of step. Update holds covers and
 * markers over their cells, and Lift fades the dark away.
 */
#include "hud/lessons/LessonShade.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/motion/Tween.h"
#include "hud/Fade.h"
#include "hud/lessons/Lessons.h"
#include "level/Machines.h"
#include "obstacles/blocks/Frog.h"

#include <algorithm>

static const auto lessonShadeDescription = Describe<LessonShade>("LessonShade")
                                               .Field("Mask", &LessonShade::MaskBg)
                                               .Field("Shade", &LessonShade::Shade)
                                               .Field("CellOverGround", &LessonShade::CellOverGround)
                                               .Field("Marker", &LessonShade::elfPrefab);

static const Frog* BlockAt(Cell cell)
{
	// Null for a cell without a block, and also for a block that is not a Frog.
	return dynamic_cast<const Frog*>(MainGamePlay::current->level->GetBlockAtLocation(cell.Column, cell.Row));
}

static void PulseBlock(const Block& block)
{
	const Vec2 size = block.object->scale;
	Tween(block.object).ScaleTo(size * 0.8f, 0.5f).ScaleTo(size, 0.3f).Repeat(2);
}

// What the step is about may be gone from its cell.
static bool Stands(LessonStep::Kind kind, Cell cell)
{
	// Cells and Blocks are lit whatever is there; kinds not named here need a piece in the cell.
	switch (kind) {
	case LessonStep::Marked:
		return BlockAt(cell);
	case LessonStep::Tiles:
		return dynamic_cast<const PuzzleTile*>(BlockAt(cell));
	case LessonStep::Cells:
	case LessonStep::Blocks:
		return true;
	default:
		return MainGamePlay::current->level->GetJewel(cell.Column, cell.Row);
	}
}

void LessonShade::CoverBoard()
{
	const Level& level = *MainGamePlay::current->level;
	// Null cells get no cover, so a step that names one changes nothing there.
	for (int column = 0; column < level.Columns; column++)
		for (int row = 0; row < level.Rows; row++)
			if (!level.IsNullCell(column, row))
				cellOvergrounds.push_back({{column, row}, CellOverGround.Make(Shade)});
}

void LessonShade::Light(const LessonStep& step, bool darkensScenery)
{
	Fade(MaskBg, darkensScenery);
	Fade(Shade, true);
	// The list is emptied before its markers are destroyed, so Update finds none of the old ones
	// in it.
	for (const Overlay& marker : std::exchange(elfs, {}))
		marker.object->Destroy();
	for (const Overlay& overlay : cellOvergrounds) {
		const Cell cell = overlay.cell;
		// Cells in others are lit without a check; those in cells only while their subject still
		// stands.
		const bool lit = std::ranges::count(step.others, cell) > 0 ||
		    (std::ranges::count(step.cells, cell) > 0 && Stands(step.kind, cell));
		overlay.object->SetActive(!lit);
		if (!lit)
			continue;
		if (const Frog* block = step.kind == LessonStep::Blocks ? BlockAt(cell) : nullptr)
			PulseBlock(*block);
		if (step.kind == LessonStep::Marked)
			elfs.push_back({cell, elfPrefab.Make(Shade)});
	}
	// Puts new markers in their places now, not a frame later.
	Update();
}

void LessonShade::Lift() const
{
	Fade(MaskBg, false);
	Fade(Shade, false);
}

// It stands on the canvas but belongs to the board, which moves when the window changes its shape.
void LessonShade::Update()
{
	// Cancels the scale of the Shade: at 0.5 the covers get 2 and stay one unit wide in the world.
	const float size = 1 / Shade->WorldScale().x;
	for (const auto* overlays : {&cellOvergrounds, &elfs}) {
		for (const auto& [cell, overlay] : *overlays) {
			overlay->SetWorldPosition(PlaceOf(cell.Column, cell.Row));
			overlay->scale = {size, size};
		}
	}
}
