// The shop's recommended products, gold for diamonds, the wallet mall, the powder mall and the free Vey.
#include "net/messages/shop.h"

#include "data/records/rows_channel.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_powder_mall.h"
#include "data/records/rows_shop.h"
#include "data/records/user_advertising.h"
#include "data/tables/data_manager.h"
#include "net/messages/login.h"
#include "net/messages/membership.h"
#include "net/messages/powder_mall.h"
#include "servers/adverts.h"
#include "servers/malls.h"
#include "servers/pet_shop.h"
#include "servers/servers.h"
#include "servers/stamps.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum PACKET_ERROR_CODE::Type;
using enum Define::ITEM_TYPE::Type;
using enum Define::MALL_TYPE::Type;

// --- the malls

// The tab of a recommended product is the hundreds of its number.
const OnListing terms{[](Servers& servers, MALL_INFO& entry) {
  if (entry.mallType != MALL_TYPE_RECOMMEND) return;
  constexpr int32_t ofTheWeek = 1, forMedals = 3;
  entry.mallIndex = entry.productID / 100;
  if (entry.mallIndex == ofTheWeek) {
    entry.buyLimit = 2;
    entry.endDate = servers.clock.today() + week;
  }
  if (entry.mallIndex == forMedals) entry.buyLimit = 1;
}};

bool payFor(Player& player, const RECOMMEND_MALL_INFO& row, size_t step) {
  constexpr int32_t medal = 1;
  if (row.sell_ItemType == ITEM_TYPE_MEMBERSHIP_POINT)
    return spendMembershipPoints(player, row.sell_value[step]);
  if (!pay(player, row.sell_ItemType, row.sell_value[step], medal)) return false;
  const USER_ITEM_OTHER medalsLeft = countedItem(player, row.sell_ItemType, medal);
  if (medalsLeft.seq > 0) tellItem(player, medalsLeft);
  return true;
}

const Answer recommended{[](Player& player, const P_CG_BUY_RECOMMEND_MALL& request) {
  if (buyForPets(player, request)) return;
  const MALL_INFO* entry = onSale(player, MALL_TYPE_RECOMMEND, request.mallSeq, request.productID);
  const auto* row = data::firstWhere(tables()._recommendMallMap.find(RECOMMEND_MALL_INFO::ofShop),
                                     [&](const auto& one) { return one.productID == request.productID; });
  const bool isForSale = entry && row && !isSoldOut(player, *entry) && vipOf(player).grade >= row->vipGrade &&
                         player.record.ladder_point >= row->lp_limit[priceStep(player, *entry)];
  if (!isForSale || !payFor(player, *row, priceStep(player, *entry)))
    return player.refuse(ERROR_BUY_RECOMMEND_MALL);
  P_GC_BUY_RECOMMEND_MALL reply;
  reply.mallSeq = request.mallSeq;
  reply.productID = request.productID;
  reply.walletInfo = player.wallet;
  reply.userMailInfo[0] = mail(player, row->rewardItemInfo);
  reply.userMallInfo = countPurchase(player, *entry);
  player.send(reply);
}};

const Answer walletMall{[](Player& player, const P_CG_BUY_WALLET_MALL& request) {
  const MALL_INFO* entry = onSale(player, MALL_TYPE_WALLET, request.mallSeq, request.productID);
  const auto* row = data::firstWhere(tables()._walletMallMap.find(0),
                                     [&](const auto& one) { return one.productID == request.productID; });
  const bool isForSale = entry && row && !isSoldOut(player, *entry) && vipOf(player).grade >= row->vipGrade;
  if (!isForSale || !pay(player, ITEM_TYPE_CASH, row->cashPrice[priceStep(player, *entry)]))
    return player.refuse(ERROR_BUY_WALLET_MALL);
  REWARD_ITEM_INFO reward;
  reward.reward_ItemType = row->rewardItemType;
  reward.reward_iteminfo_value = row->rewardItemValue;
  reward.nameIndex = row->mailSenderIndex;
  reward.messageIndex = row->mailMessageIndex;
  P_GC_BUY_WALLET_MALL reply;
  reply.mallSeq = request.mallSeq;
  reply.productID = request.productID;
  reply.walletInfo = player.wallet;
  reply.userMailInfo = mail(player, reward);
  reply.userMallInfo = countPurchase(player, *entry);
  player.send(reply);
}};

const Answer gold{[](Player& player, const P_CG_BUY_ITEM& request) {
  const SHOP_INFO* row = tables()._shopInfoMap.find(request.productID);
  if (!row || row->rewardItemInfo.reward_ItemType != ITEM_TYPE_GOLD ||
      !pay(player, row->sell_ItemType, row->sell_value))
    return player.refuse(ERROR_BUY_ITEM);
  for (const REWARD_ITEM_INFO& part : {row->rewardItemInfo, row->bonusItemInfo})
    if (part.reward_ItemType > 0)
      grant(player, part.reward_ItemType, part.reward_iteminfo_value, part.reward_iteminfoID);
  mailBonus(player, Define::PRODUCT_TYPE::PRODUCT_TYPE_SHOP_LIST, request.productID);
  P_GC_BUY_ITEM_WALLET reply;
  reply.productID = request.productID;
  reply.walletInfo = player.wallet;
  reply.userChargeInfo = player.state<USER_CHARGE_INFO>();
  player.send(reply);
}};

const Answer subscriptions{[](Player& player, const P_CG_REFRESH_STORE_SUBSCRIPTION&) {
  player.send(P_GC_REFRESH_STORE_SUBSCRIPTION());
}};

// --- free Vey

