#pragma once

// Draws candidates for one open level. Each is the best of many quick sketches on one site, passes the check of levels,
// and is unlike the boards of the gallery. Nothing is played here.

#include "layout/Composer.h"
#include "layout/Gallery.h"

#include <optional>

struct Draft
{
	WrittenLevel written;
	float looks = 0; // lower is better
};

enum class Manner
{

	Mirrored, // as far as the counts allow
	Askew     // slanted, turned or lying on its side, and plainly so
};

class Drafter
{
public:
	Drafter(const WrittenLevel& open, const Gallery& gallery, std::uint64_t seed, Manner manner = Manner::Mirrored);

	// ease: -2 to 3; above 0 it leans to boards with more room to play, below to cramped ones.
	std::optional<Draft> Next(float ease);
	// Why the last sketch that was given up would not do.
	const std::string& Trouble() const { return trouble; }

private:
	void WeighSites();
	std::size_t ChooseSite(float ease);
	// The symmetries of one sketch.
	struct Order
	{
		const Symmetry* figures;
		const Symmetry* inlays;
		float cost;
	};
	// The likelier ones several times.
	std::vector<Order> OrdersOf(const Site& site) const;
	std::optional<Drawing> Sketch(const Site& site, const Style& style, float limit);

	Brief brief;
	const Gallery& gallery;
	Chance chance;
	Taste taste;
	bool askew;
	std::vector<Site> sites;
	std::vector<float> wear; // of each site: it has been tried, or has failed
	std::string trouble;
};
