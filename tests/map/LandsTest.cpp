#include "data/tables/Lands.h"

#include "catalogue/LevelFactory.h"
#include "map/world/MapController.h"
#include "map/world/MapList.h"

#include <gtest/gtest.h>

namespace {

// On the whole map, y up.
Vec2 PlaceOfLevel(int level)
{
	const int page = MapList::PageOf(level);
	return Lands::PageAt(page).levels.at(static_cast<std::size_t>(MapList::ButtonOf(level))) +
	    Vec2{0, Lands::PageSize.y * static_cast<float>(page)};
}

} // namespace

TEST(Lands, TheMapAndTheBackdropAgreeOnWhereALandBegins)
{
	ASSERT_GE(Lands::All().size(), 20u);
	for (const Lands::Land& land : Lands::All())
		for (const int level : {std::max(land.firstLevel - 1, 1), land.firstLevel, land.firstLevel + 87})
			EXPECT_EQ(Lands::PageAt(MapList::PageOf(level)).land, &Lands::OfLevel(level)) << level;
}

TEST(Lands, EachHasItsTilesAndIsSeenByDayAndAtEvening)
{
	for (const Lands::Land& land : Lands::All())
		for (const std::string& picture : {"board/" + land.name + "-light", "board/" + land.name + "-dark",
		         "board/" + land.name + "-pass", "backgrounds/" + land.name, "backgrounds/" + land.name + "-evening"})
			EXPECT_FALSE(Sprite(picture).IsEmpty()) << picture;
}

TEST(Lands, NoLevelIsTouchedByAnotherAndTheMarkerHidesNoneThatIsOpen)
{
	// From a button's middle to the tip of its stars, and from there to the middle of the next.
	constexpr float starsAndButton = 190;
	// The newest level's button is 1.2 times as large; the marker's face is 96 above its tip.
	const Vec2 toFace = (MapController::AboveButton + Vec2{0, 96}) * 1.2f;
	constexpr float faceAndNumber = 115;
	std::vector<Vec2> places;
	for (int level = 1; level <= LevelFactory::LastLevel(); level++) {
		const Vec2 place = PlaceOfLevel(level);
		for (std::size_t other = places.size() > 5 ? places.size() - 5 : 0; other < places.size(); other++) {
			ASSERT_GT((places[other] - place).Length(), starsAndButton) << "level " << level;
			ASSERT_GT((places[other] - place - toFace).Length(), faceAndNumber) << "level " << level;
		}
		places.push_back(place);
	}
}
