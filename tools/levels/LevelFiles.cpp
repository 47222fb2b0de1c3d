/*
 * Cuts the level files into blocks of text, one for each level, and puts changed blocks back.
 * FindLevels marks where a level and its drawing stand, and the constructor keeps both parts by
 * number. Read and Open go through With, which parses the fixed part together with a drawing or
 * without one. Put and Say go through Rewrite, which reads the file afresh and replaces nothing
 * but the span of that level. DrawingText makes the lines that can serve as a drawing.
 */
#include "LevelFiles.h"

#include "check/Inspection.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace {

std::string ReadFile(const std::string& path)
{
	// A file that cannot be opened gives an empty text, in which no level is found.
	std::ostringstream text;
	text << std::ifstream(path, std::ios::binary).rdbuf();
	return text.str();
}

// Where a level stands in the text of its file; the workshop's part is from `drawn` to `end`, and may be empty.
struct Span
{
	int number;
	std::size_t begin, drawn, end;
};

std::vector<Span> FindLevels(const std::string& text)
{
	std::vector<Span> spans;
	bool inLevel = false, inDrawing = false;
	for (std::size_t at = 0, next; at < text.size(); at = next) {
		// The line keeps its newline. If the last line has none, the search gives npos and the
		// minimum makes `next` the size of the text, which ends the loop.
		next = std::min(text.find('\n', at), text.size() - 1) + 1;
		const std::string_view line(text.data() + at, next - at);
		if (line.starts_with("level ")) {
			// The number follows the six characters of "level ". Until indented lines follow,
			// `drawn` and `end` both stand behind this line, so the drawing is empty.
			spans.push_back({std::atoi(line.data() + 6), at, next, next});
			inLevel = true;
			inDrawing = false;
		} else if (line.starts_with("default ")) {
			inLevel = false;
		} else if (inLevel && (line[0] == '\t' || line[0] == ' ')) {
			// Once set, this holds until the next level, so `drawn` stops moving and the rest of
			// the indented lines fall to the drawing. Blank lines neither extend the level nor end
			// it.
			inDrawing |= line.starts_with("\tdrawn ");
			spans.back().end = next;
			if (!inDrawing)
				spans.back().drawn = next;
		}
	}
	return spans;
}

std::string CellText(const DropLocation& cell)
{
	return " " + Place(cell.column, cell.row) + (cell.level == 1 ? "" : ":" + std::to_string(cell.level));
}

std::string MapText(const Grid<int>& map)
{
	std::size_t width = 0;
	for (int row = 0; row < map.Rows(); row++)
		for (int column = 0; column < map.Columns(); column++)
			width = std::max(width, CodeText(map(column, row)).size());
	std::string text = "\tmap\n";
	// The highest row is written first, so row 0 is the bottom line of the map.
	for (int row = map.Rows() - 1; row >= 0; row--) {
		text += "\t\t";
		for (int column = 0; column < map.Columns(); column++) {
			const std::string code = CodeText(map(column, row));
			// Aligns to the right with a space between columns: at a width of 2, "r" gets one
			// space before it in the first column and two in the others.
			text += std::string(width - code.size() + (column > 0), ' ') + code;
		}
		text += "\n";
	}
	return text;
}

} // namespace

std::string CodeText(int code)
{
	constexpr std::string_view letters = "bgrpyw";
	// The letters stand for -3 down to -8: -3 is "b", -5 is "r" and -8 is "w". Other codes but 0
	// are written as numbers.
	return code == 0               ? "."
	    : code <= -3 && code >= -8 ? std::string(1, letters[static_cast<std::size_t>(-3 - code)])
	                               : std::to_string(code);
}

LevelFiles::LevelFiles(const std::string& folder)
{
	for (const auto& entry : std::filesystem::directory_iterator(folder)) {
		if (entry.path().extension() != ".txt")
			continue;
		const std::string text = ReadFile(entry.path());
		for (const Span& span : FindLevels(text))
			blocks[span.number] = {entry.path(), text.substr(span.begin, span.drawn - span.begin),
			    text.substr(span.drawn, span.end - span.drawn)};
	}
}

std::vector<int> LevelFiles::Numbers() const
{
	std::vector<int> numbers;
	for (const auto& [number, block] : blocks)
		numbers.push_back(number);
	return numbers;
}

