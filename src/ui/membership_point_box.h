// In a question before a purchase: a member ticks it to pay with class points instead.
#pragma once

#include <functional>

#include "ui/bound.h"
#include "widgets/label.h"
#include "widgets/toggle.h"

class ITEM_membership_classpoint_info : public engine::Component {
 public:
  std::function<void(bool isChecked)> ClickCallback;

  void enabled() override;
  void Initialize(int64_t myPoint, int64_t usedPoint);
  bool IsChecked() const { return toggle_->value(); }

 private:
  Bound<widget::Toggle> toggle_{this, "Checkbox"};
  Bound<widget::Label> myPoint_{this, "Point/lb_MyCP"}, maxPoint_{this, "Point/lb_Max"};
  std::optional<engine::Color> cachedColor_;
};

namespace util {
ITEM_membership_classpoint_info& LoadMembershipPointCheckBox(engine::Object& pivot);  // made once
}

// The box with the player's points and the price of `times` uses; none if the membership lacks that benefit.
engine::Ref<ITEM_membership_classpoint_info> offerMembershipPoints(engine::Object& pivot,
                                                                   int32_t benefitsType, int32_t times = 1);
