#include "commerce/shared/chance_games.h"

#include "app/event_states.h"
#include "app/game_global.h"
#include "app/player_status.h"
#include "app/schedules.h"
#include "app/timed_records.h"
#include "engine/log.h"
#include "net/game/handler_order.h"
#include "net/messages/adverts.h"
#include "net/messages/jackpot.h"
#include "net/messages/lobby_events.h"
#include "net/messages/mail.h"
#include "net/messages/mini_games.h"
#include "rules/alert_marks.h"
#include "ui/popup_manager.h"
#include "ui/ui_events.h"

using namespace NetworkProcess;

namespace {

const net::OnMessage oddRankRewarded{[](const P_GC_ODD_RANK_REWARD& reply) {
  schedules().UserOddRankingInfo = reply.rankInfo;
  schedules().OddRankingSchedule = reply.scheduleInfo;
}};

const net::OnMessage cardTurned{[](const P_GC_MATCHING_CARD_RUN& reply) {
  USER_MATCHING_CARD_INFO& board = eventStates().UserMatchingCardInfo;
  if (reply.slot < 0 || reply.slot >= std::ssize(board.cardIds))
    return engine::logError("GC_MATCHING_CARD_RUN: there is no slot " + std::to_string(reply.slot));
  board.cardIds[reply.slot] = reply.id;
  board.firstReward = reply.firstReward;
  const int32_t turned = board.openCount + 1;
  board.openCount = turned % 2;
  if (turned == 2) --board.remainCount;
  publish(EVENT_MATCHING_CARD_INFO{reply.slot, turned, reply.firstReward, reply.reward});
}};

const net::OnMessage anotherTry{[](const P_GC_USE_ADVERTISING& reply) {
  if (reply.advertisingType == ADVERTISING_TYPE::AD_MATCHING_CARD) Send_CG_REFRESH_MATCHING_CARD_INFO();
}};

const TimedRecord hands{{.ask = Send_CG_REFRESH_RPS_INFO,
                         .end = [] { return userRPSInfo().nextResetTime; },
                         .login = net::LoginStep::rockPaperScissors}};
const net::OnMessage handsTold{[](const P_GC_REFRESH_RPS_INFO& told) { userRPSInfo() = told.info; }};
const net::OnMessage handPlayed{[](const P_GC_PLAY_RPS& reply) {
  userRPSInfo().runCount = reply._runCount;
  userRPSInfo().winStreak = reply._winStreak;
}};
const net::OnMessage streakRewarded{
    [](const P_GC_REWARD_RPS_STREAK& reply) { userRPSInfo().winStreakRewardId = reply._winStreakRewardId; }};

const net::OnMessage tokenDrawn{
    [](const P_GC_GP_GACHA_RUN& reply) { eventStates().UserGPGachaInfo = reply._info; }};
const net::OnMessage tokensSpent{
    [](const P_GC_GP_GACHA_TOKEN_REWARD& reply) { eventStates().UserGPGachaInfo = reply._info; }};

const net::OnMessage stepped{
    [](const P_GC_STEPPING_STONE_RUN& reply) { global().ownRecords().UserSteppingStoneInfo = reply._info; }};

const net::OnMessage thrown{[](const P_GC_UP_DOWN_THROW& reply) {
  eventStates().UserUpDownInfo = reply._info;
  publish(EVENT_REFRESH_UPDOWN{.isImmediate = true});
}};
const net::OnMessage guessed{[](const P_GC_UP_DOWN_SELECT& reply) {
  eventStates().UserUpDownInfo = reply._info;
  EVENT_REFRESH_UPDOWN event;
  for (size_t slot = 0; slot < reply._reward.size(); ++slot)
    if (reply._reward[slot].itemType > 0) event._reward[slot] = reply._reward[slot];
  publish(event);
}};

engine::Routine announceWithWinners(P_GC_JACKPOT_BUY reply) {
  co_await refreshJackpotWinners();
  publish(reply);
}
const net::OnMessage jackpotPlayed{[](const P_GC_JACKPOT_BUY& reply) {
  UserJackpotData().UpdateUserJackpotInfo(reply._info, util::IsNormalStampUser());
  UserJackpotData().UpdateAccumedVey(reply._accumedVey);
  engine::startFree(announceWithWinners(reply), "Jackpot");
}};
const net::OnMessage jackpotTaken{[](const P_GC_JACKPOT_RECEIVE_HISTORY_REWARD& reply) {
  UserJackpotData().UpdateHistoryReward(reply.season);
  publish(reply);
}};

// --- the event guide's mark

template <class... Replies>
struct MarksFollow {
  net::OnMessage handlers[sizeof...(Replies)] = {
      net::OnMessage([](const Replies&) { marksChanged()(); }, net::afterOthers)...};
};
const MarksFollow<P_GC_REFRESH_MATCHING_CARD_INFO, P_GC_MATCHING_CARD_RUN, P_GC_REFRESH_RPS_INFO,
                  P_GC_PLAY_RPS, P_GC_REWARD_RPS_STREAK, P_GC_REFRESH_GP_GACHA_INFO, P_GC_GP_GACHA_RUN,
                  P_GC_GP_GACHA_TOKEN_REWARD, P_GC_REFRESH_STEPPING_STONE_INFO, P_GC_STEPPING_STONE_RUN,
                  P_GC_REFRESH_UP_DOWN_INFO, P_GC_UP_DOWN_THROW, P_GC_UP_DOWN_SELECT>
    marks;

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_ODD_RANK_REWARD() { return net::send(P_CG_ODD_RANK_REWARD()); }
net::Sent Send_CG_REWARD_RPS_STREAK() { return net::send(P_CG_REWARD_RPS_STREAK()); }
net::Sent Send_CG_GP_GACHA_RUN() { return net::send(P_CG_GP_GACHA_RUN()); }
net::Sent Send_CG_UP_DOWN_THROW() { return net::send(P_CG_UP_DOWN_THROW()); }
net::Sent Send_CG_JACKPOT_BUY() { return net::send(P_CG_JACKPOT_BUY()); }

net::Sent Send_CG_USER_MATCHING_CARD_RUN(int32_t slotId) {
  return net::send(P_CG_MATCHING_CARD_RUN{.slotId = slotId});
}

net::Sent Send_CG_PLAY_RPS(int32_t mode) { return net::send(P_CG_PLAY_RPS{.selectValue = mode}); }

net::Sent Send_CG_GP_GACHA_TOKEN_REWARD(const std::vector<int32_t>& tokenIds) {
  return net::send(P_CG_GP_GACHA_TOKEN_REWARD{._tokenIds = tokenIds});
}

net::Sent Send_CG_STEPPING_STONE_RUN(int32_t stepId) {
  return net::send(P_CG_STEPPING_STONE_RUN{._stepId = stepId});
}

net::Sent Send_CG_UP_DOWN_SELECT(int32_t slotIndex) {
  return net::send(P_CG_UP_DOWN_SELECT{._slot = slotIndex});
}

net::Sent Send_CG_JACKPOT_RECEIVE_HISTORY_REWARD(int32_t historySeason) {
  return net::send(P_CG_JACKPOT_RECEIVE_HISTORY_REWARD{.season = historySeason});
}

}  // namespace NetworkProcess
