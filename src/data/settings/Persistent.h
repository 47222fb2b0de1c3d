#pragma once

// Some objects are there in every scene from the first time that anybody asks for them. Their component notes itself in
// `current` as it wakes; this makes it when it is missing.

#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"

template <class T>
T* MakeOnce(Ref<T>& current, const char* path)
{
	if (!current && World::Exists() && !World::Current().HasQuit()) {
		Template made(path);
		Object* object = made.Exists() ? made.Make() : nullptr;
		if (!object) {
			Log::Error(std::string(path) + " cannot be made");
			Assets::Lack("templates/" + std::string(path) + ".json");
			object = Object::Make(path);
			object->Add<T>();
		}
		object->KeepAcrossScenes();
	}
	return current;
}
