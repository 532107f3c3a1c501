/*
 * Holds the table that says how a cause looks when it gives a block another owner, and the
 * routines for rows that need more than a list of effects. ownerCause looks a code up and falls
 * back to a plain row; the caller then runs the row's first, asks its when, and shows its effects
 * before the change and its afterwards behind it. The routines get the change by value and read
 * the rest from the stage. flyToBlock stands apart from the table, and is also used for changes
 * that have no row.
 */
#include "match/effects/owner_causes.h"

#include "match/board/block_buff_alert.h"
#include "match/board/match_stage.h"
#include "match/buffs/trails.h"
#include "match/core/causes.h"
#include "match/core/match_rules.h"
#include "match/effects/block_highlight.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/popups/match_toasts.h"

using engine::Routine;

// A new owner who is no player in the match, or who stands on no region, gives no starting point:
// the flight is left out, and the effect on the block is still shown. The routine lasts as long as
// the flight; the effect at its end is started without waiting.
Routine flyToBlock(MatchStage& stage, int32_t blockId, int64_t playerID) {
  const ingame_main& main = stage.main();
  const BoardBlock& block = main.ExpectBlock(blockId);
  const Player* owner = main.GetPlayer(playerID);
  const auto to = stage.GetRegion(blockId);
  const auto from = owner ? stage.GetRegion(owner->CurrentBlockId()) : nullptr;
  // A dark block is lit before the light sets off, so that it is bright on arrival.
  if (block.IsDark)
    if (const auto highlight = stage.object().get<BlockHighlight>()) highlight->ChangeDark(block, false);
  if (from && to)
    co_await Trails::of(stage).StartTrailEffect(from->worldPosition(), to->worldPosition(),
                                                "Effect/Prefab/eff_champion_autoget_trail");
  if (const auto effects = stage.GetBlockEffect(blockId))
    effects->StartBuffEffect("Effect/Prefab/ingame/eff_champion_autoget", 0, {.useFullPath = true});
}

namespace {

using enum CauseEffect::On;
using enum OwnerCause::Pace;
using enum BUFF_TYPE::Type;
using enum SKILL_TYPE::Type;
using cause::buff;

// --- what single rows need

bool isOpponents(const ingame_main& main, const OwnerChange& change) {
  // Asks on behalf of the new owner, and has to run while the block still has its old one; after
  // the change the answer would be about the new owner's own block.
  return main.ExpectBlock(change.blockId).IsEnemyBlock(change.owner);
}
// It is the previous owner who must have the turn here, not the one who gets the block.
bool isOfWhoHasTheTurn(const ingame_main& main, const OwnerChange& change) {
  return change.previous == main._currentTurnUserId;
}
bool isTransformed(const ingame_main&, const OwnerChange& change) { return change.useTransform; }

Routine flyToOwner(MatchStage& stage, OwnerChange change) {
  return flyToBlock(stage, change.blockId, change.owner);
}

// The colour depends on the new owner, which a fixed row can't hold. The flag is started and not
// waited for, so the change of owner goes on beneath it.
Routine raiseFlag(MatchStage& stage, OwnerChange change) {
  stage.GetBlockEffect(change.blockId)
      ->StartBuffEffect("eff_skill_SetNewStrongPoint_2", 1,
                        {.colorIndex = stage.GetColorIndex(change.owner)});
  co_return;
}

// The crow comes after the mark on the block is over, and the step lasts until the crow is done.
// One effect prefab holds several clips, so the clip is named.
Routine sendCrow(MatchStage& stage, OwnerChange change) {
  const auto onBlock = stage.GetBlockEffect(change.blockId);
  co_await onBlock->StartBuffEffect("eff_skill_target_block");
  co_await onBlock->StartBuffEffect("eff_skill_crow_3", 0, {.aniStr = "eff_skill_Crow_steal"});
}

// Turned by 90 degrees about x. It has slot 2 and is not waited for.
Routine endImmunity(MatchStage& stage, OwnerChange change) {
  stage.GetBlockEffect(change.blockId)
      ->StartBuffEffect("eff_skill_ImmunityDeleted", 2,
                        {.pos = engine::Vec3(), .rotation = engine::Vec3(90, 0, 0)});
  co_return;
}

// Both alerts stay for 2 seconds and run side by side, as nothing here is awaited. The moment
// tells the listeners whose start item has worked.
Routine tellOfStartItem(MatchStage& stage, OwnerChange change) {
  stage.GetBlockAlert(change.blockId)->OnShowAlert("INGAME_STATUS_ALERT_CITY_CONQUERED", 2.0f);
  stage.GetRegion(change.blockId)->get<BlockBuffAlert>()->ShowBuffAlert(2.0f);
  stage.main().moment(StartItemApplies{change.owner, StartItemApplies::cityConquered, 0});
  co_return;
}

// Despite its name the note holds a block's id, not a player's. It is written before the row's
// effects begin, so it can be read while they are seen.
Routine rememberSucked(MatchStage& stage, OwnerChange change) {
  stage.main().notes<BloodSucking>()._bloodSuckingSkillTargetID = change.blockId;
  co_return;
}

Routine tellCharm(MatchStage& stage, OwnerChange change) {
  MatchToasts::of(stage.main()).showCharmOf(change.causeType);
  co_return;
}

// Shared by many rows. As it waits, an effect that stands behind it in a row begins when the mark
// is over: in {mark, smoke} the smoke comes second.
const CauseEffect mark{block, "eff_skill_target_block", {.waits = true}};
// It stays on the block when its time is over, so somebody has to take it away; the end of the
// change clears it by the name interceptSmoke.
const CauseEffect smoke{block, interceptSmoke, {.pause = 0.5f, .stays = true}};
const CauseEffect taken{block, "eff_skill_Robbery_4"};
// Copies `taken`, so it has to be defined below it. The table copies these constants in turn at
// its first use, which must not happen while the program's globals are still being set up.
const std::vector<CauseEffect> robbery{{to, swellingBuff}, taken};

}  // namespace

