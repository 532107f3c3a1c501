#include "collection/shared/exp_gauge.h"

#include "core/sound_manager.h"
#include "engine/world.h"
#include "text/text_of.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<ExpGauge> registered{"ExpGauge", "collection_gauge"};

// Seconds, however far it is: experience grows a thousandfold from the first grade to the last.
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
  shown_ = double(owned_ = wanted_ = exp);
  draw(false);
}

void ExpGauge::forecast(int64_t exp) {
  forecast_.end();
  wanted_ = exp;
  if (object().activeInHierarchy())
    forecast_ = start(glide(exp, false));
  else {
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
  int32_t level = levels_(int64_t(from)).number;
  for (float part = 0; part < 1; co_await engine::nextFrame()) {
    part = std::min(part + engine::World::current().time.frame / (isResult ? resultTime : forecastTime), 1.f);
    shown_ = std::lerp(from, double(to), double(1 - (1 - part) * (1 - part)));
    draw(isResult);
    const int32_t reached = levels_(int64_t(shown_)).number;
    if (std::exchange(level, reached) != reached && isResult && levelPassed) levelPassed(reached);
  }
}

void ExpGauge::draw(bool isResult) {
  if (!levels_) return;
  const Level level = levels_(int64_t(shown_)), own = levels_(owned_);
  const float part = level.isLast ? 0 : partOf(level, shown_);
  const bool staysInLevel = !own.isLast && levels_(wanted_).number == own.number;
  next_->setValue(isResult ? 0 : part);
  current_->setValue(level.isLast && (isResult || own.isLast) ? 1
                     : isResult                               ? part
                     : staysInLevel                           ? partOf(own, double(owned_))
                                                              : 0);
  percent_->setText(level.isLast ? text::of("gauge_max") : std::to_string(int(part * 100)) + "%");
}
