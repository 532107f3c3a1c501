// What the servers tell of the jackpot, and when they are asked.
#include "app/game_global.h"
#include "app/player_status.h"
#include "app/timed_records.h"
#include "commerce/jackpot/jackpot_requests.h"
#include "data/records/jackpot_data.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "lobby/lobby_feeds.h"
#include "net/messages/jackpot.h"
#include "net/web/web_network_mgr.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/ui_events.h"

namespace {

const TimedRecord season{{.ask = NetworkProcess::Send_CG_REFRESH_USER_JACKPOT_INFO,
                          .end = [] { return UserJackpotData().UserJackpotInfo()._resetTime; },
                          .login = net::LoginStep::jackpot,
                          .forget = [] { UserJackpotData().Clear(); }}};

struct PacketReceiveGetJackpotHistoryListPacket : BaseFriendReceivePacket {
  std::vector<JACKPOT_HISTORY_SEASON> historySeasonInfo;
  std::vector<JACKPOT_HISTORY_WINNERS> historyWinnersInfo;
  void JsonToPacket(data::JsonNode root) override {
    BaseFriendReceivePacket::JsonToPacket(root);
    ParseJackpotHistorySeason(historySeasonInfo, root);
    ParseJackpotHistoryWinners(historyWinnersInfo, root);
  }
};

struct PacketSendGetJackpotHistoryListPacket : BaseFriendSendPacket {
  using Reply = PacketReceiveGetJackpotHistoryListPacket;
  int64_t userKey;
  int32_t season;
  void fields(auto&& f) { FIELDS(userKey, season); }
};

// A failure leaves the known list as it was.
engine::Pending askWinners(bool isLock) {
  return web::send(
      PacketSendGetJackpotHistoryListPacket{SendType::GetJackpotHistoryList, global().OwnerInfo.accountSeq,
                                            UserJackpotData().UserJackpotInfo()._season},
      isLock, [](const auto& reply) {
        if (reply) UserJackpotData().UpdateWinners(reply->historySeasonInfo, reply->historyWinnersInfo);
      });
}

engine::Routine announceWithWinners(P_GC_JACKPOT_BUY reply) {
  co_await askWinners(web::locked);
  publish(reply);
}

void take(const USER_JACKPOT_INFO& info, int64_t accumulatedVey) {
  UserJackpotData().UpdateUserJackpotInfo(info, util::IsNormalStampUser());
  UserJackpotData().UpdateAccumedVey(accumulatedVey);
}
const net::OnMessage handlers[] = {net::OnMessage([](const P_GC_REFRESH_JACKPOT_INFO& told) {
                                     take(told._info, told._accumedVey);
                                     askWinners(web::unlocked);
                                   }),
                                   net::OnMessage([](const P_GC_JACKPOT_BUY& reply) {
                                     take(reply._info, reply._accumedVey);
                                     engine::startFree(announceWithWinners(reply), "Jackpot");
                                   }),
                                   net::OnMessage([](const P_GC_JACKPOT_RECEIVE_HISTORY_REWARD& reply) {
                                     UserJackpotData().UpdateHistoryReward(reply.season);
                                     publish(reply);
                                   })};

const LobbyButton button{LobbyPlace::menu,
                         "Btn/btn_luckypot",
                         {.open =
                              [] {
                                if (UserJackpotData().IsEnable()) {
                                  PopupManager::ShowPopupEx({.popupType = PopupType::JACKPOT});
                                } else {
                                  PopupManager::ShowToastID("jackpot_closed");
                                  NetworkProcess::Send_CG_REFRESH_USER_JACKPOT_INFO();
                                }
                              },
                          .isMarked =
                              [] {
                                return UserJackpotData().IsExistHistoryReward() ||
                                       UserJackpotData().IsCanPlayJackot(*tables().JackpotAmountInfo);
                              }}};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_REFRESH_USER_JACKPOT_INFO() { return net::send(P_CG_REFRESH_JACKPOT_INFO()); }
net::Sent Send_CG_JACKPOT_BUY() { return net::send(P_CG_JACKPOT_BUY()); }
net::Sent Send_CG_JACKPOT_RECEIVE_HISTORY_REWARD(int32_t historySeason) {
  return net::send(P_CG_JACKPOT_RECEIVE_HISTORY_REWARD{.season = historySeason});
}

}  // namespace NetworkProcess
