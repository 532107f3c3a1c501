/*
 * Asks the web servers for grants, offers, the player's past purchases and winning rates, and
 * keeps what they answer. A request lists what it sends in fields() and names the type of its
 * answer as Reply, which turns the JSON into members. The callbacks of the lookups then copy these
 * into billingState() or WebDataManager, and a failed reply leaves the earlier data in place. The
 * lookups start after the login, and a notice from the game server can repeat some of them. Grants
 * and checks of availability go back to their caller instead.
 */
#include "commerce/billing/billing_requests.h"

#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/own_keys.h"
#include "app/web_data_manager.h"
#include "core/build_setting.h"
#include "core/mlog.h"
#include "core/plain_text.h"
#include "data/records/converted.h"
#include "data/records/define.h"
#include "data/records/received_json.h"
#include "items/owned/account_updates.h"
#include "items/owned/item_lists.h"
#include "items/owned/mailbox.h"
#include "net/game/after_login.h"
#include "net/messages/lobby.h"
#include "net/messages/offers.h"
#include "net/web/middleware.h"
#include "net/web/web_define_url.h"
#include "platform/front/login_device.h"
#include "platform/sdk/info_settings.h"
#include "rules/alert_marks.h"
#include "text/format.h"

namespace {

using Brevant::TesslyInfoSettings;
using data::JsonNode;
using engine::Pending;

WebDataManager& held() { return WebDataManager::instance(); }
// Text that is not a number counts as 0.
float decimalOf(JsonNode node) { return float(data::real(node.toText()).value_or(0)); }
// Gives the word null as text, so an empty id is still sent as a field with a value.
std::string orNull(const std::string& text) { return text.empty() ? "null" : text; }

// --- grants

struct PacketSendGiveMeInAppItem : BaseBillingSendPacket {
  using Reply = PacketReceiveGiveMeInAppItem;
  // Serves all four kinds of grant, which differ in the name and, for a popup store, in one more
  // field. The rest is filled from the device, the player and the settings at the moment the
  // packet is made.
  PacketSendGiveMeInAppItem(SendType::Type name, std::string address, std::string key)
      : BaseBillingSendPacket(name), url(std::move(address)), paymentKey(std::move(key)) {
    DevServerRestricted = true;  // grants are the only requests with this restriction
    // A failed grant goes back to the caller, who decides what the player is told.
    tellsOwnFailure = true;
  }

  // Must stay above the fields that copy from it, because members are initialised in the order of
  // their declaration.
  LoginDevice device = LoginDevice::current();
  // url is one of the fields that are sent, and not the address this request goes to by itself.
  std::string url, clientSecret = TesslyInfoSettings::ClientSecretKey(), paymentKey;
  int64_t userKey = ownKey();
  std::string userName = global().OwnerInfo.nickName.str();
  int32_t isPopup = 0, gcode = TesslyInfoSettings::gameCode;
  std::string trackerURL = WebDefineURL::TesslyTracker_URL(), ip = util::GetLocalIPAddress();
  std::string gameVersion = BuildSetting::versionText();
  int32_t marketID = TesslyInfoSettings::TesslyTrackerMarket, os = 1, authType = 1;
  std::string osVersion = device.osVersion, deviceUDID = device.udid, deviceModel = device.model;
  std::string trakcerID = orNull(device.trackerId);  // the billing service misspells this name
  std::string deviceADID = orNull(device.advertisingId);
  int32_t userLevel = global().GetMyLevel();
  // If this is empty, the request has no popupStoreID at all, rather than one with a value that
  // means none.
  std::optional<int32_t> popupStore;

