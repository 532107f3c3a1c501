// Components that move, fade or time something by themselves.
#pragma once

#include <functional>
#include <string>

#include "widgets/tweens.h"
#include "widgets/widget.h"

// A number that runs to its end, faster and faster, and tells each step.
struct SmoothVal : engine::Component {
  void Play(std::function<void(float)> cb, float addVal, float startVal, float endVal, float accel);
  void Stop() { stop("CoUpdate"); }

 private:
  engine::Routine CoUpdate(std::function<void(float)> cb, float speed, float value, float end, float accel);
};

// Hops to a place in the world, then bounces back a little, lower each time.
class TweenJump : public engine::Component {
 public:
  using TweenJumpDelegate = std::function<void(int bouncesLeft, int userData1, int userData2)>;
  int _userData1 = 0, _userData2 = 0;

  static TweenJump& Begin(engine::Object& target, float duration, engine::Vec3 startPos, engine::Vec3 endPos,
                          float height, int jumps, int bounce);
  void SetJump(engine::Object& target, float duration, engine::Vec3 startPos, engine::Vec3 endPos,
               float height, int jumps, int bounce);
  void SetDelegate(TweenJumpDelegate beforeBounce) { delegate_ = std::move(beforeBounce); }
  bool IsDone() const { return !isJump_; }
  void update() override;

 private:
  TweenJumpDelegate delegate_;
  engine::Ref<engine::Object> target_;
  float duration_ = 0, height_ = 0, elapsed_ = 0;
  int jumps_ = 0, bounce_ = 0;
  engine::Vec3 previousPos_, startPosition_, way_;
  bool isJump_ = false;
};

// Turns the three angles, taken as one vector, into the others. TweenRotation changes each of them evenly.
struct TweenRotation360 : widget::TweenRotation {
  void step(float factor, bool finished) override;
};

// A position that runs from 0 to 1 and back.
struct Sweep {
  float position = 0, direction = 1;
  bool advance(float seconds, float duration);  // true when it turned at 0
};

// Fades back and forth, in real time.
class AlphaPingPong : public engine::Component {
 public:
  float _from = 0, _to = 1, _duration = 2;
  widget::CallList cycle;  // each time it is back at `_from`

  void enabled() override;
  void update() override;
  void fields(engine::FieldVisitor& f) override;
  void fieldsChanged() override;

 protected:
  virtual std::vector<engine::Ref<engine::Object>> targets() const = 0;  // with a widget or a panel

 private:
  Sweep sweep_;
  std::string curveText_;
  engine::Curve animationCurve_;  // none: at an even speed
  std::vector<engine::Ref<engine::Object>> listTargets_;
};

struct TweenAlphaPingPong : AlphaPingPong {
  engine::Ref<engine::Object> _mRect;  // none: its own object
  void fields(engine::FieldVisitor& f) override {
    AlphaPingPong::fields(f);
    f("_mRect", _mRect);
  }

 private:
  std::vector<engine::Ref<engine::Object>> targets() const override;
};

struct TweenObjectAlphaPingPong : AlphaPingPong {
  engine::Ref<engine::Object> _goTarget;
  bool _isRecurcive = false;
  void fields(engine::FieldVisitor& f) override;

 private:
  std::vector<engine::Ref<engine::Object>> targets() const override;
};

// The shimmer of edition items: all of them fade at the same time, and change between two looks together.
class EditionTweenAlpha : public engine::Component {
 public:
  // `onFactorZero` is told which look is due, now and whenever that changes. Without `isUpdate` it is told
  // nothing, and the object stands still at its own alpha.
  void Initialize(bool isUpdate, std::function<void(bool)> onFactorZero = {});
  // In a label: an edition's name takes turns with its owner's. It stays while the owner's is empty. What is
  // no edition keeps the text that its label has.
  void showNames(bool isEdition, std::function<std::string()> name, std::function<std::string()> owner);
  float value() const;
  void setValue(float alpha);

  void created() override { cache(); }
  void update() override;

 private:
  void cache();

  std::optional<float> originalAlpha_;
  std::function<void(bool)> onFactorZero_;
  bool isUpdate_ = false, look_ = false;
};

// Two badges in one place, each with a TweenAlpha, take turns.
struct GUIWidgetAlphaRolling : engine::Component {
  engine::Ref<widget::Widget> _target1, _target2;

  void Begin();
  void End(bool showFirst, bool showSecond);
  void fields(engine::FieldVisitor& f) override {
    f("_target1", _target1);
    f("_target2", _target2);
  }

 private:
  engine::Routine roll(engine::Ref<widget::TweenAlpha> resting, engine::Ref<widget::TweenAlpha> playing);
};

// Fills its progress bar each time the object appears.
struct UpdateUIProgressBarByTime : engine::Component {
  float duration = 1;

  void enabled() override {
    timer_ = 0;
    show();
  }
  void update() override;
  void fields(engine::FieldVisitor& f) override { f("duration", duration); }

 private:
  void show();
  float timer_ = 0;
};

// Shows for a while, plays its closing clip and hides.
struct DelayPopupOut : engine::Component {
  float _seconds = 1;

  // Runs when the closing begins. An owner has one action; a new one replaces it.
  void SetAction(const engine::Component& owner, std::function<void()> action);
  void enabled() override { start(close()); }
  void disabled() override { stopAll(); }
  void fields(engine::FieldVisitor& f) override { f("_seconds", _seconds); }

 private:
  engine::Routine close();
  std::vector<std::pair<engine::Ref<const engine::Component>, std::function<void()>>> actions_;
};

// Switches its object once, some time after it was made.
struct FinallyActive : engine::Component {
  enum class TYPE { On, Off };
  TYPE _type = TYPE::On;
  float seconds = 1;

  void created() override { start(switchLater()); }
  void fields(engine::FieldVisitor& f) override {
    f("type", _type);
    f("seconds", seconds);
  }

 private:
  engine::Routine switchLater();
};
constexpr const char* valueNames(FinallyActive::TYPE) { return "On Off"; }
