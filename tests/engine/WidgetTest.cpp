// What a finger does to the things on a canvas, and how they make room for each other.

#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Layout.h"
#include "engine/draw/ScaleToScreenSize.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Stack.h"
#include "engine/draw/Text.h"
#include "engine/run/Script.h"
#include "engine/ui/Button.h"
#include "engine/ui/ButtonController.h"
#include "engine/ui/Input.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Pager.h"
#include "engine/ui/ScrollList.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "Errors.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// A place of the canvas, counted from its middle, in pixels.
Vec2 Pixel(float x, float y)
{
	// The screen has 540 x 960 pixels and a unit of the canvas is half a pixel, so (0, 400) on the
	// canvas is (270, 680) on the screen.
	return Vec2{270, 480} + Vec2{x, y} * 0.5f;
}

// A screen, a camera and an empty canvas for each test. Fingers are played through Input, which
// takes screen pixels, hence Pixel around most places; nothing is felt before the next frame of
// the world. What widgets report is gathered in said, in the order in which it was heard.
struct WidgetTest : testing::Test
{
	WidgetTest()
	{
		Screen::SetSize(540, 960);
		Object::Make("Camera")->Add<Camera>();
		canvas = Object::Make("Canvas");
		canvas->Add<Canvas>();
	}

	// Made hidden and shown when it is complete, so that its components begin with their size and
	// place. The Image is what a finger meets: a field takes touches even if it has no other use.
	static Object* Field(const std::string& name, Object* parent, Vec2 size, Vec2 place = {})
	{
		Object* made = Object::Make(name, parent, false);
		made->position = place;
		made->Add<Layout>()->size = size;
		made->Add<Image>();
		made->SetActive(true);
		return made;
	}

	// The listener outlives this call, so it holds the name by value. It is the first one on the
	// button; those a test adds later are heard after it.
	Button* MakeButton(const std::string& name, Object* parent, Vec2 size, Vec2 place = {})
	{
		auto* button = Field(name, parent, size, place)->Add<Button>();
		button->OnClick.Listen([this, name](const Argument&) { said.push_back(name); });
		return button;
	}

	void Frames(int count)
	{
		for (int i = 0; i < count; i++)
			world.Frame();
	}

	// Press and release come within the same frame, but Input deals them out one phase a frame, so
	// the click needs a few frames to arrive. A test that looks for an effect right after a tap
	// has to count these three in.
	void Tap(Vec2 pixel)
	{
		Frames(16); // what has only just appeared is not meant
		Input::Press(pixel);
		Input::Release(pixel);
		Frames(3);
	}

	// Ends with the finger down, at rest.
	void Draw(Vec2 from, Vec2 to, int frames = 10)
	{
		// The press gets a frame of its own, so the way begins at from. The last step goes the
		// whole way, and nobody lets go: the test has to release the finger itself if it wants to.
		Input::Press(from);
		world.Frame();
		for (int i = 1; i <= frames; i++) {
			Input::Move(Mix(from, to, static_cast<float>(i) / static_cast<float>(frames)));
			world.Frame();
		}
	}

	World world;
	Object* canvas;
	std::vector<std::string> said;
};

// A row that remembers which entry it shows, -1 while it is given back. tapped is shared by the
// rows and never emptied, so a test compares it with what was tapped before, too.
class Row : public Component, public ScrollCell
{
public:
	int index = -1;
	static inline std::vector<int> tapped;
	void ScrollCellIndex(int shown) override { index = shown; }
	void ScrollCellReturn() override { index = -1; }
	void Go() { tapped.push_back(index); }
};
// Go is offered by name, and that is how a tap on the button of a row gets to it.
const auto row = Describe<Row>("TestRow").Operation("Go", &Row::Go);

} // namespace

