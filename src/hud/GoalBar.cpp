#include "hud/GoalBar.h"

#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/settings/BaseConfig.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/draw/Image.h"
#include "engine/draw/Layout.h"
#include "engine/draw/SpriteRenderer.h"
#include "hud/CollectController.h"
#include "hud/Flights.h"
#include "hud/GoalPicture.h"
#include "level/GoalKind.h"
#include "level/Level.h"
#include "pieces/Effects.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>
#include <utility>

static std::map<std::string, GoalBar::Mode> NamesOf(GoalBar::Mode)
{
	return {{"counting", GoalBar::Mode::Counting}, {"asked", GoalBar::Mode::Asked}, {"result", GoalBar::Mode::Result}};
}

static const auto goalBarDescription = Describe<GoalBar>("GoalBar")
                                           .Field("Shows", &GoalBar::Shows)
                                           .Field("Room", &GoalBar::Room)
                                           .Field("Panel", &GoalBar::Panel)
                                           .Field("Counters", &GoalBar::Counters)
                                           .MayLack("Panel");

namespace {

constexpr float NarrowestPanel = 220;
constexpr float PanelPerGoal = 119;
constexpr float BurstTime = 0.15f; // of a piece
// Things that are collected in one frame take turns, so that they do not land all at once: each turn is earlier than
// the one before by this part of the flight.
constexpr int Turns = 4;
constexpr float EarlierBy = 0.054f;

Sprite IconOf(const LevelDesign& level, std::string_view goal)
{
	const bool builtIn = level.LevelNumber >= 1 && level.LevelNumber <= LevelFactory::LastLevel();
	return builtIn ? GoalPicture(LevelFactory::GetLevel(level.LevelNumber), goal)
	               : BaseConfig::Instance()->GetTargetRes(goal);
}

} // namespace

void GoalBar::Awake()
{
	fullSize = object->scale;
	if (!MainGamePlay::current || Shows != Mode::Counting)
		return;
	MainGamePlay::current->Listen([self = Ref<GoalBar>(this)](const PlayEvent& event) {
		if (self)
			self->Hear(event);
	});
}

void GoalBar::OnEnable()
{
	const MainGamePlay* board = MainGamePlay::current;
	if (!board || !board->level)
		return;
	for (std::size_t slot = 0; slot < Fruit; slot++)
		if (const Level::Goal goal = board->level->GoalAt(slot); !goal.name.empty())
			Counters[slot]->Icon->sprite = IconOf(*board->level, goal.name);
	Refresh();
}

void GoalBar::Refresh()
{
	const Level& level = *MainGamePlay::current->level;
	for (std::size_t slot = 0; slot < Fruit; slot++) {
		const Level::Goal goal = level.GoalAt(slot);
		Show(slot, !goal.name.empty(), goal.left, goal.most);
	}
	// What lies there uncounted must go as well. The windows say so; on top of the screen nobody would count it down.
	const bool isCounted = level.BananaCount > 0;
	const int fruits = isCounted || Shows != Mode::Counting ? level.FruitsAtStart : 0;
	Show(Fruit, fruits > 0, isCounted ? level.BananaLeftAll : PlayPoolFactory::current->GetActiveFruitCount(), fruits);
	Show(Puzzle, level.AsksForPuzzles(), level.PuzzleLeft, level.PuzzleTiles);

	const auto shown = std::ranges::count_if(Counters, [](const auto& one) { return one->object->IsActive(); });
	object->scale = fullSize * (Room / std::max(Room, static_cast<float>(shown)));
	if (Panel)
		Panel->size.x = NarrowestPanel + PanelPerGoal * (std::clamp(static_cast<float>(shown), 1.f, Room) - 1);
}

void GoalBar::Show(std::size_t counter, bool isAsked, int left, int most)
{
	Counters[counter]->object->SetActive(isAsked);
	left = std::max(left, 0) + flying[counter];
	if (Shows == Mode::Result)
		Counters[counter]->SetResult(left, most);
	else
		Counters[counter]->SetCount(left);
}

// To a gun it is lobbed; to a curtain it never rises above both ends of its way.
static void FlyToCollector(const PlayEvent& event)
{
	constexpr float lob = 3;
	const Vec3 to = event.item->WorldPosition();
	Vec3 over = (event.place + to) * 0.5f + Vec3(0, lob);
	if (event.amount == 0)
		over.y = std::min(over.y, std::max(event.place.y, to.y));
	Flights::current->Fly({.picture = BaseConfig::Instance()->GetTargetRes(event.name),
	    .from = event.place,
	    .to = event.item,
	    .seconds = event.seconds,
	    .arrived = [] { Effects::Sound("CollectTarget"); },
	    .over = over});
}

void GoalBar::Hear(const PlayEvent& event)
{
	if (event.kind == PlayEvent::GoalsChanged)
		Recount();
	else if (event.kind == PlayEvent::GoalCounted)
		Collect(event);
	else if (event.kind == PlayEvent::IconFlies)
		FlyToCollector(event);
}

// Fires and spreading leaves: their number on the board is what counts.
void GoalBar::Recount()
{
	std::array<int, 5> before;
	for (std::size_t i = 0; i < Counters.size(); i++)
		before[i] = Counters[i]->Count;
	Refresh();
	for (std::size_t i = 0; i < Counters.size(); i++) {
		if (Counters[i]->Count < before[i])
			Counters[i]->ShowArrival();
		else if (Counters[i]->Count > before[i])
			Counters[i]->ShowGrowth();
	}
}

std::size_t GoalBar::CounterOf(const PlayEvent& event)
{
	if (event.name == "Banana")
		return Fruit;
	return event.name == "Puzzle" ? Puzzle : static_cast<std::size_t>(event.column);
}

void GoalBar::Collect(const PlayEvent& event)
{
	const std::size_t counter = CounterOf(event);
	if (counter >= Counters.size())
		return;
	// Once a goal is met nothing more flies to it, but for what flies by itself and cannot stay on the board.
	const int missing = std::clamp(event.total + event.amount, 0, event.amount);
	if (missing == 0 && !GoalKind::Of(event.name).fliesItself)
		return;
	flying[counter] += missing;
	const float seconds = event.seconds * (1 - EarlierBy * static_cast<float>(TakeTurn(counter)));
	LetFly(event, *Counters[counter]->Icon, seconds);
	After(seconds, [this, counter, missing] { Arrive(counter, missing); });
}

int GoalBar::TakeTurn(std::size_t counter)
{
	if (std::exchange(turnsIn, Time::Frame()) != Time::Frame())
		turns = {};
	return turns[counter]++ % Turns;
}

void GoalBar::LetFly(const PlayEvent& event, const Image& icon, float seconds)
{
	const GoalKind& goal = GoalKind::Of(event.name);
	Flight flight{
	    .picture = icon.sprite, .from = event.place, .to = icon.object, .seconds = seconds, .small = !goal.fliesItself};
	const SpriteRenderer* own =
	    event.item && goal.fliesItself ? event.item->GetInChildren<SpriteRenderer>(true) : nullptr;
	if (own && own->sprite) {
		flight.picture = own->sprite;
		flight.size = own->sprite.Size() * (own->object->WorldScale().x / 256);
	}
	if (!goal.later) {
		Flights::current->Fly(flight);
		return;
	}
	// What lies under a piece is seen only once that has burst.
	flight.seconds -= BurstTime;
	After(BurstTime, [flight] { Flights::current->Fly(flight); });
}

void GoalBar::Arrive(std::size_t counter, int count)
{
	flying[counter] -= count;
	Effects::Sound("CollectTarget");
	Refresh();
	Counters[counter]->ShowArrival();
}
