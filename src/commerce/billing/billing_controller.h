// Everything that is bought for real money (docs/purchases.md). It tells the player how a purchase has ended.
//
//   auto& store = TesslyBillingController::instance();
//   if (co_await store.BuyItem({billing::skuOf(row), points, name}) == billing::Outcome::granted) ...
#pragma once

#include <array>

#include "data/tables/store_front.h"
#include "engine/component.h"
#include "engine/task.h"
#include "platform/sdk/result.h"

struct BillingItemInfo {
  std::string sku;
  int32_t myCardPoint = 0;
  std::string itemName = "-";
  // -1: does not apply
  int32_t popupStoreID = -1, smartPopupStoreID = -1, smartPopupStoreTargetItemID = -1;
  int32_t subscriptionMarketId = -1, escalationGroup = -1, escalationGroupSeq = -1;
  int32_t levelUpPackage = -1, duelistPass = -1, boxGacha = -1, adFree = -1;
};

namespace billing {
TESSLY_ENUM(IDX_STATE, BUY, RESTORE, REDEEM, PRESENT, GETINVENTORY, MAX)
TESSLY_ENUM(STATE, WAITING, SUCCESS, FAIL_ERROR_TESSLY, FAIL_EXCEPTION, STARTSETUP_SUCCESS,
            QUERY_INVENTORY_SUCCESS)

// What was paid for but not granted comes with a later restore.
enum class Outcome { notBought, paid, granted };
using Purchase = engine::Answer<Outcome>;

std::string skuOf(const auto& row) {
  return std::string(
      StoreFront::Instance().productID(row.productID_Google, row.productID_Apple, row.productID_OneMarket));
}
bool isSoldAs(const auto& row, std::string_view sku) {
  return !sku.empty() && (row.productID_Google.view() == sku || row.productID_Apple.view() == sku ||
                          row.productID_OneMarket.view() == sku);
}
}  // namespace billing

// The controller ends with the login, and so does all that is under way. What was paid for is restored after
// the next login.
class TesslyBillingController : public engine::Component {
 public:
  using IDX_STATE = billing::IDX_STATE;
  using STATE = billing::STATE;

  // Whether what a slot was doing has ended, well or not.
  static bool isOver(STATE state) {
    return state == STATE::SUCCESS || state == STATE::FAIL_ERROR_TESSLY || state == STATE::FAIL_EXCEPTION;
  }

  static TesslyBillingController& instance();
  TesslyBillingController() { state_.fill(STATE::SUCCESS); }

  // --- buying; one at a time, in the order of asking
  billing::Purchase BuyItem(BillingItemInfo item) { return buy("BuyItem", std::move(item), false); }
  void BuyItem_SelectGacha(std::string sku, int32_t myCardPoint, std::string itemName);
  void BuyItemSubscription(std::string sku, int32_t myCardPoint, std::string itemName,
                           int32_t subscriptionMarketId);
  // These two ask the server first whether the offer can still be bought.
  void BuyPackageItem(int64_t mallSeq, BillingItemInfo item);
  void BuyPackageItem_Escalation(int32_t escalationGroup, int32_t escalationGroupSeq, BillingItemInfo item);

  // --- what was paid for and never granted
  void RestoreItem();
  void RequestRedeemItem() { start(CoRequestRedeemItem()); }

  static engine::Task<bool> GetPromoCode();
  static const std::vector<std::string>& promoCodes();
  void GetBillingInventoryInfo() { start(CoGetBillingInventoryInfo()); }  // fills StoreFront's products
  static std::string GetProductURL(std::string_view productPages, std::string_view sku);
  static std::string GetPayLoad(const BillingItemInfo& item, bool isSelectGacha);

  STATE GetState(IDX_STATE slot) const { return state_.at(size_t(slot)); }
  bool CanStartSetup() const;

 private:
  struct StoreReply;
  void SetState(IDX_STATE slot, STATE state);
  bool settle(IDX_STATE slot, const char* step, const StoreReply& reply, STATE reached);
  billing::Purchase buy(std::string entry, BillingItemInfo item, bool isSelectGacha);
  engine::Task<billing::Outcome> CoBuyItem(std::string entry, BillingItemInfo item, bool isSelectGacha);
  engine::Task<bool> StartSetup(IDX_STATE slot);
  bool ProcessTesslyExceptionErrorCode(int32_t code, const std::string& message);
  engine::Routine RestoreItemCo();
  engine::Routine CoRequestRedeemItem();
  engine::Routine CoGetBillingInventoryInfo();
  engine::Task<billing::Outcome> grant(std::string paymentKey);
  void restore(std::string paymentKey);

  std::array<STATE, size_t(IDX_STATE::MAX)> state_;
  std::vector<std::string> granting_;  // payment keys
};
