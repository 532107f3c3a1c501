/*
 * Swaps a screen's own content for a shop of draws and back. The shop is made once and kept;
 * closing only releases and hides it.
 */
#include "items/draw_shop.h"

#include "engine/assets.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"

void HostedDrawShop::showOwnContent(engine::Object& screen, bool shown) {
  for (const char* path : {"Anchor", "AnchorTopLeft", "AnchorTopRight", "Guide"})
    if (const auto anchor = screen.find(path)) anchor->setActive(shown);
}

void HostedDrawShop::open(std::function<void()> leave) {
  if (!shop_) shop_ = engine::assets::instantiate(template_, &host_->object())->inChildren<DrawShop>(true);
  // Releases a shop that is still open. It also shows the screen's content, so it must come before
  // the line that hides it.
  close();
  showOwnContent(host_->object(), false);
  shop_->leave = std::move(leave);
  shop_->object().setActive(true);
  // Once for the instance, while OnInitialized() runs at each opening.
  if (!shop_->_isInitialized()) shop_->Initialize();
  shop_->OnInitialized();
}

void HostedDrawShop::close() {
  if (isOpen()) {
    shop_->Release();
    shop_->object().setActive(false);
  }
  showOwnContent(host_->object(), true);
}

void HostedDrawShop::refresh() const {
  if (isOpen()) shop_->Refresh();
}

void HostedDrawShop::redraw(const GACHA_MALL_INFO& product) const {
  if (isOpen()) return shop_->RedrawByPopupResult(product);
  PopupManager::ShowPopupEx({.message = text::of("shop_0980")});
}
