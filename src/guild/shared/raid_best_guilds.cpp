/*
 * Asks the web service for the best guilds of a raid season and unpacks the answer from the top
 * down: the reply reads its guilds, and each guild reads its players, both through readFirst().
 */
#include "guild/shared/raid_best_guilds.h"

namespace {

struct PacketSendGuildRaidBestList : BaseGuildSendPacket {
  using Reply = PacketReceiveGuildRaidBestList;
  int32_t season;
  void fields(auto&& f) { FIELDS(season); }
};

// Reads the whole list, then moves over at most N entries in the order of the answer. With N at 3,
// a list of five loses its last two, and a list of two leaves the third place as it was.
template <class T, size_t N>
void readFirst(data::JsonNode node, const char* name, std::array<std::optional<T>, N>& into) {
  std::vector<T> all;
  node.read(name, all);
  for (size_t i = 0; i < std::min(all.size(), N); ++i) into[i] = std::move(all[i]);
}

}  // namespace

void BestRaidUserInfo::ParseJson(data::JsonNode node) {
  node.read("nickname", _nickName);
  node.read("rank", _raidRank);
  node.read("raidPoint", _raidPoint);
}

void BestRaidGuildInfo::ParseJson(data::JsonNode node) {
  node.read("guildSeq", _guildSeq);
  node.read("rank", _guildRank);
  node.read("raidPoint", _guildRaidPoint);
  node.read("guildname", _guildName);
  node.read("mcc", _guildMcc);
  readFirst(node, "userList", _listUser);
}

void PacketReceiveGuildRaidBestList::JsonToPacket(data::JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  readFirst(root, "lstUserInfo", _bestInfo);
}

web::Sent<PacketReceiveGuildRaidBestList> WebNetworkMgr::SendGuildRaidBestList(int32_t season, bool isLock) {
  return web::send(PacketSendGuildRaidBestList{SendType::GuildRaidBestList, season}, isLock);
}
