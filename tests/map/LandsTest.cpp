#include "data/tables/Lands.h"

#include "catalogue/LevelFactory.h"
#include "map/world/MapList.h"

#include <gtest/gtest.h>

namespace {

// On the whole map, y up.
Lands::LevelPlace PlaceOfLevel(int level)
{
	const int page = MapList::PageOf(level);
	Lands::LevelPlace place = Lands::PageAt(page).levels.at(static_cast<std::size_t>(MapList::ButtonOf(level)));
	place.button.y += Lands::PageSize.y * static_cast<float>(page);
	return place;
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

TEST(Lands, NoLevelIsTouchedByAnotherOrHiddenByTheMarker)
{
	// From a button's middle to the tip of its stars, and from there to the middle of the next.
	constexpr float starsAndButton = 190;
	// The newest level's button is 1.2 times as large; the marker's face is 96 above its place.
	constexpr float faceAndNumber = 115;
	std::vector<Lands::LevelPlace> places;
	for (int level = 1; level <= LevelFactory::LastLevel(); level++)
		places.push_back(PlaceOfLevel(level));
	for (std::size_t i = 0; i < places.size(); i++) {
		const Vec2 face = places[i].button + (places[i].marker + Vec2{0, 96}) * 1.2f;
		for (std::size_t other = i > 5 ? i - 5 : 0; other < std::min(i + 6, places.size()); other++) {
			if (other == i)
				continue;
			ASSERT_GT((places[other].button - places[i].button).Length(), starsAndButton) << "level " << i + 1;
			ASSERT_GT((places[other].button - face).Length(), faceAndNumber) << "level " << i + 1;
		}
	}
}
