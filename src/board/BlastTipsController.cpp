/*
 * Listens to the board's play events and answers them with points where they were made and with
 * praise over the middle of the board. Points appear at once, and the effect shown last is kept,
 * so that a special piece made right afterwards can set it following. Praise waits in a routine
 * until the board has come to rest and no monster acts; after the wait the routine checks again
 * whether its words are still wanted.
 */
#include "board/BlastTipsController.h"

#include "board/MainGamePlay.h"
#include "data/text/LocalizedText.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"
#include "level/Level.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/Effects.h"

static const auto blastTipsControllerDescription = Describe<BlastTipsController>("BlastTipsController")
                                                       .Field("messageObject", &BlastTipsController::messageObject)
                                                       .Field("Words", &BlastTipsController::Words)
                                                       .Field("Colors", &BlastTipsController::Colors);

void BlastTipsController::Start()
{
	if (!MainGamePlay::current)
		return;
	Effects::Prepare();
	// The board may hold this listener longer than the component lives, so it keeps a Ref and
	// tests it at each event.
	MainGamePlay::current->Listen([self = Ref<BlastTipsController>(this)](const PlayEvent& event) {
		if (!self || !Effects::Shown)
			return;
		if (event.kind == PlayEvent::Combo)
			self->ShowMessage(event.amount);
		else if (event.kind == PlayEvent::Scored && !event.name.empty())
			self->ShowPoints(event);
		else if (event.kind == PlayEvent::SpecialMade && self->points)
			Effects::Animate(*self->points, "follow");
	});
}

void BlastTipsController::ShowPoints(const PlayEvent& event)
{
	points = Effects::Show("score", event.place, event.name);
	if (!points)
		return;
	if (auto* number = points->GetInChildren<Text>())
		number->text = std::to_string(event.amount);
	// More points are larger, up to half as large again.
	const float size = 1 + static_cast<float>(event.amount) / 200;
	points->scale = {size, size};
	// What brings so many has a light of its own, as each piece that the bonus show makes special.
	if (event.amount == 100)
		Effects::Animate(*points, "follow");
}

void BlastTipsController::ShowMessage(int level)
{
	// A waiting routine compares its own level with this one, so a later call with another level
	// makes it give up.
	MessageLevel = level;
	Run(ShowMessageWait(level));
}

static bool IsAnyMonsterActing()
{
	bool any = false;
	MainGamePlay::current->Cells->ForEach<FlyingMonster>(
	    [&any](const FlyingMonster* monster) { any |= monster->IsActing(); });
	return any;
}

Routine BlastTipsController::ShowMessageWait(int level)
{
	MainGamePlay* board = MainGamePlay::current;
	co_await board->AtRest();
	// Monsters whose time has come act now, and are seen first. What comes too late for this move is not said.
	co_await NextFrame();
	// The limit is worked out once, when the wait begins. If a monster still acts after those 1.5
	// seconds, the check below drops the words.
	co_await Until([latest = Time::Now() + 1.5f] { return !IsAnyMonsterActing() || Time::Now() > latest; });
	if (level != MessageLevel || board->GameMode != GameModes::Play || !board->IsLanded || IsAnyMonsterActing())
		co_return;
	const int degree = level >= 1 && level <= 6 ? level : 1;
	Words->SetKey("IDS_COMMON_COMBO_" + std::to_string(degree));
	// Degrees count from 1, colours and sounds from 0: degree 3 takes the text key ending in 3,
	// Colors[2] and the sound Message2.
	if (auto* text = Words->Get<Text>(); text && degree <= static_cast<int>(Colors.size()))
		text->color = Colors[static_cast<std::size_t>(degree - 1)];
	// The middle of the cells: 9 columns give 4, the fifth column; 8 give 3.5, between the two
	// middle ones.
	object->position = {
	    static_cast<float>(board->level->Columns - 1) / 2, static_cast<float>(board->level->Rows - 1) / 2};
	// It may still be active from earlier words; only going off and on again makes it start over.
	messageObject->SetActive(false);
	messageObject->SetActive(true);
	// It stays until the next words come.
	if (board->IsWon)
		messageObject->Get<ClipPlayer>()->Play("praise-at-win");
	Effects::Sound("Message" + std::to_string(degree - 1));
}
