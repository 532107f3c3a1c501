// The sort buttons above the lists of the pet screen. One is on at a time. Each tap turns the button's
// direction around, also the tap that switches it on.
#pragma once

#include "items/icons/item_parts.h"
#include "pets/pet_screen_types.h"

class PetSortButtons {
 public:
  using Option = PetScreenTypes::SortOptions;

  std::function<void(Option, bool isDescending)> sort;
  std::function<bool()> mayFlip;  // none: always

  void add(engine::Object& button, const engine::Component& owner, Option option, bool isDescending) {
    auto& state = states_[option];
    state.Detail = isDescending;
    state.Button.Init(button);
    items::onTap(button, owner, [this, option] { flip(option); });
    objects_.push_back(&button);
  }
  void flip(Option option) {
    if (mayFlip && !mayFlip()) return;
    states_.at(option).Detail = !states_.at(option).Detail;
    apply(option);
  }
  void apply(Option option) {  // in its own direction
    for (auto& [other, state] : states_) state.show(other == option);
    sort(option, states_.at(option).Detail);
  }
  void applyCurrent() {
    for (auto& [option, state] : states_)
      if (state.isOn) return apply(option);
  }
  void setActive(bool isShown) {
    for (const auto& button : objects_)
      if (button) button->setActive(isShown);
  }
  void clear() {
    states_.clear();
    objects_.clear();
  }

 private:
  std::map<Option, PetScreenTypes::SortTabState> states_;
  std::vector<engine::Ref<engine::Object>> objects_;
};
