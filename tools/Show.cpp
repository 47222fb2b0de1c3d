// Draws a template to a picture file, after some frames of its life. `tools/show` builds and calls this.

#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Image.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Painter.h"
#include "engine/SceneView.h"
#include "engine/Screen.h"
#include "engine/Template.h"
#include "engine/Text.h"
#include "engine/World.h"

#include <algorithm>
#include <cstdio>
#include <sstream>

namespace {

bool IsInterface(const Object& object)
{
	return object.GetInChildren<Layout>(true) || object.GetInChildren<Image>(true) || object.GetInChildren<Text>(true);
}

// As large as what it shows, and never less than three cells of the board.
void LookAt(const Object& object, Camera& camera)
{
	Vec2 from{-1.5f, -1.5f}, to{1.5f, 1.5f};
	object.ForEach<Graphic>([&](Graphic* graphic) {
		const Box box = graphic->GetBox();
		for (const Vec2 corner : {box.from, box.to, Vec2{box.from.x, box.to.y}, Vec2{box.to.x, box.from.y}}) {
			const Vec3 at = graphic->object->ToWorld(corner);
			from = {std::min(from.x, at.x), std::min(from.y, at.y)};
			to = {std::max(to.x, at.x), std::max(to.y, at.y)};
		}
	});
	camera.object->position = Vec3((from + to) * 0.5f);
	camera.size = (to.y - from.y) * 0.5f;
	camera.width = to.x - from.x;
}

} // namespace

int main(int argc, char** argv)
{
	if (argc < 3) {
		std::fprintf(stderr, "usage: show <template> <out.png> [<width> <height>] [<frame>[,<frame>...]]\n");
		return 2;
	}
	const std::string path = argv[1];
	const int width = argc > 4 ? std::atoi(argv[3]) : 540;
	const int height = argc > 4 ? std::atoi(argv[4]) : 960;
	std::vector<int> moments;
	std::istringstream wanted(argc == 4 ? argv[3] : argc > 5 ? argv[5] : "60");
	for (std::string number; std::getline(wanted, number, ',');)
		moments.push_back(std::atoi(number.c_str()));

	World world;
	Screen::SetSize(width, height);
	Object* shown = nullptr;
	if (path.starts_with("Scenes/")) {
		world.LoadScene(path.substr(path.find('/') + 1));
	} else {
		auto* camera = Object::Make("MainCamera")->Add<Camera>();
		camera->background = {0.36f, 0.6f, 0.8f, 1};
		Object* canvas = Object::Make("Canvas");
		canvas->Add<Canvas>();
		Object::Make("CanvasH")->Add<Canvas>()->order = 100;
		shown = Template(path).Make();
		if (shown && IsInterface(*shown))
			shown->SetParent(canvas);
		else if (shown)
			LookAt(*shown, *camera);
		if (shown)
			shown->SetActive(true);
	}

	// Several moments stand side by side.
	Picture sheet(width * static_cast<int>(moments.size()), height);
	int frame = 0;
	for (std::size_t i = 0; i < moments.size(); i++) {
		for (; frame < moments[i]; frame++)
			world.Frame();
		const Picture picture = SceneView::Take(width, height);
		for (int y = 0; y < height; y++)
			std::copy_n(picture.Row(y), width, sheet.Row(y) + i * static_cast<std::size_t>(width));
	}
	if (!sheet.SavePng(argv[2])) {
		std::fprintf(stderr, "%s cannot be written\n", argv[2]);
		return 1;
	}
	return Log::ErrorCount() > 0;
}
