// How the ring of cards turns: with the finger, on after a flick, a step for a tap, and always to a stop with
// a card in front. Angles are degrees.
#pragma once

class SpinDrag {
 public:
  static constexpr float _fixAngle = 24;  // from one card to the next

  void OnPress(bool down, double now);
  void OnDrag(float partOfScreenWidth);
  void OnClick(bool onLeftHalf);
  void AutoRotate();  // a quick step backwards
  void advance(float seconds);

  float angle() const { return currentAngle_; }
  float target() const { return targetAngle_; }
  bool isStill() const { return !isDrag_ && !isInterpolate_ && stepLeft_ <= 0; }

 private:
  void step(float direction, float seconds);

  float currentAngle_ = 0, targetAngle_ = 0, deltaAngle_ = 0;
  float stepLeft_ = 0;  // seconds
  double pressedAt_ = 0;
  bool isDrag_ = false, isInterpolate_ = false;
};
