#include "society/schedule/lottery_schedule.h"

namespace {

struct req_schedule_item_info {
  void fields(auto&&) {}
};

struct PacketSendScheduleInfo : BaseMiddleWareSendPacket<req_schedule_item_info> {
  using Reply = BaseMiddleWareReceivePacket<rep_schedule_item_info>;
  PacketSendScheduleInfo() : BaseMiddleWareSendPacket(SendType::schedule, "lottery/schedule") {}
};

}  // namespace

web::Sent<BaseMiddleWareReceivePacket<rep_schedule_item_info>> WebNetworkMgr::SendScheduleInfo() {
  return web::send(PacketSendScheduleInfo(), web::unlocked, [](const auto& reply) {
    if (reply) lotteryEvent().schedule = reply->rep.schedule;
  });
}
