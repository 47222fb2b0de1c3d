// What is drawn, pixel by pixel: the order of things, masks, panels, texts in their boxes, and that a finger feels what
// the eye sees.

#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/DrawingOrder.h"
#include "engine/draw/Image.h"
#include "engine/draw/Layout.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Text.h"
#include "engine/ui/Input.h"

#include <gmock/gmock.h>

namespace {

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1}, Black{0, 0, 0, 1}, White{1, 1, 1, 1};

// A screen of 200 x 200 pixels, ten to a unit of the world, one to a unit of the canvas.
class Drawing : public testing::Test
{
protected:
	Drawing()
	{
		Screen::SetSize(200, 200);
		camera = Object::Make("Camera")->Add<Camera>();
		camera->size = 10;
		canvas = Object::Make("Canvas");
		canvas->Add<Canvas>()->reference = {200, 200};
	}
	~Drawing() override { Screen::SetSize(540, 960); }

	Object* Field(Color color, Vec3 place, Vec2 size, Object* parent = nullptr)
	{
		Object* made = Object::Make("field", parent ? parent : canvas);
		made->position = place;
		made->Add<Layout>()->size = size;
		made->Add<Image>()->color = color;
		return made;
	}
	// y up, from the middle, as on the canvas.
	Color At(float x, float y) { return SceneView::Take().At(static_cast<int>(100 + x), static_cast<int>(99 - y)); }

	World world;
	Camera* camera;
	Object* canvas;
};

bool IsSame(const Picture& a, const Picture& b)
{
	for (int y = 0; y < a.Height(); y++)
		if (!std::equal(a.Row(y), a.Row(y) + a.Width(), b.Row(y)))
			return false;
	return true;
}

} // namespace

TEST_F(Drawing, LayerThenOrderThenDepthThenTree)
{
	Picture dot(8, 8, White);
	const Sprite sprite(dot);
	const auto show = [&](Color color, float depth) {
		Object* made = Object::Make("sprite");
		made->position = {0, 0, depth};
		auto* shown = made->Add<SpriteRenderer>();
		shown->sprite = sprite;
		shown->size = {4, 4};
		shown->color = color;
		return shown;
	};
	SpriteRenderer* red = show(Red, 0);
	SpriteRenderer* green = show(Green, 0);
	EXPECT_EQ(At(0, 0), Green); // as in the tree
	green->object->position.z = 1;
	EXPECT_EQ(At(0, 0), Red); // the near one
	green->order = 1;
	EXPECT_EQ(At(0, 0), Green);
	red->layer = "Effect";
	EXPECT_EQ(At(0, 0), Red);
	Field(Blue, {0, 0, 5}, {20, 20});
	EXPECT_EQ(At(0, 0), Blue); // a canvas lies above the world, however far
	EXPECT_EQ(At(15, 0), Red);
}

TEST_F(Drawing, AnEffectReordersItsPicturesOneByOne)
{
	Object* effect = Object::Make("effect", nullptr, false);
	for (const Color color : {Red, Green, Blue}) {
		auto* shown = Object::Make("sprite", effect)->Add<SpriteRenderer>();
		shown->sprite = Sprite(Picture(8, 8, color));
		shown->size = {4, 4};
	}
	effect->Add<AdjustRenderQueue>()->renderQueueOffsets = {1, 2};
	effect->SetActive(true);
	EXPECT_EQ(At(0, 0), Green);
}

TEST_F(Drawing, APictureThatNobodySeesIsLetGoAndComesBackTheSame)
{
	const Sprite kept("pieces/red"), hidden("pieces/blue");
	Field(White, {-50, 0, 0}, {80, 80})->Get<Image>()->sprite = kept;
	Object* field = Field(White, {50, 0, 0}, {80, 80});
	field->Get<Image>()->sprite = hidden;
	const Picture before = SceneView::Take();
	const auto keptPixels = kept.Pixels()->Serial(), hiddenPixels = hidden.Pixels()->Serial();
	field->SetActive(false);
	for (int i = 0; i < 60; i++)
		SceneView::Take();
	Sprite::ReleaseUnused();
	field->SetActive(true);
	EXPECT_TRUE(IsSame(SceneView::Take(), before));
	EXPECT_EQ(kept.Pixels()->Serial(), keptPixels);
	EXPECT_NE(hidden.Pixels()->Serial(), hiddenPixels) << "it was not read anew";
}

