// Messages of the game server that are well formed, but whose values no server would send.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

struct MessageKind;

namespace servers {

// Most values are likely ones, the accounts given among them, so that a handler gets far before it meets a
// wild one. Empty when the values drawn cannot be sent.
std::vector<uint8_t> wildMessage(const MessageKind& kind, uint64_t seed, std::span<const int64_t> accounts);

}  // namespace servers
