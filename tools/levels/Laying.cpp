/*
 * Lays out the wanted levels in batches and stores each result before the next batch is chosen. A
 * Session keeps the set of waiting levels and a gallery of finished boards, from which the waiting
 * ones are taken out. Lay works on a copy of that gallery and returns its result as text, while
 * Take alone reads that text, writes the file, hangs the board and ends the waiting. Levels that
 * borrow from others wait until their models are done.
 */
#include "Laying.h"

#include "check/Inspection.h"

#include <cstdio>

namespace {

constexpr std::size_t Batch = 60;
constexpr int Apart = 3; // levels of one batch, so that neighbours know of each other

// Gives 0 for a level with neither, which Take reads as a board that must differ from those in the
// gallery.
int TwinOf(const WrittenLevel& written)
{
	return written.needs.mapOf ? written.needs.mapOf : written.needs.boardOf;
}

// The levels that it takes its board or a list from.
std::vector<int> Models(const WrittenLevel& written)
{
	std::vector<int> models = {TwinOf(written)};
	for (const LevelNeeds::SameList& same : written.needs.sameLists)
		models.push_back(same.level);
	return models;
}

WrittenLevel WithSharedLists(WrittenLevel open, const Gallery& gallery)
{
	for (const LevelNeeds::SameList& same : open.needs.sameLists) {
		const WrittenLevel* model = gallery.Find(same.level);
		// A word that is not among the NamedLists falls back to AllDrop. If the model is not in
		// the gallery, the list stays as it was.
		const auto list = std::ranges::find(NamedLists, same.list, &NamedList::word);
		const auto cells = list == NamedLists.end() ? &Level::AllDrop : list->cells;
		if (model)
			open.level.*cells = model->level.*cells;
	}
	return open;
}

class Session
{
public:
	Session(const Laying& laying, LevelFiles& files, const std::set<int>& numbers) : laying(laying), files(files)
	{
		for (const int number : files.Numbers()) {
			const WrittenLevel written = files.Read(number);
			if (written.finished)
				gallery.Hang(written);
			if (numbers.contains(number) && files.IsOurs(number) && (laying.again || !written.finished))
				waiting.insert(number);
		}
		// Who shares something with a level that is drawn anew has to follow.
		for (const int number : files.Numbers())
			if (WaitsForModel(number) && files.IsOurs(number))
				waiting.insert(number);
		// The old boards have to go, or a new drawing would be compared with the one it replaces.
		for (const int number : waiting)
			gallery.Remove(number);
	}

	std::set<int> Run()
	{
		std::puts(Verdict::Heading());
		while (!waiting.empty()) {
			const std::vector<int> batch = NextBatch();
			// A copy, so that each level of the batch sees the same boards, whichever worker is
			// done first.
			const Gallery before = gallery;
			laying.workers.Run(
			    static_cast<int>(batch.size()), [&](int i) { return Lay(batch[static_cast<std::size_t>(i)], before); },
			    [&](int i, const std::optional<std::string>& answer) {
				    Take(batch[static_cast<std::size_t>(i)], answer);
			    });
		}
		return missed;
	}

private:
	bool WaitsForModel(int number) const
	{
		return std::ranges::any_of(Models(files.Open(number)), [&](int model) { return waiting.contains(model); });
	}

	std::vector<int> NextBatch() const
	{
		std::vector<int> batch;
		// The set is sorted, so the last number taken is the highest. With 61 to 70 waiting and no
		// models among them, this takes 61, 64, 67 and 70, and the next batch starts at 62.
		for (const int number : waiting)
			if (batch.size() < Batch && (batch.empty() || number >= batch.back() + Apart) && !WaitsForModel(number))
				batch.push_back(number);
		// The first level without a waiting model is accepted whatever its number. An empty batch
		// therefore means that each waiting level depends on another waiting one, and the loop in
		// Run would never end.
		if (batch.empty())
			throw LevelTextError("level " + std::to_string(*waiting.begin()) + " is its own model");
		return batch;
	}

	// In a worker: '+' or '-' for fair or not, a line for the reader, then the lines for the level's file.
	std::string Lay(int number, const Gallery& others) const
	{
		const WrittenLevel open = files.Open(number);
		Finding finding;
		// A level with a twin is not searched for: it takes over the twin's drawing, written out
		// against its own open text, and is only played for a verdict.
		if (const WrittenLevel* twin = others.Find(TwinOf(open))) {
			finding.board = files.With(number, DrawingText(open, *twin));
			finding.board->drawn = "as " + std::to_string(TwinOf(open));
			finding.verdict = Verdict::Of(finding.board->level, std::max(laying.effort.games, 5));
			finding.isFair = finding.verdict.Breaches().empty();
		} else {
			// Each clash moves the seed on by 1000: seed 1 becomes 2001 after two of them, so the
			// repeated search does not start from the same chance.
			const std::uint64_t seed = laying.seed + 1000 * static_cast<std::uint64_t>(clashes.count(number));
			finding = SearchBoard(WithSharedLists(open, others), laying.aim(open.level), others, seed, laying.effort);
		}
		// The answer ends after its first line. Take finds no drawing behind it and leaves the
		// file alone.
		if (!finding.board)
			return "-" + std::to_string(number) +
			    (files.DrawingOf(number).empty() ? " has no board: " : " keeps its board: ") + finding.trouble + "\n";
		const std::string figures = finding.verdict.level ? finding.verdict.Line() : std::to_string(number);
		return (finding.isFair ? "+" : "-") + figures + (finding.isFair ? "" : "  MISSED") + "  (" +
		    std::to_string(finding.drafts) + " drafts, cost " + std::to_string(std::lround(10 * finding.looks)) + ") " +
		    finding.board->drawn + "\n" + DrawingText(open, *finding.board);
	}

	void Take(int number, const std::optional<std::string>& given)
	{
		const std::string answer = given.value_or("-" + std::to_string(number) + " crashed\n");
		const std::size_t lineEnd = answer.find('\n');
		if (const std::string drawing = answer.substr(lineEnd + 1); !drawing.empty()) {
			const WrittenLevel board = files.With(number, drawing);
			// Two of one batch may have had the same idea.
			if (!TwinOf(board) && !gallery.Admits(board)) {
				// The level stays in the waiting set and nothing is printed or written, so a later
				// batch draws it again.
				clashes.insert(number);
				return;
			}
			files.Put(number, drawing);
		}
		// Also brings back the old board of a level for which no new one was found, since the
		// constructor had removed it.
		if (const WrittenLevel written = files.Read(number); written.finished)
			gallery.Hang(written);
		std::puts(answer.substr(1, lineEnd - 1).c_str());
		waiting.erase(number);
		if (answer[0] == '-')
			missed.insert(number);
	}

	const Laying& laying;
	LevelFiles& files;
	Gallery gallery;
	std::set<int> waiting, missed;
	std::multiset<int> clashes;
};

} // namespace

std::set<int> Laying::Run(LevelFiles& files, const std::set<int>& numbers) const
{
	return Session(*this, files, numbers).Run();
}
