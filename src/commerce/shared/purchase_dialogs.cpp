#include "commerce/shared/purchase_dialogs.h"

#include "commerce/shared/mall_requests.h"
#include "commerce/shared/mall_rules.h"
#include "data/records/rows_item.h"
#include "data/tables/store_products.h"
#include "items/wallet_checks.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

std::string util::purchaseQuestion(const std::string& product) {
  return text::format("\"{0}\"\n{1}", product, text::of("s_buy_popup"));
}

void util::tellPurchase(const std::string& product, std::function<void()> then) {
  PopupManager::ShowPopupEx(
      {.message = text::format("{0}\n{1}", product, text::of("s1174")), .okAction = std::move(then)});
}

POPUP_common_popup_resize_yes_no::GACHA_INFO util::oddsOfContents(const REWARD_ITEM_INFO& package) {
  POPUP_common_popup_resize_yes_no::GACHA_INFO odds;
  if (const ITEM_PACKAGE* contents = packageContents(package)) odds._probOpenID = contents->probOpenID;
  return odds;
}

PopupInfo util::recommendedPurchase(const MALL_INFO& entry, const ALL_MALL_INFO& product) {
  const std::string name = StringManager::GetDisplayString(product.nameIndex, product.rewardItemInfo);
  return {.popupType = PopupType::OKCANCEL,
          .message = strings().GetPopupMessage("p_popup3_package", name),
          .arg = POPUP_common_popup_resize_yes_no::GACHA_INFO{._probOpenID = product.probOpenID},
          .okAction = [entry, &product] {
            if (CheckWallet(product.sell_ItemType, priceOf(entry, product)))
              NetworkProcess::Send_CG_BUY_RECOMMEND_MALL(entry.seq, entry.productID);
          }};
}
