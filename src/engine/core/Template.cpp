/*
 * Compiles a template's merged JSON into a plan, keeps it by path, and makes objects from it.
 * Making takes separate passes: Build creates the whole tree with its components, Fill sets their
 * fields, and only then is the root given its active state. Problems in a template surface as
 * exceptions that name the place; Make logs them and gives null, while Check lets them through.
 */
#include "engine/core/Template.h"

#include "engine/core/Log.h"
#include "engine/core/TemplateFiles.h"

#include <nlohmann/json.hpp>

namespace {

// What a template has been compiled to: whatever can be said before an object is made.
struct FieldPlan
{
	// Kept as text, since a field can still fail in Fill, when the JSON is gone.
	std::string place;
	const Kind::FieldInfo* field;
	// Its real type is known only to field->type, whose build must be the one to read it. All
	// objects made from the plan share it.
	std::shared_ptr<const void> value; // as the field's type has planned it
};

struct ComponentPlan
{
	const Kind* kind;
	std::vector<FieldPlan> fields;
};

// The defaults here are what an object gets when its template leaves the word out.
struct ObjectPlan
{
	std::string name;
	std::string tag;
	bool active = true;
	Vec3 position;
	float rotation = 0;
	Vec2 scale = {1, 1};
	std::vector<ComponentPlan> components;
	std::vector<ObjectPlan> children;
};

// A map leaves its entries in place as it grows, so a reference from PlanOf holds until SetFolder
// clears them.
std::map<std::string, ObjectPlan> plans;

// Walks the JSON and keeps the names on the way down in `place`, so that an error can say where it
// arose.
class Compiler
{
public:
	explicit Compiler(const std::string& file) : file(file) {}

	ObjectPlan Compile(const Json& node, std::string name)
	{
		ObjectPlan plan;
		plan.name = std::move(name);
		ForEach(node, [&](const std::string& key, const Json& value) { CompileKey(plan, key, value); });
		return plan;
	}

private:
	// Bases and short words are resolved before this, so neither arrives here. "note" is passed
	// over, which leaves room for a remark.
	void CompileKey(ObjectPlan& plan, const std::string& key, const Json& value)
	{
		if (key == "tag")
			plan.tag = Reader<std::string>::Read(value);
		else if (key == "active")
			plan.active = Reader<bool>::Read(value);
		else if (key == "position")
			plan.position = Reader<Vec3>::Read(value);
		else if (key == "rotation")
			plan.rotation = Reader<float>::Read(value);
		else if (key == "scale")
			plan.scale = Reader<Vec2>::Read(value);
		else if (key == "components")
			ForEach(value, [&](const std::string& name, const Json& fields) {
				plan.components.push_back(CompileComponent(name, fields));
			});
		else if (key == "children")
			ForEach(value,
			    [&](const std::string& name, const Json& child) { plan.children.push_back(Compile(child, name)); });
		else if (key != "note")
			throw std::runtime_error("unknown word \"" + key + "\"");
	}

	ComponentPlan CompileComponent(const std::string& name, const Json& fields)
	{
		const Kind* kind = Kind::Find(name);
		// A kind without `make` cannot be created by name, so it counts as unknown.
		if (!kind || !kind->make)
			throw std::runtime_error("unknown component \"" + name + "\"");
		ComponentPlan component{kind, {}};
		ForEach(fields, [&](const std::string& field, const Json& value) {
			const Kind::FieldInfo* info = kind->FindField(field);
			if (!info)
				throw std::runtime_error(kind->name + " has no field \"" + field + "\"");
			// The value is read now, while `place` still ends with this field's name.
			component.fields.push_back({Place(), info, info->type->read(value)});
		});
		// Parts asked for by the base kinds count too. Each must be written as a field of the
		// component.
		for (const Kind* at = kind; at; at = at->base)
			for (const std::string& part : at->parts)
				if (!fields.contains(part))
					throw std::runtime_error(kind->name + " lacks its part \"" + part + "\"");
		return component;
	}

	std::string Place() const
	{
		// Names the file in which the value was written, which may be a base. For children, Shine,
		// active the text ends in "children/Shine/active". `place` must not be empty.
		std::string text = TemplateFiles::Origin(file, place) + ".json: " + place.front();
		for (std::size_t i = 1; i < place.size(); i++)
			text += "/" + place[i];
		return text;
	}

