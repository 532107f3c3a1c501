#include "items/purchase_dialogs.h"

#include "data/records/rows_item.h"
#include "data/tables/store_products.h"
#include "text/amount_in_words.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/gui_manager.h"
#include "ui/news.h"
#include "ui/popup_manager.h"

std::string util::buyQuestion(const std::string& product) { return text::of("p_popup3", product); }

std::string util::purchaseQuestion(const std::string& product) {
  return text::format("\"{0}\"\n{1}", product, text::of("s_buy_popup"));
}

std::string util::withPrice(const std::string& question, const std::string& price) {
  return question + '\n' + text::of("shop_price_line", price);
}

std::string util::withPrice(const std::string& question, ItemKind itemType, int64_t amount,
                            int32_t itemInfoID) {
  return withPrice(question, amountInWords(itemType, amount, itemInfoID));
}

std::string util::boughtText(const std::string& product) {
  return (product.empty() ? "" : product + '\n') + text::of("s1174");
}

void util::tellPurchase(const std::string& product, std::function<void()> then) {
  tellNews({.message = boughtText(product), .okAction = std::move(then)});
}

void util::leaveChangedOffers(const std::function<void()>& close) {
  if (GUIManager* gui = GUIManager::Instance()) gui->DestroyAllPopup();
  if (close) close();
  PopupManager::ShowPopupEx({.message = text::of("s2839")});
}

POPUP_common_popup_resize_yes_no::GACHA_INFO util::oddsOfContents(const REWARD_ITEM_INFO& package) {
  POPUP_common_popup_resize_yes_no::GACHA_INFO odds;
  if (const ITEM_PACKAGE* contents = packageContents(package)) odds._probOpenID = contents->probOpenID;
  return odds;
}