// Each step waits for something that can't happen: a button under a window, one that is switched
// off, one that doesn't exist, one that doesn't go away. 610 frames are a little more than ten
// seconds, after which the script gives up. TakeErrors has to empty the list, for the next round
// again expects a single error.
TEST_F(WidgetTest, AScriptThatWaitsInVainSaysWhy)
{
	MakeButton("below", canvas, {400, 200});
	Field("Window", canvas, {1080, 1920});
	MakeButton("grey", canvas, {200, 100}, {0, 400})->object->Add<CanvasGroup>()->interactable = false;
	for (const auto& [step, why] : {std::pair("tap below", "Canvas/Window lies over it"),
	         {"tap grey", "Canvas/grey cannot be used now"}, {"tap above", "nothing of that name is shown"},
	         {"until above", "nothing of that name is shown"}, {"gone \"below\"", "it is still shown"}}) {
		Script script(step);
		script.Play();
		Frames(610);
		EXPECT_TRUE(script.HasFailed());
		EXPECT_THAT(TakeErrors(), ElementsAre(std::string("The script waits in vain: ") + step + " (" + why + ")"));
	}
}

// The window covers the whole canvas and so keeps taps from the button below, though it does
// nothing with them. The label lies over its button but has no use for a click, which therefore
// goes up to its parent.
TEST_F(WidgetTest, TheTopmostThingTakesTheTouch)
{
	MakeButton("below", canvas, {400, 200});
	Object* window = Field("Window", canvas, {1080, 1920});
	auto* ok = MakeButton("ok", window, {200, 100}, {0, 400});
	Field("Label", ok->object, {150, 50});

	Tap(Pixel(0, 0)); // the window's ground swallows it
	EXPECT_TRUE(Input::Count() == 0);
	Tap(Pixel(0, 400)); // on the label: its button is meant
	EXPECT_THAT(said, ElementsAre("ok"));

	// Let go elsewhere, or switched off, it is no click.
	Draw(Pixel(0, 400), Pixel(0, 100));
	Input::Release(Pixel(0, 100));
	Frames(2);
	ok->interactable = false;
	Tap(Pixel(0, 400));
	ok->interactable = true;
	// A group switches off what lies within it: ok itself may be used, its window may not.
	window->Add<CanvasGroup>()->interactable = false;
	Tap(Pixel(0, 400));
	EXPECT_THAT(said, ElementsAre("ok"));

	// Now the finger passes through the window's ground. The group is still switched off, which
	// doesn't shield what lies below.
	window->Get<Image>()->takesTouches = false;
	Tap(Pixel(0, 0));
	EXPECT_THAT(said, ElementsAre("ok", "below"));
	Frames(20);
	EXPECT_EQ(ok->object->scale, (Vec2{1, 1}));
}

// The first listener of the test destroys the window, and the button with it, in the middle of the
// click; the listener after it must still be called. A Ref is held instead of a pointer because it
// turns empty with its object, which also shows that the window has gone.
TEST_F(WidgetTest, AButtonMayEndItsOwnWindow)
{
	MakeButton("below", canvas, {400, 200});
	const Ref<Object> window = Field("Window", canvas, {1080, 1920});
	auto* close = MakeButton("close", window, {200, 100});
	close->OnClick.Listen([window](const Argument&) { window->Destroy(); });
	close->OnClick.Listen([this](const Argument&) { said.emplace_back("and more"); });
	Tap(Pixel(0, 0));
	EXPECT_FALSE(window);
	Tap(Pixel(0, 0));
	EXPECT_THAT(said, ElementsAre("close", "and more", "below"));

	// Also while the finger is still on it.
	const Ref<Object> second = MakeButton("second", canvas, {400, 200})->object;
	Input::Press(Pixel(0, 0));
	world.Frame();
	// The button dies between press and release, so the release finds nobody and said stays at
	// three.
	second->Destroy();
	Frames(2);
	Input::Release(Pixel(0, 0));
	Frames(2);
	EXPECT_EQ(said.size(), 3u);
}

// The delay of 0.1 s is six frames. The three frames of Tap are too few for it, six more are
// enough.
TEST_F(WidgetTest, AButtonMayLetItsPressBeSeenFirst)
{
	MakeButton("slow", canvas, {400, 200})->delay = 0.1f;
	Tap(Pixel(0, 0));
	EXPECT_THAT(said, ElementsAre());
	Frames(6);
	EXPECT_THAT(said, ElementsAre("slow"));
}

