/*
 * Keeps the record of rewards for staying and derives the steps from it. Both replies pass through
 * take, which stores the record and restarts the local count of seconds. elapsed adds that count
 * to the servers' total, and reached and untilNext measure the rows against the sum. They are
 * worked out anew at each call, so they follow the clock without a stored result.
 */
#include "missions/guide/connect_reward.h"

#include "app/timed_records.h"
#include "core/time_manager.h"
#include "data/records/define_types.h"
#include "data/records/rows_attendance.h"
#include "data/records/stamp_types.h"
#include "data/tables/data_manager.h"
#include "data/tables/season_groups.h"
#include "engine/log.h"
#include "net/messages/attendance.h"
#include "rules/alert_marks.h"
#include "session/keep_alive.h"

namespace {

void take(const USER_CONNECT_KEEP_REWARD& info) {
  connectReward().info = info;
  // The new total already holds the time up to now; without the restart, elapsed would count those
  // seconds twice.
  TimeManager::ReSetConnectRewardTime();
  marksChanged()();
}

const net::OnMessage claimed{[](const P_GC_USER_CONNECT_KEEP_REWARD& reply) { take(reply.info); }};
const net::OnMessage told{[](const P_GC_USER_CONNECT_KEEP_REWARD_INFO& reply) {
  take(reply.info);
  NetworkProcess::Send_CG_SERVER_TIME();
}};
const TimedRecord today{{.ask = NetworkProcess::Send_CG_USER_CONNECT_KEEP_REWARD_INFO,
                         .end = [] { return connectReward().info.nextResetTime; },
                         .login = net::LoginStep::connectKeepReward}};

const data::TableList<CONNECT_REWARD_INFO>* tableOf(int32_t userType) {
  const auto* table =
      stampType::choose(userType, tables()._connectRewardInfoNewbieList,
                        tables()._connectRewardInfoComebackList, tables()._connectRewardInfoNormalList);
  if (table == nullptr) engine::logErrorOnce("_userType == Enum default: " + std::to_string(userType));
  return table;
}

}  // namespace

int64_t ConnectReward::elapsed() const { return info.accumulateSecond + TimeManager::ConnectRewardTime(); }

std::vector<const CONNECT_REWARD_INFO*> ConnectReward::steps() const {
  const auto* table = tableOf(info.type);
  // Without a table there are no steps, and reached and untilNext both come to 0.
  if (table == nullptr) return {};
  std::vector<const CONNECT_REWARD_INFO*> rows = data::begunLast(*table);
  std::ranges::stable_sort(rows, {}, &CONNECT_REWARD_INFO::id);
  return rows;
}

int32_t ConnectReward::reached() const {
  const auto rows = steps();
  // A step is reached when the time equals its count_Second. With rows at 60, 300 and 900 and 300
  // seconds elapsed, the first row still ahead has index 2, so two are reached. The search needs
  // times that rise with the id.
  const auto next =
      std::ranges::find_if(rows, [e = elapsed()](const auto* row) { return row->count_Second > e; });
  return int32_t(next - rows.begin());
}

int64_t ConnectReward::untilNext() const {
  const auto rows = steps();
  const size_t next = reached();
  // In that example 600 seconds remain. After the last step the answer is 0, which watch reads as
  // nothing ahead.
  return next < rows.size() ? rows[next]->count_Second - elapsed() : 0;
}

bool ConnectReward::isFor(const USER_GUIDE_POPUP& entry) const {
  const stampType::Rewards meant = stampType::rewardsOf(entry.userType);
  // An entry whose user type has no rewards of its own suits everybody; otherwise its group must
  // match that of the player's record.
  return meant == stampType::Rewards::none || meant == stampType::rewardsOf(info.type);
}

namespace NetworkProcess {
net::Sent Send_CG_USER_CONNECT_KEEP_REWARD() { return net::send(P_CG_USER_CONNECT_KEEP_REWARD()); }
net::Sent Send_CG_USER_CONNECT_KEEP_REWARD_INFO() { return net::send(P_CG_USER_CONNECT_KEEP_REWARD_INFO()); }
}  // namespace NetworkProcess
