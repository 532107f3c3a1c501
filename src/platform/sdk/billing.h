// The device's store. A purchase yields a payment key, which the game's billing service turns into goods;
// until it has, every restore names the key again.
#pragma once

#include "platform/sdk/result.h"

namespace Tessly::Billing {

using Text = const std::string&;
using Texts = std::vector<std::string>;

struct TesslyInAppItem {
  explicit TesslyInAppItem(const Json& data);
  std::string ToString() const;

  std::string Title, ProductId, IconUrl, Price, OriginalPrice, Currency, Currency_symbol, DisplayPrice,
      Description, RewardPoints, RewardBonusPoints;
};

// Bought outside of the game.
struct ExternalPurchase {
  enum class PurchaseType : int32_t { GOOGLE_PROMOTION, GOOGLE_POINT };
  explicit ExternalPurchase(const Json& data);
  std::string ToString() const;

  std::optional<PurchaseType> ExternalPurchaseType;  // none for a kind that is not known here
  std::string ProductID, Itemtype, Raw;
};

struct SubscriptionInfo {
  explicit SubscriptionInfo(const Json& data);
  std::string ToString() const;

  int32_t BillingType;  // a market
  std::string Paymentkey, OriginalPaymentkey, ProductId;
  int32_t IsTrial;
  int64_t PurchaseTimeMs, ExpiresTimeMs;
  std::string RawData;
};

struct PaymentInfo {
  explicit PaymentInfo(const Json& data);
  std::string ToString() const;

  std::string PaymenKey, PaymentUrl, RawData;
};

using Items = std::vector<TesslyInAppItem>;

inline constexpr int32_t cancelledByUser = 1;  // the error code of a purchase

void Init(Callback<> callback);
void Init(Text countryCode, Text userKey, Callback<> callback);
void QueryInventory(const Texts& productIds, Callback<const Items&> callback);
void QueryInventory(bool isSubscription, const Texts& productIds, Callback<const Items&> callback);

// These three pass the payment key.
void BuyItem(Text productId, int32_t productPrice, Text productName, Callback<Text> callback);
void BuyItem(Text productId, int32_t productPrice, Text productName, Text developerPayload,
             bool isSubscription, Callback<Text> callback);
void BuyItemWithExternalPurchase(Text productId, Text developerPayload, Callback<Text> callback);

void RestoreItems(Callback<const Texts&> callback);
void RestoreItems(Callback<const Texts&, const std::vector<ExternalPurchase>&> callback);
void RestoreItemsWithHistory(Callback<const Texts&> callback);
void RequestSubscriptions(Callback<const std::vector<SubscriptionInfo>&> callback);
void RestoreSubscriptionItems(Callback<const Texts&> callback);

// For payment in a browser, which no device supports.
void RequestPaymentKey(Text productId, Text productName, Text redirectUrl, Text email, Text developerPayload,
                       Callback<const std::optional<PaymentInfo>&> callback);

}  // namespace Tessly::Billing