// One frame at this scale lasts 7.5e7 / 60 = 1.25 million seconds, about 14.5 days. A float of
// that size moves in steps of 0.125 s, too coarse to tell the 0.2 s of twelve frames from a longer
// wait. The button's age must be right even then, in eight tries out of eight.
TEST_F(WidgetTest, AButtonThatHasOnlyJustAppearedIsNotMeantEvenAfterTwoWeeks)
{
	Time::SetScale(7.5e7f);
	world.Frame();
	Time::SetScale(1);
	for (int i = 0; i < 8; i++) {
		Object* button = MakeButton("hasty", canvas, {400, 200})->object;
		Frames(12);
		Input::Press(Pixel(0, 0));
		Input::Release(Pixel(0, 0));
		Frames(3);
		button->Destroy();
	}
	EXPECT_THAT(said, ElementsAre());
}

// The picture is 30 wide and 20 high, the screen is upright: width and height need different
// factors, so the sprite is distorted rather than cut.
TEST_F(WidgetTest, AStretchedSpriteCoversWhatTheCameraSees)
{
	Object* ground = Object::Make("ground");
	ground->Add<SpriteRenderer>()->sprite = Sprite(Picture(30, 20));
	ground->Add<ScaleToScreenSize>();
	Frames(1);
	const Vec2 size = ground->Get<SpriteRenderer>()->GetBox().Size(), seen = Camera::View().Size();
	EXPECT_FLOAT_EQ(size.x * ground->scale.x, seen.x);
	EXPECT_FLOAT_EQ(size.y * ground->scale.y, seen.y);
}

TEST_F(WidgetTest, AFingerIsSeenInEveryPhase)
{
	// Everything happens before the first frame, yet no phase may be lost. The two moves become
	// one of 50 + 50 = 100 pixels, and the end waits for the third frame.
	Input::Press({100, 100}, 5);
	Input::Move({150, 100}, 5);
	Input::Move({200, 100}, 5);
	Input::Release({200, 100}, 5);
	std::vector<Input::Phase> phases;
	for (int i = 0; i < 5; i++) {
		world.Frame();
		phases.push_back(Input::First().phase);
		if (i == 1) {
			EXPECT_EQ(Input::First().moved, (Vec2{100, 0}));
		}
	}
	using Input::Phase;
	EXPECT_THAT(phases, ElementsAre(Phase::Began, Phase::Moved, Phase::Ended, Phase::None, Phase::None));

	// The latest is followed, and one whose end never came is soon forgotten.
	Input::Press({100, 100}, 1);
	Input::Press({300, 300}, 2);
	// Finger 1 is still down and counts, but First gives the one that came last.
	Frames(3);
	EXPECT_EQ(Input::Count(), 2);
	EXPECT_EQ(Input::First().id, 2);
	Input::Release({300, 300}, 2);
	Frames(70);
	EXPECT_EQ(Input::Count(), 0);
	Input::Press({10, 10}, 3);
	world.Frame();
	EXPECT_EQ(Input::Count(), 1);
	EXPECT_TRUE(Input::Began());

	// So is a thumb that trembles.
	for (int i = 0; i < 70; i++) {
		Input::Move({10 + float(i % 2), 10}, 3);
		world.Frame();
	}
	Input::Press({300, 300}, 4);
	Frames(3);
	EXPECT_EQ(Input::Count(), 1);
	EXPECT_EQ(Input::First().id, 4);
}

