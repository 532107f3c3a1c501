// A panel that slides in from beyond the edge of the screen, and out again.
#pragma once

#include "engine/component.h"
#include "engine/routine.h"

class SlidingPanel : public engine::Component {
 public:
  void slideIn(std::string clips);  // the two clips' names are this with "_in" and "_out"
  virtual void hide();
  bool isShown() const { return isShown_; }  // false as soon as it begins to leave

 private:
  engine::Routine slide(std::string way);

  std::string clips_;
  bool isShown_ = false;
};
