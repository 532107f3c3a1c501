#include "core/ks_tween.h"

#include "engine/assets.h"
#include "engine/log.h"
#include "engine/text_parts.h"
#include "engine/world.h"

using engine::Cancellation;
using engine::Pending;
using engine::Routine;
using engine::Space;
using engine::Tween;

namespace {

const engine::ComponentClass<KSTweens> registeredGroup{"KSTweens"};
const engine::ComponentClass<KSTweenMove> registeredMove{"KSTweenMove"};
const engine::ComponentClass<KSTweenLocalMove> registeredLocalMove{"KSTweenLocalMove"};
const engine::ComponentClass<KSTweenRotate> registeredRotate{"KSTweenRotate"};
const engine::ComponentClass<KSTweenLocalRotate> registeredLocalRotate{"KSTweenLocalRotate"};
const engine::ComponentClass<KSTweenScale> registeredScale{"KSTweenScale"};
const engine::ComponentClass<KSTweenFromToScale> registeredFromToScale{"KSTweenFromToScale"};
const engine::ComponentClass<KSTweenMoveRotateScale> registeredAll{"KSTweenMoveRotateScale"};
const engine::ComponentClass<KSTweenTargetTransform> registeredTarget{"KSTweenTargetTransform"};
const engine::ComponentClass<KSTweenTargetTransformName> registeredTargetName{"KSTweenTargetTransformName"};
const engine::ComponentClass<KSTweenCreatePrefab> registeredPrefab{"KSTweenCreatePrefab"};
const engine::ComponentClass<KSTweenEvent> registeredEvent{"KSTweenEvent"};

}  // namespace

void KSTweenTiming::fields(engine::FieldVisitor& f) {
  f("Dealy", Dealy);
  f("Duration", Duration);
  f("ease", ease);
  f("Loop", Loop);
  f("loopType", loopType);
  f("IsSpeedBase", IsSpeedBase);
}

// --- one motion

void KSTween::fields(engine::FieldVisitor& f) {
  f("Active", Active);
  f("Label", Label);
  Timing.fields(f);
}

void KSTween::Initialization() {
  start_ = {object().worldPosition(), object().scale(), object().worldRotation()};
}

void KSTween::Reset() {
  if (!start_) return;
  object().setWorldPosition(start_->position);
  object().setWorldRotation(start_->rotation);
  object().setScale(start_->scale);
}

Pending KSTween::Play() {
  if (!Active) return {};
  if (!start_)
    engine::logWarning("The " + type().name + " tween of " + object().path() +
                       " is being played without having been initialized. Call Initialization() first.");
  return alive_.start(run(playing_.emplace(), true));
}

Pending KSTween::Play(Cancellation token) {
  return Active ? alive_.start(run(std::move(token), false)) : Pending();
}

void KSTween::Stop() {
  if (playing_) playing_->cancel();
  playing_.reset();
}

Routine KSTween::run(Cancellation token, bool stopsWhileDelayed) {
  Reset();
  if (stopsWhileDelayed) {
    if (co_await token.cuts(engine::seconds(Timing.Dealy))) co_return;
  } else {
    co_await engine::seconds(Timing.Dealy);
  }
  co_await motion(token);
}

Tween KSTween::timed(Tween tween, const Cancellation& token) const {
  tween.ease(Timing.ease).cycles(Timing.Loop, Timing.loopType).until(token);
  return Timing.IsSpeedBase ? tween.speedBased() : tween;
}

// --- groups

void KSTweens::fields(engine::FieldVisitor& f) {
  f("Tweens", Tweens);
  f("AutoPlayOnStart", AutoPlayOnStart);
}

void KSTweens::started() {
  Initialization();
  if (AutoPlayOnStart) PlayTweens();
}

void KSTweens::Initialization() {
  for (const auto& tween : Tweens)
    if (tween) tween->Initialization();
}

void KSTweens::StopTweens() {
  for (const auto& tween : Tweens)
    if (tween) tween->Stop();
}

