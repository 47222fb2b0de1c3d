#pragma once

// A list of any length of which only the rows in view exist; a row that leaves is used again for one that comes. All
// rows are as large as the first. A component of the row hears which item it shows:
//
//	class FriendRow : public Component, public ScrollCell
//	{
//		void ScrollCellIndex(int index) override { name->text = friends[index].name; }
//	};

#include "engine/core/Template.h"
#include "engine/ui/ScrollArea.h"

#include <deque>

class ScrollCell
{
public:
	virtual ~ScrollCell() = default;
	virtual void ScrollCellIndex(int index) = 0;
	// The row has left the view.
	virtual void ScrollCellReturn() {}
};

class ScrollList : public ScrollArea
{
public:
	Template cell;
	// After a change, call RefillCells.
	int totalCount = 0;
	// Between two rows.
	float gap = 0;
	// How far the view goes beyond the first and the last row, for what the rows at the ends carry there.
	float roomBefore = 0;
	float roomBehind = 0;
	// How far a row sticks out over the one before it, as a part of its length: it stays until that has left, too.
	float overhang = 0;

	// Makes the rows anew, beginning with that item.
	void RefillCells(int from = 0);
	// Fills the rows in view again, without moving.
	void RefreshCells();
	// That item comes to the beginning of the view, or as near as the end of the list allows.
	void ScrollToCell(int index, float seconds);
	// The shown row of an item; none if it is out of view.
	Object* CellOf(int index) const;
	// For tests: the first such item, and how many there are.
	int FirstShown() const { return first; }
	int ShownCount() const { return static_cast<int>(cells.size()); }

	Vec2 Range() const override { return ScrollArea::Range() + Vec2{0, roomBehind}; }
	void Start() override;
	void Update() override;

protected:
	void OnMoved() override { Arrange(); }
	Vec2 Lowest() const override { return {0, -roomBefore}; }

private:
	// Makes and gives back rows until just those in view exist.
	void Arrange();
	// The row before the first or behind the last.
	void Add(int index);
	void GiveBack(Object& row);
	void Place(Object& row, int index) const;

	std::deque<Ref<Object>> cells;
	std::vector<Ref<Object>> pool;
	int first = 0;
	// From one row to the next; 0 until the first one has been made.
	float step = 0;
};
