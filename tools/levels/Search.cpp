#include "Search.h"

#include "play/Rating.h"

#include <cmath>
#include <deque>

namespace {

constexpr int Glance = 3, FewGames = 8, MoreGames = 24;
constexpr int MostRounds = 6;
constexpr int VerdictsInARound = 2;
constexpr float Patience = 4;     // times its moves, in a game that only weeds out
constexpr float Margin = 0.93f;   // from the limits of need: the next hundred games will differ
constexpr float OffAim = 4;       // in looks, for a need that is off by a factor of e
constexpr float OutOfBounds = 30; // and for each such factor beyond the limits
constexpr float Breach = 25;
constexpr float Hardest = -2, Easiest = 3; // what a Drafter leans to
// A mirror makes an ornament of almost anything. Without it, all but the cleanest drawings look like scatter.
constexpr float CleanAskew = 6;
constexpr int AskewProbes = 6;

struct Candidate
{
	explicit Candidate(Draft found)
	    : draft(std::move(found)),
	      rating(draft.written.level,
	          {.mostMoves = static_cast<int>(Patience * static_cast<float>(draft.written.level.MaxMoves))})
	{}
	Candidate(const Candidate&) = delete;

	Draft draft;
	Rating rating;
	std::optional<Verdict> verdict;

	float Need() const { return std::max(verdict ? verdict->need : rating.Need(), 0.05f); }
	float Deals() const { return verdict ? verdict->deals : rating.DealsIn100Moves(); }
	bool DealsTooOften() const { return Deals() > Margin * Verdict::MostDeals; }
};

class Search
{
public:
	Search(const WrittenLevel& open, const Aim& aim, const Gallery& gallery, std::uint64_t seed, const Effort& effort,
	    Manner manner)
	    : aim(aim), effort(effort), drafter(open, gallery, seed, manner), askew(manner == Manner::Askew)
	{}

	Finding Run()
	{
		Candidate* best = nullptr;
		const int rounds = askew ? 2 : MostRounds;
		for (int round = 0; round < rounds && !(best && IsFair(*best)); round++) {
			for (int i = 0, missing = 0;
			     i < effort.drafts && missing < 2 && !(askew && i == AskewProbes && candidates.empty()); i++)
				missing += !AddDraft();
			if (candidates.empty())
				return {.trouble = drafter.Trouble()};
			if (effort.games == 0)
				return {.board = Leader().draft.written,
				    .isFair = true,
				    .drafts = effort.drafts,
				    .looks = Leader().draft.looks};
			best = Decide(round + 1 == rounds);
			// A level that is too easy in every drawing is not worth a long search.
			if (best && round > 0 && best->Need() < aim.least && best->verdict->Breaches().empty())
				break;
		}
		return {
		    best->draft.written, *best->verdict, IsFair(*best), static_cast<int>(candidates.size()), best->draft.looks};
	}

private:
	bool AddDraft()
	{
		std::optional<Draft> draft = drafter.Next(ease);
		if (!draft)
			return false;
		if (askew && draft->looks > CleanAskew)
			return true;
		Candidate& candidate = candidates.emplace_back(std::move(*draft));
		if (effort.games == 0)
			return true;
		candidate.rating.Play(Glance);
		if (Score(candidate) < Score(Leader()) + OffAim)
			candidate.rating.Play(FewGames);
		Lean(candidate);
		return true;
	}

	// Far only while the drafts are out of bounds: leaning costs looks.
	void Lean(const Candidate& last)
	{
		const float tooHard = std::log(last.Need() / aim.need) + (last.DealsTooOften() ? 0.7f : 0);
		const float least = last.Need() < aim.least ? Hardest : std::max(Hardest, std::min(ease, -0.6f * aim.weight));
		const float most = last.Need() > aim.most || last.DealsTooOften() ? Easiest : std::max(ease, 1.0f);
		ease = std::clamp(ease + 0.6f * tooHard, least, most);
	}

	// Plays the leader until one leads that has been played in full. None if the leader has no hope.
	Candidate* Decide(bool must)
	{
		for (int verdicts = 0;;) {
			Candidate& leader = Leader();
			if (leader.verdict)
				return &leader;
			if (leader.rating.Games() < MoreGames)
				leader.rating.Play(leader.rating.Games() < FewGames ? FewGames : MoreGames);
			else if (!must && (leader.Need() > aim.most || leader.DealsTooOften() || verdicts++ == VerdictsInARound))
				return nullptr;
			else
				leader.verdict = Verdict::Of(leader.draft.written.level, effort.games);
		}
	}

	Candidate& Leader()
	{
		return *std::ranges::min_element(candidates, {}, [this](const Candidate& one) { return Score(one); });
	}

	bool IsFair(const Candidate& candidate) const
	{
		return candidate.verdict->Breaches().empty() && !candidate.DealsTooOften() && candidate.Need() >= aim.least &&
		    candidate.Need() <= aim.most * (1 + Margin) / 2;
	}

	float Score(const Candidate& candidate) const
	{
		if (effort.games == 0)
			return candidate.draft.looks;
		const float need = candidate.Need();
		const float above = std::log(need / (aim.most * Margin)),
		            below = aim.least > 0 ? std::log(aim.least / Margin / need) : 0;
		float score = candidate.draft.looks + OffAim * aim.weight * std::abs(std::log(need / aim.need)) +
		    OutOfBounds * std::max({above, below / 3, 0.0f});
		if (candidate.DealsTooOften())
			score += Breach / 2 + candidate.Deals() - Verdict::MostDeals;
		if (candidate.verdict)
			return score + Breach * static_cast<float>(candidate.verdict->Breaches().size());
		// Games that drag on far beyond the median speak of a corner that only luck clears.
		const int dragging = candidate.rating.Games() - candidate.rating.WinsAtLast();
		return score + Breach * static_cast<float>(candidate.rating.Hangs()) +
		    8 * static_cast<float>(dragging) / static_cast<float>(candidate.rating.Games());
	}

	Aim aim;
	Effort effort;
	Drafter drafter;
	bool askew;
	std::deque<Candidate> candidates;
	float ease = 0;
};

// It takes one large figure; rooms joined by teleporters have an order of their own.
bool SuitsAskew(const Brief& brief)
{
	return brief.portals.empty() && CountOf(brief.stocks) >= 12 && brief.stocks.size() <= 7;
}

} // namespace

Finding SearchBoard(
    const WrittenLevel& open, const Aim& aim, const Gallery& gallery, std::uint64_t seed, const Effort& effort)
{
	if (effort.manner != Manner::Mirrored) {
		if (SuitsAskew(Brief(open)))
			if (Finding askew = Search(open, aim, gallery, seed, effort, Manner::Askew).Run(); askew.isFair)
				return askew;
		if (effort.manner == Manner::Askew)
			return {.trouble = "it does not come out well askew"};
	}
	return Search(open, aim, gallery, seed, effort, Manner::Mirrored).Run();
}
