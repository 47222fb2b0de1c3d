/*
 * Paints a crate: SetColor stores the colour as the object's tag and picks the picture by the
 * colour's index. The tag changes even when no picture fits.
 */
#include "obstacles/blocks/CandyFrog.h"

#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "pieces/Colors.h"

static const auto candyFrogDescription =
    Describe<CandyFrog>("CandyFrog").Field("CrateSprites", &CandyFrog::crateSprites);

void CandyFrog::SetColor(std::string_view color)
{
	object->tag = color;
	const int index = Colors::Index(Colors::Pictures, color);
	auto* picture = Get<SpriteRenderer>();
	if (picture && index >= 0 && index < static_cast<int>(crateSprites.size()))
		picture->sprite = crateSprites[static_cast<std::size_t>(index)];
}
