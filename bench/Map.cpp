// What the map costs: to open it at a far level, and a frame while a finger throws it over all its pages.

#include "data/player/DataBase.h"
#include "engine/core/World.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"
#include "engine/ui/ScrollList.h"
#include "Worked.h"

#include <algorithm>
#include <cstdio>

int main()
{
	constexpr int width = 540;
	constexpr int height = 960;
	Screen::SetSize(width, height);
	World world;
	DataBase::Instance()->SaveOpendedLevel(1000);
	double start = WorkedSeconds();
	world.LoadScene("LevelMap");
	world.Frame();
	world.Frame();
	std::printf("map_open_ms %.2f\n", (WorkedSeconds() - start) * 1000);

	auto* list = Object::Find("Canvas/Map")->Get<ScrollList>();
	SceneView view;
	Painter painter(width, height);
	constexpr int frames = 1500;
	const float step = list->Range().y / frames;
	double all = 0;
	double worst = 0;
	for (int frame = 0; frame < frames; frame++) {
		start = WorkedSeconds();
		list->SetOffset({0, static_cast<float>(frame) * step});
		world.Frame();
		view.Draw(painter);
		painter.Finish();
		const double took = (WorkedSeconds() - start) * 1000;
		all += took;
		// The first pages bring their pictures along.
		if (frame > 60)
			worst = std::max(worst, took);
	}
	std::printf("map_frame_ms %.2f\nmap_worst_frame_ms %.2f\n", all / frames, worst);
}
