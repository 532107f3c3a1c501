#pragma once

#include <string>
#include <string_view>

namespace text {

// Adds a piece that a text only names. A few letters can name a long piece, and thousands of times: false, with a line
// in the log, when the text would become too long.
bool addNamed(std::string& text, std::string_view piece);

}  // namespace text
