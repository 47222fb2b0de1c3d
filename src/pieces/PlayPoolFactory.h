#pragma once

// All pieces of the play scene: it makes them, keeps the hidden ones for their next life, knows which piece stands in
// which cell, steps them, and says whether all of them have landed. No piece is ever destroyed before the scene is.
//
// A piece belongs to a cell by its column and row, wherever it is drawn. Two pieces can share a cell for a moment, when
// one takes the place of the other: the one that comes first in the registry is found.

#include "engine/core/Component.h"
#include "engine/core/Template.h"
#include "level/Grid.h"
#include "pieces/CandyController.h"

#include <array>
#include <span>
#include <string_view>
#include <vector>

class Level;

class PlayPoolFactory : public Component
{
public:
	static inline Ref<PlayPoolFactory> current;

	// Of each kind, in the order of PieceKind: one template; or one for each colour, in the order of Colors::Pool; or
	// one for each type of gift box.
	std::array<std::vector<Template>, 12> Templates;

	// ---- Finding ----
	// The piece whose cell it is, wherever it is drawn: Level::GetJewel.
	// force: also a piece under a reinforcement. Covers never hide it from IsCellEmpty, which asks IsTaken.
	CandyController* GetJewelAtCoordination(int column, int row, bool force = false) const;
	bool IsTaken(int column, int row) const;
	// The piece that is seen there, though it may belong to the cell below: a plain one that falls is found in the cell
	// it is leaving, other kinds only at rest.
	CandyController* GetJewelAtLocation(int x, int y) const;
	// Calls visit(CandyController&) for each piece on the board, in the order of the registry. It may make new ones.
	template <class Visit>
	void ForEach(Visit&& visit) const
	{
		for (const auto& list : lists)
			for (std::size_t i = 0; i < list.size(); i++)
				if (list[i]->IsActive)
					visit(*list[i]);
	}

	// ---- Rest ----
	// Null if all pieces rest and no other one will come.
	const char* WhyNotLanded() const;
	bool AllJewelsLanded() const { return !WhyNotLanded(); }
	int GetActiveFruitCount() const;
	int Locks() const { return locks; }

	// ---- New pieces ----
	// A hidden one, made if there is none: place it, set it up, then show it. The colour is for those that have one,
	// the hit points for lily pads and gift boxes. A type that does not exist gives a box of any type.
	CandyController* Take(PieceKind kind, std::string_view color = {}, int hits = 0, int type = 0);

	// ---- Colours by chance ----
	// At the start of a level: the colours that it needs come first, so that an easier retry loses one that it does not
	// need.
	void UpdateColor(const Level& level);
	// Takes out the last colour that nothing collects. False if there is none.
	bool LeaveOutColor(const Level& level);
	std::span<const std::string_view> ColorsInPlay(int jewelTypes) const;
	// One of the level's first `jewelTypes` colours that is not in `ignore`; empty if none is left.
	std::string_view GetRandomColor(std::span<const std::string_view> ignore, int jewelTypes) const;

	void Awake() override;
	// Steps all pieces, after the board's own step.
	void Update() override;

	// Forgets where the pieces stand and makes room for a board of this size.
	void Begin(const Level& level);

private:
	friend class CandyController;
	void Enter(CandyController& piece); // its cell knows it
	void Leave(CandyController& piece);
	// A hidden one, made if there is none.
	CandyController& Idle(PieceKind kind, int type);

	// Plain pieces, random ones, colour bombs and lasers share the first.
	std::array<std::vector<CandyController*>, 9> lists;
	Grid<std::vector<CandyController*>> cells; // in the order of the registry
	std::vector<std::string_view> colorsDrop;
	int locks = 0;
	int made = 0;
};
