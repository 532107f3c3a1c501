#include "collection/shared/sort_buttons.h"

#include "items/icons/item_parts.h"

void SortButtons::onTap(std::function<void(int32_t)> sort) {
  const auto wire = [&](engine::Object& button, int32_t up, int32_t down) {
    items::onTap(button, *owner_, [=, this] {
      show(state_ == up ? down : up);
      sort(state_);
    });
  };
  wire(*byAge_, SORT_STATE::NEW_ASCENDING, SORT_STATE::NEW_DESCENDING);
  wire(*byGrade_, SORT_STATE::GRADE_ASCENDING, SORT_STATE::GRADE_DESCENDING);
}

void SortButtons::show(int32_t state) {
  state_ = state;
  const auto mark = [state](engine::Object& object, int32_t up, int32_t down) {
    UIDefine::SortButton button;
    button.Init(object);
    button.SetEnable(state == up || state == down);
    if (state == up || state == down) button.SetArrowUp(state == up);
  };
  mark(*byAge_, SORT_STATE::NEW_ASCENDING, SORT_STATE::NEW_DESCENDING);
  mark(*byGrade_, SORT_STATE::GRADE_ASCENDING, SORT_STATE::GRADE_DESCENDING);
}
