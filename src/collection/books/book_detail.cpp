/*
 * Brings a panel in over its book and takes it out again. `appear` activates the object before
 * anything is started on it, while `Close` lets the clip out run first and only then deactivates
 * it. `shownChanged` hears of both moments.
 */
#include "collection/books/book_detail.h"

#include "items/icons/item_parts.h"
#include "ui/awaited_motions.h"
#include "ui/touch_blocker.h"
#include "widgets/grid.h"

void BookDetail::appear(const std::vector<bool>& isFilled) {
  if (!back_) {
    back_ = util::AddLockBack(object());
    items::setAlpha(*back_, 0.6f);
    items::onTap(*back_, *this, [this] { Close(); });
  }
  object().setActive(true);
  if (shownChanged) shownChanged(true);
  std::optional<int32_t> first;
  for (int32_t tab = 0; tab < std::ssize(isFilled); ++tab) {
    tabs_.button(tab)._Go->setActive(isFilled[tab]);
    if (isFilled[tab] && !first) first = tab;
  }
  strip_->get<widget::Grid>()->reposition();
  if (first) tabs_.open(*first);
  start(arrive(), "arrive");
}

engine::Routine BookDetail::arrive() {
  co_await util::WaitAnimation(engine::Ref<engine::Object>(object()), "common_popup_in");
  arrived();
}

void BookDetail::Close() {
  // Closing halfway in must not let `arrived` follow, and a second tap starts the way out anew.
  stop("arrive");
  stop("vanish");
  start(vanish(), "vanish");
}

engine::Routine BookDetail::vanish() {
  co_await util::WaitAnimation(engine::Ref<engine::Object>(object()), "common_popup_out");
  if (shownChanged) shownChanged(false);
  object().setActive(false);
}
