/*
 * Builds the pages of the map from one JSON file that is parsed once and kept. PageAt gathers a
 * page: it turns the level places into points, bends the trail through its turns, lays stamps
 * along it and puts the scenery under and over it. The lands are read into a list of their own
 * that lives as long as the program, and pages point into it.
 */
#include "data/tables/Lands.h"

#include "engine/core/Assets.h"

#include <nlohmann/json.hpp>

namespace {

const Json& LandsTable()
{
	// Parsing is told not to throw, so a missing or broken file gives a value that is no object,
	// and the check below reports both with the path.
	constexpr const char* Name = "tables/map-pages.json";
	static const Json table = Json::parse(Assets::Read(Name), nullptr, false);
	if (!table.is_object())
		throw std::runtime_error("The map's file " + Assets::Path(Name) + " is missing or damaged.");
	return table;
}

Vec2 PlaceIn(const Json& numbers, std::size_t first = 0)
{
	return {numbers.at(first).get<float>(), numbers.at(first + 1).get<float>()};
}

Sprite PictureIn(const Json& name)
{
	return Sprite(name.get<std::string>());
}

// Each thing is three numbers: which part, and where its middle is.
void AddThings(std::vector<Lands::Placed>& scenery, const Json& things)
{
	// Numbers are taken by threes, and one or two left over at the end are ignored.
	for (std::size_t i = 0; i + 2 < things.size(); i += 3) {
		const Json& part = LandsTable().at("parts").at(things[i].get<std::size_t>());
		const Sprite picture = PictureIn(part.at(0));
		scenery.push_back({picture, Box::Around(PlaceIn(things, i + 1), picture.Size() * part.at(1).get<float>())});
	}
}

// From turn to turn the trail is a curve that leaves and arrives upright; `bend` says for how long it stays so.
std::vector<Vec2> PointsOf(const Json& turns, float bend)
{
	// The first stretch gives 41 points and later ones 40, so three turns make 81. Halfway, at t =
	// 0.5, the bend adds nothing and the curve passes the middle between its turns.
	constexpr int steps = 40;
	std::vector<Vec2> points;
	for (std::size_t i = 0; i + 1 < turns.size(); i++) {
		const Vec2 from = PlaceIn(turns[i]), way = PlaceIn(turns[i + 1]) - from;
		// A later stretch leaves out step 0, which is the end of the one before and would stand
		// there twice.
		for (int step = i ? 1 : 0; step <= steps; step++) {
			const float t = static_cast<float>(step) / steps;
			points.push_back(
			    from + way * (t * t * (3 - 2 * t)) + Vec2{0, 3 * way.y * bend * t * (1 - t) * (1 - 2 * t)});
		}
	}
	return points;
}

// One stamp lies on each end, where the next page has the same one.
void Stamp(std::vector<Lands::Placed>& scenery, const std::vector<Vec2>& points, const Sprite& picture, float about)
{
	float whole = 0;
	for (std::size_t i = 1; i < points.size(); i++)
		whole += (points[i] - points[i - 1]).Length();
	// The distance is adjusted to fit a whole number of times. A trail of 1000 with `about` 300
	// gets 3 steps of 333.3, so four stamps.
	const float step = whole / std::max(std::round(whole / about), 1.f);
	// How far the next stamp lies from the start of the current piece. What is left over carries
	// on into the next piece, so the spacing does not restart at each point.
	float ahead = 0;
	for (std::size_t i = 1; i < points.size(); i++) {
		const Vec2 way = points[i] - points[i - 1];
		const float length = way.Length();
		// The last one lies on the end, give or take a rounding.
		for (; ahead <= length + 0.5f; ahead += step)
			scenery.push_back({picture, Box::Around(points[i - 1] + way * (ahead / length), picture.Size())});
		ahead -= length;
	}
}

} // namespace

const std::vector<Lands::Land>& Lands::All()
{
	static const std::vector<Land> lands = [] {
		std::vector<Land> read;
		for (const Json& land : LandsTable().at("lands"))
			read.push_back({land.at("firstLevel"), Reader<Color>::Read(land.at("ground")), land.at("name")});
		return read;
	}();
	return lands;
}

// The last land that begins at or before the level wins, so the file must list them by rising
// firstLevel. With lands from 1, 21 and 41, level 25 lies in the second. A level before the first
// land gets the first.
const Lands::Land& Lands::OfLevel(int level)
{
	const Land* found = &All().front();
	for (const Land& land : All())
		if (land.firstLevel <= level)
			found = &land;
	return *found;
}

int Lands::LastPage()
{
	// The list also holds the page before the first and the one after the last, so 12 entries make
	// 10 the last page.
	return static_cast<int>(LandsTable().at("pages").size()) - 2;
}

Lands::Page Lands::PageAt(int number)
{
	const Json& pages = LandsTable().at("pages");
	// A number beyond either end gets the outermost page: of 12 entries, -3 gives entry 0 and 15
	// gives entry 11.
	const Json& written = pages.at(std::min(static_cast<std::size_t>(std::max(number, 0)), pages.size() - 1));
	const std::size_t index = written.at("land");
	// The raw entry is needed beside the Land, which does not carry bend and paving.
	const Json& land = LandsTable().at("lands").at(index);

	Page page{&All().at(index)};
	for (const Json& level : written.at("levels"))
		page.levels.push_back(PlaceIn(level));
	// The order of these steps is the order of drawing: what is added later covers what came
	// before.
	AddThings(page.scenery, written.at("under"));
	const std::vector<Vec2> trail = PointsOf(written.at("trail"), land.at("bend"));
	for (const Json& stamp : land.at("paving"))
		Stamp(page.scenery, trail, PictureIn(stamp.at(0)), stamp.at(1));
	AddThings(page.scenery, written.at("over"));
	return page;
}
