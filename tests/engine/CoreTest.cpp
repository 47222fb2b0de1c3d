// The rules by which objects live, wait and go: nearly every timing of the game follows from them.

#include "engine/core/Component.h"
#include "engine/core/Describe.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "Errors.h"

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

// The one log of these tests, written by components, routines and world callbacks alike, so that
// their order can be compared.
std::vector<std::string> said;

void Say(std::string text)
{
	said.push_back(std::move(text));
}

// Says each step of its life.
class Witness : public Component
{
public:
	std::string Id = "?";
	int Count = 0;
	Vec2 Offset;
	Color Tint;
	std::vector<std::string> Words;
	Ref<Object> Friend;
	Ref<Witness> Twin;
	Signal OnTap;

	void Awake() override { Say(Id + " awake"); }
	void OnEnable() override { Say(Id + " enable"); }
	void Start() override { Say(Id + " start"); }
	void Update() override
	{
		if (sayUpdates)
			Say(Id + " update");
	}
	// IsActive tells the object's own switch. "disable, active" therefore means that the object
	// itself is still on and something above it was hidden or removed.
	void OnDisable() override { Say(Id + (object->IsActive() ? " disable, active" : " disable")); }
	void OnDestroy() override { Say(Id + " destroy"); }
	void OnApplicationQuit() override { Say(Id + " quit"); }

	void Add(int number) { Count += number; }
	void Fail() { throw std::runtime_error("on purpose"); }
	// The text is taken by value because the routine outlives the call. It also lives in this
	// component, so it must not go on once the component is gone.
	Routine Slowly(std::string text)
	{
		co_await Seconds(0.1f);
		Say(text);
	}

	bool sayUpdates = false;
};

// Its rank of -1 puts its update before that of Witness, whichever was added first. Alarm is not
// among the parts that may lack, so a template without it is refused.
class Early : public Component
{
public:
	void Update() override { Say("early update"); }

	Ref<Object> Alarm;
};

const auto witness = Describe<Witness>("Witness")
                         .Field("Id", &Witness::Id)
                         .Field("Count", &Witness::Count)
                         .Field("Offset", &Witness::Offset)
                         .Field("Tint", &Witness::Tint)
                         .Field("Words", &Witness::Words)
                         .Field("Friend", &Witness::Friend)
                         .Field("Twin", &Witness::Twin)
                         .Field("OnTap", &Witness::OnTap)
                         .Operation("Add", &Witness::Add)
                         .Operation("Fail", &Witness::Fail)
                         .Operation("Slowly", &Witness::Slowly)
                         .MayLack("Friend", "Twin");
const auto early = Describe<Early>("Early").Field("Alarm", &Early::Alarm).Rank(-1);

class Core : public testing::Test
{
protected:
	// The log outlives a test, and a world that ends may still write to it.
	Core() { said.clear(); }

	// Made switched off, since Awake and OnEnable run inside the call that shows it. Were it on
	// from the start, they would say "?" instead of the name.
	Witness* MakeWitness(std::string id, Object* parent = nullptr)
	{
		Object* made = Object::Make(id, parent, false);
		auto* component = made->Add<Witness>();
		component->Id = std::move(id);
		made->SetActive(true);
		return component;
	}
	void Frames(int count)
	{
		for (int i = 0; i < count; i++)
			world.Frame();
	}

	World world;
};

Routine SayAfter(std::string text, float seconds)
{
	co_await Seconds(seconds);
	Say(text);
}

Routine SayNextFrame(std::string text)
{
	co_await NextFrame();
	Say(text);
}

} // namespace

TEST_F(Core, AFrameGoesInItsOrder)
{
	Witness* a = MakeWitness("a");
	a->sayUpdates = true;
	a->object->Add<Early>();
	world.At(World::Phase::Input, [] { Say("input"); });
	world.At(World::Phase::Motion, [] { Say("motion"); });
	world.At(World::Phase::Draw, [] { Say("draw"); });
	world.Frame(0.02f);
	said.clear();
	// The lambdas capture nothing: a routine looks its captures up in the lambda object and not in
	// its own frame, so they would last no longer than the lambda.
	const auto fixed = [](int) -> Routine {
		co_await NextFixedStep();
		Say("fixed wait");
	};
	const auto end = [](int) -> Routine {
		co_await EndOfFrame();
		Say("end of frame");
		// A second wait for the end of the frame means the next frame's, which the destroyed
		// object doesn't live to see.
		co_await EndOfFrame();
		Say("end of the next");
	};
	a->Run(end(0));
	a->Run(SayNextFrame("timer"));
	a->Run(fixed(0));
	// Destroyed before the frame begins, the object still gets its updates and its waits; disable
	// and destroy come last.
	a->object->Destroy();
	world.Frame(0.02f);
	EXPECT_THAT(said,
	    ElementsAre("input", "fixed wait", "early update", "a update", "motion", "timer", "draw", "end of frame",
	        "a disable", "a destroy"));
}

