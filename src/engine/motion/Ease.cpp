#include "engine/motion/Ease.h"

#include <cmath>
#include <numbers>

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

// Falls onto its end, and hops there three times, half as long each time.
float Bounced(float t)
{
	struct Hop
	{
		float end;
		float middle;
		float top;
	};
	constexpr Hop hops[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {2.75f, 2.625f, 0.984375f}};
	const float time = t * 2.75f;
	for (const Hop& hop : hops)
		if (time < hop.end)
			return hop.top + (time - hop.middle) * (time - hop.middle);
	return 1;
}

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
	case Ease::InQuart:
		return t * t * t * t;
	case Ease::InQuint:
		return t * t * t * t * t;
	case Ease::InExpo:
		return t <= 0 ? 0 : std::exp2(10 * (t - 1));
	case Ease::InBack:
		return t * t * (2.70158f * t - 1.70158f);
	case Ease::InElastic:
		return t <= 0 || t >= 1 ? t : -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * Pi / 0.3f);
	case Ease::InBounce:
		return 1 - Bounced(1 - t);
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

const std::map<std::string, Ease>& EnumNames<Ease>::Names()
{
	static const std::map<std::string, Ease> names = [] {
		std::map<std::string, Ease> all = {{"Linear", Ease::Linear}, {"Hold", Ease::Hold}};
		int next = static_cast<int>(Ease::InSine);
		for (const char* kind : {"Sine", "Quad", "Cubic", "Quart", "Quint", "Expo", "Back", "Elastic", "Bounce"})
			for (const char* form : {"In", "Out", "InOut"})
				all.emplace(std::string(form) + kind, static_cast<Ease>(next++));
		return all;
	}();
	return names;
}
