// Plays the clips of its object's ClipPlayer as states, one of which always holds. Code names a state or sets
// numbers, and the rules say where they lead:
//
//   <component class="StateMachine">
//     <state name="idle"/> <state name="build" clip="circus_build" next="idle"/>
//     <rule parameter="state" value="2" to="build"/>
//   </component>
#pragma once

#include "engine/clip.h"

namespace engine {

class StateMachine : public Component {
 public:
  struct State {
    std::string name, clip;  // without a clip the one of its name
    std::string next;        // once the clip is over
    void fields(FieldVisitor& f) { f("name", name), f("clip", clip), f("next", next); }
  };
  struct Rule {
    std::string from;  // none: from any other state
    std::string parameter;
    int value = 0;
    std::string to;
    void fields(FieldVisitor& f) {
      f("from", from), f("parameter", parameter), f("value", value), f("to", to);
    }
  };
  std::vector<State> states;  // the machine begins with the first state
  std::vector<Rule> rules;

  bool play(std::string_view state, float normalizedTime = 0);  // false when there is no such state
  void refresh();  // follows the rules and takes the pose at once, not only with the next frame
  const std::string& current() const { return current_; }
  float normalizedTime() const;  // 1 when the clip has run through once; it goes on from there
  void setInteger(std::string_view parameter, int value);
  int integer(std::string_view parameter) const;
  std::vector<std::string> clips() const;  // their names

  void fields(FieldVisitor& f) override { f("state", states), f("rule", rules); }
  void enabled() override;
  void animate() override;

 private:
  Ref<ClipState> clipOf(std::string_view state) const;
  void follow();

  std::map<std::string, int, std::less<>> integers_;
  std::string current_;
  double begun_ = 0;  // on the scaled clock, when the state would have been at its start
};

}  // namespace engine
