#include "data/save/Pages.h"

#include "data/player/Amount.h"
#include "data/player/Player.h"
#include "data/save/GameUtil.h"
#include "data/settings/Keys.h"
#include "engine/core/Log.h"
#include "engine/core/OutsideJson.h"
#include "platform/Device.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <random>
#include <stdexcept>

// In no order, which reads thousands of pages in no time.
using Found = nlohmann::json;
using Join = Profile::Join;

static constexpr const char* Node = "pages";
static constexpr const char* Game = "game";
static constexpr const char* Changes = "changes";
static constexpr const char* Seen = "seen";
static constexpr const char* Earlier = "earlier"; // the page of the game from before there were pages
static constexpr char OnceMark = '|';
static constexpr const char* KnowsOnce = "once"; // beside a sum of pages, if its writer knew such gifts

static Added ReadAdded(const Found& page)
{
	constexpr std::int64_t most = 1'000'000'000;
	Added added;
	for (const auto& [key, value] : page.items())
		if (value.is_number_integer())
			added[key] = std::clamp(value.get<std::int64_t>(), -most, most);
	return added;
}

// Below zero for a page that nobody has written.
static std::int64_t CountOf(const Added& page)
{
	const auto changes = page.find(Changes);
	if (changes == page.end())
		return -1;
	// The first pages did not count the game from before them. Their word for it holds.
	return changes->second || page.contains(Seen) ? changes->second : std::numeric_limits<std::int64_t>::max();
}

static bool IsOlder(const Added& page, const Added& other)
{
	const std::int64_t ours = CountOf(page), theirs = CountOf(other);
	return ours != theirs ? ours < theirs : page < other;
}

// Of two at the same level, the copy is right: it was written whenever something had changed.
static void CountLevels(Added& earlier, int level, bool isCopy)
{
	earlier[Changes] = 2 * level + isCopy;
}

static void Add(Added& all, const Added& page)
{
	for (const auto& [key, amount] : page) {
		std::int64_t& sum = all[key];
		if (const std::size_t mark = key.find(OnceMark); mark == key.npos) {
			sum += amount;
		} else if (amount > sum) {
			all[key.substr(mark + 1)] += amount - sum;
			sum = amount;
		}
	}
}

static bool IsGift(const Added::value_type& amount)
{
	return amount.first.find(OnceMark) != std::string::npos;
}

static Added GiftsOn(const Added& page)
{
	Added gifts = page;
	std::erase_if(gifts, std::not_fn(IsGift));
	return gifts;
}

static Page ReadCopy(const Found& node)
{
	Page page{.game = SavedGame::Read(node.dump()), .isCopy = true};
	if (!page.game->HasProgress())
		throw std::runtime_error("it has neither a version nor a level");
	const Added first = Pages::FirstStock();
	for (const auto& [field, value] : page.game->values)
		if (field->join == Join::Sum)
			page.added[field->key] = std::get<int>(value) - first.at(field->key);
	CountLevels(page.added, page.game->Level(), true);
	return page;
}

static std::map<std::string, Page> ReadNode(const Found& node)
{
	std::map<std::string, Page> pages;
	if (!node.contains(Node))
		pages[Earlier] = ReadCopy(node);
	else
		for (const auto& [computer, page] : node.at(Node).items()) {
			try {
				Page& read = pages[computer] = {ReadAdded(page)};
				if (page.contains(Game))
					read.game = SavedGame::Read(page.at(Game).dump());
			} catch (const std::exception& error) {
				// What the others remember of it stands in.
				Log::Warning("A page in the cloud cannot be read: " + std::string(error.what()));
			}
		}
	return pages;
}

Pages Pages::Read(std::string_view node)
{
	Pages pages;
	if (node.empty() || node == " ")
		return pages;
	Found all = ParseOutsideJson<Found>(node);
	const Found earlier = all.contains(Cloud::EarlierIds) ? all.at(Cloud::EarlierIds) : Found();
	if (earlier.empty() || all.size() > 1)
		pages.all = ReadNode(all);
	for (const Found& other : earlier) {
		try {
			for (auto& [computer, page] : ReadNode(other))
				if (Page& known = pages.all[computer]; IsOlder(known.added, page.added))
					known = std::move(page);
		} catch (const std::exception& error) {
			Log::Warning("What an account had under an earlier id cannot be read: " + std::string(error.what()));
		}
	}
	return pages;
}

Added Pages::FirstStock()
{
	const Profile fresh;
	Added stock;
	for (const Profile::Field& field : Profile::Fields())
		if (field.join == Join::Sum)
			stock[field.key] = fresh.*field.number;
	return stock;
}

// What the player has, or has come to, that is not from this run.
static Added Elsewhere()
{
	Added elsewhere = ReadAdded(ParseOutsideJson<Found>(Device::Get().preferences.GetText(Keys::page_elsewhere, "{}")));
	// An earlier version has counted a gift once for each page that names it. The pages themselves are right.
	if (elsewhere.emplace(KnowsOnce, 1).second)
		std::erase_if(elsewhere, IsGift);
	elsewhere.merge(Pages::FirstStock());
	return elsewhere;
}

static std::map<std::string, Added> RememberedPages()
{
	std::map<std::string, Added> pages;
	const Found others = ParseOutsideJson<Found>(Device::Get().preferences.GetText(Keys::page_others, "{}"));
	for (const auto& [computer, page] : others.items())
		pages[computer] = ReadAdded(page);
	return pages;
}

static std::string_view HomeOf(std::string_view page)
{
	return page.substr(0, page.find('-'));
}

