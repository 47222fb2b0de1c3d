/*
 * Covers a rectangle of cells until enough of its goal is collected, then draws itself up and
 * uncovers them. Two counters start alike: TargetNum falls in UpdateNum, which takes a hold at 0;
 * ShowNum falls in UpdateShowNum, which shows it and starts PlayFull at 0. PlayFull releases the
 * hold at its end, so each piece needs both calls, UpdateNum first.
 */
#include "obstacles/collectors/SugarPaper.h"

#include "board/Ground.h"
#include "board/MainGamePlay.h"
#include "data/settings/BaseConfig.h"
#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "level/Level.h"
#include "pieces/Effects.h"

namespace {

constexpr float OpenTime = 1.5f;
constexpr float LastHitFlies = 2;
constexpr float DrawnUp = 0.05f; // of its height

const auto sugarPaperDescription = Describe<SugarPaper, Block>("SugarPaper")
                                       .Field("Width", &SugarPaper::CurtainWidth)
                                       .Field("Height", &SugarPaper::CurtainHeight)
                                       .Field("Goal", &SugarPaper::CurtainPic)
                                       .Field("Number", &SugarPaper::TargetText);

} // namespace

template <class Visit>
void SugarPaper::ForCells(Visit&& visit) const
{
	for (int c = column; c < column + CurtainWidth; c++)
		for (int r = row; r < row + CurtainHeight; r++)
			visit(c, r);
}

void SugarPaper::SetInfo(std::string_view target, int count, GunDirection /*direction*/)
{
	Level& level = *MainGamePlay::current->level;
	TargetName = target;
	// The count must be 1 or more: both counters are tested for exactly 0 after a decrement, and
	// from 0 they would go straight to -1.
	TargetNum = ShowNum = count;
	TargetText->text = std::to_string(count);
	if (Effects::Shown)
		CurtainPic->sprite = BaseConfig::Instance()->GetTargetRes(TargetName);
	ForCells([&](int c, int r) {
		level.SetCurtainLocation(true, c, r);
		level.SetBlockMapTopLocation(this, c, r);
	});
}

Object& SugarPaper::Sign() const
{
	return *CurtainPic->object;
}

void SugarPaper::UpdateNum()
{
	if (--TargetNum == 0)
		opening = MainGamePlay::current->holds.Take("a curtain", LastHitFlies + OpenTime);
}

void SugarPaper::UpdateShowNum()
{
	--ShowNum;
	TargetText->text = std::to_string(ShowNum);
	if (ShowNum == 0)
		Run(PlayFull());
}

Routine SugarPaper::PlayFull()
{
	Effects::Sound("CurtainOpen");
	CurtainPic->object->SetActive(false);
	if (Effects::Shown)
		LayGround(*MainGamePlay::current);
	// It is drawn up to its rod, which stays where it is.
	const float rod = static_cast<float>(CurtainHeight) - 0.5f;
	// Scaling pulls the top edge down towards the origin, and the move makes up for it: at height
	// 2 the rod is at 1.5, and 1.5 * 0.05 + 1.5 * 0.95 = 1.5. Equal times and easing keep the edge
	// still all the way.
	Effects::Move(object)
	    .Wait(0.3f)
	    .ScaleTo({1, DrawnUp}, OpenTime - 0.3f)
	    .Ease(Ease::InOutCubic)
	    .And()
	    .MoveBy({0, rod * (1 - DrawnUp)}, OpenTime - 0.3f)
	    .Ease(Ease::InOutCubic);
	co_await Seconds(OpenTime);
	// This comes before Uncover, so that Covers no longer counts this curtain among those that
	// remain.
	object->Destroy();
	ForCells([this](int c, int r) { Uncover(c, r); });
	// A second pass, so that no check runs before the whole rectangle has been dealt with.
	ForCells([](int c, int r) { MainGamePlay::current->CheckPenguin(c, r); });
	opening.Release();
}

bool SugarPaper::Covers(int c, int r) const
{
	return !object->IsDying() && c >= column && c < column + CurtainWidth && r >= row && r < row + CurtainHeight;
}

// Curtains can overlap: the last one to open uncovers the cell.
void SugarPaper::Uncover(int c, int r)
{
	Level& level = *MainGamePlay::current->level;
	SugarPaper* other = nullptr;
	object->Parent()->ForEach<SugarPaper>([&](SugarPaper* curtain) {
		if (curtain->Covers(c, r))
			other = curtain;
	});
	if (!other)
		level.SetCurtainLocation(false, c, r);
	// If the map names another curtain here, that one stays; otherwise the one found takes over,
	// or null if there is none.
	if (level.BlockMapTop.Has(c, r) && level.BlockMapTop(c, r) == this)
		level.SetBlockMapTopLocation(other, c, r);
}
