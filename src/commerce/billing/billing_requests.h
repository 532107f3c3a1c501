// What is asked of the billing service: grants, whether something may still be bought, and the offers.
#pragma once

#include "core/game_state.h"
#include "data/records/mall_records.h"
#include "data/records/web_mall.h"
#include "net/game/wire.h"
#include "net/web/web_network_mgr.h"

// What the billing service told last. A request that fails leaves its part unchanged.
struct BillingState {
  float _total_billing_value = 0;
  int64_t _last_billing_date = 0;
  std::vector<URGENCY_POPUP_STORE> _lstUrgencyPopupStore;
  std::vector<SMART_POPUP_STORE> _lstSmartPopupStore;
  std::vector<int32_t> _lstPopupStoreBuy;
  // The store's name of the product; none before the first grant, and after one whose reply was lost.
  std::optional<std::string> lastGranted;
  std::string OneStoreGlobalCurrency = "SGD";  // until the store names its own
};
inline BillingState& billingState() { return gameState<BillingState>(); }

struct PacketReceiveGiveMeInAppItem : BaseBillingReceivePacket {
  // clang-format off
  enum SPECIFIC_TYPE : int32_t {
    NORMAL, PACKAGE, PROMOTION_CHARACTER, POPUP_STORE, SUBSCRIPTION_TOPAZ, SUBSCRIPTION_SKILLCARD,
    SMART_POPUP_STORE, ESCALATION_STORE, LEVELUP_PACKAGE, DUELIST_PACKAGE, SUBSCRIPTION_SKILLCARD_EQUIP,
    BOX_GACHA, AD_FREE
  };
  // clang-format on
  struct PromoCharData {
    int32_t charGrade = 0, charItemInfoID = 0;
    int64_t createdSeq = 0;
  };
  struct MallData {
    bool isMallDataProcess = false, isSuccess = false;
    int64_t mallSeq = 0;
    int32_t mallType = 0, mallIndex = 0, productID = 0;
    std::optional<USER_MALL_INFO> resultUserMallInfo;
  };
  void JsonToPacket(data::JsonNode root) override;

  int32_t tesslyErrorCode = 0, userkey = 0, market_code = 0;
  std::string tesslyErrorType, timestamp, product_id, regdate;
  float priceDollar = 0;
  SPECIFIC_TYPE specificType = NORMAL;
  std::optional<PromoCharData> promoCharData;
  std::optional<MallData> mallData;
  int32_t popupStoreID = 0;  // set only by the grants of pop-up stores and subscriptions
};

struct PacketReceiveGiveMeEventItem : BaseBillingReceivePacket {
  void JsonToPacket(data::JsonNode root) override;
  int32_t remainEventCash = 0, productBuyLimit = 0;
};

namespace billing {

using Grant = web::Sent<PacketReceiveGiveMeInAppItem>;
// The game uses only the first for all purchases, because the purchase itself says what it is for.
Grant SendGiveMeInAppItem(const std::string& url, const std::string& paymentKey);
Grant SendGiveMePopupStoreItem(const std::string& url, const std::string& paymentKey, int32_t popupStoreID);
Grant SendGiveMeSelectGachaItem(const std::string& url, const std::string& paymentKey);
Grant SendGiveMeSubscription(const std::string& url, const std::string& paymentKey);

using Availability = web::Sent<BaseBillingReceivePacket>;
Availability SendCheckAvailableInAppItem(int64_t mallSeq);
Availability SendCheckAvailableEscalationStore(int32_t group, int32_t groupSeq);
Availability SendCheckAvailableSmartPopupStore(int32_t smartPopupStoreID, int32_t targetItemID);

web::Sent<PacketReceiveGiveMeEventItem> SendGiveMeEventItem(int32_t productID);

}  // namespace billing

// Each request stores its reply.
namespace NetworkProcess {
engine::Pending SendGetWebUserBillingInfo();
engine::Pending SendGetWebPopupStore();
engine::Pending SendGetWebSmartPopupStore();
engine::Pending SendGetWebDataPopupStoreUserBuyList();
engine::Pending SendGetWebEscalationStore();
engine::Pending SendGetWebEscalationBuyInfo();
engine::Pending SendGetWebDataEventCashShopUserBuyList();
void SendGetWeekWinningRatesInfo();

net::Sent Send_CG_UPDATE_IAP_INFO();
}  // namespace NetworkProcess
