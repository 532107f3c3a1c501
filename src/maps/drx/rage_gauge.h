// Floats over Dr. X: the rage of both teams on one bar, red first, and a mark for each of its steps.
#pragma once

#include "engine/object.h"
#include "maps/drx/drx_model.h"

class IngameGaugeDrX : public engine::Component {
 public:
  using Place = engine::Ref<engine::Object>;
  void Initialize(const Place& followed, int32_t season, const RageThresholds& rageStepValues);

  void show(const DrXModel& model);  // at once
  engine::Routine CoUpdateRageGauge(std::array<int32_t, 2> rageGauges, int32_t curApplyTeam);
  void showItems(const DrXModel& model) const;

  void lateUpdate() override;

 private:
  using Shares = std::array<float, 2>;
  void showBars(Shares shares, bool isAnimated);
  void showOutcome(int32_t curApplyTeam) const;
  float wholeRage() const { return rageGaugeValue_[DrX::red] + rageGaugeValue_[DrX::blue]; }
  bool isFull() const;
  Place part(std::string_view name) const { return object().findDeep(name); }
  Place mark(size_t step) const { return part("step_" + std::to_string(step + 1)); }

  Place followed_;
  RageThresholds rageGaugeStepValues_{};
  std::array<bool, DrX::RageNone> isReached_{};
  Shares rageGaugeValue_{};
};
