/*
 * Keeps one chosen amount in step with three buttons, a text field and a label. Taps and submitted
 * text end in set(), which stores the amount, redraws and tells the owner; typing alone only
 * updates the label. shown_ holds what the code last wrote into the field, so a field that differs
 * from it has been typed in but not entered. begin() supplies the unit and the limit that the rest
 * relies on.
 */
#include "tournament/betting/amount_field.h"

#include <charconv>

#include "text/text_of.h"
#include "tournament/betting/betting_purse.h"
#include "ui/popup_manager.h"
#include "widgets/last_click.h"

AmountField::AmountField(engine::Component* owner, const std::string& place, const std::string& total)
    : owner_(owner),
      goMinus_{owner, place + "/btn_minus"},
      goPlus_{owner, place + "/btn_plus"},
      goMax_{owner, place + "/btn_max"},
      minusDim_{owner, place + "/btn_minus/dim"},
      plusDim_{owner, place + "/btn_plus/dim"},
      maxDim_{owner, place + "/btn_max/dim"},
      uiInput_{owner, place + "/Input"},
      total_{owner, place + '/' + total} {}

void AmountField::begin(int64_t unit, int64_t most, std::function<void()> changed,
                        std::function<bool()> mayChange) {
  unit_ = unit;
  most_ = most;
  curValue_ = unit;
  changed_ = std::move(changed);
  mayChange_ = std::move(mayChange);
  // `next` is called at the tap, not here, so it works from the amount of that moment.
  const auto onTap = [this](const items::Part& button, auto next) {
    items::onTap(*button, *owner_, [this, next] {
      if (!mayChange_ || mayChange_()) set(next());
    });
  };
  // With unit 100 and at most 250, plus goes 100, 200, 250, and minus goes back 150, 100.
  onTap(goMinus_, [this] { return std::max(curValue_ - unit_, unit_); });
  onTap(goPlus_, [this] { return std::min(curValue_ + unit_, most_); });
  onTap(goMax_, [this] { return most_; });
  uiInput_->submitted.set([this] { OnSubmit(); }, owner_);
  uiInput_->changed.set([this] { showTotal(); }, owner_);
  // Draws without calling `changed`, so an owner that shows a price has to draw it once itself.
  show();
}

void AmountField::set(int64_t value) {
  curValue_ = value;
  show();
  if (changed_) changed_();
}

void AmountField::show() {
  // Rounds down to whole units: 250 of unit 100 shows "2". A unit of 0, as before begin(), must
  // not be divided by.
  shown_ = std::to_string(unit_ > 0 ? curValue_ / unit_ : 0);
  uiInput_->setValue(shown_);
  showTotal();
  minusDim_->setActive(unit_ >= curValue_);
  plusDim_->setActive(curValue_ >= most_);
  maxDim_->setActive(curValue_ >= most_);
}

void AmountField::showNothing() {
  // Cleared together with the field, so that settle() doesn't take the empty field for typed text.
  shown_.clear();
  uiInput_->setValue(shown_);
  showTotal();
  for (const auto* dim : {&minusDim_, &plusDim_, &maxDim_}) (*dim)->setActive(true);
}

void AmountField::showTotal() {
  const std::string& units = uiInput_->value();
  // An untouched "2" may stand for 250, which reading the field would turn into 200.
  const int64_t amount = units == shown_ ? curValue_ : typedAmount();
  total_->setText(unit_ > 1 && !units.empty() ? text::of("bet_unit", unit_, betAmountText(amount)) : "");
}

int64_t AmountField::typedAmount() const {
  const std::string& typed = uiInput_->value();
  int64_t units = 0;
  // Text that isn't a number leaves `units` at 0, and so does one too large for it, which only the
  // error tells apart.
  const auto [end, error] = std::from_chars(typed.data(), typed.data() + typed.size(), units);
  const bool isUnreadablyLarge = error == std::errc::result_out_of_range;
  // Dividing the limit avoids an overflow in the product: with 250 and unit 100, 3 > 2 gives 250.
  const bool isTooMuch = isUnreadablyLarge || (unit_ > 0 && units > most_ / unit_);
  return isTooMuch ? most_ : units * unit_;
}

void AmountField::OnSubmit() {
  if (mayChange_ && !mayChange_()) return showNothing();
  if (uiInput_->value().empty()) return set(unit_);
  const int64_t amount = typedAmount();
  if (amount <= unit_) return set(unit_);
  if (amount >= most_) PopupManager::ShowToastID("betting_LP_toast_3");
  set(std::min(amount, most_));
}

bool AmountField::settle() {
  if (uiInput_->value() == shown_) return true;
  // Copied, because OnSubmit() rewrites the field. A typed "9" that is cut to "2" then differs,
  // and the caller must not go on.
  const std::string typed = uiInput_->value();
  OnSubmit();
  if (typed == shown_) return true;
  widget::endTaps();  // a second one would pay what nobody has read yet
  return false;
}
