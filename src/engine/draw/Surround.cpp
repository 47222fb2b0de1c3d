/*
 * Averages the left and right edge of the frame in bands from top to bottom, and fills window rows
 * with a dimmed blend of these colours. `Follow` has to see a frame first; `Paint` then uses the
 * colours of the last change that it reported.
 */
#include "engine/draw/Surround.h"

#include <algorithm>

namespace {

constexpr int SamplesInBand = 24;
constexpr float Following = 0.08f; // of the difference, each frame
constexpr float LeastChange = 2 / 255.0f;
constexpr float Brightness = 0.72f;
constexpr float ShadowBrightness = 0.45f;
constexpr int ShadowWidth = 28;

Color Dimmed(Color color, float brightness)
{
	return Mix(Color{0, 0, 0, 1}, color.WithAlpha(1), brightness);
}

} // namespace

bool Surround::Follow(const Picture& frame)
{
	bool changed = isNew;
	for (int band = 0; band < Bands; band++) {
		Color mean;
		for (int i = 0; i < SamplesInBand; i++) {
			const int y = (band * SamplesInBand + i) * frame.Height() / (Bands * SamplesInBand);
			// A running mean: the first sample counts fully, the second for a half, the third for
			// a third.
			mean = Mix(mean, frame.At(i % 2 ? frame.Width() - 1 : 0, y), 1.0f / static_cast<float>(i + 1));
		}
		Color& color = colors[band];
		color = Mix(color, mean, isNew ? 1 : Following);
		const Color& old = painted[band];
		changed |=
		    std::max({std::abs(color.r - old.r), std::abs(color.g - old.g), std::abs(color.b - old.b)}) > LeastChange;
	}
	isNew = false;
	// Differences are measured from what was last reported, so a slow drift adds up until it
	// counts.
	if (changed)
		painted = colors;
	return changed;
}

Color Surround::At(float height) const
{
	const float place = std::clamp(height * Bands - 0.5f, 0.0f, Bands - 1.0f);
	// Leaves a band below even at the end: place 4 gives `above` 3 and `part` 1.
	const int above = std::min(static_cast<int>(place), Bands - 2);
	const float part = place - static_cast<float>(above);
	return Mix(painted[above], painted[above + 1], part * part * (3 - 2 * part));
}

void Surround::Paint(Picture::Pixel* row, int y, int width, const Area& game) const
{
	const Color color = At(static_cast<float>(y - game.top) / static_cast<float>(game.bottom - game.top));
	// This fills the game's columns too, so its own pixels must come afterwards.
	std::fill_n(row, width, Picture::Pack(Dimmed(color, Brightness)));
	// The shadow is mirrored, so the right margin must be as wide as the left one, or at least
	// ShadowWidth.
	for (int away = 0; away < std::min(ShadowWidth, game.left); away++) {
		const float near = 1 - static_cast<float>(away) / ShadowWidth;
		row[game.left - 1 - away] = row[game.right + away] =
		    Picture::Pack(Dimmed(color, Mix(Brightness, ShadowBrightness, near * near)));
	}
}
