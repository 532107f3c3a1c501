// Lets the player choose how many: by a slider, and by plus and minus, which repeat while they are held. The
// template "frames/amount_slider" has its parts.
//
//   AmountSlider count{this, "Anchor/count"};
//   count.changed = [this](int64_t chosen) { showPrice(chosen); };
//   count.offer(held);
#pragma once

#include "items/icons/item_parts.h"
#include "widgets/progress_bar.h"

class AmountSlider {
 public:
  AmountSlider(engine::Component* owner, const std::string& root);

  std::function<void(int64_t amount)> changed;

  // The amount moves in whole lots, and stays as far as `most` allows.
  void offer(int64_t most, int64_t lot = 1);
  void set(int64_t amount);
  int64_t amount() const { return amount_; }

 private:
  void bind(engine::Object& button, int direction);
  void follow();
  void show();
  engine::Routine repeat(int direction);

  engine::Component* owner_;
  Bound<widget::Slider> slider_;
  Bound<widget::Label> current_, greatest_;
  items::Part plus_, minus_;
  int64_t amount_ = 0, most_ = 0, lot_ = 1;
};
