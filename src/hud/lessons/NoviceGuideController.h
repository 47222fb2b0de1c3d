#pragma once

// Gives the lesson of an early level: the board goes dark but for what matters, a friend says what to do, a hand shows
// the move, and only that move is taken. A lesson never stands in the way: one whose move is no longer there ends by
// itself. It is made until its level is won (see Lessons.h), and on the map beside the first gift of a level.

#include "engine/core/Component.h"
#include "engine/core/Template.h"
#include "hud/lessons/Lessons.h"
#include "level/Match.h"

#include <string>
#include <vector>

class CandyController;
class ClipPlayer;
class Guidefinger;
class LocalizedText;

class NoviceGuideController : public Component
{
public:
	static inline NoviceGuideController* current = nullptr;

	// Over the board in play. False if its level has no lesson.
	static bool Begin(Object* canvas, Guidefinger* finger);

	// What the board asks.
	bool AllowsSwap(const CandyController& piece, const CandyController& other);
	// The player has done what the step was about.
	void ShowNextOk();
	// Goes on to what comes next; what the button of an explanation does.
	void Close_GuideMax();
	// Ends the lesson at once.
	void Close_Guide();

	// The one booster that may be chosen meanwhile.
	std::string AllowedBooster;
	Ref<Object> HintMessagesObj;
	Ref<ClipPlayer> HintMessagesObj2; // the bubble, with a way to come and one to go
	Ref<LocalizedText> GuideInfoText;
	Ref<Object> SkipMaxBtn;
	Ref<Object> MaskBg; // darkens the scenery, behind the board
	Ref<Object> Shade;  // holds what darkens each cell
	Template CellOverGround;
	Template elfPrefab; // marks a cell
	Ref<Object> HammerObj;
	float waitNextTime = 15; // the longest time that an explanation stays, once it can be sent away

	void Start() override;
	void Update() override;
	void OnDestroy() override;

private:
	struct Overlay
	{
		Cell cell;
		Ref<Object> object;
	};
	Routine Teach();
	Routine AskForMove(const LessonStep* step);
	Routine Explain(const LessonStep* step);
	void PointAtGoal();
	Routine PlayUntilTileStands();
	Routine ShowMain25();
	bool HasMove() const;
	void ShowHand(const Match& move, bool repeats);
	void GiveBoardBack();

	void MakeOverlays();
	void Light(const LessonStep& step);
	void ShowMessage(const LessonMessage& message);
	// Once there was time to read it, however quick the player's move was.
	void HideMessages();
	float TimeToRead() const;
	void HideHand();

	const Lesson* lesson = nullptr; // none on the map
	float messageHeight = 0.5f;
	float readUntil = 0;
	Ref<Guidefinger> finger;
	std::vector<Overlay> cellOvergrounds;
	std::vector<Overlay> elfs;
	// The move that is asked for.
	Ref<CandyController> targetJewel;
	Ref<CandyController> destinationJewel;
	enum class Wait
	{
		ForNothing,
		ForMove,
		ForReader, // who sends the explanation away when he has read it
		ForTile    // to stand upright; the player moves as he likes
	};
	Wait waits = Wait::ForNothing;
	float explained = 0; // for so many seconds
};
