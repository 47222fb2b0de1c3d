#include "data/save/Pages.h"

#include "data/player/Amount.h"
#include "data/player/Player.h"
#include "data/save/GameUtil.h"
#include "data/settings/Keys.h"
#include "engine/core/OutsideJson.h"
#include "platform/Device.h"

#include <algorithm>
#include <random>
#include <stdexcept>

// In no order, which reads thousands of pages in no time.
using Found = nlohmann::json;
using Join = Profile::Join;

static constexpr const char* Node = "pages";
static constexpr const char* Changes = "changes";
static constexpr const char* WithoutPages = "copy";

static Amounts StocksOf(const Profile& profile)
{
	Amounts stocks;
	for (const Profile::Field& field : Profile::Fields())
		if (field.join == Join::Sum)
			stocks[field.key] = profile.*field.number;
	return stocks;
}

static Amounts Less(Amounts amounts, const Amounts& part)
{
	for (const auto& [key, amount] : part)
		amounts[key] -= amount;
	std::erase_if(amounts, [](const auto& amount) { return amount.second == 0; });
	return amounts;
}

static Page ReadPage(const Found& json)
{
	Page page;
	for (const auto& [key, number] : json.items())
		if (number.is_number_integer())
			(key == Changes ? page.changes : page.added[key]) = number.get<int>();
	return page;
}

static Found Written(const Page& page)
{
	Found json = page.added;
	json[Changes] = page.changes;
	return json;
}

static Pages ReadPages(const Found& json)
{
	Pages pages;
	for (const auto& [name, page] : json.items())
		pages[name] = ReadPage(page);
	return pages;
}

// How much whoever knows these pages has seen of the game.
static std::int64_t ChangesIn(const Pages& pages)
{
	std::int64_t changes = 0;
	for (const auto& [name, page] : pages)
		changes += page.changes;
	return changes;
}

CloudCopy CloudCopy::Read(std::string_view text)
{
	CloudCopy copy{SavedGame::Read(text), {}};
	if (!copy.game.HasProgress())
		throw std::runtime_error("it has neither a version nor a level");
	if (const Found all = ParseOutsideJson<Found>(text); all.contains(Node)) {
		copy.pages = ReadPages(all.at(Node));
	} else {
		Profile profile;
		for (const auto& [field, value] : copy.game.values)
			if (field->join == Join::Sum)
				profile.*field->number = std::get<int>(value);
		copy.pages[WithoutPages].added = Less(StocksOf(profile), StocksOf({}));
	}
	return copy;
}

Page Player::OwnPage() const
{
	return {Device::Get().preferences.GetInt(Keys::page_run_changes), Less(StocksOf(*this), began)};
}

static std::string NewRun()
{
	std::random_device chance;
	return std::to_string(std::uint64_t(chance()) << 32 | chance());
}

void Player::BeginPage()
{
	Preferences& store = Device::Get().preferences;
	const std::string fresh = Found(StocksOf({})).dump();
	pages = ReadPages(ParseOutsideJson<Found>(store.GetText(Keys::pages, "{}")));
	began = ReadPage(ParseOutsideJson<Found>(store.GetText(Keys::page_run_began, fresh))).added;
	// Who has never signed in needs none.
	if (!store.Has(Keys::page_run))
		return;
	if (const Page last = OwnPage(); last.changes > 0)
		pages[store.GetText(Keys::page_run)] = last;
	began = StocksOf(*this);
	store.SetText(Keys::page_run, NewRun());
	store.SetInt(Keys::page_run_changes, 0);
	StorePages();
}

void Player::StorePages() const
{
	Found all = Found::object();
	for (const auto& [name, page] : pages)
		all[name] = Written(page);
	Device::Get().preferences.SetText(Keys::pages, all.dump());
	Device::Get().preferences.SetText(Keys::page_run_began, Found(began).dump());
}

void Player::Changed()
{
	Preferences& store = Device::Get().preferences;
	store.SetInt(Keys::page_run_changes, store.GetInt(Keys::page_run_changes) + 1);
	pageIsDue = true;
}

