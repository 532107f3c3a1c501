// The question with a title, and its two forms for the tickets of guild raids.
#pragma once

#include "ui/parts/object_tools.h"
#include "ui/popup_base.h"
#include "widgets/button.h"
#include "widgets/label.h"

// The values are positions in the popup's comp_, so a new kind needs its entry there at the same
// place.
enum class TitledQuestion { NORMAL, BUY_RAID_TICKET, USE_RAID_TICKET };

int64_t raidTicketPrice();  // of the next one, in diamonds

class POPUP_common_popup_resize_title_yes_no : public PopupWith<TitledQuestion> {
 public:
  using ETYPE = TitledQuestion;

  void OnInitialized() override;
  void OnButton_btn_yes();
  void OnButton_btn_free();

 private:
  // The parts that each form has. Their paths are put together from root, and message and yes are
  // appended as they stand, so both must begin with a slash. The title and the cancel button have
  // the same path below each root.
  struct Comp {
    Comp(engine::Component* owner, const std::string& root, const char* message, const char* yes);
    Bound<engine::Object> _goRoot;
    Bound<widget::Label> _lblTitle, _lblMessage, _lblYes, _lblNo;
    Bound<widget::Button> _btnYes, _btnNo;
  };
  void showRaidTicketOffer();

  // In the order of TitledQuestion. OnInitialized reads it with at(), which throws for a value
  // without an entry.
  std::array<Comp, 3> comp_{Comp{this, "Anchor/normal", "/set_nick/label", "/btn_ok"},
                            Comp{this, "Anchor/buy_raid_ticket", "/label", "/btn_buy"},
                            Comp{this, "Anchor/use_raid_ticket", "/label", "/btn_ok"}};
  Bound<widget::Label> owned_{this, "Anchor/use_raid_ticket/ticket_quantity/grid/ticket_amount/lblPrice"};
  Bound<widget::Label> price_{this, "Anchor/buy_raid_ticket/btn_buy/lblPrice"};
  // Shown once the limit of purchases is reached. It doesn't stop the button by itself:
  // OnButton_btn_yes checks the limit and shows a toast instead of buying.
  Bound<engine::Object> soldOut_{this, "Anchor/buy_raid_ticket/btn_buy/background/background_black"};
  Bound<widget::Button> free_{this, "Anchor/buy_raid_ticket/btn_free"};
  Bound<widget::Label> freeCount_{this, "Anchor/buy_raid_ticket/btn_free/label_cost"};
  Bound<engine::Object> freeUsedUp_{this, "Anchor/buy_raid_ticket/btn_free/background/background_black"};
  Bound<engine::Object> adIcon_{this, "Anchor/buy_raid_ticket/btn_free/icon"};
  Bound<engine::Object> noAdIcon_{this, "Anchor/buy_raid_ticket/btn_free/icon_remove_ad"};
  UIFreeAdvertisingIcon freeAdsIcon_;
};
