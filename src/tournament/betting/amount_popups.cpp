// Where the player chooses how much to move into the bets, and how much to bet.
#include "app/content_records.h"
#include "app/input_hold.h"
#include "core/time_manager.h"
#include "items/owned/wallet_rules.h"
#include "text/string_manager.h"
#include "tournament/betting/amount_field.h"
#include "tournament/betting/betting_args.h"
#include "tournament/betting/betting_purse.h"
#include "tournament/betting/betting_state.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using Mode = TournamentBettingInfo::Mode;

// Points that are bet are gone for now, so the player ticks a box first.
class Consent {
 public:
  Consent(engine::Component* owner, const std::string& check, const std::string& dim)
      : owner_(owner),
        goWarningCheck_{owner, "CheckBox"},
        check_{owner, check},
        dim_{owner, dim},
        lblWarning_{owner, "CheckBox/label"} {}

  // Sets the tick without asking `mayChange`, which guards only the player's taps. Calling it
  // again starts over, as the popup for courses does after each bet.
  void begin(bool isGiven, std::function<bool()> mayChange = {}) {
    isConfirmWarning_ = isGiven;
    items::onTap(*goWarningCheck_, *owner_, [this, mayChange = std::move(mayChange)] {
      if (mayChange && !mayChange()) return;
      isConfirmWarning_ = !isConfirmWarning_;
      show();
    });
    show();
  }
  // An empty Refusal means that the box is ticked.
  Refusal whyMissing() const {
    return isConfirmWarning_ ? Refusal() : Refusal::toast("betting_charge_checkbox");
  }

 private:
  void show() {
    check_->setActive(isConfirmWarning_);
    dim_->setActive(!isConfirmWarning_);
    lblWarning_->setColor(isConfirmWarning_ ? WarningWordColorCheck : WarningWordColorDefault);
  }

  static constexpr engine::Color WarningWordColorDefault{0.141f, 0.204f, 0.353f, 1};
  static constexpr engine::Color WarningWordColorCheck{0.0705f, 0.6549f, 0.3176f, 1};
  engine::Component* owner_;
  Part goWarningCheck_, check_, dim_;
  Label lblWarning_;
  bool isConfirmWarning_ = false;
};

// --- moving ladder points or money into the bets

// A second tap would pay once more, so it waits for the answer.
template <class Reply>
engine::Routine payOnce(net::Sent request) {
  // Lives in the routine's frame, so it holds until the answer has been awaited. As a temporary it
  // would end before the wait.
  const InputHold hold;
  co_await reply<Reply>(request);
}

// Takes mode and amount by value, so that the routine needs nothing of the popup that started it.
// Without a purse for the mode, or when the purse refuses, nothing is sent.
engine::Routine charge(Mode::Type mode, int64_t value) {
  using namespace NetworkProcess;
  const auto purse = BettingPurse::of(mode);
  if (!purse || refused(purse->whyNotCharge())) co_return;  // the bets may have closed meanwhile
  if (mode == Mode::Round)
    co_await payOnce<P_GC_TOURNAMENT_ROUND_BETTING_CHARGE>(Send_CG_TOURNAMENT_ROUND_BETTING_CHARGE(value));
  else if (mode == Mode::Winner)
    co_await payOnce<P_GC_TOURNAMENT_WINNER_BETTING_CHARGE>(Send_CG_TOURNAMENT_WINNER_BETTING_CHARGE(value));
  else
    co_await payOnce<P_GC_TOURNAMENT_WINLOSE_BETTING_CHARGE>(
        Send_CG_TOURNAMENT_WINLOSE_BETTING_CHARGE(value));
}

