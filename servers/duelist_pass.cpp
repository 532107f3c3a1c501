#include "servers/duelist_pass.h"

#include "data/records/rows_duelist.h"
#include "data/records/rows_membership.h"
#include "data/tables/data_manager.h"
#include "net/messages/login.h"
#include "net/messages/season_pass.h"
#include "servers/mailbox.h"
#include "servers/servers.h"
#include "servers/stamps.h"
#include "servers/trade.h"

namespace servers {
namespace {

constexpr int64_t seasonLength = 28 * day;

// The tables have rows of their own for newcomers' passes.
int32_t stampTypeOf(const USER_DUELIST_INFO& own) {
  using Stamp = Define::USER_STAMP_TYPE;
  return own.id > DUELIST_TYPE::PREMIUM_SPECIAL ? Stamp::NEWBIE_1WEEK : Stamp::NORMAL;
}

const DUELIST_PASS_REWARD_INFO* levelOf(const USER_DUELIST_INFO& own, int32_t level) {
  return data::firstWhere(tables().DuelistPassRewardInfos, [&](const DUELIST_PASS_REWARD_INFO& row) {
    return row.group == own.groupID && row.userStampType == stampTypeOf(own) && row.level == level;
  });
}

// The best of the three tracks that the player's pass pays; Max without a pass.
int32_t trackOf(const USER_DUELIST_INFO& own) {
  const auto* match = data::firstWhere(tables().DuelistPassIDMatchInfos,
                                       [&](const auto& row) { return row.shopID == own.id; });
  return match ? match->eDuelistPassID : EDuelistPassID::Max;
}

const DUELIST_PASS_INFO* termsOf(const USER_DUELIST_INFO& own) {
  return data::firstWhere(tables().DuelistPassInfos, [&](const DUELIST_PASS_INFO& row) {
    return row.eDuelistPassID == trackOf(own) && row.userStampType == stampTypeOf(own);
  });
}

// Up to which level the player has taken the rewards of that track.
int32_t& rewardedLevel(USER_DUELIST_INFO& own, int32_t track) {
  if (track == EDuelistPassID::Free) return own.rewardLevelFree;
  return track == EDuelistPassID::Special ? own.rewardLevelSpecial : own.rewardLevelPrimium;
}

int64_t seasonNow(const Player& player) { return player.servers.clock.now() / seasonLength; }

// After its end a pass gives way to the season's, which begins at level 0. A newcomer's has an end of its own.
USER_DUELIST_INFO& passOf(Player& player) {
  auto& [own, season] = player.state<SeasonPass>();
  const int64_t present = seasonNow(player);
  const bool isNewcomers = own.id > DUELIST_TYPE::PREMIUM_SPECIAL;
  if (isNewcomers ? player.servers.clock.now() >= own.limitTime : season != present)
    own = {.groupID = own.groupID};
  season = present;
  return own;
}

const OnUserInfo tell{
    [](Player& player, P_GC_LOGIN_USER_INFO& login) { login.userDuelistInfo = passOf(player); }};

const Answer refresh{[](Player& player, const P_CG_REFRESH_DUELIST_INFO&) {
  P_GC_REFRESH_DUELIST_INFO reply;
  reply.userDuelistInfo = passOf(player);
  player.send(reply);
}};

const Answer schedule{[](Player& player, const P_CG_REFRESH_DUELIST_SCHEDULE&) {
  P_GC_REFRESH_DUELIST_SCHEDULE reply;
  reply.endTime = (seasonNow(player) + 1) * seasonLength;
  player.send(reply);
}};

const Answer reward{[](Player& player, const P_CG_REWARD_DUELIST& request) {
  USER_DUELIST_INFO& own = passOf(player);
  const int32_t track = trackOf(own);
  if (request.id < EDuelistPassID::Free || request.id >= EDuelistPassID::Max ||
      track == EDuelistPassID::Max || request.id > track)
    return player.refuse(PACKET_ERROR_CODE::ERROR_REWARD_DUELIST);
  int32_t& taken = rewardedLevel(own, request.id);
  const DUELIST_PASS_REWARD_INFO* row = taken < own.level ? levelOf(own, taken + 1) : nullptr;
  if (!row) return player.refuse(PACKET_ERROR_CODE::ERROR_REWARD_DUELIST);
  ++taken;
  const REWARD_ITEM_INFO& item = row->rewardInfos[request.id];
  mail(player, item);
  P_GC_REWARD_DUELIST reply;
  reply.rewardItem = {item.reward_ItemType, item.reward_iteminfoID, item.reward_iteminfo_value};
  reply.userDuelistInfo = own;
  reply.id = request.id;
  player.send(reply);
}};

const Answer buyLevel{[](Player& player, const P_CG_LEVELUP_DUELIST&) {
  USER_DUELIST_INFO& own = passOf(player);
  const DUELIST_PASS_REWARD_INFO* next = levelOf(own, own.level + 1);
  const DUELIST_PASS_INFO* terms = termsOf(own);
  if (!next || !terms ||
      !pay(player, terms->buyPointType, (next->levelPoint - own.point) * terms->buyPointValue,
           terms->buyPointID))
    return player.refuse(PACKET_ERROR_CODE::ERROR_LEVELUP_DUELIST);
  ++own.level;
  own.point = 0;
  tellWallet(player);
  P_GC_LEVELUP_DUELIST reply;
  reply.userDuelistInfo = own;
  player.send(reply);
}};

}  // namespace

SeasonPass::SeasonPass(Player& player) {
  season = seasonNow(player);
  info.groupID = 1;
  if (player.kind == AccountKind::newPlayer) return;
  info.level = 4;
  info.point = 120;
  info.rewardLevelFree = 2;
}

int32_t gainPassPoints(Player& player) {
  USER_DUELIST_INFO& own = passOf(player);
  const DUELIST_PASS_INFO* terms = termsOf(own);
  if (!terms || !levelOf(own, own.level + 1)) return 0;
  const auto* more = benefitOf(player, Define::MEMBERSHIP_BENEFITS_TYPE::GAMBLER);
  const int32_t gain = terms->point + (more ? more->classValue : 0);
  own.point += gain;
  const DUELIST_PASS_REWARD_INFO* next = levelOf(own, own.level + 1);
  while (next && own.point >= next->levelPoint) {
    own.point -= next->levelPoint;
    ++own.level;
    next = levelOf(own, own.level + 1);
  }
  return gain;
}

void sellPass(Player& player, int32_t passType) {
  int32_t& own = passOf(player).id;
  own = std::max(own, passType);  // a payment that was held up may come after that for a better pass
}

}  // namespace servers
