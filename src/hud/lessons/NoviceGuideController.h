#pragma once

// Gives the lesson of an early level: the board goes dark but for what matters, a friend says what to do, a hand shows
// the move, and only that move is taken. A lesson never stands in the way: one whose move is no longer there ends by
// itself. It is given until its level is won. Lessons.h has them all.

#include "board/PlayHost.h"
#include "engine/core/Component.h"

class CandyController;
class Guidefinger;
struct Lesson;
struct LessonStep;
struct Match;

class NoviceGuideController : public Component
{
public:
	static inline Ref<NoviceGuideController> current;

	// Over the board in play. False if its level has no lesson.
	static bool Begin(Object* canvas, Guidefinger* finger);

	// What the board asks.
	bool AllowsSwap(const CandyController& piece, const CandyController& other) const;
	// The player has done what the step was about.
	void ShowNextOk();
	// Sends an explanation away, as its button does.
	void Close_GuideMax();
	// Ends the lesson at once.
	void Close_Guide();

	// Offered: the one booster that may be chosen meanwhile.
	Booster AllowedBooster{};
	Ref<Object> SkipMaxBtn;
	Ref<Object> HammerObj;
	float waitNextTime = 15; // the longest time that an explanation stays, once it can be sent away

	void Start() override;

private:
	Routine Teach();
	Routine AskForMove(const LessonStep* step);
	Routine Explain(const LessonStep* step);
	void PointAtGoal();
	Routine PlayUntilTileStands();
	bool HasMove() const;
	void ShowHand(const Match& move);
	void HideHand();
	void GiveBoardBack();

	const Lesson* lesson = nullptr;
	Running teaching;
	Ref<Guidefinger> finger;
	// The move that is asked for.
	Ref<CandyController> targetJewel;
	Ref<CandyController> destinationJewel;
	// What the player is to do now.
	enum class Task
	{
		None,
		Move,
		Read,    // and send the explanation away
		TurnTile // play freely until a tile stands upright
	};
	Task task = Task::None;
};
