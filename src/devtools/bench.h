// Scenes in which single things are looked at, without a game around them.
#pragma once

#include <optional>

#include "engine/app.h"

namespace devtools {

// --bench throw    dice thrown from a map's roll button
// --bench bounce   dice that bounce again and again
// --bench colors   pieces in the colours of all players
// Takes its words out of the options. Returns the program's exit code, or none when that was not asked for.
// Throws std::invalid_argument with a text for the user.
std::optional<int> openBench(engine::AppOptions& options);

void buildBench(std::string_view name);  // in the current world; throws for a name that there is not

}  // namespace devtools
