#include "ui/presentation.h"

#include "app/input_hold.h"
#include "engine/clip.h"
#include "ui/touch_blocker.h"
#include "ui/ui_root_ex.h"
#include "widgets/listener.h"
#include "widgets/make.h"

using engine::ClipPlayer;
using engine::Object;
using engine::Ref;

namespace {

constexpr float skippingSpeed = 10000;  // no clip outlasts a frame at it

Ref<ClipPlayer> playerOf(const Ref<Object>& animated, std::string_view clip) {
  const Ref<ClipPlayer> player =
      animated && animated->activeInHierarchy() ? animated->get<ClipPlayer>() : nullptr;
  return player && player->has(clip) ? player : nullptr;
}

// Covers everything else of the screen or popup with an area that takes the touches.
Object& coverScreenOf(Object& animated) {
  const Ref<UIRootEx> screen = animated.inParents<UIRootEx>();
  return util::coverWhole(screen ? screen->object() : animated, "SkipArea");
}

}  // namespace

engine::Routine playHeld(Ref<Object> animated, std::string clip) {
  const Ref<ClipPlayer> player = playerOf(animated, clip);
  if (!player) co_return;
  const InputHold hold;
  co_await player->run(clip);
}

engine::Task<bool> playSkippable(Ref<Object> animated, std::string clip, Ref<Object> skipArea) {
  const Ref<ClipPlayer> player = playerOf(animated, clip);
  if (!player) co_return false;
  const Ref<engine::ClipState> state = player->state(clip);
  const float speed = state->speed;
  const auto skip = [state] {
    if (state) state->speed = std::copysign(skippingSpeed, state->speed);
  };

  const Ref<Object> cover = skipArea ? widget::addChild(*animated, "SkipKey") : coverScreenOf(*animated);
  auto& taps = widget::Listener::of(skipArea ? *skipArea : *cover);
  auto& owner = cover->getOrAdd<widget::Listener>();
  if (skipArea) skipArea->setActive(true);
  taps.click.set([skip](Object&) { skip(); }, &owner);
  const BackButtonController::Item key = BackButtonController::Keep(owner, skip);
  const engine::Subscription tidy([=] {
    if (state) state->speed = speed;
    if (skipArea) skipArea->setActive(false);
    if (!cover) return;
    BackButtonController::Remove(key);
    cover->setActive(false);
    cover->destroy();
  });

  co_await player->run(clip);
  co_return state && state->speed != speed;
}
