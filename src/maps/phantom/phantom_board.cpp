#include "maps/phantom/phantom_board.h"

#include "core/sound_manager.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"
#include "maps/shared/map_digits.h"
#include "maps/shared/told.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/theme_trait.h"
#include "text/format.h"
#include "ui/awaited_motions.h"
#include "widgets/make.h"

using text::format;

void SpriteCountSystem::setValue(int32_t value) {
  constexpr float step = 0.26f;
  currentValue_ = value;
  const std::string digits = value < 0 ? "" : std::to_string(value);
  while (sprites_.size() < digits.size())
    sprites_.emplace_back(widget::addCopy(object(), *object().find("NumberPrefab")));
  for (size_t i = 0; i < sprites_.size(); ++i) {
    sprites_[i]->setActive(i < digits.size());
    if (i >= digits.size()) continue;
    showDigit(*sprites_[i], digits[i] - '0');
    sprites_[i]->setPosition(
        {(static_cast<float>(i) - static_cast<float>(digits.size() - 1) / 2) * step, 0, 0});
  }
}

// --- a tombstone

void PhantomTombstone::Initialize(const ingame_main& main, int32_t side) {
  constexpr int32_t MACT_PHANTOM_ANGRY = 144;
  const auto* row = tables().GetMapAbilityInfo(mapAbilityOf(main), MACT_PHANTOM_ANGRY);
  transitionValue_ = row ? row->conditionValue1 : 0;
  abilities_ = PhantomModel::Abilities(main);
  showPart(object(), "red_team", side == Define::PHANTOM_TEAM_TYPE::RED);
  showPart(object(), "blue_team", side != Define::PHANTOM_TEAM_TYPE::RED);
}

// Anger that keeps coming for one reason flashes only once.
void PhantomTombstone::show(const PhantomModel::Side& side, bool mayFlash) {
  constexpr int32_t always = -1;
  if (std::exchange(lastCauseType_, side.causeType) != side.causeType || side.causeType == always) {
    stop("PlayCountFx");
    if (mayFlash) start(util::DelayDeactive(object().findDeep("eff_ghost"), 1), "PlayCountFx");
  }
  number_->getOrAdd<SpriteCountSystem>().setValue(side.anger);
  const bool isAngry = transitionValue_ > 0 && side.anger >= transitionValue_;
  showPart(object(), "angry", isAngry);
  showPart(object(), "Stone_icon_normal", !isAngry);
  for (size_t i = 0; i < gauge_->childCount(); ++i)
    gauge_->child(i).setActive(i < abilities_.size() && side.anger >= abilities_[i]->cost);
}

void PhantomTombstone::PlayFx() {
  SoundManager::PlayEffect("FX_Ingame_Warp");
  restart(util::DelayDeactiveByAnimation(object().findDeep("eff_ghost_skill"), "rise"), "PlayFx");
}

// --- the board

// All who are not on the viewer's side share the second stone. To a spectator the first one is that of the
// first and the third in the order of turns.
void PhantomMapView::Initialize(MatchStage& stage) {
  stage_ = stage;
  const ingame_main& main = stage.main();
  levels_.resize(main._blocks.size());
  for (const auto& player : main._players) {
    const int32_t side = PhantomModel::sideOf(main, player->PlayerID());
    if (side == 0 || tombstones_.contains(side)) continue;
    const bool isMine =
        main.IsWatcher() ? player->OrderNum % 2 != 0 : side == PhantomModel::sideOf(main, main.ViewerID());
    const auto stone =
        stage._goMapBG->find(format("TombstonePivot/{0}/INGAME_PHANTOM_TOMBSTONE", isMine ? "My" : "Enemy"));
    if (!stone) continue;
    tombstones_[side] = stone->getOrAdd<PhantomTombstone>();
    tombstones_[side]->Initialize(main, side);
  }
  showAnger(false);
}

void PhantomMapView::showAnger(bool mayFlash) {
  const auto& sides = stage_->main().state<PhantomModel>().sides;
  for (const auto& [id, stone] : tombstones_) {
    const PhantomModel::Side side = toldOf(sides, id);
    if (std::exchange(shownAnger_[id], side.anger) != side.anger || !mayFlash) stone->show(side, mayFlash);
  }
}

engine::Routine PhantomMapView::PlayFxAsync(int32_t side) {
  const auto stone = tombstones_.find(side);
  if (stone == tombstones_.end()) co_return;
  stone->second->PlayFx();
  co_await engine::seconds(2.5);
}

// Purchases, cards, bankruptcies and snapshots all change who holds a block, so the blocks are asked.
void PhantomMapView::update() {
  for (int32_t id = 0; id < std::ssize(levels_); ++id) {
    const int32_t level = PhantomModel::levelOn(stage_->main().ExpectBlock(id));
    if (std::exchange(levels_[id], level) != level) showPhantom(id, level);
  }
}

void PhantomMapView::showPhantom(int32_t blockId, int32_t level) const {
  constexpr int32_t figures = 4;
  const auto ghost =
      keptOnBlock(*stage_, blockId, "INGAME_PHANTOM_GHOST", "Prefab/Map_Block/map_instance/phantom/");
  if (!ghost) return;
  ghost->setActive(level > 0);
  if (level < 1) return;
  for (int32_t i = 1; i <= figures; ++i) showPart(ghost, format("ghost_lv{0}", i), i == level);
  playClips(ghost, "ghost_in", {"ghost_idle"});
}
