// How many of an item: by a slider over all that are held, and by plus and minus.
#pragma once

#include "items/icons/item_parts.h"
#include "widgets/progress_bar.h"

class ItemAmount {
 public:
  ItemAmount(engine::Component* owner, const std::string& root)
      : owner_(owner),
        slider_{owner, root + "quantity/count/Slider"},
        current_{owner, root + "quantity/count/lblCur"},
        most_{owner, root + "quantity/count/lblMax"},
        minus_{owner, root + "quantity/btn_minus"},
        plus_{owner, root + "quantity/btn_plus"} {}

  std::function<void()> changed;
  bool roundsUp = false;  // else a half goes to the even neighbour

  // Begins at 1, or at 0 if none can be chosen. No more than `limit` can be.
  void offer(int32_t held, int32_t limit) {
    held_ = held;
    limit_ = std::min(held, limit);
    most_->setText(std::to_string(held));
    slider_->changed.set([this] { follow(); }, owner_);
    if (slider_->thumb) items::setTouchable(*slider_->thumb, limit_ > 0);
    items::onTap(*minus_, *owner_, [this] { set(amount_ - 1); });
    items::onTap(*plus_, *owner_, [this] { set(amount_ + 1); });
    set(1);
  }
  void set(int32_t amount) {
    amount_ = std::min(std::max(amount, 1), limit_);
    slider_->setValue(held_ > 0 ? static_cast<float>(amount_) / static_cast<float>(held_) : 0, false);
    current_->setText(std::to_string(amount_));
    if (changed) changed();
  }
  int32_t amount() const { return amount_; }
  int32_t limit() const { return limit_; }

 private:
  void follow() {
    const float exact = slider_->value() * static_cast<float>(held_);
    set(static_cast<int32_t>(roundsUp ? std::ceil(exact) : std::rint(exact)));
  }

  engine::Component* owner_;
  Bound<widget::Slider> slider_;
  Bound<widget::Label> current_, most_;
  items::Part minus_, plus_;
  int32_t held_ = 0, limit_ = 0, amount_ = 0;
};
