/*
 * Shows the score as a running number and as a bar with three stars. The two are driven apart:
 * Scored events of the board move the bar and may send off a star, while Update lets the number
 * run after the Score each frame. OnEnable takes what the stars ask for from the level and starts
 * again from zero. CurStarNum counts stars when they take off, not when they are lit.
 */
#include "hud/LevelTitleScore.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "hud/Flights.h"
#include "level/Level.h"
#include "pieces/Effects.h"

#include <algorithm>

namespace {

constexpr float StarFlight = 0.7f;

const auto levelTitleScoreDescription = Describe<LevelTitleScore>("LevelTitleScore")
                                            .Field("ScoreNumber", &LevelTitleScore::ScoreNumber)
                                            .Field("Bar", &LevelTitleScore::progess)
                                            .Field("Stars", &LevelTitleScore::Stars)
                                            .Field("Places", &LevelTitleScore::progress)
                                            .Field("Duration", &LevelTitleScore::duration)
                                            .Operation("AddScoreEnd", &LevelTitleScore::AddScoreEnd);

} // namespace

void LevelTitleScore::Awake()
{
	current = this;
	if (!MainGamePlay::current)
		return;
	// The board keeps this listener, so it holds a Ref and checks it at each event, in case this
	// object has gone.
	MainGamePlay::current->Listen([self = Ref<LevelTitleScore>(this)](const PlayEvent& event) {
		if (!self)
			return;
		const Vec3 here = self->object->WorldPosition();
		if (event.kind == PlayEvent::Scored)
			self->UpdateProgressBar(event.total, event.name.empty() ? here : event.place);
		else if (event.kind == PlayEvent::ModeChanged && MainGamePlay::current->IsWon && self->CurStarNum == 0)
			self->LightStar(here);
	});
}

void LevelTitleScore::OnEnable()
{
	const MainGamePlay* board = MainGamePlay::current;
	if (!board || !board->level)
		return;
	const Level& level = *board->level;
	// A level without a target takes half of the second star: 20000 there makes the first one
	// 10000.
	stars = {level.TargetScore > 0 ? level.TargetScore : level.Score2Star / 2, level.Score2Star, level.Score3Star};
	CurStarNum = 0;
	displayScore = 0;
	ScoreNumber->text = "0";
	progess->fill = 0;
}

// Straight from star to star. Two stars at one score leave no way between them, and without any star the bar is full.
float LevelTitleScore::ProgressOf(int score) const
{
	int from = 0;
	float start = 0;
	const auto between = [&](float way, float end) {
		return start + static_cast<float>(score - from) / way * (end - start);
	};
	// With stars at 1000, 2000 and 4000, a score of 1500 is halfway from 0.2 to 0.5, which gives
	// 0.35. Behind the last star the way is 500 long, so 4250 gives 0.94 and 4500 fills the bar.
	for (std::size_t i = 0; i < stars.size(); i++) {
		if (score < stars[i])
			return between(static_cast<float>(stars[i] - from), progress[i]);
		from = stars[i];
		start = progress[i];
	}
	// Behind the last one, half of what the first one asks for fills it.
	return stars[0] < 1 ? 1 : std::min(1.0f, between(static_cast<float>(stars[0]) * 0.5f, 1));
}

void LevelTitleScore::UpdateProgressBar(int score, Vec3 place)
{
	if (!IsShown())
		return;
	// An earlier movement may still be running and would pull at the same fill.
	Tween::StopAll(progess->object);
	Tween(progess).FillTo(ProgressOf(score), duration).Ease(Ease::OutQuad);
	const auto passed = std::count_if(stars.begin(), stars.end(), [score](int star) { return score >= star; });
	if (CurStarNum < passed)
		LightStar(place);
}

void LevelTitleScore::AddScoreEnd(int points)
{
	MainGamePlay::current->Score += points;
}

void LevelTitleScore::LightStar(Vec3 from)
{
	// Counted before the flight, so that the next score does not send the same star again.
	const auto star = static_cast<std::size_t>(CurStarNum++);
	if (star >= Stars.size())
		return;
	// The star may be gone when the flight lands, so it is checked then.
	const auto light = [mark = Stars[star], star] {
		if (!mark)
			return;
		mark->SetActive(true);
		Effects::Sound("StarFly" + std::to_string(star));
	};
	Flights::current->Fly({.picture = Sprite("interface/star"),
	    .from = from,
	    .to = Stars[star],
	    .seconds = StarFlight,
	    .arrived = light});
}

void LevelTitleScore::Update()
{
	const int score = MainGamePlay::current->Score;
	if (displayScore == score)
		return;
	// One point and a twentieth of the gap: from 0 towards 1000 it shows 51, then 99. The one
	// keeps small gaps moving, and the minimum stops it at the score, also when the score has
	// dropped.
	displayScore = std::min(score, displayScore + 1 + (score - displayScore) / 20);
	ScoreNumber->text = std::to_string(displayScore);
}
