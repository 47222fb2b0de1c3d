#include "data/save/Pages.h"

#include "data/player/Amount.h"
#include "data/player/Player.h"
#include "data/settings/Keys.h"
#include "engine/core/OutsideJson.h"
#include "platform/Device.h"

#include <algorithm>
#include <random>
#include <stdexcept>

// Keeps no order, so that thousands of pages are read quickly.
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

static PagesByName ReadPages(const Found& json)
{
	PagesByName pages;
	for (const auto& [name, page] : json.items())
		pages[name] = ReadPage(page);
	return pages;
}

static std::int64_t ChangesIn(const PagesByName& pages)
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
			profile.SetValue(*field, value);
		copy.pages[WithoutPages].added = Less(StocksOf(profile), StocksOf({}));
	}
	return copy;
}

std::int64_t CloudCopy::Changes() const
{
	return ChangesIn(pages);
}

static std::string NewRun()
{
	std::random_device chance;
	return std::to_string(std::uint64_t(chance()) << 32 | chance());
}

void Pages::Begin(const Profile& game)
{
	Preferences& store = Device::Get().preferences;
	const std::string fresh = Found(StocksOf({})).dump();
	others = ReadPages(ParseOutsideJson<Found>(store.GetText(Keys::pages, "{}")));
	began = ReadPage(ParseOutsideJson<Found>(store.GetText(Keys::page_run_began, fresh))).added;
	// A player who has never signed in needs no page.
	if (!store.Has(Keys::page_run))
		return;
	// What is stored as this run's page is still the last one's. It joins the others, and an empty one begins.
	if (const Page last = Own(game); last.changes > 0)
		others[store.GetText(Keys::page_run)] = last;
	began = StocksOf(game);
	store.SetText(Keys::page_run, NewRun());
	store.SetInt(Keys::page_run_changes, 0);
	Store();
}

void Pages::Store() const
{
	Found all = Found::object();
	for (const auto& [name, page] : others)
		all[name] = Written(page);
	Device::Get().preferences.SetText(Keys::pages, all.dump());
	Device::Get().preferences.SetText(Keys::page_run_began, Found(began).dump());
}

Page Pages::Own(const Profile& game) const
{
	return {Device::Get().preferences.GetInt(Keys::page_run_changes), Less(StocksOf(game), began)};
}

void Pages::CountChange()
{
	Preferences& store = Device::Get().preferences;
	store.SetInt(Keys::page_run_changes, store.GetInt(Keys::page_run_changes) + 1);
}

std::int64_t Pages::Changes() const
{
	return ChangesIn(others) + Device::Get().preferences.GetInt(Keys::page_run_changes);
}

void Pages::Remember(const std::vector<CloudCopy>& copies)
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
				others[name] = std::max(others[name], page);
	Store();
}

void Pages::Settle(Profile& game)
{
	Amounts elsewhere = StocksOf({});
	for (const auto& [name, page] : others)
		for (const auto& [key, amount] : page.added)
			elsewhere[key] += amount;
	for (const Profile::Field& field : Profile::Fields()) {
		if (field.join != Join::Sum)
			continue;
		int& stock = game.*field.number;
		std::int64_t own = stock - began[field.key];
		// Coins that two computers have spent are no debt: our page makes up for them.
		if (elsewhere[field.key] + own < 0) {
			own = -elsewhere[field.key];
			CountChange();
		}
		// What is above the limit stays on the pages.
		const int most = field.number == &Profile::zhuCoin ? Player::zhuCoinMax : MostOfAnything;
		stock = int(std::min<std::int64_t>(elsewhere[field.key] + own, most));
		began[field.key] = stock - own;
	}
	Store();
}

void Pages::AddGift(const std::string& name, const Profile& before, const Profile& after)
{
	others[name].added = Less(StocksOf(after), StocksOf(before));
	for (const auto& [key, amount] : others[name].added)
		began[key] += amount;
	Store();
}

Cloud::Text Pages::Beside(Cloud::Text copy, const Profile& game) const
{
	const Preferences& store = Device::Get().preferences;
	return [copy = std::move(copy), others = store.GetText(Keys::pages, "{}"), here = store.GetText(Keys::page_run),
	           own = Own(game)] {
		Found all = Found::parse(copy());
		all[Node] = Found::parse(others);
		all[Node][here] = Written(own);
		return all.dump();
	};
}