// The bets are asked for anew, and whoever opened the popup redraws.
void closeWhenCharged(POPUP_Base& popup) {
  using namespace NetworkProcess;
  // The popup's mode isn't passed in, so it listens for the answers of all three. Each handler
  // asks for the bets of its own mode and closes last, so nothing uses the popup after Close().
  on<P_GC_TOURNAMENT_ROUND_BETTING_CHARGE>(popup, [&popup](const P_GC_TOURNAMENT_ROUND_BETTING_CHARGE&) {
    Send_CG_TOURNAMENT_ROUND_BETTING_INFO();
    popup.Close();
  });
  on<P_GC_TOURNAMENT_WINNER_BETTING_CHARGE>(popup, [&popup](const P_GC_TOURNAMENT_WINNER_BETTING_CHARGE&) {
    Send_CG_TOURNAMENT_WINNER_BETTING_INFO();
    popup.Close();
  });
  on<P_GC_TOURNAMENT_WINLOSE_BETTING_CHARGE>(popup, [&popup](const P_GC_TOURNAMENT_WINLOSE_BETTING_CHARGE&) {
    Send_CG_TOURNAMENT_WINLOSE_BETTING_INFO();
    popup.Close();
  });
}

class POPUP_tournament_charging_betting_lp_popup : public PopupWith<BettingChargeLpArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack();
    lblMaxCharge_->setText(betAmountText(arg()._maxLp));
    amount_.begin(arg()._unitLp, arg()._maxLp);
    consent_.begin(false);
    items::onTap(*goCharge_, *this, [this] {
      // Consent is checked first, so typed text is not entered, and no correction shown, before
      // the box is ticked. The amount is read only after settle(), which may change it.
      if (!refused(consent_.whyMissing()) && amount_.settle())
        start(charge(arg()._bettingMode, amount_.value()));
    });
    closeWhenCharged(*this);
  }

 private:
  Label lblMaxCharge_{this, "label_maximum_rechargeable_number"};
  AmountField amount_{this, "chargeable_quantity", "label_Betting_quantity"};
  Consent consent_{this, "CheckBox/check", "btn_Charging/background/dim"};
  Part goCharge_{this, "btn_Charging"};
};
const Popup<POPUP_tournament_charging_betting_lp_popup> points{"POPUP_tournament_charging_betting_lp_popup"};

// Buys chips for another currency. The price follows the chosen amount, and a purchase that is
// over the limit or too dear shows an alert in the popup instead of being sent.
class POPUP_tournament_charging_coin_purchase_popup : public PopupWith<BettingChargeChipArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack();
    lblBuyLimitCount_->setText(std::to_string(arg()._buyMaxChip));
    lblOwnCount_->setText(std::to_string(arg()._ownChip));
    lblUnitCount_->setText(std::to_string(arg()._buyUnitPrice));
    for (const auto* icon : {&txUnitBuyIcon_, &txChargeIcon_})
      (*icon)->setPath(StringManager::GetTextureNameFromItemType(arg()._buyChipItemType, 0));
    SetAlert(false);
    amount_.begin(arg()._unitChip, arg()._buyMaxChip, [this] { showPrice(); });
    // begin() doesn't call showPrice(), so the first price is drawn here.
    showPrice();
    items::onTap(*goCharge_, *this, [this] { OnButton_btn_charge(); });
    closeWhenCharged(*this);
  }

 private:
  // Counts chips, not steps: with _unitChip 10 and _buyUnitPrice 5, two units are 20 chips and
  // cost 100.
  int64_t price() { return amount_.value() * arg()._buyUnitPrice; }
  void showPrice() { lblChargeCount_->setText(std::to_string(price())); }
  // Exactly one of the two lines is visible at a time, as they are switched together.
  void SetAlert(bool on) {
    notice_->setActive(!on);
    goAlert_->setActive(on);
  }

  void OnButton_btn_charge() {
    if (!amount_.settle()) return;
    // The limit is checked again because the choice begins at one unit even if less may be bought:
    // with a unit of 10 and a limit of 0 the amount is 10, and the alert has to stop it.
    if (amount_.value() <= arg()._buyMaxChip && util::CheckWalletCost(arg()._buyChipItemType, price()))
      start(charge(arg()._bettingMode, amount_.value()));
    else
      restart(alert(), "alert");
  }
  // Puts the alert in the notice's place for two seconds, then brings the notice back.
  engine::Routine alert() {
    SetAlert(true);
    co_await engine::seconds(2);
    SetAlert(false);
  }

  Label lblBuyLimitCount_{this, "right_info/label_maximum_purchase_number"},
      lblOwnCount_{this, "right_info/label_my_coin_number"}, lblUnitCount_{this, "coin/Price/lblPrice"},
      lblChargeCount_{this, "right_info/btn_Charging/purchase/Price/lblPrice"};
  Bound<widget::Texture> txUnitBuyIcon_{this, "coin/Price/ico_gold"},
      txChargeIcon_{this, "right_info/btn_Charging/purchase/Price/ico_gold"};
  Part goCharge_{this, "right_info/btn_Charging"}, notice_{this, "right_info/label_warning"},
      goAlert_{this, "right_info/label_warning_2"};
  AmountField amount_{this, "right_info/purchase_quantity", "label_purchase_quantity"};
};
const Popup<POPUP_tournament_charging_coin_purchase_popup> chips{
    "POPUP_tournament_charging_coin_purchase_popup"};

