#include "match/popups/offer_popups.h"

#include "app/game_global.h"
#include "data/records/rows_map.h"
#include "match/board/match_stage.h"
#include "match/core/block_filters.h"
#include "match/core/galaxy_rule.h"
#include "match/core/ingame_main.h"
#include "match/core/match_rules.h"
#include "match/core/room_rules.h"
#include "match/core/take_over.h"
#include "match/popups/building_picture.h"
#include "match/popups/ingame_popup_manager.h"
#include "text/bitmap_money.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/popup_types.h"
#include "ui/questions.h"

namespace {

const MatchPopup<popup_acquiring> acquiring{"popup_acquiring", "INGAME_POPUP_ACQUIRING"};
const MatchPopup<popup_loan> loan{"popup_loan", "INGAME_POPUP_LOAN"};
const engine::ComponentClass<popup_loan_Objects> loanObjects{"popup_loan_Objects"};
const MatchPopup<popup_jail_break> jailBreak{"popup_jail_break", "INGAME_POPUP_JAILBREAK"};

}  // namespace

// --- taking over

void popup_acquiring::Init(ingame_popup_manager& popups) {
  popup_base::Init(popups);
  takeOver_->clicked.set([this] { Ok(); }, this);
  leave_->clicked.set([this] { Cancel(); }, this);
  // Its owner may go bankrupt meanwhile. Then there is nobody left to take it from.
  for (const auto& player : main()._players)
    player->wentBankrupt.listen(*this, [this](const Player&) {
      const BoardBlock* const block = main().GetBlock(blockID_);
      if (block && block->Owner() == -1) Cancel();
    });
}

void popup_acquiring::Show(int32_t buyoutCount, int32_t blockID) {
  blockID_ = blockID;
  question_->setText(strings().Format("match_take_over_ask", {nameOfBlock(blockID)}));
  left_->setText(strings().Format("i_acquiring", {buyoutCount}));
  const auto stage = main().object().get<MatchStage>();
  if (const BoardBlock* block = main().GetBlock(blockID); block && stage) {
    gain_->setText(
        strings().Format(completesColour(main(), *block) ? "match_take_over_colour" : "match_take_over_toll",
                         {StringManager::GetStringFromMoney(tollAfterTakeOver(main(), *block), false)}));
    picture_->setName(buildingPicture(*stage, *block, block->Grade()));
    picture_->useNativeSize();
  }
  goToolTip_->setActive(NeedsToolTip());
  popup_base::Show();
}

void popup_acquiring::OnClosed(bool bOk) { main().OnUseBuyout(bOk, blockID_); }

// --- borrowing

void AskAboutMoney::showWithPurse() {
  popup_base::Show();
  popups().liftHud(ingame_popup_manager::Lift::up, nullptr);
}

engine::Pending AskAboutMoney::OnClosing() {
  popups().liftHud(ingame_popup_manager::Lift::back, nullptr);
  return {};
}

void AskAboutLoan::ask(const Payment& last) {
  const auto inWords = [](int64_t amount) { return StringManager::GetStringFromMoney(amount, false); };
  paid_->object().setActive(last.vey > 0 && !IsFreeOfVey());
  paid_->setText(strings().Format("match_loan_paid", {inWords(last.cash), inWords(last.vey)}));
  showWithPurse();
}

engine::Routine AskAboutLoan::askToGiveUp() {
  if (co_await ::ask({.popupType = PopupType::OKCANCEL,
                      .message = strings().GetString("match_loan_give_up_ask"),
                      .alwaysOnTop = true}))
    Cancel();
}

engine::Pending AskAboutLoan::OnClosing() {
  stop("askToGiveUp");
  return AskAboutMoney::OnClosing();
}

void popup_loan::Show(const Player& borrower, int64_t loanAmount, const Payment& last) {
  const char* question = IsForOwnVey() ? "match_loan_ask" : "match_loan_ask_lent";
  if (IsFreeOfVey()) question = "match_loan_ask_free";
  question_->setText(strings().GetString(question));
  tip_->setText(strings().GetString(IsForOwnVey() ? "match_tip_loan" : "match_tip_loan_free"));
  amount_->setText(text::bitmapMoney(loanAmount));
  left_->setText(strings().Format("INGAME_POPUP_LOAN_NEW", {loansLeft(main(), borrower)}));
  goToolTip_->setActive(NeedsToolTip());
  for (const char* path : {"message_todaybuff", "laon_button_laon/button_img_left_buff"})
    if (const auto part = object().find(path)) part->setActive(false);
  ask(last);
  if (const auto decorations = object().get<popup_loan_Objects>())
    decorations->UpdateLoanObjectList(global().RoomInfo.mapID);
}

void popup_loan::OnClosed(bool bOk) { main().OnUseLoan(bOk, -1); }

void popup_loan_Objects::UpdateLoanObjectList(int32_t mapID) {
  for (const LoanObject& entry : loanObjectList)
    if (entry.mapID == mapID && entry.targetGo) entry.targetGo->setActive(entry.isActive);
}

// --- leaving the prison

void popup_jail_break::Show(int64_t breakAmount, int32_t discountValue) {
  // The galaxy of the prison has a button of its own, and there the server may name no price.
  const bool inGalaxy = IsGalaxy(EGalaxy::Prison);
  hasPrice_ = breakAmount != -1;
  amount_->setText(hasPrice_ ? text::bitmapMoney(breakAmount) : "-");
  pay_->setActive(!inGalaxy && hasPrice_);
  payInGalaxy_->object().setActive(inGalaxy || !hasPrice_);
  payInGalaxy_->setUsable(hasPrice_);
  cannotPay_->setActive(!hasPrice_);
  goToolTip_->setActive(NeedsToolTip() && !inGalaxy);
  discount_->setActive(false);
  showWithPurse();
  if (discountValue != 0 && !inGalaxy) start(ShowDiscountAlert());
}

engine::Routine popup_jail_break::ShowDiscountAlert() {
  if (const auto player = object().get<engine::ClipPlayer>())
    if (const auto in = player->state("common_popup_in")) co_await engine::seconds(in->length());
  discount_->setActive(true);
  discountText_->setText(strings().GetString("item_alert004"));
  co_await util::WaitAnimation(discount_, "ingame_item_in");
}

void popup_jail_break::OnClosed(bool bOk) { main().OnPrisonBreak(bOk); }
