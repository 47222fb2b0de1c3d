#include "engine/core/Object.h"

#include "engine/core/Component.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"

#include <algorithm>
#include <numbers>

namespace {

Vec2 Turned(Vec2 v, float degrees)
{
	if (degrees == 0)
		return v;
	const float angle = degrees * std::numbers::pi_v<float> / 180;
	const float c = std::cos(angle);
	const float s = std::sin(angle);
	return {v.x * c - v.y * s, v.x * s + v.y * c};
}

float Part(float value, float scale)
{
	return scale == 0 ? 0 : value / scale;
}

} // namespace

Object::Object()
{
	World::Current().objectCount++;
}

Object::~Object()
{
	for (Object* child : children) {
		child->parent = nullptr;
		delete child;
	}
	for (Component* component : components) {
		if (component->listed)
			World::Current().Forget(*component);
		delete component;
	}
	if (parent)
		std::erase(parent->children, this);
	else
		std::erase(World::Current().roots, this);
	name->objects[nameIndex] = name->objects.back();
	name->objects[nameIndex]->nameIndex = nameIndex;
	name->objects.pop_back();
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
	if (name) {
		name->objects[nameIndex] = name->objects.back();
		name->objects[nameIndex]->nameIndex = nameIndex;
		name->objects.pop_back();
	}
	auto& entry = World::Current().names[text];
	if (!entry)
		entry = std::make_unique<NameEntry>(NameEntry{std::move(text), {}});
	name = entry.get();
	nameIndex = name->objects.size();
	name->objects.push_back(this);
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
	if (shouldShow && !shown)
		Show();
	else if (!shouldShow && shown)
		Hide();
}

void Object::Show()
{
	// First the whole tree counts as shown, then each component wakes and hears of it, parents first.
	std::vector<Ref<Component>> all;
	const auto mark = [&all](auto& self, Object& at) -> void {
		at.shown = true;
		for (Component* component : at.components)
			all.emplace_back(component);
		for (Object* child : at.children)
			if (child->active)
				self(self, *child);
	};
	mark(mark, *this);
	for (const Ref<Component>& component : all)
		if (component && component->object->shown)
			component->object->Wake(*component);
}

void Object::Wake(Component& component)
{
	if (component.on)
		return;
	World& world = World::Current();
	component.on = true;
	component.stepsFrom = Time::Frame() + (world.sweeping ? 1 : 0);
	const Ref<Component> alive = &component;
	if (!component.awake) {
		component.awake = true;
		World::Guard(this, "Awake", [&] { component.Awake(); });
	}
	if (!alive || !component.on)
		return;
	if (!component.started)
		world.unstarted.emplace_back(&component);
	if (component.kind->updates && !component.listed) {
		component.listed = true;
		world.joining.push_back({component.kind->rank, component.serial, &component});
	}
	World::Guard(this, "OnEnable", [&] { component.OnEnable(); });
}

void Object::Hide()
{
	std::vector<Ref<Component>> all;
	const auto mark = [&all](auto& self, Object& at) -> void {
		at.shown = false;
		for (Component* component : at.components)
			all.emplace_back(component);
		for (Object* child : at.children)
			if (child->shown)
				self(self, *child);
	};
	mark(mark, *this);
	for (const Ref<Component>& component : all) {
		if (!component || !component->on)
			continue;
		component->on = false;
		component->StopWaiting(false);
		if (component)
			World::Guard(component->object, "OnDisable", [&] { component->OnDisable(); });
	}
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
	for (Object* child : children)
		child->Destroy();
}

void Object::Remove()
{
	active = false;
	if (shown)
		Hide();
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

void Object::Attach(Object* newParent)
{
	parent = newParent;
	(parent ? parent->children : World::Current().roots).push_back(this);
}

void Object::SetParent(Object* newParent)
{
	if (parent == newParent)
		return;
	for (const Object* at = newParent; at; at = at->parent)
		if (at == this)
			throw std::logic_error(Path() + " cannot stand below itself");
	std::erase(parent ? parent->children : World::Current().roots, this);
	Attach(newParent);
	UpdateShown();
}

void Object::SetParentInPlace(Object* newParent)
{
	const Vec3 place = WorldPosition();
	const float turn = WorldRotation();
	const Vec2 size = WorldScale();
	SetParent(newParent);
	SetWorldPosition(place);
	rotation = turn - (parent ? parent->WorldRotation() : 0);
	const Vec2 outer = parent ? parent->WorldScale() : Vec2{1, 1};
	scale = {Part(size.x, outer.x), Part(size.y, outer.y)};
}

int Object::SiblingIndex() const
{
	const auto& siblings = parent ? parent->children : World::Current().roots;
	return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Object::SetSiblingIndex(int index)
{
	auto& siblings = parent ? parent->children : World::Current().roots;
	std::erase(siblings, this);
	siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
}

Vec3 Object::ToWorld(Vec3 local) const
{
	for (const Object* at = this; at; at = at->parent)
		local = at->position + Vec3(Turned(local.Flat() * at->scale, at->rotation), local.z);
	return local;
}

Vec3 Object::ToLocal(Vec3 world) const
{
	if (parent)
		world = parent->ToLocal(world);
	const Vec3 from = world - position;
	const Vec2 turned = Turned(from.Flat(), -rotation);
	return {Part(turned.x, scale.x), Part(turned.y, scale.y), from.z};
}

Vec3 Object::WorldPosition() const
{
	return parent ? parent->ToWorld(position) : position;
}

void Object::SetWorldPosition(Vec3 place)
{
	position = parent ? parent->ToLocal(place) : place;
}

float Object::WorldRotation() const
{
	return parent ? parent->WorldRotation() + rotation : rotation;
}

Vec2 Object::WorldScale() const
{
	return parent ? parent->WorldScale() * scale : scale;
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
		if (Object* found = child->Child(path.substr(cut + 1)))
			return found;
	}
	return nullptr;
}

Object* Object::Find(std::string_view path)
{
	const auto cut = path.rfind('/');
	const auto& names = World::Current().names;
	const auto entry = names.find(std::string(path.substr(cut == std::string_view::npos ? 0 : cut + 1)));
	if (entry == names.end())
		return nullptr;
	for (Object* candidate : entry->second->objects) {
		if (!candidate->shown)
			continue;
		std::string_view rest = cut == std::string_view::npos ? std::string_view() : path.substr(0, cut);
		const Object* at = candidate->parent;
		while (at && !rest.empty()) {
			const auto split = rest.rfind('/');
			if (at->Name() != rest.substr(split == std::string_view::npos ? 0 : split + 1))
				break;
			rest = split == std::string_view::npos ? std::string_view() : rest.substr(0, split);
			at = at->parent;
		}
		if (rest.empty())
			return candidate;
	}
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
	if (shown)
		Wake(*component);
	return component;
}
