// The mark of an empty list says "Loading..." in place of its own text while the record that the list shows hasn't come:
//
//   EmptyMark::of(*empty_).isKnown = [] { return allMall().isKnown; };
#pragma once

#include "engine/component.h"
#include "widgets/label.h"

class EmptyMark : public engine::Component {
 public:
  static EmptyMark& of(engine::Object& mark) { return mark.getOrAdd<EmptyMark>(); }
  std::function<bool()> isKnown;  // may be asked after its maker has gone

  void enabled() override { update(); }
  void update() override;

 private:
  std::vector<std::pair<engine::Ref<widget::Label>, std::string>> ownTexts_;  // while it says something else
};
