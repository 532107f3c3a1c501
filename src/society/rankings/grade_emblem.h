// The emblem of a grade of the ladder, with its step for the grades that have steps.
#pragma once

#include "ui/bound.h"
#include "ui/tab_binders.h"

class GradeEmblem {
 public:
  GradeEmblem(engine::Component* owner, std::string_view path) : place_{owner, path} {}

  void show(int32_t grade, int32_t subGrade = 0) {  // 0: without a step
    if (!image_._goCurGrade) image_.Initialize(*place_);
    image_.Set(grade);
    image_.UpdateActiveGradeSlot("img_sub_grade_slot", subGrade > 0);
    if (subGrade > 0) image_.SetLabel("img_sub_grade_slot/label_sub_grade", std::to_string(subGrade));
  }
  void setActive(bool on) const { place_->setActive(on); }

 private:
  Bound<engine::Object> place_;
  UIDefine::LadderGradeImage image_;
};
