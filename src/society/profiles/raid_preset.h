// What somebody took into the guild's raid.
#pragma once

#include "net/web/web_network_mgr.h"

struct GuildRaidRankerUseEquipInfo {
  int64_t accountSeq = 0;
  int32_t characterID = 0, diceID = 0;
  std::array<int32_t, 9> skillID{};
  std::array<int32_t, 8> goodsID{};
  void ParseJson(data::JsonNode node);
};

struct PacketReceiveGuildRaidUsePreset : BaseGuildReceivePacket {
  std::optional<GuildRaidRankerUseEquipInfo> _guildRaidUseEquip;
  void JsonToPacket(data::JsonNode root) override;
};

namespace WebNetworkMgr {
web::Sent<PacketReceiveGuildRaidUsePreset> SendGuildRaidUsePreset(
    web::Finished<PacketReceiveGuildRaidUsePreset> finishCb, int64_t userKey, int32_t season, bool isLock);
}
