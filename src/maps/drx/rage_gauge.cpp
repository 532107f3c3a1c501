/*
 * Draws the rage of two teams as stacked bars on a gauge that follows an object. Initialize has to
 * come first, since it stores the thresholds that decide which marks are lit. After that, show
 * paints a model at once, while CoUpdateRageGauge slides from the shares last drawn to the new
 * ones. Both draw the bars before the outcome, because showOutcome reads the shares that showBars
 * has stored.
 */
#include "maps/drx/rage_gauge.h"

#include "data/records/define.h"
#include "match/board/stage_parts.h"
#include "text/format.h"
#include "ui/parts/effect_parts.h"
#include "widgets/measure.h"
#include "widgets/progress_bar.h"

using engine::Routine;

namespace {

const engine::ComponentClass<IngameGaugeDrX> registered{"IngameGaugeDrX"};

constexpr float full = 100;
constexpr std::array sides{"red", "blue"};

std::array<float, 2> sharesOf(const std::array<int32_t, 2>& gauges) {
  return {static_cast<float>(gauges[DrX::red]), static_cast<float>(gauges[DrX::blue])};
}

}  // namespace

void IngameGaugeDrX::Initialize(const Place& followed, int32_t season, const RageThresholds& rageStepValues) {
  followed_ = followed;
  rageGaugeStepValues_ = rageStepValues;
  const auto width = static_cast<float>(part("mark_pivot")->get<widget::Widget>()->width());
  for (size_t step = 0; step < rageStepValues.size(); ++step) {
    // The marks are placed from the middle of the pivot: with a width of 200, a threshold of 30
    // gives a share of 0.3 and x = 200 * (0.3 - 0.5) = -40.
    const float share = std::clamp(static_cast<float>(rageStepValues[step]) / full, 0.0f, 1.0f);
    mark(step)->setPosition({width * (share - 0.5f), 0, 0});
  }
  for (const auto& sparks : object().allInChildren<ParticleGaugeMatcher>(true)) sparks->Initialize();
  showPart(object(), "ImgStun", season == 1);
  showPart(object(), "ImgRage", season == 2);
}

void IngameGaugeDrX::lateUpdate() {
  if (!followed_) return;
  const engine::Vec3 spot = widget::seenFrom(followed_->worldPosition(), *followed_, object());
  object().setWorldPosition({spot.x, spot.y, 0});
}

void IngameGaugeDrX::show(const DrXModel& model) {
  showBars(sharesOf(model.RageGauges), false);
  showOutcome(model.CurApplyTeam);
  showItems(model);
}

Routine IngameGaugeDrX::CoUpdateRageGauge(std::array<int32_t, 2> rageGauges, int32_t curApplyTeam) {
  constexpr float duration = 0.7f;
  // Starts from what is drawn, which showBars stores on each frame.
  const Shares from = rageGaugeValue_, to = sharesOf(rageGauges);
  if (from != to) {
    for (float elapsed = 0; elapsed < duration; elapsed += engine::World::current().time.frame) {
      // Eases in and out: a quarter of the way through, t = 0.25 gives 0.0625 * 2.5, about 0.16 of
      // the change.
      const float t = elapsed / duration, eased = t * t * (3 - 2 * t);
      showBars({std::lerp(from[0], to[0], eased), std::lerp(from[1], to[1], eased)}, true);
      co_await engine::nextFrame();
    }
    // The loop ends before it draws t = 1, so the exact target is drawn here; isFull below depends
    // on it.
    showBars(to, true);
    co_await engine::seconds(0.1);
  }
  showOutcome(curApplyTeam);
  if (isFull()) co_await engine::seconds(1.5);
}

void IngameGaugeDrX::showBars(Shares shares, bool isAnimated) {
  rageGaugeValue_ = shares;
  float total = 0;
  // Red must come first, as the sum grows along the way. With red 30 and blue 20 the bars are set
  // to 0.3 and 0.5, while the labels keep each team's own 30% and 20%.
  for (const size_t side : {DrX::red, DrX::blue}) {
    total += shares[side];
    const Place own = part(sides[side]);
    own->find("bar")->get<widget::ProgressBar>()->setValue(std::clamp(total / full, 0.0f, 1.0f));
    writePart(own, "value", text::format("{0}%", int64_t{std::lround(std::max(0.0f, shares[side]))}));
  }
  for (size_t step = 0; step < isReached_.size(); ++step) {
    const bool isReached = total >= static_cast<float>(rageGaugeStepValues_[step]);
    // Only a mark that changes goes on from here; otherwise its clip would start again on each
    // frame of the slide.
    if (std::exchange(isReached_[step], isReached) == isReached) continue;
    showPart(mark(step), "on", isReached);
    showPart(mark(step), "off", !isReached);
    if (isAnimated) playClips(mark(step), isReached ? "Gauge_arrow_ani_in" : "Gauge_arrow_ani_out");
  }
}

bool IngameGaugeDrX::isFull() const { return wholeRage() >= full; }

void IngameGaugeDrX::showOutcome(int32_t curApplyTeam) const {
  const bool isRed = curApplyTeam == Define::TEAM_TYPE::TEAM_RED,
             isBlue = curApplyTeam == Define::TEAM_TYPE::TEAM_BLUE;
  showPart(part("red"), "active", isRed);
  showPart(part("blue"), "active", isBlue);
  std::string team = "-";
  // An empty gauge keeps the dash, even when a team is set.
  if (wholeRage() != 0 && isRed) team = "[C40556]RED TEAM[-]";
  if (wholeRage() != 0 && isBlue) team = "[3D68FF]BLUE TEAM[-]";
  writePart(object(), "active_team", team);
  showPart(object(), "full", isFull());
  if (isFull()) playClips(mark(isReached_.size() - 1), "Gauge_arrow_ani_idle");
}

void IngameGaugeDrX::showItems(const DrXModel& model) const {
  for (const size_t side : {DrX::red, DrX::blue}) {
    const Place own = part(sides[side]);
    const float light = model.isFrozen[side] ? 0.63f : 1;
    own->find("bar")->get<widget::ProgressBar>()->foreground->setColor({light, light, light, 1});
    showPart(own, "frozen", model.isFrozen[side]);
    showPart(own, "doubled", model.isDoubled[side]);
  }
}
