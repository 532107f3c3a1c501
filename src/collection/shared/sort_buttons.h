// The two buttons above a list ("frames/collection_list"): by age and by grade.
//
//   SortButtons sorts{this, "tab/btn_recent", "tab/btn_level"};
//   sorts.onTap([this](int32_t state) { sortBy(state); });
//   sorts.show(SORT_STATE::GRADE_DESCENDING);
#pragma once

#include "ui/tab_binders.h"

class SortButtons {
 public:
  using SORT_STATE = UIDefine::SORT_STATE;

  SortButtons(engine::Component* owner, std::string_view byAge, std::string_view byGrade)
      : owner_(owner), byAge_(owner, byAge), byGrade_(owner, byGrade) {}

  // A tap sorts upwards or, if the list is in that order already, downwards. `sort` is called once the
  // buttons show the new state.
  void onTap(std::function<void(int32_t state)> sort);
  void show(int32_t state);
  int32_t state() const { return state_; }
  void setActive(bool shown) const {
    byAge_->setActive(shown);
    byGrade_->setActive(shown);
  }

 private:
  engine::Component* owner_;
  Bound<engine::Object> byAge_, byGrade_;
  int32_t state_ = SORT_STATE::NONE;
};
