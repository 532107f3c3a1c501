/*
 * Keeps the calls listed by a template apart from those added in code, and runs the template's
 * first.
 */
#include "widgets/call_list.h"

namespace widget {

using namespace engine;

int CallList::add(std::function<void()> handler, const Component* owner) {
  return added_.add(std::move(handler), owner);
}

int CallList::add(Component& target, std::string_view method, Argument argument) {
  const Call call{{}, Ref<Component>(target), std::string(method), std::move(argument)};
  return add([call] { call(call.component->object()); }, &target);
}

void CallList::remove(int id) { added_.remove(id); }

void CallList::clear() {
  authored_.clear();
  added_.clear();
}

void CallList::operator()(Object& owner) const {
  if (empty()) return;
  // A call may destroy the owner, which skips the template's remaining calls, or change the list,
  // hence the copy below.
  const Ref<Object> self(owner);
  const auto authored = authored_;
  for (const Call& call : authored)
    if (self) call(*self);
  added_();
}

}  // namespace widget
