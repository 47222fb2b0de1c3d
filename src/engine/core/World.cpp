/*
 * Drives the game frame by frame. Frame calls Step, which advances the shared clocks, then runs
 * the systems' phases, the components' Start and Update, and the waits that are over. Scene
 * changes, removals and quitting are only noted when asked for in a frame, and carried out at a
 * fixed point of it, so callbacks do not lose their ground while they run. Lists that callbacks
 * may add to are swapped out before they are worked through, or walked by index.
 */
#include "engine/core/World.h"

#include "engine/core/Assets.h"
#include "engine/core/Component.h"
#include "engine/core/Kind.h"
#include "engine/core/Log.h"
#include "engine/core/Template.h"

#include <algorithm>

static constexpr float LongestFrame = 0.1f;
// 600 seconds of usual frames, which ends PlayUnseen even if its condition never comes true.
static constexpr int MostUnseenFrames = 60 * 600;

static World* current = nullptr;
Time::Clocks Time::clocks;

World::World()
{
	if (current)
		throw std::logic_error("there is a world already");
	current = this;
	// The clocks are static and outlive a World, so the next one must set them back.
	Time::clocks = {};
}

World::~World()
{
	// Nobody who is removed below makes anything new.
	quit = true;
	while (!roots.empty())
		roots.back()->Remove();
	current = nullptr;
}

World& World::Current()
{
	return *current;
}

bool World::Exists()
{
	return current != nullptr;
}

void World::Frame(float seconds)
{
	inFrame = true;
	Step(seconds);
	// A call that asks for AfterFrame again lands in the fresh list and runs after the next frame.
	// `inFrame` still holds here, so a Quit from these calls waits for the end of Frame.
	for (const auto& call : std::exchange(afterFrame, {}))
		Guard(nullptr, "a call after a frame", call);
	inFrame = false;
	if (quitWanted)
		Quit();
}

void World::AfterFrame(std::function<void()> call)
{
	afterFrame.push_back(std::move(call));
}

void World::PlayUnseen(const std::function<bool()>& isOver)
{
	seen = false;
	for (int frame = 0; frame < MostUnseenFrames && !isOver(); frame++)
		Step(UsualFrame);
	seen = true;
}

void World::Step(float seconds)
{
	Time::Clocks& clocks = Time::clocks;
	clocks.frame++;
	if (seen)
		RunPhase(Phase::Input);

	clocks.realDelta = seen ? seconds : 0;
	clocks.realNow += clocks.realDelta;
	clocks.delta = std::min(seconds, LongestFrame) * clocks.scale;
	clocks.now += clocks.delta;
	RunFixedSteps();
	RunStarts();
	RunUpdates();
	RunPhase(Phase::Motion);
	RunTimers();
	if (wantedScene)
		ChangeScene();
	if (seen)
		RunPhase(Phase::Draw);
	// Who waits for the end of the frame again while being resumed goes into the new list, and so
	// waits for the next frame.
	Resume(std::exchange(endWaits, {}));
	RemoveDestroyed();
}

void World::At(Phase phase, std::function<void()> step)
{
	phases[static_cast<int>(phase)].push_back(std::move(step));
}

void World::RunPhase(Phase phase)
{
	auto& steps = phases[static_cast<int>(phase)];
	// The size is read anew each round, so a step added meanwhile still runs in this phase. Adding
	// at the end of a deque does not move the step that is running.
	for (std::size_t i = 0; i < steps.size(); i++)
		Guard(nullptr, "a system's step", steps[i]);
}

void World::RunFixedSteps()
{
	// The rest carries over: two frames of 1/60 s give no step, then one, with about 0.013 s left.
	fixedRest += Time::Delta();
	while (fixedRest >= Time::FixedStep) {
		fixedRest -= Time::FixedStep;
		// A routine that waits for a fixed step again is resumed in the next round, which may be
		// in this same frame.
		Resume(std::exchange(fixedWaits, {}));
	}
}

void World::RunStarts()
{
	// Whoever starts may show others, which start in the same frame.
	for (std::size_t i = 0; i < unstarted.size(); i++) {
		Component* component = unstarted[i];
		// One that hid and showed itself in Awake stands there twice.
		if (component && !component->started) {
			// Set before the call, so that a Start that fails is not tried again.
			component->started = true;
			Guard(component->object, "Start", [&] { component->Start(); });
		}
	}
	unstarted.clear();
}

void World::Join(Component& component)
{
	if (component.kind->updates)
		joining.push_back(&component);
}

void World::Leave(Component& component)
{
	// It leaves a gap, since somebody's Start or Update may be running.
	std::ranges::replace(unstarted, &component, nullptr);
	if (!component.kind->updates)
		return;
	std::erase(joining, &component);
	// Only a gap here, since RunUpdates may be walking this list; it closes the gaps before its
	// next walk. `joining` can shrink at once, because no callback runs while it is read.
	std::ranges::replace(updated, &component, nullptr);
}

