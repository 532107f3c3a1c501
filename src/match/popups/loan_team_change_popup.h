// Offers a loan in a match in which characters take turns, and with it the change to the next one.
#pragma once

#include "match/popups/offer_popups.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/texture.h"

class Player;

class popup_loan_team_change : public AskAboutLoan {
 public:
  // `selectedIndex`: who would come in, of the sub characters.
  void Show(const Player& borrower, int64_t loanAmount, const Payment& last, int32_t selectedIndex);

 private:
  void Init(ingame_popup_manager& popups) override;
  void OnClosed(bool bOk) override;
  void SelectedCharacter(const Player& borrower, int32_t selectedIndex);

  int32_t selectedIndex_ = -1;  // -1: the character stays
  Bound<engine::Object> teamchangeOff_{this, "teamchange_off"};
  Bound<engine::Object> skillCard_{this, "skillcard"}, cardPlace_{this, "skillcard/pivot"};
  Bound<widget::Button> change_{this, "laon_button_teamchange"};
  Bound<widget::Button> borrow_{this, "laon_button_laon"}, giveUp_{this, "laon_button_giveup"};
  Bound<widget::Texture> icon_{this, "laon_button_teamchange/img_char"};
  Bound<widget::Label> amount_{this, "cost/money_costs"};
  Bound<widget::Label> loansLeft_{this, "message_guide/laon_text"};
};
