// Matches from the command line. What takes words out of it throws std::invalid_argument with a text for the
// user.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace engine {
struct AppOptions;
}

namespace devtools {

// "--seed N" makes chance repeat itself.
std::optional<uint64_t> takeSeed(std::vector<std::string>& words);

// "--match two" is two people at this device; "computer" and "demo" are practice matches on the game server,
// the second with auto play.
enum class AskedMatch { two, computer, demo };
std::optional<AskedMatch> takeMatch(std::vector<std::string>& words);
void beginMatch(AskedMatch match);

// When --headless is all that is left to do: plays a match on the game server, prints how it ended and gives
// the exit code.
std::optional<int> playHeadless(const engine::AppOptions& options, std::optional<uint64_t> seed);

}  // namespace devtools
