// The properties that tweens move. `begin` goes from the current value to another one.
#pragma once

#include "widgets/tween.h"

namespace widget {

template <class Kind, class Value>
class ValueTween : public Tween {
 public:
  Value from{}, to{};

  // Starts a tween. Without a duration the value is set at once, and the tween stays switched off.
  static Kind& begin(engine::Object& object, float duration, Value to, float delay = 0) {
    Kind& tween = prepare<Kind>(object, duration, delay);
    tween.from = tween.value();
    tween.to = to;
    tween.launch();
    return tween;
  }

  virtual Value value() = 0;
  virtual void setValue(Value value) = 0;

  void step(float factor, bool) override { setValue(engine::lerp(from, to, factor)); }
  void setStartToCurrentValue() override { from = value(); }
  void setEndToCurrentValue() override { to = value(); }
  void fields(engine::FieldVisitor& f) override {
    Tween::fields(f);
    f("from", from);
    f("to", to);
  }
};

class TweenPosition : public ValueTween<TweenPosition, engine::Vec3> {
 public:
  bool inWorld = false;
  engine::Vec3 value() override;
  void setValue(engine::Vec3 position) override;
  void fields(engine::FieldVisitor& f) override {
    ValueTween::fields(f);
    f("inWorld", inWorld);
  }
};

class TweenScale : public ValueTween<TweenScale, engine::Vec3> {
 public:
  TweenScale() { from = to = {1, 1, 1}; }
  engine::Vec3 value() override { return object().scale(); }
  void setValue(engine::Vec3 scale) override { object().setScale(scale); }
};

// In degrees about each axis, so that a whole turn is one. `begin` goes the shorter way round.
class TweenRotation : public ValueTween<TweenRotation, engine::Vec3> {
 public:
  static TweenRotation& begin(engine::Object& object, float duration, engine::Vec3 to, float delay = 0);
  engine::Vec3 value() override { return object().angles(); }
  void setValue(engine::Vec3 degrees) override { object().setAngles(degrees); }
};

// Changes the colour of the widget on its object, or else of the first one below.
class TweenColor : public ValueTween<TweenColor, engine::Color> {
 public:
  engine::Color value() override;
  void setValue(engine::Color color) override;
};

// Changes the alpha of the panel or the widget on its object, or else of the first one below.
class TweenAlpha : public ValueTween<TweenAlpha, float> {
 public:
  TweenAlpha() { from = to = 1; }
  float value() override;
  void setValue(float alpha) override;
};

class TweenWidth : public ValueTween<TweenWidth, float> {
 public:
  TweenWidth() { from = to = 100; }
  float value() override;
  void setValue(float width) override;
};

class TweenHeight : public ValueTween<TweenHeight, float> {
 public:
  TweenHeight() { from = to = 100; }
  float value() override;
  void setValue(float height) override;
};

class TweenFill : public ValueTween<TweenFill, float> {
 public:
  TweenFill() { from = to = 1; }
  float value() override;
  void setValue(float amount) override;
};

}  // namespace widget
