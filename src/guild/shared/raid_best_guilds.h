// The best guilds of a raid, each with its best players.
#pragma once

#include <array>
#include <optional>
#include <string>

#include "net/web/web_network_mgr.h"

struct BestRaidUserInfo {
  std::string _nickName;
  int64_t _raidRank = 0, _raidPoint = 0;
  void ParseJson(data::JsonNode node);
};

struct BestRaidGuildInfo {
  int64_t _guildSeq = 0, _guildRank = 0, _guildRaidPoint = 0;
  std::string _guildName;
  int32_t _guildMcc = 0;
  // Filled from the front. With fewer than three players in the answer the later places stay
  // empty, so check each one before use.
  std::array<std::optional<BestRaidUserInfo>, 3> _listUser;
  void ParseJson(data::JsonNode node);
};

struct PacketReceiveGuildRaidBestList : BaseGuildReceivePacket {
  // Follows the order of the answer, which is not sorted again by _guildRank. Places without a
  // guild stay empty.
  std::array<std::optional<BestRaidGuildInfo>, 3> _bestInfo;
  void JsonToPacket(data::JsonNode root) override;
};

namespace WebNetworkMgr {
web::Sent<PacketReceiveGuildRaidBestList> SendGuildRaidBestList(int32_t season, bool isLock);
}
