#include "servers/packages.h"

#include <boost/json/parse.hpp>

#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "net/messages/login.h"
#include "servers/duelist_pass.h"
#include "servers/malls.h"
#include "servers/servers.h"

namespace servers {
namespace {

using boost::json::object;

constexpr int32_t bannerMall = Define::MALL_TYPE::MALL_TYPE_BANNER;
constexpr std::array monthly{111, 112, 113}, steps{131, 132, 133};
constexpr int32_t firstStarter = 101, secondStarter = 103, group = 1;

struct Steps {
  std::array<int32_t, steps.size()> bought{};
};
struct EventGifts {
  std::map<int32_t, int32_t> taken;
};

USER_INAPP_INFO& monthOf(Player& player) {
  const std::tm today = dateOf(player.servers.clock.now());
  USER_INAPP_INFO& held = player.state<USER_INAPP_INFO>();
  if (held.limited_package_month != today.tm_mon + 1 || held.limited_package_year != today.tm_year + 1900)
    held = {.limited_package_year = today.tm_year + 1900, .limited_package_month = today.tm_mon + 1};
  return held;
}

// Where this month's purchase of the package is noted. None if it is not one of the month's packages.
int32_t* monthlyPurchase(Player& player, int32_t productID) {
  USER_INAPP_INFO& held = monthOf(player);
  if (productID == monthly[0]) return &held.limited_package_low_product_id;
  if (productID == monthly[1]) return &held.limited_package_mid_product_id;
  if (productID == monthly[2]) return &held.limited_package_high_product_id;
  return nullptr;
}

const MALL_INFO* entryOf(Player& player, int64_t mallSeq) {
  return data::firstWhere(player.servers.state<Catalogue>().entries,
                          [mallSeq](const MALL_INFO& entry) { return entry.seq == mallSeq; });
}

object numbersIn(std::string_view payload) {
  return payload.empty() ? object() : boost::json::parse(payload).as_object();
}
int32_t number(const object& payload, std::string_view key) {
  const auto* value = payload.if_contains(key);
  return value ? data::toInt(std::string_view(value->as_string())) : 0;
}

const OnListing promotion{[](Servers&, MALL_INFO& entry) {
  constexpr int32_t dicePackage = 122, oceanDice = 4;
  if (entry.mallType == bannerMall && entry.productID == dicePackage) {
    entry.itemType = Define::ITEM_TYPE::ITEM_TYPE_DICE;
    entry.itemId = oceanDice;
  }
}};

const OnUserInfo month{
    [](Player& player, P_GC_LOGIN_USER_INFO& login) { login.inAppInfo = monthOf(player); }};

const WebAnswer ofTheMonth("/billing/GetWebDataMonthlyLimitedPackage", [](const WebRequest& request) {
  const int64_t now = request.servers.clock.now();
  return success({{"lstData",
                   {{{"month", dateOf(now).tm_mon + 1},
                     {"low_product_id", monthly[0]},
                     {"mid_product_id", monthly[1]},
                     {"high_product_id", monthly[2]},
                     {"startDateTime", monthBegins(now)},
                     {"endDateTime", monthBegins(now, 1)}}}}});
});

// --- an escalation: a better offer after each purchase

const WebAnswer escalation("/billing/GetWebDataEscalationStore", [](const WebRequest& request) {
  object all;
  for (size_t i = 0; i < steps.size(); ++i) {
    const auto seq = static_cast<int32_t>(i) + 1;
    all[std::to_string(seq)] = {{"group", group},
                                {"group_seq", seq},
                                {"mallType", bannerMall},
                                {"mallIndex", 0},
                                {"displayOrder", 10050},
                                {"productID", steps[i]},
                                {"buyLimit", 1},
                                {"isUse", true},
                                {"startDate", request.servers.clock.now() - hour},
                                {"endDate", request.servers.clock.now() + 3 * day},
                                {"UserStoreType", "-1"}};
  }
  return success({{"LstData", {{std::to_string(group), all}}}});
});

const WebAnswer stepsBought("/billing/GetWebDataEscalationStoreUserBuyList", [](const WebRequest& request) {
  const auto& bought = request.player("userKey").state<Steps>().bought;
  boost::json::array list;
  for (size_t i = 0; i < bought.size(); ++i)
    if (bought[i] > 0)
      list.push_back(
          {{"group", group}, {"group_seq", i + 1}, {"productID", steps[i]}, {"buyCount", bought[i]}});
  return success({{"lstData", list}});
});

const WebAnswer stepAvailable("/billing/CheckAvailableEscalationStore", [](const WebRequest& request) {
  const auto& bought = request.player("userKey").state<Steps>().bought;
  const int64_t seq = request.number("escalationStoreGroupSeq");
  const int64_t next = std::ranges::find(bought, 0) - bought.begin() + 1;
  if (request.number("escalationStoreGroup") == group && seq == next && seq <= std::ssize(bought))
    return success();
  return quietFailure(-1);
});

// --- gifts for event cash

const WebAnswer giftsTaken("/billing/GetWebDataEventCashShopUserBuyList", [](const WebRequest& request) {
  boost::json::array list;
  for (const auto& [productID, count] : request.player("userKey").state<EventGifts>().taken)
    list.push_back({{"productID", productID}, {"buyCount", count}});
  return success({{"lstData", list}});
});

const WebAnswer gift("/billing/GiveMeEventItem", [](const WebRequest& request) {
  Player& player = request.player("userKey");
  const auto productID = int32_t(request.number("productID"));
  const auto* row = data::firstWhere(tables()._eventCashShopList,
                                     [&](const auto& one) { return one.productID == productID; });
  const auto* package = tables().iapPackageMap.find(productID);
  int32_t& taken = player.state<EventGifts>().taken[productID];
  if (!row || !package || taken >= row->buylimit || player.wallet.event_cash < 1) return failure(-1);
  --player.wallet.event_cash;
  ++taken;
  mail(player, package->rewardItemInfo, "mail_shop");
  return success({{"eventCash", player.wallet.event_cash}, {"productBuyLimit", row->buylimit}});
});

}  // namespace

bool isPackageLeft(Player& player, int64_t mallSeq) {
  if (mallSeq == 0 || mallSeq == -1) return true;  // sold without an entry
  if (const MALL_INFO* entry = entryOf(player, mallSeq)) return !isSoldOut(player, *entry);
  const auto* package = data::firstWhere(
      tables().iapPackageMap, [mallSeq](const IAP_PACKAGE_INFO& row) { return row.mallSeq == mallSeq; });
  if (!package) return false;
  if (package->productID == firstStarter) return !player.privilege.firstBuyIAP;
  if (package->productID == secondStarter) return !player.privilege.secondBuyIAP;
  const int32_t* bought = monthlyPurchase(player, package->productID);
  return !bought || *bought == 0;
}

object bookPackage(Player& player, const IAP_PACKAGE_INFO& package, std::string_view payload) {
  const object purpose = numbersIn(payload);
  if (const int32_t seq = number(purpose, "escalationStoreGroupSeq"); seq >= 1 && seq <= std::ssize(steps)) {
    ++player.state<Steps>().bought[seq - 1];
    return {{"specificType", int32_t{escalationStep}}};
  }
  if (number(purpose, "levelupPackage") > 0) {
    player.privilege.levelup_package = 1;
    return {{"specificType", int32_t{levelUpPackage}}};
  }
  if (const int32_t pass = number(purpose, "duelistPackage"); pass > 0) {
    sellPass(player, pass);
    return {{"specificType", int32_t{duelistPass}}};
  }
  if (package.productID == firstStarter) player.privilege.firstBuyIAP = true;
  if (package.productID == secondStarter) player.privilege.secondBuyIAP = true;
  if (int32_t* bought = monthlyPurchase(player, package.productID)) *bought = package.productID;

  object told{{"specificType", int32_t{usualThing}}};
  if (const MALL_INFO* entry = package.mallType > 0 ? entryOf(player, package.mallSeq) : nullptr) {
    const USER_MALL_INFO& purchase = countPurchase(player, *entry);
    told["mallDataInfo"] = {{"isMallDataProcess", true},
                            {"isSuccess", true},
                            {"mallSeq", entry->seq},
                            {"mallType", entry->mallType},
                            {"mallIndex", entry->mallIndex},
                            {"productID", entry->productID},
                            {"resultUserMallInfo",
                             {{"seq", purchase.seq},
                              {"mallSeq", purchase.mallSeq},
                              {"buyCount", purchase.buyCount},
                              {"limitTime", purchase.limitTime}}}};
  }
  return told;
}

}  // namespace servers
