// What is seen around a block's change of owner or grade and a player's bankruptcy, beside the buildings that
// rise and fall.
#include "data/records/rows_map.h"
#include "engine/assets.h"
#include "engine/sprite_renderer.h"
#include "match/board/block_buff_alert.h"
#include "match/board/board_habits.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/board/toll_markers.h"
#include "match/buffs/status_marks.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/causes.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/core/theme_trait.h"
#include "match/effects/block_highlight.h"
#include "match/effects/owner_causes.h"
#include "match/effects/toll_labels.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/popups/match_offers.h"
#include "match/team_colors.h"
#include "net/messages/match_board.h"
#include "net/messages/match_money.h"
#include "ui/awaited_motions.h"

using engine::Object;
using engine::Ref;
using engine::Routine;
using Block = BoardBlock;

namespace {

// Keeps no state of the match: what is seen follows from the data of each moment, the blocks and
// the table of causes. The routines take their moment by value, because they go on after the
// listener's call has returned.
class OwnerEffects : public engine::Component {
 public:
  void created() override;

 private:
  Routine announce(OwnerChanges change);
  Routine showGift(OwnerChange change);
  void stamp(const OwnerChange& change) const;
  void intercept(const OwnerChange& change) const;
  Routine handOver(TakenOver change);
  Routine finish(OwnerChanged change);
  void refreshTurnMarks(int32_t blockId) const;
  Routine showGrowth(GradeChanges change);
  void refreshTollMarkers() const;

