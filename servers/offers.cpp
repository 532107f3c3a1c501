#include "servers/offers.h"

#include <boost/json/parse.hpp>

#include "core/dates.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_item.h"
#include "data/records/rows_popup_store.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_products.h"
#include "engine/numbers.h"
#include "net/messages/offers.h"
#include "servers/mailbox.h"
#include "servers/owned_items.h"
#include "servers/servers.h"
#include "servers/stamps.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum Define::ITEM_TYPE::Type;
using Package = SMART_POPUP_STORE_PACKAGE_INFO;

const Package* packageOf(int32_t id) {
  const auto isIt = [id](const Package& row) { return row.id == id; };
  if (const Package* row = data::firstWhere(tables().SmartPopupStorePackageInfos, isIt)) return row;
  return data::firstWhere(tables().SmartPopupStorePackageInfosNewbie, isIt);
}

// --- offers that follow an upgrade

const Answer told{[](Player& player, const P_CG_USER_SMART_POPUPSTORE_INFO&) {
  P_GC_USER_SMART_POPUPSTORE_INFO reply;
  reply.popupstoreInfo = player.state<Offers>().smart;
  player.send(reply);
}};

const Answer seen{[](Player& player, const P_CG_USER_DISABLE_SMART_POPUPSTORE&) {
  player.state<Offers>().smart.viewTime = player.servers.clock.now();
}};

const WebAnswer available("/billing/CheckSmartPopupStore", [](const WebRequest& request) {
  const auto& offers = request.player("userKey").state<Offers>();
  const bool isLeft = offers.smart.buyCount < tables().SmartPopupStoreConfigInfo->maxBuyCount;
  if (isLeft && packageOf(int32_t(request.number("smartPopupStoreID")))) return success();
  return quietFailure(-1);
});

// --- offers that the client opens

// Without those whose time is over, so that they can open again.
std::vector<USER_POPUPSTORE_INFO>& openOffers(Player& player) {
  auto& open = player.state<Offers>().open;
  std::erase_if(open, [now = player.servers.clock.now()](const auto& one) { return one.limittime < now; });
  return open;
}

const Answer enabled{[](Player& player, const P_CG_USER_ENABLE_POPUPSTORE& request) {
  const int32_t id = request.popupstoreID;
  const auto* row =
      data::firstWhere(tables()._popupStoreDataList, [id](const auto& one) { return one.id == id; });
  auto& open = openOffers(player);
  if (std::ranges::count(open, id, &USER_POPUPSTORE_INFO::popupstoreID) == 0)
    open.push_back(
        {.popupstoreID = id, .limittime = player.servers.clock.now() + (row ? row->remainTime : hour)});
  std::ranges::sort(open, {}, &USER_POPUPSTORE_INFO::popupstoreID);
  if (!row) return;  // the client shows offers without a row by itself
  P_GC_USER_POPUPSTORE notice;
  notice.popupstoreID = id;
  player.send(notice);
}};

const Answer disabled{[](Player& player, const P_CG_USER_DISABLE_POPUPSTORE& request) {
  std::erase_if(player.state<Offers>().open,
                [&](const auto& one) { return one.popupstoreID == request.popupstoreID; });
}};

const Answer listed{[](Player& player, const P_CG_USER_POPUPSTORE_LIST& request) {
  const auto& open = openOffers(player);
  P_GC_USER_POPUPSTORE_LIST reply;
  reply.count = int32_t(open.size());
  size_t place = 0;
  for (const USER_POPUPSTORE_INFO& one : open)
    if (one.popupstoreID > request.lastID && place < reply.popupstoreInfos.size())
      reply.popupstoreInfos[place++] = one;
  player.send(reply);
}};

// --- the shop's packages

const Answer package{[](Player& player, const P_CG_BUY_ITEM_PACKAGE& request) {
  const auto* product = tables()._shopPackageInfoMap.find(request.productID);
  const auto* contents = product ? util::packageContents(product->rewardItemInfo) : nullptr;
  if (!contents || !pay(player, product->sell_ItemType, product->sell_value))
    return player.refuse(PACKET_ERROR_CODE::ERROR_BUY_ITEM_PACKAGE);
  P_GC_BUY_ITEM_PACKAGE reply;
  reply.productID = request.productID;
  size_t count = 0;
  for (const REWARD_ITEM_INFO& reward : contents->rewardItemInfo)
    if (reward.reward_ItemType > 0) reply.userMailInfo.at(count++) = mail(player, reward);
  reply.walletInfo = player.wallet;
  reply.privilegeInfo = player.privilege;
  player.send(reply);
}};

