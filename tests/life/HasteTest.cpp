// Somebody in haste taps every 0.3 seconds on whatever leads on, and still sees everything whole that comes only once.

#include "app/windows/WindowController.h"
#include "data/text/LocalizedText.h"
#include "economy/rewards/AwardRow.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "engine/ui/Input.h"
#include "hud/lessons/Lessons.h"
#include "level/Level.h"
#include "Phone.h"

namespace {

class Haste : public testing::Test, protected Phone
{
protected:
	void PlayUpTo(int level)
	{
		constexpr int betweenTaps = 18;
		for (int frame = 0; Data().openedLevel < level; frame++) {
			ASSERT_LT(frame, 60 * 60 * level) << "stuck at level " << Data().openedLevel;
			if (frame % betweenTaps == 0)
				GoOn();
			world.Frame();
			Watch();
		}
	}

	// For how many frames it was whole, by its name and the level at which it came.
	std::map<std::string, int> seen;

private:
	void GoOn()
	{
		board = MainGamePlay::current;
		const bool plays = board && board->HasBegun() && !WindowController::Topmost() && !DataBase::WaitLoading();
		if (plays && board->GameMode == GameModes::Hint && !Shows("Message/Skip"))
			return SwapAsTaught();
		if (plays && board->GameMode == GameModes::Play && !board->WhyNotAtRest()) {
			board->Score = 99999;
			return board->LevelWin();
		}
		if (Shows("PaidBtn")) // the free turn of the wheel is over
			return Input::Back();
		for (const char* way : {"PrivacyPolicy(Clone)/AgreeBtn", "Gift(Clone)/CollectBtn", "ClaimBtn", "TakeBtn",
		         "FreeBtn", "SeasonPopup(Clone)/CloseBtn", "Message/Skip", "Won/NextBtn", "StartBtn", "QuickEnd",
		         "Bottom/PlayBtn", "Start/PlayBtn"})
			if (const Object* button = Object::Find(way)) {
				finger = Input::ToPixel(button->WorldPosition().Flat());
				break;
			}
		// If nothing leads on yet, once more where the last thing was.
		Input::Press(finger);
		Input::Release(finger);
	}
	void SwapAsTaught() const
	{
		const std::vector<LessonStep>& steps = Lesson::Of(board->level->LevelNumber)->steps;
		const std::vector<Cell>& cells = steps.at(std::min(std::size_t(board->UseStepNum), steps.size() - 1)).cells;
		const auto pixel = [](Cell cell) { return Input::ToPixel({float(cell.Column), float(cell.Row)}); };
		Input::Press(pixel(cells[0]));
		Input::Move(pixel(cells[1]));
		Input::Release(pixel(cells[1]));
	}
	void Watch()
	{
		const std::string at = " at level " + std::to_string(Data().openedLevel);
		if (const WindowController* window = WindowController::Topmost()) {
			bool whole = window->object->scale == Vec2{1, 1} && window->Get<CanvasGroup>()->alpha == 1;
			window->object->ForEach<AwardRow>([&](const AwardRow* row) {
				for (const Object* cell : row->object->Children())
					whole &= cell->scale == Vec2{1, 1};
			});
			seen[window->object->Name() + at] += whole;
		} else if (const Object* words = Object::Find("Message/Box/Bubble/Words")) {
			const bool written = words->Get<Text>()->text.ends_with("<color=#00000000></color>");
			seen[words->Get<LocalizedText>()->KeyString + at] += written;
		}
	}

	Vec2 finger;
};

TEST_F(Haste, SeesEveryGiftAndLessonForASecond)
{
	device->calendar.Set(DateTime::Of(2026, 3, 2, 9));
	Start();
	PlayUpTo(36);
	// They come again and again, but for the advertisement's cover, and a question that may be answered at once.
	std::erase_if(seen, [](const auto& thing) {
		return thing.first.starts_with("LevelStartWin") || thing.first.starts_with("LevelEndWindow") ||
		    thing.first.starts_with("Cover") || thing.first.starts_with("PrivacyPolicy");
	});
	EXPECT_GT(seen.size(), 20u);
	for (const auto& [thing, frames] : seen)
		EXPECT_GE(frames, 60) << thing;
}

} // namespace
