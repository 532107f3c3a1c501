#include "engine/world.h"

#include <map>

#include "engine/assets.h"
#include "engine/log.h"
#include "engine/main_thread.h"

namespace engine {

namespace {
std::map<std::string, std::function<void()>, std::less<>>& scenes() {
  static std::map<std::string, std::function<void()>, std::less<>> all;
  return all;
}
}  // namespace

Scene::Scene(std::string_view name, std::function<void()> build) {
  scenes()[std::string(name)] = std::move(build);
}

namespace {
std::vector<void (*)()>& resets() {
  static std::vector<void (*)()> all;
  return all;
}
}  // namespace

Reset::Reset(void (*action)()) { resets().push_back(action); }

namespace {
// Calls a function with every component there. It may add components and destroy objects.
void callAll(const std::vector<Ref<Object>>& roots, const char* name,
             const std::function<void(Component&)>& hook) {
  for (const auto& root : roots)
    if (root)
      root->forEach([&](Object& object) {
        for (size_t i = 0; i < object.components().size(); ++i) {
          Component& component = *object.components()[i];
          guarded((component.type().name + name).c_str(), [&] { hook(component); });
        }
      });
}
}  // namespace

World::World() {
  if (current_ != nullptr) throw std::logic_error("there is a world already");
  current_ = this;
  for (const auto reset : resets()) guarded("reset", reset);
}

World::~World() {
  callAll(roots(), ".quit", [](Component& component) {
    if (component.created_) component.quit();
  });
  quitting_ = true;
  for (auto* set : {&roots_, &persistent_})
    while (!set->empty()) set->back()->destroyNow();
  Execution::endAll();
  for (auto& queue : sleeping_) queue.clear();
  polling_.clear();
  scaledAlarms_.clear();
  realAlarms_.clear();
  bury();
  current_ = nullptr;
}

std::vector<Ref<Object>> World::roots() const {
  std::vector<Ref<Object>> all;
  for (const auto* set : {&roots_, &persistent_})
    for (const auto& root : *set) all.emplace_back(root.get());
  return all;
}

Ref<Object> World::find(std::string_view path) const {
  const std::string_view name = path.substr(0, path.find('/'));
  const std::string_view rest = name.size() == path.size() ? "" : path.substr(name.size() + 1);
  const auto search = [&](const auto& self, Object& object) -> Ref<Object> {
    if (!object.activeInHierarchy()) return {};
    if (object.name() == name)
      if (Ref<Object> found = object.find(rest)) return found;
    for (size_t i = 0; i < object.childCount(); ++i)
      if (Ref<Object> found = self(self, object.child(i))) return found;
    return {};
  };
  for (const auto& root : roots())
    if (Ref<Object> found = search(search, *root)) return found;
  return {};
}

void World::numberObjects() {
  if (!treeChanged_) return;
  treeChanged_ = false;
  uint32_t last = 0;
  const auto number = [&](const auto& self, Object& object) -> void {
    object.treeIndex_ = ++last;
    for (const auto& child : object.children_) self(self, *child);
  };
  for (const auto* set : {&roots_, &persistent_})
    for (const auto& root : *set)
      // Prototypes of templates are not numbered, because there are many.
      if (root->shown_) number(number, *root);
}

static_assert(phaseCount == static_cast<int>(Phase::endOfFrame) + 1);

void World::on(Phase phase, std::function<void()> system) {
  systems_[static_cast<int>(phase)].push_back(std::move(system));
}

void World::loadScene(std::string_view name) { nextScene_ = name; }

void World::swapScene() {
  if (nextScene_.empty()) return;
  sceneName_ = std::exchange(nextScene_, {});
  std::vector<Ref<Object>> leaving;
  for (const auto& root : roots_) leaving.emplace_back(root.get());
  for (const auto& root : leaving)
    if (root) root->destroyNow();
  bury();
  assets::freeUnused();  // a match's pictures alone fill more memory than the lobby
  bury();
  time.scale = 1;
  const auto scene = scenes().find(sceneName_);
  if (scene == scenes().end()) return logError("there is no scene called " + sceneName_);
  guarded(sceneName_.c_str(), scene->second);
}

void World::bury() {
  while (!deadObjects_.empty() || !deadComponents_.empty()) {
    const auto objects = std::exchange(deadObjects_, {});
    const auto components = std::exchange(deadComponents_, {});
  }
}

void World::enroll(Component& component, bool on) {
  const auto change = [&](Hooked& hooked, bool wanted) {
    if (!wanted) return;
    if (on) return hooked.components.push_back(&component);
    // Most that go have just come: parts of a new row that it doesn't need.
    const auto own = std::find(hooked.components.rbegin(), hooked.components.rend(), &component);
    if (own == hooked.components.rend()) return;
    *own = nullptr;
    hooked.gaps = true;
  };
  change(starting_, !component.started_);
  change(updating_, component.type_->updates);
  change(animating_, component.type_->animates);
  change(lateUpdating_, component.type_->lateUpdates);
  change(fixedStepping_, component.type_->fixedSteps);
}

void World::runHooks(Hooked& hooked, void (Component::*hook)(), const char* name) {
  // Components that join in the middle begin in the next round.
  const size_t count = hooked.components.size();
  for (size_t i = 0; i < count; ++i) {
    Component* component = hooked.components[i];
    if (component == nullptr) continue;
    try {
      (component->*hook)();
    } catch (...) {
      logCaught((component->type_->name + name).c_str());
    }
  }
  if (hooked.gaps) std::erase(hooked.components, nullptr);
  hooked.gaps = false;
}

void World::wakeAt(Phase phase, Execution& execution) {
  // Built in place, because this is called for each wait: the processor has to wait when something is moved
  // that was written a moment ago.
  sleeping_[static_cast<int>(phase)].emplace_back(RoutineHandle(&execution), execution.ticket(), time.count);
}

void World::wakeWhenReady(Execution& execution) {
  polling_.push_back({RoutineHandle(&execution), execution.ticket(), time.count});
}

void World::wakeSoon(Execution& execution, uint64_t ticket) {
  sleeping_[static_cast<int>(Phase::routines)].push_back({RoutineHandle(&execution), ticket, 0});
}

namespace {
constexpr auto later = [](const auto& a, const auto& b) {
  return a.due != b.due ? a.due > b.due : a.order > b.order;
};
}  // namespace

void World::wakeAfter(double seconds, bool real, Execution& execution) {
  auto& alarms = real ? realAlarms_ : scaledAlarms_;
  alarms.push_back({{RoutineHandle(&execution), execution.ticket(), time.count},
                    (real ? time.real : time.now) + std::max(seconds, 0.0),
                    ++alarmOrder_});
  std::push_heap(alarms.begin(), alarms.end(), later);
}

void World::runAlarms(std::vector<Alarm>& alarms, double now) {
  std::vector<Alarm> tooYoung;
  while (!alarms.empty() && alarms.front().due <= now) {
    std::pop_heap(alarms.begin(), alarms.end(), later);
    Alarm alarm = std::move(alarms.back());
    alarms.pop_back();
    if (alarm.frame == time.count)
      tooYoung.push_back(std::move(alarm));  // even a wait of no time costs a frame
    else
      alarm.routine.execution()->wake(alarm.ticket);
  }
  for (Alarm& alarm : tooYoung) {
    alarms.push_back(std::move(alarm));
    std::push_heap(alarms.begin(), alarms.end(), later);
  }
}

void World::begin(Phase phase) {
  auto& queue = sleeping_[static_cast<int>(phase)];
  auto due = std::exchange(queue, std::exchange(spare_, {}));
  for (Sleeper& sleeper : due) {
    // A routine that has begun to wait in this very frame waits for the next one.
    if (phase == Phase::routines && sleeper.frame == time.count) {
      queue.push_back(std::move(sleeper));
    } else {
      const RoutineHandle routine = std::move(sleeper.routine);
      routine.execution()->wake(sleeper.ticket);
    }
  }
  due.clear();
  spare_ = std::move(due);
  if (phase == Phase::routines) {
    runAlarms(scaledAlarms_, time.now);
    runAlarms(realAlarms_, time.real);
    wakePolled();
  }
  const auto& systems = systems_[static_cast<int>(phase)];
  for (size_t i = 0; i < systems.size(); ++i) guarded("engine system", systems[i]);
}

void World::wakePolled() {
  const auto polled = std::exchange(polling_, {});
  for (const Sleeper& sleeper : polled) {
    Execution& execution = *sleeper.routine.execution();
    if (!execution.running() || execution.ticket() != sleeper.ticket || execution.waitingFor() == nullptr)
      continue;
    bool ready = false;
    if (!guarded(execution.name().c_str(), [&] { ready = execution.waitingFor()->ready(); })) {
      execution.end();  // the test would throw in each frame
    } else if (ready) {
      execution.wake(sleeper.ticket);
    } else {
      polling_.push_back(sleeper);
    }
  }
}

void World::frame(double seconds) {
  ++time.count;
  time.real += seconds;
  time.unscaledFrame = seconds;
  time.frame = std::min(seconds, longestFrame) * time.scale;
  time.now += time.frame;

  deliverLog();
  runHandedOver();
  begin(Phase::input);
  swapScene();

  // A long frame catches up, but not without end.
  for (int steps = 0; time.fixed + fixedStep <= time.now; ++steps) {
    if (steps == 16) {
      time.fixed = time.now;
      break;
    }
    time.fixed += fixedStep;
    runHooks(fixedStepping_, &Component::fixedStep, ".fixedStep");
    begin(Phase::fixedStep);
  }

  const auto startNewOnes = [this] {
    for (size_t i = 0; i < starting_.components.size(); ++i) {
      Component* component = starting_.components[i];
      if (component == nullptr) continue;
      component->started_ = true;
      guarded((component->type_->name + ".started").c_str(), [&] { component->started(); });
    }
    starting_ = {};
  };
  startNewOnes();
  runHooks(updating_, &Component::update, ".update");
  begin(Phase::routines);
  begin(Phase::update);
  begin(Phase::endOfUpdate);
  runHooks(animating_, &Component::animate, ".animate");
  begin(Phase::animation);
  startNewOnes();  // what has appeared in this frame is laid out before it is drawn
  runHooks(lateUpdating_, &Component::lateUpdate, ".lateUpdate");
  begin(Phase::lateUpdate);

  begin(Phase::destroy);
  while (!toDestroy_.empty() || !componentsToDestroy_.empty()) {
    for (const auto& component : std::exchange(componentsToDestroy_, {}))
      if (component) component->destroyNow();
    for (const auto& object : std::exchange(toDestroy_, {}))
      if (object) object->destroyNow();
  }
  bury();
  begin(Phase::draw);
  begin(Phase::endOfFrame);
}

void World::pause(bool on) {
  callAll(roots(), ".paused", [on](Component& component) {
    if (component.created_) component.paused(on);
  });
}

void World::focus(bool on) {
  callAll(roots(), ".focused", [on](Component& component) {
    if (component.created_) component.focused(on);
  });
}

}  // namespace engine
