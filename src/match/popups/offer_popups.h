// What the server offers to the player who has the turn. Each popup sends the answer when it closes.
#pragma once

#include "match/popups/match_popup.h"
#include "widgets/button.h"
#include "widgets/label.h"

class BoardBlock;
class Player;

// Offers to take over the city of somebody else.
class popup_acquiring : public popup_base {
 public:
  void Show(int32_t buyoutCount, int32_t blockID);

 private:
  void Init(ingame_popup_manager& popups) override;
  void OnClosed(bool bOk) override;

  int32_t blockID_ = -1;
  Bound<widget::Sprite> picture_{this, "stand/picture"};
  Bound<widget::Label> question_{this, "question"}, gain_{this, "gain"};
  Bound<widget::Label> left_{this, "ingame_text_item_number"};
  Bound<widget::Button> takeOver_{this, "ingame_button_takeover"};
  Bound<widget::Button> leave_{this, "ingame_button_takeover_cancel"};
  Bound<engine::Object> goToolTip_{this, "guide_tutorial"};
};

// Asks about the player's money: the own purse stands in front of it.
class AskAboutMoney : public popup_base {
 protected:
  void showWithPurse();
  engine::Pending OnClosing() override;
};

// What a player has paid, in cash and, where that was not enough, in Vey.
struct Payment {
  int64_t cash = 0, vey = 0;
};

// A question about a loan tells what has emptied the purse. To decline is to be bankrupt, so the back key, which
// may be pressed in haste, only asks about it.
class AskAboutLoan : public AskAboutMoney {
 protected:
  void ask(const Payment& last);

 private:
  void OnBackKey() override { restart(askToGiveUp(), "askToGiveUp"); }
  engine::Routine askToGiveUp();
  engine::Pending OnClosing() override;

  Bound<widget::Label> paid_{this, "paid"};
};

// Offers to lend what the player cannot pay.
class popup_loan : public AskAboutLoan {
 public:
  void Show(const Player& borrower, int64_t loanAmount, const Payment& last);

 private:
  void OnClosed(bool bOk) override;

  Bound<widget::Label> amount_{this, "money_costs"};
  Bound<widget::Label> left_{this, "message_skill_lock/laon_text_title"}, question_{this, "question"};
  Bound<engine::Object> goToolTip_{this, "guide_tutorial"};
  Bound<widget::Label> tip_{this, "guide_tutorial/text"};
};

// Decorations of its template that only some maps show.
struct popup_loan_Objects : engine::Component {
  struct LoanObject {
    int32_t mapID = 0;
    bool isActive = false;
    engine::Ref<engine::Object> targetGo;
    void fields(engine::FieldVisitor& f) {
      f("mapID", mapID);
      f("isActive", isActive);
      f("targetGo", targetGo);
    }
  };
  std::vector<LoanObject> loanObjectList;
  void UpdateLoanObjectList(int32_t mapID);
  void fields(engine::FieldVisitor& f) override { f("loanObjectList", loanObjectList); }
};

// Offers to pay for leaving the prison.
class popup_jail_break : public AskAboutMoney {
 public:
  void Show(int64_t breakAmount, int32_t discountValue);

 private:
  void OnClosed(bool bOk) override;
  void OnAnswer(bool bOk) override {
    if (!bOk || hasPrice_) CloseWith(bOk);
  }
  engine::Routine ShowDiscountAlert();

  bool hasPrice_ = true;
  Bound<widget::Label> amount_{this, "money_costs"};
  Bound<engine::Object> pay_{this, "button_money"}, cannotPay_{this, "button_galaxy_prison/disable"};
  Bound<widget::Button> payInGalaxy_{this, "button_galaxy_prison"};
  Bound<engine::Object> discount_{this, "PRISON_DISCOUNT"};
  Bound<widget::Label> discountText_{this, "PRISON_DISCOUNT/text_02"};
  Bound<engine::Object> goToolTip_{this, "guide_tutorial"};
};
