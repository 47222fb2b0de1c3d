#include "engine/run/Script.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/draw/Layout.h"
#include "engine/ui/Input.h"
#include "engine/ui/Widget.h"

#include <deque>
#include <fstream>
#include <iomanip>
#include <map>
#include <sstream>
#include <stdexcept>

namespace {

// Frames that a step waits for what it needs.
constexpr int Patience = 600;

enum class Stand
{
	Waiting,
	Going,
	Done
};

struct Progress
{
	// Since it could begin.
	int frame = 0;
	Vec2 from;
	Vec2 to;
};

// Called in each frame until it is done.
using Step = std::function<Stand(Progress&)>;

// A place of the screen when it is needed: none yet if there is no such object.
using Place = std::function<bool(Vec2&)>;

Place PixelPlace(Vec2 pixel)
{
	return [pixel](Vec2& at) {
		at = pixel;
		return true;
	};
}

Place WorldPlace(Vec2 place)
{
	return [place](Vec2& at) {
		at = Input::ToPixel(place);
		return true;
	};
}

bool LiesIn(const Object* at, const Object* whole)
{
	for (; at; at = at->Parent())
		if (at == whole)
			return true;
	return false;
}

// The middle of an object that can be touched there.
Place ObjectPlace(const std::string& path)
{
	return [path](Vec2& at) {
		const Object* object = Object::Find(path);
		if (!object)
			return false;
		const Vec2 middle = object->ToWorld(Layout::BoxOf(*object).Center()).Flat();
		at = Input::ToPixel(middle);
		// As somebody who sees what they do, it waits until the tap will be heard.
		if (const Widget* widget = Widget::Under(middle, &Widget::TakesTaps); widget && !widget->CanBeUsed())
			return false;
		const Object* top = Widget::At(middle);
		return !top || LiesIn(top, object) || LiesIn(object, top);
	};
}

// Reads the words of one line.
class Line
{
public:
	explicit Line(const std::string& text) : text(text), words(text) {}

	bool HasMore() { return !(words >> std::ws).eof(); }
	std::string Word()
	{
		std::string word;
		if (!(words >> word))
			Fail("a word is missing");
		return word;
	}
	std::string Rest()
	{
		std::string rest;
		std::getline(words >> std::ws, rest);
		return rest;
	}
	std::string Name()
	{
		std::string name;
		words >> std::quoted(name);
		return name;
	}
	float Number()
	{
		float number = 0;
		if (!(words >> number))
			Fail("a number is missing");
		return number;
	}
	int Count() { return static_cast<int>(Number()); }
	bool TakeWorld()
	{
		const auto before = words.tellg();
		if (Word() == "world")
			return true;
		words.clear();
		words.seekg(before);
		return false;
	}
	Place ReadPlace(bool world)
	{
		if (!world && !(words >> std::ws).eof() && !std::isdigit(words.peek()) && words.peek() != '-')
			return ObjectPlace(Name());
		const float x = Number();
		const Vec2 place{x, Number()};
		return world ? WorldPlace(place) : PixelPlace(place);
	}
	[[noreturn]] void Fail(const std::string& why) const
	{
		throw std::runtime_error("In the script's line \"" + text + "\": " + why);
	}

private:
	const std::string& text;
	std::istringstream words;
};

} // namespace

struct Script::Steps
{
	struct Named
	{
		std::string line;
		Step step;
	};
	std::deque<Named> left;
	std::function<void(const std::string&)> takeShot;
	Progress progress;
	int waited = 0;
	bool playing = false;
	bool failed = false;

	// False when it is over.
	bool Play()
	{
		while (!left.empty()) {
			const Stand stand = left.front().step(progress);
			if (stand == Stand::Going) {
				progress.frame++;
				return true;
			}
			if (stand == Stand::Waiting) {
				if (++waited < Patience)
					return true;
				Log::Error("The script waits in vain: " + left.front().line);
				failed = true;
				left.clear();
				break;
			}
			left.pop_front();
			progress = {};
			waited = 0;
		}
		playing = false;
		return false;
	}

	void Add(const std::string& line, Step step) { left.push_back({line, std::move(step)}); }

	void AddTap(const std::string& line, Place place)
	{
		Add(line, [place = std::move(place)](Progress& progress) {
			if (progress.frame == 0) {
				if (!place(progress.from))
					return Stand::Waiting;
				Input::Press(progress.from);
			} else if (progress.frame == 1) {
				Input::Release(progress.from);
			}
			return progress.frame < 2 ? Stand::Going : Stand::Done;
		});
	}

