// What a player changes about themselves, and what others see of them.
#include <algorithm>

#include "data/records/rows_decoration.h"
#include "data/records/rows_item.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "net/messages/decoration.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "net/messages/national_war.h"
#include "net/messages/shop.h"
#include "servers/boosts.h"
#include "servers/gambler_season.h"
#include "servers/research.h"
#include "servers/servers.h"
#include "servers/tournament_league.h"
#include "servers/trade.h"

namespace servers {
namespace {

const Answer update{[](Player& player, const P_CG_UPDATE_USER_INFO& request) {
  USER_INFO& user = player.userInfo;
  user.sex = request.sex;
  user.boast_reject_flag = request.boast_reject_flag;
  user.spoint_reject_flag = request.spoint_reject_flag;
  user.picture_reject_flag = request.picture_reject_flag;
  user.detail_info_type = request.detail_info_type;
  user.friend_search_flag = request.friend_search_flag;
}};

const Answer withdraw{[](Player& player, const P_CG_ACCOUNT_WITHDRAWAL&) {
  P_GC_ACCOUNT_WITHDRAWAL reply;
  reply.success = true;
  player.send(reply);
}};

// --- name, flag and looks

const Answer rename{[](Player& player, const P_CG_BUY_ITEM_CHANGE_NICKNAME& request) {
  constexpr int32_t ticket = Define::ITEM_TYPE::ITEM_TYPE_CHANGE_NICKNAME;
  const auto isTaken = [&](const Player* one) { return one->userInfo.nickName == request.nickName; };
  if (request.nickName.view().empty() || std::ranges::any_of(player.servers.accounts(), isTaken))
    return player.refuse(PACKET_ERROR_CODE::ERROR_CHECK_NICKNAME_FILTER);
  std::optional<USER_ITEM_OTHER> ticketsLeft;
  const auto payPrice = [&] {
    if (request.userItemSeq > 0) {
      ticketsLeft = usePieces(player, request.userItemSeq, ticket);
      return ticketsLeft.has_value();
    }
    const SHOP_INFO* offer = tables()._shopInfoMap.find(request.productID);
    return offer && offer->rewardItemInfo.reward_ItemType == ticket && offer->saleType != 0 &&
           pay(player, offer->sell_ItemType, offer->sell_value);
  };
  if (!payPrice()) return player.refuse(PACKET_ERROR_CODE::ERROR_BUY_CHANGE_NICKNAME);
  player.userInfo.nickName = request.nickName;
  P_GC_BUY_ITEM_CHANGE_NICKNAME reply;
  reply.productID = request.productID;
  reply.nickName = request.nickName;
  reply.walletInfo = player.wallet;
  if (ticketsLeft) reply.otherItemInfo = *ticketsLeft;
  player.send(reply);
}};

const Answer flag{[](Player& player, const P_CG_USER_NATION_CHANGE& request) {
  const bool isFirst = player.userInfo.mcc < 1;
  const int64_t price = isFirst ? 0 : setting(GLOBAL_DATA::INTERLEAGUE_CHANGE_TOPAZ);
  if (!pay(player, Define::ITEM_TYPE::ITEM_TYPE_TOPAZ, price))
    return player.refuse(PACKET_ERROR_CODE::ERROR_USER_NATION_CHANGE);
  tellWallet(player);
  P_GC_UPDATE_USER_MCC reply;
  reply.mcc = player.userInfo.mcc = request.mcc;
  player.send(reply);
}};

const Answer decorate{[](Player& player, const P_CG_DECO_EQUIP& request) {
  const auto& owned = player.state<Keepsakes>().others;
  const auto item = std::ranges::find(owned, request.decoItemSeq, &USER_ITEM_OTHER::seq);
  auto& worn = player.equip.decoEquipInfo.ids;
  if (request.decoType < 1 || request.decoType > std::ssize(worn) ||
      (request.decoItemSeq != 0 && item == owned.end()))
    return player.refuse(PACKET_ERROR_CODE::ERROR_DECO_EQUIP);
  worn[request.decoType - 1] = request.decoItemSeq == 0 ? 0 : item->iteminfo_ID;
  P_GC_DECO_EQUIP reply;
  reply.info = player.equip.decoEquipInfo;
  player.send(reply);
}};

const Answer renew{[](Player& player, const P_CG_DECO_MONTHLY_FREE& request) {
  const auto* row = data::firstWhere(tables().DecorationMonthlyFree,
                                     [&](const auto& one) { return one.decoTypeGroup == request.decoType; });
  if (!row || !pay(player, Define::ITEM_TYPE::ITEM_TYPE_VEY, row->cost * Define::ONE_HUNDRED_MILLION))
    return player.refuse(PACKET_ERROR_CODE::ERROR_DECO_EQUIP);
  for (USER_ITEM_OTHER& item : player.state<Keepsakes>().others) {
    if (item.itemtype != Define::ITEM_TYPE::ITEM_TYPE_DECORATION || item.iteminfo_ID != row->itemID) continue;
    item.limittime = player.servers.clock.now() + row->addDay * day;
    tellItem(player, item);
  }
  P_GC_DECO_MONTHLY_FREE reply;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// --- what others see

template <class Reply>
void sendProfile(Player& player, int64_t id, int32_t unknown) {
  Player* other = player.servers.find(id);
  if (!other || other->kind == AccountKind::noUser) return player.refuse(unknown);
  Reply reply;
  reply.userInfo = other->userInfo;
  reply.equipInfo = other->equip;
  reply.gameRecordInfo = other->record;
  if constexpr (requires { reply.noteInfo; }) reply.noteInfo = abilitiesOf(*other);
  if constexpr (requires { reply.gamblerInfo; }) reply.gamblerInfo = gamblerOf(*other);
  if constexpr (requires { reply.boostData; }) reply.boostData = boostsOf(*other);
  player.send(reply);
}

const Answer userInfo{[](Player& player, const P_CG_USER_INFO& request) {
  sendProfile<P_GC_USER_INFO>(player, request.guestAccID, PACKET_ERROR_CODE::ERROR_USER_INFO);
}};

const Answer userDetails{[](Player& player, const P_CG_USER_DETAIL_INFO& request) {
  sendProfile<P_GC_USER_DETAIL_INFO>(player, request.guestAccID, PACKET_ERROR_CODE::ERROR_USER_DETAIL_INFO);
}};

const WebAnswer trophies("/friend/GetUserLeagueTournamentInfo", [](const WebRequest& request) {
  const auto& trophies = request.player("userKey").state<LeagueTrophies>();
  return success({{"win0", trophies.first}, {"win1", trophies.second}});
});

}  // namespace
}  // namespace servers