// --- the bet on one player

Refusal whyTooLate(int64_t bettingEndTime) {
  // The end itself is already too late: with an end of 1000, a bet at 999 passes and one at 1000
  // is refused.
  return now() >= bettingEndTime ? Refusal::toast("betting_winlosebet_toast_2") : Refusal();
}

// Bets name a place, and the player reads a name.
template <class Arg>
bool findPlayer(Mode::Type mode, Arg& arg, int32_t slotsEach = 1) {
  // The place is looked up when the bet is made, not when the popup opens, and written into the
  // popup's argument for the request to read. If each player has four slots, place 2 gives index
  // 8. When the player isn't found, the index stays as it was and the caller has to stop.
  const auto place = placeInBets(mode, arg._accountSeq);
  if (place) arg._slotIndex = *place * slotsEach;
  return place.has_value();
}

void tellGone(POPUP_Base& popup) {
  PopupManager::ShowToastID("bet_player_gone");
  popup.Close();
}

void tellPlaced(std::string_view nickName) {
  PopupManager::ShowToast(text::of("betting_winlosebet_toast_3", nickName));
}

// Bets on one player in the Round and Winner modes. The same handler serves both answers: it names
// the player in a toast and closes the popup.
class POPUP_tournament_betting_quantity_popup : public PopupWith<BettingQuantityArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack();
    items::onTap(*cancel_, *this, [this] { Close(); });
    lblBetRate_->setText(rateText(arg()._betRate));
    lblBetValue_->setText(betAmountText(arg()._betValue));
    lblBetEnableValue_->setText(betAmountText(arg()._availableBetValue));
    mlBetTarget_->setText(text::of("bet_on_player", arg()._nickName));
    amount_.begin(arg()._unitValue, arg()._availableBetValue);
    // Whoever has already bet on this player finds the box ticked.
    consent_.begin(arg()._betValue > 0);
    items::onTap(*goBetting_, *this, [this] { OnButton_btn_betting(); });
    // Generic, because the two answers are of different types and neither is read.
    const auto placed = [this](const auto&) {
      tellPlaced(arg()._nickName);
      Close();
    };
    on<P_GC_TOURNAMENT_ROUND_BET>(*this, placed);
    on<P_GC_TOURNAMENT_WINNER_BET>(*this, placed);
  }

 private:
  void OnButton_btn_betting() {
    // The checks stop at the first that fails, so the player gets one reason at a time. settle()
    // comes last because it may rewrite the field.
    if (refused(consent_.whyMissing()) || refused(whyTooLate(arg()._bettingEndTime)) || !amount_.settle())
      return;
    // Has to come before the requests below, which send the _slotIndex that it writes.
    if (!findPlayer(arg()._bettingMode, arg())) return tellGone(*this);
    using namespace NetworkProcess;
    if (arg()._bettingMode == Mode::Round)
      start(payOnce<P_GC_TOURNAMENT_ROUND_BET>(
          Send_CG_TOURNAMENT_ROUND_BET(arg()._slotIndex, amount_.value())));
    else if (arg()._bettingMode == Mode::Winner)
      start(payOnce<P_GC_TOURNAMENT_WINNER_BET>(
          Send_CG_TOURNAMENT_WINNER_BET(arg()._slotIndex, amount_.value())));
  }

  Label lblBetRate_{this, "label_dividend_rate_number"}, lblBetValue_{this, "label_betting_goods_number"},
      lblBetEnableValue_{this, "label_betting_enable_goods_number"}, mlBetTarget_{this, "label_Betting_man"};
  AmountField amount_{this, "Betting_quantity", "label_Betting_quantity"};
  Consent consent_{this, "CheckBox/check", "Btn/btn_ok/dim"};
  Part goBetting_{this, "Btn/btn_ok"}, cancel_{this, "Btn/btn_cancel"};
};
const Popup<POPUP_tournament_betting_quantity_popup> quantity{"POPUP_tournament_betting_quantity_popup"};

