#include "pieces/Coloured.h"

#include "engine/core/Describe.h"
#include "engine/draw/SpriteGraphic.h"
#include "pieces/Colors.h"

#include <array>

static const auto colouredDescription = Describe<Coloured>("Coloured")
                                            .Field("Body", &Coloured::Body)
                                            .Field("Light", &Coloured::Light)
                                            .Field("Dark", &Coloured::Dark)
                                            .Field("Faces", &Coloured::Faces)
                                            .Field("Face", &Coloured::Face);

namespace {

struct Shades
{
	Color body, light, dark;
};

constexpr Color Hex(unsigned rgb)
{
	const auto part = [rgb](int shift) { return static_cast<float>(rgb >> shift & 255) / 255; };
	return {part(16), part(8), part(0), 1};
}

// As the pieces are painted.
constexpr std::array<Shades, 6> shadesOf = {{
    {Hex(0x2f9df4), Hex(0xa8e6ff), Hex(0x1257b8)},
    {Hex(0xef3b36), Hex(0xffb3a1), Hex(0xa50f22)},
    {Hex(0x4fbf3a), Hex(0xd4f79a), Hex(0x1d7a2c)},
    {Hex(0xf463b4), Hex(0xffd3ef), Hex(0xb0267f)},
    {Hex(0xffc61a), Hex(0xfff6a8), Hex(0xd97a05)},
    {Hex(0xdfe6f5), Hex(0xffffff), Hex(0x9aa6c8)},
}};
constexpr Shades plain = {Hex(0xffe08a), Hex(0xffffff), Hex(0xd9a441)};

void Tint(const std::vector<Ref<Object>>& parts, Color color)
{
	for (const Ref<Object>& part : parts)
		if (auto* graphic = part ? part->Get<Graphic>() : nullptr)
			graphic->color = color.WithAlpha(graphic->color.a);
}

} // namespace

void Coloured::Wear(std::string_view name)
{
	const int index = Colors::Index(Colors::Pictures, name);
	const Shades& shades = index < 0 ? plain : shadesOf[static_cast<std::size_t>(index)];
	Tint(Body, shades.body);
	Tint(Light, shades.light);
	Tint(Dark, shades.dark);
	const auto star = Face.find('*');
	if (index >= 0 && star != std::string::npos)
		ShowFaces(Sprite(std::string(Face).replace(star, 1, name)));
}

void Coloured::ShowFaces(const Sprite& face)
{
	for (const Ref<Object>& one : Faces)
		if (one)
			SetSprite(*one, face);
}
