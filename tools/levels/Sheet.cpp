/*
 * Draws levels with the game's own board scene and joins the pictures into one PNG. SaveSheet
 * chooses the grid and gives each row of it to a job, which calls Draw for its levels and returns
 * their raw pixels as one string. The receiving function copies these strings into the sheet by
 * row, so the order in which jobs finish does not matter. Both sides have to agree on width,
 * height and pixel layout, since the string carries no sizes.
 */
#include "Sheet.h"

#include "board/MainGamePlay.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Text.h"
#include "level/Level.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "Workers.h"

#include <algorithm>
#include <cstring>

namespace {

constexpr int SheetWidth = 2000;
constexpr int WidestBoard = 500;
constexpr float Margin = 0.3f; // in cells
constexpr float CaptionRoom = 0.9f;
constexpr float CaptionScale = 0.015f;

int HeightFor(int width)
{
	return width * 11 / 10;
}

std::string Caption(const LevelDesign& level)
{
	std::string caption = std::to_string(level.LevelNumber);
	for (const LevelDesign::Goal& goal : level.Goals)
		caption += " " + goal.name;
	return level.BananaCount > 0 ? caption + " fruit" : caption;
}

// Shrinks unlocked plain pieces whose map code is above -3. Codes from -3 down, locked pieces and
// pieces with a power keep their size, so what the level fixes stands out.
void ShrinkChancePieces(const LevelDesign& written, const Level& played)
{
	constexpr int FirstFixedColour = -3;
	for (int column = 0; column < played.Columns; column++)
		for (int row = 0; row < played.Rows; row++) {
			const CandyController* piece = played.GetJewel(column, row, true);
			if (piece && piece->kind == PieceKind::Plain && piece->PowerUp == PlainPiece &&
			    written.Map(column, row) > FirstFixedColour && !piece->IsLocked())
				piece->object->scale = {0.25f, 0.25f};
		}
}

Picture Draw(const LevelDesign& level, int width, bool bare)
{
	Effects::Shown = true;
	Screen::SetSize(width, HeightFor(width));
	World world;
	// Seeded before the scene is made and the game starts, so each level is dealt from the same
	// start and its picture does not depend on which job draws it.
	Random::Seed(1);
	Template("Scenes/Board").Make();
	if (Object* landscape = Object::Find("Background"))
		landscape->SetActive(false);
	MainGamePlay& board = *MainGamePlay::current;
	board.StartGame(level, {.level = level.LevelNumber});
	world.Frame();
	if (bare)
		ShrinkChancePieces(level, *board.level);

	// Boards of fewer than nine cells are framed as if they had nine, so small ones are drawn to
	// the same scale.
	const float side = static_cast<float>(std::max(level.GetGridLength(), 9));
	// Cells count from 0, so nine columns have their middle at 4.
	const Vec2 middle = Vec2{static_cast<float>(level.Columns - 1), static_cast<float>(level.Rows - 1)} * 0.5f;
	Camera& camera = *board.GameCamera;
	camera.size = (side + 2 * Margin) * 0.5f / Camera::Aspect();
	// Raised by half the caption's room, which centres the board and its caption together.
	camera.object->position = {middle.x, middle.y + CaptionRoom / 2, -9};

	Object* caption = Object::Make("Caption");
	// For a side of 9 this is 4.5 + 0.45 + 0.15 = 5.1 cells above the middle, just beyond the top
	// row.
	caption->position = {middle.x, middle.y + (side + CaptionRoom) / 2 + Margin / 2, -5};
	caption->scale = {CaptionScale, CaptionScale};
	Text& text = *caption->Add<Text>();
	text.text = Caption(level);
	text.color = {0.05f, 0.1f, 0.3f, 1};
	text.wraps = false;
	return SceneView::Take();
}

} // namespace

bool SaveSheet(const std::vector<LevelDesign>& levels, const std::string& path, bool bare, const Workers& workers)
{
	const int count = static_cast<int>(levels.size());
	// 40 levels get 10 columns of 200 pixels, 20 get 6 of 333, and 12 get 4 of 500.
	const int columns = count > 30 ? 10 : count > 12 ? 6 : std::min(count, 4);
	const int width = std::min(SheetWidth / columns, WidestBoard), height = HeightFor(width);
	const std::size_t rowBytes = static_cast<std::size_t>(width) * sizeof(Picture::Pixel);
	// The number of rows is rounded up: 13 levels in 6 columns need (13 + 5) / 6 = 3. Places
	// without a level stay white.
	Picture sheet(columns * width, (count + columns - 1) / columns * height, {1, 1, 1, 1});

	// Each job draws one row of the sheet: it has to read all the art first.
	const auto draw = [&](int row) {
		std::string pixels;
		for (int i = row * columns; i < std::min((row + 1) * columns, count); i++) {
			const Picture picture = Draw(levels[static_cast<std::size_t>(i)], width, bare);
			// Copies a whole picture at once, which relies on its rows lying one after another in
			// memory.
			pixels.append(reinterpret_cast<const char*>(picture.Row(0)), rowBytes * height);
		}
		return pixels;
	};
	workers.Run((count + columns - 1) / columns, draw, [&](int row, std::optional<std::string> pixels) {
		for (int line = 0; pixels && line * rowBytes < pixels->size(); line++)
			std::memcpy(sheet.Row(row * height + line % height) + line / height * width,
			    pixels->data() + line * rowBytes, rowBytes);
	});
	return sheet.SavePng(path);
}