// Short rows give their fields in order: cause, effects, pace, when. Rows with an empty list of
// effects, such as the one of ST_FINAL_BLOW, are there for their pace. A `when` decides about the
// effects alone: ST_COLOR_FINALE holds the messages even where its robbery isn't shown.
std::span<const OwnerCause> ownerCauses() {
  static const std::vector<OwnerCause> rows{
      // --- skills
      {cause::luckForAll, {{block, "eff_skill_LuckforAll"}}},
      {cause::cityConquest, {{block, "eff_skill_City_Conquest"}}},
      {cause::intercept, {smoke}},
      {cause::allKill, {{block, "eff_skill_AllKill"}}},
      {cause::letsTravel, {{to, "eff_skill_LetsTravel"}, mark}},
      {cause::revenge, {{block, "eff_skill_Revenge", {.waits = true}}}},
      {ST_DANGEROUS_DEAL, {mark}, holdsMessages},
      {cause::publicExecution, {{block, "eff_skill_PublicExecution"}}},
      {ST_BET_WINNIG_MOVE, {}, holdsMessages},
      {ST_FLIP_SNATCHER, {mark}, holdsMessages},
      {.cause = ST_BLOOD_SUCKING,
       .effects = {{block, "eff_skill_BloodSucking_1", {.waits = true}}},
       .pace = holdsMessages,
       .first = rememberSucked,
       .afterwards = {{block, "eff_skill_BloodSucking_2", {.waits = true}}}},
      {ST_LUXURY_RESORT,
       {{to, "eff_skill_target_character", {.waits = true}}},
       holdsMessages,
       isOfWhoHasTheTurn},
      {cause::markedTheft, {mark}},
      {ST_EVENT_HORIZON, {mark, {block, "eff_skill_event_horizon_01", {.waits = true}}}},
      {ST_COLOR_FINALE, robbery, holdsMessages, isOpponents},
      {ST_COMEBACK_HOME, robbery},
      {cause::areaTheft, robbery, inTurn, isOpponents},
      {cause::justiceGuardian,
       {{block, "eff_skill_justice_guardian", {.waits = true}}},
       inTurn,
       isTransformed},
      {ST_GO_SEA, {taken}, holdsMessages},
      {ST_CLOWN_CURSE, {{block, "eff_skill_ClownCurse_1"}}, holdsMessages},
      {ST_FINAL_BLOW, {}, holdsMessages},
      {ST_DONT_STAND_FRONT_OF_ME, {}, beside},
      {cause::robbery, robbery},
      {cause::robberyToo, robbery},
      {ST_MOTHER_NATURE_POWER, {}, beside},
      {ST_TWO_TASTE, {}, beside},
      {cause::aimedIntercept, {mark, smoke}},

      // --- buffs
      {buff(BFT_LONG_JUMP), {}, holdsMessages},
      {buff(BFT_DISCHARGE), {}, holdsMessages},
      {.cause = buff(BFT_GET_EMPTY_CITY_PASSED_COUNT), .pace = holdsMessages, .first = flyToOwner},
      {buff(BFT_RESERVED_DESTORY), {{block, "eff_skill_EmergencePirateKing_2", {.waits = true}}}},
      {.cause = buff(BFT_RESERVED_GET), .first = raiseFlag},
      {buff(BFT_RESERVED_GET_2), {{block, "eff_skill_RemotelyConquest_3", {.slot = 1}}}},
      {.cause = buff(BFT_PASS_BLOCK_STEAL_BLOCK), .first = sendCrow},
      {buff(BFT_STEAL_BLOCK), robbery},
      {cause::criticalHit, {{block, "eff_skill_critical_hit_1"}}},
      {buff(BFT_TYRANT), robbery},
      {buff(BFT_WHAT_A_LUCKY), robbery},
      {buff(BFT_INSPIRATION), robbery, beside},
      {buff(BFT_INSPIRATION_MAX), robbery, beside},

      // --- start items, goods, imprints and charms
      {.cause = cause::startItemCity, .first = tellOfStartItem},
      {cause::blockShield, {{block, "eff_goods_BlockShield"}}},
      {cause::goodsTakeBlock, {}, beside},
      {.cause = cause::immunityDeleted, .first = endImmunity},
      {cause::imprint, {}, afterAlert},
      {.cause = cause::conqueringCharm, .effects = {mark}, .first = tellCharm},

      // --- maps and raids
      {cause::givenAtStartBlock, {}, atStartBlock},
      {cause::ofTempleArtifact, {mark}},
      {cause::squareTakesBlock, {}, holdsMessages},
      {cause::paperTakesBlock, {mark}},
      {cause::winterRobbery, {{block, "eff_skill_Robbery_4", {.waits = true}}}, holdsMessages},
      {cause::rouletteTakesBlock, {}, beside},
      {cause::meteor, {{block, "Effect/Prefab/ingame/eff_starwars_meteor", {.waits = true}}}},
      {cause::bossTakesBlock, {}, holdsMessages},

      {Define::CHEAT_CAUSE, {}, beside},
  };
  return rows;
}

// If two rows had the same cause, the upper one would win and the lower one would never be found.
// A code without a row gets `plain`, with no effects and the pace inTurn. The reference is to a
// static in both cases, so it may be kept.
const OwnerCause& ownerCause(int32_t cause) {
  static const OwnerCause plain{cause::none};
  const auto row = std::ranges::find(ownerCauses(), cause, &OwnerCause::cause);
  return row == ownerCauses().end() ? plain : *row;
}