  Ref<const ingame_main> main_;
  Ref<MatchStage> stage_;
  // Made at the first take-over that finds a UIEffectRoot, and used again for later ones.
  Ref<Object> changeOwnershipEffect_;
};
const MatchView<OwnerEffects> view{ViewOrder::ownerEffects};

// These two causes share the smoke, which intercept() starts and finish() clears.
bool isIntercepted(const OwnerChange& change) {
  return change.causeType == cause::intercept || change.causeType == cause::aimedIntercept;
}

bool isGiftOfMap(const OwnerChange& change) {
  return cause::isAnyOf(change.causeType,
                        {cause::givenByMap, cause::givenAtStartBlock, cause::givenBy4thMap});
}

void OwnerEffects::created() {
  main_ = ingame_main::of(*this);
  stage_ = object().get<MatchStage>();
  main_->after<P_GC_GET_BLOCK>(*this, [this](const P_GC_GET_BLOCK& p) { refreshTurnMarks(p.blockID); });
  main_->at<OwnerChanges>(*this, &OwnerEffects::announce);
  main_->at<OwnerStays>(*this, [this](const OwnerStays& change) {
    if (isIntercepted(change))
      stage_->GetBlockEffect(change.blockId)->StartBuffEffect("eff_skill_Intercept_2");
  });
  // The stamp comes first and has slot 3, the smoke has slot 0, so an interception shows both on
  // the same block.
  main_->at<TakeOverBegins>(*this, [this](const TakeOverBegins& change) {
    stamp(change);
    if (isIntercepted(change)) intercept(change);
  });
  main_->at<TakenOver>(*this, &OwnerEffects::handOver);
  main_->at<OwnerChanged>(*this, &OwnerEffects::finish);
  main_->at<GradeChanges>(*this, &OwnerEffects::showGrowth);
  main_->after<P_GC_REFRESH_MULTIPLE_VALUE>(*this, [this](const P_GC_REFRESH_MULTIPLE_VALUE& p) {
    if (const auto marker = stage_->GetBlockMultiplyTollAlert(p.blockID)) marker->UpdateBlockMultipleToll();
  });
  // A bankruptcy can touch blocks anywhere on the board, so the markers of the whole board are
  // refreshed, whoever it was.
  main_->joined.listen(*this, [this](const Player& player) {
    player.wentBankrupt.listen(*this, [this](const Player&) { refreshTollMarkers(); });
  });
}

// --- before the owner changes

Routine OwnerEffects::announce(OwnerChanges change) {
  const int32_t id = change.blockId;
  if (isDrawnSkill(*main_, change.causeType)) co_return co_await flyToBlock(*stage_, id, change.owner);
  if (isGiftOfMap(change)) co_return co_await showGift(change);
  const OwnerCause& row = ownerCause(change.causeType);
  if (row.first) co_await row.first(*stage_, change);
  if (!row.when || row.when(*main_, change))
    co_await showEffects(*stage_, row.effects, {.to = change.owner, .block = id});
}

Routine OwnerEffects::showGift(OwnerChange change) {
  const auto onBlock = stage_->GetBlockEffect(change.blockId);
  const BoardHabits& habits = themeTrait<BoardHabits>(*main_);
  // This cause has its own course: the mark is started, and 1.3 seconds later the flight. The
  // stage runs the flight, so the change of owner doesn't wait for the light to land.
  if (change.causeType == cause::givenBy4thMap) {
    if (!habits.givesByCoin) co_return;
    onBlock->StartBuffEffect("eff_skill_target_block");
    co_await engine::seconds(1.3);
    start(flyToBlock(*stage_, change.blockId, change.owner));
    co_return;
  }
  if (habits.marksGift) co_await onBlock->StartBuffEffect("eff_skill_target_block");
  if (!habits.fliesGift) co_return;
  // The note is held by reference across the flight. Where the gift is awaited it is false until
  // the light has landed; where it isn't, it is true from the start and whoever reads it need not
  // wait.
  bool& hasLanded = main_->notes<AutoGetBlock>()._isFinishAutoGetBlockByCharmBlock;
  hasLanded = !habits.isGiftAwaited;
  co_await flyToBlock(*stage_, change.blockId, change.owner);
  hasLanded = true;
}

// --- from one player to another

// The match goes on while the city is rebuilt, so its new owner is told first.
void OwnerEffects::stamp(const OwnerChange& change) const {
  // A slot of its own, so that the effects in slot 0, such as the smoke of an interception, don't
  // take the stamp's place.
  constexpr int slot = 3;
  const auto effects = stage_->GetBlockEffect(change.blockId);
  effects->StartBuffEffect("Effect/Prefab/ingame/eff_owner_stamp", slot,
                           {.useFullPath = true, .aniStr = "stamp"});
  // The effect may not have come up, or may have no part called mark; the stamp then keeps the
  // picture of its prefab.
  const auto mark = effects->CurBuffEffect(slot) ? effects->CurBuffEffect(slot)->find("mark") : nullptr;
  if (mark)
    mark->get<engine::SpriteRenderer>()->setPicture("ingame/owner_" + colorNameOf(*stage_, change.owner));
}

// Without bAutoClear the smoke lasts until finish() takes it away by the same name and slot.
// ModifyColor has to be on the smoke before it is given the colour of the new owner.
void OwnerEffects::intercept(const OwnerChange& change) const {
  const auto effects = stage_->GetBlockEffect(change.blockId);
  effects->StartBuffEffect(interceptSmoke, 0, {.bAutoClear = false});
  const auto smoke = effects->CurBuffEffect() ? effects->CurBuffEffect()->find("smoke") : nullptr;
  if (!smoke) return;
  smoke->getOrAdd<ModifyColor>();
  ApplyTeamColorParticleStartColor(*smoke, stage_->GetColorIndex(change.owner));
}

// The deed goes from one player's panel to the other's, and changes its colour on the way.
Routine OwnerEffects::handOver(TakenOver change) {
  if (!changeOwnershipEffect_ && stage_->UIEffectRoot)
    changeOwnershipEffect_ =
        engine::assets::instantiate("Prefab/INGAME_EFFECT_CHANGE_OWNERSHIP", stage_->UIEffectRoot.get());
  if (!changeOwnershipEffect_) co_return;
  // The order counts: the whole effect gets the new owner's colour first, then the old owner's
  // part is painted over it. The other way round the part would lose its colour again.
  ApplyTeamColorForUI(*changeOwnershipEffect_, stage_->GetColorIndex(change.owner));
  if (const auto old = changeOwnershipEffect_->findDeep("possession_02_01"))
    ApplyTeamColorForUI(*old, stage_->GetColorIndex(change.previous));
  // The clips count the panels from 1 and the stage counts from 0. From panel 0 to panel 2 the
  // clip is ingame_effect_change_ownership_hud_01_to_hud3.
  const std::string from = std::to_string(stage_->GetHUDIndex(change.previous) + 1),
                    to = std::to_string(stage_->GetHUDIndex(change.owner) + 1);
  co_await util::DelayDeactiveByAnimation(changeOwnershipEffect_,
                                          "ingame_effect_change_ownership_hud_0" + from + "_to_hud" + to);
}

// --- afterwards

Routine OwnerEffects::finish(OwnerChanged change) {
  const Block& block = main_->ExpectBlock(change.blockId);
  const auto onBlock = stage_->GetBlockEffect(change.blockId);
  // The interception is over, whoever has the block now.
  onBlock->ClearBuffEffect(0, interceptSmoke);
  if (const auto marker = stage_->GetBlockMultiplyTollAlert(change.blockId))
    marker->Show(marker->IsEnableActive());
  // No new owner is passed here, so a row's `afterwards` should name effects on the block and not
  // on `to`.
  co_await showEffects(*stage_, ownerCause(change.causeType).afterwards, {.block = change.blockId});

  // Labels that are already shown are turned off and on, so that they are made anew with the toll
  // of the new owner. While the cancel bar of a skill card is up they are left as they are.
  if (const auto labels = object().get<TollLabels>();
      labels && labels->IsShowBlockTollUIByDice() && !SkillCardHud::of(*main_)->isCancelBarShown()) {
    labels->ShowBlockTollUIByDice(false);
    labels->ShowBlockTollUIByDice(true);
  }
  // The two cases exclude each other: a gift brightens its block where the board does so, and a
  // choice at the start of the turn takes down the alert that asked for it.
  if (isGiftOfMap(change) && themeTrait<BoardHabits>(*main_).brightensGift) {
    if (const auto highlight = object().get<BlockHighlight>(); highlight && block.IsDark)
      highlight->ChangeDark(block, false);
  } else if (cause::isAnyOf(change.causeType, {cause::chosenAtTurnStart, cause::chosenAtTurnStartToo})) {
    hideChoosingAlert(*stage_, change.playerID);
  }
  refreshTurnMarks(change.blockId);
}

// Some buffs of who has the turn mark the opponents' blocks.
void OwnerEffects::refreshTurnMarks(int32_t blockId) const {
  const Player* player = main_->GetPlayer(main_->_currentTurnUserId);
  if (player) AddFinalblowSkillAnimation(*stage_, *player, blockId);
  RefreshSleepWalkingEffect(*stage_, player);
}

// The cause's own effects run beside this routine, and the alert is waited for. It asks the block
// for its grade while that is still the old one: from 1 to 2 the owner is told, from 2 to 2 not.
Routine OwnerEffects::showGrowth(GradeChanges change) {
  start(showCause(*stage_, gradeCauses(), change.causeType, {.block = change.blockId}));
  const Block& block = main_->ExpectBlock(change.blockId);
  if (change.causeType == cause::rapidGrowth && block.Grade() < change.grade)
    co_await tellOnPiece(*stage_, block.Owner(), "INGAME_ALERT_ITEM_STATUS_CITY_1UP");
}

// Goes over the whole board; blocks without a marker are passed by.
void OwnerEffects::refreshTollMarkers() const {
  for (const auto& block : main_->_blocks)
    if (const auto marker = stage_->GetBlockMultiplyTollAlert(block->Id())) marker->UpdateBlockMultipleToll();
}

}  // namespace
