/*
 * Dresses the board's background as it wakes, from LevelFactory::CurrentLevel, which must
 * therefore be set before the scene loads. The land gives the pictures, and
 * DataBase::GetBackgroundInfo the name of the landmark's place.
 */
#include "app/start/LoadBgController.h"

#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/tables/Lands.h"
#include "engine/motion/Clip.h"

static const auto description = Describe<LoadBgController>("LoadBgController")
                                    .Field("Places", &LoadBgController::Places)
                                    .Field("Landmark", &LoadBgController::Landmark);

// What a board of nine rows leaves free above the energy bar.
static constexpr float LandmarkHeight = 160;

void LoadBgController::Awake()
{
	const int level = LevelFactory::CurrentLevel;
	const Lands::Land& land = Lands::OfLevel(level);
	SetSprite(*object, land.backdrop);
	const auto place = Places.find(DataBase::GetBackgroundInfo(level));
	if (!Landmark || place == Places.end())
		return;
	// A std::map is sorted by key, so the name that sorts first gets the first landmark, and any
	// other the last.
	const Sprite& landmark = place == Places.begin() ? land.landmarks.front() : land.landmarks.back();
	SetSprite(*Landmark, landmark);
	// A picture 320 high gets 160 / 320 = 0.5, both ways, to keep its shape.
	const float scale = LandmarkHeight / landmark.Size().y;
	Landmark->scale = {scale, scale};
	Landmark->position = place->second;
}

void LoadBgController::LoadFromFile(const std::string& path)
{
	const std::unique_ptr<Picture> picture = Picture::Load(path);
	m_Tex = picture ? Sprite(std::move(*picture)) : Sprite();
}
