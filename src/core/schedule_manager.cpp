#include "core/schedule_manager.h"

namespace {
const engine::ComponentClass<ScheduleManager> registered{"ScheduleManager"};
}

void ScheduleManager::AddOrUpdate(ScheduleInfo info) {
  Schedule& schedule = schedules_[info.Id];
  *schedule.condition = info.Predicate;
  schedule.info = std::move(info);
}

void ScheduleManager::Run(std::string_view id) {
  const auto found = schedules_.find(id);
  if (found == schedules_.end()) return;
  const auto [place, isNew] = waiting_.try_emplace(found->first);
  Waiting& waiting = place->second;
  if (!isNew && !waiting.over.done()) return waiting.routine.resume();
  waiting = {};
  waiting.routine = start(wait(found->second.condition, found->second.info.OnSuccess, waiting.over));
}

void ScheduleManager::Stop(std::string_view id) {
  if (const auto found = waiting_.find(id); found != waiting_.end()) found->second.routine.stop();
}

void ScheduleManager::ClearAll() { schedules_.clear(); }

engine::Routine ScheduleManager::CoRun(std::string id) {
  if (!IsVaild(id)) co_return;
  Run(id);
  co_await waiting_[id].over;
}

engine::Routine ScheduleManager::wait(Condition condition, std::function<void()> action,
                                      engine::Completion over) {
  struct End {  // completes also when the condition or the action throws
    engine::Completion& over;
    ~End() { over.complete(); }
  } const end{over};
  while (!*condition || (*condition)()) co_await engine::seconds(1);
  if (action) action();
}
