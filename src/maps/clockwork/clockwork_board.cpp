#include "maps/clockwork/clockwork_board.h"

#include "maps/clockwork/clockwork_model.h"
#include "match/board/board_sides.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "net/messages/map_items.h"
#include "text/format.h"
#include "ui/awaited_motions.h"

using engine::Pending;
using engine::Routine;
using Ability = Define::CLOCKWORK_ABILITY_TYPE;

void ClockworkBoard::Init(MatchStage& stage) {
  stage_ = stage;
  for (const auto& [ability, blockId] : stage.main()._matTowerIds) {
    showPart(stage.GetRegion(blockId), "nutcracker", ability == Ability::DAGGER);
    showPart(stage.GetRegion(blockId), "mouseking", ability == Ability::WAND);
  }
  for (const auto& [matId, owner] : stage.main().state<ClockworkModel>()._ownMatBlocks) color(matId, owner);
}

int32_t ClockworkBoard::teamIndexOf(int64_t playerId) const {
  if (!stage_->GetIngameCharacter(playerId)) return -1;
  return wearsRed(*stage_, playerId) ? 0 : 1;
}

// --- mats

void ClockworkBoard::color(int32_t matId, int64_t owner) {
  const int32_t team = teamIndexOf(owner);
  const std::string now = team < 0 ? "blank" : team == 0 ? "red" : "blue";
  const std::string before = std::exchange(colors_.try_emplace(matId, "blank").first->second, now);
  if (before != now)
    playClips(partOfBlock(*stage_, matId, "block_ani/sprite"),
              text::format("ingame_8th_block_{0}_to_{1}", before, now));
}

Routine ClockworkBoard::CoChangeMatColor(P_GC_UPDATE_MAT_INFO p) {
  const auto ofDagger = GetMatTowerActiveMats(Ability::DAGGER), ofWand = GetMatTowerActiveMats(Ability::WAND);
  std::vector<Pending> soldiers;
  for (size_t i = 0; i < p.matId.size(); ++i) {
    const int32_t id = p.matId[i];
    if (!stage_->GetRegion(id)) continue;
    color(id, p.matOwnerId[i]);
    const bool dagger = std::ranges::count(ofDagger, id) != 0, wand = std::ranges::count(ofWand, id) != 0;
    if (p.matOwnerId[i] != -1 && dagger && wand)
      playSoldier(id, "eff_nutcracker_mouse");
    else if (p.matOwnerId[i] != -1 && (dagger || wand))
      soldiers.push_back(playSoldier(id, dagger ? "eff_nutcracker" : "eff_mouse"));
    if (p.isUpdate) co_await engine::nextFrame();
  }
  co_await engine::whenAll(std::move(soldiers));
}

// A soldier that still marches on the mat makes room.
Pending ClockworkBoard::playSoldier(int32_t matId, const std::string& name) {
  const auto soldiers = partOfBlock(*stage_, matId, "block_ani/eff_8th_soldier");
  if (!soldiers) return {};
  for (size_t i = 0; i < soldiers->childCount(); ++i) soldiers->child(i).setActive(false);
  return start(util::DelayDeactiveByAnimation(soldiers->find(name), "march"));
}

void ClockworkBoard::glowMatsOf(int64_t playerID) const {
  for (const auto& [blockId, owner] : stage_->main().state<ClockworkModel>()._ownMatBlocks)
    if (const auto mat =
            owner == playerID ? partOfBlock(*stage_, blockId, "block_ani/sprite/block_white") : nullptr)
      util::DelayDeactiveByEffectAlive(
          childFrom(*mat, "eff_8th_block_glow", "Effect/Prefab/map/eff_8th_block_glow"), {}, true);
}

// --- towers

std::vector<int32_t> ClockworkBoard::GetMatTowerActiveMats(int32_t towerType) const {
  const ingame_main& main = stage_->main();
  const auto tower = main._matTowerIds.find(towerType);
  return tower == main._matTowerIds.end() ? std::vector<int32_t>()
                                          : main.ExpectBlock(tower->second).ActiveMats();
}

void ClockworkBoard::ActiveMatTowerAbility(int32_t activeTowerAbility, std::string_view aniName) const {
  for (const auto& [ability, blockId] : stage_->main()._matTowerIds)
    if (activeTowerAbility == Ability::DAGGERWAND ||
        (ability == activeTowerAbility && ability != Ability::SHOE))
      playClips(partOfBlock(*stage_, blockId, "block_ani/sprite"), aniName);
}

Routine ClockworkBoard::coActiveMatTowerAbility(int32_t abilityId) {
  const int32_t kind = ClockworkModel::kindOf(abilityId);
  ActiveMatTowerAbility(kind, "ingame_8th_block_occupy");
  if (kind != Ability::DAGGER && kind != Ability::WAND) co_return;
  std::vector<Pending> soldiers;
  for (const int32_t matId : GetMatTowerActiveMats(kind))
    soldiers.push_back(playSoldier(matId, kind == Ability::DAGGER ? "eff_nutcracker" : "eff_mouse"));
  co_await engine::whenAll(std::move(soldiers));
}
