// The boards of all lands, with all that can stand on them.

#include "data/tables/Lands.h"
#include "engine/core/Assets.h"
#include "engine/draw/Sprite.h"

#include <algorithm>
#include <filesystem>
#include <gtest/gtest.h>

static float Lightness(Color color)
{
	return 0.3f * color.r + 0.59f * color.g + 0.11f * color.b;
}

// The lightness of every pixel that the picture covers, from dark to light.
static std::vector<float> Shades(const Picture& picture)
{
	std::vector<float> shades;
	for (int y = 0; y < picture.Height(); y++)
		for (int x = 0; x < picture.Width(); x++)
			if (const Color color = picture.At(x, y); color.a > 0.5f)
				shades.push_back(Lightness(color));
	std::ranges::sort(shades);
	return shades;
}

TEST(Ground, EverythingStandsOutOnItEvenWithoutColours)
{
	std::vector<std::pair<std::string, float>> squares;
	for (const Lands::Land& land : Lands::All())
		for (const char* kind : {"-light", "-dark"}) {
			const std::string name = "board/" + land.name + kind;
			const Picture& square = *Sprite(name).Pixels();
			squares.emplace_back(name, Lightness(square.At(square.Width() / 2, square.Height() / 2)));
		}
	for (const std::string folder : {"pieces/", "blocks/"})
		for (const auto& file : std::filesystem::directory_iterator(Assets::Path("art/" + folder))) {
			const std::string name = folder + file.path().stem().string();
			// Covers have a light edge instead, and these two backs never stand alone.
			if (name.starts_with("blocks/leaves") || name.starts_with("blocks/snow") ||
			    name == "blocks/crocodile-throat" || name == "blocks/cage-back")
				continue;
			const std::vector<float> shades = Shades(*Sprite(name).Pixels());
			for (const auto& [square, shade] : squares) {
				const auto alike =
				    std::ranges::upper_bound(shades, shade + 0.12f) - std::ranges::lower_bound(shades, shade - 0.12f);
				EXPECT_LT(static_cast<float>(alike), static_cast<float>(shades.size()) * 2 / 3)
				    << name << " is hard to see on " << square;
			}
		}
}