// Turning one toggle on turns the other off first, so "0-" is heard before "2+". Setting what is
// set already says nothing, and a tap can't leave the group without any toggle on.
TEST_F(WidgetTest, OneOfAGroupIsOn)
{
	Object* bar = Object::Make("Bar", canvas);
	auto* group = bar->Add<ToggleGroup>();
	std::vector<Toggle*> toggles;
	for (int i = 0; i < 3; i++) {
		Object* made = Field("T" + std::to_string(i), bar, {100, 100}, {static_cast<float>(i) * 200 - 200, 0});
		// Off again, so that the toggle starts with its group, mark and state in place.
		made->SetActive(false);
		auto* toggle = made->Add<Toggle>();
		toggle->group = group;
		toggle->mark = Field("Mark", made, {50, 50});
		toggle->isOn = i == 0;
		toggle->OnChange.Listen(
		    [this, i](const Argument& on) { said.push_back(std::to_string(i) + (on.As<bool>() ? "+" : "-")); });
		made->SetActive(true);
		toggles.push_back(toggle);
	}
	Tap(Pixel(200, 0));
	EXPECT_THAT(said, ElementsAre("0-", "2+"));
	EXPECT_FALSE(toggles[0]->mark->IsActive());
	EXPECT_TRUE(toggles[2]->mark->IsActive());
	Tap(Pixel(200, 0)); // one must be on
	toggles[2]->Set(true);
	EXPECT_EQ(said.size(), 2u);
	toggles[1]->Set(true);
	EXPECT_TRUE(toggles[1]->isOn && !toggles[2]->isOn);
	EXPECT_THAT(said, ElementsAre("0-", "2+", "2-", "1+"));
	// Both are set while the first is hidden. When it comes back, it has to yield to the one
	// chosen later.
	toggles[0]->object->SetActive(false);
	toggles[0]->Set(true);
	toggles[2]->Set(true);
	toggles[0]->object->SetActive(true);
	EXPECT_FALSE(toggles[0]->isOn) << "the hidden one, too";
}

// The view is 950 high and a row 100, so ten rows show at rest and up to eleven while the list
// moves: at an offset of 560 they are rows 5 to 15. Rows that leave the view are used again, which
// the limits on the children of content make sure of.
TEST_F(WidgetTest, OnlyTheRowsInViewExist)
{
	Object* holder = Field("List", canvas, {1000, 950});
	holder->Add<Mask>();
	auto* list = holder->Add<ScrollList>();
	Template::SetFolder(SOURCE_DIR "/tests/engine");
	list->cell = Template("Row");
	list->totalCount = 2000;
	list->RefillCells();
	world.Frame();
	EXPECT_EQ(list->ShownCount(), 10);

	// A tap on a row's button is the button's; drawn by the same button, the list moves and the button stays still.
	Tap(Pixel(0, 325));
	// 325 is 150 below the upper edge at 475, within row 1, which reaches from 100 to 200.
	EXPECT_THAT(Row::tapped, ElementsAre(1));
	Draw(Pixel(0, -200), Pixel(0, 400), 20);
	const float offset = list->Offset().y;
	// The finger goes 600 up; a little of that may be lost before a press counts as a pull.
	EXPECT_NEAR(offset, 600, 50);
	for (int i = 0; i < list->ShownCount(); i++) {
		const int index = list->FirstShown() + i;
		ASSERT_TRUE(list->CellOf(index));
		EXPECT_EQ(list->CellOf(index)->Get<Row>()->index, index);
		// Where it belongs: the first row lay below the view's upper edge.
		const Vec2 place = canvas->ToLocal(list->CellOf(index)->WorldPosition()).Flat();
		// For row 6 at an offset of 600: 475 - 50 - 600 + 600 = 425, just below the upper edge.
		EXPECT_NEAR(place.y, 475 - 50 - static_cast<float>(index) * 100 + offset, 0.1f);
	}
	EXPECT_LE(list->ShownCount(), 11);
	Input::Release(Pixel(0, 400));
	Frames(15);
	const float rolled = list->Offset().y;
	EXPECT_GT(rolled, offset + 100) << "it rolls on";
	Input::Press(Pixel(0, 325));
	Input::Release(Pixel(0, 325));
	Frames(60);
	EXPECT_NEAR(list->Offset().y, rolled, 1) << "a touch stops it";
	EXPECT_THAT(Row::tapped, ElementsAre(1)) << "and does no more";
	Tap(Pixel(0, 325));
	EXPECT_EQ(Row::tapped.size(), 2u);
	EXPECT_LE(list->content->Children().size(), 12u);

	// The last row can't come to the top, so the list stops at the end of its range. 0.3 s are 18
	// frames.
	list->ScrollToCell(1999, 0.3f);
	Frames(20);
	EXPECT_TRUE(list->CellOf(1999));
	EXPECT_FLOAT_EQ(list->Offset().y, list->Range().y);
	// Beyond its end it gives way, and comes back.
	Draw(Pixel(0, -400), Pixel(0, 400));
	// The finger goes 800 past the end, but the list follows by less than 700.
	EXPECT_GT(list->Offset().y, list->Range().y + 100);
	EXPECT_LT(list->Offset().y, list->Range().y + 700);
	Input::Release(Pixel(0, 400));
	Frames(90);
	EXPECT_FLOAT_EQ(list->Offset().y, list->Range().y);
	EXPECT_LE(list->content->Children().size(), 13u);
	list->SetOffset({});
	EXPECT_EQ(list->FirstShown(), 0) << "all at once";

	// Fewer rows than before; moved by somebody else; not by the player.
	list->totalCount = 30;
	list->RefillCells(5);
	EXPECT_EQ(list->FirstShown(), 5);
	// Row 5 stood at the top, at 500. Moved on by 250 the offset is 750, and row 7 covers 700 to
	// 800.
	list->content->position.y += 250;
	world.Frame();
	EXPECT_EQ(list->FirstShown(), 7);
	list->playerMoves = false;
	Draw(Pixel(0, -200), Pixel(0, 200));
	EXPECT_EQ(list->FirstShown(), 7);

	list->totalCount = 0;
	list->RefillCells();
	EXPECT_EQ(list->ShownCount(), 0);
	Template::SetFolder("");
}

