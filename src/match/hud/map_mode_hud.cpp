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

engine::Vec3 bossScale(int32_t level) {
  const float scale = level >= 1 && level <= 3 ? 1 + 0.1f * static_cast<float>(level) : 1;
  return {scale, scale, scale};
}

}  // namespace

MapModeHud& MapModeHud::of(MatchStage& stage) { return stage.object().getOrAdd<MapModeHud>(); }

void MapModeHud::created() {
  _stage = object().get<MatchStage>();
  _stage->OnPassRegion.listen(*this, &MapModeHud::OnPassRegion);
  _stage->main().showState.listen(*this, &MapModeHud::showState);
}

void MapModeHud::showState() const {
  const RaidBoss& boss = _stage->main().state<RaidBoss>();
  const auto piece = _stage->GetIngameCharacter(boss.playerID);
  if (!piece) return;
  showBossLevel(boss.playerID, boss._raidBossLevel);
  piece->object().setScale(bossScale(boss._raidBossLevel));
}

void MapModeHud::showBossLevel(int64_t bossPlayerId, int32_t level) const {
  if (const auto place = _stage->GetHUD(bossPlayerId))
    place->get<UIIngameHud>()->ShowGuildRaidBossLevel(level);
}

void MapModeHud::OnPassRegion(int32_t blockId, int64_t id) const {
  if (blockId != _stage->main().ExpectPlayer(id).CurrentBlockId()) PlayBlackCardFx(*_stage, id, blockId);
}

void MapModeHud::ShowItemAlertByBlockBuff(int64_t playerId, std::string_view alertName) const {
  const auto alerts = _stage->GetCharAlert(playerId);
  if (!alerts) return;
  const auto& shown = alerts->CurAlert();
  if (!shown || shown->name() != alertName || !shown->activeInHierarchy()) alerts->OnShowItemAlert(alertName);
}

engine::Routine MapModeHud::UpdateGuildRaidBossLevelUp(int64_t bossPlayerId, int32_t bossId, int32_t level) {
  showBossLevel(bossPlayerId, level);
  const auto piece = _stage->GetIngameCharacter(bossPlayerId);
  if (const auto glow = piece ? piece->object().find("main_3d/eff_level_up") : nullptr)
    util::DelayDeactiveByEffectAlive(glow);
  if (DataManager::get().GetGuildRaidBossInfo(bossId)) {
    engine::notBuilt("POPUP_ingame_popup_boss_level_up.CoShow");
    co_await _stage->PlayCharAnimation(bossPlayerId, "level_up", true);
  }
  _stage->main().state<RaidBoss>() = {bossPlayerId, level};
  if (piece) co_await engine::Tween::scale(piece->object(), bossScale(level), 1);
}

void MapModeHud::UpdateGuardianPointLevel(Object& goRoot, int32_t level) const {
  goRoot.setActive(level != 0);
  for (int32_t step = 1; level != 0 && step <= _stage->main().maxStep; ++step)
    if (const auto fire = goRoot.findDeep("Fire_00" + std::to_string(step))) fire->setActive(step == level);
}
