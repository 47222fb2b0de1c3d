/*
 * Cuts holes out of a full rectangle to make candidate board shapes, each with a cost that grows
 * with every cut. The constructor turns the depth tables into ready hole areas for one frame and
 * adds windows and lopsided cuts from loops. Any then draws from those lists and subtracts, layer
 * by layer, while Rooms works without them and builds a dividing wall directly. Both leave the
 * cutter unchanged, and their randomness comes from the Chance passed in.
 */
#include "layout/Outlines.h"

#include <cstdlib>
#include <string>

namespace {

// How deep an edge is cut, from its corner to its middle; the other half is the same.
struct Profile
{
	// One digit for each cell from the corner inwards: "21000" takes two cells at the corner, one
	// beside it and none further in.
	std::string_view depths;
	float cost;
	std::string_view name;
};

// One table serves both edges, because Any flips a cut for the bottom. The costs matter only
// against each other: they add up in the outline, and FindSites puts the cheapest first.
constexpr Profile Profiles[] = {{"10000", 0.4f, "rounded"}, {"21000", 0.4f, "bevelled"}, {"32100", 0.5f, "gabled"},
    {"43210", 0.7f, "pointed"}, {"11000", 0.7f, "stepped"}, {"22000", 0.6f, "stepped"}, {"20000", 0.7f, "stepped"},
    {"30000", 0.8f, "stepped"}, {"40000", 0.9f, "stepped"}, {"33000", 0.7f, "stepped"}, {"44000", 0.9f, "stepped"},
    {"11100", 0.8f, "stepped"}, {"22200", 0.8f, "necked"}, {"33300", 0.9f, "necked"}, {"31000", 0.7f, "domed"},
    {"21100", 0.7f, "domed"}, {"42100", 0.7f, "domed"}, {"42000", 0.8f, "terraced"}, {"22110", 0.9f, "terraced"},
    {"53100", 0.9f, "pointed"}, {"00001", 0.8f, "notched"}, {"00011", 0.7f, "notched"}, {"00111", 0.8f, "notched"},
    {"01111", 0.9f, "horned"}, {"01222", 0.8f, "horned"}, {"00012", 0.6f, "cleft"}, {"00123", 0.6f, "cleft"},
    {"01234", 0.9f, "cleft"}, {"00122", 0.7f, "arched"}, {"00233", 0.8f, "arched"}, {"00002", 0.8f, "slit"},
    {"00003", 0.8f, "slit"}, {"00004", 0.9f, "slit"}, {"00006", 1.0f, "slit"}, {"00022", 0.7f, "gated"},
    {"00033", 0.7f, "gated"}, {"00044", 0.9f, "gated"}, {"00222", 0.8f, "gated"}, {"10001", 0.6f, "lobed"},
    {"10012", 0.6f, "lobed"}, {"21001", 0.7f, "lobed"}, {"10011", 0.8f, "lobed"}, {"20002", 0.9f, "lobed"},
    {"01010", 0.7f, "battlemented"}, {"10101", 0.8f, "battlemented"}, {"00100", 0.8f, "turreted"},
    {"00200", 0.9f, "turreted"}, {"01100", 0.8f, "turreted"}, {"00110", 0.8f, "turreted"}, {"01000", 0.9f, "turreted"},
    {"01210", 0.7f, "crowned"}, {"21012", 0.7f, "zigzag"}, {"11111", 0.7f, "low"}, {"21111", 0.9f, "low"},
    {"32111", 0.9f, "low"}, {"22222", 1.1f, "low"}, {"11122", 1.1f, "low"}};

// Read from the bottom and top rows towards the middle one, with the digit counting cells inwards
// from each side: over nine rows, "00011" takes one cell from both ends of the middle three. The
// first digit is 0 throughout, so the corner rows keep the full width that Survey asks for.
constexpr Profile SideProfiles[] = {{"00001", 0.8f, "waisted"}, {"00011", 0.6f, "waisted"}, {"00012", 0.5f, "waisted"},
    {"00111", 0.8f, "waisted"}, {"00122", 0.6f, "waisted"}, {"00022", 0.8f, "waisted"}, {"00002", 0.9f, "pinched"},
    {"00003", 1.0f, "pinched"}, {"01010", 0.9f, "toothed"}, {"00100", 0.9f, "toothed"}};

// Three profiles that are cut together. The default for the sides takes nothing away.
struct Silhouette
{
	std::string_view name, top, bottom, sides = "00000";
};

// Entries that share a name are variants of it. The first heart, nine columns wide, loses one cell
// at the top corners and one in the top middle, and its bottom narrows to a single column.
constexpr Silhouette Silhouettes[] = {{"heart", "10001", "43210"}, {"heart", "10012", "43210"},
    {"heart", "10001", "32100"}, {"diamond", "32100", "32100"}, {"diamond", "43210", "43210"},
    {"gem", "21000", "43210"}, {"gem", "10000", "32100"}, {"octagon", "21000", "21000"}, {"cross", "22000", "22000"},
    {"cross", "33000", "22000"}, {"cross", "33300", "33300"}, {"cross", "22200", "22200"}, {"arch", "21000", "00033"},
    {"arch", "21000", "00012"}, {"arch", "10000", "00122"}, {"hourglass", "00000", "00000", "00123"},
    {"hourglass", "00000", "00000", "00012"}, {"shield", "00000", "32100"}, {"shield", "01100", "32100"},
    {"house", "43210", "10000"}, {"house", "32100", "00000"}, {"castle", "01010", "00022"},
    {"castle", "00100", "00012"}, {"crown", "01210", "10000"}, {"crown", "01210", "00000"},
    {"butterfly", "00012", "00012", "00001"}, {"butterfly", "00123", "10012", "00001"},
    {"clover", "10001", "10001", "00001"}, {"bow-tie", "00123", "00123"}, {"mushroom", "21000", "44000"},
    {"mushroom", "21000", "33300"}, {"bell", "53100", "00000"}, {"tulip", "01210", "32100"}, {"cat", "01222", "21000"},
    {"cat", "01111", "21000"}, {"egg", "31000", "21000"}, {"arrow", "00012", "32100"},
    {"star", "00012", "00012", "00012"}, {"goblet", "00000", "42000"}, {"ghost", "21000", "01010"}};

// One price for the whole shape, however many edges it cuts. A diamond from the profile "32100" on
// both edges costs 0.5 + 0.15 = 0.65, but 0.3 as a named one.
constexpr float Named = 0.3f;
constexpr float Repeated = 0.15f; // the bottom is cut like the top
constexpr float Unlike = 0.3f;    // or in another way

} // namespace

