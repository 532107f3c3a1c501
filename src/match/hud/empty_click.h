// Catches a tap beside everything while a card or an item is open, and closes those. It stands on the object
// "Empty_Click" of the match's screen, which is active only while there is something to close.
#pragma once

#include "engine/component.h"

class Empty_Click : public engine::Component {
 public:
  // The player's hand, with a method "Empty_Click". Without it nothing closes.
  engine::Ref<engine::Component> SkillHud;

  // `close` is called as long as its owner lives. Each owner may add one.
  void AddPressDelegate(engine::Component& owner, std::function<void()> close);
  void OnPress(bool isPressed);

  void created() override;

 private:
  std::vector<std::pair<engine::Ref<engine::Component>, std::function<void()>>>
      onEmptyClickPressDelegateList_;
};
