#include "ui/spring_val.h"

#include "engine/log.h"
#include "engine/world.h"

static const engine::ComponentClass<SpringVal> registered{"SpringVal"};

void SpringVal::fields(engine::FieldVisitor& f) {
  f("_CurVal", CurVal_), f("_Strength", Strength_), f("_MinDiff", MinDiff_), f("_MaxDiff", MaxDiff_);
  f("_ImmediatelyMoveIfTargetValLessThanCurVal", ImmediatelyMoveIfTargetValLessThanCurVal_);
}

void SpringVal::SetTargetVal(float target) {
  targetVal_ = target;
  setEnabled(true);
  if (target < CurVal_ && ImmediatelyMoveIfTargetValLessThanCurVal_) CurVal_ = target;
}

void SpringVal::Reset() {
  CurVal_ = targetVal_ = 0;
  setEnabled(false);
}

void SpringVal::update() {
  const float seconds = engine::World::current().time.frame;
  const float steps = std::nearbyint(std::min(seconds, 1.f) * 1000);
  const float part = 1 - std::pow(1 - engine::clamp01(Strength_ * 0.001f), steps);
  const float way = targetVal_ - CurVal_, limit = MaxDiff_ * seconds;
  const float step = way * part;
  CurVal_ += std::abs(step) > limit ? std::copysign(std::min(limit, std::abs(way)), way) : step;
  if (std::abs(targetVal_ - CurVal_) > MinDiff_) return;
  CurVal_ = targetVal_;
  setEnabled(false);
  if (OnFinished_) engine::guarded("SpringVal", std::function<void()>(OnFinished_));
}