// Worked out once for the frame, since FindSites may draw many thousands of outlines from one
// cutter.
OutlineCutter::OutlineCutter(Bounds frame) : frame(frame), all(Area::Within(frame))
{
	for (const Profile& profile : Profiles)
		profiles.push_back(Top(profile.depths, profile.cost, profile.name));
	for (const Profile& profile : SideProfiles)
		sides.push_back(Sides(profile.depths, profile.cost, profile.name));
	// The parts are built at cost 0 because Named pays for them together. Top makes the lower edge
	// too, and Flipped moves it down.
	for (const Silhouette& one : Silhouettes)
		named.push_back(
		    {Top(one.top, 0).holes | Flipped(Top(one.bottom, 0).holes) | Sides(one.sides, 0).holes, Named, one.name});
	AddWindows();
	AddLopsided();
}

// An edge of an even length has no middle cell: it leaves out the step before it.
static int Depth(std::string_view depths, int fromCorner, int length)
{
	// With nine cells, index 4 is the middle and reads the last digit. With eight, both cells of
	// index 3 are: "43210" gives 4, 3, 2, 1, but "00001" gives 0, 0, 0, 1, since the last digit
	// would otherwise be lost. Lengths up to 12 stay within the five digits.
	const bool isMiddle = fromCorner >= (length - 1) / 2;
	const char middle = length % 2 || depths[3] == depths[2] ? depths[4] : depths[3];
	return (isMiddle ? middle : depths[static_cast<std::size_t>(fromCorner)]) - '0';
}

