#pragma once

// What the clips of a won level's window call on their way.

#include "engine/core/Component.h"

#include <array>

class ClipPlayer;

// On each of its stars.
class StarShowAnimator : public Component
{
public:
	int Index = 0; // each star sounds higher than the one before
	Ref<ClipPlayer> CurAni;

	void playVoide();
	void PlayNextAni(const std::string& state);
	void Shake();
};

// On its prize, a heap of coins that grows.
class LevelEndWindowAni : public Component
{
public:
	std::array<Ref<Object>, 3> GoldPic;

	void PlayStarAniEnd();
	void PlayStarGoldGetMusic();

private:
	std::size_t showNum = 0;
};
