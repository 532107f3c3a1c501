// Looking at templates without playing up to them.
#pragma once

#include <optional>

#include "engine/app.h"

namespace devtools {

// --show TEMPLATE   shows one, or several ("A,B"), and plays their clips in turn; with --inspect they stand
//                   still, as in the picture of --shot FILE.png
// --clip NAME       plays only that clip; into a picture, too, as it is after --frames N
// --list            prints the paths of all templates
// --missing         prints at the end what was looked up and not found
// Takes its words out of the options. Returns the exit code, or none when there is nothing to show.
std::optional<int> openGallery(engine::AppOptions& options);
void tellMissing();  // prints the names of missing assets, if they were recorded

}  // namespace devtools
