#include "collection/shared/exp_gauge.h"

#include "core/sound_manager.h"
#include "engine/world.h"
#include "text/text_of.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<ExpGauge> registered{"ExpGauge", "collection_gauge"};

// Seconds that the bar takes, whatever the distance: a level takes ten times as much in the last grade as in the
// first, so no fixed speed would suit both.
constexpr float forecastTime = 0.35f, resultTime = 1.2f;
constexpr const char* runningSound = "FX_Goods_BuildUp";

float partOf(const ExpGauge::Level& level, double exp) {
  if (level.to <= level.from) return 0;
  return engine::clamp01(static_cast<float>((exp - double(level.from)) / double(level.to - level.from)));
}

}  // namespace

void ExpGauge::show(Levels levels, int64_t exp) {
  forecast_.end();
  levels_ = std::move(levels);
  owned_ = wanted_ = exp;
  shown_ = double(exp);
  draw(false);
}

void ExpGauge::forecast(int64_t exp) {
  forecast_.end();
  wanted_ = exp;
  if (object().activeInHierarchy()) {
    forecast_ = start(glide(exp, false));
  } else {
    shown_ = double(exp);
    draw(false);
  }
}

engine::Routine ExpGauge::run(int64_t from, int64_t to) {
  forecast_.end();
  shown_ = double(from);
  owned_ = wanted_ = to;
  SoundManager::PlayEffectLoopSound(runningSound);
  const engine::Subscription arrive([self = engine::Ref<ExpGauge>(this), to] {
    SoundManager::StopEffectLoopSound(runningSound);
    if (self) {
      self->shown_ = double(to);
      self->draw(true);
    }
  });
  co_await glide(to, true);
}

engine::Routine ExpGauge::glide(int64_t to, bool isResult) {
  if (!levels_) co_return;
  const double from = shown_;
  const float time = isResult ? resultTime : forecastTime;
  int32_t level = levels_(int64_t(from)).number;
  float part = 0;  // how much of the animation has passed, 0 to 1
  while (part < 1) {
    part = std::min(part + engine::World::current().time.frame / time, 1.f);
    const float slowingDown = 1 - (1 - part) * (1 - part);
    shown_ = std::lerp(from, double(to), double(slowingDown));
    draw(isResult);
    const int32_t reached = levels_(int64_t(shown_)).number;
    if (reached != level && isResult && levelPassed) levelPassed(reached);
    level = reached;
    co_await engine::nextFrame();
  }
}

void ExpGauge::draw(bool isResult) {
  if (!levels_) return;
  const Level level = levels_(int64_t(shown_));
  const float part = level.isLast ? 0 : partOf(level, shown_);
  next_->setValue(isResult ? 0 : part);
  current_->setValue(currentPart(level, isResult));
  percent_->setText(level.isLast ? text::of("gauge_max") : std::to_string(int(part * 100)) + "%");
}

// How far the full bar reaches. Beside a forecast it shows the experience that is owned, unless the forecast
// leads to another level.
float ExpGauge::currentPart(const Level& shown, bool isResult) const {
  const Level own = levels_(owned_);
  if (shown.isLast && (isResult || own.isLast)) return 1;
  if (isResult) return partOf(shown, shown_);
  const bool staysInLevel = !own.isLast && levels_(wanted_).number == own.number;
  return staysInLevel ? partOf(own, double(owned_)) : 0;
}
