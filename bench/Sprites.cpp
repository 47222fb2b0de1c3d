// Prints what 2,000 turned and tinted sprites cost, compared with the same calls made on SDL directly, and a full
// board.

#include "engine/core/Assets.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Layout.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Text.h"
#include "Worked.h"

#include <algorithm>
#include <cstdio>
#include <SDL_image.h>

namespace {

constexpr int Width = 540, Height = 960, Count = 2000, Frames = 25;
constexpr const char* Colors[] = {"blue", "red", "green", "pink", "yellow", "white"};

// The centre in pixels from the top left with y downwards, the side length in pixels and the turn
// in degrees clockwise, as SDL takes them.
struct Place
{
	float x, y, size, turn;
	Color tint;
};

// All sprites move, turn and change their colour in every frame.
Place PlaceOf(int i, int frame)
{
	// Waves run from 0 to 1, so sizes lie between 40 and 70 and the red and green tints between
	// 0.5 and 1. Only the index and the frame count, which gives both contestants the same places.
	auto wave = [](int n) { return 0.5f + 0.5f * std::sin(static_cast<float>(n) * 0.7f); };
	return {wave(i * 7 + frame) * Width, wave(i * 13 + frame) * Height, 40 + 30 * wave(i), i * 11.f + frame * 3.f,
	    {0.5f + wave(i) / 2, 0.5f + wave(i + 2) / 2, 1, 1}};
}

// The median time of one frame, in milliseconds.
template <class Draw>
double Measure(Draw&& draw)
{
	std::vector<double> times;
	for (int frame = 0; frame < Frames; frame++) {
		const double start = WorkedSeconds();
		draw(frame);
		times.push_back((WorkedSeconds() - start) * 1000);
	}
	// Of 25 times, index 12 is the middle one once nth_element has put it in place. A slow first
	// frame that loads pictures therefore hardly moves the result.
	std::nth_element(times.begin(), times.begin() + Frames / 2, times.end());
	return times[Frames / 2];
}

double ThroughTheScene()
{
	World world;
	Screen::SetSize(Width, Height);
	auto* camera = Object::Make("camera")->Add<Camera>();
	// Half the height as camera size, with the camera at the middle of the screen, makes one world
	// unit one pixel.
	camera->size = Height / 2.f;
	camera->object->position = {Width / 2.f, Height / 2.f};
	std::vector<SpriteRenderer*> sprites;
	for (int i = 0; i < Count; i++) {
		sprites.push_back(Object::Make("sprite")->Add<SpriteRenderer>());
		sprites.back()->sprite = Sprite(std::string("pieces/") + Colors[i % 6]);
		// With a size of one unit, the object's scale alone sets the side length in pixels.
		sprites.back()->size = {1, 1};
	}
	Painter painter(Width, Height);
	SceneView view;
	return Measure([&](int frame) {
		for (int i = 0; i < Count; i++) {
			const Place place = PlaceOf(i, frame);
			// World y points up and SDL's points down, so a place 100 pixels from the top becomes
			// y = 860. The turn changes its sign for the same reason.
			sprites[i]->object->position = {place.x, Height - place.y};
			sprites[i]->object->rotation = -place.turn;
			sprites[i]->object->scale = {place.size, place.size};
			sprites[i]->color = place.tint;
		}
		world.Frame();
		view.Draw(painter);
		painter.Finish();
	});
}

double StraightOnSdl(SDL_Renderer* renderer)
{
	std::vector<SDL_Texture*> textures;
	for (const char* color : Colors) {
		SDL_Surface* surface = IMG_Load(Assets::Path(std::string("art/pieces/") + color + ".png").c_str());
		textures.push_back(SDL_CreateTextureFromSurface(renderer, surface));
		SDL_SetTextureBlendMode(textures.back(), SDL_BLENDMODE_BLEND);
		SDL_FreeSurface(surface);
	}
	return Measure([&](int frame) {
		SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
		SDL_RenderClear(renderer);
		for (int i = 0; i < Count; i++) {
			const Place place = PlaceOf(i, frame);
			SDL_Texture* texture = textures[static_cast<std::size_t>(i % 6)];
			auto channel = [](float value) { return static_cast<Uint8>(value * 255); };
			// The tint is a state of the texture, which every sixth sprite shares, so it has to be
			// set before each copy.
			SDL_SetTextureColorMod(texture, channel(place.tint.r), channel(place.tint.g), channel(place.tint.b));
			// SDL wants the top left corner, hence the half size taken off. The null centre below
			// lets it turn around the middle of this rectangle.
			const SDL_FRect to{place.x - place.size / 2, place.y - place.size / 2, place.size, place.size};
			SDL_RenderCopyExF(renderer, texture, nullptr, &to, place.turn, nullptr, SDL_FLIP_NONE);
		}
		// SDL may queue draw calls until the frame is presented, so this belongs inside the
		// measured time.
		SDL_RenderPresent(renderer);
	});
}

// Every piece of a board falls, under a head with panels and numbers.
double FullBoard()
{
	World world;
	Screen::SetSize(Width, Height);
	// 8 units up and down make 16 in height and, at 540 x 960, 9 in width: just the nine columns
	// of the board.
	Object::Make("camera")->Add<Camera>()->size = 8;
	auto show = [](const std::string& name, Vec3 place) {
		Object* made = Object::Make(name);
		made->position = place;
		made->Add<SpriteRenderer>()->sprite = Sprite(name);
		return made;
	};
	show("backgrounds/lake", {0, 0, 5})->scale = {2, 2};
	std::vector<Object*> pieces;
	for (int i = 0; i < 81; i++) {
		// Columns and rows run from -4 to 4 around the middle: piece 80 stands at (4, 4). The row
		// needs the integer division.
		const Vec2 place{i % 9 - 4.f, i / 9 - 4.f};
		// A row has an odd number of cells, so odd and even indices alone give a chequered board.
		// Depth 1 puts the tiles between the background at 5 and the pieces at 0.
		show((i % 2) ? "board/lake-light" : "board/lake-dark", Vec3(place, 1));
		pieces.push_back(show(std::string("pieces/") + Colors[i * 7 % 6], Vec3(place)));
	}
	Object* canvas = Object::Make("Canvas");
	canvas->Add<Canvas>();
	for (int i = 0; i < 8; i++) {
		Object* panel = Object::Make("counter", canvas);
		// Two rows of four: x is -375, -125, 125 or 375, and y is 650 or 800.
		panel->position = {i % 4 * 250.f - 375, i / 4 * 150.f + 650};
		panel->Add<Layout>()->size = {230, 120};
		panel->Add<Image>()->sprite = Sprite("interface/panel");
		Object* number = Object::Make("number", panel);
		number->Add<Text>()->text = std::to_string(i * 123);
	}
	Painter painter(Width, Height);
	SceneView view;
	return Measure([&](int frame) {
		// Each piece moves a tenth of a unit a frame and starts again after ten: the bottom row
		// goes from -4 to -3.1.
		for (std::size_t i = 0; i < pieces.size(); i++)
			pieces[i]->position.y = static_cast<float>(i / 9) - 4 + static_cast<float>(frame % 10) / 10;
		world.Frame();
		view.Draw(painter);
		painter.Finish();
	});
}

} // namespace

int main()
{
	// SDL reads this hint when a texture is created, so it has to be set before any picture is
	// loaded.
	SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
	const double ours = ThroughTheScene();
	SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, Width, Height, 32, SDL_PIXELFORMAT_ARGB8888);
	const double theirs = StraightOnSdl(SDL_CreateSoftwareRenderer(surface));
	// Both are medians in milliseconds, so 6 against 4 prints 1.50, and less than 1 means that the
	// scene is the faster one.
	std::printf("sprites_vs_sdl %.2f\n", ours / theirs);
	std::printf("full_board_ms %.2f\n", FullBoard());
}
