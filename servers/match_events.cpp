// Two events: acorns are found in each match that is won, and ten wins in a row on one map bring a prize at
// every second.
#include "servers/match_events.h"

#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "servers/mailbox.h"
#include "servers/servers.h"

namespace servers {
namespace {

constexpr int32_t acornsForWin = 2;

void payStep(Player& player, const data::TableList<DROP_REWARD_TABLE>& track, int64_t acorns) {
  for (const DROP_REWARD_TABLE& row : track)
    if (row.limit_value == acorns)
      mail(player, {row.reward_itemtype, row.reward_iteminfo, row.reward_iteminfo_value,
                    row.mail_nickname_index, row.mail_message_index});
}

// They count on two tracks: a round that begins anew when it is full, and a ladder.
void findAcorns(Player& player, int32_t found) {
  player.record.lastGainDropRewardCount = found;
  const auto& round = tables()._repeat_drop_reward;
  if (found < 1 || round.empty()) return;
  const int64_t length = (round.end() - 1)->limit_value;
  USER_PRIVILEGE_INFO& held = player.privilege;
  for (int32_t acorn = 0; acorn < found; ++acorn) {
    payStep(player, tables()._accrue_drop_reward, ++held.dropreward_accrue_value);
    payStep(player, round, ++held.dropreward_repeat_value);
    if (held.dropreward_repeat_value >= length) held.dropreward_repeat_value = 0;
  }
  P_GC_DROP_REWARD notice;
  notice.dropreward_accrue_value = held.dropreward_accrue_value;
  notice.dropreward_repeat_value = held.dropreward_repeat_value;
  notice.gainDropReward = found;
  player.send(notice);
}

struct TenWins {
  explicit TenWins(Player& player) {
    info.eventEndTime = info.popupEndTime = player.servers.clock.today() + week;
  }
  USER_CUSTOM_EVENT_INFO info;
};

const OnUserInfo tell{[](Player& player, P_GC_LOGIN_USER_INFO& login) {
  login.customeventInfo = player.state<TenWins>().info;
}};

// Each prize is paid once, however many attempts the player needs.
void countTowardsTen(Player& player, int32_t mapID, bool isWon) {
  USER_CUSTOM_EVENT_INFO& event = player.state<TenWins>().info;
  if (mapID != tables()._customEventInfo->mapID || event.success ||
      player.servers.clock.now() >= event.eventEndTime)
    return;
  USER_GAME_RECORD& record = player.record;
  record.lastWin = isWon;
  record.continuous_master_win = isWon ? record.continuous_master_win + 1 : 0;
  const auto& prizes = tables()._lstCustomEventReward;
  const auto prize = std::ranges::find(prizes, record.continuous_master_win, &CUSTOM_EVENT_REWARD::winCount);
  if (prize == prizes.end() || prize->rewardItem[0].reward_ItemType < 1) return;
  event.success = record.continuous_master_win >= std::ssize(event.value);
  int32_t& state = event.value.at(prize->winCount - 1);
  constexpr int32_t paid = Define::CUSTOM_EVENT_VALUE_STATE::CUSTOM_EVENT_VALUE_REWARD;
  if (std::exchange(state, paid) == paid) return;
  for (const REWARD_ITEM_INFO& reward : prize->rewardItem)
    if (reward.reward_ItemType > 0) mail(player, reward);
  P_GC_CUSTOM_EVENT_REWARD notice;
  notice.customEventInfo = event;
  player.send(notice);
}

}  // namespace

void countForEvents(Player& player, int32_t mapID, bool isWon) {
  findAcorns(player, isWon ? acornsForWin : 0);
  countTowardsTen(player, mapID, isWon);
}

}  // namespace servers
