#include "devtools/packet_log.h"

#include <cstdio>

#include "engine/files.h"
#include "engine/switches.h"
#include "match/script/match_script.h"
#include "net/messages/packet_base.h"

void KCRePlay::LoadByte(const std::string& file) {
  const auto bytes = engine::files::read(file);
  if (!bytes) throw std::runtime_error("cannot read " + file);
  const size_t headerSize = data::wireSize<MessageHeader>();
  for (std::span<const uint8_t> rest = *bytes; !rest.empty();) {
    MessageHeader header;
    if (rest.size() >= headerSize) data::decode(header, rest);
    const auto size = static_cast<size_t>(header.size);
    if (size < headerSize || size > rest.size())
      throw std::runtime_error(file + " has no whole message at byte " +
                               std::to_string(bytes->size() - rest.size()));
    Enqueue({header.type, {rest.begin(), rest.begin() + header.size}});
    rest = rest.subspan(size);
  }
}

std::string devtools::lineOf(const PacketData& packet) {
  try {
    return scriptLineOf(*decodeMessage(packet.packet));
  } catch (const std::exception& problem) {
    return "# " + std::to_string(packet.packetType) + ", " + std::to_string(packet.packet.size()) +
           " bytes: " + problem.what();
  }
}

std::optional<int> devtools::printPackets(engine::AppOptions& options) {
  const auto file = engine::takeValue(options.rest, "--packets", "a file");
  if (!file) return {};
  KCRePlay log;
  std::string problem;
  try {
    log.LoadByte(*file);
  } catch (const std::runtime_error& error) {
    problem = error.what();
  }
  for (const PacketData& packet : log.packetDataList.list) std::puts(lineOf(packet).c_str());
  if (problem.empty()) return 0;
  std::fprintf(stderr, "%s\n", problem.c_str());
  return 1;
}
