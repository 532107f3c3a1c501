// Asks before the second dice are paid for, or a card takes the fine control of the dice away.
#pragma once

#include "match/popups/match_popup.h"

class popup_dice_use : public popup_base {
 public:
  enum class PopupType {
    USE_SECOND_DICE,
    USE_SKILL_IN_MICRO_CTRL,
    USE_SECOND_DICE_BY_TICKET,
    USE_SECOND_DICE_BY_BOOST
  };
  void Show(PopupType popupType, std::function<void()> okCb);

  static int64_t Price();    // of the second dice, in diamonds
  static int64_t Tickets();  // that the player has for them

 private:
  void Init(ingame_popup_manager& popups) override;
  void agree();

  std::function<void()> okCb_;
  Bound<widget::Button> goOk_{this, "btn_ok"}, goUseDice_{this, "btn_buy"};
  Bound<widget::Button> goUseBoost_{this, "btn_HiddenDice"}, cancel_{this, "btn_cancel"};
  Bound<widget::Label> lblDesc_{this, "text_question"}, lblCost_{this, "btn_buy/price/count"};
  Bound<engine::Object> goPrice_{this, "btn_buy/price"}, goPriceTicket_{this, "btn_buy/price_ticket"};
  Bound<engine::Object> goTotalTicket_{this, "total_ticket"};
  Bound<widget::Label> mlTotalTicket_{this, "total_ticket/count"}, heading_{this, "title/label"};
};