void World::RunUpdates()
{
	std::erase(updated, nullptr);
	if (!joining.empty()) {
		updated.insert(updated.end(), joining.begin(), joining.end());
		joining.clear();
		// Lower rank first, then lower serial, so newcomers take their place among the others
		// instead of the end.
		std::ranges::sort(updated, {}, [](const Component* one) { return std::pair(one->kind->rank, one->serial); });
	}
	for (Component* component : updated)
		if (component && component->enabled)
			Guard(component->object, "Update", [&] { component->Update(); });
}

void World::RunTimers()
{
	// A wait of 0 begun in frame 7 is due at once, but the second condition holds it until frame
	// 8.
	const auto isOver = [](const Wait& wait) { return wait.due <= Time::Clock() && wait.begun < Time::Frame(); };
	std::vector<Wait> over;
	std::ranges::copy_if(waits, std::back_inserter(over), isOver);
	std::erase_if(waits, isOver);
	// Stable, so that waits due at the same time keep the order in which they began. They have
	// left `waits` already, since who is resumed may add new ones.
	std::ranges::stable_sort(over, {}, &Wait::due);
	Resume(over);
}

void World::Resume(const std::vector<Wait>& over)
{
	for (const Wait& wait : over)
		if (wait.waiting)
			wait.waiting->Due();
}

void World::WaitSeconds(Waiting* waiting, float seconds)
{
	waits.push_back({waiting, Time::Clock() + std::max(seconds, 0.0f), Time::Frame()});
}

void World::WaitFixedStep(Waiting* waiting)
{
	fixedWaits.push_back({waiting});
}

void World::WaitEndOfFrame(Waiting* waiting)
{
	endWaits.push_back({waiting});
}

void World::LoadScene(std::string name)
{
	wantedScene = std::move(name);
}

void World::ChangeScene()
{
	// Emptied first, so a LoadScene called during the change is kept for the next frame.
	const std::string next = *std::exchange(wantedScene, {});
	for (Object* root : roots)
		if (!root->persistent)
			root->Destroy();
	// The old scene goes before the new one is made, and its last calls still find the old name in
	// `scene`.
	RemoveDestroyed();
	// Some names hold a number, such as a level's, so there is no end of them.
	std::erase_if(names, [](const auto& name) { return name.second->objects.empty(); });
	scene = next;
	Time::clocks.sceneBegan = Time::Clock();
	if (Object* made = Template("Scenes/" + scene).Make())
		made->SetName(scene);
	else
		Assets::Lack("templates/Scenes/" + scene + ".json");
	TellAll("OnSceneLoaded", [this](Component& component) { component.OnSceneLoaded(scene); });
}

void World::RemoveDestroyed()
{
	// What dies may destroy more on its way out; that goes in the same phase.
	while (!dying.empty()) {
		std::vector<Ref<Object>> removed;
		// What is destroyed meanwhile goes into the emptied list and gets a round of its own.
		// Everything in a round is hidden before the first of it is removed.
		removed.swap(dying);
		for (const Ref<Object>& object : removed)
			if (object)
				object->SetActive(false);
		for (const Ref<Object>& object : removed)
			if (object)
				object->Remove();
	}
}

void World::TellAll(const char* what, const std::function<void(Component&)>& tell)
{
	// Gathered before anyone is told, because a callback may make or remove objects. Who is gone
	// or off by its turn is skipped.
	std::vector<Ref<Component>> all;
	for (const Object* root : roots)
		root->ForEach<Component>([&all](Component* component) { all.emplace_back(component); });
	for (const Ref<Component>& component : all)
		if (component && component->on)
			Guard(component->object, what, [&] { tell(*component); });
}

void World::Pause(bool paused)
{
	TellAll("OnApplicationPause", [paused](Component& component) { component.OnApplicationPause(paused); });
}

void World::Quit()
{
	// Within a frame only the wish is noted, and Frame calls this again at its end. `quit` makes
	// sure that the components are told just once.
	quitWanted = true;
	if (quit || inFrame)
		return;
	quit = true;
	TellAll("OnApplicationQuit", [](Component& component) { component.OnApplicationQuit(); });
}

void World::LogError(const Object* object, const char* what)
{
	std::string place = std::string(what) + (object ? " of " + object->Path() : std::string());
	try {
		// Throws the current error again to learn its type, so this may only be called from within
		// a catch block, as Guard does.
		throw;
	} catch (const std::exception& error) {
		Log::Error("Error in " + place + ": " + error.what());
	} catch (...) {
		Log::Error("Error in " + place);
	}
}
