#include "commerce/reveals/spin_drag.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float _rotate_amount = 200;  // for a drag across the whole screen
constexpr float _max_force = 8 * SpinDrag::_fixAngle;
constexpr float _spring = 7;
constexpr float flickSeconds = 0.3f, tapSeconds = 0.3f, _auto_rot_duration = 0.1f;
constexpr float closeEnough = 0.3f;

// The angle of the next card away from zero. Up to a degree beyond a card still counts as on it.
float nextMark(float angle) {
  return std::copysign(std::ceil(std::trunc(std::abs(angle)) / SpinDrag::_fixAngle) * SpinDrag::_fixAngle,
                       angle);
}

}  // namespace

void SpinDrag::OnPress(bool down, double now) {
  if (stepLeft_ > 0) return;
  if (down) {
    deltaAngle_ = 0;
    pressedAt_ = now;
    if (!isStill()) targetAngle_ = nextMark(currentAngle_);
    return;
  }
  const auto held = static_cast<float>(now - pressedAt_);
  if (isDrag_ && deltaAngle_ != 0 && held < flickSeconds)
    targetAngle_ +=
        std::clamp(held * deltaAngle_ + std::copysign(_max_force / 2, deltaAngle_), -_max_force, _max_force);
  targetAngle_ = nextMark(targetAngle_);
  isDrag_ = false;
  isInterpolate_ = targetAngle_ != currentAngle_;
}

void SpinDrag::OnDrag(float partOfScreenWidth) {
  if (stepLeft_ > 0) return;
  isDrag_ = true;
  deltaAngle_ += partOfScreenWidth * _rotate_amount;
  targetAngle_ += partOfScreenWidth * _rotate_amount;
}

void SpinDrag::OnClick(bool onLeftHalf) {
  if (isStill()) step(onLeftHalf ? 1 : -1, tapSeconds);
}

void SpinDrag::AutoRotate() { step(-1, _auto_rot_duration); }

void SpinDrag::step(float direction, float seconds) {
  targetAngle_ += direction * _fixAngle;
  stepLeft_ = seconds;
}

void SpinDrag::advance(float seconds) {
  if (isStill()) return;
  const float part =
      stepLeft_ > 0 ? std::min(1.f, seconds / stepLeft_) : 1 - std::pow(1 - 0.001f * _spring, seconds * 1000);
  currentAngle_ += (targetAngle_ - currentAngle_) * part;
  stepLeft_ -= seconds;
  if (isDrag_ || stepLeft_ > 0 || std::abs(targetAngle_ - currentAngle_) > closeEnough) return;
  isInterpolate_ = false;
  currentAngle_ = targetAngle_ = std::fmod(targetAngle_, 360.f);
}
