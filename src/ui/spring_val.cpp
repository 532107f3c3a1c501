#include "ui/spring_val.h"

#include "engine/log.h"
#include "engine/world.h"
#include "widgets/spring.h"

static const engine::ComponentClass<SpringVal> registered{"SpringVal"};

void SpringVal::fields(engine::FieldVisitor& f) {
  f("_CurVal", CurVal);
  f("_Strength", Strength);
  f("_MinDiff", MinDiff);
  f("_MaxDiff", MaxDiff);
  f("_ImmediatelyMoveIfTargetValLessThanCurVal", ImmediatelyMoveIfTargetValLessThanCurVal);
}

void SpringVal::SetTargetVal(float target) {
  targetVal_ = target;
  setEnabled(true);
  if (target < CurVal && ImmediatelyMoveIfTargetValLessThanCurVal) CurVal = target;
}

void SpringVal::Reset() {
  CurVal = targetVal_ = 0;
  setEnabled(false);
}

void SpringVal::update() {
  const float seconds = engine::World::current().time.frame;
  const float wholeMilliseconds = std::nearbyint(seconds * 1000) / 1000;
  const float part = widget::springPart(Strength, wholeMilliseconds);
  const float way = targetVal_ - CurVal, limit = MaxDiff * seconds;
  const float step = way * part;
  CurVal += std::abs(step) > limit ? std::copysign(std::min(limit, std::abs(way)), way) : step;
  if (std::abs(targetVal_ - CurVal) > MinDiff) return;
  CurVal = targetVal_;
  setEnabled(false);
  if (OnFinished) engine::guarded("SpringVal", std::function<void()>(OnFinished));
}
