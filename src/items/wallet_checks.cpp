#include "items/wallet_checks.h"

#include "app/game_global.h"
#include "app/player_status.h"
#include "data/records/define.h"
#include "data/tables/currencies.h"
#include "engine/log.h"
#include "text/string_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

using enum Define::ITEM_TYPE::Type;

namespace {

void offerMore(const std::string& message, UIDefine::DIRECT_MOVE_TYPE::Type where) {
  PopupManager::ShowPopupEx({.popupType = PopupType::OKCANCEL, .message = message, .okAction = [where] {
                               DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, where);
                             }});
}

void tellOfLack(int32_t itemType, bool isRizoduv) {
  if (const Currency* currency = currencyOf(itemType)) {
    if (itemType == ITEM_TYPE_TOPAZ && util::IsAppleReview())
      return PopupManager::ShowToastID(currency->lacking);
    const std::string message = strings().GetLowWalletMessage(itemType, isRizoduv);
    return currency->shop ? offerMore(message, currency->shop) : PopupManager::ShowToast(message);
  }
  switch (itemType) {
    case ITEM_TYPE_MEMBERSHIP_POINT:
      return PopupManager::ShowToastID("m_class_point_lack_alert_desc");
    case ITEM_TYPE_MEDAL:
    case ITEM_TYPE_MEDAL_LOWER:
      return PopupManager::ShowToastID("r_low_medal");
    default:
      engine::log("nothing can be paid with the item type " + std::to_string(itemType));
      PopupManager::ShowToastID("s1941");
  }
}

}  // namespace

namespace util {

bool CanReceiveItem(ItemKind itemType, int64_t receiveVal, bool showMessage, int32_t itemID) {
  const auto full = whyNoRoom(itemType, receiveVal, itemID);
  if (full && full->text && showMessage)
    PopupManager::ShowToastID(full->text, {full->what ? strings().GetString(full->what) : ""});
  return !full;
}

bool CanBuyShopItem(ItemKind itemType, int64_t receiveVal) {
  if (itemType != ITEM_TYPE_GOLD) {
    PopupManager::ShowToast("T:Invalid CanBuyShopItem");
    return false;
  }
  if (whyNoRoom(itemType, receiveVal)) {
    PopupManager::ShowToastID("s2180");
    return false;
  }
  return true;
}

bool CheckWallet(ItemKind itemType, int64_t value, bool isRizoduv) {
  if (CheckWalletCost(itemType, value)) return true;
  if (!global().isInMatch()) tellOfLack(itemType, isRizoduv);
  return false;
}

void SetLackPropertyPreviousSequence(const PopupInfo& popupInfo) {
  if (popupInfo.popupType == PopupType::VEY_RECOVERY)
    gameState<LackProperty>()._lackPropertyPreviousSequence = LackProperty::VEY_RECOVERY;
}

}  // namespace util
