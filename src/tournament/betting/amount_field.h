// An amount that the player chooses: by steps of one unit, typed in whole units, or at once the most, which
// needn't be whole units.
//
//   AmountField amount_{this, "Betting_quantity", "label_Betting_quantity"};
//   amount_.begin(unit, available, [this] { showPrice(); });
//   if (amount_.settle()) bet(amount_.value());
#pragma once

#include "items/icons/item_parts.h"
#include "widgets/text_input.h"

class AmountField {
 public:
  // Below `place` of the owner: "btn_minus", "btn_plus" and "btn_max", each with its "dim", "Input", and a label
  // that tells what its number amounts to.
  AmountField(engine::Component* owner, const std::string& place, const std::string& total);

  // Begins the choice at one unit, even if `most` is less. While `mayChange` says no, nothing changes.
  void begin(int64_t unit, int64_t most, std::function<void()> changed = {},
             std::function<bool()> mayChange = {});
  void show();
  void showNothing();  // there is nothing yet to choose an amount for
  int64_t value() const { return curValue_; }
  // Takes what was typed and not yet entered. False when it had to be corrected, which the player has to see.
  bool settle();

 private:
  void set(int64_t value);
  void showTotal();
  int64_t typedAmount() const;  // of what the field holds, and no more than there is
  void OnSubmit();

  engine::Component* owner_;
  items::Part goMinus_, goPlus_, goMax_, minusDim_, plusDim_, maxDim_;
  Bound<widget::TextInput> uiInput_;
  Bound<widget::Label> total_;
  int64_t curValue_ = 0, unit_ = 0, most_ = 0;
  std::string shown_;
  std::function<void()> changed_;
  std::function<bool()> mayChange_;
};