OutlineCutter::Cut OutlineCutter::Top(std::string_view depths, float cost, std::string_view name) const
{
	Cut cut{{}, cost, name};
	for (int column = frame.left; column <= frame.right; column++) {
		// The distance to the nearer side makes the cut mirrored by itself.
		const int depth = Depth(depths, std::min(column - frame.left, frame.right - column), frame.Columns());
		// With the top row at 8, a depth of 2 takes rows 7 and 8. A depth of 0 gives bounds that
		// end below their start, which have to count as empty.
		cut.holes |= Area::Within({column, frame.top - depth + 1, column, frame.top});
	}
	return cut;
}

OutlineCutter::Cut OutlineCutter::Sides(std::string_view depths, float cost, std::string_view name) const
{
	Area holes;
	for (int row = frame.bottom; row <= frame.top; row++) {
		const int depth = Depth(depths, std::min(row - frame.bottom, frame.top - row), frame.Rows());
		holes |= Area::Within({frame.left, row, frame.left + depth - 1, row});
	}
	// The loop cut the left side only.
	return {holes | Mirrored(holes), cost, name};
}

void OutlineCutter::AddWindows()
{
	// The calls below describe the left half and the middle; the mirror image is added here, and
	// whatever leaves the frame is trimmed. A window that is not the same upside down costs 0.3
	// more.
	const auto add = [&](Area holes, float cost, std::string_view name) {
		holes = (holes | Mirrored(holes)) & all;
		windows.push_back({holes, cost + (Flipped(holes) == holes ? 0 : 0.3f), name});
	};
	// For an even width this is the left one of the two middle columns, so mirroring makes a
	// keyhole two cells wide instead of one.
	const int middle = (frame.left + frame.right) / 2;
	for (int row = frame.bottom + 1; row < frame.top; row++) {
		// The limit keeps the window's upper end below the top row, just as the outer loop starts
		// above the bottom row.
		for (int rows = 1; rows <= 5 && row + rows <= frame.top; rows++) {
			const int top = row + rows - 1;
			add(Area::Within({middle, row, middle, top}), 0.7f, "keyhole");
			if (rows <= 3)
				add(Area::Within({middle - 1, row, middle, top}), 0.7f, "window");
			// Stopping short of the middle keeps each slit apart from its image.
			for (int column = frame.left + 1; column < middle; column++) {
				const Area slit = Area::Within({column, row, column, top});
				// Next to the side column, a slit leaves a strip only one cell wide, so it costs
				// more.
				add(slit, column == frame.left + 1 ? 1.1f : 0.9f, rows == 1 ? "eyes" : "slits");
				if (rows <= 2 && column + 1 < middle)
					add(slit | slit.Right(), 0.9f, "windows");
				// The flipped copy and the mirroring make four holes, or two if this is the middle
				// row.
				if (rows == 1)
					add(slit | Flipped(slit), 0.9f, "portholes");
			}
		}
		// The centre stays two rows away from both edges, so that the rows next to it are not edge
		// rows.
		if (row + 1 < frame.top && row > frame.bottom + 1)
			add(Area::At(middle, row).Grown(), 0.6f, "rose-window");
		add(Area::Within({middle - 2, row, middle, row}), 0.9f, "ledge");
		add(Area::Within({frame.left, row, frame.left + 1, row}), 1.0f, "ledges");
		add(Area::Within({frame.left, row, frame.left + 2, row}), 1.0f, "ledges");
		// A full row parts the board into an upper and a lower piece; the next variant also splits
		// the lower one with a shaft down the middle.
		add(Area::Row(row), 0.6f, "islands");
		add(Area::Row(row) | Area::Within({middle, frame.bottom, middle, row}), 0.9f, "islands");
		// A roof with a leg at either end, which closes off a room at the bottom.
		add(Area::Within({frame.left + 2, row, middle, row}) |
		        Area::Within({frame.left + 2, frame.bottom, frame.left + 2, row}),
		    1.0f, "cellar");
	}
	// Full columns make upright walls. Nine columns wide, a wall at left + 2 leaves rooms of two,
	// three and two columns, and one at left + 3 leaves three, one and three.
	add(Area::Column(middle), 0.6f, "two-rooms");
	add(Area::Column(frame.left + 2), 0.9f, "three-rooms");
	add(Area::Column(frame.left + 1), 1.2f, "side-shafts");
	add(Area::Column(frame.left + 3), 1.0f, "middle-shaft");
}

