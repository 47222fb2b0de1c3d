#pragma once

// The score, and the bar that fills towards its three stars. The first one is won with the level, whatever its score.

#include "engine/core/Component.h"

#include <array>
#include <vector>

class Image;
class Text;

class LevelTitleScore : public Component
{
public:
	static inline Ref<LevelTitleScore> current;

	// What each star asks for, and where the stars sit on the bar.
	std::array<int, 3> stars{};
	std::array<float, 3> progress = {0.2f, 0.5f, 0.88f};
	float ProgressOf(int score) const;
	// place: where the score was made. Lights at most one star, even if the score has passed two at once.
	void UpdateProgressBar(int score, Vec3 place);
	// Points that only the number shows: the bar and its stars stay as they are.
	void AddScoreEnd(int points); // offered
	int CurStarNum = 0;

	Ref<Text> ScoreNumber;
	Ref<Image> progess;
	std::vector<Ref<Object>> Stars; // lit ones, hidden until then
	float duration = 0.5f;          // of one movement of the bar

	void Awake() override;
	void OnEnable() override;
	void Update() override;

private:
	void LightStar(Vec3 from);
	int displayScore = 0;
};
