// The ice city: a crystal in the middle of the board grows whenever somebody passes their start, and bursts
// into a bonus. Offers, buffs and the blizzard wait until it has.
#include "core/saved.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/ability_rows.h"
#include "maps/shared/map_phase.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_holds.h"
#include "match/core/match_rules.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "match/rejoin/snapshot.h"
#include "net/messages/match_snapshot.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;
using Place = MatchStage::Place;

namespace {

const Saved<int> timesExplained{"SHOW_CRYSTAL_DESC_COUNT"};
constexpr int mostExplanations = 2;
constexpr int32_t highestTier = 5;  // the highest one for which the crystal has a look

struct Crystal {
  int32_t tier = 0;
  bool _isShowCrystalBuffDesc = timesExplained < mostExplanations;
};

class IceCity : public MatchTheme {
 public:
  void created() override;
  Routine open(bool isRestored) override;
  void restore(ingame_main&, const MatchRestored& restored) override {
    main().notes<Crystal>().tier = restored.snapshot.currentStackBuffCount;
    for (const auto& player : main()._players) glowIfFull(player->PlayerID());
  }

 private:
  bool& finished() const { return main().notes<MatchHolds>()._isFinishCrystalAnimation; }
  std::string clipOf(const char* pattern) const;
  void showTier() const;
  void glowIfFull(int64_t playerID) const;
  void awaitPiece(const MapAbilityTold& told);
  Routine grow(P_GC_SHOW_POPUP p);
  Routine ResetCrystal();
  static Routine unlessPassed(std::function<void()> growOnce);
  Routine ProcessBlizzardEffect(BlizzardNears);

  Place goBuffCrystal_, ani_;
};
const Theme<IceCity> registered{MAP_ABILITY_TYPE::MAT_ICE_CITY};

void IceCity::created() {
  goBuffCrystal_ = childFrom(*stage()._particleEffectRoot, "eff_icecity_crystal",
                             "Effect/Prefab/ingame/eff_icecity_crystal");
  ani_ = goBuffCrystal_->find("ani");
  goBuffCrystal_->setActive(main()._isGameStart);
  if (main()._isGameStart) showTier();
  finished() = true;
  main().at<MapAbilityTold>(*this, &IceCity::awaitPiece);
  main().at<BlizzardNears>(*this, &IceCity::ProcessBlizzardEffect);
}

Routine IceCity::open(bool) {
  goBuffCrystal_->setActive(true);
  start(ResetCrystal());
  co_return;
}

std::string IceCity::clipOf(const char* pattern) const {
  return text::format(pattern, std::clamp(main().notes<Crystal>().tier, 1, highestTier));
}

void IceCity::showTier() const {
  if (main().notes<Crystal>().tier < 1) return playClips(ani_, "anim_icecity_crystal_idle");
  playClips(ani_, clipOf("anim_icecity_crystal_tier{0}"), {clipOf("anim_icecity_crystal_idle_tier{0}")});
}

Routine IceCity::ResetCrystal() {
  co_await util::WaitAnimation(ani_, "anim_icecity_crystal_opening");
  showTier();
  if (!std::exchange(main().notes<Crystal>()._isShowCrystalBuffDesc, false)) co_return;
  timesExplained.set(timesExplained + 1);
  co_await util::DelayDeactive(
      ingame_popup_manager::of(main()).AddToPanel("Prefab/INGAME_ALERT_CRYSTAL_GAUGE"), 2);
}

// The crystal grows when the piece comes over its start. That move is a later message.
void IceCity::awaitPiece(const MapAbilityTold& told) {
  const BoardBlock* home = startBlockOf(main(), told.p.playerID);
  if (told.buffType != MAP_ABILITY_BUFF::MABT_STACK_BUFF || !home) return;
  finished() = told.p.arg3 < 1;
  const auto grown = std::make_shared<bool>(false);
  const auto growOnce = [self = engine::Ref<IceCity>(this), grown, p = told.p] {
    if (self && !std::exchange(*grown, true)) self->start(self->grow(p));
  };
  home->AddBlockAction(told.p.playerID, growOnce);
  if (!finished()) start(unlessPassed(growOnce));
}

// A piece that never comes must not keep all others waiting.
Routine IceCity::unlessPassed(std::function<void()> growOnce) {
  co_await engine::seconds(10);
  growOnce();
}

// Whoever passes the start next bursts the crystal.
void IceCity::glowIfFull(int64_t playerID) const {
  const BoardBlock* home = startBlockOf(main(), playerID);
  const auto rows = tables().GetMapAbilityInfoList(mapAbilityOf(main()));
  const auto crystal = std::ranges::find_if(
      rows, [](const auto& row) { return wholeArgument(row, 0) == MAP_ABILITY_BUFF::MABT_STACK_BUFF; });
  const Place glow =
      home ? keptOnBlock(stage(), home->Id(), "eff_icecrystal_climax", "Effect/Prefab/ingame/") : nullptr;
  if (glow && crystal != rows.end())
    glow->setActive(limitOf(*crystal) == int64_t{main().notes<Crystal>().tier} + 1);
}

Routine IceCity::grow(P_GC_SHOW_POPUP p) {
  Crystal& crystal = main().notes<Crystal>();
  crystal.tier = p.arg2;
  if (const BoardBlock* home = startBlockOf(main(), p.playerID))
    playOnBlock(stage(), home->Id(), "eff_icecity_start");
  glowIfFull(p.playerID);
  if (p.arg3 < 1) co_return showTier();

  MatchToasts& toasts = MatchToasts::of(main());
  toasts.start(toasts.ShowCommonToastString(text::of("icecity_map_name_1"),
                                            text::of("icecity_map_ability_1", p.arg3 / 1000.0), 2));
  co_await util::WaitAnimation(ani_, clipOf("anim_icecity_crystal_tier{0}"));
  co_await util::WaitAnimation(ani_, "anim_icecity_crystal_burst");
  crystal.tier = 0;
  finished() = true;
  co_await ResetCrystal();
}

Routine IceCity::ProcessBlizzardEffect(BlizzardNears) {
  co_await engine::until([this] { return finished(); });
  MatchToasts::of(main()).ShowCommonToastPopup("icecity_map_name_2", "icecity_map_ability_2", 2);
  co_await util::DelayDeactiveByEffectAlive(childFrom(*stage()._particleEffectRoot, "eff_icecity_blizzard",
                                                      "Effect/Prefab/ingame/eff_icecity_blizzard"));
}

}  // namespace
