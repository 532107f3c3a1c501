#include "servers/gambler_season.h"

#include <algorithm>

#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "servers/friends.h"
#include "servers/mailbox.h"
#include "servers/servers.h"

namespace servers {
namespace {

// The other people stand at fixed places, three of them at each: every ranking names another one.
constexpr int64_t places = 19, peoplePerPlace = 3, placeOfSample = 4;

USER_GAMBLER_INFO standingAt(int64_t place) {
  const int64_t ahead = placeOfSample - place;
  return {.gamblerExp = std::max<int64_t>(0, 340 + ahead * 80),
          .gamblerContinuosWinMaxCount = std::max(0, 6 + static_cast<int32_t>(ahead)),
          .gamblerAccumulateVey = std::max<int64_t>(0, 84'000'000 + ahead * 5'000'000)};
}

struct Season {
  explicit Season(Player& player) {
    if (player.kind == AccountKind::other)
      info = standingAt((player.id - player.servers.person(0).id) / peoplePerPlace);
    else if (player.kind != AccountKind::newPlayer)
      info = standingAt(placeOfSample);
  }
  USER_GAMBLER_INFO info;
};

int32_t levelOf(const USER_GAMBLER_INFO& info) { return tables().ExpToUserGamblerLevel(info.gamblerExp); }

const OnUserInfo gambler{
    [](Player& player, P_GC_LOGIN_USER_INFO& login) { login.userGamblerInfo = gamblerOf(player); }};

const WebAnswer ranking("/friend/GetGamblerRankList", [](const WebRequest& request) {
  enum RankType { byLevel = 1, byStreak };
  const int64_t type = request.number("rankType");
  const auto scoreOf = [type](const USER_GAMBLER_INFO& info) -> int64_t {
    if (type == byLevel) return info.gamblerExp;
    return type == byStreak ? info.gamblerContinuosWinMaxCount : info.gamblerAccumulateVey;
  };
  Player& asker = request.player("userKey");
  const int64_t ownScore = scoreOf(gamblerOf(asker));
  boost::json::array list, own;
  const auto add = [&](const Player& user, int64_t score) {
    boost::json::object one = describe(user);
    one["rank"] = std::ssize(list) + 1;
    one["rankpoint"] = one["score"] = score;
    list.push_back(one);
  };
  const auto addOwn = [&] {
    own.push_back({{"rank_type", type}, {"ranking", std::ssize(list) + 1}, {"score", ownScore}});
    add(asker, ownScore);
  };
  for (int64_t place = 1; place <= places; ++place) {
    const int64_t score = scoreOf(standingAt(place));
    if (own.empty() && ownScore > 0 && ownScore >= score) addOwn();
    add(request.servers.person(static_cast<int>(place * peoplePerPlace + type - 1)), score);
  }
  if (own.empty() && ownScore > 0) addOwn();
  return success({{"rankType", type},
                  {"updateHour", request.servers.clock.now() % day / hour},
                  {"myRankInfo", own},
                  {"lstUserInfo", list}});
});

}  // namespace

USER_GAMBLER_INFO gamblerOf(Player& player) { return player.state<Season>().info; }

void tellGambler(Player& player) {
  P_GC_USER_GAMBLER_INFO told;
  told.accountSeq = player.id;
  told.userGamblerInfo = gamblerOf(player);
  player.send(told);
}

void gainSeasonExperience(Player& player, int64_t exp) {
  USER_GAMBLER_INFO& info = player.state<Season>().info;
  const int32_t before = levelOf(info);
  info.gamblerExp += exp;
  const int32_t reached = levelOf(info);
  if (reached <= before) return;
  info.gamblerLevelupTime = player.servers.clock.now();
  for (int32_t level = before + 1; level <= reached; ++level)
    if (const REWARD_ITEM_INFO& reward = tables().GetUserGamblerInfo(level)->rewardItemInfo;
        reward.reward_ItemType > 0)
      mail(player, reward, "mail_level");
  P_GC_USER_GAMBLER_LEVEL_UP notice;
  notice.level = reached - before;
  notice.userGamblerInfo = info;
  player.send(notice);
}

void countSeasonMatch(Player& player, bool isWon, int64_t vey) {
  USER_GAMBLER_INFO& info = player.state<Season>().info;
  ++info.gamblerPlayCount;
  info.gamblerContinuosWinCurrent = isWon ? info.gamblerContinuosWinCurrent + 1 : 0;
  info.gamblerContinuosWinMaxCount =
      std::max(info.gamblerContinuosWinMaxCount, info.gamblerContinuosWinCurrent);
  info.gamblerAccumulateVey += std::max<int64_t>(vey, 0);
}

int32_t experienceBonusOf(Player& player) {
  int32_t bonus = 0;
  if (const GAMBLER_INFO* level = tables().GetUserGamblerInfo(levelOf(gamblerOf(player))))
    for (const SYSTYPE_INFO& one : level->sysDataInfo)
      if (one.sysType == Define::SYS_BUFF_EVENT::SYS_BUFF_BONUS_EXP) bonus += one.sysValue;
  return bonus;
}

}  // namespace servers
