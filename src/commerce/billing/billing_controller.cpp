/*
 * Takes a purchase from the store to the grant by the billing server. Each call to the store
 * becomes a StoreReply that a coroutine can await, and buying, restoring and redeeming record
 * their progress in slots of their own. These three wait until no slot is busy before they turn to
 * the store. A payment that succeeds yields a key, and grant() sends that key to the billing
 * server; a restore gathers such keys again and takes the same way. The controller lives in the
 * game state and ends with it, while the promo codes and a denied SMS permission are kept outside
 * it.
 */
#include "commerce/billing/billing_controller.h"

#include <boost/json/serialize.hpp>

#include "commerce/billing/grant_reply.h"
#include "core/mlog.h"
#include "core/program_state.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "net/game/after_login.h"
#include "platform/front/external_purchase.h"
#include "platform/sdk/billing.h"
#include "platform/sdk/info_settings.h"
#include "platform/sdk/plugin.h"
#include "platform/sdk/tessly_helper.h"
#include "platform/sdk/user.h"
#include "session/disconnect.h"
#include "session/keep_alive.h"
#include "text/text_of.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/questions.h"
#include "ui/wait_lock.h"
#include "widgets/label.h"

namespace Billing = Tessly::Billing;
using billing::Outcome;
using billing::ShowMessage;
using Brevant::TesslyInfoSettings;
using engine::Routine;
using Controller = TesslyBillingController;

// The outcome of one call to the store. It is passed to the store as that call's callback.
struct Controller::StoreReply {
  // result and threw must stay the first two members, in this order, because replies are built as
  // {result} and {result, true}.
  Tessly::Result result = {};
  bool threw = false;
  Billing::Texts keys = {};
  Billing::Items items = {};
  std::vector<Billing::ExternalPurchase> external = {};

  // An error without a code counts as CLIENT_ERROR_BASE, so callers always have a number to
  // compare and to show.
  int32_t code() const {
    return result.ErrorCode.value_or(PrivateTessly::TesslyErrorCode::CLIENT_ERROR_BASE);
  }

  // of() picks the overload by the type of each value. A single key becomes a list of one, which
  // is why the results of purchase() and convert() are read with keys.at(0).
  void take(const std::string& key) { keys = {key}; }
  void take(const Billing::Texts& all) { keys = all; }
  void take(const Billing::Items& all) { items = all; }
  void take(const std::vector<Billing::ExternalPurchase>& all) { external = all; }

  // Values are the types that the store passes after the Result. An exception thrown while the
  // call is being started completes the same answer with codeOfException, so the awaiting
  // coroutine gets a failed reply and need not catch anything.
  template <class... Values, class Call>
  static engine::Answer<StoreReply> of(int32_t codeOfException, Call call) {
    const engine::Answer<StoreReply> answer;
    try {
      call(
          Tessly::Callback<const Values&...>([answer](const Tessly::Result& result, const Values&... values) {
            // Each value goes to its own member. A restore passes keys and external purchases, so
            // one reply carries both; init() passes no values and leaves the lists empty.
            StoreReply reply{result};
            (reply.take(values), ...);
            answer.complete(reply);
          }));
    } catch (const std::exception& error) {
      answer.complete(StoreReply{{false, codeOfException, error.what()}, true});
    }
    return answer;
  }
  static auto init() {
    return of<>(-10001, [](auto done) { Billing::Init(done); });
  }
  static auto query(const Billing::Texts& ids) {
    // Capturing by reference is enough here and below, because of() runs this lambda before it
    // returns. Only the callback lives longer, and it holds a copy of the answer.
    return of<Billing::Items>(-10002, [&](auto done) { Billing::QueryInventory(ids, done); });
  }
  // A subscriptionMarketId from 0 up tells the store that this is a subscription; the default of
  // -1 does not.
  static auto purchase(const BillingItemInfo& item, const std::string& payload) {
    return of<std::string>(-10003, [&](auto done) {
      Billing::BuyItem(item.sku, item.myCardPoint, item.itemName, payload, item.subscriptionMarketId >= 0,
                       done);
    });
  }
  static auto convert(const std::string& sku) {
    return of<std::string>(-10003, [&](auto done) { Billing::BuyItemWithExternalPurchase(sku, "", done); });
  }
  static auto restore() {
    return of<Billing::Texts, std::vector<Billing::ExternalPurchase>>(
        -10004, [](auto done) { Billing::RestoreItems(done); });
  }
};

