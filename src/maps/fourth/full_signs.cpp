// Cities collect signs. Late in the match, one that has enough of them for a tarot shines.
#include "data/records/effect_types.h"
#include "maps/shared/ability_rows.h"
#include "maps/shared/map_phase.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/sign_counters.h"
#include "match/core/theme.h"

namespace {

// Reads the sign buff of a city and sets its counter and its shine from that. A new count touches
// one block, while a new phase, a told map ability or a fresh view goes over them all, since each
// can change the answer for every city.
class FullSigns : public MatchTheme {
  void created() override;
  void RefreshSignBuffAlert() const;
  void ShowMaxSignBuffAlert(int32_t blockId) const;
};
const Theme<FullSigns> registered{[](const ingame_main& main) { return Mat4th_Ability(main).isSet(); }};

void FullSigns::created() {
  main().at<SignsCounted>(*this, [this](SignsCounted signs) { ShowMaxSignBuffAlert(signs.blockId); });
  main().at<PhaseChanged>(*this, [this](const PhaseChanged&) { RefreshSignBuffAlert(); });
  main().at<MapAbilityTold>(*this, [this](const MapAbilityTold&) { RefreshSignBuffAlert(); });
  main().showState.listen(*this, &FullSigns::RefreshSignBuffAlert);
}

void FullSigns::RefreshSignBuffAlert() const {
  for (const auto& block : main()._blocks) ShowMaxSignBuffAlert(block->Id());
}

void FullSigns::ShowMaxSignBuffAlert(int32_t blockId) const {
  using Counter = IngameAlertSignBuffCountSpriteCtrl;
  const Mat4th_Ability rule(main());
  const MapPhase& phase = main().notes<MapPhase>();
  const BUFF_INFO* signs = main().ExpectBlock(blockId).GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_SIGN);
  // A city without the sign buff is never full, so its shine is turned off below.
  const bool isFull = signs && rule.isFull(signs->value);
  const auto region = stage().GetRegion(blockId);
  if (!region) return;
  // Only a counter that is already on show is refreshed; none is made here.
  if (const auto counter = region->findDeep(Counter::PREFAB_NAME); counter && counter->active() && signs)
    counter->getOrAdd<Counter>().show(signs->value, isFull && phase.IsNextMapPhase());

  const std::string shine = "eff_4th_block_max_sign";
  // Being full is not enough: with tarotExecuteMapPhase at 3, a full city stays dark in phase 2
  // and shines from phase 3 on.
  const bool shines = isFull && phase.currentMapPhase >= rule.tarotExecuteMapPhase;
  // The effect is fetched just for cities that shine, and before showPart needs it. showPart runs
  // either way, so a city that has lost its signs goes dark again.
  if (shines) keptOnBlock(stage(), blockId, shine, "Effect/Prefab/map/");
  showPart(region, shine, shines);
}

}  // namespace
