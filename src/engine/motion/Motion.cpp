#include "engine/motion/Motion.h"

#include "engine/core/Describe.h"
#include "engine/core/World.h"

#include <memory>

namespace {

class Movements
{
public:
	Movements() { current = this; }
	~Movements() { current = nullptr; }

	static Movements& Current()
	{
		if (!current) {
			auto made = std::make_shared<Movements>();
			World::Current().At(World::Phase::Motion, [made] { made->Advance(); });
		}
		return *current;
	}

	void Add(Movement* movement) { all.emplace_back(movement); }
	void Visit(const std::function<void(Movement&)>& visit) const
	{
		for (std::size_t i = 0; i < all.size(); i++)
			if (all[i])
				visit(*all[i]);
	}

private:
	void Advance()
	{
		// What begins on the way is carried on from the next frame.
		const double now = Time::Clock();
		const std::size_t count = all.size();
		for (std::size_t i = 0; i < count; i++)
			if (!all[i]->Advance(now))
				all[i].reset();
		std::erase(all, nullptr);
	}

	static inline Movements* current = nullptr;
	std::vector<std::unique_ptr<Movement>> all;
};

} // namespace

void Movement::Begin()
{
	Movements::Current().Add(this);
}

void Movement::Visit(const std::function<void(Movement&)>& visit)
{
	Movements::Current().Visit(visit);
}

Property Property::Find(Object& object, std::string_view name, Component* only)
{
	static const std::map<std::string, What, std::less<>> placement = {{"position", What::Position},
	    {"place", What::Place}, {"x", What::X}, {"y", What::Y}, {"rotation", What::Rotation}, {"scale", What::Scale}};
	if (const auto found = placement.find(name); found != placement.end())
		return {object, found->second};
	static const std::map<std::string, std::string, std::less<>> looks = {
	    {"color", "Color"}, {"fill", "Fill"}, {"alpha", "Alpha"}};
	if (const auto found = looks.find(name); found != looks.end())
		name = found->second;
	const Kind* kind = nullptr;
	if (const auto dot = name.find('.'); dot != std::string_view::npos) {
		kind = Kind::Find(name.substr(0, dot));
		name = name.substr(dot + 1);
	}
	for (Component* component : object.Components()) {
		if ((only && component != only) || (kind && !component->GetKind().Is(*kind)))
			continue;
		const Kind::FieldInfo* info = component->GetKind().FindField(name);
		if (info && (info->Holds(typeid(float)) || info->Holds(typeid(Color)))) {
			Property property(object, info->Holds(typeid(float)) ? What::Number : What::Color);
			property.component = component;
			property.field = info->In(*component);
			return property;
		}
	}
	return {};
}

Property::Values Property::Read() const
{
	const auto place = [](const Vec3& v) -> Values { return {v.x, v.y, v.z}; };
	switch (what) {
	case What::Position:
		return place(object->position);
	case What::Place:
		return {object->position.x, object->position.y};
	case What::X:
		return {object->position.x};
	case What::Y:
		return {object->position.y};
	case What::WorldPosition:
		return place(object->WorldPosition());
	case What::Rotation:
		return {object->rotation};
	case What::Scale:
		return {object->scale.x, object->scale.y};
	case What::Number:
		return {*static_cast<float*>(field)};
	case What::Color: {
		const Color& color = *static_cast<Color*>(field);
		return {color.r, color.g, color.b, color.a};
	}
	default:
		return {};
	}
}

void Property::Write(const Values& v) const
{
	switch (what) {
	case What::Position:
		object->position = {v[0], v[1], v[2]};
		break;
	case What::Place:
		object->position = {v[0], v[1], object->position.z};
		break;
	case What::X:
		object->position.x = v[0];
		break;
	case What::Y:
		object->position.y = v[0];
		break;
	case What::WorldPosition:
		object->SetWorldPosition({v[0], v[1], v[2]});
		break;
	case What::Rotation:
		object->rotation = v[0];
		break;
	case What::Scale:
		object->scale = {v[0], v[1]};
		break;
	case What::Number:
		*static_cast<float*>(field) = v[0];
		break;
	case What::Color:
		*static_cast<Color*>(field) = {v[0], v[1], v[2], v[3]};
		break;
	default:
		break;
	}
}

Property::Values Mix(const Property::Values& from, const Property::Values& to, float part)
{
	if (part == 1)
		return to;
	Property::Values mixed;
	for (std::size_t i = 0; i < mixed.size(); i++)
		mixed[i] = Mix(from[i], to[i], part);
	return mixed;
}
