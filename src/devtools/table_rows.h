// A look into the static tables.
#pragma once

#include <optional>

#include "engine/app.h"

namespace devtools {

// --table FILE   prints the rows of "Data/FILE.bytes", field by field, as the game on this device reads them
// Returns the program's exit code, or none when that was not asked for.
std::optional<int> printTable(engine::AppOptions& options);

std::string tableRows(std::string_view file);  // throws std::invalid_argument for a table that nobody knows

}  // namespace devtools
