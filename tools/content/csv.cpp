/*
 * Turns CSV text into rows in one pass over its characters, with one flag for being inside quotes;
 * a quote that is still open at the end throws a Problem.
 */
#include "content/csv.h"

#include "content/output.h"

namespace content {

std::vector<CsvLine> parseCsv(const std::string& text, const std::string& name) {
  std::vector<CsvLine> rows;
  std::vector<std::string> row;
  std::string cell;
  bool quoted = false;
  int line = 1, start = 1;
  const auto endRow = [&] {
    row.push_back(std::exchange(cell, {}));
    // A line with nothing in it arrives here as one empty cell and is dropped, while "," gives two
    // empty cells and is kept.
    if (row.size() > 1 || !row[0].empty()) rows.push_back({start, row});
    row.clear();
  };
  for (size_t i = 0; i < text.size(); ++i) {
    const bool beginsLine = !quoted && (i == 0 || text[i - 1] == '\n');
    // Jumps to the line end, which is still handled below so that the line count stays right.
    if (beginsLine && text[i] == '#') i = text.find('\n', i);
    if (i == text.npos) break;
    const char c = text[i];
    if (c == '\n') ++line;
    if (quoted) {
      if (c != '"')
        cell += c;
      else if (i + 1 < text.size() && text[i + 1] == '"')
        cell += text[++i];
      else
        quoted = false;
    } else if (c == '"' && cell.empty()) {
      quoted = true;
    } else if (c == ',') {
      row.push_back(std::exchange(cell, {}));
    } else if (c == '\n') {
      endRow();
      start = line;
    } else if (c != '\r') {
      cell += c;
    }
  }
  if (quoted) throw Problem(name + ':' + std::to_string(start) + ": a quote is never closed");
  if (!cell.empty() || !row.empty()) endRow();
  return rows;
}

}  // namespace content
