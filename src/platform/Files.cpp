#include "platform/Files.h"

#include <fstream>
#include <sstream>

Files::Files(std::filesystem::path folder) : folder(std::move(folder)) {}

std::optional<std::filesystem::path> Files::Place(std::string_view name) const
{
	std::filesystem::path path(name);
	if (name.empty() || path.filename() != path || name == "." || name == "..")
		return {};
	return folder / path;
}

bool Files::Exists(std::string_view name) const
{
	if (folder.empty())
		return memory.contains(name);
	auto place = Place(name);
	std::error_code error;
	return place && std::filesystem::is_regular_file(*place, error);
}

std::optional<std::vector<std::string>> Files::Names() const
{
	std::vector<std::string> names;
	for (const auto& [name, content] : memory)
		names.push_back(name);
	std::error_code error;
	if (!folder.empty())
		for (const auto& entry : std::filesystem::directory_iterator(folder, error))
			names.push_back(entry.path().filename());
	return error && error != std::errc::no_such_file_or_directory ? std::nullopt : std::optional(names);
}

std::optional<std::string> Files::Read(std::string_view name) const
{
	if (folder.empty()) {
		auto found = memory.find(name);
		return found == memory.end() ? std::nullopt : std::optional(found->second);
	}
	if (!Exists(name))
		return {};
	std::ifstream in(*Place(name), std::ios::binary);
	std::ostringstream content;
	content << in.rdbuf();
	return in ? std::optional(std::move(content).str()) : std::nullopt;
}

bool Files::Write(std::string_view name, std::string_view content)
{
	auto place = Place(name);
	if (!place)
		return false;
	if (folder.empty()) {
		memory.insert_or_assign(std::string(name), std::string(content));
		return true;
	}
	std::filesystem::path fresh = *place;
	fresh += ".new";
	std::error_code error;
	std::filesystem::create_directories(folder, error);
	std::ofstream out(fresh, std::ios::binary);
	out.write(content.data(), std::streamsize(content.size()));
	out.close();
	if (out)
		std::filesystem::rename(fresh, *place, error);
	return out && !error;
}

bool Files::AppendLine(std::string_view name, std::string_view line)
{
	auto place = Place(name);
	if (!place)
		return false;
	if (folder.empty()) {
		memory[std::string(name)].append(line).append("\n");
		return true;
	}
	std::ofstream out(*place, std::ios::binary | std::ios::app);
	out << line << '\n';
	out.close();
	return bool(out);
}

bool Files::Delete(std::string_view name)
{
	if (folder.empty()) {
		auto found = memory.find(name);
		return found != memory.end() && (memory.erase(found), true);
	}
	auto place = Place(name);
	std::error_code error;
	return place && std::filesystem::remove(*place, error);
}