namespace {

const engine::ComponentClass<Controller> registered{"TesslyBillingController"};

// The object is kept across scenes, so this destructor is what removes it, together with the
// state. The check covers a state in which no controller was ever made.
struct Current {
  engine::Ref<Controller> controller;
  ~Current() {
    if (controller) controller->object().destroy();
  }
};

// Not part of the game state, so a denied permission still counts for a controller made later, and
// the promo codes can be held without any controller.
struct Lasting {
  bool IsOneStoreReceiveSmsPermissionDenied = false;
  std::vector<std::string> _lstPromoCode;
} lasting;
const ProgramState forgotten{[] { lasting = {}; }};

// A default Refusal lets the purchase go on.
Refusal whyNoStore() {
  return lasting.IsOneStoreReceiveSmsPermissionDenied ? Refusal::dialog("OneStore_BuyError") : Refusal();
}

// Counts answered grant requests, failed ones too. Only a change of the number matters, as
// tellCancelled() compares it with an earlier value.
struct Grants {
  int answered = 0;
};

// A lost connection takes the store's window away, and has a message of its own. An earlier purchase that is
// granted meanwhile is told in place of this.
void tellCancelled(const std::string& detail = {}) {
  if (connection()._showDisconnectPopup) return;
  // The count is taken now and compared later. If it is 2 here and a restore's grant is answered
  // before the message is shown, the lambda finds 3 and returns false.
  tellNews({.message = text::of("Billing_CANCELED") + detail,
            ._askerIsThere = [before = gameState<Grants>().answered] {
              return gameState<Grants>().answered == before;
            }});
}

// Carries the end of a task over to the handle that the caller of buy() holds. The parameters are
// taken by value, because the coroutine outlives the call.
Routine answer(billing::Purchase purchase, engine::Task<Outcome> buying) {
  purchase.complete(co_await std::move(buying));
}

// The purchase starts only after the server's answer, and its outcome is dropped, because the
// callers return nothing.
Routine buyIfAvailable(billing::Availability available, BillingItemInfo item) {
  if (co_await available)
    Controller::instance().BuyItem(std::move(item));
  else
    PopupManager::ShowToastID("ERROR_IAP_BUY_FAILED");
}

// Calling instance() here also creates the controller, if there is none yet.
const net::AfterLogin askStore{net::LoginStep::billingInventory, [](const P_GC_LOGIN_USER_INFO&) {
                                 Controller::instance().GetBillingInventoryInfo();
                               }};

// Before the login there is no account that could receive the purchase. The lobby restores it later.
const engine::Fill restores{onExternalPurchase, [] {
                              // Looks at the stored controller, because instance() would create
                              // one too early.
                              if (gameState<Current>().controller) Controller::instance().RestoreItem();
                            }};

}  // namespace

// The local name is a reference, so the new controller is stored in the game state. Do not keep
// the result beyond the login, because Current destroys the object.
Controller& Controller::instance() {
  auto& controller = gameState<Current>().controller;
  if (!controller) {
    auto& object = engine::Object::create("TesslyBillingController");
    object.keepAcrossScenes();
    controller = object.add<Controller>();
  }
  return *controller;
}

// MAX is the number of slots and not a slot itself; at() throws for it.
void Controller::SetState(IDX_STATE slot, STATE state) {
  MLog::Log("TesslyBillingController " + Tessly::nameOf(slot) + " => SetState : " + Tessly::nameOf(state));
  state_.at(size_t(slot)) = state;
}

// STARTSETUP_SUCCESS and QUERY_INVENTORY_SUCCESS count as busy, since more steps follow them.
// Whoever sees true here must set a slot to WAITING before suspending again, or two waiting
// coroutines could go on together.
bool Controller::CanStartSetup() const { return std::ranges::all_of(state_, isOver); }

// reached is the state after a success. A step in the middle passes one that keeps the slot busy,
// while either kind of failure ends it and lets the next flow start.
bool Controller::settle(IDX_STATE slot, const char* step, const StoreReply& reply, STATE reached) {
  if (!reply.result.Success)
    MLog::Log(std::string("[Billing] ") + step + (reply.threw ? " Exception =" : " Error = ") +
              reply.result.ErrorMessage);
  SetState(slot, reply.result.Success ? reached
                 : reply.threw        ? STATE::FAIL_EXCEPTION
                                      : STATE::FAIL_ERROR_TESSLY);
  return reply.result.Success;
}

// --- buying

