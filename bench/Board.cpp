// How fast the game plays by itself, where its time goes, and what a frame in the middle of a big cascade costs to
// draw.

#include "../tests/plays/HeadlessGame.h"
#include "catalogue/LevelFactory.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"
#include "pieces/CandyController.h"
#include "pieces/PlayPoolFactory.h"
#include "Worked.h"

#include <array>
#include <chrono>
#include <cstdio>
#include <functional>
#include <numeric>
#include <vector>

namespace {

constexpr std::array typicalLevels = {3, 5, 8, 12, 21, 34, 48, 60, 77, 90};

// Plays some levels; gives game seconds for each second of work.
double PlayByItself(const std::function<void(World&)>& prepare = {})
{
	double played = 0;
	double worked = 0;
	for (std::uint64_t seed = 1; seed <= 5; seed++) {
		for (const int number : typicalLevels) {
			HeadlessGame game(seed);
			game.board->testMode = true;
			game.Start(LevelFactory::GetLevel(number), {.level = number});
			if (prepare)
				prepare(game.world);
			const double start = WorkedSeconds();
			while (!game.host.isOver && Time::Now() < 1800)
				game.world.Frame();
			worked += WorkedSeconds() - start;
			played += Time::Now();
		}
	}
	return played / worked;
}

// The parts of a frame, in their order. A part ends where the next marker stands.
constexpr std::array parts = {"touch_and_waits", "refill_and_hints", "pieces_and_verdict", "motion", "routines"};
std::array<double, parts.size()> spent;
std::chrono::steady_clock::time_point lastMark;

void Mark(std::size_t ended)
{
	const auto now = std::chrono::steady_clock::now();
	spent[ended] += std::chrono::duration<double>(now - lastMark).count();
	lastMark = now;
}

// The markers: before and behind the board's step, and behind that of the pieces.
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

void ShareFrames()
{
	PlayByItself([](World& world) {
		Object* markers = Object::Make("markers");
		markers->Add<BeforeBoard>();
		markers->Add<BehindBoard>();
		markers->Add<BehindPieces>();
		world.At(World::Phase::Motion, [] { Mark(3); });
		world.At(World::Phase::Draw, [] { Mark(4); });
		lastMark = std::chrono::steady_clock::now();
	});
	const double all = std::accumulate(spent.begin(), spent.end(), 0.0);
	for (std::size_t i = 0; i < parts.size(); i++)
		std::printf("frame_share_%s %.2f\n", parts[i], spent[i] / all);
}

// Eight area bombs go off on a full board.
double DrawCascade()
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
	constexpr int frames = 45;
	double took = 0;
	for (int frame = 0; frame < frames; frame++) {
		game.world.Frame();
		const double start = WorkedSeconds();
		view.Draw(painter);
		painter.Finish();
		took += WorkedSeconds() - start;
	}
	return took * 1000 / frames;
}

} // namespace

int main()
{
	Log::PrintLess();
	std::printf("realtime_factor %.0f\n", PlayByItself());
	ShareFrames();
	// The first time reads the pictures.
	DrawCascade();
	std::printf("cascade_frame_ms %.2f\n", DrawCascade());
}