TEST_F(Core, AFrameRunsToItsEndBeforeTheGameQuits)
{
	MakeWitness("a");
	world.Frame();
	said.clear();
	// Asked for in the first phase, quitting takes effect only after the last one, so the drawing
	// still finds HasQuit false.
	world.At(World::Phase::Input, [this] { world.Quit(); });
	world.At(World::Phase::Draw, [this] { Say(world.HasQuit() ? "too late" : "draw"); });
	world.Frame();
	EXPECT_THAT(said, ElementsAre("draw", "a quit"));
	EXPECT_TRUE(world.HasQuit());
}

TEST_F(Core, AwakeAndEnableRunInsideTheCallStartBeforeTheFirstUpdate)
{
	Witness* parent = MakeWitness("p");
	Witness* child = MakeWitness("c", parent->object);
	child->sayUpdates = true;
	EXPECT_THAT(said, ElementsAre("p awake", "p enable", "c awake", "c enable"));
	said.clear();
	// Called before the first frame, this must not lead to a second start: "c start" comes once
	// below.
	child->BeginNewLife(); // as one from a pool does when it is shown
	world.Frame();
	parent->object->SetActive(false);
	// Hiding what is hidden says nothing. The child is told of its parent's change without being
	// switched itself, and no start is repeated when both come back.
	parent->object->SetActive(false);
	world.Frame();
	parent->object->SetActive(true);
	world.Frame();
	EXPECT_THAT(said,
	    ElementsAre(
	        "p start", "c start", "c update", "p disable", "c disable, active", "p enable", "c enable", "c update"));
}

TEST_F(Core, DestroyedThingsStayUntilTheEndOfTheFrameThenReadAsNone)
{
	const Ref<Witness> a = MakeWitness("a");
	const Ref<Witness> inner = MakeWitness("b", a->object);
	a->object->Destroy();
	a->object->Destroy();
	EXPECT_EQ(Object::Find("a/b"), inner->object);
	world.Frame();
	EXPECT_FALSE(a || inner);
	EXPECT_EQ(Object::Find("a"), nullptr);
	EXPECT_EQ(world.ObjectCount(), 0u);
	// Even if the new object gets the same memory, a Ref to the old one must not come back to
	// life.
	const Ref<Witness> next = MakeWitness("c"); // may stand where a stood
	EXPECT_FALSE(a);
	EXPECT_TRUE(next);
	// A Ref holds for one life only: the object still exists, but whoever knew it from before now
	// finds none.
	next->BeginNewLife();
	EXPECT_FALSE(next);
}

// A routine that switches its own object off runs on to its next wait, and then never again.
TEST_F(Core, ARoutineThatHidesItselfFinishesItsStepOnly)
{
	Witness* a = MakeWitness("a");
	struct Steps
	{
		static Routine Inner(Witness* self)
		{
			self->object->SetActive(false);
			self->object->SetActive(true);
			Say("inner goes on");
			co_return;
		}
		static Routine Outer(Witness* self)
		{
			co_await Inner(self);
			Say("outer goes on");
			co_await NextFrame();
			Say("never");
		}
	};
	// The object is on again before this call returns, yet the routine counts as over. Both levels
	// finish the step they are in, and the outer one ends at its wait for the next frame.
	const Running running = a->Run(Steps::Outer(a));
	EXPECT_TRUE(running.IsOver());
	Frames(3);
	EXPECT_THAT(
	    said, ElementsAre("a awake", "a enable", "a disable", "a enable", "inner goes on", "outer goes on", "a start"));

	// Hidden from outside while it waits, it ends too; on a hidden object none starts.
	said.clear();
	a->Run(SayAfter("never", 0.1f));
	a->object->SetActive(false);
	EXPECT_TRUE(a->Run(SayNextFrame("refused")).IsOver());
	a->object->SetActive(true);
	// 10 frames are more than 0.1 s, so a surviving wait would have spoken by now.
	Frames(10);
	EXPECT_THAT(said, ElementsAre("a disable", "a enable"));
}