// Gifts are one list. Pictures and frames are two, with "-" between.
static std::string ItemsOfBoth(const std::string& ours, const std::string& theirs, char mark = ':')
{
	if (ours.empty())
		return theirs;
	const std::size_t ourDash = ours.find('-'), dash = theirs.find('-');
	if (ourDash != ours.npos && dash != theirs.npos)
		return ItemsOfBoth(ours.substr(0, ourDash), theirs.substr(0, dash), '#') + "-" +
		    ItemsOfBoth(ours.substr(ourDash + 1), theirs.substr(dash + 1), '#');
	std::string all = ours;
	const std::vector<std::string_view> known = GameUtil::Split(ours, mark);
	for (const std::string_view item : GameUtil::Split(theirs, mark))
		if (!item.empty() && std::ranges::find(known, item) == known.end())
			all += mark + std::string(item);
	return all;
}

SavedGame::Value Player::Joined(const Field& field, const SavedGame::Value& theirs, bool isFurther) const
{
	const SavedGame::Value ours = field.number ? SavedGame::Value(this->*field.number) : this->*field.text;
	switch (field.join) {
	case Join::Highest:
		return std::max(ours, theirs);
	case Join::All:
		return ItemsOfBoth(std::get<std::string>(ours), std::get<std::string>(theirs));
	case Join::Further:
		return isFurther ? theirs : ours;
	default:
		return ours;
	}
}

void Player::Remember(const std::vector<CloudCopy>& copies)
{
	Preferences& store = Device::Get().preferences;
	if (!store.Has(Keys::page_run)) {
		store.SetText(Keys::page_run, NewRun());
		store.SetText(Keys::page_file, store.GetText(Keys::page_run));
	}
	const std::string here = store.GetText(Keys::page_run);
	for (const CloudCopy& copy : copies)
		for (const auto& [name, page] : copy.pages)
			if (name != here)
				pages[name] = std::max(pages[name], page);
	StorePages();
}

void Player::Join(const std::vector<CloudCopy>& copies)
{
	std::pair<int, std::int64_t> reached(openedLevel, ChangesIn(pages) + OwnPage().changes);
	Remember(copies);
	Amounts elsewhere = StocksOf({});
	for (const auto& [name, page] : pages)
		for (const auto& [key, amount] : page.added)
			elsewhere[key] += amount;
	for (const Field& field : Fields()) {
		if (field.join != Join::Sum)
			continue;
		const std::int64_t others = elsewhere[field.key], mine = this->*field.number - began[field.key];
		const int most = field.number == &Profile::zhuCoin ? zhuCoinMax : MostOfAnything;
		this->*field.number = int(std::clamp<std::int64_t>(others + mine, 0, most));
		Store(field);
		// What is above the limit stays on the pages. Coins that two computers have spent are no debt: it goes on ours.
		began[field.key] = std::min(others, this->*field.number - mine);
		if (others + mine < 0)
			Changed();
	}
	StorePages();

	for (const CloudCopy& copy : copies) {
		const std::pair<int, std::int64_t> theirs(copy.game.Level(), ChangesIn(copy.pages));
		SavedGame game = copy.game;
		for (auto& [field, value] : game.values)
			value = Joined(*field, value, theirs > reached);
		reached = std::max(reached, theirs);
		Apply(game);
	}
}

bool Player::GiveOnce(const std::string& gift, const std::function<void()>& give)
{
	if (pages.contains(gift))
		return false;
	const Amounts before = StocksOf(*this);
	give();
	pages[gift].added = Less(StocksOf(*this), before);
	for (const auto& [key, amount] : pages[gift].added)
		began[key] += amount;
	StorePages();
	return true;
}

Cloud::Text Player::PageAndCopy() const
{
	const Preferences& store = Device::Get().preferences;
	return [copy = Copy(), others = store.GetText(Keys::pages, "{}"), here = store.GetText(Keys::page_run),
	           own = OwnPage()] {
		Found all = Found::parse(copy());
		all[Node] = Found::parse(others);
		all[Node][here] = Written(own);
		return all.dump();
	};
}
