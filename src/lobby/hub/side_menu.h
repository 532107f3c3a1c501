// The lobby's column of small buttons, which folds away.
#pragma once

#include "lobby/hub/hub_parts.h"
#include "widgets/grid.h"

// Redraws the column on `Refresh()` and plays two tooltips that hang on its menu and message
// buttons. Both tooltips and the advert's timer are found below the grid, so a renamed node in the
// template breaks these paths.
class GUILobbySideMenu : public engine::Component {
 public:
  void Refresh();
  void ShowPackageAlert();
  void OnButton_btn_ad();

  void created() override;
  void disabled() override;

 private:
  void refreshPackageTooltip();
  void OnButton_btn_open_close();
  engine::Routine CoShowPackageAlert();
  engine::Routine CoShowOddRankGroupAlert();
  engine::Routine UpdateRemainTimeCo();

  Bound<engine::Object> goBtnOpenClose_{this, "btn_open_close"};
  Bound<widget::Grid> grid_{this, "menu/menu_grid"};
  Bound<engine::Object> goMessageOddRankGroup_{this, "menu/menu_grid/btn_menu/message_tooltip"};
  Bound<engine::Object> goMessagePackage_{this, "menu/menu_grid/btn_message/message_tooltip"};
  Bound<engine::Object> goBtnAd_{this, "menu/menu_grid/btn_ad"};
  Bound<widget::Label> timeLabel_{this, "menu/menu_grid/btn_ad/lb_time"};
  // Each is true while its alert routine runs, and `disabled()` resets both.
  bool playPackageAlertAni_ = false, playsGroupAlert_ = false;
};
