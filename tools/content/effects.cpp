// A row of "content/effects/effects.csv" becomes the template "Effect/Prefab/<name>": the file of its family
// with the row's values in place of $color, $icon and $clips. A colour is the main one of "content/art/colors".
#include <boost/algorithm/string/replace.hpp>
#include <regex>

#include "content/csv.h"
#include "content/output.h"

namespace content {

namespace {

// Maps the name of a sheet, without its extension, to the colour in its first ".main { fill: ..."
// rule, for example "#ff8800". A sheet with no such rule is left out, so a row that names it is
// reported as having no colour.
std::map<std::string, std::string> readColors(const Output& output) {
  static const std::regex mainColor(R"(\.main\s*\{\s*fill:\s*(#\w+))");
  std::map<std::string, std::string> colors;
  for (const fs::path& sheet : output.sources("art/colors", ".css")) {
    const std::string text = readText(sheet);
    if (std::smatch found; std::regex_search(text, found, mainColor)) colors[sheet.stem()] = found[1];
  }
  return colors;
}

}  // namespace

std::vector<Effect> makeEffects(Output& output) {
  const fs::path table = output.source / "effects/effects.csv";
  if (!fs::exists(table)) return {};
  std::map<std::string, std::string> families;
  for (const fs::path& file : output.sources("effects/families", ".xml"))
    families[file.stem().string()] = readText(file);

  const std::map<std::string, std::string> colors = readColors(output);
  std::vector<Effect> effects;
  const std::string source = output.shortName(table);
  const std::vector<CsvLine> lines = parseCsv(readText(table), source);
  // The first row holds the headings. Comments and empty lines may stand above it, since
  // parseCsv() has already dropped them.
  for (size_t i = 1; i < lines.size(); ++i) {
    const std::string where = source + ':' + std::to_string(lines[i].number);
    std::vector<std::string> cells = lines[i].cells;
    // A short row gets empty cells at its end, so that cells[4] can be read. The references below
    // have to be taken after this, as resizing may move the cells.
    cells.resize(5);
    const std::string &name = cells[0], &family = cells[1], &color = cells[2], &icon = cells[3];
    // A row that fails one of these checks is reported with its line and skipped; the rows after
    // it are still made.
    if (!families.contains(family)) {
      output.problem(where + ": there is no family \"" + family + '"');
    } else if (!colors.contains(color)) {
      output.problem(where + ": there is no colour \"" + color + '"');
    } else if (!fs::exists(output.source / "art/Atlas" / (icon + ".svg"))) {
      output.problem(where + ": there is no picture \"" + icon + '"');
    } else {
      std::string text = families[family];
      boost::replace_all(text, "$color", colors.at(color));
      boost::replace_all(text, "$icon", icon);
      // With no clips given, the last part of the name is used: "fight/hit" gives "hit".
      boost::replace_all(text, "$clips", cells[4].empty() ? fs::path(name).filename().string() : cells[4]);
      effects.push_back({"Effect/Prefab/" + name, where, std::move(text)});
    }
  }
  return effects;
}

}  // namespace content
