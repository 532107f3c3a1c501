#include "engine/component.h"

#include <map>

#include "engine/demangle.h"
#include "engine/log.h"
#include "engine/object.h"
#include "engine/world.h"

namespace engine {

namespace {
std::map<std::string, const ComponentType*, std::less<>>& registry() {
  static std::map<std::string, const ComponentType*, std::less<>> types;
  return types;
}
}  // namespace

void registerComponent(ComponentType& type) {
  if (!registry().emplace(type.name, &type).second) logError("two component classes are called " + type.name);
}

const ComponentType* ComponentType::find(std::string_view name) {
  const auto found = registry().find(name);
  return found == registry().end() ? nullptr : found->second;
}

size_t ComponentType::nextNumber() {
  static size_t last = 0;
  return last++;
}

const Method* ComponentType::method(std::string_view name) const {
  for (const ComponentType* type = this; type != nullptr; type = type->base)
    for (const Method& method : type->methods)
      if (method.name == name) return &method;
  return nullptr;
}

std::string detail::typeName(const std::type_info& type) {
  const std::string name = demangled(type.name());
  return name.substr(name.rfind(':') + 1);
}

Component::~Component() = default;

void Component::setEnabled(bool on) {
  enabled_ = on;
  refresh();
}

void Component::refresh() {
  const Ref<Component> self(this);
  const auto hook = [&](void (Component::*call)(), const char* name) {
    try {
      (this->*call)();
    } catch (...) {
      logCaught((type_->name + name).c_str());
    }
    return self.alive();
  };
  const bool shown = object_->activeInHierarchy();
  if (shown && !created_) {
    created_ = true;
    if (!hook(&Component::created, ".created")) return;
  }
  const bool run = enabled_ && object_->activeInHierarchy();
  if (run == running_) return;
  running_ = run;
  World::current().enroll(*this, run);
  enlist(run);
  if (run) {
    hook(&Component::enabled, ".enabled");
    return;
  }
  hook(&Component::disabled, ".disabled");
}

RoutineHandle Component::start(Routine routine, std::string_view name) {
  if (!object_->activeInHierarchy() || dying_) {
    logWarning("routine " + std::string(name) + " not started: " + object_->path() + " is inactive");
    return {};
  }
  RoutineHandle handle(new Execution(std::move(routine), name));
  handle.execution()->host_ = this;
  routines_.push_back(handle);
  handle.execution()->begin();
  return handle;
}

void Component::forget(const Execution& ended) {
  std::erase_if(routines_, [&](const RoutineHandle& one) { return one.execution() == &ended; });
}

RoutineHandle Component::restart(Routine routine, std::string_view name) {
  stop(name);
  return start(std::move(routine), name);
}

void Component::stop(std::string_view name) {
  const auto all = routines_;  // a copy, because a routine that ends leaves the list
  for (const RoutineHandle& one : all)
    if (one.execution()->name() == name) one.end();
}

void Component::stopAll() {
  for (const RoutineHandle& one : std::exchange(routines_, {})) one.execution()->end();
}

bool Component::call(std::string_view name, const Argument& argument) {
  const Method* method = type_->method(name);
  if (method == nullptr) return false;
  const std::string& className = type_->name;  // the call may destroy this
  try {
    if (Routine routine = method->call(*this, argument)) start(std::move(routine), name);
  } catch (...) {
    logCaught((className + '.' + std::string(name)).c_str());
  }
  return true;
}

namespace {
Routine callLater(Ref<Component> target, std::string method, float delay, float repeat) {
  const Time& time = World::current().time;
  double due = time.now + delay;
  co_await seconds(delay);
  while (target && target->call(method) && repeat > 0) {
    due += repeat;
    co_await seconds(due - time.now);
  }
}
}  // namespace

void Component::invoke(std::string_view method, float delay, float repeat) {
  std::erase_if(delayed_, [](const RoutineHandle& one) { return one.done(); });
  delayed_.push_back(startFree(callLater(Ref<Component>(this), std::string(method), delay, repeat), method));
}

void Component::cancelInvoke(std::string_view method) {
  const auto isMeant = [&](const RoutineHandle& one) {
    return method.empty() || one.execution()->name() == method;
  };
  for (const RoutineHandle& one : delayed_)
    if (isMeant(one)) one.end();
  std::erase_if(delayed_, isMeant);
}

void Component::destroy() {
  if (!dying_) World::current().componentsToDestroy_.emplace_back(this);
}

void Component::destroyNow() {
  if (dying_) return;
  dying_ = true;
  if (running_) {
    enabled_ = false;
    refresh();
  }
  stopAll();
  cancelInvoke();
  if (created_) guarded((type_->name + ".destroyed").c_str(), [&] { destroyed(); });
  for (const auto& action : std::exchange(endings_, {})) guarded("when destroyed", action);
  expire();
  // Freed at the end of the frame, because its own code may have called this.
  auto& siblings = object_->components_;
  const auto own = std::ranges::find(siblings, this, [](const auto& one) { return one.get(); });
  World::current().deadComponents_.push_back(std::move(*own));
  siblings.erase(own);
}

}  // namespace engine
