#include "servers/level_up.h"

#include "data/records/rows_channel.h"
#include "data/records/user_advertising.h"
#include "data/tables/data_manager.h"
#include "net/messages/lobby.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "servers/adverts.h"
#include "servers/mailbox.h"
#include "servers/missions.h"
#include "servers/servers.h"
#include "servers/strict.h"

namespace servers {
namespace {

struct Levels {
  USER_AD_LEVELUP_INFO gifts;  // by level: 1 where an advert still brings the rewards again
  int32_t untold = 0;          // the level that was reached while the player was away
};

void giveRewards(Player& player, int32_t level) {
  if (const USER_LEVEL_INFO* row = tables().GetUserLevelInfo(level))
    for (const REWARD_ITEM_INFO& reward : row->rewardInfo)
      if (reward.reward_ItemType > 0 && reward.reward_iteminfo_value > 0) mail(player, reward);
}

void tell(Player& player, int32_t level) {
  P_GC_USER_LEVEL_UP notice;
  notice.level = level;
  player.send(notice);
}

const OnUserInfo gifts{[](Player& player, P_GC_LOGIN_USER_INFO& login) {
  login.userAdLevelupInfo = player.state<Levels>().gifts;
}};
const OnLogin celebrate{[](Player& player) {
  const int32_t level = std::exchange(player.state<Levels>().untold, 0);
  if (level > 0 && hearsUnasked(player)) tell(player, level);
}};

const Answer offered{[](Player& player, const P_CG_REFRESH_AD_LEVELUP_INFO&) {
  P_GC_REFRESH_AD_LEVELUP_INFO reply;
  reply.info = player.state<Levels>().gifts;
  player.send(reply);
}};

const OnAdvertWatched watched{[](Player& player, AdvertClaim& claim) {
  if (claim.request.advertisingType != ADVERTISING_TYPE::AD_LEVELUP) return;
  auto& gifts = player.state<Levels>().gifts.levels;
  const int64_t level = claim.request.advertisingValue;
  claim.isRefused = level < 1 || level >= std::ssize(gifts) || gifts[level] < 1;
  if (claim.isRefused) return;
  gifts[level] = 0;
  claim.reply.adLevelup = int32_t(level);
  giveRewards(player, int32_t(level));
}};

}  // namespace

void gainExperience(Player& player, int64_t exp) {
  const int32_t before = tables().ExpToUserLevel(player.userInfo.exp);
  player.userInfo.exp += exp;
  const int32_t reached = tables().ExpToUserLevel(player.userInfo.exp);
  if (reached <= before) return;
  Levels& levels = player.state<Levels>();
  for (int32_t level = before + 1; level <= reached; ++level) {
    giveRewards(player, level);
    if (level < std::ssize(levels.gifts.levels)) levels.gifts.levels[level] = 1;
  }
  tellReachedLevels(player);
  if (player.isOnline())
    soon(player.servers, [&player, reached] { tell(player, reached); });
  else
    levels.untold = reached;
}

}  // namespace servers
