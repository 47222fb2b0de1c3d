/*
 * Turns a part of the time into a part of the way. Only the slow start of each kind has a formula;
 * Out is the same curve turned end for end, and InOut joins the two at half size.
 */
#include "engine/motion/Ease.h"

#include <cmath>
#include <numbers>

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

// How each kind of movement starts; the other two forms follow from it.
float Start(Ease kind, float t)
{
	switch (kind) {
	case Ease::InSine:
		return 1 - std::cos(t * Pi / 2);
	case Ease::InQuad:
		return t * t;
	case Ease::InCubic:
		return t * t * t;
	case Ease::InQuint:
		return t * t * t * t * t;
	case Ease::InBack:
		return t * t * (2.70158f * t - 1.70158f);
	case Ease::InElastic:
		// The ends are returned as they are, since the swing is not quite 0 at the start: it would
		// give about -0.0005.
		return t <= 0 || t >= 1 ? t : -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * Pi / 0.3f);
	default:
		return t;
	}
}

} // namespace

float Eased(Ease ease, float part)
{
	if (ease == Ease::Linear)
		return part;
	if (ease == Ease::Hold)
		return part < 1 ? 0.0f : 1.0f;
	// In, Out, InOut.
	const int form = (static_cast<int>(ease) - static_cast<int>(Ease::InSine)) % 3;
	// Steps back to the In form. OutQuad is 5, so its form is (5 - 1) % 3 = 1 and its kind 4,
	// InQuad; at half the time it gives 1 - 0.25 = 0.75.
	const Ease kind = static_cast<Ease>(static_cast<int>(ease) - form);
	switch (form) {
	case 0:
		return Start(kind, part);
	case 1:
		return 1 - Start(kind, 1 - part);
	default:
		return part < 0.5f ? Start(kind, 2 * part) / 2 : 1 - Start(kind, 2 - 2 * part) / 2;
	}
}

const std::map<std::string, Ease>& NamesOf(Ease)
{
	static const std::map<std::string, Ease> names = [] {
		std::map<std::string, Ease> all = {{"Linear", Ease::Linear}, {"Hold", Ease::Hold}};
		int next = static_cast<int>(Ease::InSine);
		// Values are only counted up here, so kinds and forms must stand in the order of the enum.
		for (const char* kind : {"Sine", "Quad", "Cubic", "Quint", "Back", "Elastic"})
			for (const char* form : {"In", "Out", "InOut"})
				all.emplace(std::string(form) + kind, static_cast<Ease>(next++));
		return all;
	}();
	return names;
}