// --- what an offer for an upgrade brings

struct Thing {
  int32_t type = 0, id = 0;  // 0: nothing
  int64_t amount = 0;
};

// A newcomer's offers are the same for a character that is new and for one that has all its experience.
bool awaitsNextGrade(Player& player, int32_t character, int32_t grade) {
  return std::ranges::any_of(player.state<Belongings>().characters, [&](const USER_ITEM_CHARACTER& one) {
    return one.iteminfo_char_ID == character && one.grade == grade && one.exp >= highestExp(character, grade);
  });
}

// An offer can be about the next step of an item. It brings what the player lacks for that step.
Thing missingPart(Player& player, const Package& row, int32_t target) {
  constexpr int32_t gradeUp = 2;
  if (row.type == ITEM_TYPE_DICE) {
    const auto& dice = player.state<Belongings>().dice;
    const auto owned = std::ranges::find(dice, target, &USER_ITEM_DICE::iteminfo_dice_ID);
    const int32_t grade = owned == dice.end() ? 0 : int32_t(owned->enchant_value);
    return {ITEM_TYPE_DICE_DUST, tables().GetDiceDustItemInfoID(target),
            tables().GetDiceEnchantDustNeedValue(target, grade + 1)};
  }
  const bool isForNewcomer =
      row.type == ITEM_TYPE_CHARACTER && row.group == target && awaitsNextGrade(player, target, row.grade);
  if (row.group != gradeUp && !isForNewcomer) return {};
  constexpr int32_t gradeOfMaterial = 3;  // mails have a character's grade in place of an amount
  if (row.type == ITEM_TYPE_CHARACTER)
    return {ITEM_TYPE_CHARACTER, tables().GetCharacterEvolveItem(target, row.grade), gradeOfMaterial};
  const auto* goods = row.type == ITEM_TYPE_GOODS ? tables()._itemGoodsMap.find(target) : nullptr;
  if (!goods) return {};
  const auto* kit = data::firstWhere(tables()._itemGoodsMap, [&](const ITEM_GOODS& one) {
    const auto* made = tables()._itemGoodsMap.find(one.fixedSmeltResultID);
    return goods->IsFixedSmeltKit(one) && made && made->edition == row.edition;
  });
  return kit ? Thing{ITEM_TYPE_GOODS, kit->itemInfoID, 1} : Thing();
}

// --- offers of the billing service, until midnight

struct WebOffer {
  int32_t id;
  bool isForNewcomers;
  std::array<Thing, 2> rewards;
  int32_t price, priceBefore, vipExp;
};
constexpr WebOffer urgent[] = {
    {1, true, {{{ITEM_TYPE_GOLD, 0, 50000}, {ITEM_TYPE_CASH_P, 0, 100}}}, 3, 5, 30},
    {2, false, {{{ITEM_TYPE_GOLD, 0, 300000}, {ITEM_TYPE_CASH_P, 0, 200}}}, 5, 10, 50}};
constexpr int32_t oneCard = 1001, twoThings = 1002;  // numbers that no package has
constexpr WebOffer smart[] = {
    {oneCard, false, {{{ITEM_TYPE_SKILLCARD, 3, 1}}}, 3, 5, 30},
    {twoThings, false, {{{ITEM_TYPE_SKILLCARD, 3, 1}, {ITEM_TYPE_GOLD, 0, 50000}}}, 5, 10, 50}};

REWARD_ITEM_INFO rewardOf(const Thing& thing) { return {thing.type, thing.id, thing.amount, {}, {}}; }

boost::json::object described(const WebOffer& offer) {
  boost::json::array rewards;
  for (const auto& [type, id, value] : offer.rewards)
    if (type > 0)
      rewards.push_back({{"rewardItemType", type}, {"rewardItemInfo", id}, {"rewardItemInfoValue", value}});
  boost::json::object all{{"id", offer.id},
                          {"rewardItem", rewards},
                          {"priceTier", offer.price},
                          {"beforePriceTier", offer.priceBefore}};
  for (const char* store : {"inapp_code_google", "inapp_code_apple", "inapp_code_one_market"})
    all[store] = "pavlek.offer.urgent";
  for (const char* odds :
       {"probOpenID_ko", "probOpenID_en", "probOpenID_ja", "probOpenID_zh", "probOpenID_zt"})
    all[odds] = -1;
  return all;
}