void KSTweens::ResetTweens() {
  for (const auto& tween : Tweens)
    if (tween) tween->Reset();
}

Pending KSTweens::PlayTweens() {
  ResetTweens();
  std::vector<Pending> all;
  for (const auto& tween : Tweens)
    if (tween) all.push_back(tween->Play());
  return engine::whenAll(std::move(all));
}

Pending KSTweens::PlayTweens(Cancellation token) {
  ResetTweens();
  std::vector<Pending> all;
  for (const auto& tween : Tweens)
    if (tween) all.push_back(tween->Play(token));
  return engine::whenAll(std::move(all));
}

// --- the kinds

Routine KSTweenMove::motion(Cancellation token) {
  co_await timed(Tween::move(object(), position, Timing.Duration, Space::world), token);
}
Routine KSTweenLocalMove::motion(Cancellation token) {
  co_await timed(Tween::move(object(), localPosition, Timing.Duration), token);
}
Routine KSTweenRotate::motion(Cancellation token) {
  co_await timed(Tween::turn(object(), eulerAngle, Timing.Duration, Space::world), token);
}
Routine KSTweenLocalRotate::motion(Cancellation token) {
  co_await timed(Tween::turn(object(), localEulerAngle, Timing.Duration), token);
}
Routine KSTweenScale::motion(Cancellation token) {
  co_await timed(Tween::scale(object(), scale, Timing.Duration), token);
}

Routine KSTweenFromToScale::scaleFrom(engine::Vec3 from, engine::Vec3 to, Cancellation token) {
  object().setScale(from);
  co_await timed(Tween::scale(object(), to, Timing.Duration), token);
}

Routine KSTweenMoveRotateScale::motion(Cancellation token) {
  const float time = Timing.Duration;
  co_await engine::whenAll({timed(Tween::move(object(), position, time, Space::world), token).start(),
                            timed(Tween::turn(object(), eulerAngle, time, Space::world), token).start(),
                            timed(Tween::scale(object(), scale, time), token).start()});
}

Routine KSTweenTargetTransform::motion(Cancellation token) {
  const float time = Timing.Duration;
  const engine::Object& target = *targetTransform;
  const Tween way = stopoverTransform
                        ? Tween::path(object(), {stopoverTransform->worldPosition(), target.worldPosition()},
                                      time, Space::world)
                        : Tween::move(object(), target.worldPosition(), time, Space::world);
  co_await engine::whenAll(
      {timed(way, token).start(),
       timed(Tween::turn(object(), target.worldRotation().euler(), time, Space::world), token).start(),
       timed(Tween::scale(object(), target.scale(), time), token).start()});
}

void KSTweenTargetTransformName::fields(engine::FieldVisitor& f) {
  KSTweenTargetTransform::fields(f);
  f("findStopoverObjectName", findStopoverObjectName);
  f("findObjectName", findObjectName);
}

Routine KSTweenTargetTransformName::motion(Cancellation token) {
  const auto find = [&](const char* field, const std::string& name, engine::Ref<engine::Object>& found) {
    found = engine::World::current().find(name);
    if (!found) engine::logWarning(object().path() + ": " + field + " finds no object " + name);
    return found.alive();
  };
  if (!find("findObjectName", findObjectName, targetTransform)) co_return;
  if (!engine::trimmed(findStopoverObjectName).empty() &&
      !find("findStopoverObjectName", findStopoverObjectName, stopoverTransform))
    co_return;
  co_await KSTweenTargetTransform::motion(token);
}

void KSTweenCreatePrefab::Reset() {
  if (made_) made_->destroy();
}

Routine KSTweenCreatePrefab::motion(Cancellation) {
  made_ = engine::assets::instantiate(prefab);
  co_await engine::nextFrame();
}

Routine KSTweenEvent::motion(Cancellation) {
  for (const engine::Call& call : OnEvent) call(object());
  co_await engine::nextFrame();
}
