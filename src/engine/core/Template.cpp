#include "engine/core/Template.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

namespace {

struct FieldPlan
{
	std::string place;
	const Kind::FieldInfo* field;
	std::shared_ptr<const void> value; // as the field's type has planned it
};

struct ComponentPlan
{
	const Kind* kind;
	std::vector<FieldPlan> fields;
};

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

struct ShortWord
{
	std::string component;
	std::string field;
};

std::map<std::string, ShortWord, std::less<>>& ShortWords()
{
	static std::map<std::string, ShortWord, std::less<>> words;
	return words;
}

std::string folder;
std::map<std::string, Json> files;
std::map<std::string, ObjectPlan> plans;

std::string FileOf(const std::string& path)
{
	return (folder.empty() ? Assets::Path("templates") : folder) + "/" + path + ".json";
}

// Short words become the fields that they stand for, so that a template and its base may use either.
void SpellOut(Json& node)
{
	for (const auto& [word, meaning] : ShortWords()) {
		const auto found = node.find(word);
		if (found == node.end())
			continue;
		Json value = std::move(*found);
		node.erase(found);
		node["components"][meaning.component][meaning.field] = std::move(value);
	}
	if (const auto children = node.find("children"); children != node.end())
		for (Json& child : *children)
			if (child.is_object())
				SpellOut(child);
}

const Json& ReadFile(const std::string& path)
{
	const auto known = files.find(path);
	if (known != files.end())
		return known->second;
	std::ifstream in(FileOf(path));
	if (!in)
		throw TemplateError("there is no template \"" + path + "\"");
	Json json;
	try {
		json = Json::parse(in);
		if (!json.is_object())
			throw std::runtime_error("an object is wanted");
		SpellOut(json);
	} catch (const std::exception& error) {
		throw TemplateError(path + ".json: " + error.what());
	}
	return files.emplace(path, std::move(json)).first->second;
}

Json Expand(const Json& node, const std::string& file, int depth);

// What `change` says holds over `under`: fields one by one, children and components by name, null takes away.
Json Merge(Json under, const Json& change, const std::string& file, int depth)
{
	if (change.contains("base"))
		under = Merge(std::move(under), Expand({{"base", change["base"]}}, file, depth), file, depth);
	for (const auto& [key, value] : change.items()) {
		if (key == "base")
			continue;
		if (key == "components") {
			for (const auto& [name, fields] : value.items()) {
				if (fields.is_null())
					under["components"].erase(name);
				else if (!under["components"].contains(name))
					under["components"][name] = fields;
				else
					under["components"][name].update(fields);
			}
		} else if (key == "children") {
			for (const auto& [name, child] : value.items()) {
				Json& target = under["children"];
				if (child.is_null())
					target.erase(name);
				else if (target.contains(name))
					target[name] = Merge(target[name], child, file, depth);
				else
					target[name] = Expand(child, file, depth);
			}
		} else {
			under[key] = value;
		}
	}
	return under;
}

Json Expand(const Json& node, const std::string& file, int depth)
{
	if (depth > 16)
		throw TemplateError(file + ".json: templates build on each other in a circle");
	Json under = Json::object();
	if (const auto base = node.find("base"); base != node.end()) {
		const std::string path = base->get<std::string>();
		if (!std::filesystem::exists(FileOf(path)))
			throw TemplateError(file + ".json: unknown base \"" + path + "\"");
		under = Expand(ReadFile(path), path, depth + 1);
	}
	Json own = node;
	own.erase("base");
	return Merge(std::move(under), own, file, depth);
}

// The file in which a place of a merged template was written: the template itself, or one that it builds on.
std::string Origin(const std::string& file, const std::vector<std::string>& place)
{
	const Json* at = &ReadFile(file);
	std::vector<std::pair<std::string, std::size_t>> bases;
	for (std::size_t i = 0; i <= place.size(); i++) {
		if (at->is_object() && at->contains("base") && (*at)["base"].is_string())
			bases.emplace_back((*at)["base"].get<std::string>(), i);
		if (i == place.size())
			return file;
		if (!at->is_object() || !at->contains(place[i]))
			break;
		at = &(*at)[place[i]];
	}
	for (auto base = bases.rbegin(); base != bases.rend(); ++base) {
		const std::vector<std::string> rest(place.begin() + static_cast<std::ptrdiff_t>(base->second), place.end());
		if (std::string found = Origin(base->first, rest); !found.empty())
			return found;
	}
	return {};
}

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
		if (!kind || !kind->make)
			throw std::runtime_error("unknown component \"" + name + "\"");
		ComponentPlan component{kind, {}};
		ForEach(fields, [&](const std::string& field, const Json& value) {
			const Kind::FieldInfo* info = kind->FindField(field);
			if (!info)
				throw std::runtime_error(kind->name + " has no field \"" + field + "\"");
			component.fields.push_back({Place(), info, info->type->read(value)});
		});
		for (const Kind* at = kind; at; at = at->base)
			for (const std::string& part : at->parts)
				if (!fields.contains(part))
					throw std::runtime_error(kind->name + " lacks its part \"" + part + "\"");
		return component;
	}

	std::string Place() const
	{
		std::string text = Origin(file, place) + ".json: ";
		for (const std::string& part : place)
			text += (&part == &place.front() ? "" : "/") + part;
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
				throw;
			} catch (const std::exception& error) {
				throw TemplateError(Place() + ": " + error.what());
			}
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
	const Json merged = Template(path).Written();
	return plans.emplace(path, Compiler(path).Compile(merged, path.substr(path.rfind('/') + 1))).first->second;
}

