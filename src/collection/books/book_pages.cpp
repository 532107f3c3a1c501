/*
 * Shows a long list through a few cells that are used again from page to page. `show` and `turn`
 * settle the page number, then `refresh` updates the dots and restarts the routine that makes and
 * fills the cells. `begin` must come first, since it sets the cell count and the template that the
 * routine reads.
 */
#include "collection/books/book_pages.h"

#include "engine/clip.h"
#include "items/icons/item_parts.h"
#include "ui/parts/drag_items.h"
#include "widgets/grid.h"
#include "widgets/make.h"

using engine::Object;

void BookPagesBase::begin(size_t cellCount, std::string_view cellTemplate) {
  cellCount_ = cellCount;
  template_ = cellTemplate;
  items::onTap(*left_, *owner_, [this] { turn(-1); });
  items::onTap(*right_, *owner_, [this] { turn(1); });
  owner_->object().getOrAdd<DragEventReceiver>()._cbDrag = [this](DragEventReceiver::DIRECTION way) {
    if (!canDrag || pageCount() < 2) return;
    if (way == DragEventReceiver::DIRECTION::TORIGHT) turn(-1);
    if (way == DragEventReceiver::DIRECTION::TOLEFT) turn(1);
  };
}

void BookPagesBase::show(size_t entryCount) {
  entries_ = entryCount;
  page_ = 0;
  left_->setActive(pageCount() > 1);
  right_->setActive(pageCount() > 1);
  empty_->setActive(entryCount == 0);
  refresh();
}

void BookPagesBase::refresh() {
  showDots();
  // The restart drops an earlier filling that still waits for its next frame and would put the old
  // page's entries into the cells.
  owner_->restart(showPage(), "book page");
}

void BookPagesBase::turn(int pages) {
  const auto count = static_cast<int>(pageCount());
  // Adding `count` keeps the remainder from going negative: from page 0 of 4, one back gives (0 -
  // 1 + 4) % 4 = 3.
  if (count > 0) page_ = static_cast<size_t>((static_cast<int>(page_) + pages + count) % count);
  refresh();
  if (const auto player = pivot_->get<engine::ClipPlayer>())
    player->replay(pages > 0 ? "skillcard_book_right_to_left" : "skillcard_book_left_to_right");
}

void BookPagesBase::showDots() {
  Object& place = dots_->object();
  // Dots are copied from the first one and never removed, only hidden; a place without any has
  // nothing to copy.
  while (place.childCount() > 0 && place.childCount() < pageCount())
    widget::addCopy(place, place.child(0)).setName(std::to_string(place.childCount()));
  for (size_t i = 0; i < place.childCount(); ++i) {
    place.child(i).setActive(i < pageCount());
    TabButton(&place.child(i)).SetOn(i == page_);
  }
  dots_->reposition();
}

// Cells are made when a page first needs them, and only a few in each frame: making all at once would stop
// the game for a moment.
engine::Routine BookPagesBase::showPage() {
  constexpr size_t mostInAFrame = 3;
  const size_t first = page_ * cellCount_;
  size_t madeInThisFrame = 0;
  for (size_t i = 0; i < cellCount_; ++i) {
    const bool isUsed = first + i < entries_;
    if (i == made_.size()) {
      if (!isUsed) break;
      if (madeInThisFrame == mostInAFrame) {
        cells_->reposition();
        co_await engine::nextFrame();
        madeInThisFrame = 0;
      }
      made_.push_back(widget::addTemplate(cells_->object(), template_));
      ++madeInThisFrame;
    }
    // A cell that could not be made keeps its slot, so `i` still matches `made_`.
    if (!made_[i]) continue;
    made_[i]->setActive(isUsed);
    if (isUsed) fillCell(*made_[i], first + i);
  }
  for (size_t i = cellCount_; i < made_.size(); ++i)
    if (made_[i]) made_[i]->setActive(false);
  cells_->reposition();
}
