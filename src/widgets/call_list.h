// Whom a control tells: methods by name, as its template lists them, then what code added.
//
//   button.clicked.add(*this, &POPUP_notice::OnOk);       // ends with this component
//   button.clicked.add(*this, &POPUP_notice::OnSelect, 3);  // with an argument
//   button.clicked.set([this] { close(); }, this);          // in place of all others
#pragma once

#include <string_view>
#include <vector>

#include "engine/call.h"
#include "widgets/handlers.h"

namespace widget {

class CallList {
 public:
  int add(std::function<void()> handler, const engine::Component* owner = nullptr);
  // A method that returns a routine is started on its component.
  template <class T, class Method, class... Values>
    requires std::is_base_of_v<engine::Component, T> && std::is_member_function_pointer_v<Method>
  int add(T& target, Method method, Values... values) {
    return add(
        [target = &target, method, values...] {
          if constexpr (std::is_same_v<std::invoke_result_t<Method, T&, Values...>, engine::Routine>)
            target->start((target->*method)(values...));
          else
            (target->*method)(values...);
        },
        &target);
  }
  int add(engine::Component& target, std::string_view method, engine::Argument argument = {});
  template <class... Given>
  int set(Given&&... given) {
    clear();
    return add(std::forward<Given>(given)...);
  }
  void remove(int id);
  void clear();
  bool empty() const { return authored_.empty() && added_.empty(); }

  void operator()(engine::Object& owner) const;
  void fields(const char* name, engine::FieldVisitor& f) { f(name, authored_); }

 private:
  std::vector<engine::Call> authored_;
  Handlers<> added_;
};

}  // namespace widget
