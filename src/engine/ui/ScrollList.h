#pragma once

// A list of any length of which only the rows in view exist; a row that leaves is used again for one that comes. All
// rows are as large as the first. The simplest list has a `cell` template and a `totalCount`; each row hears which item
// it shows:
//
//	class FriendRow : public Component, public ScrollCell
//	{
//		void ScrollCellIndex(int index) override { name->text = friends[index].name; }
//	};
//
// Whoever wants to choose, keep or fill the rows itself is a ScrollSource on the list's object.

#include "engine/core/Template.h"
#include "engine/ui/ScrollArea.h"

#include <deque>

// A component of a row.
class ScrollCell
{
public:
	virtual ~ScrollCell() = default;
	virtual void ScrollCellIndex(int index) = 0;
	// The row has left the view.
	virtual void ScrollCellReturn() {}
};

// Tells all ScrollCells of an object; there may be none.
void SendCellIndex(const Object& cell, int index);
void SendCellReturn(const Object& cell);

class ScrollSource
{
public:
	virtual ~ScrollSource() = default;
	// A shown object for that item, new or used before. The list puts it in its place.
	virtual Object* GetObject(int index) = 0;
	virtual void ReturnObject(Object* cell) = 0;
	virtual void ProvideData(Object* cell, int index) { SendCellIndex(*cell, index); }
};

class ScrollList : public ScrollArea
{
public:
	Template cell;
	// -1 for a list without ends.
	int totalCount = 0;
	// Between two rows.
	float gap = 0;
	// How far the view goes beyond the first and the last row, for what the rows at the ends carry there.
	float roomBefore = 0;
	float roomBehind = 0;

	// Makes the rows anew, beginning with that item.
	void RefillCells(int from = 0);
	// Fills the rows in view again, without moving.
	void RefreshCells();
	// That item comes to the beginning of the view, or as near as the end of the list allows.
	void ScrollToCell(int index, float seconds);
	// What tests look at: the shown row of an item, none if it is out of view, and the first such item.
	Object* CellOf(int index) const;
	int FirstShown() const { return first; }
	int ShownCount() const { return static_cast<int>(cells.size()); }

	Vec2 Range() const override;
	void Start() override;
	void Update() override;

protected:
	void OnMoved() override { Arrange(); }
	Vec2 Lowest() const override;

private:
	// Makes the rows from `cell`, where nobody else does.
	class FromTemplate final : public ScrollSource
	{
	public:
		explicit FromTemplate(const ScrollList& list) : list(list) {}
		Object* GetObject(int index) override;
		void ReturnObject(Object* cell) override;

	private:
		const ScrollList& list;
		std::vector<Ref<Object>> pool;
	};
	ScrollSource& Source();
	// The content becomes as large as all rows together.
	void FitContent();
	// Makes and gives back rows until just those in view exist.
	void Arrange();
	// The first item in view, and the one behind the last.
	std::pair<int, int> InView() const;
	// The row before the first or behind the last. False if there is none to be had.
	bool Add(int index);
	void Provide(Object& made, int index);
	void GiveBack(Object* used);
	void Place(Object& made, int index) const;
	Vec2 Along(float distance) const;
	float Distance(Vec2 way) const { return vertical ? way.y : way.x; }

	FromTemplate fromTemplate{*this};
	std::deque<Ref<Object>> cells;
	int first = 0;
	// From one row to the next; 0 until the first one has been made.
	float step = 0;
	// What the rows were arranged for.
	Vec2 arrangedView;
	int arrangedCount = 0;
	bool arranging = false;
};
