// Nothing in the game uses this: take ClipPlayer (engine/clip.h).
//
// Plays the clips of its object's ClipPlayer as states, one of which always holds:
//
//   <component class="StateMachine">
//     <state name="idle"/> <state name="build" clip="circus_build" next="idle"/>
//   </component>
#pragma once

#include "engine/clip.h"

namespace engine {

class StateMachine : public Component {
 public:
  struct State {
    std::string name, clip;  // without a clip the one of its name
    std::string next;        // once the clip is over
    void fields(FieldVisitor& f) {
      f("name", name);
      f("clip", clip);
      f("next", next);
    }
  };
  std::vector<State> states;  // the machine begins with the first state

  bool play(std::string_view state, float normalizedTime = 0);  // false when there is no such state
  void refresh();  // takes the pose at once, not only with the next frame
  const std::string& current() const { return current_; }
  float normalizedTime() const;            // 1 when the clip has run through once; it goes on from there
  std::vector<std::string> clips() const;  // their names

  void fields(FieldVisitor& f) override { f("state", states); }
  void enabled() override;
  void animate() override;

 private:
  Ref<ClipState> clipOf(std::string_view state) const;

  std::string current_;
  double begun_ = 0;  // on the scaled clock, when the state would have been at its start
};

}  // namespace engine
