// What the server offers to the player who has the turn. Each popup sends the answer when it closes.
#pragma once

#include "match/popups/popup_base.h"
#include "widgets/button.h"
#include "widgets/label.h"

class BoardBlock;
class Player;

// To take over the city of somebody else.
class popup_acquiring : public popup_base {
 public:
  void Show(int32_t buyoutCount, int32_t blockID);

 private:
  void Init(ingame_popup_manager& popups) override;
  void OnClosed(bool bOk) override;

  int32_t _blockID = -1;
  Bound<widget::Label> _question{this, "question"};
  Bound<widget::Label> _left{this, "ingame_text_item_number"};
  Bound<widget::Button> _takeOver{this, "ingame_button_takeover"};
  Bound<widget::Button> _leave{this, "ingame_button_takeover_cancel"};
  Bound<engine::Object> _goToolTip{this, "guide_tutorial"};
};

// To raise the toll of the own block by a bet.
class popup_betting : public popup_base {
 public:
  void Show(int32_t blockID, int64_t curVeyMoney);

 private:
  void Init(ingame_popup_manager& popups) override;
  void OnClosed(bool bOk) override;
  void SelectNoneBetting();
  void SelectHighBetting();
  enum class Confirm { nothing, withFee, free };
  void choose(Confirm confirm, bool high, int64_t toll);

  const BoardBlock* _block = nullptr;
  int32_t _bettingType = 0;
  Bound<widget::Button> _none{this, "betting_button_icon_x1"}, _high{this, "betting_button_icon_x4"};
  Bound<engine::Object> _noneMark{this, "betting_button_icon_x1/img_select"};
  Bound<engine::Object> _highMark{this, "betting_button_icon_x4/img_select"};
  Bound<engine::Object> _highTooDear{this, "betting_button_icon_x4/disabled_type"};
  Bound<widget::Label> _bettingLabel{this, "betting_button_icon_x4/lb_betting"};
  Bound<widget::Button> _on{this, "betting_button_on"}, _off{this, "betting_button_off"};
  Bound<widget::Button> _noneOn{this, "betting_button_none"};
  Bound<widget::Label> _fee{this, "betting_button_on/betting_fee"};
  Bound<engine::Object> _free{this, "betting_button_on/img_text_FREE"};
  Bound<engine::Object> _arrow{this, "betting_button_on/img_vey_arrow"};
  Bound<widget::Label> _blockName{this, "text_block_name"};
  Bound<widget::Label> _nowToll{this, "text_now_toll"}, _applyToll{this, "text_apply_toll"};
  Bound<engine::Object> _goToolTip{this, "guide_tutorial"};
  BoundList<engine::Object> _tips{this, "guide_tutorial/{01..02}"};
};

// To borrow what the player cannot pay.
class popup_loan : public popup_base {
 public:
  void Show(int64_t loanAmount);

 private:
  void OnClosed(bool bOk) override;

  Bound<widget::Label> _amount{this, "money_costs"};
  Bound<widget::Label> _left{this, "message_skill_lock/laon_text_title"};
  Bound<engine::Object> _goToolTip{this, "guide_tutorial"};
};

// Decorations of its template that only some maps show.
struct popup_loan_Objects : engine::Component {
  struct LoanObject {
    int32_t mapID = 0;
    bool isActive = false;
    engine::Ref<engine::Object> targetGo;
    void fields(engine::FieldVisitor& f) {
      f("mapID", mapID), f("isActive", isActive), f("targetGo", targetGo);
    }
  };
  std::vector<LoanObject> loanObjectList;
  void UpdateLoanObjectList(int32_t mapID);
  void fields(engine::FieldVisitor& f) override { f("loanObjectList", loanObjectList); }
};

// To pay for leaving the prison.
class popup_jail_break : public popup_base {
 public:
  void Show(int64_t breakAmount, int32_t discountValue);

 private:
  void OnClosed(bool bOk) override;
  engine::Routine ShowDiscountAlert();

  Bound<widget::Label> _amount{this, "money_costs"};
  Bound<engine::Object> _pay{this, "button_money"}, _payInGalaxy{this, "button_galaxy_prison"};
  Bound<engine::Object> _discount{this, "PRISON_DISCOUNT"};
  Bound<widget::Label> _discountText{this, "PRISON_DISCOUNT/text_02"};
  Bound<engine::Object> _goToolTip{this, "guide_tutorial"};
};
