// Spot offers. The client reports when one is shown and when it opens; an open one can be taken once, for
// money or an advert.
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "net/messages/adverts.h"
#include "servers/mailbox.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum PACKET_ERROR_CODE::Type;

constexpr int32_t preset = 1;

struct SpotOffers {
  explicit SpotOffers(const Player& player) {  // newcomers look around before the first one comes
    if (player.kind == AccountKind::newPlayer) header.cooltime = player.servers.clock.now() + day;
  }
  USER_AD_INFO header{.presetid = preset};
  std::map<int32_t, USER_AD_MISSION_INFO> missions;
};

const SPOT_ADS_MISSION* missionOf(int32_t id) {
  return data::firstWhere(tables()._listSpotAdsMissions,
                          [id](const SPOT_ADS_MISSION& row) { return row._id == id; });
}

// The offers begin anew each day.
SpotOffers& offersOf(Player& player) {
  const Clock& clock = player.servers.clock;
  SpotOffers& offers = player.state<SpotOffers>();
  if (offers.header.resettime <= clock.now()) {
    offers.header.resettime = clock.tomorrow();
    offers.missions.clear();
  }
  return offers;
}

const Answer list{[](Player& player, const P_CG_AD_MISSION_LIST& request) {
  const SpotOffers& offers = offersOf(player);
  P_GC_AD_MISSION_LIST reply;
  reply.reqPageNum = request.reqPageNum;
  reply.info = offers.header;
  std::ranges::copy(std::views::values(offers.missions) | std::views::take(reply.list.size()),
                    reply.list.begin());
  player.send(reply);
}};

template <class Reply, class Request>
void change(Player& player, const Request& request, auto count) {
  if (!missionOf(request.id)) return player.refuse(ERROR_AD_MISSION);
  USER_AD_MISSION_INFO& mission = offersOf(player).missions[request.id];
  mission.id = request.id;
  count(mission);
  Reply reply;
  reply.info = mission;
  player.send(reply);
}

const Answer viewed{[](Player& player, const P_CG_AD_MISSION_VIEW& request) {
  change<P_GC_AD_MISSION_VIEW>(player, request, [&](auto& mission) { mission.viewCount += request.value; });
}};
const Answer opened{[](Player& player, const P_CG_AD_MISSION_OPEN& request) {
  change<P_GC_AD_MISSION_OPEN>(player, request, [](auto& mission) { ++mission.openCount; });
}};

const Answer taken{[](Player& player, const P_CG_AD_MISSION_BUY& request) {
  enum Way { paid, watched, failed, declined };
  constexpr int64_t pause = hour;
  SpotOffers& offers = offersOf(player);
  const SPOT_ADS_MISSION* row = missionOf(request.id);
  const auto mission = offers.missions.find(request.id);
  if (!row || mission == offers.missions.end() || mission->second.openCount < 1 ||
      mission->second.buyCount >= mission->second.openCount)
    return player.refuse(ERROR_AD_MISSION);
  if (request.watching == paid && !pay(player, row->_reqItemInfo.itemType, row->_reqItemInfo.itemValue))
    return player.refuse(ERROR_AD_MISSION);
  if (request.watching == paid || request.watching == watched) {
    ++mission->second.buyCount;
    for (const ITEM_BASE& item : row->_rewardItemInfo)
      if (item.itemType > 0)
        mail(player,
             {item.itemType, item.itemInfoID, item.itemValue, row->_mailNameIndex, row->_mailMessageIndex});
  }
  offers.header.cooltime = player.servers.clock.now() + pause;
  if (request.watching == paid) tellWallet(player);
  P_GC_AD_MISSION_BUY reply;
  reply.coolTime = offers.header.cooltime;
  reply.info = mission->second;
  player.send(reply);
}};

}  // namespace
}  // namespace servers
