/*
 * Passes the game's store requests to the native BillingPlugin and reads the JSON answers into
 * items, purchases and subscriptions. The purchase calls share readingKey and pass on a single
 * payment key; the restore calls share restoreKeys and pass on a list of them. The record types
 * fill themselves from an answer in their constructors, some keeping the whole record as raw text
 * beside the fields. Nothing is stored here between calls, so the caller has to hold on to the
 * keys it receives.
 */
#include "platform/sdk/billing.h"

#include "platform/sdk/plugin.h"

namespace Tessly::Billing {

using namespace PrivateTessly;

namespace {

constexpr Plugin plugin{"BillingPlugin"};

TesslyDelegate readingKey(Callback<Text> callback) { return readingText(std::move(callback), "payment_key"); }

Texts restoreKeys(const Json& data) { return data["restore_keys"].commaList(); }

// The answer numbers its items instead of holding an array: a "count" of 2 reads "item0" and
// "item1". A count of zero or less gives an empty list, and one above the limit is cut off there,
// so that a wrong number cannot keep the loop running.
Items items(const Json& data) {
  constexpr int32_t most = 10'000;  // the count comes from outside
  Items listed;
  for (int32_t index = 0; index < std::min(data["count"].toInt(), most); ++index)
    listed.emplace_back(data["item" + std::to_string(index)]);
  return listed;
}

}  // namespace

TesslyInAppItem::TesslyInAppItem(const Json& data)
    : Title(data["title"].text()),
      ProductId(data["product_id"].text()),
      IconUrl(data["product_icon_url"].text()),
      Price(data["price"].text()),
      OriginalPrice(data["original_price"].text()),
      Currency(data["currency"].text()),
      Currency_symbol(data["currency_symbol"].text()),
      DisplayPrice(data["display_price"].text()),
      Description(data["description"].text()),
      RewardPoints(data["rewardPoints"].text()),
      RewardBonusPoints(data["rewardBonusPoints"].text()) {
  // When no original price is given, the current one takes its place, so a comparison of the two
  // shows no discount.
  if (OriginalPrice.empty()) OriginalPrice = Price;
}

std::string TesslyInAppItem::ToString() const {
  return FieldLines()("Title", Title)("ProductId", ProductId)("IconUrl", IconUrl)("Price", Price)(
      "OriginalPrice", OriginalPrice)("Currency", Currency)("Currency_symbol", Currency_symbol)(
      "DisplayPrice", DisplayPrice)("Description", Description)("RewardPoints", RewardPoints)(
      "RewardBonusPoints", RewardBonusPoints);
}

ExternalPurchase::ExternalPurchase(const Json& data)
    : ProductID(data["product_id"].text()), Itemtype(data["item_type"].text()), Raw(data.write()) {
  // A type with any other name leaves ExternalPurchaseType empty; Raw still holds the whole
  // record, so the name is not lost.
  const std::string type = data["purchase_type"].text();
  if (type == "GOOGLE_PROMOTION") ExternalPurchaseType = PurchaseType::GOOGLE_PROMOTION;
  if (type == "GOOGLE_POINT") ExternalPurchaseType = PurchaseType::GOOGLE_POINT;
}

std::string ExternalPurchase::ToString() const {
  // An unknown kind is shown as -1, because 0 already means GOOGLE_PROMOTION.
  return FieldLines()("ExternalPurchaseType", ExternalPurchaseType ? int32_t(*ExternalPurchaseType) : -1)(
      "ProductID", ProductID)("Itemtype", Itemtype);
}

SubscriptionInfo::SubscriptionInfo(const Json& data)
    : BillingType(data["billing_type"].toInt()),
      Paymentkey(data["payment_key"].text()),
      OriginalPaymentkey(data["original_payment_key"].text()),
      ProductId(data["product_id"].text()),
      IsTrial(data["is_trial"].toInt()),
      PurchaseTimeMs(data["purchase_time_ms"].toLong()),
      ExpiresTimeMs(data["expires_time_ms"].toLong()),
      RawData(data.write()) {}

// Payment keys stay out of the log.
std::string SubscriptionInfo::ToString() const {
  // RawData is left out as well: it is the whole record and so repeats both keys.
  return FieldLines()("BillingType", BillingType)("ProductId", ProductId)("IsTrial", IsTrial)(
      "PurchaseTimeMs", PurchaseTimeMs)("ExpiresTimeMs", ExpiresTimeMs);
}

PaymentInfo::PaymentInfo(const Json& data)
    : PaymenKey(data["payment_key"].text()), PaymentUrl(data["payment_url"].text()), RawData(data.write()) {}

// Shows the address alone, since RawData contains the payment key too.
std::string PaymentInfo::ToString() const { return FieldLines()("PaymentUrl", PaymentUrl); }

void Init(Callback<> callback) { plugin.ask("Init", plain(callback)); }

void Init(Text countryCode, Text userKey, Callback<> callback) {
  plugin.ask("Init", plain(callback), countryCode, userKey);
}

void QueryInventory(const Texts& productIds, Callback<const Items&> callback) {
  QueryInventory(false, productIds, std::move(callback));
}

void QueryInventory(bool isSubscription, const Texts& productIds, Callback<const Items&> callback) {
  // The ids travel as one joined text, not as separate arguments.
  plugin.ask("QueryInventoryItemInfo", reading(callback, items), isSubscription, joined(productIds));
}

void BuyItem(Text productId, int32_t productPrice, Text productName, Callback<Text> callback) {
  // The monostate holds the place of developerPayload and false that of isSubscription, so both
  // overloads send five arguments in the same order.
  plugin.ask("BuyItem", readingKey(callback), productId, productPrice, productName, std::monostate(), false);
}

void BuyItem(Text productId, int32_t productPrice, Text productName, Text developerPayload,
             bool isSubscription, Callback<Text> callback) {
  plugin.ask("BuyItem", readingKey(callback), productId, productPrice, productName, developerPayload,
             isSubscription);
}

void BuyItemWithExternalPurchase(Text productId, Text developerPayload, Callback<Text> callback) {
  plugin.ask("BuyItemWithExternalPurchase", readingKey(callback), productId, developerPayload);
}

void RestoreItems(Callback<const Texts&> callback) {
  plugin.ask("RestoreItems", reading(callback, restoreKeys));
}

// Asks for the same native method as the overload above, but also reads "external_purchase" from
// the answer. A reader yields one value while this callback takes two, so both lists travel as a
// pair that split takes apart. Since split itself is never empty, it has to test the caller's
// callback.
void RestoreItems(Callback<const Texts&, const std::vector<ExternalPurchase>&> callback) {
  using Both = std::pair<Texts, std::vector<ExternalPurchase>>;
  const Callback<const Both&> split = [callback](const Result& result, const Both& both) {
    if (callback) callback(result, both.first, both.second);
  };
  plugin.ask("RestoreItems", reading(split, [](const Json& data) {
               return Both(restoreKeys(data), data["external_purchase"].list<ExternalPurchase>());
             }));
}

// Differs from RestoreItems only in the native method; the keys are read in the same way.
void RestoreItemsWithHistory(Callback<const Texts&> callback) {
  plugin.ask("RestoreItemsWithHistory", reading(callback, restoreKeys));
}

// Gives full records with their times, where RestoreSubscriptionItems gives only the keys.
void RequestSubscriptions(Callback<const std::vector<SubscriptionInfo>&> callback) {
  plugin.ask("RequestSubscriptions", readingList(callback, "subscriptions"));
}

void RestoreSubscriptionItems(Callback<const Texts&> callback) {
  plugin.ask("RestoreSubscriptionItems", reading(callback, restoreKeys));
}

void RequestPaymentKey(Text, Text, Text, Text, Text, Callback<const std::optional<PaymentInfo>&> callback) {
  notSupported(readingRecord(callback));
}

}  // namespace Tessly::Billing