  void fields(auto&& f) {
    // The names written here are also the keys that the server reads, so renaming a member changes
    // the request.
    FIELDS(url, clientSecret, paymentKey, userKey, userName, isPopup, trackerURL, ip, gcode, gameVersion,
           marketID, os, osVersion, authType, deviceUDID, deviceModel, trakcerID, userLevel, deviceADID);
    if (!popupStore) return;
    // This copy exists for its name, since the field has to be called popupStoreID and not
    // popupStore.
    const int32_t popupStoreID = *popupStore;
    FIELDS(popupStoreID);
  }
};

// --- offers, and what the player has bought

template <class Answer>
struct UserRequest : BaseBillingSendPacket {
  using Reply = Answer;
  // The requests derived from this hide fields() with their own, so each has to list userKey
  // again. They have no constructors and are built as {{name}, value, ...}, which makes the order
  // of their members the order of the arguments.
  int64_t userKey = ownKey();
  void fields(auto&& f) { FIELDS(userKey); }
};

// The plain reply type carries no data of its own. Whether the reply succeeded is the whole
// answer, here and in the two checks that follow.
struct PacketSendCheckAvailableInAppItem : UserRequest<BaseBillingReceivePacket> {
  int64_t mallSeq;
  void fields(auto&& f) { FIELDS(userKey, mallSeq); }
};

struct PacketSendCheckAvailableEscalationStore : UserRequest<BaseBillingReceivePacket> {
  int32_t escalationStoreGroup, escalationStoreGroupSeq;
  void fields(auto&& f) { FIELDS(userKey, escalationStoreGroup, escalationStoreGroupSeq); }
};

struct PacketSendCheckAvailableSmartPopupStore : UserRequest<BaseBillingReceivePacket> {
  int32_t smartPopupStoreID, targetItemID;
  void fields(auto&& f) { FIELDS(userKey, smartPopupStoreID, targetItemID); }
};

struct PacketSendGiveMeEventItem : UserRequest<PacketReceiveGiveMeEventItem> {
  int32_t productID;
  void fields(auto&& f) { FIELDS(userKey, productID); }
};

struct PacketReceiveGetUserBillingInfo : BaseBillingReceivePacket {
  float total_amount = 0;
  int64_t last_date = 0;
  void JsonToPacket(JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    const JsonNode info = root["userBillingInfo"];
    // Both members keep their 0, and the callback stores these zeros like any other reply.
    if (info.isNull()) return;  // the player has never paid
    total_amount = decimalOf(info["total_amount"]);
    READ(info, last_date);
  }
};

// Record decides what an entry means; the entries are read from lstData for each of these lists.
template <class Record>
struct PacketReceiveList : BaseBillingReceivePacket {
  std::vector<Record> _lstItem;
  void JsonToPacket(JsonNode root) override {
    BaseReceivePacket::JsonToPacket(root);
    root.read("lstData", _lstItem);
  }
};

// Sends nothing but the player's key and passes the list to keep, though only if the reply is
// good. keep is copied into the callback, because the answer arrives after this function has
// returned.
template <class Record, class Keep>
Pending lookUp(SendType::Type name, Keep keep) {
  return web::send(UserRequest<PacketReceiveList<Record>>(name), web::locked, [keep](const auto& reply) {
    if (reply) keep(reply->_lstItem);
  });
}

// Reads the one value that is kept of an entry; SendGetWebDataPopupStoreUserBuyList() reduces the
// list to these ids.
struct BoughtPopupStore {
  int32_t id = 0;
  void ParseJson(JsonNode node) { node.read("popup_store_id", id); }
};

// A missing value counts as an object without members, so callers can loop over it without a
// check. The empty object is static because a reference is returned. Otherwise the result points
// into value, which has to live as long as it is used.
const boost::json::object& membersOf(const boost::json::value& value) {
  static const boost::json::object none;
  if (data::isNothing(value)) return none;
  if (!value.is_object()) throw data::JsonError("the offers are in no object");
  return value.get_object();
}

// Changes only the keys of this one level; objects inside the values keep theirs. If two keys
// differ only in letter case, the later entry wins: {"Price":1,"price":2} becomes {"price":2}.
boost::json::value withLowerCaseKeys(const boost::json::object& entries) {
  boost::json::object lowered;
  for (const auto& entry : entries) lowered[data::lowerCase(std::string(entry.key()))] = entry.value();
  return lowered;
}

// The keys of the object are the numbers of groups and of their steps. All other keys are read in any letter
// case, and this reply's "result" has no meaning.
struct PacketReceiveGetEscalationStore : BaseBillingReceivePacket {
  // Maps the number of a group to its offers, in the order in which the reply lists the steps.
  std::map<int32_t, std::vector<ESCALATION_MALL_INFO>> _mapItem;
  // Does nothing, because RawTextToPacket() fills the packet from the text itself.
  void JsonToPacket(JsonNode) override {}
  void RawTextToPacket(std::string_view text) override {
    // Has to stay alive through the loops, since membersOf() returns references into it.
    const boost::json::value root = data::readJson(text, data::largeJson);
    data::Entries entries;
    for (const auto& entry : membersOf(root)) {
      // "lstData" and "LSTDATA" both match, and the other members at this level are skipped.
      if (data::lowerCase(entry.key()) != "lstdata") continue;
      for (const auto& group : membersOf(entry.value()))
        entries([&] { takeGroup(data::toInt(group.key()), membersOf(group.value())); });
    }
  }

