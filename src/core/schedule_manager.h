// Actions that wait for a moment of the server's clock: a condition is checked once a second, and the action
// runs once when it has become false. Schedules outlive scenes.
//
//   schedules.AddOrUpdate({"MISSION_BETTING", [] { return !dayPassed(); }, [] { askForTheNewOne(); }});
//   schedules.Run("MISSION_BETTING");
#pragma once

#include "core/singleton_obj.h"

class ScheduleManager : public SingletonObj<ScheduleManager> {
 public:
  using SingletonObj::IsVaild;
  struct ScheduleInfo {
    std::string Id;
    std::function<bool()> Predicate;  // the action waits while this is true
    std::function<void()> OnSuccess;
  };

  void AddOrUpdate(ScheduleInfo info);  // a schedule that already waits gets the new condition
  bool IsVaild(std::string_view id) const { return schedules_.contains(id); }
  void Run(std::string_view id);  // continues a schedule that was stopped, or starts it again after its end
  void Stop(std::string_view id);
  void ClearAll();                        // forgets all schedules, but actions that already wait still run
  engine::Routine CoRun(std::string id);  // like Run, and ends when the action has run

 private:
  using Condition = std::shared_ptr<std::function<bool()>>;
  struct Schedule {
    ScheduleInfo info;
    Condition condition = std::make_shared<std::function<bool()>>();
  };
  struct Waiting {
    engine::RoutineHandle routine;
    engine::Completion over;
  };
  static engine::Routine wait(Condition condition, std::function<void()> action, engine::Completion over);

  std::map<std::string, Schedule, std::less<>> schedules_;
  std::map<std::string, Waiting, std::less<>> waiting_;
};
