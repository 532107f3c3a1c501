// The sky temple: two stones of the cow king belong to whoever came last, grow, and feed their side's blocks.
#include "core/mlog.h"
#include "data/records/define.h"
#include "data/records/effect_types.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/told.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/board/toll_markers.h"
#include "match/buffs/trails.h"
#include "match/camera_control.h"
#include "match/core/theme.h"
#include "match/popups/block_card_facts.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/rejoin/snapshot.h"
#include "match/team_colors.h"
#include "net/messages/map_items.h"
#include "net/messages/match_snapshot.h"
#include "ui/awaited_motions.h"

using engine::Routine;
using Place = MatchStage::Place;

namespace {

struct COWKING_OWNER_DATA {
  int64_t owner = -1;
  int32_t cowkingStep = 0;  // below 1: no stone yet
};
struct CowKings {
  std::map<int32_t, COWKING_OWNER_DATA> cowkingDataMap;  // by block
};

struct CowKingChanges {  // a moment
  int32_t blockId;
  std::optional<int64_t> previousOwner;  // none: the stone is new
};

Routine Deferred_GC_CHANGE_OWNER_COW_KING(ingame_main& main, P_GC_CHANGE_OWNER_COW_KING p) {
  main.ExpectBlock(p._blockID);
  if (p.playerID != -1) main.ExpectPlayer(p.playerID);
  auto& stones = main.state<CowKings>().cowkingDataMap;
  CowKingChanges changes{p._blockID, {}};
  if (const auto known = stones.find(p._blockID); known != stones.end())
    changes.previousOwner = known->second.owner;
  stones[p._blockID] = {p.playerID, p._stepCount};
  co_await main.moment(changes);
}
const MatchHandler changeOwner{Deferred_GC_CHANGE_OWNER_COW_KING};

class RuvOfWar : public MatchTheme {
 public:
  void created() override;
  void fillBlockInfo(const BlockCardOpens& opens) override;
  void reset(ingame_main& main) override { main.state<CowKings>() = {}; }
  void restore(ingame_main& main, const MatchRestored& restored) override;

 private:
  const std::map<int32_t, COWKING_OWNER_DATA>& stones() const {
    return main().state<CowKings>().cowkingDataMap;
  }
  Place stoneAt(int32_t blockId) const;
  void dress(int32_t blockId) const;
  void showAsItIs() const;
  Routine showChange(CowKingChanges changes);
  Routine ShowCowKingEffect(int32_t blockId, int64_t owner);
  Routine activate(P_GC_ACTIVE_COW_KING p);

