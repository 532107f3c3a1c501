// The stand-in store's record of payments, and the billing service that grants them.
#include "data/records/rows_item.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "net/messages/offers.h"
#include "net/web/web_codes.h"
#include "servers/adverts.h"
#include "servers/draws.h"
#include "servers/malls.h"
#include "servers/offers.h"
#include "servers/packages.h"
#include "servers/servers.h"
#include "servers/stamps.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum Define::ITEM_TYPE::Type;

struct Payment {
  std::string key, user, sku, payload;
  bool isGranted = false;
};

struct Payments {
  std::vector<Payment> all;
};

struct Spending {
  int64_t total = 0, lastDate = 0;
};

struct Product {
  std::vector<REWARD_ITEM_INFO> rewards;
  int32_t vipExp, price;
  const IAP_PACKAGE_INFO* package = nullptr;
  const IAP_INFO* single = nullptr;  // what is no package
};

std::optional<Product> productOf(std::string_view sku) {
  const auto isIt = [&](const auto& row) { return row.productID_Google.view() == sku; };
  if (const auto* row = data::firstWhere(tables()._iapInfoMap, isIt))
    return Product{{row->rewardItemInfo, row->bonusItemInfo}, row->vip_exp, row->displayPrice, nullptr, row};
  if (const auto* row = data::firstWhere(tables().iapPackageMap, isIt))
    return Product{{row->rewardItemInfo}, row->vip_exp, row->displayPrice, row};
  return std::nullopt;
}

// --- the store

WebReply storeError(int32_t code) { return json({{"status", 0}, {"error", code}}); }

const WebAnswer buy("/pay/stand-in/buy", [](const WebRequest& request) {
  constexpr int32_t unavailable = 4, ownedAlready = 7;
  auto& all = request.servers.state<Payments>().all;
  const Payment payment{"stand-in-" + std::to_string(all.size() + 1), request.text("userkey"),
                        request.text("product_id"), request.text("payload")};
  // Offers have no row of their own: their payload names them by "popupStoreId" or "smartPopupStoreID".
  const bool isOffer = payment.payload.find("opupStore") != std::string::npos;
  if (!isOffer && !productOf(payment.sku)) return storeError(unavailable);
  for (const Payment& earlier : all)
    if (!earlier.isGranted && earlier.user == payment.user && earlier.sku == payment.sku)
      return storeError(ownedAlready);
  all.push_back(payment);
  return json({{"status", 1}, {"payment_key", payment.key}});
});

const WebAnswer ungranted("/pay/stand-in/ungranted", [](const WebRequest& request) {
  std::string keys;
  for (const Payment& payment : request.servers.state<Payments>().all)
    if (!payment.isGranted && payment.user == request.text("userkey"))
      keys += (keys.empty() ? "" : ",") + payment.key;
  return json({{"status", 1}, {"restore_keys", keys}});
});

// --- the day pass

// Its reward comes once on each of its days, the first being that of the purchase, if the player is there.
void mailPassReward(Player& player) {
  Clock& clock = player.servers.clock;
  USER_PRIVILEGE_INFO& held = player.privilege;
  const ITEM_DAYPASS* pass = tables()._itemDayPassMap.find(held.daypass_iteminfoID);
  if (!pass || clock.now() >= held.daypass_limitTime || held.daypass_receivetime >= clock.today()) return;
  held.daypass_receivetime = clock.now();
  mail(player, pass->rewardItemInfo, "mail_shop");
  clock.after(double(clock.tomorrow() - clock.now()), [&player] {
    if (player.isOnline()) mailPassReward(player);
  });
}

const OnLogin visit{mailPassReward};

// Who extends a pass shortly before its end is paid for it, as the shop shows.
void rewardExtension(Player& player, int32_t pass, int64_t end) {
  const int64_t left = end - player.servers.clock.now();
  const auto* terms = data::firstWhere(tables()._itemDayPassExtendList,
                                       [=](const ITEM_DAYPASS_EXTEND& row) { return row.id == pass; });
  if (!terms || left <= 0 || left >= terms->remainDayCount * day) return;
  for (const REWARD_ITEM_INFO& reward : terms->rewardItemInfo)
    if (reward.reward_ItemType > 0) mail(player, reward);
}

void extendPass(Player& player, const ITEM_DAYPASS& pass) {
  USER_PRIVILEGE_INFO& held = player.privilege;
  rewardExtension(player, pass.itemInfoID, held.daypass_limitTime);
  held.daypass_iteminfoID = pass.itemInfoID;
  held.daypass_limitTime = std::max(held.daypass_limitTime, player.servers.clock.today()) + pass.day * day;
  mailPassReward(player);
}

