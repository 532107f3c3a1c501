/*
 * Moves the fill of the roll button's gauge up and down and turns it into a power for the throw.
 * begin() resets the gauge, run() moves it on by a frame, and power() reads the position back from
 * the bar, which is the one place where it is kept.
 */
#include "match/pieces/roll_gauge.h"

#include "core/sound_manager.h"
#include "engine/clip.h"
#include "engine/world.h"

namespace {

constexpr std::string_view lineClip = "btn_roll_gauge_leader_line", sound = "FX_Btn_Roll";
constexpr float bottom = 0.15f, top = 0.67f;  // as far as the gauge's picture is filled

void moveLine(const engine::Ref<engine::Object>& line, float part) {
  if (const auto clips = line ? line->get<engine::ClipPlayer>() : nullptr) clips->sample(lineClip, part);
}

}  // namespace

RollGauge::RollGauge(const engine::Object& kind) : leaderLine(kind.find("leader_line")) {
  if (const auto gauge = kind.find("gauge")) bar = gauge->get<widget::ProgressBar>();
}

void RollGauge::clear() {
  isRising_ = true;
  if (bar) bar->setValue(bottom);
  if (leaderLine) leaderLine->setActive(false);
}

void RollGauge::begin() {
  clear();
  if (leaderLine) leaderLine->setActive(true);
  moveLine(leaderLine, 0);
  SoundManager::PlayEffect(sound);
}

void RollGauge::run(float speed) {
  // At speed 1 and a frame of 0.05 seconds the step is 0.52 * 0.05 = 0.026, so one way takes about
  // a second.
  const float step = (top - bottom) * speed * engine::World::current().time.frame;
  const float value = bar->value() + (isRising_ ? step : -step);
  if (value >= top) isRising_ = false;
  if (value <= bottom) {
    isRising_ = true;
    SoundManager::PlayEffect(sound);
  }
  bar->setValue(std::clamp(value, bottom, top));
  moveLine(leaderLine, power());
}

// A bar at 0.41 gives 0.26 / 0.52 = 0.5.
float RollGauge::power() const { return (bar->value() - bottom) / (top - bottom); }
