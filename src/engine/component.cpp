#include "engine/component.h"

#include <cxxabi.h>

#include <map>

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
  int status = 0;
  char* text = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
  std::string name = text != nullptr ? text : type.name();
  std::free(text);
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
    guarded((type_->name + name).c_str(), [&] { (this->*call)(); });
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
  if (!hook(&Component::disabled, ".disabled")) return;
  for (const auto& action : std::exchange(disablings_, {})) action();
}

RoutineHandle Component::start(Routine routine, std::string_view name) {
  if (!object_->activeInHierarchy() || dying_) {
    logWarning("routine " + std::string(name) + " not started: " + object_->path() + " is inactive");
    return {};
  }
  RoutineHandle handle(new Execution(std::move(routine), name));
  routines_.push_back(handle);
  handle.execution()->ended = [host = Ref<Component>(this)](Execution& ended) {
    if (host)
      std::erase_if(host->routines_, [&](const RoutineHandle& one) { return one.execution() == &ended; });
  };
  handle.execution()->begin();
  return handle;
}

RoutineHandle Component::startByName(std::string_view name, const Argument& argument) {
  const Method* method = type_->method(name);
  if (method == nullptr) {
    logWarning(type_->name + " has no routine " + std::string(name));
    return {};
  }
  return start(method->call(*this, argument), name);
}

void Component::stop(std::string_view name) {
  const auto all = routines_;
  for (const RoutineHandle& one : all)
    if (one.execution()->name() == name) one.stop();
  std::erase_if(routines_, [&](const RoutineHandle& one) { return one.execution()->name() == name; });
}

void Component::stopAll() {
  for (const RoutineHandle& one : std::exchange(routines_, {})) one.stop();
}

void Component::endRoutines() {
  for (const RoutineHandle& one : std::exchange(routines_, {})) one.execution()->end();
}

namespace {
Routine callLater(Ref<Component> target, std::string method, float delay, float repeat) {
  co_await seconds(delay);
  while (true) {
    target->object().send(method);
    if (repeat <= 0) co_return;
    co_await seconds(repeat);
  }
}
}  // namespace

void Component::invoke(std::string_view method, float delay, float repeat) {
  start(callLater(Ref<Component>(this), std::string(method), delay, repeat), "invoke " + std::string(method));
}

void Component::cancelInvoke(std::string_view method) {
  if (!method.empty()) return stop("invoke " + std::string(method));
  const auto all = routines_;
  for (const RoutineHandle& one : all)
    if (one.execution()->name().starts_with("invoke ")) stop(std::string(one.execution()->name()));
}

void Component::destroy() {
  if (!dying_) World::current().componentsToDestroy_.emplace_back(this);
}

void Component::destroyNow() {
  if (dying_) return;
  dying_ = true;
  auto& siblings = object_->components_;
  const auto own =
      std::find_if(siblings.begin(), siblings.end(), [&](const auto& one) { return one.get() == this; });
  if (own == siblings.end()) return;
  const Ref<Component> self(this);
  if (running_) {
    enabled_ = false;
    refresh();
  }
  endRoutines();
  if (created_) guarded((type_->name + ".destroyed").c_str(), [&] { destroyed(); });
  for (const auto& action : std::exchange(endings_, {})) action();
  expire();
  const auto still =
      std::find_if(siblings.begin(), siblings.end(), [&](const auto& one) { return one.get() == this; });
  if (still == siblings.end()) return;
  World::current().deadComponents_.push_back(std::move(*still));  // freed where nobody stands in its code
  siblings.erase(still);
}

}  // namespace engine
