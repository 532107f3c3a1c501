/*
 * Plays clips, moves objects, counts numbers and shows things for a while, in forms that a caller
 * can await. A wait ends early when its object is missing or goes away, so references are checked
 * again before they are used after a suspension. Timed showings of one object share a counter on
 * it, by which an older wait learns that it must not hide what has been shown anew. Work that has
 * to finish without its caller is started with `startFree`.
 */
#include "ui/awaited_motions.h"

#include "engine/assets.h"
#include "engine/missing_assets.h"
#include "engine/particles.h"
#include "engine/world.h"
#include "text/string_manager.h"
#include "widgets/label.h"

namespace util {

using engine::ClipPlayer;
using engine::Ease;
using engine::Pending;
using engine::Routine;
using engine::Space;
using engine::Tween;
using engine::Vec3;

// --- clips

Pending WaitAnimation(const Ref<ClipPlayer>& ani, std::string_view name) {
  // Nothing is played in a hidden object; the caller gets an empty wait and goes on.
  return ani && ani->object().activeInHierarchy() ? ani->run(name) : Pending();
}

Pending WaitAnimation(const Ref<Object>& object, std::string_view name) {
  if (!object) return {};
  const auto player = object->get<ClipPlayer>();
  if (!player) engine::assets::noteMissingMotion(*object, name);
  return WaitAnimation(player, name);
}

namespace {

// Starts at the clip's end with speed -1 and restores the former speed afterwards. The speed is
// also the mark of ownership: another value found after the wait was set by somebody else and is
// left alone.
Routine playBackwards(Ref<ClipPlayer> ani, std::string name) {
  constexpr float backwards = -1;
  const Ref<engine::ClipState> state = ani->state(name);
  const float speed = std::exchange(state->speed, backwards);
  state->time = state->length();
  co_await ani->run(name);
  if (!ani || !state || state->speed != backwards) co_return;  // somebody plays it in another way by now
  if (state->enabled) {  // it was hidden midway, and must not go on when it is shown again
    ani->stop(name);
    ani->sample(name, 0);
  }
  state->speed = speed;
}

}  // namespace

// The clip goes on when nobody waits for it any more, or it would run backwards ever after.
Routine WaitAnimationReverse(Ref<ClipPlayer> ani, std::string name) {
  if (ani && ani->has(name)) co_await engine::startFree(playBackwards(ani, name), "backwards");
}

Routine WaitAnimations(Animations all, bool waitAll) {
  // All are checked before the first one starts, so a missing clip can't leave some of the others
  // playing.
  for (const auto& [ani, name] : all)
    if (!ani || !ani->has(name)) co_return;
  std::vector<Pending> running;
  for (const auto& [ani, name] : all) running.push_back(ani->run(name));
  co_await engine::until([&] {
    const auto over = std::ranges::count_if(running, &Pending::done);
    return waitAll ? over == std::ssize(running) : over > 0;
  });
}

// --- motions

Tween MovePosition(Object& go, Vec3 dst, float time) {
  return Tween::move(go, dst, time, Space::world).ease(Ease::linear);
}

Tween MoveLocalPosition(Object& go, Vec3 dst, float time) {
  return Tween::move(go, dst, time).ease(Ease::linear);
}

Routine UIMoveTo(Ref<Object> go, Ref<Object> dst, float time) {
  const auto& clock = engine::World::current().time;
  // Each frame covers the share of the remaining way that it has of the remaining time, which
  // keeps the speed even: with 1 second to go and frames of 0.25 the shares are 1/4, 1/3, 1/2 and
  // 1. A `time` of 0 skips the loop and jumps to the end.
  for (float left = time; left > 0 && go && dst; left -= clock.frame) {
    // The part of the remaining way. The destination may have moved.
    const float part = std::min(1.0f, clock.frame / left);
    const Vec3 place = go->worldPosition(), scale = go->scale();
    go->setWorldPosition(place + (dst->worldPosition() - place) * part);
    go->setScale(scale + (dst->scale() - scale) * part);
    go->setWorldRotation(engine::slerp(go->worldRotation(), dst->worldRotation(), part));
    co_await engine::endOfFrame();
  }
  if (!go || !dst) co_return;
  // Sets the exact end, without rounding, and also right if the target has moved since the last
  // step.
  go->setScale(dst->scale());
  go->setWorldRotation(dst->worldRotation());
  go->setWorldPosition(dst->worldPosition());
}

Routine UIMoveTo(Ref<Object> tn, float posX, float posY, float angleZ, float scale, float time) {
  if (!tn) co_return;
  const Vec3 place{posX, posY, tn->position().z}, angles = tn->angles();
  const Pending moved = MoveLocalPosition(*tn, place, time).start();
  const Pending turned = Tween::turn(*tn, {angles.x, angles.y, angleZ}, time).ease(Ease::linear).start();
  const Pending scaled = Tween::scale(*tn, {scale, scale, scale}, time).ease(Ease::linear).start();
  co_await engine::whenAll({moved, turned, scaled});
}

Routine UIMoveTo(Ref<Object> go, Vec3 dst, Vec3 dstScale, float time) {
  if (!go) co_return;
  const Pending moved = MovePosition(*go, dst, time).start();
  const Pending scaled = Tween::scale(*go, dstScale, time).ease(Ease::linear).start();
  co_await engine::whenAll({moved, scaled});
}

namespace {
Routine count(Ref<widget::Label> uiLabel, int64_t before, int64_t after, double time,
              std::function<std::string(int64_t)> written) {
  const auto show = [&](int64_t number) { uiLabel->setText(written(number)); };
  const auto& clock = engine::World::current().time;
  // Begins one frame in, so the first number shown has already changed: from 100 to 0 in 1 second,
  // frames of 0.1 show 90, then 80. With a `time` of 0 or equal numbers the loop is skipped, which
  // also avoids dividing by 0, and only `after` is shown.
  for (double passed = clock.frame; passed < time && before != after && uiLabel; passed += clock.frame) {
    show(before + static_cast<int64_t>(static_cast<double>(after - before) * (passed / time)));
    co_await engine::nextFrame();
  }
  if (uiLabel) show(after);
}
}  // namespace

Routine ChangeNumberLabel(Ref<widget::Label> uiLabel, int64_t before, int64_t after, double time,
                          bool forMoney, bool forBMFont) {
  return count(uiLabel, before, after, time, [=](int64_t number) {
    return forMoney ? strings().GetStringFromMoney(number, forBMFont) : std::to_string(number);
  });
}
Routine ChangeGuildRaidPointLabel(Ref<widget::Label> uiLabel, int64_t before, int64_t after, double time) {
  return count(uiLabel, before, after, time,
               [](int64_t points) { return StringManager::GetStringFromRaidPoint(points, true); });
}

// --- shown for a while only

namespace {

// Stands on what is shown for a while. When that is shown again meanwhile, it stays for its full time from
// then on.
struct ShownForAWhile : engine::Component {
  int times = 0;
};

// Answers whether this was the last time that the object was shown so.
std::function<bool()> showAnew(Object& go) {
  go.setActive(true);
  const Ref<ShownForAWhile> shown = go.getOrAdd<ShownForAWhile>();
  // Each showing takes the next number. After a second call the counter is 2, so the first wait,
  // which holds 1, answers false and only the second may hide the object.
  return [shown, own = ++shown->times] { return shown && shown->times == own; };
}

}  // namespace

Routine DelayDeactive(Ref<Object> go, float delayTime) {
  if (!go) co_return;
  const auto isNewest = showAnew(*go);
  co_await engine::seconds(delayTime);
  // This is false for a destroyed object too, so `go` needs no check of its own below.
  if (!isNewest()) co_return;
  go->setActive(false);
  const auto clips = go->get<ClipPlayer>();
  if (!clips) co_return;
  // Clips that play once begin anew the next time, and loops go on.
  for (const auto& state : clips->states())
    if (state->enabled && state->wrap == engine::Wrap::once) clips->stop(state->name);
}

Routine DelayDeactiveByAnimation(Ref<Object> go, std::string name) {
  if (!go) co_return;
  // Has to come before the wait, as `WaitAnimation` plays nothing in an inactive object.
  go->setActive(true);
  co_await WaitAnimation(go, name);
  if (go) go->setActive(false);
}

// --- particles

float GetParticleEffectAliveTime(const Object& effect) {
  float longest = 0;
  for (const auto& system : effect.allInChildren<engine::ParticleSystem>(true)) {
    // The last particle is born when the duration ends and then lives its lifetime: a delay of
    // 0.5, a lifetime of 2 and a duration of 3 make 5.5 seconds. A system that doesn't emit over
    // time adds no duration.
    const bool emits = system->emits && system->rate != 0;
    longest = std::max(longest, system->startDelay + system->lifetime + (emits ? system->duration : 0));
  }
  return longest;
}

Routine WaitParticleEffectAlive(Ref<Object> effect) {
  if (!effect) co_return;
  const double end = engine::World::current().time.now + GetParticleEffectAliveTime(*effect);
  co_await engine::until(
      [&] { return !effect || !effect->active() || engine::World::current().time.now >= end; });
}

namespace {

Routine showOnce(Ref<Object> effect, std::function<void(Object&, bool isNewest)> after) {
  const auto isNewest = showAnew(*effect);
  co_await WaitParticleEffectAlive(effect);
  if (effect) after(*effect, isNewest());
}

}  // namespace

Pending DelayDestroyByEffectAlive(Ref<Object> effect) {
  if (!effect) return {};
  // Whether the showing is the newest doesn't matter here: the first wait to end destroys the
  // effect, and later ones find it gone.
  return engine::startFree(showOnce(effect, [](Object& over, bool) { over.destroy(); }), "effect");
}

Pending DelayDestroyByEffectAlive(Object& goParent, std::string_view path) {
  return DelayDestroyByEffectAlive(engine::assets::instantiate(path, &goParent));
}

Pending DelayDeactiveByEffectAlive(Ref<Object> go, std::function<void(Object&)> callBackAction,
                                   bool clearParticleSystem) {
  if (!go) return {};
  // An older showing neither clears nor hides, but its callback still runs. For the newest one the
  // callback comes after the hiding and finds the object inactive. If the object is destroyed
  // meanwhile, none of this runs.
  const auto hide = [callBackAction, clearParticleSystem](Object& over, bool isNewest) {
    if (isNewest && clearParticleSystem)
      for (const auto& system : over.allInChildren<engine::ParticleSystem>(true)) system->clear();
    if (isNewest) over.setActive(false);
    if (callBackAction) callBackAction(over);
  };
  return engine::startFree(showOnce(go, hide), "effect");
}

}  // namespace util
