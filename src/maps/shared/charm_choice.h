// What a player is about to lay on one of their blocks. It stands inside the ring while `SelectRegion` takes
// the block, and each closes the other. Its template is "INGAME_POPUP_SELECT_CHARM" or a variant of it.
#pragma once

#include "match/popups/match_popup.h"

class popup_select_charm : public popup_base {
 public:
  struct Offer {
    std::string icon;  // as `showThemeIcon` takes it
    int32_t colorIndex;
    std::function<void()> refresh;  // asks for another one: once, and in the first half of the time
  };
  void Init(ingame_popup_manager& popups) override;
  void Show(Offer offer);
  void describe(const std::string& title, const std::string& text, bool isSpecial);

 protected:
  engine::Pending OnClosing() override;

 private:
  engine::Routine CheckRefreshTime();

  std::function<void()> refresh_;
};
