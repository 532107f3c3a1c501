// A moment: a line of the server's log is a developer's command, for the theme that understands it.
#pragma once

#include <cstdint>
#include <string>

struct LogCommand {
  int64_t playerID;
  const std::string& line;
  bool& isTaken;
};
