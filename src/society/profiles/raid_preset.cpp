#include "society/profiles/raid_preset.h"

namespace {

struct PacketSendGuildRaidUsePreset : BaseGuildSendPacket {
  using Reply = PacketReceiveGuildRaidUsePreset;
  int64_t userKey;
  int32_t season;
  void fields(auto&& f) { FIELDS(userKey, season); }
};

void readNumbered(data::JsonNode node, const std::string& name, std::span<int32_t> ids) {
  for (size_t i = 0; i < ids.size(); ++i) node.read(name + std::to_string(i + 1), ids[i]);
}

}  // namespace

void GuildRaidRankerUseEquipInfo::ParseJson(data::JsonNode node) {
  node.read("accountSeq", accountSeq);
  node.read("characterID", characterID);
  node.read("diceID", diceID);
  readNumbered(node, "skillID", skillID), readNumbered(node, "goodsID", goodsID);
}

void PacketReceiveGuildRaidUsePreset::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  if (const data::JsonNode used = root["usePreset"]; used.exists() && !used.isNull())
    _guildRaidUseEquip.emplace().ParseJson(used);
}

web::Sent<PacketReceiveGuildRaidUsePreset> WebNetworkMgr::SendGuildRaidUsePreset(
    web::Finished<PacketReceiveGuildRaidUsePreset> finishCb, int64_t userKey, int32_t season, bool isLock) {
  return web::send(PacketSendGuildRaidUsePreset{SendType::GuildRaidUsePreset, userKey, season}, isLock,
                   std::move(finishCb));
}
