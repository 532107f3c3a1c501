// Nothing in the game uses this: take engine::startFree (engine/routine.h).
//
// Runs routines that must go on when the component that started them is gone, and tells when all of them have
// ended.
#pragma once

#include "core/singleton_obj.h"
#include "engine/event.h"

class CoroutineManager : public SingletonObj<CoroutineManager> {
 public:
  engine::Event<> OnAllCoroutinesComplete;  // told each time that the last tracked routine has ended

  void StartTrackedCoroutine(engine::Routine routine, std::string_view name = {});
  int CoroutineCount() const { return tracked_; }

  // Calls the action after that many seconds of game time, or after the routine. The handle's `end` cancels
  // it.
  engine::RoutineHandle Invoke(std::function<void()> action, float waitTime);
  engine::RoutineHandle Invoke(engine::Routine routine, std::function<void()> action);

 private:
  engine::Routine track(engine::Routine routine, std::string name);
  int tracked_ = 0;
};
