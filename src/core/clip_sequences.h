// Nothing in the game uses this: take playHeld (ui/presentation.h).
//
// Plays several clips one after another, and shows an object for as long as a state plays.
#pragma once

#include "engine/state_machine.h"

namespace util {

// Without a player, or once it is gone, `onFinish` is not called.
engine::Routine ProgressivePlayAnimation(engine::Ref<engine::ClipPlayer> ani, std::vector<std::string> names,
                                         std::function<void(engine::ClipPlayer&)> onFinish = {});
// Hides the object when the state has played once or was left, and at once when there is no such clip.
engine::Routine DelayDeactiveByAnimator(engine::Ref<engine::Object> obj,
                                        engine::Ref<engine::StateMachine> animator, std::string state);

}  // namespace util
