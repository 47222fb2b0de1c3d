/*
 * Plays the part of a social network on one machine, where a name is all there is to an account.
 * Start stores the `ask` that a successful LogIn calls, so it has to come first. After the
 * constructor, only SignIn changes the player and the known names, and it writes both to the file
 * at once.
 */
#include "platform/Social.h"

#include "engine/core/Letters.h"
#include "platform/Files.h"

#include <algorithm>
#include <sstream>

// Who is signed in, or an empty line; then the names that were used here.
static constexpr const char* AccountFile = "accounts.txt";
static constexpr std::string_view TokenMark = "local:";
static constexpr std::size_t MostKnown = 3;

LocalSocial::LocalSocial(Answers& answers, Files& files) : answers(answers), files(files)
{
	// With "Anna", "Anna", "Bob" on three lines, Anna is signed in and both names are known. A
	// missing file signs nobody in.
	std::istringstream lines(files.Read(AccountFile).value_or(""));
	std::getline(lines, player);
	for (std::string name; known.size() < MostKnown && std::getline(lines, name) && !name.empty();)
		known.push_back(name);
}

void LocalSocial::Start(Ask newAsk, std::function<void()> done)
{
	ask = std::move(newAsk);
	Reactions::Step step = starts.Take();
	if (step.reaction != Reaction::Silent)
		answers.Post(std::move(done), step.frames);
}

void LocalSocial::LogIn(std::function<void(bool)> done)
{
	const Reactions::Step step = logIns.Take();
	if (step.reaction == Reaction::Failed)
		answers.Post([done] { done(false); }, step.frames);
	if (step.reaction != Reaction::Done)
		return;
	// The answer waits twice, for the name and then for the step's frames; until both are over,
	// IsSignedIn tells the old state.
	ask(known, [this, done, step](const std::string& name) {
		answers.Post(
		    [this, done, name] {
			    SignIn(name);
			    done(true);
		    },
		    step.frames);
	});
}

void LocalSocial::SignIn(const std::string& name)
{
	player = name;
	if (!name.empty()) {
		// Compared by id, so "Anna" takes the place of "anna" instead of standing beside it.
		std::erase_if(known, [&](const std::string& other) { return IdOf(other) == IdOf(name); });
		known.insert(known.begin(), name);
		known.resize(std::min(known.size(), MostKnown));
	}
	std::string text = player + "\n";
	for (const std::string& other : known)
		text += other + "\n";
	files.Write(AccountFile, text);
}

std::string LocalSocial::Token() const
{
	return IsSignedIn() ? std::string(TokenMark) + player : "";
}

bool LocalSocial::HasPermission(const std::string& permission) const
{
	return IsSignedIn() && std::ranges::find(permissions, permission) != permissions.end();
}

std::string LocalSocial::NameIn(std::string_view token)
{
	return std::string(token.starts_with(TokenMark) ? token.substr(TokenMark.size()) : "");
}

std::string LocalSocial::IdOf(std::string_view name)
{
	constexpr char digits[] = "0123456789abcdef";
	std::string id;
	for (const unsigned char letter : SmallLetters(name)) {
		// Other bytes become an underscore and two hex digits: "ann b" gives "ann_20b". The
		// underscore itself becomes "_5f", so it cannot be mistaken for the start of a code.
		if ((letter >= 'a' && letter <= 'z') || (letter >= '0' && letter <= '9'))
			id += static_cast<char>(letter);
		else
			id += {'_', digits[letter >> 4], digits[letter & 15]};
	}
	return id;
}
