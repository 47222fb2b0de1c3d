/*
 * Builds the stock of figures on the first request and hands out the same list from then on. A
 * figure may come from a rule, which names the boxes that suit it and decides cell by cell what is
 * filled, so that one entry yields shapes of many sizes, with turned copies if asked. Or it comes
 * from small pictures in text, each of which gives two shapes: a symmetric one gets a widened
 * twin, one that faces a side gets a mirrored twin. Row 0 is the bottom row throughout.
 */
#include "layout/Motifs.h"

#include <cstdlib>
#include <set>

namespace {

// One cell of a box that is being filled.
struct Spot
{
	// Column and row of the cell, counted from the bottom left corner, then the size of the box. x
	// runs from 0 to w - 1 and y from 0 to h - 1, which keeps the distances below from turning
	// negative. Rule fills in the four by position, so their order matters.
	int x, y, w, h;

	// Steps to the nearer side, and to the nearer of top and bottom.
	int Side() const { return std::min(x, w - 1 - x); }
	// Side() and End() together cut corners: a sum of at least 1 drops one cell at each corner, as
	// in "oval", and a sum of at least 2 drops three, as in "gem": (0, 0), (1, 0) and (0, 1) at
	// the lower left.
	int End() const { return std::min(y, h - 1 - y); }
	// 0 on the outermost ring of cells, 1 on the next one in. "frame" takes the cells with 0 and
	// "wall" those up to 1, so the smallest wall, 7 by 7, still has a hole of 3 by 3.
	int Rim() const { return std::min(Side(), End()); }
	// Whole steps from the middle column or columns, and rows.
	int Dx() const { return (w - 1) / 2 - Side(); }
	// Integer division makes both middle rows of an even height count as 0. With h = 6 the rows
	// give 2, 1, 0, 0, 1, 2, and with h = 5 they give 2, 1, 0, 1, 2. So the beam of a "cross" is
	// one row thick at odd heights and two at even ones, and symmetric in both.
	int Dy() const { return (h - 1) / 2 - End(); }
	// Counts down from the top row, which has 0, to the bottom row with h - 1. Using it in place
	// of y turns a figure upside down: "pyramid" narrows with y, "funnel" with Below().
	int Below() const { return h - 1 - y; }
};

using Suits = bool (*)(int w, int h);
using Fills = bool (*)(Spot);

// Counts the odd middle cell in, so 5 and 6 both give 3. Dx() runs from 0 to Half(w) - 1, and
// therefore Dx() + Dy() < Half(w) ends a diamond exactly at the edge of its box. That holds on
// both axes only if Half(w) == Half(h): 5 by 6 will do, but in a box of 4 by 5 the top and bottom
// rows would stay empty.
constexpr int Half(int length)
{
	return (length + 1) / 2;
}

// Which turned copies Rule adds to a shape. For a figure that is the same left and right a flip is
// enough; FourWays is for those that lean to one side.
enum Turns
{
	// Just as the rule fills it. Being the default, it also serves figures that have a clear top
	// and bottom, such as the pyramid.
	Upright,
	// Adds the copy upside down: "chevron" has its point at the bottom by its rule, and at the top
	// by this.
	AlsoFlipped,
	// Adds the flipped, the mirrored and the doubly turned copy, so "wings" needs a rule for the
	// lower left corner alone.
	FourWays
};

// Tries the rule on box after box and collects the shapes. `suits` and `fills` are plain function
// pointers, so the lambdas passed in cannot capture anything and must work from the box and the
// cell alone. A rule that suits no box gives a motif without shapes.
Motif Rule(std::string_view name, float cost, int traits, Suits suits, Fills fills, Turns turns = Upright)
{
	// The set drops duplicates, which turning easily makes. A "diagonal" of 2 by 2 turned four
	// ways gives just two shapes: its mirrored copy equals the flipped one, and turning it both
	// ways brings back the first.
	std::set<Area> shapes;
	// Area::Side itself is included. A rule without an upper limit, such as "block", thus gets a
	// shape for each pair of sides from 2 up to there.
	for (int w = 1; w <= Area::Side; w++)
		for (int h = 1; h <= Area::Side; h++) {
			// Asked before any cell is, so `fills` may count on what `suits` demands. "waves"
			// takes 3 off the height and "ribbon" takes off Half(w), and in both `suits` keeps the
			// difference from going below zero.
			if (!suits(w, h))
				continue;
			Area shape;
			// The bounds are inclusive, hence the - 1.
			for (const Cell cell : Area::Within({0, 0, w - 1, h - 1}))
				if (fills({cell.Column, cell.Row, w, h}))
					shape |= Area::At(cell);
			shapes.insert(shape);
			// Row 0 and row h - 1 change places, so the copy stays within the same box. FourWays
			// comes through here too, as only Upright is kept out.
			if (turns != Upright)
				shapes.insert(shape.Flipped(0, h - 1));
			// The mirrored copy, and that one flipped as well. With the two shapes from above this
			// makes four, so the full corner of a "slope" comes in each of the four places.
			if (turns == FourWays)
				shapes.insert({shape.Mirrored(0, w - 1), shape.Mirrored(0, w - 1).Flipped(0, h - 1)});
		}
	// The shapes leave the set in the order by which Area sorts, whatever order the loops made
	// them in.
	return {name, cost, traits, {shapes.begin(), shapes.end()}};
}

// Rows from the top, with blanks between them. One of an odd width also comes with its middle column doubled, for
// boards that have none.
Motif Pictures(std::string_view name, float cost, std::initializer_list<std::string_view> pictures)
{
	// The list of shapes starts empty and is filled in pairs below. Plain is for symmetric
	// pictures; Profiles puts other traits in its place.
	Motif motif{name, cost, Motif::Plain};
	for (const std::string_view picture : pictures) {
		// The first blank gives the width. Each row takes w + 1 characters with its blank, and the
		// + 1 makes up for the blank that the last row lacks: "#.#.# ##### #####" has 17
		// characters, so w = 5 and h = 18 / 6 = 3. A picture therefore needs at least two rows,
		// all of the same length.
		const int w = static_cast<int>(picture.find(' ')), h = static_cast<int>(picture.size() + 1) / (w + 1);
		Area shape, wider;
		// The text starts with the top row while y counts from the bottom, so row y begins at
		// character (h - 1 - y) * (w + 1). In a picture of 5 by 3 the bottom row begins at 12.
		for (const auto [x, y] : Area::Within({0, 0, w - 1, h - 1}))
			if (picture[static_cast<std::size_t>((h - 1 - y) * (w + 1) + x)] == '#') {
				shape |= Area::At(x, y);
				// Columns up to the middle stay, those from the middle on move one to the right,
				// and the middle one does both. With w = 5, column 2 lands in 2 and 3, which makes
				// a symmetric picture 6 wide and keeps it symmetric.
				wider |= (x <= w / 2 ? Area::At(x, y) : Area()) | (x >= w / 2 ? Area::At(x + 1, y) : Area());
			}
		// The picture gets an even index and its wider twin the odd one after it. Profiles relies
		// on these pairs, so both have to go in together.
		motif.shapes.insert(motif.shapes.end(), {shape, wider});
	}
	return motif;
}

// Pictures that face one way, and the other.
Motif Profiles(std::string_view name, float cost, std::initializer_list<std::string_view> pictures)
{
	Motif motif = Pictures(name, cost, pictures);
	// Slanted and Askew are separate bits, so both are named here.
	motif.traits = Motif::Slanted | Motif::Askew;
	// Steps from picture to picture and overwrites each widened twin, since doubling a column
	// makes no sense in a figure without a symmetric middle. Mirroring between 0 and the figure's
	// own right edge keeps the copy in the same columns, and so in the corner.
	for (std::size_t i = 0; i < motif.shapes.size(); i += 2)
		motif.shapes[i + 1] = motif.shapes[i].Mirrored(0, motif.shapes[i].Box().right);
	return motif;
}

// For figures that fill their whole box, where `suits` alone decides the shape.
bool All(Spot)
{
	return true;
}

// In a Rule the first function limits the box and the second picks the cells. Slopes set spare
// height aside first: a "pyramid" 7 wide has Half(w) = 4, so with h = 6 there are 2 spare rows;
// rows 0 to 2 keep the full width and those above have 5, 3 and 1 cells. Comparisons also serve as
// numbers, true being 1: by `s.y <= (s.h >= 5)` a "tower" gets a foot of two rows from height 5
// on, and of one row below that.
std::vector<Motif> MakeMotifs()
{
	// Short names for the table below, where traits are joined as bits. As for "waves", its `lift`
	// is the lowest filled row of a column: Dx() of 0, 1, 2, 3 gives 2, 1, 0, 1, and then it
	// repeats. With h = 3 one cell is filled per column, and each further row of height makes the
	// wave one cell thicker.
	constexpr int Plain = Motif::Plain, Endless = Motif::Endless, Dotted = Motif::Dotted, Slanted = Motif::Slanted;
	// This Askew brings Slanted along, so an entry cannot have the one without the other. Among
	// the askew figures, "fan" and "rainbow" measure circles in whole numbers: w * (w - 1) is just
	// under the square of w - 0.5. With w = 5 the limit is 20, so (4, 2) is in and (4, 3), at 25,
	// is out. The rainbow also drops what is within 3 * 2 = 6, which leaves columns 3 and 4 of the
	// bottom row, a bow two cells thick.
	constexpr int Askew = Motif::Askew | Slanted;
	// clang-format off
	return {
	    Rule("dots", 1.0f, Dotted | Slanted, [](int w, int h) { return w == 1 && h == 1; }, All),
	    Rule("band", 1.3f, Endless | Slanted, [](int w, int h) { return w >= 7 && h <= 4; }, All),
	    Rule("shelves", 1.0f, Plain, [](int w, int h) { return w >= 2 && w <= 6 && h == 1; }, All),
	    Rule("pillars", 1.0f, Endless, [](int w, int h) { return w <= 2 && h > w; }, All),
	    Rule("block", 1.2f, Plain, [](int w, int h) { return w >= 2 && h >= 2; }, All),
	    Rule("oval", 0.8f, Plain, [](int w, int h) { return w >= 4 && h >= 3; },
	        [](Spot s) { return s.Side() + s.End() >= 1; }),
	    Rule("gem", 0.6f, Plain, [](int w, int h) { return w >= 5 && h >= 5; },
	        [](Spot s) { return s.Side() + s.End() >= 2; }),
	    Rule("dome", 0.8f, Plain, [](int w, int h) { return w >= 3 && h >= 3; },
	        [](Spot s) { return s.Side() + s.Below() >= (s.w >= 7 ? 2 : 1); }, AlsoFlipped),
	    Rule("diamond", 0.5f, Plain, [](int w, int h) { return w >= 3 && Half(w) == Half(h); },
	        [](Spot s) { return s.Dx() + s.Dy() < Half(s.w); }),
	    Rule("diamond-ring", 0.5f, Plain, [](int w, int h) { return w >= 3 && Half(w) == Half(h); },
	        [](Spot s) { return s.Dx() + s.Dy() == Half(s.w) - 1; }),
	    Rule("wreath", 0.5f, Plain, [](int w, int h) { return w >= 5 && Half(w) == Half(h); },
	        [](Spot s) { return s.Dx() + s.Dy() < Half(s.w) && s.Dx() + s.Dy() >= Half(s.w) - 2; }),
	    Rule("frame", 0.7f, Plain, [](int w, int h) { return w >= 3 && h >= 3; }, [](Spot s) { return s.Rim() == 0; }),
	    Rule("wall", 0.8f, Plain, [](int w, int h) { return w >= 7 && h >= 7; }, [](Spot s) { return s.Rim() <= 1; }),
	    Rule("ring", 0.6f, Plain, [](int w, int h) { return w >= 4 && h >= 4; },
	        [](Spot s) { return s.Rim() == 0 && s.Side() + s.End() > 0; }),
	    Rule("vault", 0.7f, Plain, [](int w, int h) { return w >= 5 && h >= 4; },
	        [](Spot s) { return s.Rim() == 0 && (s.Below() > 0 || s.Dx() > 0); }),
	    Rule("cup", 0.8f, Plain, [](int w, int h) { return w >= 3 && h >= 2; },
	        [](Spot s) { return s.Side() == 0 || s.y == 0; }),
	    Rule("bowl", 0.8f, Plain, [](int w, int h) { return w >= 6 && h >= 3; },
	        [](Spot s) { return s.Side() <= 1 || s.y <= 1; }),
	    Rule("arch", 0.8f, Plain, [](int w, int h) { return w >= 4 && h >= 3; },
	        [](Spot s) { return (s.Side() == 0) != (s.Below() == 0); }, AlsoFlipped),
	    Rule("gate", 0.9f, Plain, [](int w, int h) { return w >= 5 && h >= 3 && h <= 6; },
	        [](Spot s) { return s.Side() < (s.w >= 7 ? 2 : 1) || s.Below() == 0; }),
	    Rule("pyramid", 0.6f, Plain, [](int w, int h) { return w >= 3 && h >= 2 && h >= Half(w) - 2 && h <= Half(w) + 3; },
	        [](Spot s) { return s.Side() >= s.y - std::max(0, s.h - Half(s.w)); }),
	    Rule("funnel", 0.7f, Plain, [](int w, int h) { return w >= 3 && h >= 2 && h >= Half(w) - 1 && h <= Half(w) + 2; },
	        [](Spot s) { return s.Side() >= s.Below() - std::max(0, s.h - Half(s.w)); }),
	    Rule("spire", 0.7f, Plain, [](int w, int h) { return w >= 3 && (h == 2 * Half(w) || h == 2 * Half(w) - 1); },
	        [](Spot s) { return s.Side() >= s.y / 2; }, AlsoFlipped),
	    Rule("valley", 0.6f, Plain, [](int w, int h) { return w >= 5 && h >= 3 && h <= 7; },
	        [](Spot s) { return s.Side() <= s.Below(); }),
	    Rule("chevron", 0.6f, Plain, [](int w, int h) { return w >= 3 && h >= Half(w) && h <= Half(w) + 2; },
	        [](Spot s) { return s.y >= s.Dx() && s.y <= s.Dx() + s.h - Half(s.w); }, AlsoFlipped),
	    Rule("smile", 0.8f, Plain, [](int w, int h) { return w >= 5 && h >= 2 && h <= 4; },
	        [](Spot s) { return s.Side() < s.w / 4 ? s.y > 0 : s.Below() > 0; }, AlsoFlipped),
	    Rule("wings", 0.6f, Slanted, [](int w, int h) { return w >= 2 && h >= w && h <= w + 2; },
	        [](Spot s) { return s.x <= s.Below(); }, FourWays),
	    Rule("fins", 0.7f, Plain, [](int w, int h) { return w >= 2 && (h == 2 * w - 1 || h == 2 * w); },
	        [](Spot s) { return s.x <= s.End(); }, FourWays),
	    Rule("diagonal", 0.8f, Slanted | Endless, [](int w, int h) { return w >= 2 && h >= w && h <= w + 2; },
	        [](Spot s) { return s.y >= s.x && s.y <= s.x + s.h - s.w; }, FourWays),
	    Rule("sash", 0.7f, Slanted | Endless, [](int w, int h) { return w >= 5 && h == w; },
	        [](Spot s) { return std::abs(s.x - s.y) <= 1; }, FourWays),
	    Rule("brackets", 0.9f, Plain, [](int w, int h) { return w >= 2 && w <= 4 && h == w; },
	        [](Spot s) { return s.x == 0 || s.y == 0; }, FourWays),
	    Rule("hourglass", 0.6f, Plain, [](int w, int h) { return w >= 3 && Half(w) == Half(h); },
	        [](Spot s) { return s.Dx() <= s.Dy(); }),
	    Rule("bow-tie", 0.6f, Plain, [](int w, int h) { return w >= 3 && h >= 3 && Half(h) <= Half(w) && Half(h) >= Half(w) - 2; },
	        [](Spot s) { return s.Dy() <= s.Dx(); }),
	    Rule("cross", 0.7f, Plain, [](int w, int h) { return w >= 4 && h >= 4 && std::abs(w - h) <= 2; },
	        [](Spot s) { return s.Dx() == 0 || s.Dy() == 0; }),
	    Rule("broad-cross", 0.7f, Plain, [](int w, int h) { return w >= 7 && h >= 5; },
	        [](Spot s) { return s.Dx() <= 1 || s.Dy() <= 1; }),
	    Rule("saltire", 0.6f, Plain, [](int w, int h) { return w >= 3 && Half(w) == Half(h); },
	        [](Spot s) { return s.Dx() == s.Dy(); }),
	    Rule("broad-saltire", 0.6f, Plain, [](int w, int h) { return w >= 7 && Half(w) == Half(h); },
	        [](Spot s) { return std::abs(s.Dx() - s.Dy()) <= 1; }),
	    Rule("tower", 0.9f, Plain, [](int w, int h) { return w >= 5 && h >= 3; },
	        [](Spot s) { return s.Dx() <= (s.h >= 5 && s.w % 2) || s.y <= (s.h >= 5); }),
	    Rule("bridge", 0.9f, Plain, [](int w, int h) { return w >= 5 && h >= 3; },
	        [](Spot s) { return s.Side() <= (s.w >= 8) || s.Dy() == 0; }),
	    Rule("battlements", 0.8f, Plain, [](int w, int h) { return w >= 5 && h >= 2 && h <= 5; },
	        [](Spot s) { return s.Below() > 0 || s.Side() % 2 == 0; }, AlsoFlipped),
	    Rule("comb", 0.9f, Plain, [](int w, int h) { return w >= 5 && w % 2 && h >= 3 && h <= 6; },
	        [](Spot s) { return s.y == 0 || s.Side() % 2 == 0; }),
	    Rule("waves", 0.7f, Endless, [](int w, int h) { return w >= 7 && h >= 3 && h <= 5; },
	        [](Spot s) { const int lift = std::abs(s.Dx() % 4 - 2); return s.y >= lift && s.y <= lift + s.h - 3; }, AlsoFlipped),
	    Rule("checker", 0.9f, Endless | Dotted, [](int w, int h) { return w >= 3 && w % 2 && h >= 2; },
	        [](Spot s) { return (s.x + s.y) % 2 == 0; }, AlsoFlipped),
	    Rule("chequer", 0.9f, Endless | Dotted, [](int w, int h) { return w >= 3 && h >= 3; },
	        [](Spot s) { return (s.Side() + s.y) % 2 == 1; }),
	    Rule("orchard", 0.9f, Endless | Dotted, [](int w, int h) { return w % 2 && h % 2 && w * h > 1; },
	        [](Spot s) { return s.x % 2 == 0 && s.y % 2 == 0; }),
	    Rule("stripes", 0.9f, Endless, [](int w, int h) { return w >= 3 && w % 2 && h >= 2; },
	        [](Spot s) { return s.x % 2 == 0; }),
	    Rule("rungs", 0.9f, Endless, [](int w, int h) { return w >= 2 && h >= 3 && h % 2; },
	        [](Spot s) { return s.y % 2 == 0; }),
	    Rule("lattice", 0.9f, Plain, [](int w, int h) { return w % 2 && h % 2 && w * h >= 15 && std::min(w, h) >= 3; },
	        [](Spot s) { return s.x % 2 == 0 || s.y % 2 == 0; }),
	    Rule("tiles", 0.7f, Endless, [](int w, int h) { return w % 3 == 2 && h % 3 == 2 && w * h > 4; },
	        [](Spot s) { return s.x % 3 < 2 && s.y % 3 < 2; }),
	    Rule("patchwork", 0.7f, Endless, [](int w, int h) { return w >= 6 && h >= 4 && (w % 3 ? w % 2 + h % 2 : h % 3) == 0; },
	        [](Spot s) { const int side = s.w % 3 ? 2 : 3; return (s.Side() / side + s.y / side) % 2 == 0; }, AlsoFlipped),
	    Rule("slope", 0.5f, Askew | Endless, [](int w, int h) { return w >= 4 && h >= 4 && w + h >= 10; },
	        [](Spot s) { return s.x + s.y < std::max(s.w, s.h); }, FourWays),
	    Rule("hill", 0.6f, Askew | Endless, [](int w, int h) { return w >= 7 && h >= 5; },
	        [](Spot s) { return s.x + s.y < std::max(s.w, s.h) + 1; }, FourWays),
	    Rule("ramp", 0.5f, Askew | Endless, [](int w, int h) { return w >= 6 && h >= Half(w) && h <= Half(w) + 3; },
	        [](Spot s) { return s.x / 2 + s.y < s.h; }, FourWays),
	    Rule("cliff", 0.7f, Askew | Endless, [](int w, int h) { return h >= 6 && w >= Half(h) && w <= Half(h) + 2; },
	        [](Spot s) { return s.x + s.y / 2 < s.w; }, FourWays),
	    Rule("staircase", 0.4f, Askew, [](int w, int h) { return w >= 6 && h >= 5 && std::abs(w - h) <= 2; },
	        [](Spot s) { const int step = s.w == 9 ? 3 : 2; return s.x / step * (s.w == 9 ? 2 : step) + s.y < s.h; }, FourWays),
	    Rule("steps", 0.4f, Askew, [](int w, int h) { return (w == 9 && (h == 6 || h == 9)) || (w >= 6 && w % 2 == 0 && h == w); },
	        [](Spot s) { const int steps = s.w == 9 ? 3 : s.w / 2; return s.x * steps / s.w == s.y * steps / s.h; }, FourWays),
	    Rule("ribbon", 0.5f, Askew | Endless, [](int w, int h) { return w >= 7 && h >= Half(w) + 1 && h <= Half(w) + 3; },
	        [](Spot s) { return s.y >= s.x / 2 && s.y <= s.x / 2 + s.h - Half(s.w); }, FourWays),
	    Rule("river", 0.5f, Askew | Endless, [](int w, int h) { return w >= 7 && h >= w - 1 && h <= w + 1; },
	        [](Spot s) { return s.y - s.x >= -2 && s.y - s.x <= 2 + s.h - s.w; }, FourWays),
	    Rule("rhombus", 0.6f, Askew, [](int w, int h) { return h >= 3 && w >= h + 2; },
	        [](Spot s) { return s.x >= s.y && s.x <= s.y + s.w - s.h; }, FourWays),
	    Rule("leaf", 0.5f, Askew, [](int w, int h) { return w >= 5 && h >= 5 && std::abs(w - h) <= 2; },
	        [](Spot s) { const int cut = std::min(s.w, s.h) / 2; return s.x + s.y >= cut && s.w - 1 - s.x + s.Below() >= cut; }, FourWays),
	    Rule("hatching", 0.6f, Askew | Endless, [](int w, int h) { return w >= 6 && h >= 4; },
	        [](Spot s) { return (s.x + s.y) % 4 < 2; }, FourWays),
	    Rule("rain", 0.8f, Askew | Endless, [](int w, int h) { return w >= 7 && h >= 4; },
	        [](Spot s) { return (s.x + s.y) % 3 == 0; }, FourWays),
	    Rule("ledges", 0.5f, Askew, [](int w, int h) { return w >= 7 && h >= 3 && h % 2; },
	        [](Spot s) { return s.y % 2 == 0 && (s.y % 4 ? s.x : s.w - 1 - s.x) >= s.w / 3; }, FourWays),
	    Rule("terraces", 0.5f, Askew, [](int w, int h) { return w >= 7 && h >= 5 && h % 3 == 2; },
	        [](Spot s) { return s.y % 3 < 2 && (s.y / 3 % 2 ? s.x : s.w - 1 - s.x) >= s.w / 3; }, FourWays),
	    Rule("serpent", 0.5f, Askew, [](int w, int h) { return w >= 4 && h >= 5 && h % 2; },
	        [](Spot s) { return s.y % 2 == 0 || s.x == (s.y % 4 == 1 ? 0 : s.w - 1); }, FourWays),
	    Rule("meander", 0.5f, Askew, [](int w, int h) { return (w == 7 || w == 5) && h >= 4; },
	        [](Spot s) { return s.x % 2 == 0 || s.y == (s.x % 4 == 1 ? 0 : s.h - 1); }, FourWays),
	    Rule("elbow", 0.6f, Askew, [](int w, int h) { return w >= 5 && h >= 5 && std::abs(w - h) <= 2; },
	        [](Spot s) { return std::min(s.x, s.y) < (std::min(s.w, s.h) >= 8 ? 3 : 2); }, FourWays),
	    Rule("fan", 0.5f, Askew, [](int w, int h) { return w >= 4 && h == w; },
	        [](Spot s) { return s.x * s.x + s.y * s.y <= s.w * (s.w - 1); }, FourWays),
	    Rule("rainbow", 0.4f, Askew, [](int w, int h) { return w >= 5 && h == w; },
	        [](Spot s) { const int far = s.x * s.x + s.y * s.y; return far <= s.w * (s.w - 1) && far > (s.w - 2) * (s.w - 3); }, FourWays),
	    Rule("organ", 0.5f, Askew, [](int w, int h) { return w >= 5 && w % 2 && h >= Half(w) && h <= w; },
	        [](Spot s) { return s.x % 2 == 0 && s.Below() >= (s.h >= s.w ? s.x : s.x / 2); }, FourWays),
	    Rule("half", 0.7f, Askew | Endless, [](int w, int h) { return w >= 3 && w <= 5 && h >= 8; }, All),
	    Profiles("spiral", 0.2f, {"##### ....# ###.# #...# #####", "####### ......# #####.# #...#.# #.###.# #.....# #######",
	        "###### .....# ####.# #..#.# #....# ######"}),
	    Profiles("pinwheel", 0.3f, {"..#.. ..##. ##### .##.. ..#..", "...#... ...##.. .#####. ####### .#####. ..##... ...#...",
	        "#..##.. ##.#... .####.# .#####. #.####. ...#.## ..##..#"}),
	    Profiles("moon", 0.3f, {".###. ##... ##... ##... .###.", "..####. .###... ###.... ###.... ###.... .###... ..####.",
	        "..###. .##... ##.... ##.... ###..# .#####"}),
	    Profiles("lightning", 0.3f, {"...## ..##. .#### ..##. .##..", "...###. ..###.. .###... ####### ...###. ..###.. .###..."}),
	    Profiles("fish", 0.3f, {".###..# ####### .###..#", "..###...# .#####.## ######### .#####.## ..###...#",
	        "..##..# .####.# ####### .####.# ..##..#"}),
	    Profiles("duck", 0.3f, {".##.... ###...# .###### .#####.", "..##..... ####..... ..##....# .######## .#######. ..#####.."}),
	    Profiles("whale", 0.3f, {".####.#.# ######.#. ########. .######.."}),
	    Profiles("key", 0.4f, {"###.... #.##### ###.#.#", "###...... #.####### ###...#.#"}),
	    Profiles("sail", 0.3f, {"..#.... ..##... ..###.. ..#.... ####### .#####.", "...#..... ...##.... ...###... ...####.. ...#..... ######### .#######."}),
	    Pictures("heart", 0.2f, {".#.#. ##### .###. ..#..", "##.## ##### ##### .###. ..#..", ".#.#. #.#.# #...# .#.#. ..#..",
	        ".##.##. ####### ####### .#####. ..###.. ...#...", ".##.##. #..#..# #.....# .#...#. ..#.#.. ...#...",
	        ".##...##. ####.#### ######### ######### .#######. ..#####.. ...###... ....#...."}),
	    Pictures("crown", 0.4f, {"#.#.# ##### #####", "#..#..# ##.#.## ####### #######", "#..#..# ####### .#####.",
	        "#...#...# ##.###.## ######### .#######."}),
	    Pictures("tree", 0.4f, {"..#.. .###. ##### ..#..", "..#.. .###. ..#.. ##### ..#..",
	        "...#... ..###.. .#####. ..###.. .#####. ####### ...#...", ".###. ##### ##### .###. ..#.. ..#.."}),
	    Pictures("mushroom", 0.4f, {".###. ##### ..#.. ..#..", "..###.. .#####. ####### ..###.. ..###..",
	        "..#####.. .#######. ######### ...###... ...###... ...###..."}),
	    Pictures("anchor", 0.4f, {"..#.. .###. ..#.. #.#.# .###.", "...#... ..###.. ...#... #..#..# ##.#.## .#####."}),
	    Pictures("butterfly", 0.3f, {"##.## ##### .###. ##.##", "##...## ###.### .#####. ..###.. .##.##. .#...#.",
	        "###...### ####.#### .#######. ..#####.. .###.###. .##...##."}),
	    Pictures("star", 0.4f, {"..#.. ##### .###. .#.#.", "...#... ..###.. ####### .#####. .##.##. .#...#.",
	        "#.#.# .###. ##### .###. #.#.#", "#..#..# .#.#.#. ..###.. ####### ..###.. .#.#.#. #..#..#"}),
	    Pictures("flower", 0.4f, {"#.#.# ##### .###. ..#.. #.#.# .###.", "..###.. ..###.. ##.#.## ####### ##.#.## ..###.. ..###..",
	        "##.## ##.## ..#.. ##.## ##.##"}),
	    Pictures("face", 0.4f, {".#.#. ..... #...# .###.", ".##.##. .##.##. ....... #.....# .#####.",
	        "##...## ##...## ....... ##...## .#####. ..###..", "#.....# ##...## ####### #.###.# ####### .#####."}),
	    Pictures("goblet", 0.5f, {"##### .###. ..#.. .###.", "####### ####### .#####. ...#... ...#... .#####."}),
	    Pictures("house", 0.5f, {"..#.. .###. ##### ##.## ##.##", "...#... ..###.. .#####. ####### .##.##. .##.##."}),
	    Pictures("boat", 0.5f, {"..#.. ..#.. ##### .###.", "...#... ..###.. ...#... ####### .#####.",
	        "....#.... ...###... ..#####.. ....#.... ######### .#######."}),
	    Pictures("arrow", 0.5f, {"..#.. ..#.. ##### .###. ..#..", "..###.. ..###.. ####### .#####. ..###.. ...#..."}),
	};
	// clang-format on
}

} // namespace

// The list cannot be changed through this reference, which stays good for the rest of the run, as
// do pointers to single motifs in it.
const std::vector<Motif>& Motifs()
{
	// Trying each rule on all those boxes is work to be done once. A local static is made on the
	// first call, and the language sees to it that this happens only once even if several threads
	// arrive together.
	static const std::vector<Motif> motifs = MakeMotifs();
	return motifs;
}
