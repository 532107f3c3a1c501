// The slot machine of a board: it spins, then shows which buff came up, and for whom.
#pragma once

#include "match/popups/match_popup.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

class popup_buff_slot : public popup_base {
 public:
  // `resultIndex` is a row of MAP_BUFF_SLOT_DATA.
  void Show(int32_t resultIndex, std::vector<int64_t> targetPlayerList);
  void ShowResult(int32_t resultIndex);  // stops it, and closes a little later

 private:
  void Init(ingame_popup_manager& popups) override;
  engine::Routine stopAt(int32_t resultIndex);
  engine::Routine shuffle();

  std::vector<int64_t> targetPlayerList_;
  Bound<widget::Texture> group_{this, "who/button_left"};
  Bound<widget::Label> who_{this, "who/text"};
  Bound<widget::Sprite> what_{this, "what/button_left"};
  Bound<widget::Button> on_{this, "betting_button_on"};
};
