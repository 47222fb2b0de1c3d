#pragma once

// A set of cells of a board of at most 10 x 10, as the bits of one number: laying out a level compares millions of
// them.

#include "level/Level.h"

#include <algorithm>
#include <bit>
#include <cstdint>

// The smallest rectangle around some cells, its edges included.
struct Bounds
{
	int left = 0, bottom = 0, right = -1, top = -1;

	int Columns() const { return right - left + 1; }
	int Rows() const { return top - bottom + 1; }
	auto operator<=>(const Bounds&) const = default;
};

class Area
{
public:
	static constexpr int Side = 10;

	constexpr Area() = default;
	// Empty off the board.
	static constexpr Area At(int column, int row)
	{
		return column < 0 || row < 0 || column >= Side || row >= Side ? Area()
		                                                              : Area(Bits(1) << (row * Stride + column));
	}
	static constexpr Area At(Cell cell) { return At(cell.Column, cell.Row); }
	static constexpr Area Within(Bounds box)
	{
		Bits bits = 0;
		const int left = std::max(box.left, 0), right = std::min(box.right, Side - 1);
		for (int row = std::max(box.bottom, 0); row <= std::min(box.top, Side - 1) && left <= right; row++)
			bits |= Bits((2 << right) - (1 << left)) << (row * Stride);
		return Area(bits);
	}
	static constexpr Area Row(int row) { return Within({0, row, Side - 1, row}); }
	static constexpr Area Column(int column) { return Within({column, 0, column, Side - 1}); }
	// Of entries, droppers, guns.
	template <class Places>
	static Area Of(const Places& places)
	{
		Area area;
		for (const auto& place : places)
			area |= At(place.column, place.row);
		return area;
	}

	friend constexpr Area operator|(Area a, Area b) { return Area(a.bits | b.bits); }
	friend constexpr Area operator&(Area a, Area b) { return Area(a.bits & b.bits); }
	friend constexpr Area operator^(Area a, Area b) { return Area(a.bits ^ b.bits); }
	friend constexpr Area operator-(Area a, Area b) { return Area(a.bits & ~b.bits); }
	Area& operator|=(Area other) { return *this = *this | other; }
	Area& operator&=(Area other) { return *this = *this & other; }
	Area& operator-=(Area other) { return *this = *this - other; }
	auto operator<=>(const Area&) const = default;
	explicit operator bool() const { return bits != 0; }

	int Count() const { return Ones(Low()) + Ones(High()); }
	// For weighing.
	float Size() const { return static_cast<float>(Count()); }
	bool Has(Cell cell) const { return static_cast<bool>(*this & At(cell)); }
	bool Holds(Area other) const { return !(other - *this); }
	std::uint64_t Hash() const { return Low() * 0x9E3779B97F4A7C15u ^ High() * 0xC2B2AE3D27D4EB4Fu; }

	// Moved by one cell.
	Area Up() const { return Clipped(bits << Stride); }
	Area Down() const { return Area(bits >> Stride); }
	Area Left() const { return Clipped(bits >> 1); }
	Area Right() const { return Clipped(bits << 1); }
	// Nothing may leave the board.
	Area Moved(int columns, int rows) const { return Area(bits << (rows * Stride + columns)); }

	Area Beside() const { return Left() | Right(); }
	Area Grown() const { return *this | Beside() | Up() | Down(); }
	// The cells that touch one of its cells, also at a corner; its own only if they do.
	Area Touching() const { return Beside() | (*this | Beside()).Up() | (*this | Beside()).Down(); }
	Area Shrunk() const { return *this & Left() & Right() & Up() & Down(); }
	// Its cells that hang together with those of `seed`.
	Area Piece(Area seed) const
	{
		for (Area before; before != seed;)
			seed = (before = seed).Grown() & *this;
		return seed;
	}

	// The middles of all its lines of three: where a match can be.
	Area AcrossMiddles() const { return *this & Left() & Right(); }
	Area UprightMiddles() const { return *this & Up() & Down(); }
	int Lines() const { return AcrossMiddles().Count() + UprightMiddles().Count(); }
	// Its cells that lie in no such line.
	Area Nooks() const
	{
		const Area across = AcrossMiddles(), upright = UprightMiddles();
		return *this - across - across.Beside() - upright - upright.Up() - upright.Down();
	}
	// How often its edge turns.
	int Corners() const
	{
		const Bits pairs = bits ^ bits << 1;
		return Area(pairs ^ pairs << Stride).Count();
	}

	Bounds Box() const
	{
		Bounds box{Side, Side, -1, -1};
		unsigned columns = 0;
		for (int row = 0; row < Side; row++)
			if (const unsigned line = Line(row)) {
				box.bottom = std::min(box.bottom, row);
				box.top = row;
				columns |= line;
			}
		box.left = std::countr_zero(columns);
		box.right = static_cast<int>(std::bit_width(columns)) - 1;
		return box;
	}
	float MeanRow() const
	{
		int sum = 0;
		for (int row = 1; row < Side; row++)
			sum += row * Ones(Line(row));
		return static_cast<float>(sum) / std::max(Size(), 1.0f);
	}
	// Upside down between two rows; what lies outside them is lost.
	Area Flipped(int bottom, int top) const
	{
		Bits flipped = 0;
		for (int row = bottom; row <= top; row++)
			flipped |= Bits(Line(row)) << ((bottom + top - row) * Stride);
		return Area(flipped);
	}
	Area Mirrored(int left, int right) const
	{
		Area mirrored;
		for (const Cell cell : *this)
			mirrored |= At(left + right - cell.Column, cell.Row);
		return mirrored;
	}

	// Row by row from the bottom.
	struct Iterator
	{
		unsigned __int128 rest;
		Cell operator*() const { return Area(rest).First(); }
		void operator++() { rest &= rest - 1; }
		bool operator==(const Iterator&) const = default;
	};
	Iterator begin() const { return {bits}; }
	Iterator end() const { return {0}; }
	Cell First() const
	{
		const int index = Low() ? std::countr_zero(Low()) : 64 + std::countr_zero(High());
		return {index % Stride, index / Stride};
	}

private:
	using Bits = unsigned __int128;
	static constexpr int Stride = Side + 1; // a spare column keeps the rows apart

	explicit constexpr Area(Bits bits) : bits(bits) {}
	static Area Clipped(Bits bits)
	{
		constexpr Bits board = [] {
			Bits all = 0;
			for (int row = 0; row < Side; row++)
				all |= Bits((1 << Side) - 1) << (row * Stride);
			return all;
		}();
		return Area(bits & board);
	}
	// Without a processor chosen, std::popcount is a call.
	static int Ones(std::uint64_t word)
	{
		word -= word >> 1 & 0x5555555555555555u;
		word = (word & 0x3333333333333333u) + (word >> 2 & 0x3333333333333333u);
		return static_cast<int>(((word + (word >> 4)) & 0x0F0F0F0F0F0F0F0Fu) * 0x0101010101010101u >> 56);
	}
	std::uint64_t Low() const { return static_cast<std::uint64_t>(bits); }
	std::uint64_t High() const { return static_cast<std::uint64_t>(bits >> 64); }
	unsigned Line(int row) const { return static_cast<unsigned>(bits >> (row * Stride)) & ((1u << Side) - 1); }

	Bits bits = 0;
};