TEST_F(Drawing, GroupsFadeAndBothAlphasCount)
{
	Object* group = Object::Make("group", canvas);
	group->Add<CanvasGroup>()->alpha = 0.5f;
	auto* image = Field(White, {}, {50, 50}, group)->Get<Image>();
	EXPECT_NEAR(At(0, 0).r, 0.5f, 0.01f);
	image->alpha = 0.5f;
	image->color.a = 0.5f;
	EXPECT_NEAR(At(0, 0).r, 0.125f, 0.01f);
	group->Get<CanvasGroup>()->alpha = 0;
	EXPECT_EQ(At(0, 0), Black);
}

// The first frame is painted where it is empty too, also in white.
TEST_F(Drawing, ShowsItsBackground)
{
	camera->background = White;
	EXPECT_EQ(At(0, 0), White);
}

// Borders keep their width, whatever the size of the panel; the middle stretches.
TEST_F(Drawing, PanelsKeepTheirBorders)
{
	Picture frame(30, 30, Green);
	for (int y = 10; y < 20; y++)
		for (int x = 10; x < 20; x++)
			frame.Set(x, y, Red);
	auto* panel = Field(White, {}, {160, 60})->Get<Image>();
	panel->sprite = Sprite(frame, 1, {10, 10, 10, 10});
	const Picture seen = SceneView::Take();
	const auto row = [&](int y) {
		std::string text;
		for (int x = 5; x < 200; x += 10)
			text += seen.At(x, y).r > 0.8f ? 'r' : seen.At(x, y).g > 0.8f ? 'g' : '.';
		return text;
	};
	EXPECT_EQ(row(100), "..g" + std::string(14, 'r') + "g..");
	EXPECT_EQ(row(75), ".." + std::string(16, 'g') + "..");
	EXPECT_EQ(row(65), std::string(20, '.'));
	// Where a small screen leaves no pixel of the middle, there is one to stretch all the same.
	panel->sprite = Sprite(frame, 1, {14, 14, 15, 15});
	Screen::SetSize(50, 50);
	EXPECT_GT(SceneView::Take().At(25, 25).r, 0.8f);
}

// At half the size and twice the scale the panel fills as many pixels, but its borders are twice as wide. At 100 pixels
// it is as large as its picture.
TEST_F(Drawing, APanelsBordersGrowWithItsScale)
{
	Picture frame(100, 100, Green);
	for (int y = 20; y < 80; y++)
		for (int x = 20; x < 80; x++)
			frame.Set(x, y, Red);
	for (const float pixels : {100.f, 90.f}) {
		Object* panel = Field(White, {}, {pixels, pixels});
		panel->Get<Image>()->sprite = Sprite(frame, 1, {20, 20, 20, 20});
		EXPECT_EQ(At(20, 0), Red) << pixels;
		panel->Get<Layout>()->size = Vec2{pixels, pixels} * 0.5f;
		panel->scale = {2, 2};
		EXPECT_EQ(At(20, 0), Green) << pixels;
	}
}

// Many turned, stretched, mirrored and masked fields: the topmost one under a finger is the one that is seen there.
TEST_F(Drawing, AFingerFeelsWhatTheEyeSees)
{
	Random::Seed(7);
	for (int i = 1; i <= 60; i++) {
		Object* parent = canvas;
		if (i % 3 == 0) {
			parent = Object::Make("mask", canvas);
			parent->position = {Random::Real(-80, 80), Random::Real(-80, 80)};
			parent->Add<Layout>()->size = {60, 50};
			parent->Add<Mask>();
		}
		const Color own{static_cast<float>(i) / 255, 1, static_cast<float>(i % 2), 1};
		Object* field = Field(
		    own, {Random::Real(-90, 90), Random::Real(-90, 90)}, {Random::Real(20, 70), Random::Real(20, 70)}, parent);
		field->rotation = i % 2 ? Random::Real(0, 360) : 0;
		field->scale = {i % 5 ? 1.f : -1.2f, 1};
		field->Get<Image>()->order = Random::Whole(0, 3);
	}
	world.Frame();
	const Picture seen = SceneView::Take();
	SceneView view;
	int felt = 0;
	for (int i = 0; i < 3000; i++) {
		const int x = Random::Whole(1, 199), y = Random::Whole(1, 199);
		const Picture::Pixel pixel = seen.Row(y)[x];
		if (seen.Row(y - 1)[x] != pixel || seen.Row(y + 1)[x] != pixel || seen.Row(y)[x - 1] != pixel ||
		    seen.Row(y)[x + 1] != pixel)
			continue; // at an edge either is right
		const auto under =
		    view.Under(Input::ToWorld({static_cast<float>(x) + 0.5f, 200 - (static_cast<float>(y) + 0.5f)}));
		ASSERT_EQ(pixel, Picture::Pack(under.empty() ? Black : under.front()->color)) << x << ", " << y;
		felt += !under.empty();
	}
	EXPECT_GT(felt, 1000);
}

