#include "ui/parts/animators.h"

#include "core/game_state.h"
#include "data/settings/global_so.h"
#include "data/settings/settings_asset.h"
#include "engine/world.h"
#include "ui/awaited_motions.h"
#include "widgets/label.h"
#include "widgets/panel.h"
#include "widgets/progress_bar.h"

using namespace engine;
using widget::Panel, widget::TweenAlpha, widget::Widget;

namespace {

const ComponentClass<SmoothVal> smooth{"SmoothVal"};
const ComponentClass<TweenJump> jump{"TweenJump"};
const ComponentClass<TweenRotation360> rotation{"TweenRotation360"};
const ComponentClass<TweenAlphaPingPong> pingPong{"TweenAlphaPingPong"};
const ComponentClass<TweenObjectAlphaPingPong> objectPingPong{"TweenObjectAlphaPingPong"};
const ComponentClass<EditionTweenAlpha> edition{"EditionTweenAlpha"};
const ComponentClass<GUIWidgetAlphaRolling> rolling{"GUIWidgetAlphaRolling"};
const ComponentClass<UpdateUIProgressBarByTime> fill{"UpdateUIProgressBarByTime"};
const ComponentClass<DelayPopupOut> popupOut{"DelayPopupOut"};
const ComponentClass<FinallyActive> finallyActive{"FinallyActive"};

const Time& clocks() { return World::current().time; }

void fade(const Object& object, float alpha) {
  if (const Ref<Widget> widget = object.get<Widget>())
    widget->setAlpha(alpha);
  else if (const Ref<Panel> panel = object.get<Panel>())
    panel->setAlpha(alpha);
}

// Shared by all edition items. The first one that asks in a frame advances it.
struct EditionClock {
  Sweep sweep;
  bool IS_CLOCK = false;
  uint64_t frame = 0;

  static const EditionClock& now() {
    EditionClock& clock = gameState<EditionClock>();
    if (std::exchange(clock.frame, clocks().count) != clocks().count)
      clock.IS_CLOCK ^=
          clock.sweep.advance(clocks().unscaledFrame, util::LoadSo<GlobalSo>().editionTweenAlphaDuration);
    return clock;
  }
};

}  // namespace

void SmoothVal::Play(std::function<void(float)> cb, float addVal, float startVal, float endVal, float accel) {
  if (!cb) return;
  if (!object().activeInHierarchy()) return cb(endVal);
  Stop();
  start(CoUpdate(std::move(cb), addVal, startVal, endVal, accel), "CoUpdate");
}

Routine SmoothVal::CoUpdate(std::function<void(float)> cb, float speed, float value, float end, float accel) {
  cb(value);
  do {
    co_await nextFrame();
    speed += accel * clocks().frame;
    value += speed * clocks().frame;
    value = speed > 0 ? std::min(value, end) : std::max(value, end);
    cb(value);
  } while (value != end);
}

TweenJump& TweenJump::Begin(Object& target, float duration, Vec3 startPos, Vec3 endPos, float height,
                            int jumps, int bounce) {
  TweenJump& tween = target.getOrAdd<TweenJump>();
  tween.SetJump(target, duration, startPos, endPos, height, jumps, bounce);
  return tween;
}

void TweenJump::SetJump(Object& target, float duration, Vec3 startPos, Vec3 endPos, float height, int jumps,
                        int bounce) {
  target.setWorldPosition(startPos);
  target_ = target;
  duration_ = duration;
  height_ = height;
  jumps_ = jumps;
  bounce_ = bounce;
  startPosition_ = previousPos_ = startPos;
  way_ = endPos - startPos;
  elapsed_ = 0;
  isJump_ = true;
}

void TweenJump::update() {
  if (!target_ || !isJump_) return;
  elapsed_ += clocks().frame;
  const float part = duration_ > 0 ? clamp01(elapsed_ / duration_) : 1, arc = std::fmod(part * jumps_, 1.f);
  startPosition_ += target_->worldPosition() - previousPos_;  // others may move it too
  previousPos_ = startPosition_ + way_ * part + Vec3(0, height_ * 4 * arc * (1 - arc));
  target_->setWorldPosition(previousPos_);
  if (elapsed_ < duration_) return;
  isJump_ = bounce_ > 0;
  if (!isJump_) return;
  if (const auto tell = delegate_) tell(bounce_, _userData1, _userData2);
  if (!target_) return;
  const Vec3 here = target_->worldPosition();
  SetJump(*target_, duration_ * 0.65f, here, here - way_.direction() * 0.07f, height_ * 0.2f, 1, bounce_ - 1);
}

void TweenRotation360::step(float factor, bool) {
  factor = clamp01(factor);
  const Vec3 a = from.direction(), b = to.direction();
  const float cosine = dot(a, b);
  if (a == Vec3() || b == Vec3() || std::abs(cosine) > 0.9999f) return setValue(lerp(from, to, factor));
  const float angle = std::acos(cosine) * factor;
  const Vec3 direction = a * std::cos(angle) + (b - a * cosine).direction() * std::sin(angle);
  setValue(direction * engine::lerp(from.length(), to.length(), factor));
}

bool Sweep::advance(float seconds, float duration) {
  if (duration <= 0) return false;
  position += seconds / duration * direction;
  if (position >= 0 && position <= 1) return false;
  const bool atStart = position < 0;
  position = atStart ? std::fmod(-position, 1.f) : 1 - std::fmod(position, 1.f);
  direction = -direction;
  return atStart;
}

void AlphaPingPong::fields(FieldVisitor& f) {
  f("_from", _from);
  f("_to", _to);
  f("_duration", _duration);
  f("_animationCurve", curveText_);
  cycle.fields("cycle", f);
}