WrittenLevel LevelFiles::With(int number, const std::string& drawing) const
{
	const Block& block = blocks.at(number);
	return ReadLevels(block.fixed + drawing, block.file).at(0);
}

WrittenLevel LevelFiles::Read(int number) const
{
	return With(number, DrawingOf(number));
}

WrittenLevel LevelFiles::Open(int number) const
{
	return With(number, {});
}

// A map in the fixed part was given with the level. One that the workshop drew stands behind the
// `drawn` line and does not count.
bool LevelFiles::IsOurs(int number) const
{
	return blocks.contains(number) && !Read(number).byHand &&
	    blocks.at(number).fixed.find("\tmap") == std::string::npos;
}

void LevelFiles::Put(int number, const std::string& drawing)
{
	// The check runs inside the change, when the block has just been read from the file again, so
	// a level made by hand meanwhile is noticed. The exception comes before anything is written.
	Rewrite(number, [&](Block& block) {
		if (!IsOurs(number))
			throw LevelTextError("the board of level " + std::to_string(number) + " is not the workshop's");
		block.drawing = drawing;
	});
}

void LevelFiles::Say(int number, const std::vector<std::pair<std::string, std::string>>& lines)
{
	Rewrite(number, [&](Block& block) {
		std::string& text = block.fixed;
		for (const auto& [words, rest] : lines) {
			const std::string line = rest.empty() ? "" : "\t" + words + " " + rest + "\n";
			// `at` is the newline before the line. With `at` 9 and the next newline at 20, eleven
			// characters from 10 on are replaced, the line and its own newline. A new line goes
			// before the map, or to the end if there is none.
			if (const std::size_t at = text.find("\n\t" + words + " "); at != text.npos)
				text.replace(at + 1, text.find('\n', at + 1) - at, line);
			else
				text.insert(std::min(text.find("\n\tmap"), text.size() - 1) + 1, line);
		}
	});
}

void LevelFiles::Rewrite(int number, const std::function<void(Block&)>& change)
{
	Block& block = blocks.at(number);
	const std::string before = ReadFile(block.file);
	const std::vector<Span> spans = FindLevels(before);
	const auto span = std::ranges::find(spans, number, &Span::number);
	if (span == spans.end())
		throw LevelTextError("level " + std::to_string(number) + " has left " + block.file);
	block.fixed = before.substr(span->begin, span->drawn - span->begin);
	block.drawing = before.substr(span->drawn, span->end - span->drawn);
	change(block);
	const std::string text = before.substr(0, span->begin) + block.fixed + block.drawing + before.substr(span->end);
	if (text == before)
		return;
	const std::string draft = block.file + ".new";
	// The flush brings out write errors before the stream is tested. The old file is replaced only
	// by a draft that was written in full.
	if (!(std::ofstream(draft, std::ios::binary) << text << std::flush))
		throw LevelTextError(draft + " cannot be written");
	std::filesystem::rename(draft, block.file);
}

std::string DrawingText(const WrittenLevel& open, const WrittenLevel& board)
{
	std::string text = "\tdrawn " + board.drawn + "\n" + MapText(board.level.Map);
	for (const NamedList& list : NamedLists) {
		const std::vector<DropLocation>& cells = board.level.*list.cells;
		std::string line;
		// Relies on `board` starting each list with the cells of `open`: if those are 2 and the
		// board has 5, cells 2, 3 and 4 are written.
		for (std::size_t i = (open.level.*list.cells).size(); i < cells.size(); i++)
			line += CellText(cells[i]);
		if (!line.empty())
			text += "\t" + std::string(list.word) + line + "\n";
	}
	const std::vector<DropLocation>& placed = board.level.AllDrop;
	// Neighbours with the same dropName share one line, so the names A, A, B make two `place`
	// lines. Each new cell needs a dropName, as it is dereferenced.
	for (std::size_t first = open.level.AllDrop.size(), i = first; i < placed.size(); i++) {
		if (i == first || placed[i].dropName != placed[i - 1].dropName)
			text += "\tplace " + *placed[i].dropName;
		text += CellText(placed[i]);
		if (i + 1 == placed.size() || placed[i].dropName != placed[i + 1].dropName)
			text += "\n";
	}
	return text;
}