TEST_F(Core, ARoutineEndsWithTheObjectWhoseCodeItIs)
{
	Witness* owner = MakeWitness("owner");
	Witness* code = MakeWitness("code");
	const Running running = owner->Run(code->Slowly("never"));
	// The routine runs on "owner" but uses the members of "code", so the end of either must end
	// it.
	code->object->Destroy();
	Frames(10);
	EXPECT_TRUE(running.IsOver());
	EXPECT_THAT(said, testing::Not(testing::Contains("never")));
}

TEST_F(Core, WaitsAndDelayedCallsShareOneQueue)
{
	Witness* a = MakeWitness("a");
	world.Frame();
	said.clear();
	// Equal times keep the order of asking, calls and routines alike: "hide" before "go on". 0.09
	// s is 5.4 frames and 0.1 s is 6, so all three fall into the sixth frame, where the earlier
	// time still goes first.
	a->After(0.1f, [] { Say("hide"); });
	a->Run(SayAfter("go on", 0.1f));
	a->Run(SayAfter("earlier", 0.09f));
	a->After(
	    0.1f, [] { Say("cancelled"); }, "name");
	a->CancelCalls("name");
	a->Run(SayAfter("no wait is one frame", 0));
	world.Frame();
	EXPECT_THAT(said, ElementsAre("no wait is one frame"));
	Frames(7);
	EXPECT_THAT(said, ElementsAre("no wait is one frame", "earlier", "hide", "go on"));

	// Delayed calls come to hidden objects too, but not to removed ones.
	said.clear();
	int ticks = 0;
	// 0.05 s is 3 frames, so 13 frames hold the ticks at 3, 6, 9 and 12.
	a->Every(0.05f, 0.05f, [&ticks] { ticks++; });
	a->object->SetActive(false);
	Frames(13);
	EXPECT_EQ(ticks, 4);
	a->object->Destroy();
	Frames(13);
	EXPECT_EQ(ticks, 4);
}

TEST_F(Core, AShortWaitBegunByATouchKeepsItsPlaceInTheQueue)
{
	Witness* a = MakeWitness("a");
	// Waits are served after Input and Motion, so a millisecond begun here could run out within
	// the same frame. It must hold until the next one, and there still come before the wait that
	// Motion asked for later.
	world.At(World::Phase::Input, [&] {
		if (Time::Frame() == 1)
			a->Run(SayAfter("short", 0.001f));
	});
	world.At(World::Phase::Motion, [&] {
		if (Time::Frame() == 1)
			a->Run(SayNextFrame("next frame"));
	});
	world.Frame();
	EXPECT_THAT(said, Not(Contains("short")));
	said.clear();
	world.Frame();
	EXPECT_THAT(said, ElementsAre("short", "next frame"));
}

TEST_F(Core, RoutinesWaitForTestsAndForEachOther)
{
	Witness* a = MakeWitness("a");
	said.clear();
	bool ready = false;
	struct Steps
	{
		static Routine Wait(bool* ready, std::string text)
		{
			co_await Until([ready] { return *ready; });
			co_await SayAfter(text + " for sure", 0);
		}
		static Routine Follow(Running other)
		{
			co_await other;
			Say("followed");
		}
	};
	// Too long for a string's inner buffer, so a text that didn't live as long as its routine
	// would show.
	const Running first = a->Run(Steps::Wait(&ready, "a text long enough to live on the heap,"));
	a->Run(Steps::Follow(first));
	Frames(3);
	EXPECT_TRUE(std::ranges::count(said, "followed") == 0);
	ready = true;
	// One frame for the test that is now true and one for the wait of 0. The follower goes on in
	// the same frame as the routine it waits for.
	Frames(2);
	EXPECT_THAT(said, ElementsAre("a start", "a text long enough to live on the heap, for sure", "followed"));

	// What ends the one by hiding their object ends the other too.
	said.clear();
	// Hiding ends the follower itself as well, so "followed" must not come. Below, Stop ends one
	// routine alone, and its follower, still alive, goes on.
	a->Run(Steps::Follow(a->Run(SayAfter("never", 1))));
	a->object->SetActive(false);
	a->object->SetActive(true);
	Frames(3);
	EXPECT_THAT(said, ElementsAre("a disable", "a enable"));
	// Who waits for one that is stopped alone goes on.
	Running stopped = a->Run(SayAfter("never", 1));
	a->Run(Steps::Follow(stopped));
	stopped.Stop();
	Frames(1);
	EXPECT_THAT(said, ElementsAre("a disable", "a enable", "followed"));
}