// Boards of an even width with an odd number of holes cannot be mirrored.
void OutlineCutter::AddLopsided()
{
	// Both hands are listed, so that the cut is as likely on the left as on the right.
	const auto add = [&](Area holes, float cost, std::string_view name) {
		for (const Area one : {holes & all, Mirrored(holes & all)})
			lopsided.push_back({one, cost, name});
	};
	for (int size = 1; size <= 6; size++) {
		Area stairs;
		// A triangle in the bottom left corner: size 3 takes three cells of the lowest row, two of
		// the next and one above.
		for (const Cell cell : all)
			if (cell.Column - frame.left + cell.Row - frame.bottom < size)
				stairs |= Area::At(cell);
		add(stairs, 1.8f, "slope");
		add(Flipped(stairs), 1.9f, "slope");
		// The same triangle in the opposite corner gives a shape that looks alike after half a
		// turn, which is why it is the cheapest of these.
		add(stairs | Mirrored(Flipped(stairs)), 1.4f, "leaf");
	}
	for (int columns = 1; columns <= 5; columns++)
		for (int rows = 1; rows <= 4; rows++) {
			const Area corner =
			    Area::Within({frame.left, frame.bottom, frame.left + columns - 1, frame.bottom + rows - 1});
			add(corner, 2.2f, "step");
			add(Flipped(corner), 2.2f, "step");
			// Opposite corners as well; square steps cost much less than oblong ones.
			add(corner | Mirrored(Flipped(corner)), columns == rows ? 2.0f : 3.5f, "offset");
		}
}

// For the rows that no listed profile fits.
OutlineCutter::Cut OutlineCutter::Freehand(Chance& chance) const
{
	// The starting cost is already above that of the dearest listed profile, 1.1.
	std::string depths;
	float cost = 1.2f;
	for (int depth = chance.Below(5); depths.size() < 5;) {
		depths += static_cast<char>('0' + depth);
		// Keeping the depth makes flat stretches, and a new depth mostly comes from the smaller
		// range, so deep cuts stay rare.
		const int next = chance.Happens(0.45f) ? depth : chance.Below(chance.Happens(0.7f) ? 3 : 7);
		// A jump from 0 to 3 adds 0.2 + 0.3 = 0.5.
		cost += next == depth ? 0 : 0.2f + 0.1f * static_cast<float>(std::abs(next - depth));
		depth = next;
	}
	return Top(depths, cost, "ragged");
}

