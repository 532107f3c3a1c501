/*
 * Coroutines that wait on clips and states. Each handle is tested again after a wait, because its
 * object may be gone by then.
 */
#include "core/clip_sequences.h"

#include "engine/object.h"

namespace util {

engine::Routine ProgressivePlayAnimation(engine::Ref<engine::ClipPlayer> ani, std::vector<std::string> names,
                                         std::function<void(engine::ClipPlayer&)> onFinish) {
  for (const std::string& name : names)
    if (ani) co_await ani->run(name);
  if (ani && onFinish) onFinish(*ani);
}

engine::Routine DelayDeactiveByAnimator(engine::Ref<engine::Object> obj,
                                        engine::Ref<engine::StateMachine> animator, std::string state) {
  if (obj) obj->setActive(true);
  // An unknown state skips the wait, so the object is switched on and off again with no frame in
  // between.
  if (animator && std::ranges::count(animator->clips(), state) != 0 && animator->play(state)) {
    animator->refresh();
    do {
      co_await engine::endOfFrame();
    } while (animator && animator->normalizedTime() < 1 && animator->current() == state);
  }
  if (obj) obj->setActive(false);
}

}  // namespace util