 private:
  // Takes {"1":{...},"2":{...}} of group 3 as two offers in _mapItem[3]. The key of a step is not
  // read, so its number is not taken from there. A group without steps gets no entry in the map.
  void takeGroup(int32_t group, const boost::json::object& steps) {
    data::Entries entries;
    for (const auto& step : steps)
      entries([&] {
        ESCALATION_MALL_INFO offer;
        offer.ParseJson(withLowerCaseKeys(membersOf(step.value())));
        // Comes after the parsing, so an offer whose parsing throws is not added.
        _mapItem[group].push_back(std::move(offer));
      });
  }
};

// Unlike the lookups through UserRequest, this adds no player's key.
struct PacketSendGetEscalationStore : BaseBillingSendPacket {
  using Reply = PacketReceiveGetEscalationStore;
  using BaseBillingSendPacket::BaseBillingSendPacket;
};

// --- the week's winning rates

struct req_winning_rates {
  int32_t itemType = 0;
  void fields(auto&& f) { FIELDS(itemType); }
};

// Adds only fields() and no data, so nothing is lost when an entry is copied as a WeekWinningItem.
struct WinningRate : WeekWinningItem {
  void fields(auto&& f) { FIELDS(ItemType, ItemGroup, TotalWinRates, Descstring); }
};

struct rep_winning_rates : rep_base {
  // Tells a reply without a list from one with an empty list: the first leaves the stored rates
  // alone, the second clears them.
  std::optional<std::vector<WinningRate>> list;
  void fields(auto&& f) {
    // The members that such replies share come from the base, which has to be called because this
    // fields() hides it.
    rep_base::fields(f);
    FIELDS(list);
  }
};

struct PacketSendWeekWinningRatesInfo : BaseMiddleWareSendPacket<req_winning_rates> {
  using Reply = BaseMiddleWareReceivePacket<rep_winning_rates>;
  explicit PacketSendWeekWinningRatesInfo(int32_t itemType)
      : BaseMiddleWareSendPacket(SendType::week_winning_rates, "Winrates/get_winning_rates") {
    req.itemType = itemType;
  }
};

// kept points to the member of WebDataManager that receives the list. As it is a template
// argument, the callback needs no capture, and each list gets its own callback.
template <auto kept>
void askWinningRates(int32_t itemType) {
  web::send(PacketSendWeekWinningRatesInfo(itemType), web::unlocked, [](const auto& reply) {
    // assign() replaces the old rates as a whole, so items that are no longer listed disappear.
    if (reply && reply->rep.list) (held().*kept).assign(reply->rep.list->begin(), reply->rep.list->end());
  });
}

// --- when they are asked for

using namespace NetworkProcess;
using net::LoginStep;
using Login = P_GC_LOGIN_USER_INFO;

// Each entry starts its request without waiting for the reply. The replies may arrive in any
// order, because each writes to data that no other entry here writes to.
const net::AfterLogin steps[] = {
    {LoginStep::billingInfo, [](const Login&) { SendGetWebUserBillingInfo(); }},
    {LoginStep::popupStore, [](const Login&) { SendGetWebPopupStore(); }},
    {LoginStep::popupStoreBuyList, [](const Login&) { SendGetWebDataPopupStoreUserBuyList(); }},
    {LoginStep::smartPopupStore, [](const Login&) { SendGetWebSmartPopupStore(); }},
    {LoginStep::escalationStore, [](const Login&) { SendGetWebEscalationStore(); }},
    {LoginStep::escalationBuyInfo, [](const Login&) { SendGetWebEscalationBuyInfo(); }},
    {LoginStep::eventCashShopBuyList, [](const Login&) { SendGetWebDataEventCashShopUserBuyList(); }},
    {LoginStep::weekWinningRates, [](const Login&) { SendGetWeekWinningRatesInfo(); }}};

const net::OnMessage outdated{[](const P_GC_REFRESH_WEB_DATA& notice) {
  using Type = Define::WEB_REFRESH_TYPE;
  // Only the kind of data named in the notice is asked for again, and other kinds are ignored. The
  // lists of what the player has bought are not repeated from here.
  if (notice.webRefreshType == Type::POPUP_STORE) SendGetWebPopupStore();
  if (notice.webRefreshType == Type::SMART_POPUP_STORE) SendGetWebSmartPopupStore();
  if (notice.webRefreshType == Type::ESCALATION_STORE) SendGetWebEscalationStore();
  if (notice.webRefreshType == Type::WINNING_RATES) SendGetWeekWinningRatesInfo();
}};

}  // namespace

