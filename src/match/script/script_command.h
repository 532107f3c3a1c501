// `--script FILE`: a match's script in the window, or with --headless or --shot to its end without one.
#pragma once

#include <optional>
#include <string>

namespace engine {
struct AppOptions;
}

// Takes its words out of the options and returns the file's text. Without a window the program then runs as
// long as the script does, but for ten minutes of its match at most, unless `hasFrameCount`. Throws
// std::invalid_argument with a text for the user.
std::optional<std::string> takeScript(engine::AppOptions& options, bool hasFrameCount);

// Prints the client's requests as they come.
void beginScript(const std::string& text, bool quitAtEnd);
