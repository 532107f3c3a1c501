/*
 * Parses a membership reply that is a bare array and expects only the entry with a mission_seq to
 * be kept.
 */
#include "missions/board/mission_packets.h"

#include <boost/json.hpp>

namespace {

TEST(MissionPackets, TheMembersListIsTheReplyItself) {
  const boost::json::value reply = boost::json::parse(
      R"([{"mission_type":"MT_MEMBERSHIP","mission_seq":1},{"mission_type":"MT_MEMBERSHIP"}])");
  PacketReceiveMembershipMissions packet;
  packet.JsonToPacket(reply);
  EXPECT_EQ(packet.lstItem.size(), 1u) << "the other has no number";
}

}  // namespace