// Three rows are asked for, but the complaint about their template comes once.
TEST_F(WidgetTest, AListTellsIfItsRowsCannotHearWhatTheyShow)
{
	auto* list = Field("List", canvas, {1000, 950})->Add<ScrollList>();
	list->cell = Template("UI/List");
	list->totalCount = 3;
	Frames(2);
	EXPECT_THAT(TakeErrors(), ElementsAre("Error in Start of Canvas/List: UI/List has no ScrollCell"));
}

// The first finger stays down throughout. While a second one is down, even outside the area, the
// first can't move it; afterwards the pull goes on from where the finger is then, so the way from
// 100 to 310 is lost and that from 310 to 350 counts.
TEST_F(WidgetTest, AFingerHoldsTheListAgainstASecondOneAndTheWheel)
{
	Object* holder = Field("Area", canvas, {1000, 1000});
	auto* area = holder->Add<ScrollArea>();
	area->content = Field("Content", holder, {1000, 5000});
	const float before = 2000;
	area->SetOffset({0, before});
	Draw(Pixel(0, 0), Pixel(0, 100));
	const float moved = area->Offset().y;
	EXPECT_GT(moved, before + 50);
	Input::Press({10, 10}, 7);
	Input::Move(Pixel(0, 300));
	Frames(2);
	EXPECT_EQ(area->Offset().y, moved);
	Input::Release({10, 10}, 7);
	Input::Move(Pixel(0, 310));
	Frames(2);
	EXPECT_EQ(area->Offset().y, moved) << "no jump to the finger";
	Input::Move(Pixel(0, 350));
	Frames(2);
	EXPECT_NEAR(area->Offset().y, moved + 40, 0.1f);
	// The wheel has no effect as long as the finger holds the area.
	Input::Wheel(Pixel(0, 0), -1);
	Frames(20);
	EXPECT_NEAR(area->Offset().y, moved + 40, 0.1f);
}

TEST_F(WidgetTest, AListGlidesByTheWheelUpToItsEnds)
{
	Object* holder = Field("Area", canvas, {1000, 1000});
	auto* area = holder->Add<ScrollArea>();
	area->content = Field("Content", holder, {1000, 5000});
	area->SetOffset({});
	// How far the wheel has moved the area after one frame, and in the end.
	const auto after = [&](float turns) {
		Input::Wheel(Pixel(0, 0), turns);
		Frames(1);
		const float begun = area->Offset().y;
		Frames(20);
		return std::pair(begun, area->Offset().y);
	};
	// The area is at its upper end already, so turning upwards does nothing.
	EXPECT_EQ(after(1).second, 0);
	const auto [begun, notch] = after(-1);
	EXPECT_GT(begun, 0);
	EXPECT_LT(begun, notch / 2);
	// The second notch comes before the first has been glided through. Its way is added to what is
	// left: with the notch from before, three in the end.
	Input::Wheel(Pixel(0, 0), -1);
	Frames(3);
	EXPECT_FLOAT_EQ(after(-1).second, 3 * notch) << "many add up";
	// The content is 5000 high and the view 1000, so the way ends at 4000.
	EXPECT_FLOAT_EQ(after(-1000).second, 4000);
	EXPECT_FLOAT_EQ(after(1).second, 4000 - notch);
}

