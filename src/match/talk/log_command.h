// A moment: a line of the server's log holds a developer's command. The theme that understands it sets
// `isTaken`.
#pragma once

#include <cstdint>
#include <string>

struct LogCommand {
  int64_t playerID;
  const std::string& line;
  bool& isTaken;
};
