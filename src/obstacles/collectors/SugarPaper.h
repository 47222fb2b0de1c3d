#pragma once

// A curtain over a rectangle of cells. What lies below can be neither moved nor hit, until enough of what it asks for
// was collected elsewhere: then it opens.

#include "board/Holds.h"
#include "engine/draw/Text.h"
#include "level/Machines.h"

class SpriteRenderer;

class SugarPaper : public Collector
{
public:
	int CurtainWidth = 1;
	int CurtainHeight = 1;
	Ref<SpriteRenderer> CurtainPic; // what it asks for
	Ref<Text> TargetText;           // and how many

	void SetInfo(std::string_view target, int count, GunDirection direction) override;
	Object& Sign() const override;
	bool IsFull() const override { return TargetNum < 1; }
	void UpdateNum() override;
	void UpdateShowNum() override;
	bool Covers(int c, int r) const;

private:
	void React(const BlockHit& /*hit*/) override {}
	Routine PlayFull();
	void Uncover(int c, int r);
	template <class Visit>
	void ForCells(Visit&& visit) const;
	int TargetNum = 0; // still to be collected
	int ShowNum = 0;   // still to arrive
	Hold opening;
};
