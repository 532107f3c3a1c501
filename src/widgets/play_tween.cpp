#include "widgets/play_tween.h"

namespace widget {

using namespace engine;

namespace {
const ComponentClass<PlayTween> registered{"PlayTween"};
}

void PlayTween::fields(FieldVisitor& f) {
  f("when", when);
  f("direction", direction);
  f("target", target);
  f("group", group);
  f("children", children);
  f("fromStart", fromStart);
  f("showFirst", showFirst);
  f("hideAfterReverse", hideAfterReverse);
  finished.fields("finished", f);
}

void PlayTween::onPress(bool down) {
  if (down && when == When::press) playByDirection();
}
void PlayTween::onClick() {
  if (when == When::click) playByDirection();
}

std::vector<Ref<Tween>> PlayTween::tweens() const {
  const Object& from = target ? *target : object();
  auto all = children ? from.allInChildren<Tween>(true) : from.all<Tween>();
  std::erase_if(all, [&](const Ref<Tween>& tween) { return tween->group != group; });
  return all;
}

void PlayTween::playByDirection() {
  bool forwards = direction == Direction::forward;
  if (direction == Direction::toggle) {
    const auto all = tweens();
    const Object& shown = target ? *target : object();
    forwards = !shown.active() || all.empty() ||
               (all.front()->isEnabled() ? !all.front()->forwards() : all.front()->progress() <= 0);
  }
  play(forwards);
}

void PlayTween::play(bool forwards) {
  const Ref<Object> shown = target ? target : Ref<Object>(object());
  if (!shown->activeInHierarchy()) {
    if (!showFirst) return;
    shown->setActive(true);
  }
  const auto all = tweens();
  const int round = ++round_;
  running_ = all.size();
  for (const Ref<Tween>& tween : all) {
    tween->whenFinished(
        [this, round, forwards, shown] {
          if (round != round_) return;
          --running_;
          if (running_ > 0) return;
          if (!forwards && hideAfterReverse && shown) shown->setActive(false);
          finished(object());
        },
        this);
    tween->play(forwards);
    if (fromStart) tween->resetToStart();
  }
}

}  // namespace widget