void PacketReceiveGiveMeInAppItem::JsonToPacket(JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  // The member names are the keys in the JSON. The values below are read one by one, because they
  // need a conversion or may be absent.
  READ(root, tesslyErrorCode, tesslyErrorType, timestamp, userkey, product_id, market_code, regdate,
       popupStoreID);
  priceDollar = decimalOf(root["priceDollar"]);
  specificType = static_cast<SPECIFIC_TYPE>(root["specificType"].toInt());

  // A key that is missing and one that is null mean the same: that part of the grant does not
  // exist.
  const auto isThere = [](JsonNode node) { return node.exists() && !node.isNull(); };
  if (const JsonNode node = root["promoCharData"]; isThere(node))
    promoCharData = {node["charGrade"].toInt(), node["charItemInfoID"].toInt(), node["createdSeq"].toLong()};
  if (const JsonNode node = root["mallDataInfo"]; isThere(node)) {
    // Starts from a fresh MallData and only if the server sent one, so an empty mallData tells
    // readers that there was none.
    mallData = MallData();
    node.read("isMallDataProcess", mallData->isMallDataProcess);
    node.read("mallSeq", mallData->mallSeq);
    node.read("mallType", mallData->mallType);
    node.read("mallIndex", mallData->mallIndex);
    node.read("productID", mallData->productID);
    node.read("isSuccess", mallData->isSuccess);
    // The inner record is created only when the reply has it, so its presence can be tested in the
    // same way as that of mallData.
    if (isThere(node["resultUserMallInfo"]))
      node.read("resultUserMallInfo", mallData->resultUserMallInfo.emplace());
  }
}

void PacketReceiveGiveMeEventItem::JsonToPacket(JsonNode root) {
  BaseReceivePacket::JsonToPacket(root);
  // The server calls it eventCash, but it is the balance left after the purchase, and
  // SendGiveMeEventItem() puts it into the wallet as such.
  root.read("eventCash", remainEventCash);
  READ(root, productBuyLimit);
}

namespace billing {

// The grants have one request type and differ in the name they send it under. This one is used by
// the controller for both new and restored payments.
Grant SendGiveMeInAppItem(const std::string& url, const std::string& paymentKey) {
  return web::send(PacketSendGiveMeInAppItem(SendType::GiveMeInAppItem, url, paymentKey), web::locked);
}

Grant SendGiveMePopupStoreItem(const std::string& url, const std::string& paymentKey, int32_t popupStoreID) {
  PacketSendGiveMeInAppItem request(SendType::GiveMePopupStoreItem, url, paymentKey);
  // Once this is set, the number is sent whatever its value is, 0 and negative ones included.
  request.popupStore = popupStoreID;
  return web::send(request, web::locked);
}

Grant SendGiveMeSelectGachaItem(const std::string& url, const std::string& paymentKey) {
  return web::send(PacketSendGiveMeInAppItem(SendType::GiveMeSelectGachaItem, url, paymentKey), web::locked);
}

Grant SendGiveMeSubscription(const std::string& url, const std::string& paymentKey) {
  return web::send(PacketSendGiveMeInAppItem(SendType::GiveMeSubscription, url, paymentKey), web::locked);
}

Availability SendCheckAvailableInAppItem(int64_t mallSeq) {
  return web::send(PacketSendCheckAvailableInAppItem{{SendType::CheckAvailableInAppItem}, mallSeq},
                   web::locked);
}

Availability SendCheckAvailableEscalationStore(int32_t group, int32_t groupSeq) {
  return web::send(
      PacketSendCheckAvailableEscalationStore{{SendType::CheckAvailableEscalationStore}, group, groupSeq},
      web::locked);
}

Availability SendCheckAvailableSmartPopupStore(int32_t smartPopupStoreID, int32_t targetItemID) {
  PacketSendCheckAvailableSmartPopupStore request{
      {SendType::CheckSmartPopupStore}, smartPopupStoreID, targetItemID};
  // Nobody has asked for the offer. "Try again" would be taken for an answer to the upgrade before it.
  request.tellsOwnFailure = true;
  return web::send(request, web::locked);
}

web::Sent<PacketReceiveGiveMeEventItem> SendGiveMeEventItem(int32_t productID) {
  return web::send(PacketSendGiveMeEventItem{{SendType::GiveMeEventItem}, productID}, web::locked,
                   [](const auto& reply) {
                     // A copy of the whole wallet, in which only the event cash is replaced. It
                     // then goes through ReceiveWallet() like any other change of the wallet, and
                     // the other balances stay as they are.
                     WALLET_INFO left = global().WalletInfo;
                     if (reply) {
                       left.event_cash = reply->remainEventCash;
                       ReceiveWallet(left);
                     } else {
                       Send_CG_UPDATE_WALLET_INFO();  // although the reply failed, it may have been bought
                     }
                     // The mails and the list of purchases are asked for after a failure too,
                     // because the item may have been bought all the same.
                     Send_CG_USER_MAIL_LIST();
                     SendGetWebDataEventCashShopUserBuyList();
                   });
}

}  // namespace billing

