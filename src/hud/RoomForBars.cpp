#include "board/MainGamePlay.h"
#include "economy/ads/AdsFactory.h"
#include "economy/ads/Banner.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Layout.h"
#include "hud/Header.h"
#include "level/Level.h"

#include <algorithm>

// Where the two bars of the Header stand: above and below the board, and clear of a banner.

namespace {

// How far an ordinary board reaches from the middle of the screen, in cells, with its rim.
constexpr float UsualTop = 5.4f;
constexpr float UsualBottom = -4.2f;
constexpr float Rim = 0.3f;
constexpr float ExitArrow = 0.7f; // below the board, where fruit leaves
constexpr float DropperHeight = 0.6f;
constexpr float EdgeOfScreen = 12;
// On wider screens a banner would cover the boosters.
constexpr float BannerShape = 1.6f;

// Into the middle of a strip of the screen, smaller if there is not enough room.
void Fit(Object* view, float from, float to)
{
	auto* layout = view ? view->Get<Layout>() : nullptr;
	if (!layout)
		return;
	const float size = std::clamp((to - from) / layout->Size().y, 0.1f, 1.0f);
	layout->SetPlace({layout->Place().x, (from + to) / 2});
	view->scale = {size, size};
}

} // namespace

void Header::ShowBanner()
{
	if (1 / Camera::Aspect() >= BannerShape)
		AdsFactory::ShowBannerIfAllowed();
	else
		AdsFactory::HideBanners();
}

struct Header::Room
{
	float cell; // the width of one
	float topFrom, topTo;
	float downFrom, downTo;
};

Header::Room Header::RoomForBars() const
{
	const MainGamePlay& board = *MainGamePlay::current;
	const Camera& camera = *board.GameCamera;
	const Vec2 screen = object->GetInParents<Canvas>()->Units();
	const float cell = screen.y / (2 * camera.size);
	const float above = static_cast<float>(board.level->Rows) - 0.5f + Rim - camera.object->position.y;
	const float below = UsualBottom + lifted - (board.level->ArrowEffects.empty() ? 0 : ExitArrow);
	const float edge = screen.y / 2 - EdgeOfScreen;
	const float banner = AdsFactory::IsBannerVisible() ? BannerHeight : 0;
	return {.cell = cell,
	    .topFrom = std::max(UsualTop + lifted, above) * cell,
	    .topTo = edge,
	    .downFrom = -edge + banner,
	    .downTo = below * cell};
}

// A banner takes its room from the boosters. The board moves up, as far as the goals can spare it.
void Header::LiftBoard()
{
	lifted = 0;
	if (!AdsFactory::IsBannerVisible())
		return;
	const Room room = RoomForBars();
	const MainGamePlay& board = *MainGamePlay::current;
	const float lacks = (DownView->Get<Layout>()->Size().y - (room.downTo - room.downFrom)) / room.cell;
	const float spare = (room.topTo - room.topFrom - TopView->Get<Layout>()->Size().y) / room.cell -
	    (board.level->DropperLocations.empty() ? 0 : DropperHeight);
	lifted = std::max(0.0f, std::min(lacks, spare));
	board.GameCamera->object->position.y -= lifted;
}

// Both bars keep clear of the board, whatever the shape of the screen and of the level.
void Header::Arrange()
{
	const Room room = RoomForBars();
	Fit(TopView, room.topFrom, room.topTo);
	Fit(DownView, room.downFrom, room.downTo);
}
