// For tests of the client: messages of the game server that are well formed, but have values that no server
// would send.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

struct MessageKind;

namespace servers {

// Most values are plausible, and accounts are those given, so that a handler gets far before it meets a wild
// value. Empty when the values can't be sent.
std::vector<uint8_t> wildMessage(const MessageKind& kind, uint64_t seed, std::span<const int64_t> accounts);

}  // namespace servers