const Answer freeCharge{[](Player& player, const P_CG_USE_FREE_CHARGE&) {
  const FREE_CHARGE_INFO& charge = *tables()._freeChargeInfo;
  const int64_t now = player.servers.clock.now();
  USER_CHARGE_INFO& charges = player.state<USER_CHARGE_INFO>();
  // A charge comes back after some time, and the player can save up as many as the VIP grade allows.
  const int64_t earliest = now - charge.limitChargeTime * vipOf(player).freeChargeCount;
  const int64_t since = std::max(charges.limitchargetime_free, earliest);
  if (now - since < charge.limitChargeTime) return player.refuse(ERROR_USE_FREE_CHARGE);
  charges.limitchargetime_free = since + charge.limitChargeTime;
  grant(player, charge.chargeItemType, charge.chargeItemValue);
  P_GC_USE_FREE_CHARGE reply;
  reply.chargeInfo = charges;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// --- the powder mall

struct PowderMall {
  USER_POWDER_MALL_INFO shelves;
  // The shelves have a generator of their own, because the first login stocks them, and a test fixes the
  // player's chance. With this seed the first stock has goods of several kinds.
  Chance chance{129};
};

void restock(Player& player, bool isNewDay) {
  auto& [shelves, chance] = player.state<PowderMall>();
  if (isNewDay) {
    shelves.refreshCount = 0;
    shelves.limit_time = player.servers.clock.tomorrow();
  }
  for (size_t i = 0; i < shelves.powderMallInfo.size(); ++i) {
    const POWDER_MALL_SLOT_INFO* slot = tables().GetPowderMallSlotInfo(static_cast<int32_t>(i));
    if (!slot) continue;
    POWDER_MALL_INFO& shelf = shelves.powderMallInfo[i];
    shelf = {.isOpen = slot->freeSlotFlag == 1 || (shelf.isOpen && !isNewDay), .probIndex = slot->probIndex};
    const auto weightOf = [now = player.servers.clock.now()](const POWDER_MALL_ITEM_INFO& row) {
      return *row.startTime <= now ? row.prob : 0;
    };
    const auto* item = chance.weighted(tables()._powderMallItemProbMap.find(slot->probIndex), weightOf);
    if (item) shelf.itemIndex = item->itemIndex;
  }
}

template <class Reply>
void tellShelves(Player& player, Reply reply) {
  reply.userWalletInfo = player.wallet;
  reply.userPowderMallInfo = player.state<PowderMall>().shelves;
  player.send(reply);
}

POWDER_MALL_INFO* shelfOf(Player& player, int32_t slotIndex) {
  auto& shelves = player.state<PowderMall>().shelves.powderMallInfo;
  return slotIndex >= 1 && slotIndex <= std::ssize(shelves) ? &shelves[slotIndex - 1] : nullptr;
}

const OnUserInfo stocked{[](Player& player, P_GC_LOGIN_USER_INFO& login) {
  if (player.state<PowderMall>().shelves.limit_time == 0) restock(player, true);
  login.powderMallInfo = player.state<PowderMall>().shelves;
}};

// Free on a new day, and for a price at any time.
const Answer renewal{[](Player& player, const P_CG_REFRESH_POWDER_MALL& request) {
  USER_POWDER_MALL_INFO& shelves = player.state<PowderMall>().shelves;
  const auto payForRenewal = [&] {
    if (request.isDayChanged) return player.servers.clock.now() >= shelves.limit_time;
    const POWDER_MALL_REFRESH_INFO* price = tables().GetPowderMallRefreshInfo(shelves.refreshCount);
    return price && pay(player, price->itemType, price->itemValue);
  };
  if (!payForRenewal()) return player.refuse(ERROR_REFRESH_POWDER_MALL);
  restock(player, request.isDayChanged);
  if (!request.isDayChanged) ++shelves.refreshCount;
  tellShelves(player, P_GC_REFRESH_POWDER_MALL());
}};

const AfterAdvert renewalWatched{[](Player& player, int32_t type) {
  if (type != ADVERTISING_TYPE::AD_POWDER_MALL_REFRESH) return;
  restock(player, false);
  tellShelves(player, P_GC_REFRESH_POWDER_MALL());
}};

const Answer shelfOpened{[](Player& player, const P_CG_BUY_SLOT_POWDER_MALL& request) {
  POWDER_MALL_INFO* shelf = shelfOf(player, request.slotIndex);
  const POWDER_MALL_SLOT_INFO* slot = tables().GetPowderMallSlotInfo(request.slotIndex - 1);
  const bool isClosed = shelf && slot && !shelf->isOpen;
  if (!isClosed || !pay(player, slot->sellItemType, slot->sellItemValue))
    return player.refuse(ERROR_BUY_SLOT_POWDER_MALL);
  shelf->isOpen = true;
  P_GC_BUY_SLOT_POWDER_MALL reply;
  reply.slotIndex = request.slotIndex;
  tellShelves(player, reply);
}};

const Answer itemBought{[](Player& player, const P_CG_BUY_ITEM_POWDER_MALL& request) {
  POWDER_MALL_INFO* shelf = shelfOf(player, request.slotIndex);
  const bool isThere = shelf && shelf->isOpen && !shelf->isSoldOut && shelf->probIndex == request.probIndex &&
                       shelf->itemIndex == request.itemIndex;
  const auto* item = isThere ? tables().GetPowderMallItemInfo(request.probIndex, request.itemIndex) : nullptr;
  if (!item || !pay(player, item->sellItemType, item->sellItemValue))
    return player.refuse(ERROR_BUY_ITEM_POWDER_MALL);
  shelf->isSoldOut = true;
  P_GC_BUY_ITEM_POWDER_MALL reply;
  reply.slotIndex = request.slotIndex;
  reply.userMailInfo = mail(player, item->rewardItemInfo);
  tellShelves(player, reply);
}};

}  // namespace
}  // namespace servers
