/*
 * Keeps the tree of objects, their names and their shown state in step. An object is listed among
 * its siblings (the parent's children or the World's roots) and in the NameEntry of its name,
 * through which Find searches. SetActive and SetParent go through UpdateShown, which wakes the
 * components below or puts them to sleep. Destroy only marks and queues an object; Remove hides
 * it, calls OnDestroy and deletes it with all below it.
 */
#include "engine/core/Object.h"

#include "engine/core/Component.h"
#include "engine/core/Kind.h"
#include "engine/core/World.h"

#include <algorithm>

// Whether a path from anywhere above ends here.
static bool StandsAt(const Object* object, std::string_view path)
{
	// The last part must be this name and the rest must fit the parents. "Canvas/SliderR" fits
	// Scene/Canvas/SliderR, since nothing is asked of what stands above Canvas.
	const auto cut = path.rfind('/');
	return object && object->Name() == path.substr(cut + 1) &&
	    (cut == path.npos || StandsAt(object->Parent(), path.substr(0, cut)));
}

Object::Object()
{
	World::Current().objectCount++;
}

Object::~Object()
{
	for (Object* child : children) {
		// Without a parent the child's destructor looks for itself in the roots and leaves the
		// list walked here alone.
		child->parent = nullptr;
		delete child;
	}
	for (Component* component : components)
		delete component;
	std::erase(Siblings(), this);
	LeaveName();
	World::Current().objectCount--;
}

Object* Object::Make(std::string name, Object* parent, bool active)
{
	auto* made = new Object;
	made->SetName(std::move(name));
	made->Attach(parent);
	made->SetActive(active);
	return made;
}

const std::string& Object::Name() const
{
	return name->text;
}

void Object::SetName(std::string text)
{
	if (name)
		LeaveName();
	auto& entry = World::Current().names[text];
	if (!entry)
		entry = std::make_unique<NameEntry>(NameEntry{std::move(text), {}});
	name = entry.get();
	nameIndex = name->objects.size();
	name->objects.push_back(this);
}

void Object::LeaveName()
{
	// The last object of the entry moves into the gap, so leaving takes no search. If this is the
	// last one, it just drops off.
	name->objects[nameIndex] = name->objects.back();
	name->objects[nameIndex]->nameIndex = nameIndex;
	name->objects.pop_back();
}

std::string Object::Path() const
{
	return parent ? parent->Path() + "/" + Name() : Name();
}

void Object::SetActive(bool newActive)
{
	if (active == newActive)
		return;
	active = newActive;
	UpdateShown();
}

void Object::UpdateShown()
{
	const bool shouldShow = active && (!parent || parent->shown);
	if (shouldShow == shown)
		return;
	// First the whole tree counts as shown or hidden, then each component hears of it, parents first.
	std::vector<Ref<Component>> all;
	Mark(shouldShow, all);
	// Sleep and Wake may remove or hide others: an emptied Ref is skipped, and so is a component
	// that an earlier Wake has hidden again.
	for (const Ref<Component>& component : all) {
		if (component && !shouldShow)
			component->Sleep();
		else if (component && component->IsShown())
			component->Wake();
	}
}

void Object::Mark(bool nowShown, std::vector<Ref<Component>>& changed)
{
	shown = nowShown;
	changed.insert(changed.end(), components.begin(), components.end());
	for (Object* child : children)
		if (child->active)
			child->Mark(nowShown, changed);
}

void Object::Destroy()
{
	if (dying)
		return;
	dying = true;
	World::Current().dying.emplace_back(this);
}

void Object::DestroyAfter(float seconds)
{
	if (components.empty())
		Add<Component>();
	components.front()->After(seconds, [this] { Destroy(); });
}

void Object::DestroyChildren()
{
	for (Object* child : children) {
		// What takes its place in this frame is not drawn beside it.
		child->SetActive(false);
		child->Destroy();
	}
}

void Object::Remove()
{
	// Hidden first, so that components sleep before OnDestroy is called.
	SetActive(false);
	ForEach<Component>(
	    [](Component* component) {
		    if (component->awake)
			    World::Guard(component->object, "OnDestroy", [&] { component->OnDestroy(); });
	    },
	    true);
	delete this;
}

void Object::KeepAcrossScenes()
{
	SetParent(nullptr);
	persistent = true;
}

std::vector<Object*>& Object::Siblings() const
{
	return parent ? parent->children : World::Current().roots;
}

void Object::Attach(Object* newParent)
{
	parent = newParent;
	Siblings().push_back(this);
}

void Object::SetParent(Object* newParent)
{
	if (parent == newParent)
		return;
	for (const Object* at = newParent; at; at = at->parent)
		if (at == this)
			throw std::logic_error(Path() + " cannot stand below itself");
	// Siblings depends on parent, so the old list must be left before Attach sets the new one.
	std::erase(Siblings(), this);
	Attach(newParent);
	UpdateShown();
}

int Object::SiblingIndex() const
{
	const auto& siblings = Siblings();
	return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Object::SetSiblingIndex(int index)
{
	auto& siblings = Siblings();
	std::erase(siblings, this);
	// The index counts without this object: in A, B, C, moving A to 5 is clamped to 2 and puts it
	// last.
	siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
}

Object* Object::Child(std::string_view path) const
{
	const auto cut = path.find('/');
	const std::string_view first = path.substr(0, cut);
	for (Object* child : children) {
		if (child->Name() != first)
			continue;
		if (cut == std::string_view::npos)
			return child;
		// Siblings may share a name, so after a dead end under one the search goes on with the
		// next.
		if (Object* found = child->Child(path.substr(cut + 1)))
			return found;
	}
	return nullptr;
}

Object* Object::Find(std::string_view path)
{
	const auto& names = World::Current().names;
	const auto entry = names.find(std::string(path.substr(path.rfind('/') + 1)));
	if (entry == names.end())
		return nullptr;
	for (Object* candidate : entry->second->objects)
		if (candidate->shown && StandsAt(candidate, path))
			return candidate;
	return nullptr;
}

Component* Object::Add(const Kind& kind)
{
	if (!kind.make)
		throw std::logic_error(kind.name + " cannot be made by itself");
	Component* component = kind.make();
	component->object = this;
	component->kind = &kind;
	component->serial = World::Current().nextSerial++;
	components.push_back(component);
	// On a shown object Wake runs before the caller gets the component. If fields must be set
	// before that, add it while the object is hidden.
	if (shown)
		component->Wake();
	return component;
}