// Pages stand apart by the width of the holder, 1000, not by their own 900. With three pages the
// pager begins at the middle one, at offset 1000, and reports it as page 1.
TEST_F(WidgetTest, PagesSnapIntoPlace)
{
	Object* holder = Field("Pager", canvas, {1000, 800});
	auto* pager = holder->Add<Pager>();
	pager->content = Object::Make("Content", holder);
	for (int i = 0; i < 3; i++)
		Field("Page", pager->content, {900, 700});
	for (int i = 0; i < 3; i++)
		pager->toggles.push_back(Field("Dot", canvas, {80, 80}, {100.0f * float(i), -600})->Add<Toggle>());
	std::vector<int> shown;
	pager->OnPageChanged.Listen([&shown](const Argument& page) { shown.push_back(page.As<int>()); });
	world.Frame();
	EXPECT_FLOAT_EQ(pager->Offset().x, 1000);
	Draw(Pixel(300, 0), Pixel(-350, 0));
	Input::Release(Pixel(-350, 0));
	Frames(20);
	EXPECT_FLOAT_EQ(pager->Offset().x, 2000);
	EXPECT_NEAR(canvas->ToLocal(pager->content->Children()[2]->WorldPosition()).x, 0, 0.1f);
	// The last page is shown already: its dot stays on, and nothing is reported.
	pager->PageTo(3);
	EXPECT_TRUE(pager->toggles[2]->isOn);
	// The first dot is at (0, -600), and a tap on it leads back to page 0.
	Tap(Pixel(0, -600));
	EXPECT_THAT(shown, ElementsAre(1, 2, 0));
}

TEST_F(WidgetTest, ALineIsWrittenAndEnded)
{
	Object* holder = Field("Name", canvas, {600, 100});
	auto* field = holder->Add<InputField>();
	field->label = Object::Make("Label", holder)->Add<Text>();
	field->limit = 4;
	field->OnEndEdit.Listen([this](const Argument& text) { said.push_back(text.As<std::string>()); });
	Input::Type("nobody listens");
	world.Frame();
	Tap(Pixel(0, 0));
	ASSERT_TRUE(field->IsEditing());
	Input::Type("aß🎈x"); // the last does not fit: a balloon counts as two
	world.Frame();
	EXPECT_EQ(field->text, "aß🎈");
	// The first backspace takes the whole balloon, though it counts as two, the second the ß. What
	// is left is "a", and the new letter follows it.
	Input::Type("\b\bя");
	world.Frame();
	Input::Back(); // puts the keyboard away, and is nobody else's
	world.Frame();
	EXPECT_FALSE(Input::BackPressed());
	EXPECT_FALSE(field->IsEditing());
	EXPECT_EQ(field->label->text, "aя");
	// Editing begins again and a tap elsewhere ends it, which is reported even though the text is
	// the same.
	Tap(Pixel(0, 0));
	Tap(Pixel(0, 500));
	EXPECT_THAT(said, ElementsAre("aя", "aя"));
	Input::Back();
	world.Frame();
	EXPECT_TRUE(Input::BackPressed());
}

