#include "collection/shared/amount_slider.h"

AmountSlider::AmountSlider(engine::Component* owner, const std::string& root)
    : owner_(owner),
      slider_(owner, root + "/count/Slider"),
      current_(owner, root + "/count/lblCur"),
      greatest_(owner, root + "/count/lblMax"),
      plus_(owner, root + "/btn_plus"),
      minus_(owner, root + "/btn_minus") {}

void AmountSlider::offer(int64_t most, int64_t lot) {
  lot_ = std::max<int64_t>(lot, 1);
  most_ = lot > 0 ? std::max<int64_t>(most, 0) / lot * lot : 0;
  greatest_->setText(std::to_string(most_));
  slider_->changed.set([this] { follow(); }, owner_);
  items::setTouchable(slider_->object(), most_ > 0);
  if (slider_->thumb) items::setTouchable(*slider_->thumb, most_ > 0);
  bind(*plus_, 1);
  bind(*minus_, -1);
  set(amount_);
}

void AmountSlider::set(int64_t amount) {
  amount_ = std::clamp<int64_t>(amount, 0, most_);
  slider_->setValue(most_ > 0 ? static_cast<float>(amount_) / static_cast<float>(most_) : 0, false);
  show();
}

// With lots of one piece the amount is rounded to the nearest; larger lots count once the slider has passed
// them.
void AmountSlider::follow() {
  const double exact = static_cast<double>(slider_->value()) * static_cast<double>(most_);
  const int64_t wholeLots = static_cast<int64_t>(exact) / lot_ * lot_;
  amount_ = std::clamp<int64_t>(lot_ == 1 ? std::llrint(exact) : wholeLots, 0, most_);
  show();
}

void AmountSlider::show() {
  current_->setText(std::to_string(amount_));
  if (changed) changed(amount_);
}

void AmountSlider::bind(engine::Object& button, int direction) {
  items::onTap(button, *owner_, [this, direction] { set(amount_ + direction * lot_); });
  widget::Listener::of(button).press.set(
      [this, direction](engine::Object&, bool down) {
        owner_->stop("repeat");
        if (down) owner_->start(repeat(direction), "repeat");
      },
      owner_);
}

engine::Routine AmountSlider::repeat(int direction) {
  constexpr float firstSeconds = 1, nextSeconds = 0.1f;
  co_await engine::seconds(firstSeconds);
  for (;;) {
    set(amount_ + direction * lot_);
    co_await engine::seconds(nextSeconds);
  }
}
