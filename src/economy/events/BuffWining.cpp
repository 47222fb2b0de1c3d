#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "economy/events/BuffWiningManager.h"
#include "economy/events/MapRequests.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"

#include <algorithm>
#include <array>

namespace {

// The winning streak as the player sees it: its button on the map, its medal, and the window that explains it.
class BuffWining : public Component
{
public:
	Ref<Text> OpenTimeTxt;

	void Awake() override;

private:
	void Tick();
};

// Bronze, silver or gold while a streak runs. A golden one may count the wins from the third on.
class BuffWiningIcon : public Component
{
public:
	Ref<Object> BuffWiningObj;
	Ref<Image> BuffIcon;
	std::array<Sprite, BuffWiningManager::FullStreak> Res;
	Ref<Text> LevelTxt;
	// At a level's end: only if that level has raised the streak.
	bool OnlyWhenRaised = false;

	void Start() override;
};

class BuffWiningPopup : public Component
{
public:
	// Marks the streak that the player has.
	std::array<Ref<Object>, BuffWiningManager::FullStreak> CurLevel;

	void ClickBtn();

	void Awake() override;
};

const auto buffWiningDescription = Describe<BuffWining>("BuffWining").Field("OpenTimeTxt", &BuffWining::OpenTimeTxt);
const auto buffWiningIconDescription = Describe<BuffWiningIcon>("BuffWiningIcon")
                                           .Field("BuffWiningObj", &BuffWiningIcon::BuffWiningObj)
                                           .Field("BuffIcon", &BuffWiningIcon::BuffIcon)
                                           .Field("Res", &BuffWiningIcon::Res)
                                           .Field("LevelTxt", &BuffWiningIcon::LevelTxt)
                                           .Field("OnlyWhenRaised", &BuffWiningIcon::OnlyWhenRaised)
                                           .MayLack("LevelTxt");
const auto buffWiningPopupDescription = Describe<BuffWiningPopup>("BuffWiningPopup")
                                            .Field("CurLevel", &BuffWiningPopup::CurLevel)
                                            .Operation("ClickBtn", &BuffWiningPopup::ClickBtn);

} // namespace

using BuffWiningManager::FullStreak;

// 0 without a streak, else the number of its boosters.
static std::size_t Rank()
{
	return static_cast<std::size_t>(std::clamp(DataBase::Instance()->BuffWining, 0, FullStreak));
}

void BuffWining::Awake()
{
	Tick();
	Every(1, 1, [this] { Tick(); });
}

void BuffWining::Tick()
{
	const DataBase& data = *DataBase::Instance();
	const int level = data.openedLevel;
	OpenTimeTxt->text = DataBase::ChangeTimeToString(BuffWiningManager::GetTimeLeft(level), false);
	object->SetActive(BuffWiningManager::IsOpen(level) && (data.HasNewLevels() || data.BuffWining > 0));
}

void BuffWiningIcon::Start()
{
	const DataBase& data = *DataBase::Instance();
	const bool shown =
	    Rank() > 0 && (OnlyWhenRaised ? data.BuffWiningAdd : BuffWiningManager::IsOpen(data.openedLevel));
	BuffWiningObj->SetActive(shown);
	if (!shown)
		return;
	BuffIcon->sprite = Res[Rank() - 1];
	if (LevelTxt)
		LevelTxt->text = data.BuffWining >= FullStreak ? "x" + std::to_string(data.BuffWining - FullStreak + 1) : "";
}

void BuffWiningPopup::Awake()
{
	for (std::size_t i = 0; i < CurLevel.size(); i++)
		CurLevel[i]->SetActive(i + 1 == Rank());
}

void BuffWiningPopup::ClickBtn()
{
	NewestLevelWanted.Announce();
	Get<WindowController>()->Close();
}
