// What watched adverts pay, and how often they can be watched.
#include "servers/adverts.h"

#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "servers/mailbox.h"
#include "servers/pages.h"
#include "servers/servers.h"
#include "servers/strict.h"

namespace servers {
namespace {

struct Watched {
  std::map<int32_t, USER_ADVERTISING_INFO> byType;
};

// The client's stand-in for adverts asks this before it shows any.
const WebAnswer paysForAdverts("/billing/StandInAdverts",
                               [](const WebRequest&) { return json({{"status", 1}}); });

bool isStampCard(int32_t type) {
  return type == ADVERTISING_TYPE::AD_DAILY_NEWBIE_STAMP || type == ADVERTISING_TYPE::AD_DAILY_NORMAL_STAMP;
}

// Most types have one row. A stamp card has one for each step, and `value` is the step; AD_CASH_LEVEL has one
// for each of some levels, and the highest that the player has reached counts.
const ADS_INFO* advertFor(const Player& player, int32_t type, int32_t value) {
  if (isStampCard(type))
    return data::firstWhere(tables()._adsInfoList,
                            [=](const ADS_INFO& row) { return row.type == type && row.value == value; });
  if (type != ADVERTISING_TYPE::AD_CASH_LEVEL) return tables().GetAdsInfo(type);
  const int32_t level = tables().ExpToUserLevel(player.userInfo.exp);
  return data::lastWhere(tables()._adsInfoList,
                         [&](const ADS_INFO& row) { return row.type == type && row.value <= level; });
}

bool isMission(int32_t type) {
  using Ad = ADVERTISING_TYPE;
  return type == Ad::AD_NORMAL_MISSION_PLAY_INGAME || type == Ad::AD_NORMAL_MISSION_SHOW_ADS ||
         type == Ad::AD_CONTENTS_MISSION_NEWBIE || type == Ad::AD_CONTENTS_MISSION_COMBACK ||
         (type >= Ad::AD_MISSION_ADD_1 && type <= Ad::AD_NORMAL_MISSION_SHOW_ADS_ADD_3);
}

USER_ADVERTISING_INFO& countOf(Player& player, const ADS_INFO& row) {
  const Clock& clock = player.servers.clock;
  USER_ADVERTISING_INFO& count = player.state<Watched>().byType[row.type];
  if (count.resetTime <= clock.now())
    count = {.type = row.type, .resetTime = clock.today() + row.reset_coolTime * day};
  return count;
}

const Answer watched{[](Player& player, const P_CG_USE_ADVERTISING& request) {
  const int64_t now = player.servers.clock.now();
  const ADS_INFO* row = advertFor(player, request.advertisingType, request.advertisingValue);
  if (!row || !row->IsOpen(now)) return player.refuse(PACKET_ERROR_CODE::ERROR_USE_ADVERTISING);
  USER_ADVERTISING_INFO& count = countOf(player, *row);
  P_GC_USE_ADVERTISING reply;
  AdvertClaim claim{request, reply};
  claim.isRefused = count.currentCount >= row->repeat_count || now < count.repeatTime ||
                    (isMission(row->type) && count.value < row->value) ||
                    (isStampCard(row->type) && count.value + 1 != row->value);
  if (!claim.isRefused) OnAdvertWatched::tell(player, claim);
  if (claim.isRefused) return player.refuse(PACKET_ERROR_CODE::ERROR_USE_ADVERTISING);
  ++count.currentCount;
  count.repeatTime = row->repeat_coolTime > 0 ? now + row->repeat_coolTime : 0;
  const bool withAdvert = !isMission(row->type) || request.advertisingValue == 1;
  if (isMission(row->type)) count.value = 0;
  if (isStampCard(row->type)) count.value = row->value;
  const REWARD_ITEM_INFO& reward = withAdvert ? row->rewardAdsItemInfo : row->rewardNoAdsItemInfo;
  if (reward.reward_ItemType > 0) mail(player, reward);
  if (withAdvert) countWatchedAdvert(player);
  reply.advertisingType = row->type;
  reply.userAdvertisingInfo = count;
  player.send(reply);
  AfterAdvert::tell(player, row->type);
}};

const Answer counts{[](Player& player, const P_CG_ADVERTISING_LIST& request) {
  auto& all = player.state<Watched>().byType;
  std::erase_if(all, [&](const auto& entry) { return entry.second.resetTime <= player.servers.clock.now(); });
  sendPage(player, &P_GC_ADVERTISING_LIST::list, std::views::values(all), request.reqPageNum);
}};

}  // namespace

int64_t& adFreeUntil(Player& player) {
  USER_ADVERTISING_INFO& adFree = player.state<Watched>().byType[ADVERTISING_TYPE::AD_FREE];
  adFree.type = ADVERTISING_TYPE::AD_FREE;
  return adFree.resetTime;
}

namespace {

void tellCount(Player& player, const ADS_INFO& row) {
  P_GC_UPDATE_ADVERTISING notice;
  notice.advertisingType = row.type;
  notice.userAdvertisingInfo = countOf(player, row);
  player.send(notice);
}

const AtAnyTime tellAgain{[](Player& player) {
  if (const ADS_INFO* row = tables().GetAdsInfo(ADVERTISING_TYPE::AD_NORMAL_MISSION_SHOW_ADS))
    tellCount(player, *row);
}};

}  // namespace

void countForAdvert(Player& player, int32_t advertisingType) {
  const ADS_INFO* row = tables().GetAdsInfo(advertisingType);
  if (!row) return;
  USER_ADVERTISING_INFO& count = countOf(player, *row);
  if (count.value >= row->value || count.currentCount >= row->repeat_count) return;
  ++count.value;
  if (hearsUnasked(player)) tellCount(player, *row);
}

void countWatchedAdvert(Player& player) {
  countForAdvert(player, ADVERTISING_TYPE::AD_NORMAL_MISSION_SHOW_ADS);
  if (player.kind == AccountKind::newPlayer)
    countForAdvert(player, ADVERTISING_TYPE::AD_CONTENTS_MISSION_NEWBIE);
  if (player.kind == AccountKind::returning)
    countForAdvert(player, ADVERTISING_TYPE::AD_CONTENTS_MISSION_COMBACK);
}

}  // namespace servers