void Controller::BuyItem_SelectGacha(std::string sku, int32_t myCardPoint, std::string itemName) {
  buy("BuyItem_SelectGacha", {std::move(sku), myCardPoint, std::move(itemName)}, true);
}

void Controller::BuyItemSubscription(std::string sku, int32_t myCardPoint, std::string itemName,
                                     int32_t subscriptionMarketId) {
  BillingItemInfo item{std::move(sku), myCardPoint, std::move(itemName)};
  item.subscriptionMarketId = subscriptionMarketId;
  buy("BuyItemSubscription", std::move(item), false);
}

// The store is checked before the server is asked, although CoBuyItem checks it again, so that a
// purchase that cannot happen costs no request.
void Controller::BuyPackageItem(int64_t mallSeq, BillingItemInfo item) {
  if (!refused(whyNoStore()))
    start(buyIfAvailable(billing::SendCheckAvailableInAppItem(mallSeq), std::move(item)));
}

void Controller::BuyPackageItem_Escalation(int32_t escalationGroup, int32_t escalationGroupSeq,
                                           BillingItemInfo item) {
  if (refused(whyNoStore())) return;
  // The numbers are put into the item as well, because GetPayLoad() writes them for the store.
  item.escalationGroup = escalationGroup;
  item.escalationGroupSeq = escalationGroupSeq;
  start(buyIfAvailable(billing::SendCheckAvailableEscalationStore(escalationGroup, escalationGroupSeq),
                       std::move(item)));
}

// Returns at once. The routine holds a copy of the handle and completes it when the purchase has
// ended.
billing::Purchase Controller::buy(std::string entry, BillingItemInfo item, bool isSelectGacha) {
  const billing::Purchase purchase;
  start(answer(purchase, CoBuyItem(std::move(entry), std::move(item), isSelectGacha)));
  return purchase;
}

// On success the slot stays busy, and the caller has to bring it to an end. The reply starts as a
// failure, which stands if there is no local user, and then the store is not called.
engine::Task<bool> Controller::StartSetup(IDX_STATE slot) {
  constexpr int32_t smsPermissionDenied = 14;
  SetState(slot, STATE::WAITING);
  StoreReply reply{
      {false, PrivateTessly::TesslyErrorCode::BILLING_ERROR_INITIALIZE_NOT_USERKEY, "localUser is Null"}};
  if (Tessly::User::LocalUser()) reply = co_await StoreReply::init();
  if (settle(slot, "StartSetup", reply, STATE::STARTSETUP_SUCCESS)) co_return true;
  // Only a purchase is something the player waits for, so the other slots fail without a message.
  if (slot != IDX_STATE::BUY) co_return false;
  // Set before whyNoStore() is asked, so the first denial already shows its own dialog instead of
  // the cancel message.
  if (reply.code() == smsPermissionDenied) lasting.IsOneStoreReceiveSmsPermissionDenied = true;
  if (!refused(whyNoStore())) tellCancelled("\nSS:" + std::to_string(reply.code()));
  co_return false;
}

// A return before StartSetup() leaves the slot untouched, and a later one comes after settle() has
// ended it. An added return has to keep to this, or CanStartSetup() stays false and blocks later
// purchases.
engine::Task<Outcome> Controller::CoBuyItem(std::string entry, BillingItemInfo item, bool isSelectGacha) {
  constexpr IDX_STATE slot = IDX_STATE::BUY;
  if (refused(whyNoStore())) co_return Outcome::notBought;
  MLog::Log(entry + " sku:" + item.sku);
  if (item.sku.empty()) {
    MLog::LogError(entry + " - SKU is Empty");
    co_return Outcome::notBought;
  }
  item.itemName = widget::stripMarkup(item.itemName);
  while (!CanStartSetup()) co_await engine::nextFrame();
  NetworkProcess::Send_CG_DELAYED_PINGPONG();
  {
    const WaitLock lock;  // until the store's own window covers the game
    if (!co_await StartSetup(slot)) co_return Outcome::notBought;
    SetState(slot, STATE::WAITING);
    const Billing::Texts ids{item.sku};
    // Only the success of this query counts; the items in it are not read.
    const StoreReply listed = co_await StoreReply::query(ids);
    if (!settle(slot, "QueryInventory", listed, STATE::QUERY_INVENTORY_SUCCESS)) {
      tellCancelled("\nQI:0(" + std::to_string(listed.code()) + ")");
      co_return Outcome::notBought;
    }
  }
  SetState(slot, STATE::WAITING);
  const StoreReply paid = co_await StoreReply::purchase(item, GetPayLoad(item, isSelectGacha));
  // The slot is over before the grant begins, so another purchase or a restore can start while the
  // server is still working on this one.
  if (settle(slot, "BuyItem", paid, STATE::SUCCESS)) co_return co_await grant(paid.keys.at(0));
  if (!ProcessTesslyExceptionErrorCode(paid.code(), paid.result.ErrorMessage))
    tellCancelled("\nBI:0(" + std::to_string(paid.code()) + ")");
  co_return Outcome::notBought;
}

