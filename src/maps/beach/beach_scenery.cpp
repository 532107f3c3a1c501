#include "maps/beach/beach_scenery.h"

#include "data/records/effect_types.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/cards/skill_card_hud.h"

namespace {
const Theme<BeachScenery> registered{MAP_ABILITY_TYPE::MAT_BEACH};
}

void BeachScenery::created() {
  if (const auto hand = SkillCardHud::of(main()))
    hand->cancelled.listen(*this, [this](bool) {
      if (state_ == picking) SetBeachIceState(picked);
    });
}

void BeachScenery::SetBeachIceState(State state) {
  const auto frost = stage()._goMapBG ? stage()._goMapBG->find("FX_Freezing") : nullptr;
  if (!frost) return;
  state_ = state;
  if (state == off) return frost->setActive(false);
  thawing_.end();
  if (state == picking) frost->setActive(true);
  playClips(frost, "freezing_" + std::to_string(state));
  if (state != picked) return;
  thawing_ = start(CancelBeachIceState());
  SendOnceInTurn_CG_SHARED_STATUS(stage(), "CANCEL_SELECT_ICE_TARGET_CITY");
}

engine::Routine BeachScenery::CancelBeachIceState() {
  co_await engine::seconds(3);
  SetBeachIceState(off);
}
