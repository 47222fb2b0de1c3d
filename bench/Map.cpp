// What the map costs: to open it at a far level, and a frame while a finger throws it over all its pages.

#include "data/DataBase.h"
#include "engine/Painter.h"
#include "engine/SceneView.h"
#include "engine/Screen.h"
#include "engine/ScrollList.h"
#include "engine/World.h"

#include <algorithm>
#include <cstdio>
#include <ctime>

namespace {

// Milliseconds that this thread has worked: other programs do not count.
double Worked()
{
	timespec time;
	clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
	return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

} // namespace

int main()
{
	constexpr int width = 540;
	constexpr int height = 960;
	Screen::SetSize(width, height);
	World world;
	DataBase::Instance()->SaveOpendedLevel(1000);
	double start = Worked();
	world.LoadScene("LevelMap");
	world.Frame();
	world.Frame();
	std::printf("map_open_ms %.2f\n", Worked() - start);

	auto* list = Object::Find("Canvas/Map")->Get<ScrollList>();
	SceneView view;
	Painter painter(width, height);
	const float step = list->Range().y / 1500;
	double all = 0;
	double worst = 0;
	int frames = 0;
	for (float offset = 0; offset < list->Range().y; offset += step, frames++) {
		start = Worked();
		list->SetOffset({0, offset});
		world.Frame();
		view.Draw(painter);
		painter.Finish();
		const double took = Worked() - start;
		all += took;
		// The first pages bring their pictures along.
		if (frames > 60)
			worst = std::max(worst, took);
	}
	std::printf("map_frame_ms %.2f\nmap_worst_frame_ms %.2f\n", all / frames, worst);
}
