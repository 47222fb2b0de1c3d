/*
 * Chooses the picture behind the board once, on waking, from the land of the current level and its
 * background entry. CurrentLevel must therefore be set before this object wakes. LoadFromFile is
 * separate and fills only m_Tex.
 */
#include "hud/LoadBgController.h"

#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/tables/Lands.h"
#include "engine/draw/SpriteGraphic.h"

static const auto loadBgControllerDescription = Describe<LoadBgController>("LoadBgController");

void LoadBgController::Awake()
{
	const int level = LevelFactory::CurrentLevel;
	const bool isEvening = DataBase::GetBackgroundInfo(level) == "bg1-512";
	SetSprite(*object, Sprite("backgrounds/" + Lands::OfLevel(level).name + (isEvening ? "-evening" : "")));
}

void LoadBgController::LoadFromFile(const std::string& path)
{
	const std::unique_ptr<Picture> picture = Picture::Load(path);
	m_Tex = picture ? Sprite(std::move(*picture)) : Sprite();
}
