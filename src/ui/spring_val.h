// A number that eases towards its target, frame by frame, and then switches itself off.
#pragma once

#include <functional>
#include <limits>

#include "engine/component.h"

class SpringVal : public engine::Component {
 public:
  float CurVal = 0;
  float Strength = 10;                                // thousandths of the remaining way each millisecond
  float MinDiff = 0.001f;                             // nearer than that it has arrived
  float MaxDiff = std::numeric_limits<float>::max();  // units a second
  bool ImmediatelyMoveIfTargetValLessThanCurVal = true;
  std::function<void()> OnFinished;

  float TargetVal() const { return targetVal_; }
  void SetTargetVal(float target);  // also starts the movement
  void Reset();

  void update() override;
  void fields(engine::FieldVisitor& f) override;

 private:
  float targetVal_ = 0;
};
