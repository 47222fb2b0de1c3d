#pragma once

// The dark of a lesson: it lies over all cells of the board but those that the lesson is about, and over the scenery.

#include "engine/core/Template.h"
#include "level/Level.h"

#include <vector>

struct LessonStep;

class LessonShade : public Component
{
public:
	Ref<Object> MaskBg; // darkens the scenery, behind the board
	Ref<Object> Shade;  // holds what darkens each cell
	Template CellOverGround;
	Template elfPrefab; // marks a cell

	// Once there is a board, and before anything is lit.
	void CoverBoard();
	void Light(const LessonStep& step, bool darkensScenery);
	void Lift() const;

	void Update() override;

private:
	struct Overlay
	{
		Cell cell;
		Ref<Object> object;
	};
	std::vector<Overlay> cellOvergrounds;
	std::vector<Overlay> elfs;
};
