// What auto play may decide for the player. It is no popup of its own: it lies over its host, and goes with
// it.
#pragma once

#include "ui/back_button.h"
#include "ui/bound.h"

class PopupAutoPlaySetting : public engine::Component {
 public:
  // Made below `host` at the first call. Where matches don't follow each other by themselves, `whyNoSeries` is the
  // text that says so.
  static void showOver(engine::Object& host, std::string_view whyNoSeries = {});

  void Show(std::string_view whyNoSeries);
  void OnOk() { object().setActive(false); }
  void disabled() override;  // saves, whoever has closed it

 private:
  static constexpr size_t autoMatch = 5;

  bool IsAutoMatchEnabled() const;
  void OnToggle(size_t option);

  BoundList<widget::Toggle> optionToggle_{this, "Option_Tab/option{0..5}/on_off_bt"};
  BoundList<engine::Object> knobs_{this, "Option_Tab/option{0..5}/on_off_bt/btn"};
  Bound<widget::Label> autoMatchLabel_{this, "Option_Tab/option5/Label"};
  Bound<widget::Button> ok_{this, "Ok_Button"}, close_{this, "title/Close_Icon"};
  BackButtonController::Item backKey_;
  std::string whyNoSeries_;
  bool isOpen_ = false;
};