// --- the bet on how a final goes

class POPUP_tournament_betting_round_quantity_popup : public PopupWith<BettingCourseArg> {
 public:
  // Sets up what stays the same while the popup is open; Reset() does the rest, here and after
  // each bet. Unlike the popup for one player, this one stays open after a bet, so that another
  // course can be chosen.
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack();
    items::onTap(*cancel_, *this, [this] { Close(); });
    mlBetTarget_->setText(text::of("bet_on_player", arg()._nickName));
    for (size_t i = 0; i < courses_.size(); ++i) {
      // The index is captured by value, since the tap comes long after the loop has ended.
      items::onTap(*courses_[i], *this, [this, i] { OnButton_btn_bet(i); });
      courseRates_[i]->setText(rateText(arg()._betRate[i]));
    }
    // The cover lies over the field while no course is chosen. Refusing is all that a tap on it
    // does, so the result isn't needed.
    items::onTap(*inputDim_, *this, [this] { refused(whyNotYet()); });
    items::onTap(*goBetting_, *this, [this] { OnButton_btn_betting(); });
    on<P_GC_TOURNAMENT_WINLOSE_BET>(*this, [this](const P_GC_TOURNAMENT_WINLOSE_BET& reply) {
      tellPlaced(arg()._nickName);
      // Before Reset(), which takes the new available amount as the limit of the next choice.
      takeStakes(reply.bettingUserInfo);
      Reset();
    });
    Reset();
  }

 private:
  Refusal whyNotYet() const {  // a course has to be chosen first
    return picked_ ? Refusal() : Refusal::toast("betting_winlosebet_toast_1");
  }

  // What was just bet can't be bet again.
  void takeStakes(const TOURNAMENT_WINLOSE_BETTING_USER_INFO& user) {
    for (size_t i = 0; i < courses_.size(); ++i) {
      // _slotIndex is this player's first slot, as findPlayer() set it before the bet was sent,
      // and the courses follow it in order.
      const int64_t stake = user.betValue.at(arg()._slotIndex + i);
      // Only the growth of a stake is taken off: if it goes from 100 to 300, 500 available become
      // 300. A stake that shrank gives nothing back. As the new stake is then stored, a repeated
      // answer with the same stakes takes off nothing more.
      arg()._availableBetValue -= std::max<int64_t>(stake - arg()._betValue[i], 0);
      arg()._betValue[i] = stake;
    }
    arg()._availableBetValue = std::max<int64_t>(arg()._availableBetValue, 0);
  }

  void Reset() {
    // Cleared first, because showPicked() and `mayChange` both read it.
    picked_.reset();
    lblBetRate_->setText("-");
    lblBetValue_->setText("-");
    lblBetEnableValue_->setText(betAmountText(arg()._availableBetValue));
    // Asked at each tap or submit, so it sees the course chosen by then. While there is none, the
    // player gets the toast and the amount and the tick stay as they are.
    const auto mayChange = [this] { return !refused(whyNotYet()); };
    amount_.begin(arg()._unitValue, arg()._availableBetValue, {}, mayChange);
    consent_.begin(false, mayChange);
    // Last, because begin() has just drawn one unit and all of the field must look empty until a
    // course is chosen.
    showPicked();
  }

  void showPicked() {
    for (size_t i = 0; i < courses_.size(); ++i) {
      marks_[i]->setActive(arg()._betValue[i] > 0);
      // An empty picked_ equals no index, so no course is marked as selected then.
      selected_[i]->setActive(picked_ == i);
    }
    inputDim_->setActive(!picked_);
    // Brings back the amount that showNothing() hid but didn't change. Switching between courses
    // keeps the amount too, though text that was typed and not entered is replaced.
    if (picked_)
      amount_.show();
    else
      amount_.showNothing();
  }

  // Choosing a course unlocks the amount and the tick. After the end of betting it is refused, and
  // an earlier choice stays.
  void OnButton_btn_bet(size_t course) {
    if (refused(whyTooLate(arg()._bettingEndTime))) return;
    picked_ = course;
    lblBetRate_->setText(rateText(arg()._betRate[course]));
    lblBetValue_->setText(betAmountText(arg()._betValue[course]));
    showPicked();
  }

  void OnButton_btn_betting() {
    // The course is checked first, which is what makes reading *picked_ below valid.
    if (refused(whyNotYet()) || refused(consent_.whyMissing()) ||
        refused(whyTooLate(arg()._bettingEndTime)) || !amount_.settle())
      return;
    if (!findPlayer(Mode::Winlose, arg(), BettingCourseArg::coursesOfSide)) return tellGone(*this);
    // The course is added to the player's first slot: first slot 8 and course 1 make slot 9.
    start(payOnce<P_GC_TOURNAMENT_WINLOSE_BET>(NetworkProcess::Send_CG_TOURNAMENT_WINLOSE_BET(
        arg()._slotIndex + static_cast<int32_t>(*picked_), amount_.value())));
  }

  // These lists and courseRates_ run in parallel: an index means the same course in each of them,
  // in picked_, and in the rates and stakes of the argument.
  BoundList<engine::Object> courses_{this, "left_info/win_lose_info/course_{0..3}/btn_bet"},
      marks_{this, "left_info/win_lose_info/course_{0..3}/radio/Checkmark"},
      selected_{this, "left_info/win_lose_info/course_{0..3}/select"};
  BoundList<widget::Label> courseRates_{this, "left_info/win_lose_info/course_{0..3}/rate"};
  Label lblBetRate_{this, "right_info/label_dividend_rate_number"},
      lblBetValue_{this, "right_info/label_betting_goods_number"},
      lblBetEnableValue_{this, "right_info/label_betting_enable_goods_number"},
      mlBetTarget_{this, "label_Betting_man"};
  AmountField amount_{this, "right_info/Betting_quantity", "unit"};
  Consent consent_{this, "CheckBox/icon/check", "Btn/btn_ok/dim"};
  Part goBetting_{this, "Btn/btn_ok"}, cancel_{this, "Btn/btn_cancel"},
      inputDim_{this, "right_info/Betting_quantity/Input/dim"};
  // Empty until a course is chosen, and again after each bet.
  std::optional<size_t> picked_;
};
const Popup<POPUP_tournament_betting_round_quantity_popup> course{
    "POPUP_tournament_betting_round_quantity_popup"};

}  // namespace