// Columns are as wide as the widest item shown. With 200: 5 + 200 + 10 + 200 + 5 = 420 wide and 5
// + 50 + 20 + 50 + 5 = 130 high. Places count from the upper left corner, where the pivot is, to
// the middle of an item: the last one is at 5 + 200 + 10 + 100 = 315.
TEST_F(WidgetTest, AStackMakesRoomForWhatItShows)
{
	Object* holder = Object::Make("Stack", canvas, false);
	auto* layout = holder->Add<Layout>();
	layout->pivot = {0, 1};
	auto* stack = holder->Add<Stack>();
	stack->columns = 2;
	stack->gap = {10, 20};
	stack->padding = {5, 5};
	std::vector<Object*> items;
	for (int i = 0; i < 4; i++)
		items.push_back(Field("Item", holder, {i == 1 ? 200.0f : 100.0f, 50}));
	holder->SetActive(true);
	Frames(2);
	EXPECT_EQ(layout->size, (Vec2{420, 130}));
	EXPECT_EQ(items[0]->position.Flat(), (Vec2{105, -30}));
	EXPECT_EQ(items[3]->position.Flat(), (Vec2{315, -100}));
	items[3]->SetActive(false);
	items[1]->SetActive(false);
	// Its scale must not count, or the others would move while it grows. Items 0 and 2 now share a
	// row of two columns of 100: 5 + 100 + 10 + 100 + 5 = 220.
	items[2]->scale = {0, 0}; // it pops up
	Frames(2);
	EXPECT_EQ(layout->size, (Vec2{220, 60}));
	EXPECT_EQ(items[2]->position.Flat(), (Vec2{165, -30}));
}

// The middle of the bar is half of 10. The second press there changes nothing and is not reported;
// the finger then leaves the bar to the right and above, is still followed, and the value stops at
// 10.
TEST_F(WidgetTest, ASliderFollowsTheFinger)
{
	Object* bar = Field("Bar", canvas, {800, 60});
	auto* slider = bar->Add<Slider>();
	slider->to = 10;
	slider->filled = Field("Filled", bar, {800, 60})->Get<Image>();
	slider->OnChange.Listen([this](const Argument& value) { said.push_back(value.As<std::string>()); });
	Tap(Pixel(0, 0));
	Draw(Pixel(0, 0), Pixel(900, 300), 1);
	Input::Release(Pixel(900, 300));
	Frames(2);
	EXPECT_THAT(said, ElementsAre("5", "10"));
	EXPECT_EQ(slider->filled->fill, 1);
}

TEST_F(WidgetTest, AButtonKeepsItsSizeHoweverOftenItSwings)
{
	auto* button = Field("Button", canvas, {100, 100})->Add<Button>();
	auto* swing = button->object->Add<ButtonController>();
	for (int i = 0; i < 3; i++) {
		swing->ShowClickEffect();
		Frames(60);
	}
	EXPECT_EQ(swing->object->scale, (Vec2{1, 1}));
	// Now the button's own answer to the press and the swing work on the same scale, and neither
	// may take the other's passing size for the true one.
	button->OnClick.Listen([swing](const Argument&) { swing->ShowClickEffect2(); });
	Tap(Pixel(0, 0));
	Frames(60);
	EXPECT_EQ(swing->object->scale, (Vec2{1, 1}));
	swing->ShowClickEffect2();
	Frames(8);
	EXPECT_NEAR(swing->object->scale.x, 1.4f, 1e-4f);
	// Hidden in mid-swing at 1.4, it has to be back at its size at once.
	swing->object->SetActive(false);
	EXPECT_EQ(swing->object->scale, (Vec2{1, 1}));
}

// As a chosen booster does, until it is given back.
TEST_F(WidgetTest, AButtonThatIsTappedWhileItPulsesComesBackToItsSize)
{
	auto* button = Field("Button", canvas, {100, 100})->Add<Button>();
	auto* waiting = button->object->Add<ButtonController>();
	// The first tap starts the pulse, the second ends it, at a moment when the button is larger
	// than it should be. Its rest size must be the one from before the pulse.
	button->OnClick.Listen([waiting](const Argument&) { waiting->Pulse = !waiting->Pulse; });
	Tap(Pixel(0, 0));
	Frames(40);
	EXPECT_GT(button->object->scale.x, 1.05f);
	Tap(Pixel(0, 0));
	Frames(40);
	EXPECT_EQ(button->object->scale, (Vec2{1, 1}));
}
