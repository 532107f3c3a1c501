/*
 * Sends the requests for mission definitions and turns the JSON replies into MissionInfo lists.
 * Every sender goes through ask(), which ties the request's name to the class of its reply; the
 * replies share take() to fill lstItem and differ in where the list stands and whether entries
 * without a mission_seq are kept.
 */
#include "missions/board/mission_packets.h"

#include "data/records/received_json.h"

namespace {

// Adds nothing to the base request but the type of its reply.
template <class ReplyClass>
struct MissionRequest : BaseMissionSendPacket {
  using Reply = ReplyClass;
  using BaseMissionSendPacket::BaseMissionSendPacket;
};

template <class Reply>
web::Sent<Reply> ask(SendType::Type name, web::Finished<Reply> finishCb) {
  return web::send(MissionRequest<Reply>(name), web::unlocked, std::move(finishCb));
}

}  // namespace

// Appends to lstItem without clearing it. With withoutSeqToo false, an element that has no
// mission_seq is skipped before anything is parsed.
void PacketReceiveMissionList::take(data::JsonNode list, bool withoutSeqToo) {
  data::each(list, [&](data::JsonNode element) {
    if (!withoutSeqToo && !element["mission_seq"].exists()) return;
    auto mission = std::make_shared<MissionInfo>();
    mission->ParseJson(element);
    lstItem.push_back(std::move(mission));
  });
}

void PacketReceiveMissionList::JsonToPacket(data::JsonNode root) {
  BaseMissionReceivePacket::JsonToPacket(root);
  take(root["missions"], true);
}

// The list comes first, then the two guild times from the same root.
void PacketReceiveMissions::JsonToPacket(data::JsonNode root) {
  PacketReceiveMissionList::JsonToPacket(root);
  READ(root, guild_mission_daily_endtime, guild_mission_weekly_endtime);
}

// The reply itself is the list; an object is a refusal.
void PacketReceiveMembershipMissions::JsonToPacket(data::JsonNode root) {
  // An array has no fields for the base class to read, so its parsing is skipped then.
  if (root.isArray())
    take(root, false);
  else
    BaseMissionReceivePacket::JsonToPacket(root);
}

// Reads the same place as the plain list, but drops entries without a mission_seq.
void PacketReceiveItemMissions::JsonToPacket(data::JsonNode root) {
  BaseMissionReceivePacket::JsonToPacket(root);
  take(root["missions"], false);
}

namespace WebNetworkMgr {

web::Sent<PacketReceiveMissions> SendMissions(web::Finished<PacketReceiveMissions> finishCb) {
  return ask<PacketReceiveMissions>(SendType::missions, std::move(finishCb));
}
web::Sent<PacketReceiveMissionList> SendPurchaseMissions(web::Finished<PacketReceiveMissionList> finishCb) {
  return ask<PacketReceiveMissionList>(SendType::purchase_missions2, std::move(finishCb));
}
web::Sent<PacketReceiveMissionList> SendGuildSkinMissions(web::Finished<PacketReceiveMissionList> finishCb) {
  return ask<PacketReceiveMissionList>(SendType::guild_skin_missions2, std::move(finishCb));
}
web::Sent<PacketReceiveMembershipMissions> SendMembershipMissions(
    web::Finished<PacketReceiveMembershipMissions> finishCb) {
  return ask<PacketReceiveMembershipMissions>(SendType::membership_missions, std::move(finishCb));
}
web::Sent<PacketReceiveItemMissions> SendItemMissions(web::Finished<PacketReceiveItemMissions> finishCb) {
  return ask<PacketReceiveItemMissions>(SendType::itemMissions, std::move(finishCb));
}

}  // namespace WebNetworkMgr
