// Somebody has woken the pharaoh, and everybody reads what his curse is.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/map_phase.h"
#include "maps/shared/over_board.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/theme.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

namespace {

class PharaohCurse : public MatchTheme {
  void created() override {
    onServerPopup(main(), P_GC_SHOW_POPUP::EPopup::PharaohCurse, *this, &PharaohCurse::Co_Show);
  }
  engine::Routine Co_Show(P_GC_SHOW_POPUP p);
};
const Theme<PharaohCurse> registered{MAP_ABILITY_TYPE::MAT_DESERT};

engine::Routine PharaohCurse::Co_Show(P_GC_SHOW_POPUP p) {
  const auto* curse = data::firstWhere(
      tables().BtPharaohCurseUIInfos, [&p](const BT_PHARAOH_CURSE_UI_INFO& row) { return row.id == p.arg1; });
  if (!curse) co_return engine::logError("the pharaoh has no curse " + std::to_string(p.arg1));
  const auto popup = overBoard(stage(), "INGAME_POPUP_BLOCK_DESERT");
  popup->setActive(true);
  writePart(popup, "text_title", text::of(curse->titleStringKey.str()));
  writePart(popup, "text_sub", text::of(curse->descStringKey.str()));
  SoundManager::PlayEffect("FX_Desert_Curse");
  co_await util::WaitAnimation(popup, "ani_desert_block_popup");
  popup->setActive(false);
}

}  // namespace