TEST_F(Core, AnErrorEndsOneCallbackAlone)
{
	Witness* a = MakeWitness("a");
	struct Steps
	{
		static Routine Inner()
		{
			co_await NextFrame();
			throw std::runtime_error("broken inside");
		}
		static Routine Outer()
		{
			co_await Inner();
			Say("never");
		}
	};
	// The error passes from Inner through Outer, which doesn't go on, and is reported once under
	// the name given here. The other routine in the queue is not touched, nor is the frame.
	a->Run(Steps::Outer(), "Storm");
	a->Run(SayNextFrame("the frame goes on"));
	CallOperation(*a->object, "Fail");
	world.Frame();
	EXPECT_THAT(TakeErrors(), ElementsAre("Error in Fail of a: on purpose", "Error in Storm of a: broken inside"));
	EXPECT_EQ(said.back(), "the frame goes on");
}

TEST_F(Core, PlacesAreKeptAcrossParentsEvenWithoutSize)
{
	Object* board = Object::Make("board");
	board->position = {10, 0, 1};
	board->rotation = 90;
	board->scale = {2, 2};
	Object* flat = Object::Make("flat", board);
	flat->scale = {0, 1};
	Object* piece = Object::Make("piece");
	piece->position = {1, 2, 3};
	// The board is scaled by 2 and turned by 90, so the piece must take on half its size and a
	// turn back to look the same in the world.
	piece->SetParentInPlace(board);
	EXPECT_NEAR(piece->WorldPosition().x, 1, 1e-5f);
	EXPECT_NEAR(piece->WorldPosition().y, 2, 1e-5f);
	EXPECT_FLOAT_EQ(piece->WorldPosition().z, 3);
	EXPECT_FLOAT_EQ(piece->WorldRotation(), 0);
	EXPECT_FLOAT_EQ(piece->WorldScale().x, 1);
	const Vec3 local = piece->position;
	// The plain way keeps the local numbers and lets the place in the world change.
	piece->SetParent(flat);
	EXPECT_EQ(piece->position, local);
	// The width of 0 can't be divided by; the result must still be a number.
	EXPECT_TRUE(std::isfinite(flat->ToLocal({5, 5}).x));
	// The piece hangs below the board by way of "flat", so this would close a circle.
	EXPECT_THROW(board->SetParent(piece), std::logic_error);
}

namespace {

class Templates : public Core
{
protected:
	Templates()
	{
		std::filesystem::create_directories(folder / "UI");
		Template::SetFolder(folder);
	}
	~Templates() override
	{
		std::filesystem::remove_all(folder);
		Template::SetFolder({});
	}
	// The path goes without its ending, and its folder must exist already, as a stream doesn't
	// create one.
	void Write(const std::string& path, const std::string& text) { std::ofstream(folder / (path + ".json")) << text; }

	std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / ("templates" + std::to_string(getpid()));
};

} // namespace

TEST_F(Templates, BuildOnEachOtherAndBindByName)
{
	Write("UI/Base", R"({ "components": { "Witness": { "Id": "base", "Count": 3, "Tint": "#ff0000" } },
		"children": { "Shine": { "active": false }, "Dust": {} } })");
	// Soft overrides its base word by word: Tint and Count stay, Id changes, null removes Dust,
	// and Shine keeps being off while it gets a new scale. Inner builds on the same base and still
	// says "base". The two Twins name each other, down by a child's name and up by "..".
	Write("Soft", R"json({ "base": "UI/Base", "tag": "soft", "position": [1, 2, -1],
		"components": { "Witness": { "Id": "soft", "Friend": "Shine", "Twin": "Inner", "Words": ["a", "b"],
			"OnTap": ["Witness.Add(4)", "Inner:Witness.Add"] } },
		"children": { "Dust": null, "Shine": { "scale": [2, 2] },
			"Inner": { "base": "UI/Base", "components": { "Witness": { "Twin": "..", "OnTap": "Witness.Slowly(done)" } } } } })json");
	Object* made = Template("Soft").Make(Vec3(5, 6));
	ASSERT_NE(made, nullptr);
	EXPECT_THAT(said, ElementsAre("soft awake", "soft enable", "base awake", "base enable"));
	EXPECT_EQ(made->Name(), "Soft(Clone)");
	EXPECT_EQ(made->position, Vec3(5, 6));
	auto* witness = made->Get<Witness>();
	EXPECT_EQ(witness->Tint, (Color{1, 0, 0, 1}));
	EXPECT_EQ(witness->Friend.Get(), made->Child("Shine"));
	EXPECT_FALSE(witness->Friend->IsActive());
	EXPECT_EQ(witness->Friend->scale, (Vec2{2, 2}));
	EXPECT_EQ(made->Child("Dust"), nullptr);
	EXPECT_EQ(witness->Twin->Twin, witness);
	constexpr int many = 16'777'217; // no float can say it
	// Add(4) has its own number and ignores the one fired, so 3 becomes 7. Inner's Add has none
	// and takes the fired one, which must arrive as a whole number.
	witness->OnTap.Fire(many);
	EXPECT_EQ(witness->Count, 3 + 4);
	EXPECT_EQ(witness->Twin->Count, 3 + many);
	witness->Twin->OnTap.Fire();
	Frames(8);
	EXPECT_EQ(said.back(), "done");
}

