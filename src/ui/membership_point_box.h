// In a question before a purchase: a member ticks it to pay with class points instead.
#pragma once

#include <functional>

#include "ui/bound.h"
#include "widgets/label.h"
#include "widgets/toggle.h"

class ITEM_membership_classpoint_info : public engine::Component {
 public:
  std::function<void(bool isChecked)> ClickCallback;

  void Initialize(int64_t myPoint, int64_t usedPoint);
  bool IsChecked() const { return _toggle->value(); }

 private:
  Bound<widget::Toggle> _toggle{this, "Checkbox"};
  Bound<widget::Label> _myPoint{this, "Point/lb_MyCP"}, _maxPoint{this, "Point/lb_Max"};
  std::optional<engine::Color> _cachedColor;
};

namespace util {
ITEM_membership_classpoint_info& LoadMembershipPointCheckBox(engine::Object& pivot);  // made once
}

// The box with the player's points and the price of `times` uses; none if the membership lacks that benefit.
engine::Ref<ITEM_membership_classpoint_info> offerMembershipPoints(engine::Object& pivot,
                                                                   int32_t benefitsType, int32_t times = 1);