namespace NetworkProcess {

Pending SendGetWebUserBillingInfo() {
  return web::send(UserRequest<PacketReceiveGetUserBillingInfo>(SendType::GetUserBillingInfo), web::locked,
                   [](const auto& reply) {
                     // After a failure the total and the date known so far remain.
                     if (!reply) return;
                     billingState()._total_billing_value = reply->total_amount;
                     billingState()._last_billing_date = reply->last_date;
                     MLog::Log("[SendGetWebUserBillingInfo] total_billing_value(" +
                               std::to_string(reply->total_amount) + ") last_billing_date(" +
                               std::to_string(reply->last_date) + ")");
                   });
}

Pending SendGetWebPopupStore() {
  return lookUp<URGENCY_POPUP_STORE>(SendType::GetWebDataPopupStore, [](const auto& list) {
    // The list is stored before marksChanged() is raised, so whoever reacts to it finds the new
    // offers. The other lookups that raise it keep the same order.
    billingState()._lstUrgencyPopupStore = list;
    marksChanged()();
  });
}

Pending SendGetWebSmartPopupStore() {
  return lookUp<SMART_POPUP_STORE>(SendType::GetWebDataSmartPopupStore,
                                   [](const auto& list) { billingState()._lstSmartPopupStore = list; });
}

Pending SendGetWebDataPopupStoreUserBuyList() {
  return lookUp<BoughtPopupStore>(SendType::GetWebDataPopupStoreUserBuyList, [](const auto& list) {
    // Emptied here in the callback and not when the request is sent, so the old ids stay in use
    // until a good reply has come.
    billingState()._lstPopupStoreBuy.clear();
    for (const BoughtPopupStore& bought : list) billingState()._lstPopupStoreBuy.push_back(bought.id);
    marksChanged()();
  });
}

Pending SendGetWebEscalationStore() {
  return web::send(PacketSendGetEscalationStore(SendType::GetWebDataEscalationStore), web::locked,
                   [](const auto& reply) {
                     // Replaces the whole map, so a group that the server no longer sends is gone
                     // from the offers.
                     if (reply) held()._mapEscalationMallInfo = reply->_mapItem;
                   });
}

Pending SendGetWebEscalationBuyInfo() {
  return lookUp<ESCALATION_MALL_BUY_INFO>(SendType::GetWebDataEscalationStoreUserBuyList,
                                          [](const auto& list) {
                                            held()._lstEscalationMallBuyInfo = list;
                                            marksChanged()();
                                          });
}

// Asked for after the login and again after each SendGiveMeEventItem(), so that the stored
// purchases follow what the player buys.
Pending SendGetWebDataEventCashShopUserBuyList() {
  return lookUp<EVENT_SHOP_BUY_INFO>(SendType::GetWebDataEventCashShopUserBuyList, [](const auto& list) {
    held()._lstEventShopBuyInfo = list;
    marksChanged()();
  });
}

// Two independent requests, one for each item type, and each fills its own list. If one of them
// fails, the other list is still renewed. There is nothing to await, because the function returns
// no handle.
void SendGetWeekWinningRatesInfo() {
  askWinningRates<&WebDataManager::_lstSkillWinningInfo>(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD);
  askWinningRates<&WebDataManager::_lstGoodsWinningInfo>(Define::ITEM_TYPE::ITEM_TYPE_GOODS);
}

// Goes out through net::send as a game message, not as a web request like the others here, and no
// values are set in it.
net::Sent Send_CG_UPDATE_IAP_INFO() { return net::send(P_CG_UPDATE_IAP_INFO()); }

}  // namespace NetworkProcess
