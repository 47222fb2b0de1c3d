/*
 * Start launches a routine that works through the listed images in order, swapping one sprite per
 * frame.
 */
#include "engine/draw/ResourceManager.h"

#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"

static const auto resourceManagerDescription =
    Describe<ResourceManager>("ResourceManager").Field("ReplacementTextures", &ResourceManager::ReplacementTextures);

void ResourceManager::Start()
{
	if (Screen::Size().y < SmallScreen)
		Run(Replace());
}

Routine ResourceManager::Replace()
{
	for (const Ref<Image>& image : ReplacementTextures) {
		const Picture* full = image ? image->sprite.Pixels() : nullptr;
		if (!full)
			co_return;
		Picture half = full->Resized((full->Width() + 1) / 2, (full->Height() + 1) / 2);
		// Lowering the density along with the width keeps the sprite's width in units: 101 pixels
		// at 1 per unit become 51 at 51/101, still 101.
		const float pixelsPerUnit = static_cast<float>(half.Width()) / image->sprite.Size().x;
		image->sprite = Sprite(std::move(half), pixelsPerUnit, image->sprite.Borders());
		co_await NextFrame();
	}
}
