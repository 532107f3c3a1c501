#include "match/popups/loan_team_change_popup.h"

#include "data/records/rows_character.h"
#include "data/records/rows_map.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "match/core/match_rules.h"
#include "match/popups/card_face.h"
#include "text/bitmap_money.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"

namespace {

const MatchPopup<popup_loan_team_change> registered{"popup_loan_team_change",
                                                    "INGAME_POPUP_LOAN_TEAM_CHANGE"};

}  // namespace

void popup_loan_team_change::Init(ingame_popup_manager& popups) {
  popup_base::Init(popups);
  change_->clicked.set([this] { Ok(); }, this);
  borrow_->clicked.set(
      [this] {
        selectedIndex_ = -1;
        Ok();
      },
      this);
  giveUp_->clicked.set(
      [this] {
        selectedIndex_ = -1;
        Cancel();
      },
      this);
}

void popup_loan_team_change::Show(const Player& borrower, int64_t loanAmount, const Payment& last,
                                  int32_t selectedIndex) {
  amount_->setText(text::bitmapMoney(loanAmount));
  const int32_t left = loansLeft(main(), borrower);
  loansLeft_->object().setActive(left > 0);
  loansLeft_->setText(strings().Format("INGAME_POPUP_LOAN_NEW", {left}));
  ask(last);
  SelectedCharacter(borrower, selectedIndex);
}

void popup_loan_team_change::SelectedCharacter(const Player& borrower, int32_t selectedIndex) {
  selectedIndex_ = selectedIndex;
  const USER_ITEM_CHARACTER& next = borrower.EquipInfo().characterSub.at(selectedIndex);
  const auto* row = tables()._itemCharacterMap.find(next.iteminfo_char_ID);
  teamchangeOff_->setActive(!row);
  icon_->object().setActive(row);
  skillCard_->setActive(false);
  if (!row) return;
  icon_->setPath("Sprite" + row->smallportraitName.str());
  const auto* skill = tables().GetCharacterSkillInfo(row->itemInfoID, next.grade);
  if (!skill || !showCardFace(*cardPlace_, skill->skillID)) return;
  skillCard_->setActive(true);
  util::WaitAnimation(*skillCard_, "ingame_popup_loan_team_change_skillcard_in");
}

void popup_loan_team_change::OnClosed(bool bOk) { main().OnUseLoan(bOk, selectedIndex_); }