	// An error in the work for one of them names its place.
	template <class Work>
	void ForEach(const Json& named, const Work& work)
	{
		for (const auto& [name, value] : named.items()) {
			place.push_back(name);
			try {
				work(name, value);
			} catch (const TemplateError&) {
				// A deeper ForEach has already named the exact place; wrapping it again would put
				// a shorter one in front.
				throw;
			} catch (const std::exception& error) {
				throw TemplateError(Place() + ": " + error.what());
			}
			// Skipped after a throw, which does no harm: the error ends the whole compilation, and
			// this Compiler with it.
			place.pop_back();
		}
	}

	const std::string& file;
	std::vector<std::string> place;
};

const ObjectPlan& PlanOf(const std::string& path)
{
	const auto known = plans.find(path);
	if (known != plans.end())
		return known->second;
	// Stored only once it has compiled, so a failing template is read anew at the next call.
	// "UI/Play/Block" is named "Block"; without a slash, npos + 1 is 0 and the whole path is the
	// name.
	const Json whole = Template(path).Written();
	return plans.emplace(path, Compiler(path).Compile(whole, path.substr(path.rfind('/') + 1))).first->second;
}

// Builds the objects, which are not active yet.
Object* Build(const ObjectPlan& plan, std::string name, Object* parent)
{
	// Made inactive, so that the tree is not shown before its fields are filled.
	Object* made = Object::Make(std::move(name), parent, false);
	made->tag = plan.tag;
	made->position = plan.position;
	made->rotation = plan.rotation;
	made->scale = plan.scale;
	for (const ComponentPlan& component : plan.components)
		made->Add(*component.kind);
	// A child takes its own flag at once, but stays under an inactive root until Assemble is done.
	for (const ObjectPlan& child : plan.children)
		Build(child, child.name, made)->SetActive(child.active);
	return made;
}

// The object has the plan's components and children, in its order.
void Fill(const ObjectPlan& plan, Object* root, Object* made)
{
	// `root` stays the same through the recursion while `made` changes, so "/Child" and
	// "../Neighbour" both find their start.
	const Assembly assembly{root, made};
	// Plan and object are matched by index alone; Build must add components and children in the
	// plan's order.
	for (std::size_t i = 0; i < plan.components.size(); i++) {
		Component& component = *made->Components()[i];
		for (const FieldPlan& field : plan.components[i].fields) {
			try {
				field.field->type->build(field.value.get(), field.field->In(component), assembly);
			} catch (const std::exception& error) {
				throw TemplateError(field.place + ": " + error.what());
			}
		}
	}
	for (std::size_t i = 0; i < plan.children.size(); i++)
		Fill(plan.children[i], root, made->Children()[i]);
}

// A null `place` keeps the position written in the template.
Object* Assemble(const std::string& path, const Vec3* place, Object* parent)
{
	Object* made = nullptr;
	try {
		const ObjectPlan& plan = PlanOf(path);
		made = Build(plan, plan.name + "(Clone)", parent);
		if (place)
			made->position = *place;
		// Only now, since a field may refer to any object of the template.
		Fill(plan, made, made);
		made->SetActive(plan.active);
		return made;
	} catch (const std::exception& error) {
		// If filling failed, the half-filled tree is destroyed, so the caller gets a complete
		// object or none.
		Log::Error(error.what());
		if (made)
			made->Destroy();
		return nullptr;
	}
}

} // namespace

bool Template::Exists() const
{
	return !path.empty() && (plans.contains(path) || TemplateFiles::Has(path));
}

Object* Template::Make(Object* parent) const
{
	return Assemble(path, nullptr, parent);
}

Object* Template::Make(Vec3 place, Object* parent) const
{
	return Assemble(path, &place, parent);
}

void Template::Check() const
{
	PlanOf(path);
}

void Template::SetFolder(std::string folder)
{
	// Both stores must go: the parsed files there and the plans made from them here.
	TemplateFiles::SetFolder(std::move(folder));
	plans.clear();
}

Template Reader<Template>::Read(const Json& json)
{
	// An empty path passes and means no template. Otherwise only existence is checked, not the
	// content, so templates may name each other in their fields without endless reading.
	Template found(Reader<std::string>::Read(json));
	if (found && !found.Exists())
		throw std::runtime_error("there is no template \"" + found.Path() + "\"");
	return found;
}
