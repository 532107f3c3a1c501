// Moves one property of its object from a value to another over time. One component for each kind of
// property; the kinds stand in tweens.h.
//
//   TweenAlpha::begin(row, 0.3f, 0).whenFinished([this] { close(); }, this);
//
// Derive from it for kinds of your own: they write `step`.
#pragma once

#include "engine/curve.h"
#include "engine/object.h"
#include "widgets/call_list.h"

namespace widget {

class Tween : public engine::Component {
 public:
  enum class Style { once, loop, backAndForth };

  float duration = 1, delay = 0;  // scaled seconds
  Style style = Style::once;
  engine::Curve curve;  // of the way over the progress, both from 0 to 1; none: at an even speed
  int group = 0;
  CallList finished;  // each time that it arrives; a tween without end never does

  // The action runs only the next time that the tween arrives.
  void whenFinished(std::function<void()> action, const engine::Component* owner = nullptr) {
    once_.add(std::move(action), owner);
  }

  float progress() const { return progress_; }
  void setProgress(float progress) { progress_ = engine::clamp01(progress); }
  bool forwards() const { return forwards_; }

  // Begins where it stands now. Tweens that are enabled run by themselves.
  void play(bool forwards);
  void playForward() { play(true); }
  void resetToStart();  // of its direction; the delay counts anew
  void sample(float progress, bool finished);

  virtual void step(float factor, bool finished) = 0;
  virtual void setStartToCurrentValue() {}
  virtual void setEndToCurrentValue() {}

  void fields(engine::FieldVisitor& f) override;
  void fieldsChanged() override;
  void enabled() override;
  void update() override;

  // The object's tween of this kind, in no group and made when missing, ready to run once from the start.
  // After its ends are set, `launch` lets it run, or puts it at its end when there is no time.
  template <class T>
  static T& prepare(engine::Object& object, float duration, float delay = 0) {
    for (const engine::Ref<T>& tween : object.all<T>())
      if (tween->group == 0) {
        tween->prepared(duration, delay);
        return *tween;
      }
    T& tween = object.add<T>();
    tween.prepared(duration, delay);
    return tween;
  }
  void launch();

 private:
  void prepared(float duration, float delay);
  void arrive();

  float progress_ = 0;
  bool forwards_ = true;
  // The time up to which `progress_` is counted. It lies ahead while the tween is delayed.
  double since_ = 0;
  std::string curveText_;
  Handlers<> once_;
};
constexpr const char* valueNames(Tween::Style) { return "once loop backAndForth"; }

}  // namespace widget
