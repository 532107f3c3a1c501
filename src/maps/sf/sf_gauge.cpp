// The city of the future: every card tips the balance between the tycoon and the rebels, until one side
// rules.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "maps/shared/card_offers.h"
#include "maps/shared/map_phase.h"
#include "maps/shared/over_board.h"
#include "match/board/match_stage.h"
#include "match/core/theme.h"
#include "net/messages/map_tarot.h"
#include "ui/awaited_motions.h"
#include "widgets/progress_bar.h"

using engine::Routine;

namespace {

// Kept in the notes of the match and not in the gauge, so `showState` can set the bar from it at
// any time. A match starts even.
struct Balance {
  float rebelShare = 0.5f;  // 0: the tycoon's side is full, 1: that of the rebels
};

class IngameGaugeSF : public MatchTheme {
 public:
  void created() override;

 private:
  bool isRuled() const { return main().notes<MapPhase>().IsNextMapPhase(); }
  widget::ProgressBar& bar() const { return *gauge_->find("bar")->get<widget::ProgressBar>(); }
  void Hide();
  Routine PlayCo(P_GC_ACTIVE_TAROT p);
  Routine scale(float from, float to, float seconds) const;

  engine::Ref<engine::Object> gauge_;
  engine::RoutineHandle hiding_;
};
const Theme<IngameGaugeSF> registered{MAP_ABILITY_TYPE::MAT_SF};

// Takes a tenth of a second longer than `seconds`: the short rest separates the steps that
// `PlayCo` strings together.
Routine ease(float from, float to, float seconds, std::function<void(float)> apply) {
  co_await engine::Tween::value(from, to, seconds, std::move(apply)).ease(engine::Ease::inOutSine);
  co_await engine::seconds(0.1f);
}

void IngameGaugeSF::created() {
  gauge_ = addOverBoardCentre(stage(), "INGAME_GAUGE_SF")->find("gauge");
  // Sets the bar at once, without the animation. A gauge whose match is already ruled is shrunk to
  // nothing.
  main().showState.listen(*this, [this] {
    bar().setValue(main().notes<Balance>().rebelShare);
    if (isRuled()) gauge_->setScale({0, 0, 0});
  });
  main().at<TarotOffered>(*this, [this](TarotOffered) { Hide(); });
  main().before<P_GC_ACTIVE_TAROT>(*this, [this](const P_GC_ACTIVE_TAROT&) { Hide(); });
  main().at<PhaseChanges>(*this, [this](const PhaseChanges&) { Hide(); });
  // Returning the routine lets whoever raised the moment wait for the gauge. `PlayCo` copies the
  // message, as `revealed` only refers to it.
  main().at<TarotRevealed>(*this, [this](const TarotRevealed& revealed) { return PlayCo(revealed.p); });
}

// Several events may call this in a row. The running shrink is ended first, so that two don't set
// the scale at once, and the new one starts from the present size; a hidden gauge just goes from 0
// to 0.
void IngameGaugeSF::Hide() {
  hiding_.end();
  hiding_ = start(scale(gauge_->scale().x, 0, 0.5f));
}

Routine IngameGaugeSF::scale(float from, float to, float seconds) const {
  return ease(from, to, seconds, [this](float size) { gauge_->setScale({size, size, size}); });
}

Routine IngameGaugeSF::PlayCo(P_GC_ACTIVE_TAROT p) {
  constexpr float enlarged = 1.5f;
  if (isRuled()) co_return;
  float& share = main().notes<Balance>().rebelShare;
  // Widened before the subtraction, so that the difference of two large scores can't overflow.
  const int64_t lead = int64_t{p.rebelPoint} - p.midasPoint;
  // Half the share is an even match, and a lead of `maxPoint` fills a side. With 3 to 1 for the
  // rebels and a maximum of 4, it is 0.5 + 2 / 4 / 2 = 0.75. The check keeps a maximum of 0 from
  // being a divisor.
  if (p.maxPoint > 0)
    share = std::clamp(0.5f + static_cast<float>(lead) / static_cast<float>(p.maxPoint) / 2, 0.0f, 1.0f);
  else
    engine::logError("the balance has no end: " + std::to_string(p.maxPoint));
  // A shrink begun for this same card may still run and would fight with the growth.
  hiding_.end();
  co_await scale(0, enlarged, 0.75f);
  SoundManager::PlayEffect("FX_sf_map_gauge_up");
  co_await ease(bar().value(), share, 1, [this](float value) { bar().setValue(value); });
  co_await scale(enlarged, 1, 0.5f);
  // The effect belongs to a full side only, so a lead that just equals the maximum counts.
  if (p.maxPoint > 0 && std::abs(lead) >= p.maxPoint)
    co_await util::DelayDeactiveByEffectAlive(gauge_->find(lead > 0 ? "eff_right" : "eff_left"));
}

}  // namespace
