#include "commerce/shared/purchase_dialogs.h"

#include "text/text_of.h"
#include "ui/popup_manager.h"

std::string util::purchaseQuestion(const std::string& product) {
  return text::format("\"{0}\"\n{1}", product, text::of("s_buy_popup"));
}

void util::tellPurchase(const std::string& product, std::function<void()> then) {
  PopupManager::ShowPopupEx(
      {.message = text::format("{0}\n{1}", product, text::of("s1174")), .okAction = std::move(then)});
}
