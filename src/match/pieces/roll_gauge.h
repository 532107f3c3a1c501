// The gauge of the roll button, which runs up and down while the button is held.
#pragma once

#include "engine/object.h"
#include "widgets/progress_bar.h"

class RollGauge {
 public:
  RollGauge() = default;
  explicit RollGauge(const engine::Object& kind);  // of one of the button's kinds: "gauge" and "leader_line"

  engine::Ref<widget::ProgressBar> bar;
  engine::Ref<engine::Object> leaderLine;  // marks its end while it runs

  void clear();  // empties it and hides the line
  void begin();
  void run(float speed);  // for a frame; the speed is in parts of the gauge a second
  float power() const;    // 0 to 1

 private:
  bool isRising_ = true;
};