TEST_F(Templates, AMistakeIsToldWithFileAndPlace)
{
	// The misspelt field lies two bases below T, and the message must name Base.json, not the file
	// that was asked for.
	Write("Base", R"({ "children": { "Eye": { "components": { "Witness": { "Cuont": 3 } } } } })");
	Write("Derived", R"({ "base": "Base", "tag": "x" })");
	const std::pair<const char*, const char*> cases[] = {
	    {R"({ "components": { "Wintess": {} } })", "T.json: components/Wintess: unknown component"},
	    {R"({ "components": { "Witness": { "Count": "x" } } })",
	        "T.json: components/Witness/Count: wants a whole number"},
	    {R"({ "components": { "Witness": { "OnTap": "Witness.Tickle" } } })", "has no operation \"Tickle\""},
	    {R"({ "components": { "Early": {} } })", "T.json: components/Early: Early lacks its part \"Alarm\""},
	    {R"({ "base": "Nowhere" })", "T.json: unknown base \"Nowhere\""},
	    {R"({ "sprit": "x" })", "unknown word \"sprit\""},
	    {R"({ "tag": )", "T.json: "},
	    {R"({ "base": "T" })", "in a circle"},
	    {R"({ "components": { "Witness": null } })", "T.json: "},
	    {R"({ "base": "Derived" })",
	        "Base.json: children/Eye/components/Witness/Cuont: Witness has no field \"Cuont\""},
	};
	for (const auto& [text, message] : cases) {
		// T is written anew for each case, and the folder set again, so that the new text is read.
		Write("T", text);
		Template::SetFolder(folder);
		try {
			Template("T").Check();
			ADD_FAILURE() << text;
		} catch (const TemplateError& error) {
			EXPECT_THAT(error.what(), HasSubstr(message));
		}
	}
	// Friend may be left out, but a name given must be found. Check throws on a mistake, while
	// Make returns null and leaves one error.
	Write("T", R"({ "components": { "Witness": { "Friend": "Nobody" } } })");
	Template::SetFolder(folder);
	EXPECT_EQ(Template("T").Make(), nullptr);
	EXPECT_EQ(TakeErrors().size(), 1u);
	EXPECT_EQ(Template("Nowhere").Make(), nullptr);
	EXPECT_EQ(TakeErrors().size(), 1u);
	EXPECT_FALSE(Template("Nowhere").Exists()) << "asking for it must not make it one";
}

TEST_F(Templates, ASceneReplacesTheOtherAndPersistentObjectsStay)
{
	std::filesystem::create_directories(folder / "Scenes");
	Write("Scenes/Map",
	    R"({ "children": { "Canvas": { "children": { "Button": { "components": { "Witness": { "Id": "map" } } } } } } })");
	Write("Scenes/Play", R"({ "children": { "Canvas": { "components": { "Witness": { "Id": "play" } } } } })");
	Witness* service = MakeWitness("service");
	service->object->KeepAcrossScenes();
	world.LoadScene("Map");
	world.Frame();
	ASSERT_NE(Object::Find("Canvas/Button"), nullptr);
	said.clear();
	// Only noted here: the old scene stands until the frame runs.
	world.LoadScene("Play");
	EXPECT_NE(Object::Find("Canvas/Button"), nullptr);
	world.Frame();
	EXPECT_EQ(Object::Find("Canvas/Button"), nullptr);
	EXPECT_EQ(Object::Find("Canvas")->Path(), "Play/Canvas");
	EXPECT_EQ(Object::Find("service"), service->object);
	// The button is on itself and goes with its scene. It is destroyed before anything of the new
	// scene awakes, and the service says nothing, as it stays throughout.
	EXPECT_THAT(said, ElementsAre("map start", "map disable, active", "map destroy", "play awake", "play enable"));
}
