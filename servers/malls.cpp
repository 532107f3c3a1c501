#include "servers/malls.h"

#include "data/records/rows_mall.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "net/messages/shop.h"
#include "servers/draws.h"
#include "servers/pages.h"
#include "servers/servers.h"
#include "servers/stamps.h"
#include "servers/strict.h"

namespace servers {

namespace {

using enum Define::MALL_TYPE::Type;

struct Bought {
  std::deque<USER_MALL_INFO> entries;  // by rising serial number
};

struct BonusesReceived {
  std::map<int64_t, int64_t> bySeq;
};

boost::json::object toJson(const MALL_INFO& entry) {
  return {{"seq", entry.seq},
          {"mallType", entry.mallType},
          {"mallIndex", entry.mallIndex},
          {"displayOrder", entry.displayOrder},
          {"productID", entry.productID},
          {"buyLimit", entry.buyLimit},
          {"startDate", entry.startDate},
          {"endDate", entry.endDate},
          {"userType", entry.userType},
          {"itemType", entry.itemType},
          {"itemId", entry.itemId}};
}

boost::json::object toJson(const PRODUCT_BONUS_INFO& bonus) {
  boost::json::object fields{{"seq", bonus.seq},
                             {"product_type", bonus.productType},
                             {"mall_index", bonus.productIndex},
                             {"product_id", bonus.productID},
                             {"buy_count", bonus.buyCount},
                             {"limit_count", bonus.limitCount},
                             {"startDateTime", bonus.startDateTime},
                             {"endDateTime", bonus.endDateTime}};
  for (size_t i = 0; i < bonus.bonusReward.size(); ++i) {
    const REWARD_ITEM_INFO& reward = bonus.bonusReward[i];
    const std::string ending = std::to_string(i + 1);
    fields["itemType_" + ending] = reward.reward_ItemType;
    fields["itemInfoID_" + ending] = reward.reward_iteminfoID;
    fields["itemValue_" + ending] = reward.reward_iteminfo_value;
  }
  return fields;
}

boost::json::array listOf(const auto& records) {
  boost::json::array list;
  for (const auto& record : records) list.push_back(toJson(record));
  return list;
}

// In their first week players have a banner of their own, which is the second one.
boost::json::array bannersOf(Player& player) {
  if (player.state<DailyStamps>().kind.type != Define::USER_STAMP_TYPE::NEWBIE_1WEEK) return {};
  return {{{"stringIndex", "lobby_offers"}}, {{"stringIndex", "lobby_offers_limited"}}};
}

// All offers that end begin anew, and can be bought again.
void renew(Catalogue& catalogue, Servers& servers) {
  for (Player* one : servers.accounts())
    std::erase_if(one->state<Bought>().entries, [&](const USER_MALL_INFO& bought) {
      const auto* entry =
          data::firstWhere(catalogue.entries, [&](const auto& row) { return row.seq == bought.mallSeq; });
      return entry && entry->endDate != -1;
    });
  catalogue = Catalogue(servers);
}

const WebAnswer products("/misc/MiscMallInfoAll", [](const WebRequest& request) {
  Catalogue& catalogue = request.servers.state<Catalogue>();
  if (request.servers.clock.now() >= catalogue.firstEnd) renew(catalogue, request.servers);
  return success(
      {{"lstMallInfo", listOf(catalogue.entries)}, {"lobbyMallInfo", bannersOf(request.player("userKey"))}});
});
const WebAnswer bonuses("/misc/MiscProductBonus", [](const WebRequest& request) {
  return success({{"lstInfo", listOf(request.servers.state<Catalogue>().bonuses)}});
});
const WebAnswer received("/misc/MiscGetUserProductBonusList", [](const WebRequest& request) {
  boost::json::array list;
  for (const auto& [seq, count] : request.player("userKey").state<BonusesReceived>().bySeq)
    list.push_back({{"product_bonus_seq", seq}, {"cnt", count}, {"endDateTime", -1}});
  return success({{"lstUserProductBonus", list}});
});

const Answer purchases{[](Player& player, const P_CG_USER_MALL_INFO_LIST& request) {
  sendPageAfter(player, &P_GC_USER_MALL_INFO_LIST::mallInfoList, player.state<Bought>().entries,
                request.lastSeq);
}};

}  // namespace

Catalogue::Catalogue(Servers& servers) {
  const auto list = [&](int32_t type, int32_t index, const auto& rows) {
    int32_t order = 0;
    for (const auto& row : rows) {
      MALL_INFO entry{.seq = std::ssize(entries) + 1,
                      .mallType = type,
                      .mallIndex = index,
                      .displayOrder = ++order,
                      .productID = row.productID,
                      .buyLimit = -1,
                      .startDate = -1,
                      .endDate = -1,
                      .userType = -1};
      OnListing::tell(servers, entry);
      entries.push_back(entry);
    }
  };
  for (int32_t index = GACHA_MALL_INDEX_CHARACTER; index <= GACHA_MALL_INDEX_IMPRINT_GOODS; ++index)
    list(MALL_TYPE_GACHA, index, tables()._gachaMallMap.find(index));
  constexpr int32_t veyMalls = 3;
  for (int32_t index = 0; index < veyMalls; ++index)
    list(MALL_TYPE_RIZODUV, index, tables()._rizoduvMap.find(index));
  list(MALL_TYPE_MILEAGE, 0, tables()._mileageMallMap);
  list(MALL_TYPE_TOPAZ, 0, tables()._topazMallMap.find(0));
  list(MALL_TYPE_WALLET, 0, tables()._walletMallMap.find(0));
  list(MALL_TYPE_RECOMMEND, 0, tables()._recommendMallMap.find(RECOMMEND_MALL_INFO::ofShop));
  list(MALL_TYPE_MILEAGE_OLD, 0, tables()._mileageOldMallMap.find(0));
  list(MALL_TYPE_BRICK, 0, tables().BrickMallList);
  list(MALL_TYPE_PET_SHOP, 0, tables()._recommendMallMap.find(RECOMMEND_MALL_INFO::ofPetShop));

  for (const IAP_PACKAGE_INFO& package : tables().iapPackageMap) {
    if (package.mallType <= 0) continue;
    entries.push_back({.seq = package.mallSeq,
                       .mallType = package.mallType,
                       .mallIndex = package.mallIndex,
                       .displayOrder = package.displayOrder,
                       .productID = package.productID,
                       .buyLimit = 1,
                       .startDate = -1,
                       .endDate = package.mallIndex == 0 ? servers.clock.today() + week : -1,
                       .userType = -1});
    OnListing::tell(servers, entries.back());
  }

  for (const MALL_INFO& entry : entries)
    if (entry.endDate != -1) firstEnd = std::min(firstEnd, entry.endDate);
  if (isLively(servers))
    for (size_t i = 0; i < entries.size(); i += 3)
      entries[i].endDate = eventEnd(servers, servers.clock.now() + week);

  // Every third single draw of a character brings gold.
  bonuses.push_back({.seq = 1,
                     .productType = Define::PRODUCT_TYPE::PRODUCT_TYPE_GACHA_MALL,
                     .productIndex = GACHA_MALL_INDEX_CHARACTER,
                     .productID = 1,
                     .buyCount = 3,
                     .limitCount = -1,
                     .startDateTime = -1,
                     .endDateTime = -1,
                     .bonusReward = {REWARD_ITEM_INFO{Define::ITEM_TYPE::ITEM_TYPE_GOLD, 0, 3000, {}, {}}}});
}

MALL_INFO& Catalogue::entry(int32_t mallType, int32_t mallIndex, int32_t productID) {
  for (MALL_INFO& one : entries)
    if (one.mallType == mallType && one.mallIndex == mallIndex && one.productID == productID) return one;
  throw std::out_of_range("no mall sells the product " + std::to_string(productID));
}

const MALL_INFO* onSale(Player& player, int32_t mallType, int64_t mallSeq, int32_t productID) {
  const int64_t now = player.servers.clock.now();
  return data::firstWhere(player.servers.state<Catalogue>().entries, [&](const MALL_INFO& entry) {
    return entry.seq == mallSeq && entry.mallType == mallType && entry.productID == productID &&
           entry.startDate <= now && (entry.endDate == -1 || now < entry.endDate);
  });
}

USER_MALL_INFO& purchasesOf(Player& player, const MALL_INFO& entry) {
  auto& bought = player.state<Bought>().entries;
  const auto known = std::ranges::find(bought, entry.seq, &USER_MALL_INFO::mallSeq);
  if (known != bought.end()) return *known;
  return bought.emplace_back(USER_MALL_INFO{.seq = player.nextSeq(), .mallSeq = entry.seq});
}

int32_t timesBought(Player& player, const MALL_INFO& entry) {
  const auto* known = data::firstWhere(player.state<Bought>().entries,
                                       [&](const USER_MALL_INFO& one) { return one.mallSeq == entry.seq; });
  return known ? known->buyCount : 0;
}

bool isSoldOut(Player& player, const MALL_INFO& entry) {
  return entry.buyLimit > 0 && timesBought(player, entry) >= entry.buyLimit;
}

size_t priceStep(Player& player, const MALL_INFO& entry) {
  constexpr int32_t last = 11;  // each row has twelve prices
  return std::min(timesBought(player, entry), last);
}

bool runs(const Player& player, const PRODUCT_BONUS_INFO& bonus) {
  const int64_t now = player.servers.clock.now();
  return bonus.startDateTime <= now && (bonus.endDateTime < 0 || now < bonus.endDateTime);
}

void mailBonus(Player& player, int32_t productType, int32_t productID) {
  for (const PRODUCT_BONUS_INFO& bonus : player.servers.state<Catalogue>().bonuses) {
    if (bonus.productType != productType || bonus.productID != productID || !runs(player, bonus)) continue;
    int64_t& received = player.state<BonusesReceived>().bySeq[bonus.seq];
    if (bonus.limitCount >= 1 && received >= bonus.limitCount) continue;
    ++received;
    for (const REWARD_ITEM_INFO& reward : bonus.bonusReward) {
      if (reward.reward_ItemType == 0) return;
      mail(player, reward);
    }
    return;
  }
}

}  // namespace servers
