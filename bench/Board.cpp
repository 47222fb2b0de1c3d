// How fast the game plays by itself, where its time goes, and what a frame in the middle of a big cascade costs to
// draw.

#include "../tests/plays/HeadlessGame.h"
#include "catalogue/LevelFactory.h"
#include "engine/Describe.h"
#include "engine/Painter.h"
#include "engine/Picture.h"
#include "engine/SceneView.h"
#include "engine/Screen.h"
#include "pieces/CandyController.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdio>
#include <vector>

namespace {

using Clock = std::chrono::steady_clock;

double Since(Clock::time_point start)
{
	return std::chrono::duration<double>(Clock::now() - start).count();
}

// The parts of a frame, in their order. A part ends where the next marker stands.
constexpr std::array parts = {"touch_and_waits", "refill_and_hints", "pieces_and_verdict", "motion", "routines"};
std::array<double, parts.size()> spent;
Clock::time_point lastMark;

void Mark(std::size_t ended)
{
	const Clock::time_point now = Clock::now();
	spent[ended] += std::chrono::duration<double>(now - lastMark).count();
	lastMark = now;
}

// Stand before and behind the board's step, and behind the pieces'.
struct BeforeBoard : Component
{
	void Update() override { Mark(0); }
};
struct BehindBoard : Component
{
	void Update() override { Mark(1); }
};
struct BehindPieces : Component
{
	void Update() override { Mark(2); }
};
const auto beforeBoard = Describe<BeforeBoard>("BeforeBoard").Rank(-11);
const auto behindBoard = Describe<BehindBoard>("BehindBoard").Rank(-9);
const auto behindPieces = Describe<BehindPieces>("BehindPieces").Rank(11);

constexpr std::array typicalLevels = {3, 5, 8, 12, 21, 34, 48, 60, 77, 90};

void PlayByItself()
{
	double played = 0;
	double took = 0;
	for (std::uint64_t seed = 1; seed <= 5; seed++) {
		for (const int number : typicalLevels) {
			HeadlessGame game(seed);
			game.board->testMode = true;
			game.Start(LevelFactory::GetLevel(number), {.level = number});
			Object* markers = Object::Make("markers");
			markers->Add<BeforeBoard>();
			markers->Add<BehindBoard>();
			markers->Add<BehindPieces>();
			game.world.At(World::Phase::Motion, [] { Mark(3); });
			game.world.At(World::Phase::Draw, [] { Mark(4); });
			const Clock::time_point start = lastMark = Clock::now();
			while (!game.host.isOver && Time::Now() < 1800)
				game.world.Frame();
			took += Since(start);
			played += Time::Now();
		}
	}
	std::printf("realtime_factor %.0f\n", played / took);
	double all = 0;
	for (const double seconds : spent)
		all += seconds;
	for (std::size_t i = 0; i < parts.size(); i++)
		std::printf("frame_share_%s %.2f\n", parts[i], spent[i] / all);
}

// Eight area bombs go off on a full board.
void DrawCascade()
{
	constexpr int width = 540;
	constexpr int height = 960;
	Screen::SetSize(width, height);
	HeadlessGame game(1, true);
	game.Start(LevelFactory::GetLevel(27), {.level = 27});
	game.UntilRest();
	for (CandyController* piece : game.board->level->GetRandomNonePowerUpJewelList(8))
		if (piece)
			piece->SetPowerUp(AreaBomb, false);
	game.UntilRest();
	PlayPoolFactory::current->ForEach([](CandyController& piece) {
		if (piece.PowerUp == AreaBomb)
			piece.OnHit({});
	});
	SceneView view;
	Painter painter(width, height);
	constexpr int frames = 120;
	double took = 0;
	for (int frame = 0; frame < frames; frame++) {
		game.world.Frame();
		const Clock::time_point start = Clock::now();
		view.Draw(painter);
		painter.Finish();
		took += Since(start);
	}
	std::printf("cascade_frame_ms %.2f\n", took * 1000 / frames);
}

} // namespace

int main()
{
	PlayByItself();
	DrawCascade();
}
