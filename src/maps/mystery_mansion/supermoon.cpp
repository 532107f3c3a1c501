// The great moon over the mansion: it rises, counts its rounds down and sets, and has its own music.
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "maps/shared/living_blocks.h"
#include "match/board/map_music.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/theme.h"
#include "net/messages/map_items.h"
#include "ui/awaited_motions.h"
#include "widgets/make.h"

using engine::Routine;

namespace {

// Kept in the match state, so the theme can draw the moon from it whenever the state is shown.
struct Moon {
  int32_t remainedCount = 0;  // below 1: it is down
};
struct MoonChanges {  // a moment
  // The new count is in Moon by then, so only what was before it has to be told.
  bool wasUp;
};

Routine Deferred_GC_MOON_INFO(ingame_main& main, P_GC_MOON_INFO p) {
  // One step stores the new count and keeps the old. Going from 0 to 3 tells wasUp false and lets
  // the moon rise; from 3 to 2 tells true.
  const int32_t before = std::exchange(main.state<Moon>().remainedCount, p.remainedCount);
  co_await main.moment(MoonChanges{before > 0});
}
const MatchHandler moonInfo{Deferred_GC_MOON_INFO};

class Supermoon : public MatchTheme {
 public:
  void created() override;

 private:
  int32_t count() const { return main().state<Moon>().remainedCount; }
  void showCount() const { writePart(moon_, "num", std::to_string(count())); }
  void playMusic(const char* suffix) const;
  Routine change(MoonChanges changes);
  Routine rise();
  void set();

  MatchStage::Place moon_;
};
// One map type only.
const Theme<Supermoon> registered{MAP_ABILITY_TYPE::MAT_MYSTERY_MANSION};

void Supermoon::created() {
  moon_ = widget::addTemplate(*stage()._uiRoot->find("AnchorTop"), "Prefab/mystery_moon");
  moon_->setActive(count() > 0);
  // Draws count and background without the rising clip, for a moon that is already up when the
  // state is shown.
  main().showState.listen(*this, [this] {
    showCount();
    if (count() > 0) playClips(stage()._goMapBG, "ingame_map_bg_mystery_supermoon_idle");
  });
  main().at<MoonChanges>(*this, &Supermoon::change);
}

void Supermoon::playMusic(const char* suffix) const { fadeToMapTrack(stage().MapSkin(), suffix); }

// The cases must be asked in this order: a count below 1 sets the moon, then a moon that was down
// rises, and only what is left is a change of number. From 3 to 2 the moon grows, the number
// changes at its largest, and it shrinks again. Back at 3 while up, only the track and the number
// are set anew.
Routine Supermoon::change(MoonChanges changes) {
  constexpr int32_t full = 3;
  if (count() < 1) co_return set();
  if (!changes.wasUp) co_return co_await rise();
  if (count() == full)
    playMusic("_3");
  else
    co_await util::WaitAnimation(moon_, "ingame_ui_mystery_moon_scale_up");
  showCount();
  if (count() != full) playClips(moon_, "ingame_ui_mystery_moon_scale_down");
}

Routine Supermoon::rise() {
  // A setting moon may still be on its way out, and that routine would hide the moon after it has
  // risen again.
  stop("set");
  playMusic("_3");
  moon_->setActive(true);
  showCount();
  playClips(moon_, "ingame_ui_mystery_moon_in");
  // The idle clip follows only when the opening one is through.
  co_await util::WaitAnimation(stage()._goMapBG, "ingame_map_bg_mystery_supermoon_open");
  playClips(stage()._goMapBG, "ingame_map_bg_mystery_supermoon_idle");
  util::DelayDeactiveByEffectAlive(
      partOfFirst(stage(), BoardBlock::BT_PRISON, "block_ani/eff_mystery_prison"));
}

void Supermoon::set() {
  // The track is changed even if the moon is already hidden; the clips are not played a second
  // time.
  playMusic("_2");
  if (!moon_->active()) return;
  playClips(stage()._goMapBG, "ingame_map_bg_mystery_supermoon_close", {"ingame_map_bg_mystery_idle"});
  // Started under a name and not awaited, so that rise() can stop it.
  start(util::DelayDeactiveByAnimation(moon_, "ingame_ui_mystery_moon_out"), "set");
}

}  // namespace