// --- the grant

// Money and subscriptions are had at once; anything else comes by mail.
void give(Player& player, const REWARD_ITEM_INFO& reward) {
  USER_PRIVILEGE_INFO& held = player.privilege;
  const int32_t id = reward.reward_iteminfoID;
  const auto extend = [&](int64_t& end) {
    rewardExtension(player, id, end);
    end = std::max(end, player.servers.clock.now()) + 30 * day;
  };
  if (reward.reward_ItemType < 1) return;
  switch (reward.reward_ItemType) {
    case ITEM_TYPE_CASH:
    case ITEM_TYPE_GOLD:
    case ITEM_TYPE_VEY:
      return grant(player, reward.reward_ItemType, reward.reward_iteminfo_value);
    case ITEM_TYPE_DAY_PASS:
      if (const ITEM_DAYPASS* pass = tables()._itemDayPassMap.find(id)) return extendPass(player, *pass);
      break;
    case ITEM_TYPE_SKILLCARD_SUBSCRIPTION:
      held.subscribe_iteminfoID = id;
      return extend(held.subscribe_limitTime);
    case ITEM_TYPE_DAY_PASS_SKILLCARD_TERM:
      held.skillcard_daypass_iteminfoID = id;
      return extend(held.skillcard_daypass_limitTime);
    case ITEM_TYPE_AD_FREE:
      return extend(adFreeUntil(player));
    case ITEM_TYPE_LEVELUP_PACKAGE:
      held.levelup_package = 1;
      return;
  }
  mail(player, reward, "mail_shop");
}

// What the grade that the player had before the purchase adds to it.
const REWARD_ITEM_INFO& vipBonus(const Player& player, const IAP_INFO& product) {
  const auto& bonuses = product.bonusVipItemInfo;
  return bonuses[std::clamp<size_t>(vipOf(player).grade, 1, bonuses.size()) - 1];
}

const WebAnswer grantPayment("/billing/GiveMeInAppItem", [](const WebRequest& request) {
  Player& player = request.player("userKey");
  auto& all = request.servers.state<Payments>().all;
  const auto payment = std::ranges::find(all, request.text("paymentKey"), &Payment::key);
  if (payment == all.end())
    return json({{"result", -1}, {"tesslyErrorCode", -110}, {"isNoShowErrorLog", true}});
  if (std::exchange(payment->isGranted, true)) return quietFailure(ResultType::ALREADY_GIVEN_INAPP_ITEM);

  const auto offer = paidOffer(player, payment->payload);
  if (offer) countOffer(player, *offer);
  const Product product =
      offer ? Product{offer->rewards, offer->vipExp, offer->price} : productOf(payment->sku).value();
  for (const REWARD_ITEM_INFO& reward : product.rewards) give(player, reward);
  if (product.single) {
    give(player, vipBonus(player, *product.single));
    mailBonus(player, Define::PRODUCT_TYPE::PRODUCT_TYPE_IAP_LIST, product.single->productID);
  }
  if (payment->payload.find("selectGacha") != std::string::npos) takeSelectedCards(player);
  player.privilege.vip_exp += product.vipExp;
  Spending& spent = player.state<Spending>();
  spent.total += product.price;
  spent.lastDate = request.servers.clock.now();
  countForMembership(player, product.price);
  tellWallet(player);
  boost::json::object told;
  if (product.package) told = bookPackage(player, *product.package, payment->payload);
  if (payment->payload.find("adFree") != std::string::npos) told["specificType"] = int32_t{adFreeTime};
  told["product_id"] = payment->sku;
  told["priceDollar"] = product.price;
  return success(std::move(told));
});

const Answer purchases{[](Player& player, const P_CG_UPDATE_IAP_INFO&) {
  P_GC_UPDATE_IAP_INFO reply;
  reply.privilegeInfo = player.privilege;
  reply.inAppInfo = player.state<USER_INAPP_INFO>();
  player.send(reply);
}};

// --- look-ups

const WebAnswer spending("/billing/GetUserBillingInfo", [](const WebRequest& request) {
  const Spending& spent = request.player("userKey").state<Spending>();
  return success({{"userBillingInfo", {{"total_amount", spent.total}, {"last_date", spent.lastDate}}}});
});

const WebAnswer available("/billing/CheckAvailableInAppItem", [](const WebRequest& request) {
  if (isPackageLeft(request.player("userKey"), request.number("mallSeq"))) return success();
  return quietFailure(-1);
});

}  // namespace

}  // namespace servers
