#pragma once

// "More stars": the passed levels that still lack some, in rows. A tap on one opens its start window.

#include "engine/core/Component.h"
#include "engine/ui/ScrollList.h"

#include <vector>

class LevelBtnController;

class CollectStarController : public Component
{
public:
	Ref<ScrollList> Content;
	Ref<Object> Words;
	Ref<Object> AllWon; // in place of an empty list
	std::vector<int> levels;

	void Awake() override;
};

class CollectStarRow : public Component, public ScrollCell
{
public:
	static constexpr int Columns = 4;
	std::vector<Ref<LevelBtnController>> Levels;

	void ScrollCellIndex(int index) override;
};
