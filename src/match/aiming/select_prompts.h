// Prompts to choose something on the board. They don't darken the board, because it is to be tapped.
#pragma once

#include "match/popups/match_popup.h"

engine::Routine countDown(engine::Ref<engine::Object> clock, int32_t seconds);  // on its "time_num", to 0
// The same on a clock that it puts there.
engine::Routine countDownAt(engine::Ref<engine::Object> place, int32_t seconds);

class BoardPrompt : public popup_base {
 public:
  BoardPrompt() { darkensBoard_ = takesBackKey_ = false; }
};

class popup_select_region : public BoardPrompt {
  void OnShow() override;

  Bound<engine::Object> frame_{this, "popup"};
  Bound<widget::Label> label_{this, "popup/Label"};
};

class popup_select_block : public BoardPrompt {
 public:
  // `closeAction` runs when the time is over and when the button is pressed.
  void Show(int32_t limitTime, std::function<void()> closeAction, std::string_view descStr,
            bool isCancelButton);

 private:
  engine::Pending OnClosing() override;
  engine::Routine runOut(int32_t limitTime);

  std::function<void()> closeAction_;
  std::string plainText_;
  Bound<widget::Label> text_{this, "text"};
  Bound<engine::Object> back_{this, "sub/back"}, clock_{this, "clock"};
  Bound<widget::Button> cancel_{this, "btn_cancel"};
};

// Closes by itself when the map's time for choosing a block is over.
class popup_select_block_timer : public BoardPrompt {
 public:
  static engine::Ref<popup_select_block_timer> open(const ingame_main& main);
  void Init(ingame_popup_manager& popups) override;
};
