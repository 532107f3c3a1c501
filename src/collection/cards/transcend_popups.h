// The popups of transcending that others open.
#pragma once

#include "collection/shared/price_button.h"
#include "items/owned/skill_card.h"
#include "ui/popup_base.h"

// PopupType::SKILL_POPUP_TRANSCEND: the new ability, and from the second step on the choice between it and
// the old one.
struct SkillTranscendResultArg {
  USER_ITEM_SKILL preUserItemSkill = {}, curUserItemSkill = {};
  USER_ITEM_OTHER userMasteryOtherItem = {};
  bool isPending = false;                // the choice was left open on an earlier visit
  std::function<void()> OnRefresh = {};  // the card is final
};

// PopupType::SKILL_POPUP_TRANSCEND_BUY
class POPUP_skill_popup_transcend_buy : public POPUP_Base {
 public:
  // It asks for a ticket's price; `okAction` runs when the player agrees and can pay.
  void OnInitialized() override;
  // The season pass asks with it for the price of a level.
  void RefreshByGUIDuelistPass(std::string_view desc, std::string_view okBtnStringKey, int32_t itemType,
                               int32_t iteminfoID, int64_t price);

 private:
  PriceButton ok_{this, "Anchor/btn_ok"};
  Bound<widget::Label> descLabel_{this, "Anchor/label"};
  items::Part ticket_{this, "Anchor/ticket"};
};