// Only what changed is painted again; the result must be the same as a frame painted from nothing.
TEST_F(Drawing, RepaintingTheChangesGivesTheWholePicture)
{
	Random::Seed(3);
	std::vector<Object*> fields;
	for (int i = 0; i < 12; i++)
		fields.push_back(Field({Random::Real(0, 1), 0.5f, Random::Real(0, 1), i % 2 ? 1 : 0.5f},
		    {Random::Real(-90, 90), Random::Real(-90, 90)}, {40, 30}));
	Painter lasting(200, 200);
	SceneView view;
	for (int frame = 0; frame < 40; frame++) {
		Object* field = fields[static_cast<std::size_t>(Random::Whole(0, 12))];
		switch (frame % 4) {
		case 0:
			field->position.x += Random::Real(-20, 20);
			break;
		case 1:
			field->rotation += 25;
			break;
		case 2:
			field->SetActive(!field->IsActive());
			break;
		default:
			field->SetSiblingIndex(0);
		}
		view.Draw(lasting);
		lasting.Finish();
		Painter fresh(200, 200);
		view.Draw(fresh);
		fresh.Finish();
		ASSERT_TRUE(IsSame(lasting.Frame(), fresh.Frame())) << "frame " << frame;
	}
	view.Draw(lasting);
	EXPECT_TRUE(lasting.Finish().empty()); // nothing moved, nothing to do

	Painter shared(1000, 1000), alone(1000, 1000);
	shared.isLive = true;
	for (Painter* painter : {&shared, &alone}) {
		view.Draw(*painter);
		painter->Finish();
	}
	EXPECT_TRUE(IsSame(shared.Frame(), alone.Frame())) << "painted by several threads";
}

TEST_F(Drawing, TextShrinksIntoItsBoxInEveryScript)
{
	const char* texts[] = {"A sentence that is much too long for such a small box",
	    "Сыграть этот уровень ещё один раз прямо сейчас?", "このレベルをもう一度プレイしますか?はいを押してください",
	    "Chơi lại màn này một lần nữa ngay bây giờ nhé?", "Donaudampfschifffahrtsgesellschaftskapitän"};
	Object* box = Object::Make("text", canvas);
	box->Add<Layout>()->size = {120, 50};
	auto* text = box->Add<Text>();
	text->fontSize = 40;
	text->smallestSize = 4;
	for (const char* words : texts) {
		text->text = words;
		const Picture seen = SceneView::Take();
		int inked = 0;
		for (int y = 0; y < 200; y++)
			for (int x = 0; x < 200; x++)
				if (seen.Row(y)[x] != Picture::Pack(Black)) {
					inked++;
					ASSERT_TRUE(x >= 39 && x <= 161 && y >= 72 && y <= 128) << words << " at " << x << ", " << y;
				}
		EXPECT_GT(inked, 200) << words;
	}
}

// Also where a word has to be cut for that.
TEST_F(Drawing, ALineEndsWithinItsBox)
{
	auto* text = Object::Make("text", canvas)->Add<Text>();
	text->text = "I am as I am: a mammoth";
	for (float width = 40; width < 500; width++)
		EXPECT_LE(text->Measure(width).x, width + 0.01f) << width;
}

