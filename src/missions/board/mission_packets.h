// The mission service's lists of definitions.
#pragma once

#include "data/records/mission_info.h"
#include "net/web/web_network_mgr.h"

// The base of the other replies, which replace JsonToPacket() and reuse take().
struct PacketReceiveMissionList : BaseMissionReceivePacket {
  // Shared and const, so whoever takes a mission over can keep it after the packet is gone.
  std::vector<std::shared_ptr<const MissionInfo>> lstItem;
  void JsonToPacket(data::JsonNode root) override;

 protected:
  // The flag says whether entries without a mission_seq are kept as well.
  void take(data::JsonNode list, bool withoutSeqToo);
};

struct PacketReceiveMissions : PacketReceiveMissionList {
  // Both stay 0 until a reply has been read.
  int64_t guild_mission_daily_endtime = 0, guild_mission_weekly_endtime = 0;
  void JsonToPacket(data::JsonNode root) override;
};

// Accepts a bare array as well as an object.
struct PacketReceiveMembershipMissions : PacketReceiveMissionList {
  void JsonToPacket(data::JsonNode root) override;
};

// Keeps only entries that have a mission_seq.
struct PacketReceiveItemMissions : PacketReceiveMissionList {
  void JsonToPacket(data::JsonNode root) override;
};

namespace WebNetworkMgr {

// finishCb is taken by value and moved into the request.
web::Sent<PacketReceiveMissions> SendMissions(web::Finished<PacketReceiveMissions> finishCb);
web::Sent<PacketReceiveMissionList> SendPurchaseMissions(web::Finished<PacketReceiveMissionList> finishCb);
web::Sent<PacketReceiveMissionList> SendGuildSkinMissions(web::Finished<PacketReceiveMissionList> finishCb);
web::Sent<PacketReceiveMembershipMissions> SendMembershipMissions(
    web::Finished<PacketReceiveMembershipMissions> finishCb);
web::Sent<PacketReceiveItemMissions> SendItemMissions(web::Finished<PacketReceiveItemMissions> finishCb);

}  // namespace WebNetworkMgr