  Place goCowkingLoseAlert_;
};
const Theme<RuvOfWar> registered{MAP_ABILITY_TYPE::MAT_RUV_OF_WAR};

void RuvOfWar::created() {
  goCowkingLoseAlert_ = ingame_popup_manager::of(main()).AddToPanel("Prefab/cowking_lose_alert");
  camera_control& camera = *stage()._cameraControl;
  camera.AddAnim("Effect/anim/anim_camera_BG_skytemple", "anim_camera_BG_skytemple");
  camera.AddAnim("Animation/camera_stone_activation_ani", "camera_stone_activation_ani");
  camera.PlayAnim("anim_camera_BG_skytemple");
  main().showState.listen(*this, &RuvOfWar::showAsItIs);
  main().at<CowKingChanges>(*this, &RuvOfWar::showChange);
  main().after<P_GC_ACTIVE_COW_KING>(*this, &RuvOfWar::activate);
}

Place RuvOfWar::stoneAt(int32_t blockId) const {
  return keptOnBlock(stage(), blockId, "INGAME_OBJECT_STONE", "Prefab/");
}

void RuvOfWar::dress(int32_t blockId) const {
  const auto [owner, step] = stones().at(blockId);
  const Place stone = stoneAt(blockId), number = BlockNumber::placeOn(stage(), blockId);
  if (!stone || !number) return;
  if (owner == -1) {
    ClearTeamColor(*stone);
  } else {
    ApplyTeamColor(*stone, stage().GetColorIndex(owner));
    ApplyTeamColorParticleStartColor(*stone, stage().GetColorIndex(owner));
  }
  stone->setActive(step > 0);
  number->setActive(step > 0);
  const bool isOnTheRight = stage().GetRegion(blockId)->worldPosition().x > 0;
  number->setPosition({isOnTheRight ? -0.55f : 0.42f, 0.75f, number->position().z});  // clear of the panels
  if (step < 1) return;
  number->getOrAdd<StepNumber>().Show(step);
}

// From this step on the stone calls the pieces.
bool isAwake(int32_t step) {
  const RUVS_DATA* row = tables()._mapRuvsData.find(Define::RUVS_DATA_TYPE::GDT_SUMMON_COW_KING_STEP);
  return row && step >= row->value;
}

void RuvOfWar::showAsItIs() const {
  for (const auto& [blockId, stone] : stones()) {
    dress(blockId);
    if (stone.cowkingStep == 1)
      playClips(stoneAt(blockId), "ingame_stone_input");
    else if (isAwake(stone.cowkingStep))
      playClips(stoneAt(blockId), "ingame_stone_second_idle");
  }
}

Routine RuvOfWar::showChange(CowKingChanges changes) {
  const auto [owner, step] = stones().at(changes.blockId);
  dress(changes.blockId);
  const Place stone = stoneAt(changes.blockId);
  if (stone && owner == -1 && changes.previousOwner.value_or(-1) != -1) stone->setActive(false);
  if (!stone || owner == -1 || step < 1) co_return;
  if (changes.previousOwner && step >= 2) {
    const bool isTaken = *changes.previousOwner != owner;
    if (isTaken && !main().IsWatcher() && !main().IsOnMySide(owner))
      start(util::DelayDeactiveByAnimation(goCowkingLoseAlert_, "ingame_alert_cowking_lose"));
    co_await util::WaitAnimation(stone->find("Ancientslabs"),
                                 isTaken ? "ingame_stone_switch" : "ingame_stone_upgrade");
  }
  start(ShowCowKingEffect(changes.blockId, owner));
  if (isAwake(step)) playClips(stone, "ingame_stone_second_idle");
  if (step == 1) co_await util::WaitAnimation(stone, "ingame_stone_input");
}

Routine RuvOfWar::ShowCowKingEffect(int32_t blockId, int64_t owner) {
  for (const auto& block : main()._blocks) {
    if (block->IsEmpty() || !main().IsSameTeam(block->Owner(), owner)) continue;
    co_await engine::seconds(betweenTrails);
    Trails::of(stage()).StartCowkingTrailEffect(stage().GetRegion(blockId)->worldPosition(),
                                                stage().GetRegion(block->Id())->worldPosition(), owner);
  }
}

Routine RuvOfWar::activate(P_GC_ACTIVE_COW_KING p) {
  main().ExpectBlock(p._blockID);
  stage()._cameraControl->PlayAnim("camera_stone_activation_ani");
  const Place stone = partOfBlock(stage(), p._blockID, "block_ani/INGAME_OBJECT_STONE");
  if (!stone || !stone->active()) co_return;
  co_await util::WaitAnimation(stone, "ingame_stone_activation");
  if (isAwake(toldOf(stones(), p._blockID).cowkingStep)) playClips(stone, "ingame_stone_second_idle");
}

void RuvOfWar::fillBlockInfo(const BlockCardOpens& opens) {
  const auto found = stones().find(opens.block.Id());
  if (found == stones().end()) return;
  const auto [owner, step] = found->second;
  const auto count = std::ranges::count_if(stones(), [&](const auto& other) {
    return main().IsSameTeam(other.second.owner, found->second.owner);
  });
  opens.facts.cowKing = {owner, step, static_cast<int32_t>(count)};
}

void RuvOfWar::restore(ingame_main& main, const MatchRestored& restored) {
  const P_GC_CONTINUE_DATA_INFO& p = restored.snapshot;
  for (size_t i = 0; i < p.cowkingBlockId.size(); ++i) {
    MLog::Log("p.cowkingBlockId[i] : " + std::to_string(p.cowkingBlockId[i]));
    if (main.GetBlock(p.cowkingBlockId[i]) && main.GetPlayer(p.cowkingBlockOwner[i]))
      main.state<CowKings>().cowkingDataMap[p.cowkingBlockId[i]] = {p.cowkingBlockOwner[i], p.cowkingStep[i]};
  }
  showAsItIs();
  playClips(stage()._goMapBG, "ingame_skytemple_A_idle2");
}

}  // namespace
