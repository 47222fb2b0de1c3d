/*
 * Shows lettering through two TextBlocks: `measured` answers how much room the text needs, and
 * `block` holds the drawing for the box in which it stands. Each is made when first needed and
 * replaced once the lettering or the room differs. `Draw` lets the block choose or make a picture
 * for the current density and hands it to the painter with colour and alpha.
 */
#include "engine/draw/Text.h"

#include "engine/core/Describe.h"
#include "engine/core/Template.h"
#include "engine/draw/Allowance.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Layout.h"
#include "engine/draw/Painter.h"

static std::map<std::string, Lettering::Align> NamesOf(Lettering::Align)
{
	return {{"left", Lettering::Align::Left}, {"center", Lettering::Align::Center}, {"right", Lettering::Align::Right}};
}

static std::map<std::string, Lettering::Stand> NamesOf(Lettering::Stand)
{
	return {{"top", Lettering::Stand::Top}, {"middle", Lettering::Stand::Middle}, {"bottom", Lettering::Stand::Bottom}};
}

static std::map<std::string, Lettering::Font> NamesOf(Lettering::Font)
{
	return {{"common", Lettering::Font::Common}, {"japanese", Lettering::Font::Japanese},
	    {"traditional", Lettering::Font::TraditionalChinese}};
}

static const auto textDescription = Describe<Text, Graphic>("Text")
                                        .Field("Text", &Text::text)
                                        .Field("FontSize", &Text::fontSize)
                                        .Field("Font", &Text::font)
                                        .Field("Marks", &Text::marks)
                                        .Field("Align", &Text::align)
                                        .Field("Stand", &Text::stand)
                                        .Field("Wraps", &Text::wraps)
                                        .Field("LineSpacing", &Text::lineSpacing)
                                        .Field("SmallestSize", &Text::smallestSize)
                                        .Field("EdgeColor", &Text::edgeColor)
                                        .Field("EdgeWidth", &Text::edgeWidth);
static const Template::Short textWord("text", "Text", "Text");

Vec2 Text::Measure(float width) const
{
	// Only the last answer is kept, so asking for two widths in turn lays the text out each time.
	const Vec2 room{width, 0};
	if (!measured || !measured->IsFor(*this, room))
		measured = std::make_unique<TextBlock>(*this, room);
	return measured->Size();
}

Box Text::GetBox() const
{
	if (auto layout = Get<Layout>())
		return layout->GetBox();
	// Without a Layout the text stands around the object's origin, as wide as its unwrapped lines.
	return Box::Around({}, Measure(0));
}

void Text::Draw(Painter& painter, const Affine& toPixels, float groupAlpha)
{
	// Only a text that has no block yet can be put off. It stays without one, so the next call
	// asks again.
	if (text.empty() || (!block && Allowance::PutOff(groupAlpha < 1)))
		return;
	const float density = toPixels.up.Length();
	auto layout = Get<Layout>();
	const Box box = layout ? layout->GetBox() : Box();
	const bool isInked = HasOwnColors();
	// Letters with their own colours need the ink in the drawing, and so it is set before the
	// block copies the lettering. Otherwise the painter tints the finished picture. Alpha is left
	// to the painter in both cases, so fading needs no new drawing.
	ink = isInked ? color.WithAlpha(1) : Color();
	if (!block || !block->IsFor(*this, box.Size())) {
		// Has to be read before the old block is replaced. A text that already rested at this
		// density is drawn for it directly, without the drawing for the canvas size.
		const bool rested = block && block->RestsAt(density);
		block = std::make_unique<TextBlock>(*this, box.Size());
		// A new text mostly grows to the size of its canvas. Drawn for that size, it needs no other drawing on the way.
		if (const Canvas* canvas = object->GetInParents<Canvas>(); canvas && !rested)
			block->Draw(static_cast<float>(painter.Height()) / canvas->Units().y);
	}
	// After a drawing for the canvas size at 2 pixels a unit, a text that grows from 0.5 to 2
	// keeps that picture. The box in `drawn` counts from the middle of the text's box, hence the
	// move to its centre.
	const TextBlock::Drawn& drawn = block->Draw(density);
	painter.Draw(drawn.picture.get(), toPixels * Affine::Move(box.Center()), drawn.box,
	    {.color = (isInked ? Color() : color).WithAlpha(color.a * alpha * groupAlpha)});
}
