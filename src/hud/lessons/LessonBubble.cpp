#include "hud/lessons/LessonBubble.h"

#include "board/MainGamePlay.h"
#include "data/text/LocalizedText.h"
#include "engine/core/Describe.h"
#include "engine/core/Letters.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "hud/BoosterBar.h"
#include "hud/Header.h"
#include "hud/lessons/Lessons.h"
#include "level/Level.h"
#include "pieces/Effects.h"

#include <algorithm>

static const auto lessonBubbleDescription = Describe<LessonBubble>("LessonBubble")
                                                .Field("Messages", &LessonBubble::HintMessagesObj)
                                                .Field("Bubble", &LessonBubble::HintMessagesObj2)
                                                .Field("Words", &LessonBubble::GuideInfoText);

static constexpr float TypingTime = 0.8f;
static constexpr float ReadingTime = 1; // at least, of all the words

static void ShowCompanion(bool shown)
{
	const Header* header = Header::current;
	if (header && header->ActiveBooster() == Booster::None)
		header->Get<BoosterBar>()->HiddenByInfo->SetActive(shown);
}

// The letters that are still to come keep their room, so that the lines stand still.
static void Type(Text* text)
{
	const auto type = [text, words = text->text](float part) {
		std::size_t seen = 0;
		while (static_cast<float>(seen) < part * static_cast<float>(words.size()))
			NextLetter(words, seen);
		text->text = words.substr(0, seen) + "<color=#00000000>" + words.substr(seen) + "</color>";
	};
	type(0);
	Tween::StopAll(text->object);
	Tween(text).Each(TypingTime, type).Ease(Ease::Linear);
}

void LessonBubble::ShowMessage(const LessonMessage& message)
{
	CancelCalls("hide");
	readUntil = Time::Now() + TypingTime + ReadingTime;
	height = message.height;
	// Below the board it takes the place of the companion.
	ShowCompanion(height > 0.5f);
	Update();
	HintMessagesObj->SetActive(true);
	if (message.entry != LessonMessage::WordsOnly && HintMessagesObj2->Latest() != "novice01")
		HintMessagesObj2->Play("novice01");
	if (message.entry == LessonMessage::WithSound)
		Effects::Sound("BoardMove");
	GuideInfoText->SetKey(std::string("IDS_COMMON_GUIDE_") + message.words);
	Type(GuideInfoText->Get<Text>());
}

void LessonBubble::HideMessages()
{
	const auto hide = [this] {
		if (HintMessagesObj->IsActive())
			HintMessagesObj2->Play("novice02");
		ShowCompanion(true);
	};
	After(TimeToRead(), hide, "hide");
}

float LessonBubble::TimeToRead() const
{
	return std::max(readUntil - Time::Now(), 0.0f);
}

// It stands on the canvas but belongs to the board, which moves when the window changes its shape.
void LessonBubble::Update()
{
	// The larger the board, the further down.
	const MainGamePlay* board = MainGamePlay::current;
	const float lower =
	    board && board->level ? static_cast<float>(std::max(board->level->Columns, board->level->Rows)) / 10 : 0;
	const Box view = Camera::View();
	HintMessagesObj->position.y = object->ToLocal({0, Mix(view.from.y, view.to.y, height) - lower, 0}).y;
}