// Returns true if the player has been told, so the caller adds no second message. A code of -803,
// for example, falls into the first range and shows the store's text under MyCardError.
bool Controller::ProcessTesslyExceptionErrorCode(int32_t code, const std::string& message) {
  constexpr int32_t cancelledAtPlatform = -3202, ownedAlready = 7;
  if (code == Tessly::Billing::cancelledByUser || code == cancelledAtPlatform)
    tellCancelled();
  else if (code >= -805 && code <= -801)
    ShowMessage("MyCardError\n" + message);
  else if (code >= -428 && code <= -425)
    ShowMessage("ChinaBillingError_" + message);
  else if (code == ownedAlready) {
    tellCancelled("7");
    // The BUY slot has already failed by now, so the restore does not have to wait for this
    // purchase. If its grant is answered in time, that replaces the cancel message.
    RestoreItem();
  } else
    return false;
  return true;
}

// Ids are written as text, and those below the least value are left out. With only popupStoreID
// set to 12 the result is {"popupStoreId":"12"}. The subscription alone may be 0.
std::string Controller::GetPayLoad(const BillingItemInfo& item, bool isSelectGacha) {
  boost::json::object payload;
  const auto add = [&](const char* key, int32_t id, int32_t least = 1) {
    if (id >= least) payload[key] = std::to_string(id);
  };
  add("popupStoreId", item.popupStoreID);
  add("subscriptionId", item.subscriptionMarketId, 0);
  if (isSelectGacha) payload["selectGacha"] = "true";
  add("smartPopupStoreID", item.smartPopupStoreID);
  add("smartPopupStoreTargetItemID", item.smartPopupStoreTargetItemID);
  add("escalationStoreGroup", item.escalationGroup);
  add("escalationStoreGroupSeq", item.escalationGroupSeq);
  // A value of 7 is written as "1", while 0 and -1 stay below the least and add nothing.
  add("levelupPackage", std::min(item.levelUpPackage, 1));  // says only that it is one
  add("duelistPackage", item.duelistPass);
  add("boxGacha", item.boxGacha);
  add("adFree", item.adFree);
  // Without any entry the store gets an empty text and not "{}".
  return payload.empty() ? "" : boost::json::serialize(payload);
}

// A restore can name a payment whose grant is still under way.
engine::Task<Outcome> Controller::grant(std::string paymentKey) {
  // The request already under way will report the grant, so a second one is not sent.
  if (std::ranges::count(granting_, paymentKey) > 0) co_return Outcome::paid;
  granting_.push_back(paymentKey);
  const auto reply =
      co_await billing::SendGiveMeInAppItem(TesslyInfoSettings::Instance().Server.bill, paymentKey);
  // The key is given up after a failure too, so that a later restore can try it again.
  std::erase(granting_, paymentKey);
  ++gameState<Grants>().answered;
  billing::OnReceiveGiveMeInAppItem(paymentKey, reply);
  co_return reply ? Outcome::granted : Outcome::paid;
}

// Nobody awaits the outcome, and the caller goes on to the next key at once.
void Controller::restore(std::string paymentKey) { start(answer({}, grant(std::move(paymentKey)))); }

// --- restoring

void Controller::RestoreItem() {
  NetworkProcess::Send_CG_DELAYED_PINGPONG();
  start(RestoreItemCo());
}

Routine Controller::RestoreItemCo() {
  constexpr IDX_STATE slot = IDX_STATE::RESTORE;
  while (!CanStartSetup()) co_await engine::nextFrame();
  if (!Tessly::User::LocalUser()) co_return;
  // Taken only now, because it would cover the store's window of the purchase that was waited for.
  const WaitLock lock;
  // Stays without keys if the setup fails, so both loops below have nothing to do.
  StoreReply open;
  if (co_await StartSetup(slot)) {
    open = co_await StoreReply::restore();
    settle(slot, "Restore", open, STATE::SUCCESS);
  }
  for (const std::string& key : open.keys) restore(key);
  for (const Billing::ExternalPurchase& purchase : open.external) {
    const StoreReply converted = co_await StoreReply::convert(purchase.ProductID);
    // Passing the current state as the one to reach leaves the slot unchanged on success. A
    // failure marks the slot, but the loop still goes on to the next purchase.
    if (settle(slot, "External Purchase", converted, GetState(slot))) restore(converted.keys.at(0));
  }
}

