// Runs what has to go on when whoever started it is gone, and tells when a batch of it has ended.
#pragma once

#include "core/singleton_obj.h"
#include "engine/event.h"

class CoroutineManager : public SingletonObj<CoroutineManager> {
 public:
  engine::Event<> OnAllCoroutinesComplete;  // each time the last tracked one has ended

  void StartTrackedCoroutine(engine::Routine routine, std::string_view name = {});
  int CoroutineCount() const { return tracked_; }

  // The action comes after scaled seconds, or after the routine. The handle's `end` calls it off.
  engine::RoutineHandle Invoke(std::function<void()> action, float waitTime);
  engine::RoutineHandle Invoke(engine::Routine routine, std::function<void()> action);

 private:
  engine::Routine track(engine::Routine routine, std::string name);
  int tracked_ = 0;
};
