// A whole match without a window, between two who answer by chance: `--headless --seed 7`.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace engine {
struct AppOptions;
}

struct HeadlessMatch {
  int64_t winner = -1;
  int32_t turns = 0;
  std::string line;      // the winner, the turns and both players' money
  std::string mistakes;  // where the server and what it was played back as differ; empty when they agree
};

// Shown: in its scene, with all that a window would show, between two computer players who take their time.
HeadlessMatch playMatch(uint64_t seed, bool isShown = false);

// For the command line: plays when `--headless --seed N` ask for it, prints the line and returns the exit
// code. Throws std::invalid_argument with a text for the user.
std::optional<int> playHeadless(const engine::AppOptions& options);
