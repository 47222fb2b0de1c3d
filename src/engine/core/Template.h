#pragma once

// Screens, windows, pieces and obstacles are data: one JSON file for each, under resources/templates, at the path by
// which the code asks for it.
//
//	{
//		"base": "UI/Play/Blocks/Block",                 another template to build on; what stands here changes it
//		"sprite": "blocks/soft-rock-2",                 short for components.SpriteRenderer.Sprite
//		"position": [0, 1, -1], "rotation": 90, "scale": [1, 1], "tag": "red", "active": false,
//		"components": { "Frog": { "HitLives": 2 } },    null takes a component of the base away
//		"children": { "Shine": { "sprite": "effects/shine", "active": false } }
//	}
//
// A child may have a base of its own. An unknown component, field, operation, sprite or base is an error with file and
// place. An instance is named after its template with "(Clone)" behind.

#include "engine/core/Describe.h"

#include <string>

class Template
{
public:
	Template() = default;
	// Nothing is read before the first Make or Check.
	explicit Template(std::string path) : path(std::move(path)) {}

	const std::string& Path() const { return path; }
	explicit operator bool() const { return !path.empty(); }
	bool Exists() const;

	// A new object, awake when the call returns if it and its parent are shown. A missing or wrong template is logged
	// and gives none.
	Object* Make(Object* parent = nullptr) const;
	Object* Make(Vec3 place, Object* parent = nullptr) const;
	template <class T>
	T* Make(Vec3 place = {}, Object* parent = nullptr) const
	{
		Object* made = Make(place, parent);
		return made ? made->Get<T>() : nullptr;
	}

	// Reads and compiles the template; throws TemplateError.
	void Check() const;
	// What stands in it, with all that it takes from its bases; no short words. Throws TemplateError.
	Json Written() const;

	// Where templates lie. Forgets everything read so far.
	static void SetFolder(std::string folder);
	static std::vector<std::string> AllPaths();

	// Short words for a field of a component, such as "sprite" for SpriteRenderer.Sprite.
	struct Short
	{
		Short(std::string word, std::string component, std::string field);
	};

private:
	std::string path;
};

class TemplateError : public std::runtime_error
{
public:
	using std::runtime_error::runtime_error;
};

template <>
struct Reader<Template>
{
	using Plan = Template;
	static Template Read(const Json& json);
	static const Template& Build(const Template& plan, const Assembly&) { return plan; }
};
