// What a lower floor needs done by a higher one. The lower one declares the hook where it calls it, the higher one
// fills it beside the code that serves it:
//
//   static inline engine::Hook<bool(SceneKind scene)> refusesScene;                     // SceneFlow
//   const engine::Fill levels{SceneFlow::refusesScene, util::ProcessIsUserLevelLocked};  // ui/lock_checks.cpp
//
// While it is empty it answers the default: false, 0, nothing.
#pragma once

#include <stdexcept>
#include <utility>

namespace engine {

template <class Signature>
class Hook;

template <class Result, class... Parameters>
class Hook<Result(Parameters...)> {
 public:
  using Function = Result (*)(Parameters...);

  Result operator()(Parameters... values) const {
    return function_ != nullptr ? function_(std::forward<Parameters>(values)...) : Result();
  }
  explicit operator bool() const { return function_ != nullptr; }
  Hook& operator=(Function function) {  // for tests, which put the usual one back
    function_ = function;
    return *this;
  }

 private:
  Function function_ = nullptr;
};

struct Fill {
  template <class Signature>
  Fill(Hook<Signature>& hook, typename Hook<Signature>::Function function) {
    if (hook) throw std::logic_error("a hook is filled twice");  // the order of linking would decide
    hook = function;
  }
};

}  // namespace engine