TEST_F(Drawing, AnAsianLineEndsAfterAPhrase)
{
	using enum Lettering::Font;
	auto* text = Object::Make("text", canvas)->Add<Text>();
	text->fontSize = 10;
	const struct
	{
		const char* words;
		Lettering::Font font;
		float box, longest; // in letters
	} cases[] = {
	    {"そろえると、しましまピースに。", Japanese, 12, 9}, {"ピースにタッチするとボムに。", Japanese, 9, 6},
	    {"道をあけましょう。", Japanese, 8, 7}, {"すぐとなりで\u200bそろえましょう。", Japanese, 11, 8},
	    {"先通过这里的所有关卡，前面的路就开了。", Common, 15, 11},
	    {"清掉盖在上面的一切。", Common, 6, 5}, // too narrow for its phrase
	};
	for (const auto& [words, font, box, longest] : cases) {
		text->text = words;
		text->font = font;
		EXPECT_NEAR(text->Measure(box * 10).x, longest * 10, 1) << words;
	}
}

TEST_F(Drawing, ASignThatAFaceDrawsWronglyComesFromAnother)
{
	auto* text = Object::Make("text", canvas)->Add<Text>();
	const auto seen = [&](const char* words, Lettering::Font font) {
		text->text = words;
		text->font = font;
		return SceneView::Take();
	};
	using enum Lettering::Font;
	EXPECT_TRUE(IsSame(seen("免", TraditionalChinese), seen("免", Common)));
	EXPECT_FALSE(IsSame(seen("晚", TraditionalChinese), seen("晚", Common)));
	EXPECT_TRUE(IsSame(seen("，", Common), seen("，", Japanese)));
}

TEST_F(Drawing, ALetterThatNoFaceHasTakesTheRoomOfItsBox)
{
	auto* text = Object::Make("text", canvas)->Add<Text>();
	text->text = "민지";
	text->fontSize = 40;
	EXPECT_GT(text->Measure(0).x, 40);
}

TEST_F(Drawing, NoTextAsksForLettersWithoutEnd)
{
	auto* text = Object::Make("text", canvas)->Add<Text>();
	text->marks = true;
	for (const char* words : {"A<size=100000>B", "A<size=1e30>B", "A<size=inf>B"}) {
		text->text = words;
		SceneView::Take();
		EXPECT_LT(text->Measure(0).y, 1000) << words;
	}
	// A player's name is no mark.
	text->marks = false;
	text->text = "W";
	const float line = text->Measure(0).y;
	text->text = "<size=99>W";
	EXPECT_EQ(text->Measure(0).y, line);
}

// On a wide screen the interface shrinks, and its numbers change all the time.
TEST_F(Drawing, ATextThatChangesAtRestIsSharpAtOnce)
{
	Object* shrunk = Object::Make("text", canvas);
	shrunk->scale = {0.7f, 0.7f};
	Text* text = shrunk->Add<Text>();
	text->text = "26";
	SceneView view;
	Painter painter(200, 200);
	const auto draw = [&] {
		view.Draw(painter);
		painter.Finish();
		return painter.Frame();
	};
	draw();
	draw();
	text->text = "25";
	const Picture first = draw();
	EXPECT_TRUE(IsSame(first, draw()));
}

// The canvas covers screens of any shape, and its units keep their meaning.
TEST_F(Drawing, CanvasFitsTallAndWideScreens)
{
	canvas->Get<Canvas>()->reference = {1080, 1920};
	Object* all = Field(Red, {}, {});
	all->Get<Layout>()->stretch = {1, 1};
	Object* corner = Field(Blue, {-50, -50}, {100, 100});
	corner->Get<Layout>()->anchor = {1, 1};
	for (const auto& [width, height] : {std::pair(108, 192), {108, 240}, {160, 120}}) {
		Screen::SetSize(width, height);
		world.Frame();
		const Picture seen = SceneView::Take();
		EXPECT_EQ(seen.At(0, 0), Red);
		EXPECT_EQ(seen.At(0, height - 1), Red);
		EXPECT_EQ(seen.At(width - 1, height - 1), Red);
		EXPECT_EQ(seen.At(width - 2, 1), Blue);
		EXPECT_EQ(seen.At(width - 5, 4), Blue) << width << " x " << height;
		EXPECT_EQ(seen.At(width - 12, 3), Red) << width << " x " << height;
	}
}
