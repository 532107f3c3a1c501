// The end of a match: who has won, and the way out of it. A tap anywhere closes it.
#pragma once

#include "match/popups/popup_base.h"
#include "widgets/button.h"
#include "widgets/label.h"

class popup_result : public engine::Component {
 public:
  // Without a title: "you" have won or lost.
  void Init(ingame_main& main, bool isWin, const std::string& title);

  void Close();
  void QuickStart();  // plays again

  void destroyed() override;

 private:
  engine::Routine CloseByTap();

  engine::Ref<ingame_main> _main;
  BackButtonController::Item _backButtonEvent;
  Bound<engine::Object> _win{this, "frame_win"}, _lose{this, "frame_lose"};
  Bound<widget::Label> _winTitle{this, "frame_win/label"};
  Bound<engine::Object> _share{this, "btn_share"};
  Bound<widget::Button> _quickStart{this, "btn_quick_start"};
  Bound<engine::Object> _autoMatchObj{this, "auto_matching"};
};
