#include "engine/draw/Text.h"

#include "engine/core/Describe.h"
#include "engine/core/Template.h"
#include "engine/draw/Allowance.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Layout.h"
#include "engine/draw/Painter.h"

template <>
struct EnumNames<Lettering::Align>
{
	static const std::map<std::string, Lettering::Align>& Names()
	{
		static const std::map<std::string, Lettering::Align> names = {
		    {"left", Lettering::Align::Left}, {"center", Lettering::Align::Center}, {"right", Lettering::Align::Right}};
		return names;
	}
};

template <>
struct EnumNames<Lettering::Stand>
{
	static const std::map<std::string, Lettering::Stand>& Names()
	{
		static const std::map<std::string, Lettering::Stand> names = {
		    {"top", Lettering::Stand::Top}, {"middle", Lettering::Stand::Middle}, {"bottom", Lettering::Stand::Bottom}};
		return names;
	}
};

template <>
struct EnumNames<Lettering::Font>
{
	static const std::map<std::string, Lettering::Font>& Names()
	{
		static const std::map<std::string, Lettering::Font> names = {{"common", Lettering::Font::Common},
		    {"japanese", Lettering::Font::Japanese}, {"traditional", Lettering::Font::TraditionalChinese}};
		return names;
	}
};

namespace {

const auto textDescription = Describe<Text, Graphic>("Text")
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
const Template::Short textWord("text", "Text", "Text");

} // namespace

Lettering Text::Wanted() const
{
	Lettering wanted{.text = text,
	    .size = fontSize,
	    .color = color.WithAlpha(1),
	    .align = align,
	    .stand = stand,
	    .wraps = wraps,
	    .lineSpacing = lineSpacing,
	    .smallest = smallestSize,
	    .edge = edgeColor,
	    .edgeWidth = edgeWidth,
	    .font = font,
	    .marks = marks};
	if (!wanted.HasOwnColors())
		wanted.color = Color();
	return wanted;
}

Vec2 Text::Measure(float width) const
{
	Lettering wanted = Wanted();
	if (width != measuredWidth || wanted != measured) {
		measuredSize = TextBlock(wanted, {width, 0}).Size();
		measuredWidth = width;
		measured = std::move(wanted);
	}
	return measuredSize;
}

Box Text::GetBox() const
{
	if (auto layout = Get<Layout>())
		return layout->GetBox();
	return Box::Around({}, Measure(0));
}

void Text::Draw(Painter& painter, const Affine& toPixels, float groupAlpha)
{
	if (text.empty() || (!block && Allowance::PutOff(groupAlpha < 1)))
		return;
	const float density = toPixels.up.Length();
	auto layout = Get<Layout>();
	const Box box = layout ? layout->GetBox() : Box();
	Lettering wanted = Wanted();
	if (!block || box.Size() != room || wanted != written) {
		const bool rested = block && block->RestsAt(density);
		room = box.Size();
		written = std::move(wanted);
		block = std::make_unique<TextBlock>(written, room);
		// What comes is mostly still growing, to the size of its canvas.
		if (const Canvas* canvas = object->GetInParents<Canvas>(); canvas && !rested)
			block->DrawAhead(static_cast<float>(painter.Height()) / canvas->Units().y);
	}
	const TextBlock::Drawn& drawn = block->Draw(density);
	const Color shade = written.HasOwnColors() ? Color() : color;
	painter.Draw(drawn.picture.get(), toPixels * Affine::Move(box.Center()), drawn.box,
	    {.color = shade.WithAlpha(color.a * alpha * groupAlpha)});
}