void AlphaPingPong::fieldsChanged() {
  animationCurve_ = curveText_.empty() ? Curve() : Curve::parse(curveText_);
}

void AlphaPingPong::enabled() {
  sweep_ = {};
  listTargets_ = targets();
  for (const Ref<Object>& target : listTargets_) fade(*target, _from);
}

void AlphaPingPong::update() {
  const bool back = sweep_.advance(clocks().unscaledFrame, _duration);
  const float part = animationCurve_.empty() ? sweep_.position : clamp01(animationCurve_.at(sweep_.position));
  for (const Ref<Object>& target : listTargets_)
    if (target) fade(*target, engine::lerp(_from, _to, part));
  if (back) cycle(object());
}

std::vector<Ref<Object>> TweenAlphaPingPong::targets() const {
  return {_mRect ? _mRect : Ref<Object>(object())};
}

void TweenObjectAlphaPingPong::fields(FieldVisitor& f) {
  AlphaPingPong::fields(f);
  f("_goTarget", _goTarget);
  f("_isRecurcive", _isRecurcive);
}

std::vector<Ref<Object>> TweenObjectAlphaPingPong::targets() const {
  if (!_goTarget) return {};
  if (!_isRecurcive) return {_goTarget};
  std::vector<Ref<Object>> all;
  _goTarget->forEach([&](Object& one) { all.emplace_back(one); });
  return all;
}

void EditionTweenAlpha::cache() {
  if (!originalAlpha_) originalAlpha_ = value();
}

float EditionTweenAlpha::value() const {
  if (const Ref<Widget> widget = object().get<Widget>()) return widget->alpha();
  const Ref<Panel> panel = object().get<Panel>();
  return panel ? panel->alpha() : 1;
}

void EditionTweenAlpha::setValue(float alpha) {
  cache();
  fade(object(), alpha);
}

void EditionTweenAlpha::Initialize(bool isUpdate, std::function<void(bool)> onFactorZero) {
  cache();
  isUpdate_ = isUpdate;
  onFactorZero_ = isUpdate ? onFactorZero : nullptr;
  if (!isUpdate) return setValue(*originalAlpha_);
  look_ = EditionClock::now().IS_CLOCK;
  if (onFactorZero) onFactorZero(look_);
}

void EditionTweenAlpha::showNames(bool isEdition, std::function<std::string()> name,
                                  std::function<std::string()> owner) {
  Initialize(isEdition, [this, name = std::move(name), owner = std::move(owner)](bool showsName) {
    std::string shown = showsName ? std::string() : owner();
    if (shown.empty()) shown = name();
    if (const auto label = object().get<widget::Label>(); label && !shown.empty()) label->setText(shown);
  });
}

void EditionTweenAlpha::update() {
  if (!isUpdate_) return;
  const EditionClock& clock = EditionClock::now();
  const GlobalSo& so = util::LoadSo<GlobalSo>();
  setValue(engine::lerp(so.editionFrom, so.editionTo,
                        clamp01(so.editionTweenAlphaAnimationCurve.at(clock.sweep.position))));
  if (std::exchange(look_, clock.IS_CLOCK) == clock.IS_CLOCK) return;
  if (const auto tell = onFactorZero_) tell(look_);
}

void GUIWidgetAlphaRolling::Begin() {
  if (!_target1 || !_target2 || !object().activeInHierarchy()) return;
  const auto first = _target1->object().get<TweenAlpha>(), second = _target2->object().get<TweenAlpha>();
  if (!first || !second) return;
  stopAll();
  start(roll(first, second));
}

Routine GUIWidgetAlphaRolling::roll(Ref<TweenAlpha> resting, Ref<TweenAlpha> playing) {
  for (const auto& tween : {resting, playing}) {
    tween->object().setActive(true);
    tween->resetToStart();
    tween->setEnabled(false);
  }
  playing->setProgress(0.5f);
  while (playing) {
    playing->playForward();
    do co_await nextFrame();
    while (playing && playing->progress() < 1);
    std::swap(playing, resting);
    if (playing) playing->resetToStart();
  }
}

void GUIWidgetAlphaRolling::End(bool showFirst, bool showSecond) {
  if (!_target1 || !_target2) return;
  stopAll();
  for (const auto& [target, show] : {std::pair(_target1, showFirst), std::pair(_target2, showSecond)}) {
    target->object().setActive(show);
    if (const auto tween = target->object().get<TweenAlpha>()) tween->setEnabled(false);
    target->setAlpha(1);
  }
}

void UpdateUIProgressBarByTime::update() {
  if (timer_ > duration) return;
  timer_ += clocks().frame;
  show();
}

void UpdateUIProgressBarByTime::show() {
  if (const auto bar = object().get<widget::ProgressBar>())
    bar->setValue(duration > 0 ? clamp01(timer_ / duration) : 1);
}

void DelayPopupOut::SetAction(const Component& owner, std::function<void()> action) {
  std::erase_if(actions_, [&](const auto& known) { return !known.first || known.first.get() == &owner; });
  if (action) actions_.emplace_back(&owner, std::move(action));
}

Routine DelayPopupOut::close() {
  co_await engine::seconds(_seconds);
  const auto actions = actions_;  // an action may set another one
  for (const auto& [owner, action] : actions)
    if (owner) action();
  co_await util::WaitAnimation(Ref<Object>(object()), "common_popup_out");
  object().setActive(false);
}

Routine FinallyActive::switchLater() {
  co_await engine::seconds(seconds);
  object().setActive(_type == TYPE::On);
}
