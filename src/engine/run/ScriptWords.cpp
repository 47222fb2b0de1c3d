/*
 * Turns one line of a script into a function that is called until it answers Done. Words are
 * checked when the line is read, but places are looked up only when the step runs, so a line may
 * name an object that does not exist yet. A step that lacks something answers Waiting and leaves
 * the reason in one shared string for the error message. Its frame number rises only with Going,
 * so it may see frame 0 many times before it can act.
 */
#include "engine/run/ScriptWords.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/draw/Layout.h"
#include "engine/ui/Input.h"
#include "engine/ui/Widget.h"

#include <iomanip>
#include <map>
#include <optional>
#include <sstream>
#include <stdexcept>

using ScriptWords::Stand;
using ScriptWords::Step;

namespace {

// Where on the screen, when it is needed. None while there is no such object.
using Place = std::function<std::optional<Vec2>()>;

std::string lack;

std::optional<Vec2> NoPlace(std::string why)
{
	lack = std::move(why);
	return {};
}

// An object lies in itself too; null lies in nothing.
bool LiesIn(const Object* at, const Object* whole)
{
	for (; at; at = at->Parent())
		if (at == whole)
			return true;
	return false;
}

// The middle of an object that can be touched there.
Place PlaceOf(const std::string& path)
{
	return [path]() -> std::optional<Vec2> {
		const Object* object = Object::Find(path);
		if (!object)
			return NoPlace("nothing of that name is shown");
		const Vec2 middle = object->ToWorld(Layout::BoxOf(*object).Center()).Flat();
		// As somebody who sees what they do, it waits until the tap will be heard.
		if (const Widget* widget = Widget::Under(middle); widget && !widget->CanBeUsed())
			return NoPlace(widget->object->Path() + " cannot be used now");
		const Object* top = Widget::At(middle);
		// Nesting either way is fine: a label inside the named button, or a button around the
		// named label. Only something unrelated on top makes the step wait.
		if (top && !LiesIn(top, object) && !LiesIn(object, top))
			return NoPlace(top->Path() + " lies over it");
		return Input::ToPixel(middle);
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
	// Reads to the line's end, so Read finds nothing left over afterwards. Empty if no more
	// follows.
	std::string Rest()
	{
		std::string rest;
		std::getline(words >> std::ws, rest);
		return rest;
	}
	// Without quotes the name ends at the next blank. Within them a backslash keeps the character
	// after it as it is.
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
	// Looks at the very next character, so blanks must be skipped first, as HasMore does in
	// ReadPlace.
	bool IsAtNumber() { return std::isdigit(words.peek()) || words.peek() == '-'; }
	// The fraction is cut off: 2.9 counts as 2.
	int Count() { return static_cast<int>(Number()); }
	bool TakeWorld()
	{
		const auto before = words.tellg();
		if (Word() == "world")
			return true;
		// Reading the last word of a line marks the stream as ended. The mark is cleared before
		// going back, so that the same word can be read again as a name or number.
		words.clear();
		words.seekg(before);
		return false;
	}
	Place ReadPlace(bool world)
	{
		if (!world && HasMore() && !IsAtNumber())
			return PlaceOf(Name());
		const float x = Number();
		const Vec2 place{x, Number()};
		// A place in the world becomes a pixel when the step runs, not when the line is read,
		// since the view may have changed by then.
		return [=] { return world ? Input::ToPixel(place) : place; };
	}
	[[noreturn]] void Fail(const std::string& why) const
	{
		throw std::runtime_error("In the script's line \"" + text + "\": " + why);
	}

private:
	// Not a copy: the text must outlive this object, as the parameter of Read does.
	const std::string& text;
	std::istringstream words;
};

// The next step comes in the next frame.
Step Act(std::function<void()> act)
{
	return [act = std::move(act)](int frame) {
		if (frame > 0)
			return Stand::Done;
		act();
		return Stand::Going;
	};
}

Step Feed(void (*feed)(Vec2, int), Place place)
{
	return [feed, place = std::move(place)](int frame) {
		if (frame > 0)
			return Stand::Done;
		const std::optional<Vec2> at = place();
		if (!at)
			return Stand::Waiting;
		feed(*at, 0);
		return Stand::Going;
	};
}

Step Tap(Place place)
{
	// Presses in frame 0, releases in frame 1 and is done in frame 2. The pixel is kept, so the
	// release hits the same spot even if the object has moved on.
	return [place = std::move(place), at = std::optional<Vec2>()](int frame) mutable {
		if (frame == 0) {
			at = place();
			if (!at)
				return Stand::Waiting;
			Input::Press(*at);
		} else if (frame == 1) {
			Input::Release(*at);
		}
		return frame < 2 ? Stand::Going : Stand::Done;
	};
}

Step Draw(const Place& from, const Place& to, int frames)
{
	// With 8 frames it presses in frame 0, moves by eighths in frames 1 to 8, releases in frame 9
	// and is done in frame 10. With 0 the moves are left out, and with them the division.
	return [=, begin = std::optional<Vec2>(), end = std::optional<Vec2>()](int frame) mutable {
		if (frame == 0) {
			begin = from();
			end = to();
			// Both ends must be known before the press; otherwise a missing second one would leave
			// the finger down.
			if (!begin || !end)
				return Stand::Waiting;
			Input::Press(*begin);
		} else if (frame <= frames) {
			Input::Move(Mix(*begin, *end, static_cast<float>(frame) / static_cast<float>(frames)));
		} else if (frame == frames + 1) {
			Input::Release(*end);
		}
		return frame <= frames + 1 ? Stand::Going : Stand::Done;
	};
}

Step ReadWord(const std::string& word, Line& line, const std::function<void(const std::string&)>& takeShot)
{
	if (word == "at")
		return [wanted = static_cast<std::uint64_t>(line.Count())](
		           int) { return Time::Frame() < wanted ? Stand::Going : Stand::Done; };
	// `wait 3` is going in frames 0, 1 and 2 and done in 3.
	if (word == "wait")
		return [frames = line.Count()](int frame) { return frame < frames ? Stand::Going : Stand::Done; };
	if (word == "until" || word == "gone")
		return [path = line.Name(), wanted = word == "until"](int) {
			const bool isShown = Object::Find(path);
			lack = isShown ? "it is still shown" : "nothing of that name is shown";
			// Waiting, unlike Going, uses up the script's patience, so this can fail where `wait`
			// cannot.
			return isShown == wanted ? Stand::Done : Stand::Waiting;
		};
	if (word == "tap")
		return Tap(line.ReadPlace(line.TakeWorld()));
	if (word == "swipe") {
		const bool world = line.TakeWorld();
		const Place from = line.ReadPlace(world);
		const Place to = line.ReadPlace(world);
		return Draw(from, to, line.HasMore() ? line.Count() : 8);
	}
	if (word == "press")
		return Feed(Input::Press, line.ReadPlace(line.TakeWorld()));
	if (word == "move")
		return Feed(Input::Move, line.ReadPlace(line.TakeWorld()));
	if (word == "release")
		return Feed(Input::Release, line.ReadPlace(line.TakeWorld()));
	if (word == "key") {
		static const std::map<std::string, std::function<void()>> keys = {
		    {"back", Input::Back}, {"enter", [] { Input::Type("\n"); }}, {"delete", [] { Input::Type("\b"); }}};
		const auto key = keys.find(line.Word());
		if (key == keys.end())
			line.Fail("unknown key");
		return Act(key->second);
	}
	if (word == "type")
		return Act([typed = line.Rest()] { Input::Type(typed); });
	// Holds a reference to the taker, not a copy: one set after reading is still found, but the
	// function must outlive the step.
	if (word == "shot")
		return Act([&takeShot, name = line.Rest()] {
			if (takeShot)
				takeShot(name);
		});
	if (word == "log")
		return [said = line.Rest()](int) {
			Log::Info(said);
			return Stand::Done;
		};
	if (word == "quit")
		return Act([] { World::Current().Quit(); });
	// Fail does not return, so no step is needed here.
	line.Fail("unknown word");
}

} // namespace

const std::string& ScriptWords::Lack()
{
	return lack;
}

Step ScriptWords::Read(const std::string& text, const std::function<void(const std::string&)>& takeShot)
{
	Line line(text);
	// HasMore is asked first: in an empty line the search finds nothing, and its result would be
	// no valid index.
	if (!line.HasMore() || text[text.find_first_not_of(" \t")] == '#')
		return {};
	Step step = ReadWord(line.Word(), line, takeShot);
	// `tap 1 2 3` ends here: the place takes two numbers and the third is left.
	if (line.HasMore())
		line.Fail("there is more than is understood");
	return step;
}
