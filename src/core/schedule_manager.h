// What waits for a moment of the server's clock: looked at once a second until its condition is over, and
// done once then. Outlives scenes.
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
    std::function<bool()> Predicate;  // true: wait on
    std::function<void()> OnSuccess;
  };

  void AddOrUpdate(ScheduleInfo info);  // a waiting one takes the new condition over
  bool IsVaild(std::string_view id) const { return schedules_.contains(id); }
  void Run(std::string_view id);  // goes on with a stopped one; anew when it was done
  void Stop(std::string_view id);
  void ClearAll();                        // forgets the schedules; what waits already still waits
  engine::Routine CoRun(std::string id);  // the same as Run, over when it was done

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