// One window opens at a start: the calendar, or an offer.
const WebAnswer urgentOffers("/billing/GetWebDataPopupStore", [](const WebRequest& request) {
  boost::json::array all;
  Player& player = request.player("userKey");
  if (!request.servers.state<OfferPause>().isOver || isStampDue(player)) return success();
  const bool isNewcomer = player.state<DailyStamps>().kind.type == Define::USER_STAMP_TYPE::NEWBIE_1WEEK;
  for (const WebOffer& offer : urgent) {
    if (offer.isForNewcomers && !isNewcomer) continue;
    boost::json::object& row = all.emplace_back(described(offer)).as_object();
    row["startDate"] = data::dateText(request.servers.clock.today());
    row["endDate"] = data::dateText(request.servers.clock.tomorrow());
    row["bannerID"] = -1;
    row["newbieSpot"] = int32_t{offer.isForNewcomers};
  }
  return success({{"lstData", all}});
});

const WebAnswer smartOffers("/billing/GetWebDataSmartPopupStore", [](const WebRequest& request) {
  boost::json::array all;
  for (const WebOffer& offer : smart) {
    boost::json::object& row = all.emplace_back(described(offer)).as_object();
    row["startDate"] = request.servers.clock.today();
    row["endDate"] = request.servers.clock.tomorrow();
    row["nameIndex"] = "offer_card";
    row["bannerPrefeb"] = "Prefab/GUI/SmartStore/SMART_STORE_BANNER";
  }
  return success({{"lstData", all}});
});

const WebAnswer boughtOffers("/billing/GetWebDataPopupStoreUserBuyList", [](const WebRequest& request) {
  boost::json::array all;
  for (const int32_t id : request.player("userKey").state<Offers>().boughtUrgent)
    all.push_back({{"popup_store_id", id}});
  return success({{"lstData", all}});
});

const WebOffer* webOffer(std::span<const WebOffer> all, int32_t id) {
  const auto found = std::ranges::find(all, id, &WebOffer::id);
  return found == all.end() ? nullptr : &*found;
}

}  // namespace

// Newcomers look around before the first offer comes.
Offers::Offers(Player& player) {
  if (!player.servers.state<OfferPause>().isOver || player.kind == AccountKind::newPlayer)
    smart.viewTime = player.servers.clock.now();
}

std::optional<PaidOffer> paidOffer(Player& player, std::string_view payload) {
  boost::system::error_code broken;
  const boost::json::value json = boost::json::parse(payload, broken);
  if (broken || !json.is_object()) return std::nullopt;
  const auto number = [&](const char* key) {
    const auto* text = json.as_object().if_contains(key);
    return text && text->is_string() ? engine::toNumber<int32_t>(text->as_string()).value_or(0) : 0;
  };
  PaidOffer paid{.smartPopupStoreID = number("smartPopupStoreID"),
                 .targetItemID = number("smartPopupStoreTargetItemID"),
                 .urgentID = number("popupStoreId")};
  const WebOffer* listed = webOffer(urgent, paid.urgentID);
  if (!listed) listed = webOffer(smart, paid.smartPopupStoreID);
  const Package* row = packageOf(paid.smartPopupStoreID);
  if (listed) {
    paid.vipExp = listed->vipExp;
    paid.price = listed->price;
    for (const Thing& reward : listed->rewards)
      if (reward.type > 0) paid.rewards.push_back(rewardOf(reward));
  } else if (row) {
    paid.vipExp = row->vipExp;
    paid.price = row->displayPrice;
    const Thing part = row->bannerID < 1 ? missingPart(player, *row, paid.targetItemID) : Thing();
    if (part.type > 0) paid.rewards.push_back(rewardOf(part));
    for (const REWARD_ITEM_INFO& reward : row->GetRewardItemInfos()) paid.rewards.push_back(reward);
    paid.rewards.push_back(rewardOf({ITEM_TYPE_CASH, 0, row->GetBonusCashValue()}));
  } else {
    return std::nullopt;
  }
  return paid;
}

void countOffer(Player& player, const PaidOffer& offer) {
  Offers& offers = player.state<Offers>();
  if (offer.urgentID > 0)
    offers.boughtUrgent.push_back(offer.urgentID);
  else
    ++offers.smart.buyCount;
}

}  // namespace servers
