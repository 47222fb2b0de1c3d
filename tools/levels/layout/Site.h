#pragma once

// A board before anything stands on it: its outline, and the ways by which pieces come in, travel and leave.

#include "layout/Brief.h"
#include "layout/Chance.h"

#include <string>

struct Site
{
	Area cells;
	Area entries, exits; // those that the level had already too
	struct Portal
	{
		Cell entrance, exit;
	};
	std::vector<Portal> portals;
	float cost = 0;
	std::string name;

	Area Entrances() const;
	Area PortalExits() const;
	// The cells that new pieces reach, passing only through `open` ones. roofs: cells with a rope above them.
	Area Fed(const Brief& brief, Area open, bool aslant, Area roofs = {}) const;
	// Those from which a fruit falls straight to an exit.
	Area Chutes() const;
	// Those whose pieces fall into a teleporter, and those that get theirs from one.
	Area BeforePortals() const;
	Area BehindPortals() const;
};

// Sites that suit the brief, each with an outline of its own; the best first. None if chance finds none.
std::vector<Site> FindSites(const Brief& brief, Chance& chance);
