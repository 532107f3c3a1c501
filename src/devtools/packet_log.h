// A recorded game: the game server's messages one behind the other, each as it came, and nothing else.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/app.h"

struct PacketData {
  int32_t packetType = 0;
  std::vector<uint8_t> packet;  // the whole message
};

struct PacketDataList {
  std::vector<PacketData> list;
};

class KCRePlay {
 public:
  PacketDataList packetDataList;

  // Adds what the file holds. Throws std::runtime_error; the messages before a broken one are kept.
  void LoadByte(const std::string& file = "c:\\a.log");
  void Enqueue(PacketData packetData) { packetDataList.list.push_back(std::move(packetData)); }
};

namespace devtools {

// --packets FILE   prints each message on a line, as a script writes it (docs/the-match.md)
// Returns the program's exit code, or none when that was not asked for.
std::optional<int> printPackets(engine::AppOptions& options);

std::string lineOf(const PacketData& packet);

}  // namespace devtools
