// In a test the servers use the client's tables and maps, and the client drops them while it starts again. Then
// the servers' date goes on, and their timers wait.
#pragma once

#include <functional>

namespace servers {

// `servers.state<SharedContent>()`
struct SharedContent {
  std::function<bool()> isThere = [] { return true; };
  double missed = 0;  // what the date still has to go on by, in seconds
};

}  // namespace servers
