#pragma once

// A thing in the scene: it has a name, a place, a parent, children in order, and components that make it do something.
// Objects are made from templates (Template.h) or in code, and belong to the World. `Destroy` takes effect at the end
// of the frame; until then the object is found, hit and counted.

#include "engine/core/Ref.h"
#include "engine/core/Vec.h"

#include <string>
#include <string_view>
#include <vector>

class Component;
class Kind;
struct NameEntry;
template <class T>
Kind& KindOf();

class Object : public Managed
{
public:
	// Made objects are shown unless told otherwise. Without a parent they stand at the top of the scene.
	static Object* Make(std::string name, Object* parent = nullptr, bool active = true);

	// Free text that says what the object counts as in the game, such as a piece's colour.
	std::string tag;
	// Local place, turn about the view axis in degrees, and size. The depth is simply added along the parents.
	Vec3 position;
	float rotation = 0;
	Vec2 scale = {1, 1};

	const std::string& Name() const;
	void SetName(std::string name);
	// "Scene/Canvas/Window": for messages.
	std::string Path() const;

	// The object's own flag; `IsShown` means active together with all its parents.
	bool IsActive() const { return active; }
	bool IsShown() const { return shown; }
	void SetActive(bool active);
	bool IsDying() const { return dying; }
	void Destroy();
	void DestroyAfter(float seconds);
	void DestroyChildren();
	// Survives the change of scenes, with its children. Moves the object to the top.
	void KeepAcrossScenes();

	Object* Parent() const { return parent; }
	const std::vector<Object*>& Children() const { return children; }
	// Keeps the local placement.
	void SetParent(Object* parent);
	// Keeps the place on screen.
	void SetParentInPlace(Object* parent);
	int SiblingIndex() const;
	void SetSiblingIndex(int index);

	Vec3 WorldPosition() const;
	void SetWorldPosition(Vec3 place);
	float WorldRotation() const;
	Vec2 WorldScale() const;
	// Between this object's own space and the world's.
	Vec3 ToWorld(Vec3 local) const;
	Vec3 ToLocal(Vec3 world) const;

	// A child by path ("Window/Title"), hidden ones too. None if there is none.
	Object* Child(std::string_view path) const;
	// The first shown object with that name, anywhere, also by path ("Canvas/SliderR").
	static Object* Find(std::string_view path);

	const std::vector<Component*>& Components() const { return components; }
	Component* Add(const Kind& kind);
	template <class T>
	T* Add()
	{
		return static_cast<T*>(Add(KindOf<T>()));
	}
	// The first component that is a T. Also in the children (this object first), or up through the parents.
	template <class T>
	T* Get() const
	{
		for (Component* component : components)
			if (T* found = dynamic_cast<T*>(component))
				return found;
		return nullptr;
	}
	template <class T>
	T* GetInChildren(bool hiddenToo = false) const
	{
		if (T* found = Get<T>())
			return found;
		for (Object* child : children)
			if (hiddenToo || child->active)
				if (T* found = child->GetInChildren<T>(hiddenToo))
					return found;
		return nullptr;
	}
	template <class T>
	T* GetInParents() const
	{
		for (const Object* at = this; at; at = at->parent)
			if (T* found = at->Get<T>())
				return found;
		return nullptr;
	}
	// Calls visit(T*) for each T here and below, in tree order.
	template <class T, class Visit>
	void ForEach(Visit&& visit, bool hiddenToo = false) const
	{
		for (std::size_t i = 0; i < components.size(); i++)
			if (T* found = dynamic_cast<T*>(components[i]))
				visit(found);
		for (std::size_t i = 0; i < children.size(); i++)
			if (hiddenToo || children[i]->active)
				children[i]->ForEach<T>(visit, hiddenToo);
	}

private:
	friend class World;
	Object();
	~Object() override;
	std::vector<Object*>& Siblings() const;
	void Attach(Object* newParent);
	void LeaveName();
	void UpdateShown();
	void Mark(bool nowShown, std::vector<Ref<Component>>& changed);
	void Remove();

	NameEntry* name = nullptr;
	std::size_t nameIndex = 0;
	Object* parent = nullptr;
	std::vector<Object*> children;
	std::vector<Component*> components;
	bool active = false;
	bool shown = false;
	bool dying = false;
	bool persistent = false;
};
