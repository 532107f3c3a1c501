#include "commerce/shared/recommended_purchase.h"

#include "commerce/shared/mall_requests.h"
#include "commerce/shared/mall_rules.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "text/item_count.h"
#include "text/string_manager.h"
#include "ui/popup_types.h"
#include "ui/yes_no_dialog.h"

PopupInfo util::recommendedPurchase(const MALL_INFO& entry, const ALL_MALL_INFO& product) {
  const REWARD_ITEM_INFO& reward = product.rewardItemInfo;
  const int64_t count = text::countOf(reward);
  std::string name = StringManager::GetDisplayString(product.nameIndex, reward.reward_ItemType,
                                                     reward.reward_iteminfoID, -1);
  if (count > 1) name += " " + strings().GetCountStringFromItemType(reward.reward_ItemType, count);
  return {.popupType = PopupType::OKCANCEL,
          .message = withPrice(strings().GetPopupMessage("p_popup3_package", name), product.sell_ItemType,
                               priceOf(entry, product)),
          .arg = POPUP_common_popup_resize_yes_no::GACHA_INFO{._probOpenID = product.probOpenID},
          .okAction = [entry, &product] {
            if (CheckWallet(product.sell_ItemType, priceOf(entry, product)))
              NetworkProcess::Send_CG_BUY_RECOMMEND_MALL(entry.seq, entry.productID);
          }};
}
