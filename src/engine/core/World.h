#pragma once

// The running game: its objects, its clocks, and the one order in which a frame happens. There is one World at a time;
// a test makes its own.
//
// One frame, always in this order:
//	1. input, and answers of outside services
//	2. the clocks advance
//	3. fixed steps of 0.02 s, as many as are due
//	4. Start of new components, then Update of all, in the order in which they were made (a class may have a rank)
//	5. tweens, clips, animators, with the calls that their timelines make
//	6. due timers: delayed calls and waiting routines, by due time, then by the order of scheduling
//	7. a change of scene that was asked for; then drawing
//	8. routines that wait for the end of the frame
//	9. removal of what was destroyed

#include "engine/core/Crew.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"

#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

class Waiting;

// All objects of one name.
struct NameEntry
{
	std::string text;
	std::vector<Object*> objects;
};

class World
{
public:
	World();
	~World();
	World(const World&) = delete;
	World& operator=(const World&) = delete;
	static World& Current();
	static bool Exists();

	static constexpr float UsualFrame = 1.0f / 60.0f;

	// One frame; the argument is the real time since the last one.
	void Frame(float seconds = UsualFrame);
	// Calls that between this frame and the next, when nothing is half done.
	void AfterFrame(std::function<void()> call);
	// Plays on until that holds, in usual frames that nobody touches, sees or hears. They take game time, but no real
	// time. Only for a call of AfterFrame, or as the game is hidden or left.
	void PlayUnseen(const std::function<bool()>& isOver);
	bool IsSeen() const { return seen; }

	// Asks for a scene: the template "Scenes/<name>" replaces the present scene in phase 7. Persistent objects stay.
	void LoadScene(std::string name);
	const std::string& Scene() const { return scene; }

	// Further systems hook into the phases in the order in which they were added.
	enum class Phase
	{
		Input,
		Motion,
		Draw
	};
	void At(Phase phase, std::function<void()> step);

	// The top objects, in the order of drawing.
	const std::vector<Object*>& Roots() const { return roots; }
	std::size_t ObjectCount() const { return objectCount; } // for tests

	// For work that takes longer than a frame has time for.
	Crew crew{2};

	void Pause(bool paused);
	void Quit();
	bool HasQuit() const { return quit; }

	// Runs a callback; an error in it ends that callback alone and is logged with its place.
	template <class Call>
	static void Guard(const Object* object, const char* what, Call&& call)
	{
		try {
			call();
		} catch (...) {
			LogError(object, what);
		}
	}
	static void LogError(const Object* object, const char* what);

	// Who waits is told when that is over. Even the shortest wait lasts until the next frame.
	void WaitFrame(Waiting* waiting) { WaitSeconds(waiting, 0); }
	void WaitSeconds(Waiting* waiting, float seconds);
	void WaitFixedStep(Waiting* waiting);
	void WaitEndOfFrame(Waiting* waiting);

private:
	friend class Object;
	friend class Component;
	struct Wait
	{
		Ref<Waiting> waiting;
		double due = 0;
		std::uint64_t begun = 0; // in that frame
	};

	void Step(float seconds);
	void RunPhase(Phase phase);
	void RunFixedSteps();
	void RunStarts();
	void RunUpdates();
	void RunTimers();
	void ChangeScene();
	void RemoveDestroyed();
	// From now on it gets an Update in each frame.
	void Join(Component& component);
	// It gets neither Start nor Update any more.
	void Leave(Component& component);
	void TellAll(const char* what, const std::function<void(Component&)>& tell);
	static void Resume(const std::vector<Wait>& over);

	std::unordered_map<std::string, std::unique_ptr<NameEntry>> names;
	std::vector<Object*> roots;
	std::size_t objectCount = 0;
	std::vector<Ref<Object>> dying;

	// Who is hidden or removed leaves these lists. They hold no Refs, which would end when a component from a pool
	// begins its next life in OnEnable.
	std::vector<Component*> unstarted;
	// Who gets an Update, in that order, and who joins them with the next frame.
	std::vector<Component*> updated;
	std::vector<Component*> joining;
	std::uint64_t nextSerial = 0;

	std::vector<Wait> waits; // in the order in which they have begun
	std::vector<Wait> fixedWaits;
	std::vector<Wait> endWaits;
	double fixedRest = 0;

	std::deque<std::function<void()>> phases[3]; // a step may add another
	std::vector<std::function<void()>> afterFrame;
	bool seen = true;
	std::string scene;
	std::optional<std::string> wantedScene;
	// A frame that has begun runs to its end before the game quits, so that nothing in it meets a game that is over.
	bool inFrame = false;
	bool quitWanted = false;
	bool quit = false;
};
