#pragma once

// The moves that are left. Moves that are won or bought are counted up one by one, once their sign has landed here.

#include "engine/core/Component.h"

class ClipPlayer;
class Text;

class LevelSteps : public Component
{
public:
	static inline Ref<LevelSteps> current;

	int MoveCount = 0; // as shown
	// Still counting up.
	bool IsAddMoving() const;
	// As long as it lives, so many moves are on their way.
	class Coming
	{
	public:
		explicit Coming(int moves) : moves(moves) { onTheWay += moves; }
		Coming(const Coming&) = delete;
		~Coming() { onTheWay -= moves; }

	private:
		int moves;
	};

	Ref<Text> MovesNumber;
	Ref<ClipPlayer> Jump;
	Color FewColor = {0.86f, 0.2f, 0.16f, 1};

	void Awake() override;
	void OnEnable() override;
	void Update() override;

private:
	void Count();
	void Show(int moves);
	static inline int onTheWay = 0;
	float waited = 0;
	Color usual;
};
