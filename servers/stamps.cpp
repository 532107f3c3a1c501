#include "servers/stamps.h"

#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_membership.h"
#include "data/records/stamp_types.h"
#include "data/tables/data_manager.h"
#include "net/messages/attendance.h"
#include "net/messages/login.h"
#include "net/messages/membership.h"
#include "servers/mailbox.h"
#include "servers/servers.h"
#include "servers/strict.h"
#include "servers/trade.h"

namespace servers {
namespace {

using Kind = Define::USER_STAMP_TYPE;
constexpr int32_t cardSize = 7, membershipCardSize = 28, trialClass = 1;

int64_t now(const Player& player) { return player.servers.clock.now(); }
int64_t today(const Player& player) { return player.servers.clock.today(); }

// A table has the rows of several periods. These are the present one's.
template <class Row>
std::vector<const Row*> current(const Player& player, const data::TableList<Row>* rows) {
  if (rows == nullptr) return {};
  int64_t begun = -1;
  for (const Row& row : *rows)
    if (row.startTime <= now(player)) begun = std::max<int64_t>(begun, row.startTime);
  return data::allWhere(*rows, [=](const Row& row) { return row.startTime == begun; });
}

// Newcomers have four kinds of cards, a week each. After that, and after a return, they are like all others.
void renew(USER_STAMP_INFO& kind, const Clock& clock) {
  while (clock.now() >= kind.limitTime)
    if (kind.type >= Kind::NEWBIE_1WEEK && kind.type < Kind::NEWBIE_4WEEK)
      kind = {kind.type + 1, kind.limitTime + week};
    else
      kind = {Kind::NORMAL, clock.tomorrow()};
}

// Begins new cards where the old ones have run out.
DailyStamps& stampsOf(Player& player) {
  DailyStamps& own = player.state<DailyStamps>();
  renew(own.kind, player.servers.clock);
  if (!player.servers.state<DailyLife>().isOn) return own;
  if (now(player) >= own.week.resetNextTime) {
    own.week.type = own.kind.type;
    own.week.stampCount = 0;
    own.week.stampTime = today(player) - 1;
    own.week.resetNextTime = today(player) + week;
  }
  if (now(player) >= own.month.resetNextTime) {
    own.month.type = own.kind.type;
    own.month.accumulateDay = own.month.rewardID = 0;
    own.month.resetNextTime = today(player) + 4 * week;
  }
  return own;
}

const OnUserInfo tell{[](Player& player, P_GC_LOGIN_USER_INFO& login) {
  DailyStamps& own = stampsOf(player);
  login.comebackUserEquipSetting =
      player.kind == AccountKind::returning && !std::exchange(own.isGreeted, true) ? 1 : 0;
  login.userStampInfo = own.kind;
  login.userWeekStampInfo = own.week;
  login.userMonthStampAttendRewardInfo = own.month;
}};

void tellKind(Player& player) {
  P_GC_REFRESH_STAMP_INFO reply;
  reply.userStampInfo = stampsOf(player).kind;
  player.send(reply);
}
const Answer kind{[](Player& player, const P_CG_REFRESH_STAMP_INFO&) { tellKind(player); }};

const Answer stamp{[](Player& player, const P_CG_USE_WEEK_STAMP&) {
  DailyStamps& own = stampsOf(player);
  const auto rows = current(
      player, stampType::choose(own.week.type, tables()._newbieWeekStampInfoList,
                                tables()._comebackWeekStampInfoList, tables()._normalWeekStampInfoList));
  if (own.week.stampCount >= std::min<int64_t>(cardSize, std::ssize(rows)) ||
      own.week.stampTime >= now(player))
    return player.refuse(PACKET_ERROR_CODE::ERROR_USE_WEEK_STAMP);
  const WEEK_STAMP_INFO& row = *rows[own.week.stampCount];
  ++own.week.stampCount;
  mail(player, row.rewardItemInfo);
  if (row.vipGrade > 0 && vipOf(player).grade >= row.vipGrade) mail(player, row.rewardItemInfo_vip);
  own.week.stampTime = today(player) + day - 1;
  ++own.month.accumulateDay;
  P_GC_USE_WEEK_STAMP reply;
  reply.info = own.week;
  reply.monthAttendBonusInfo = own.month;
  player.send(reply);
}};

const Answer bonus{[](Player& player, const P_CG_USE_MONTH_STAMP_ATTEND_BONUS&) {
  USER_MONTH_STAMP_ATTEND_BONUS& own = stampsOf(player).month;
  const auto rows = current(
      player, stampType::choose(own.type, tables()._newbieAttendBonusInfoList,
                                tables()._comebackAttendBonusInfoList, tables()._normalAttendBonusInfoList));
  for (const ATTEND_BONUS_INFO* row : rows) {
    if (row->id <= own.rewardID) continue;
    if (row->countDay > own.accumulateDay) break;
    own.rewardID = row->id;
    mail(player, row->rewardItemInfo);
    P_GC_USE_MONTH_STAMP_ATTEND_BONUS reply;
    reply.info = own;
    return player.send(reply);
  }
  player.refuse(PACKET_ERROR_CODE::ERROR_CG_USE_MONTH_STAMP_ATTEND_BONUS);
}};

const Answer month{[](Player& player, const P_CG_MONTH_STAMP_ATTEND_BONUS_INFO&) {
  P_GC_MONTH_STAMP_ATTEND_BONUS_INFO reply;
  reply.info = stampsOf(player).month;
  player.send(reply);
}};

// --- memberships

// The tables have two groups of benefits, which take turns by the month.
int32_t groupOf(int64_t time) { return dateOf(time).tm_mon % 2 == 1 ? 1 : 2; }

void tellMembership(Player& player) {
  P_GC_USER_MEMBERSHIP_INFO reply;
  reply.info = membershipOf(player);
  player.send(reply);
}
const Answer membership{[](Player& player, const P_CG_USER_MEMBERSHIP_INFO&) { tellMembership(player); }};

const Answer schedule{[](Player& player, const P_CG_REFRESH_MEMBERSHIP_SCHEDULE&) {
  constexpr int64_t preview = 5 * day;
  P_GC_REFRESH_MEMBERSHIP_SCHEDULE reply;
  const int64_t begin = monthBegins(now(player)), end = monthBegins(now(player), 1);
  reply.scheduleInfo = {groupOf(begin), begin, begin - preview, groupOf(end), end, end - preview};
  player.send(reply);
}};

const Answer membershipStamp{[](Player& player, const P_CG_USE_MEMBERSHIP_STAMP&) {
  USER_MEMBERSHIP_INFO& own = membershipOf(player);
  const auto* row = data::firstWhere(tables()._membershipStampList, [&](const MEMBERSHIP_STAMP_INFO& one) {
    return one.classType == own.classType && one.groupId == own.groupID && one.day == own.stampValue + 1;
  });
  if (!row || own.stampValue >= membershipCardSize || own.stampResetTime >= now(player))
    return player.refuse(PACKET_ERROR_CODE::ERROR_USER_MEMBERSHIP);
  ++own.stampValue;
  own.stampResetTime = today(player) + day - 1;
  mail(player, row->rewardInfo);
  P_GC_USE_MEMBERSHIP_STAMP reply;
  reply.membershipInfo = own;
  player.send(reply);
}};

USER_STAMP_INFO firstKind(const Player& player) {
  switch (player.kind) {
    case AccountKind::newPlayer:
      return {Kind::NEWBIE_1WEEK, today(player) + 7 * day};
    case AccountKind::returning:
      return {Kind::COMEBACK_NONE_CASHER,
              today(player) + tables()._comebackUserInfo->comebackStampLimitDay * day};
    default:
      return {Kind::NORMAL, today(player) + day};
  }
}

}  // namespace

DailyStamps::DailyStamps(Player& player) {
  const int64_t midnight = today(player) + day;
  kind = firstKind(player);
  const bool isNew = kind.type != Kind::NORMAL;
  week.type = month.type = kind.type;
  week.stampCount = isNew ? 0 : 3;
  week.stampTime = today(player) - 1;
  week.resetNextTime = today(player) + (cardSize - week.stampCount) * day;  // there is a day for each stamp
  month.accumulateDay = isNew ? 0 : 13;
  month.rewardID = isNew ? 0 : 1;
  month.resetNextTime = today(player) + (isNew ? 28 : 15) * day;
  if (!player.servers.state<DailyLife>().isOn) {
    constexpr int64_t tenYears = 3650 * day;
    ++week.stampCount;
    week.stampTime = midnight + tenYears;
    month.accumulateDay = 1;
    month.rewardID = 0;
  }
}

Membership::Membership(Player& player) {
  if (!player.servers.state<DailyLife>().isOn) return;
  isTrial = player.kind == AccountKind::newPlayer || player.kind == AccountKind::returning;
  if (isTrial) {
    const USER_STAMP_INFO& stamps = player.state<DailyStamps>().kind;
    info = {.groupID = groupOf(now(player)),
            .classType = trialClass,
            .resetTime = stampType::trialEnd(stamps.type, stamps.limitTime),
            .currentPoint = 30};
  }
  if (player.kind != AccountKind::sample) return;
  info = {.groupID = groupOf(now(player)),
          .classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_W + 2,
          .resetTime = monthBegins(now(player), 1),
          .currentPoint = 80,
          .accumulatePoint = 17,
          .stampValue = 9,
          .stampResetTime = today(player) - 1};
}

bool isStampDue(Player& player) {
  const USER_MEMBERSHIP_INFO& member = membershipOf(player);
  const bool hasCard = member.classType > 0 && member.stampValue < membershipCardSize;
  return stampsOf(player).week.stampTime < now(player) || (hasCard && member.stampResetTime < now(player));
}

void makeMember(Player& player) {
  player.state<Membership>().info = {.groupID = 1,
                                     .classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_SS,
                                     .stampResetTime = std::numeric_limits<int64_t>::max()};
}

USER_MEMBERSHIP_INFO& membershipOf(Player& player) {
  auto& [own, isTrial] = player.state<Membership>();
  while (own.resetTime != 0 && own.resetTime <= now(player)) {
    const int64_t begin = own.resetTime;
    // The client goes by the kind of stamps to know a trial, and asks for it only while the membership lasts.
    const bool endsTrial = std::exchange(isTrial, false);
    if (endsTrial && hearsUnasked(player)) tellKind(player);
    // What was bought during a trial counts from the next month on.
    const bool isWithinMonth = endsTrial && begin != monthBegins(begin);
    const int32_t next = isWithinMonth ? 0 : own.NextClassType();
    const MEMBERSHIP_INFO* row = tables().GetMembershipInfoTable().find(next);
    own = {.groupID = groupOf(begin),
           .classType = next,
           .resetTime = monthBegins(begin, 1),
           .currentPoint = row ? row->classPoint : 0,
           .accumulatePoint = isWithinMonth ? own.accumulatePoint : 0,
           .stampResetTime = today(player) - 1};
  }
  return own;
}

void countForMembership(Player& player, int32_t dollars) {
  if (!player.servers.state<DailyLife>().isOn) return;
  USER_MEMBERSHIP_INFO& own = membershipOf(player);
  const int64_t nextMonth = monthBegins(now(player), 1);
  if (own.resetTime == 0) {  // the player has never been a member
    own.groupID = groupOf(now(player));
    own.resetTime = nextMonth;
  }
  own.accumulatePoint += dollars;
  // A trial gives way to what was bought.
  if (own.NextClassType() > 0) own.resetTime = std::min(own.resetTime, nextMonth);
  if (hearsUnasked(player)) tellMembership(player);
}

// The client's own look-up asks whether the player of this program is a member.
const MEMBERSHIP_BENEFITS* benefitOf(Player& player, int32_t benefit) {
  const USER_MEMBERSHIP_INFO& own = membershipOf(player);
  return data::firstWhere(tables().GetMembershipBenefitsList(own.groupID, own.classType),
                          [benefit](const auto& row) { return row.contentsType == benefit; });
}

bool spendMembershipPoints(Player& player, int64_t points) {
  USER_MEMBERSHIP_INFO& own = membershipOf(player);
  if (points < 0 || own.currentPoint < points) return false;
  own.currentPoint -= int32_t(points);
  if (hearsUnasked(player)) tellMembership(player);
  return true;
}

bool payWithPoints(Player& player, int32_t benefit, int64_t times) {
  const MEMBERSHIP_BENEFITS* row = benefitOf(player, benefit);
  return row && times >= 1 && row->classValue <= membershipOf(player).currentPoint / times &&
         spendMembershipPoints(player, row->classValue * times);
}

}  // namespace servers
