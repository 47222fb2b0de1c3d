#include "economy/events/weekly/CandyCollectAward.h"

#include "data/player/EventProgress.h"
#include "engine/core/Describe.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

static const auto candyCollectAwardDescription = Describe<CandyCollectAward>("CandyCollectAward")
                                                     .Field("candyRed", &CandyCollectAward::candyRed)
                                                     .Field("butterfly", &CandyCollectAward::butterfly)
                                                     .Field("NumText", &CandyCollectAward::NumText)
                                                     .Field("ani", &CandyCollectAward::ani);

static constexpr float DoublesAfter = 1.5f;

Routine CandyCollectAward::SetNum(int amount, int event, int byJoy)
{
	candyRed->SetActive(event == EventProgress::RedCandyEvent);
	butterfly->SetActive(event == EventProgress::ButterflyEvent);
	PlayEffect(byJoy > 0);
	if (byJoy > 0) {
		NumText->text = "+" + std::to_string(amount - byJoy);
		co_await Seconds(DoublesAfter);
	}
	NumText->text = "+" + std::to_string(amount);
}

void CandyCollectAward::PlayEffect(bool doubled)
{
	ani->Play(doubled ? "CandyCollectAwardDouble" : "CandyCollectAward");
}

void CandyCollectAward::HideAni()
{
	ani->Play("CandyCollectAwardHide");
}
