// Offers to switch the hardcore mode on, for a ticket or else for Vey.
#pragma once

#include "items/icons/item_parts.h"
#include "ui/back_button.h"
#include "ui/pavlek_localize.h"

int32_t hardcoreTickets();  // that the player has

struct EVENT_INVITE_HARDCORE_MODE {  // see ui/ui_events.h
  bool IsUseTicket = false;
};

class GUIChannelMatchHardcoreInvite : public engine::Component {
 public:
  void Show(bool isUseTicket);
  void CloseImmediately() { object().setActive(false); }
  void ActiveHardcoreMode();  // the server has switched it on

 private:
  struct Price {
    static Price current();
    int64_t reserve = 0;  // Vey that have to stay in the wallet
    int64_t cost = 0;
  };
  void showTickets();
  void showVey(const Price& price);
  void Close();
  engine::Routine CoShow();
  engine::Routine closeWith(std::string clip);
  engine::Routine OnButton_btn_ok();

  using Part = items::Part;
  Bound<widget::Label> lblDesc_{this, "lbl_info"}, veyPrice_{this, "img_frame/buy_ticket/label"},
      tickets_{this, "img_frame/use_ticket/label"};
  Bound<PavlekLocalize> mlWarn_{this, "lbl_warn"};
  Part goUseVey_{this, "img_frame/buy_ticket"}, goUseTicket_{this, "img_frame/use_ticket"},
      cancel_{this, "img_frame/btn_cancel"}, ok_{this, "img_frame/btn_ok"},
      dim_{this, "img_frame/btn_ok/Dim"}, card_{this, "skull/card"};
  BackButtonController::Item backKey_;
  bool isUseTicket_ = false, isClosing_ = false;
};
