// A moment: a line of the server's log holds a developer's command. The theme that understands it sets
// `isTaken`.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

struct LogCommand {
  // Lines with this word are no such moment: the galaxy reads them from the log itself.
  static constexpr std::string_view galaxy = "galaxy";

  int64_t playerID;
  const std::string& line;
  bool& isTaken;
};