static std::string NewPage(std::string_view before)
{
	std::random_device chance;
	const std::string home = before.empty() ? std::to_string(chance()) : std::string(HomeOf(before));
	return home + "-" + std::to_string(std::uint64_t(chance()) << 32 | chance());
}

static Added OwnPage()
{
	const Preferences& store = Device::Get().preferences;
	Added elsewhere = Elsewhere(), own = GiftsOn(elsewhere);
	own[Changes] = store.GetInt(Keys::page_changes);
	own[Seen] = own[Changes] + elsewhere[Changes];
	for (const auto& [key, first] : Pages::FirstStock())
		if (const std::int64_t added = SoundAmount(store.GetInt(key, int(first))) - elsewhere[key])
			own[key] = added;
	return own;
}

void Pages::Begin()
{
	Preferences& store = Device::Get().preferences;
	std::string page = store.GetText(Keys::page);
	// What an account had before there were pages is written down where its other computers are heard (Player::Join).
	if (page.empty() && !store.GetText(Keys::user_id).empty())
		return;
	if (page.empty())
		page = NewPage("");
	std::map<std::string, Added> others = RememberedPages();
	Added elsewhere = Elsewhere();
	Add(elsewhere, others[page] = OwnPage());
	store.SetText(Keys::page, NewPage(page));
	store.SetInt(Keys::page_changes, 0);
	store.SetText(Keys::page_others, Found(others).dump());
	store.SetText(Keys::page_elsewhere, Found(elsewhere).dump());
}

void Player::Changed()
{
	Preferences& store = Device::Get().preferences;
	store.SetInt(Keys::page_changes, store.GetInt(Keys::page_changes) + 1);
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

void Player::Join(const Pages& cloud)
{
	Preferences& store = Device::Get().preferences;
	std::string here = store.GetText(Keys::page);
	Added own = OwnPage();
	std::pair<int, std::int64_t> reached(openedLevel, own[Seen]);
	std::map<std::string, Added> pages = RememberedPages();
	if (here.empty()) {
		here = NewPage("");
		// Who was signed in with an earlier version goes on with the account's game, not with one more.
		if (!store.GetText(Keys::user_id).empty() && store.Has(Keys::opened_level)) {
			CountLevels(own, openedLevel, false);
			pages[Earlier] = std::exchange(own, {});
		}
	}
	pages[here] = own;
	for (const auto& [computer, page] : cloud.all)
		if (Added& known = pages[computer]; IsOlder(known, page.added))
			known = page.added;
	own = pages.extract(here).mapped();

	Added elsewhere = Pages::FirstStock();
	elsewhere[KnowsOnce] = 1;
	for (const auto& [computer, page] : pages)
		Add(elsewhere, page);
	Add(elsewhere, GiftsOn(own));
	for (const Field& field : Fields()) {
		if (field.join != Join::Sum)
			continue;
		std::int64_t& others = elsewhere[field.key];
		const std::int64_t mine = own[field.key];
		const int most = field.number == &Profile::zhuCoin ? zhuCoinMax : MostOfAnything;
		this->*field.number = int(std::clamp<std::int64_t>(others + mine, 0, most));
		Store(field);
		// Coins that two computers have spent are no debt. What is above the limit stays on the page.
		others = std::min(others, this->*field.number - mine);
	}
	store.SetText(Keys::page, here);
	store.SetInt(Keys::page_changes, int(own[Changes]));
	store.SetText(Keys::page_others, Found(pages).dump());
	store.SetText(Keys::page_elsewhere, Found(elsewhere).dump());
	FindLost(cloud);

	for (const auto& [computer, page] : cloud.all) {
		if (!page.game)
			continue;
		// The new page says what this home's earlier ones knew. They go up without it.
		if (computer != here && HomeOf(computer) == HomeOf(here))
			lostPages[computer] = pages[computer];
		SavedGame game = *page.game;
		const auto seen = page.added.find(Seen);
		const std::pair<int, std::int64_t> theirs(game.Level(), seen == page.added.end() ? 0 : seen->second);
		for (auto& [field, value] : game.values)
			value = Joined(*field, value, theirs > reached);
		reached = std::max(reached, theirs);
		Apply(game);
	}
	Changed();
}

bool Player::GiveOnce(const std::string& gift, const std::function<void()>& give)
{
	Added elsewhere = Elsewhere(), before;
	const std::string mark = gift + OnceMark;
	if (const auto known = elsewhere.lower_bound(mark); known != elsewhere.end() && known->first.starts_with(mark))
		return false;
	for (const Field& field : Fields())
		if (field.join == Join::Sum)
			before[field.key] = this->*field.number;
	give();
	for (const Field& field : Fields())
		if (field.join == Join::Sum && this->*field.number > before[field.key])
			Add(elsewhere, {{mark + field.key, this->*field.number - before[field.key]}});
	Device::Get().preferences.SetText(Keys::page_elsewhere, Found(elsewhere).dump());
	return true;
}

void Player::FindLost(const Pages& cloud)
{
	lostPages = RememberedPages();
	std::erase_if(lostPages, [&cloud](const auto& remembered) {
		const auto page = cloud.all.find(remembered.first);
		return page != cloud.all.end() && !page->second.isCopy && !IsOlder(page->second.added, remembered.second);
	});
}

Cloud::Text Player::PageAndCopy() const
{
	return [copy = Copy(), own = OwnPage(), lost = lostPages, here = Device::Get().preferences.GetText(Keys::page)] {
		Found all = Found::parse(copy());
		Found page = own;
		page[Game] = all;
		for (const auto& [computer, added] : lost)
			all[Node + ("/" + computer)] = added;
		all[Node + ("/" + here)] = std::move(page);
		return all.dump();
	};
}
