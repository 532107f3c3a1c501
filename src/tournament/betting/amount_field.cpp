#include "tournament/betting/amount_field.h"

#include <charconv>

#include "ui/popup_manager.h"

AmountField::AmountField(engine::Component* owner, const std::string& place)
    : owner_(owner),
      _goMinus{owner, place + "/btn_minus"},
      _goPlus{owner, place + "/btn_plus"},
      _goMax{owner, place + "/btn_max"},
      minusDim_{owner, place + "/btn_minus/dim"},
      plusDim_{owner, place + "/btn_plus/dim"},
      maxDim_{owner, place + "/btn_max/dim"},
      _uiInput{owner, place + "/Input"} {}

void AmountField::begin(int64_t unit, int64_t most, std::function<void()> changed,
                        std::function<bool()> mayChange) {
  unit_ = unit, most_ = most, _curValue = unit;
  changed_ = std::move(changed), mayChange_ = std::move(mayChange);
  const auto onTap = [this](const items::Part& button, auto next) {
    items::onTap(*button, *owner_, [this, next] {
      if (!mayChange_ || mayChange_()) set(next());
    });
  };
  onTap(_goMinus, [this] { return std::max(_curValue - unit_, unit_); });
  onTap(_goPlus, [this] { return std::min(_curValue + unit_, most_); });
  onTap(_goMax, [this] { return most_; });
  _uiInput->submitted.set([this] { OnSubmit(); }, owner_);
  show();
}

void AmountField::set(int64_t value) {
  _curValue = value;
  show();
  if (changed_) changed_();
}

void AmountField::show() {
  shown_ = std::to_string(unit_ > 0 ? _curValue / unit_ : 0);
  _uiInput->setValue(shown_);
  minusDim_->setActive(unit_ >= _curValue);
  plusDim_->setActive(_curValue >= most_), maxDim_->setActive(_curValue >= most_);
}

void AmountField::showNothing() {
  _uiInput->setValue(shown_ = "");
  for (const auto* dim : {&minusDim_, &plusDim_, &maxDim_}) (*dim)->setActive(true);
}

void AmountField::OnSubmit() {
  if (mayChange_ && !mayChange_()) return showNothing();
  const std::string& typed = _uiInput->value();
  if (typed.empty()) return set(unit_);
  int64_t units = 0;
  const auto [end, error] = std::from_chars(typed.data(), typed.data() + typed.size(), units);
  const bool isTooMuch = error == std::errc::result_out_of_range || (unit_ > 0 && units >= most_ / unit_ + 1);
  const int64_t amount = isTooMuch ? most_ : units * unit_;
  if (amount <= unit_) return set(unit_);
  if (amount >= most_) PopupManager::ShowToastID("betting_LP_toast_3");
  set(std::min(amount, most_));
}

bool AmountField::settle() {
  if (_uiInput->value() == shown_) return true;
  const std::string typed = _uiInput->value();
  OnSubmit();
  return typed == shown_;
}
