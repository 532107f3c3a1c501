#pragma once

#include <string>
#include <vector>

namespace content {

struct CsvLine {
  int number = 0;
  std::vector<std::string> cells;
};
// Cells stand between commas; one with commas or line ends in it in double quotes, "" in it is a quote. Empty
// lines and those that begin with # are left out.
std::vector<CsvLine> parseCsv(const std::string& text, const std::string& name);

}  // namespace content
