#pragma once

// What an object can do. The game's classes derive from Component and override the steps of its life that they need:
//
//	Awake      once, when the object is first shown
//	OnEnable   at every show; both run inside the call that makes or shows the object
//	Start      once, before the first Update
//	Update     once a frame while shown (and `enabled`)
//	OnDisable  when the object is hidden or removed; the active flag is already false, place and parent still stand
//	OnDestroy  when it is removed
//
// Each class describes its fields and operations for templates in its own source file (see Describe.h).

#include "engine/core/Object.h"
#include "engine/core/Routine.h"

#include <functional>

class Kind;

class Component : public Managed
{
public:
	~Component() override;

	Object* object = nullptr;
	// Switched off, a component gets no Update and draws nothing. Its routines go on.
	bool enabled = true;

	virtual void Awake() {}
	virtual void OnEnable() {}
	virtual void Start() {}
	virtual void Update() {}
	virtual void OnDisable() {}
	virtual void OnDestroy() {}

	// What happens to the whole game; told to every shown component.
	virtual void OnSceneLoaded(const std::string& /*scene*/) {}
	virtual void OnApplicationPause(bool /*paused*/) {}
	virtual void OnApplicationQuit() {}

	// Runs a routine at once up to its first wait. Refused, and logged, while the object is not shown. The name is for
	// errors in the log.
	Running Run(Routine routine, std::string name = {});
	void StopRoutines();

	// Calls that come later, in scaled time. Unlike routines they also come when the object is hidden by then.
	void After(float seconds, std::function<void()> call, std::string name = {});
	void Every(float first, float interval, std::function<void()> call, std::string name = {});
	void CancelCalls(std::string_view name);

	bool IsShown() const { return object->IsShown(); }
	const Kind& GetKind() const { return *kind; }

	template <class T>
	T* Get() const
	{
		return object->Get<T>();
	}

private:
	friend class Object;
	friend class World;
	friend class Waiting;
	// Its object is shown from now on, or no longer. Either may end this component.
	void Wake();
	void Sleep();
	void Stop(bool routines, std::string_view name = {});

	const Kind* kind = nullptr;
	std::vector<Waiting*> waiting; // the latest last
	std::uint64_t serial = 0;      // grows in the order of making
	bool awake = false;            // once and for all
	bool started = false;
	bool on = false; // from OnEnable to OnDisable
};