	void AddSwipe(const std::string& line, Place from, Place to, int frames)
	{
		Add(line, [from = std::move(from), to = std::move(to), frames](Progress& progress) {
			const int frame = progress.frame;
			if (frame == 0) {
				if (!from(progress.from) || !to(progress.to))
					return Stand::Waiting;
				Input::Press(progress.from);
			} else if (frame <= frames) {
				Input::Move(Mix(progress.from, progress.to, static_cast<float>(frame) / static_cast<float>(frames)));
			} else if (frame == frames + 1) {
				Input::Release(progress.to);
			}
			return frame <= frames + 1 ? Stand::Going : Stand::Done;
		});
	}

	// The next step comes in the next frame.
	void AddAct(const std::string& line, std::function<void()> act)
	{
		Add(line, [act = std::move(act)](Progress& progress) {
			if (progress.frame > 0)
				return Stand::Done;
			act();
			return Stand::Going;
		});
	}

	void AddLine(const std::string& text);
};

void Script::Steps::AddLine(const std::string& text)
{
	Line line(text);
	if (!line.HasMore() || text[text.find_first_not_of(" \t")] == '#')
		return;
	const std::string word = line.Word();
	if (word == "at") {
		const auto wanted = static_cast<std::uint64_t>(line.Count());
		Add(text, [wanted](Progress&) { return Time::Frame() < wanted ? Stand::Going : Stand::Done; });
	} else if (word == "wait") {
		const int frames = line.Count();
		Add(text, [frames](const Progress& progress) { return progress.frame < frames ? Stand::Going : Stand::Done; });
	} else if (word == "until" || word == "gone") {
		const bool wanted = word == "until";
		Add(text, [path = line.Rest(), wanted](Progress&) {
			return (Object::Find(path) != nullptr) == wanted ? Stand::Done : Stand::Waiting;
		});
	} else if (word == "tap") {
		AddTap(text, line.ReadPlace(line.TakeWorld()));
	} else if (word == "swipe") {
		const bool world = line.TakeWorld();
		Place from = line.ReadPlace(world);
		Place to = line.ReadPlace(world);
		AddSwipe(text, std::move(from), std::move(to), line.HasMore() ? line.Count() : 8);
	} else if (word == "press" || word == "move" || word == "release") {
		const auto feed = word == "press" ? Input::Press : word == "move" ? Input::Move : Input::Release;
		Add(text, [feed, place = line.ReadPlace(line.TakeWorld())](Progress& progress) {
			if (progress.frame > 0)
				return Stand::Done;
			if (!place(progress.from))
				return Stand::Waiting;
			feed(progress.from, 0);
			return Stand::Going;
		});
	} else if (word == "key") {
		static const std::map<std::string, std::function<void()>> keys = {
		    {"back", Input::Back}, {"enter", [] { Input::Type("\n"); }}, {"delete", [] { Input::Type("\b"); }}};
		const auto key = keys.find(line.Word());
		if (key == keys.end())
			line.Fail("unknown key");
		AddAct(text, key->second);
	} else if (word == "type") {
		AddAct(text, [typed = line.Rest()] { Input::Type(typed); });
	} else if (word == "shot") {
		AddAct(text, [this, name = line.Rest()] {
			if (takeShot)
				takeShot(name);
		});
	} else if (word == "log") {
		Add(text, [said = line.Rest()](Progress&) {
			Log::Info(said);
			return Stand::Done;
		});
	} else if (word == "quit") {
		AddAct(text, [] { World::Current().Quit(); });
	} else {
		line.Fail("unknown word");
	}
	if (line.HasMore())
		line.Fail("there is more than is understood");
}

Script::Script() : steps(std::make_shared<Steps>()) {}

Script::Script(const std::string& text) : Script()
{
	Add(text);
}

Script Script::FromFile(const std::string& path)
{
	std::ifstream file(path);
	if (!file)
		throw std::runtime_error("The script " + path + " cannot be read");
	return Script(std::string(std::istreambuf_iterator<char>(file), {}));
}

Script& Script::Add(const std::string& lines)
{
	std::istringstream text(lines);
	for (std::string line; std::getline(text, line);)
		steps->AddLine(line);
	return *this;
}

Script& Script::Swipe(Vec2 from, Vec2 to, int frames)
{
	steps->AddSwipe("swipe", PixelPlace(from), PixelPlace(to), frames);
	return *this;
}

Script& Script::Wait(int frames)
{
	return Add("wait " + std::to_string(frames));
}

void Script::Play()
{
	if (std::exchange(steps->playing, true))
		return;
	Input::AddPlayer([steps = steps] { return steps->Play(); });
}

bool Script::IsOver() const
{
	return steps->left.empty();
}

bool Script::HasFailed() const
{
	return steps->failed;
}

void Script::OnShot(std::function<void(const std::string&)> take)
{
	steps->takeShot = std::move(take);
}
