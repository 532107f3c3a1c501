#include "match/hud/map_mode_hud.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/board/block_buff_alert.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/hud/ingame_hud.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/ingame_character.h"
#include "match/popups/ingame_popup_manager.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"

using engine::Object;

namespace {

const engine::ComponentClass<MapModeHud> registered{"MapModeHud"};

}  // namespace

MapModeHud& MapModeHud::of(MatchStage& stage) { return stage.object().getOrAdd<MapModeHud>(); }

void MapModeHud::created() {
  stage_ = object().get<MatchStage>();
  stage_->OnPassRegion.listen(*this, &MapModeHud::OnPassRegion);
}

void MapModeHud::OnPassRegion(int32_t blockId, int64_t id) const {
  const Player* player = stage_->main().GetPlayer(id);  // none: a creature of the map
  if (player && blockId != player->CurrentBlockId()) PlayBlackCardFx(*stage_, id, blockId);
}

void MapModeHud::ShowItemAlertByBlockBuff(int64_t playerId, std::string_view alertName) const {
  const auto alerts = stage_->GetCharAlert(playerId);
  if (!alerts) return;
  const auto& shown = alerts->CurAlert();
  if (!shown || shown->name() != alertName || !shown->activeInHierarchy()) alerts->OnShowItemAlert(alertName);
}
