#pragma once

// One value for each cell of a board, addressed by column and row; row 0 is the bottom row. Asking for a cell off the
// board is a mistake of the caller and throws: test with Has() first, or ask Level, which answers for every cell.

#include <stdexcept>
#include <type_traits>
#include <vector>

template <class T>
class Grid
{
	static_assert(!std::is_same_v<T, bool>, "std::vector<bool> gives no references: use char");

public:
	Grid() = default;
	Grid(int columns, int rows, const T& value = T())
	    : columns(columns), rows(rows), cells(static_cast<std::size_t>(columns) * rows, value)
	{}

	int Columns() const { return columns; }
	int Rows() const { return rows; }
	bool Has(int column, int row) const { return column >= 0 && row >= 0 && column < columns && row < rows; }

	T& operator()(int column, int row) { return cells[Index(column, row)]; }
	const T& operator()(int column, int row) const { return cells[Index(column, row)]; }

	bool operator==(const Grid&) const = default;

private:
	std::size_t Index(int column, int row) const
	{
		if (!Has(column, row))
			throw std::out_of_range("a cell off the board");
		return static_cast<std::size_t>(column) * rows + row;
	}

	int columns = 0;
	int rows = 0;
	std::vector<T> cells;
};
