// A match as the relay shows it: all messages for everybody, by their running numbers.
#pragma once

#include <map>
#include <memory>

#include "net/messages/match_snapshot.h"

namespace servers {

class HostedMatch;

struct Recording {
  using Bytes = std::vector<uint8_t>;
  int64_t roomStartTime = 0;
  std::weak_ptr<HostedMatch> match;  // while it is played
  std::vector<Bytes> announcement;   // the room and the start
  P_GC_CONTINUE_DATA_INFO beginning;
  std::map<int32_t, Bytes> messages;
};

// `servers.state<Recordings>()`
struct Recordings {
  static constexpr size_t kept = 16;
  std::map<int64_t, std::shared_ptr<Recording>> byRoom;
  const auto& newest() const { return *byRoom.rbegin(); }  // the match that was opened last
};

}  // namespace servers
