/*
 * Plays what a used card does on the board, one step after the other: an opening effect for one
 * kind, the mark on the target, the rows of the table below, and last the effects that go over
 * several blocks. The helpers hand back a Pending, and playCardEffects() decides whether to await
 * it or let the effect run beside the rest. An effect without a place to play on gives an empty
 * Pending, so a block or figure that isn't there delays nothing. Sweeps answer a length in seconds
 * instead, which is waited for once at the end.
 */
#include "match/aiming/card_use_effects.h"

#include "data/records/rows_map.h"
#include "data/records/skill_type.h"
#include "engine/random.h"
#include "match/board/match_stage.h"
#include "match/core/block_filters.h"
#include "match/core/room_rules.h"
#include "match/effects/cause_effects.h"
#include "match/effects/player_marks.h"
#include "match/hud/money_control.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "net/messages/match_cards.h"
#include "ui/awaited_motions.h"

using engine::Pending;
using engine::Routine;
using Block = BoardBlock;
using enum CauseEffect::On;

namespace {

using enum SKILL_TYPE::Type;

// `from` is the user, `to` the target.
const std::vector<CauseRow> useEffects{
    {ST_LEAVE_IT_TO_FATE, {{from, "eff_skill_Leaveittofate_1", {.waits = true}}}},
    {ST_BEST_BUFF, {{from, "eff_skill_Leaveittofate_1", {.waits = true}}}},
    {ST_CRAZY_TORNADO, {{board, "eff_skill_CrazyTornado"}}},
    {ST_MYSTERY_COMMISSION,
     {{to, "eff_skill_MysteryCommission"}, {from, "eff_skill_MysteryCommission", {.waits = true}}}},
    {ST_WEIRD_SPUIT, {{block, "eff_skill_WeirdSpuit_1", {.waits = true}}}},
    {ST_HOMERUN, {{block, "eff_skill_Homerun_1", {.waits = true}}}},
    {ST_ORCHESTRA, {{from, "eff_Skill_TheFirstMovement", {.waits = true}}}},
};

// Takes a null Ref as well: the empty Pending it then gives can be awaited like any other.
Pending playOn(const engine::Ref<buffEffect_control>& effects, const char* name) {
  return effects ? effects->StartBuffEffect(name) : Pending();
}

// Plays on the one block that GetBlock() finds for the type. A map without such a block shows
// nothing.
Pending playOnType(const MatchStage& stage, Block::Type type, const char* name) {
  const Block* const found = stage.main().GetBlock(type);
  return found ? playOn(stage.GetBlockEffect(found->Id()), name) : Pending();
}

// Plays the effect on all blocks that are hit, at once. Answers how many seconds it is seen.
float sweep(const MatchStage& stage, const char* name, const std::function<bool(const Block&)>& isHit) {
  float length = 0;
  for (const auto& one : stage.main()._blocks) {
    const auto effects = stage.GetBlockEffect(one->Id());
    if (!effects || isThemePlace(*one) || !isHit(*one)) continue;
    // The Pending is dropped on purpose: awaiting it would play the blocks one after another.
    effects->StartBuffEffect(name);
    // All blocks play the same effect, so the first length above 0 stands for the rest. With no
    // block hit the answer stays 0, and the caller doesn't wait.
    if (length == 0 && effects->CurBuffEffect())
      length = util::GetParticleEffectAliveTime(*effects->CurBuffEffect());
  }
  return length;
}

// A card without a target player (-1) marks its target block. Two kinds mark no player, and
// neither does an id that the match doesn't know.
Pending markTarget(MatchStage& stage, const P_GC_USE_SKILLCARD& p, int32_t skillType) {
  if (p.targetPlayerID == -1) return playOn(stage.GetBlockEffect(p.targetBlockID), "eff_skill_target_block");
  if (skillType == ST_DANGEROUS_DEAL || skillType == ST_GO_OR_COME ||
      !stage.main().GetPlayer(p.targetPlayerID))
    return {};
  return markAsTarget(stage, p.targetPlayerID);
}

}  // namespace

// The packet is taken by value because the routine, and the lambdas that refer to it, need it
// beyond the first wait.
Routine playCardEffects(MatchStage& stage, P_GC_USE_SKILLCARD p, int32_t skillType) {
  if (skillType == -1) co_return;
  const ingame_main& main = stage.main();
  if (skillType == ST_ORCHESTRA_FALL)
    co_await playOn(stage.GetCharEffect(p.playerID), "eff_Skill_TheSecondMovement_1");
  if (main.server().isOnline()) co_await markTarget(stage, p, skillType);
  co_await showCause(stage, useEffects, skillType, {p.playerID, p.targetPlayerID, p.targetBlockID});

  const auto isOfUser = [&p](const Block& one) { return one.Owner() == p.playerID; };
  float seen = 0;
  switch (skillType) {
    case ST_LEAVE_IT_TO_FATE:
      seen = sweep(stage, "eff_skill_Leaveittofate_2", isOfUser);
      break;
    case ST_BEST_BUFF:
      seen = sweep(stage, "eff_skill_Leaveittofate_2", [](const Block& one) { return !one.IsEmpty(); });
      break;
    case ST_MAD_COW:
      // Neither awaited nor counted in `seen`, so the match goes on while this effect still plays.
      playOnType(stage, Block::BT_GOLD_COW, "eff_skill_Goldcow0");
      break;
    case ST_TREASURE_SHIP_FOUND: {
      const bool isRaid = IsRaidMatch();
      // Awaited, so that the sweep over the user's cities begins after the effect on the reward
      // block.
      co_await playOnType(stage, isRaid ? Block::BT_REWARD_VEY : Block::BT_REWARD,
                          "eff_skill_TreasureShipFound_1");
      if (const auto money = stage.object().get<money_control>()) money->ShowMoneyBox();
      seen = sweep(stage, "eff_skill_TreasureShipFound_2",
                   [&](const Block& one) { return isCity(one) && isOfUser(one); });
      break;
    }
    case ST_OPEN_FIRE:
      // Each city starts after its own random delay of up to 0.3 seconds, so no single length fits
      // and a fixed 1.5 seconds is waited instead.
      for (const auto& city : main._blocks)
        if (const auto effects = stage.GetBlockEffect(city->Id()); effects && isCity(*city))
          effects->StartBuffEffect("eff_skill_OpenFire", 0, {.delayTime = engine::random::range(0.0f, 0.3f)});
      seen = 1.5f;
      break;
    default:
      break;
  }
  if (seen > 0) co_await engine::seconds(seen);
}
