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
	static std::map<std::string, Lettering::Align> Names()
	{
		return {
		    {"left", Lettering::Align::Left}, {"center", Lettering::Align::Center}, {"right", Lettering::Align::Right}};
	}
};

template <>
struct EnumNames<Lettering::Stand>
{
	static std::map<std::string, Lettering::Stand> Names()
	{
		return {
		    {"top", Lettering::Stand::Top}, {"middle", Lettering::Stand::Middle}, {"bottom", Lettering::Stand::Bottom}};
	}
};

template <>
struct EnumNames<Lettering::Font>
{
	static std::map<std::string, Lettering::Font> Names()
	{
		return {{"common", Lettering::Font::Common}, {"japanese", Lettering::Font::Japanese},
		    {"traditional", Lettering::Font::TraditionalChinese}};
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

Vec2 Text::Measure(float width) const
{
	const Vec2 room{width, 0};
	if (!measured || !measured->IsFor(*this, room))
		measured = std::make_unique<TextBlock>(*this, room);
	return measured->Size();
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
	const bool isInked = HasOwnColors();
	ink = isInked ? color.WithAlpha(1) : Color();
	if (!block || !block->IsFor(*this, box.Size())) {
		const bool rested = block && block->RestsAt(density);
		block = std::make_unique<TextBlock>(*this, box.Size());
		// What comes is mostly still growing, to the size of its canvas. It makes do with the drawing for that.
		if (const Canvas* canvas = object->GetInParents<Canvas>(); canvas && !rested)
			block->Draw(static_cast<float>(painter.Height()) / canvas->Units().y);
	}
	const TextBlock::Drawn& drawn = block->Draw(density);
	painter.Draw(drawn.picture.get(), toPixels * Affine::Move(box.Center()), drawn.box,
	    {.color = (isInked ? Color() : color).WithAlpha(color.a * alpha * groupAlpha)});
}