// Objects first, then fields: a field may refer to any object of the template.
Object* Build(const ObjectPlan& plan, std::string name, Object* parent, bool active)
{
	Object* made = Object::Make(std::move(name), parent, false);
	made->tag = plan.tag;
	made->position = plan.position;
	made->rotation = plan.rotation;
	made->scale = plan.scale;
	for (const ComponentPlan& component : plan.components)
		made->Add(*component.kind);
	for (const ObjectPlan& child : plan.children)
		Build(child, child.name, made, child.active);
	if (active)
		made->SetActive(true);
	return made;
}

void Fill(const ObjectPlan& plan, Object* root, Object* made)
{
	const Assembly assembly{root, made};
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

Object* Assemble(const std::string& path, const Vec3* place, Object* parent)
{
	Object* made = nullptr;
	try {
		const ObjectPlan& plan = PlanOf(path);
		made = Build(plan, plan.name + "(Clone)", parent, false);
		if (place)
			made->position = *place;
		Fill(plan, made, made);
		made->SetActive(plan.active);
		return made;
	} catch (const std::exception& error) {
		Log::Error(error.what());
		if (made)
			made->Destroy();
		return nullptr;
	}
}

} // namespace

bool Template::Exists() const
{
	return !path.empty() && (plans.contains(path) || std::filesystem::exists(FileOf(path)));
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

Json Template::Written() const
{
	try {
		return Expand(ReadFile(path), path, 0);
	} catch (const Json::exception& error) {
		throw TemplateError(path + ".json: " + error.what());
	}
}

void Template::SetFolder(std::string newFolder)
{
	folder = std::move(newFolder);
	files.clear();
	plans.clear();
}

std::vector<std::string> Template::AllPaths()
{
	namespace fs = std::filesystem;
	const fs::path root = folder.empty() ? Assets::Path("templates") : folder;
	std::vector<std::string> paths;
	for (const auto& entry : fs::recursive_directory_iterator(root, fs::directory_options::follow_directory_symlink))
		if (entry.path().extension() == ".json")
			paths.push_back(entry.path().lexically_relative(root).replace_extension().generic_string());
	std::sort(paths.begin(), paths.end());
	return paths;
}

Template::Short::Short(std::string word, std::string component, std::string field)
{
	ShortWords().insert_or_assign(std::move(word), ShortWord{std::move(component), std::move(field)});
}

Template Reader<Template>::Read(const Json& json)
{
	Template found(Reader<std::string>::Read(json));
	if (found && !found.Exists())
		throw std::runtime_error("there is no template \"" + found.Path() + "\"");
	return found;
}