// Waits for at least one frame, even if no slot is busy, and uses only the payment keys of the
// reply.
Routine Controller::CoRequestRedeemItem() {
  do co_await engine::nextFrame();
  while (!CanStartSetup());
  SetState(IDX_STATE::REDEEM, STATE::WAITING);
  const StoreReply open = co_await StoreReply::restore();
  settle(IDX_STATE::REDEEM, "GetPromotionItem", open, STATE::SUCCESS);
  for (const std::string& key : open.keys) restore(key);
}

// --- what the store and the platform offer

engine::Task<bool> Controller::GetPromoCode() {
  engine::Request request{.address = TesslyInfoSettings::Instance().Server.bill +
                                     "/pay/promo/products?client_secret=" +
                                     engine::escapedField(TesslyInfoSettings::ClientSecretKey()),
                          .budget = engine::webReply.within(10)};  // the login waits for it
  const engine::Transfer transfer = co_await web::transfer(std::move(request), web::locked);
  const auto reply = Tessly::Json::parse(transfer.error().empty() ? transfer.text() : "")["jsonResult"];
  // Cleared before the status is checked, so a refused request leaves no codes from an earlier
  // one.
  lasting._lstPromoCode.clear();
  if (reply["status"].toInt() == 0) co_return false;
  for (const Tessly::Json& product : reply["result"]["products"].elements()) {
    // write() gives JSON text, in which a string has quotes around it: "AB12" becomes AB12.
    std::string code = product.write();
    std::erase(code, '"');
    lasting._lstPromoCode.push_back(std::move(code));
  }
  co_return true;
}

const std::vector<std::string>& Controller::promoCodes() { return lasting._lstPromoCode; }

// Uses no slot, so it neither waits for a purchase nor holds one up. The list is emptied first and
// stays empty if there is nothing to ask for or no local user.
Routine Controller::CoGetBillingInventoryInfo() {
  constexpr size_t mostInOneQuery = 100;
  StoreFront::Instance().products.clear();
  std::vector<Billing::Texts> chunks;
  for (const IAP_PACKAGE_INFO& package : tables().iapPackageMap) {
    if (package.productID_Google.view() == "-1") continue;
    // A table with 250 products gives chunks of 100, 100 and 50.
    if (chunks.empty() || chunks.back().size() == mostInOneQuery) chunks.emplace_back();
    chunks.back().push_back(package.productID_Google.str());
  }
  if (chunks.empty() || !Tessly::User::LocalUser()) co_return;
  // Goes on even if this fails, because a store that was set up earlier may still answer.
  co_await StoreReply::init();

  std::vector<engine::Answer<StoreReply>> queries;
  // The queries are all started before the first is awaited. Reading them in the order of the
  // chunks keeps the products in that order, whichever answer comes first.
  for (const Billing::Texts& ids : chunks) queries.push_back(StoreReply::query(ids));
  for (const auto& query : queries) {
    const StoreReply listed = co_await query;
    // A failed chunk is only logged; the others still add their products.
    if (!listed.result.Success)
      MLog::Log("[GetBillingInventoryInfo] QueryInventory Error  " + listed.result.ErrorMessage);
    for (const Billing::TesslyInAppItem& item : listed.items)
      if (!item.ProductId.empty()) StoreFront::Instance().products.push_back({item.ProductId, item.Currency});
  }
  // The first product stands for the whole store. With an empty list the currency known before is
  // kept.
  if (const auto& products = StoreFront::Instance().products; !products.empty())
    billingState().OneStoreGlobalCurrency = products.front().currency;
}

// The language is joined directly to productPages, which must therefore end with its own slash.
// "shop/" and "a1" give "shop/ko/a1.html" for ko, and "shop/en/a1.html" for any language but ko
// and jp.
std::string Controller::GetProductURL(std::string_view productPages, std::string_view sku) {
  const std::string language = TesslyHelper::TesslyLanguage();
  return std::string(productPages) + (language == "ko" || language == "jp" ? language : "en") + "/" +
         std::string(sku) + ".html";
}