// The cuts may overlap, since each one only subtracts its holes from what is left. The order
// matters for the name and for the windows, which are judged against the cuts made before them.
Outline OutlineCutter::Any(Chance& chance) const
{
	Outline outline{all};
	const auto cut = [&](const Cut& one, std::size_t word, bool flipped = false) {
		// Every cut adds its cost, but the first name in each slot stays: a slope followed by a
		// heart is still called a slope.
		outline.cells -= flipped ? Flipped(one.holes) : one.holes;
		outline.cost += one.cost;
		if (outline.words[word].empty())
			outline.words[word] = one.name;
	};
	const auto profile = [&] { return chance.Happens(0.12f) ? Freehand(chance) : chance.OneOf(profiles); };

	if (chance.Happens(0.15f))
		cut(chance.OneOf(lopsided), 0);
	// One draw picks the way to treat top and bottom: 10% a named shape, 15% the same cut on both,
	// 25% one edge only, 42% a cut for each, and in the remaining 8% neither is cut here.
	if (const float way = chance.UpTo(1); way < 0.1f) {
		cut(chance.OneOf(named), 0);
	} else if (way < 0.25f) {
		const Cut both = profile();
		// The profile is paid for once: at 0.4 it comes to 0.55, where two separate cuts of that
		// price cost 0.4 + 0.4 + 0.3 = 1.1.
		cut({both.holes | Flipped(both.holes), both.cost + Repeated, both.name}, 0);
	} else if (way < 0.5f) {
		cut(profile(), 0, chance.Happens(0.5f));
	} else if (way < 0.92f) {
		cut(profile(), 0);
		cut(profile(), 0, true);
		outline.cost += Unlike;
	}
	if (chance.Happens(0.2f))
		cut(chance.OneOf(sides), 0);
	// The first window has a chance of 45%, each further one of 10%.
	for (float share = 0.45f; chance.Happens(share); share = 0.1f) {
		// A window that runs into another cut looks like an accident.
		const Cut& window = chance.OneOf(windows);
		const Area cutAlready = all - outline.cells;
		// Walls over the full height have at least as many holes as the frame has rows. They are
		// bound to meet the cuts at the edges, so they are spared.
		outline.cost += window.holes.Touching() & cutAlready && window.holes.Count() < frame.Rows() ? 1.2f : 0;
		cut(window, 1);
	}
	return outline;
}

Outline OutlineCutter::Rooms(int width, Chance& chance) const
{
	// The width is shared by two outer rooms: four columns become two on either side.
	const bool isPair = width % 2 == 0 && chance.Happens(0.4f);
	if (isPair)
		width /= 2;
	if (chance.Happens(0.2f))
		width += 1 + chance.Below(2);
	// The room takes the columns left of the wall, and at least one column always remains to the
	// right of it.
	const int wall = std::min(frame.left + width, frame.right - 1);
	Outline outline{all, 0.5f, {isPair ? "three-rooms" : "two-rooms"}};
	Area holes = Area::Column(wall);
	if (chance.Happens(0.4f)) {
		// A door at one end, or in the middle.
		const int rows = 1 + chance.Below(5), way = chance.Below(3);
		// For nine rows and a door of three, the ways 0, 1 and 2 start it at row 0, 3 or 6.
		const int bottom = frame.bottom + way * (frame.Rows() - rows) / 2;
		holes -= Area::Within({wall, bottom, wall, bottom + rows - 1});
		outline.cost += 0.2f;
	}
	// Each room may be lower than the board, and have rounded corners.
	const auto shape = [&](int left, int right, float share) {
		const auto rows = [&] { return chance.Happens(share) ? 1 + chance.Below(3) : 0; };
		// In 30% of the cases the room loses as many rows above as below, which keeps it centred.
		const int below = rows(), above = chance.Happens(0.3f) ? below : rows();
		const Area room = Area::Within({left, frame.bottom + below, right, frame.top - above});
		// Everything in the room's strip of columns that is outside the lowered room becomes a
		// hole.
		holes |= Area::Within({left, frame.bottom, right, frame.top}) - room;
		outline.cost += below + above > 0 ? 0.3f : 0;
		// Without the middles of its rows and columns, only the corner cells of a rectangle
		// remain. The two of a row are cut together, and only from four columns on, so that two
		// cells or more stay between them.
		const Area corners = room - room.AcrossMiddles() - room.UprightMiddles();
		for (const int row : {frame.bottom + below, frame.top - above})
			if (right - left >= 3 && chance.Happens(0.25f)) {
				holes |= corners & Area::Row(row);
				outline.cost += 0.2f;
			}
	};
	shape(frame.left, wall - 1, 0.5f);
	// In a pair, the third room ends just before the mirrored wall: with columns 0 to 8 and the
	// wall at 2, that one is at 6 and the room ends at 5.
	shape(wall + 1, isPair ? frame.left + frame.right - wall - 1 : frame.right, 0.2f);
	holes &= all;
	// A pair is mirrored as a whole; a single room changes sides in half of the cases.
	outline.cells -= isPair ? holes | Mirrored(holes) : chance.Happens(0.5f) ? holes : Mirrored(holes);
	return outline;
}
