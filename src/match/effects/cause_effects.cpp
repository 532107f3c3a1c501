#include "match/effects/cause_effects.h"

#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/effect_paths.h"
#include "match/buffs/status_marks.h"
#include "match/core/causes.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"

namespace {

using enum CauseEffect::On;
using enum BUFF_TYPE::Type;
using enum SKILL_TYPE::Type;
using cause::buff;

// Plain numbers stand for causes of which only the effect is known.
constexpr CauseEffect money[] = {
    {ST_STEAL_FIRST_PLACE, from, "eff_skill_Steal_1st_Place", {.pause = 0.1f}},
    {ST_STAR_FAVORITE, to, "eff_skill_Star_Favorite", {.pause = 0.1f}},
    {ST_DONATION_ANGEL, from, "eff_skill_Steal_1st_Place", {.pause = 0.1f}},
    {ST_WITHDRAWAL_SERVICE, to, "eff_skill_RentalService", {.pause = 0.1f}},
    {ST_MINIBATTLE_COUNTER, from, "eff_skill_Minibattlecounter", {.pause = 0.1f}},
    {ST_RELEASE_BY_BAIL, from, "eff_skill_ReleaseByBail", {.waits = true}},
    {ST_ROULETTE_OF_ROZIVAR, to, "eff_skill_RouletteOfRozivar_1"},
    {ST_ROULETTE_OF_ROZIVAR, from, "eff_skill_RouletteOfRozivar_2", {.waits = true}},
    {ST_BANKRUPTCY_INSURANCE, to, "eff_skill_RentalService", {.pause = 0.1f}},
    {ST_WORSE, from, "eff_skill_Worse", {.waits = true}},
    {ST_NO_FREE, block, "eff_skill_target_block", {.waits = true, .pause = 1}},
    {ST_MULCH, from, "eff_life_drain"},
    {buff(BFT_LOSE_MONEY_AT_ARRIVE), start, "eff_skill_CookieOfMelody_2"},
    {buff(BFT_MYSTERY_COMMISSION), from, "eff_skill_MysteryCommission"},
    {buff(BFT_MYSTERY_COMMISSION), to, "eff_skill_MysteryCommission", {.pause = 0.1f}},
    {buff(BFT_SUPER_COUNTER), from, "eff_skill_SuperCounter3", {.pause = 0.1f}},
    {buff(BFT_BET_WINNIG_MOVE), to, BetMarks::onPiece, {.waits = true}},
    {buff(BFT_BET_WINNIG_MOVE), to, BetMarks::strikesCity, {.pause = 0.1f, .stays = true}},
    {cause::goodsMoveMoney, from, "eff_goods_moneymove"},
};

constexpr CauseEffect transfers[] = {
    {buff(BFT_GET_MONEY_BY_DICE), to, swellingBuff},
    {buff(BFT_GET_MONEY_BY_DICE), board, "eff_skill_Dice_of_blessing_2"},
    {buff(BFT_LOSE_MONEY_BY_DICE), from, swellingBuff},
    {buff(BFT_LOSE_MONEY_BY_DICE), board, "eff_skill_Divine_Judgment_2"},
    {buff(BFT_GET_MONEY_FROM_PASSED_CHAR), to, swellingBuff},
    {buff(BFT_GET_MONEY_FROM_PASSED_CHAR), from, "eff_skill_Ambush_2"},
    {buff(BFT_SPEEDING), from, swellingBuff},
    {buff(BFT_SPEEDING), from, "eff_skill_Speeding_2"},
    {buff(BFT_LUCKY_SEVEN), from, swellingBuff},
    {buff(BFT_LUCKY_SEVEN), from, "eff_skill_Lucky_Seven_2"},
    {buff(BFT_RUN_AND_HEAT), to, swellingBuff},
    {buff(BFT_RUN_AND_HEAT), from, "eff_skill_Ambush_2"},
    {buff(BFT_DAGGER_OF_DARKNESS), to, swellingBuff},
    {buff(BFT_DAGGER_OF_DARKNESS), from, "eff_skill_Ambush_2"},
    {buff(BFT_THIEF_AREA), to, swellingBuff},
    {buff(BFT_THIEF_AREA), from, "eff_skill_Ambush_2"},
    {buff(BFT_NAUGHTY_CAT), from, swellingBuff},
    {buff(BFT_NAUGHTY_CAT), from, "eff_skill_NaughtyCat_02", {.slot = 1}},
    {buff(BFT_STRANGE_THIEF_AREA), to, swellingBuff},
    {buff(BFT_STRANGE_THIEF_AREA), from, "eff_skill_Ambush_2"},
};

constexpr CauseEffect owners[] = {
    {cause::luckForAll, block, "eff_skill_LuckforAll"},
    {26, block, "eff_skill_City_Conquest"},
    {cause::intercept, block, interceptSmoke, {.pause = 0.5f, .stays = true}},
    {39, block, "eff_skill_AllKill"},
    {51, to, "eff_skill_LetsTravel"},
    {51, block, "eff_skill_target_block", {.waits = true}},
    {54, block, "eff_skill_Revenge", {.waits = true}},
    {ST_DANGEROUS_DEAL, block, "eff_skill_target_block", {.waits = true}},
    {99, block, "eff_skill_PublicExecution"},
    {ST_FLIP_SNATCHER, block, "eff_skill_target_block", {.waits = true}},
    {ST_BLOOD_SUCKING, block, "eff_skill_BloodSucking_1", {.waits = true}},
    {208, block, "eff_skill_target_block", {.waits = true}},
    {ST_EVENT_HORIZON, block, "eff_skill_target_block", {.waits = true}},
    {ST_EVENT_HORIZON, block, "eff_skill_event_horizon_01", {.waits = true}},
    {ST_COMEBACK_HOME, to, swellingBuff},
    {ST_COMEBACK_HOME, block, "eff_skill_Robbery_4"},
    {ST_GO_SEA, block, "eff_skill_Robbery_4"},
    {ST_CLOWN_CURSE, block, "eff_skill_ClownCurse_1"},
    {256, to, swellingBuff},
    {256, block, "eff_skill_Robbery_4"},
    {257, to, swellingBuff},
    {257, block, "eff_skill_Robbery_4"},
    {buff(BFT_RESERVED_DESTORY), block, "eff_skill_EmergencePirateKing_2", {.waits = true}},
    {buff(BFT_RESERVED_GET_2), block, "eff_skill_RemotelyConquest_3", {.slot = 1}},
    {buff(BFT_STEAL_BLOCK), to, swellingBuff},
    {buff(BFT_STEAL_BLOCK), block, "eff_skill_Robbery_4"},
    {buff(140), block, "eff_skill_critical_hit_1"},
    {buff(BFT_TYRANT), to, swellingBuff},
    {buff(BFT_TYRANT), block, "eff_skill_Robbery_4"},
    {buff(BFT_WHAT_A_LUCKY), to, swellingBuff},
    {buff(BFT_WHAT_A_LUCKY), block, "eff_skill_Robbery_4"},
    {buff(BFT_INSPIRATION), to, swellingBuff},
    {buff(BFT_INSPIRATION), block, "eff_skill_Robbery_4"},
    {buff(BFT_INSPIRATION_MAX), to, swellingBuff},
    {buff(BFT_INSPIRATION_MAX), block, "eff_skill_Robbery_4"},
    {cause::ofTempleArtifact, block, "eff_skill_target_block", {.waits = true}},
    {cause::conqueringCharm, block, "eff_skill_target_block", {.waits = true}},
    {161001, block, "eff_skill_target_block", {.waits = true}},
    {cause::aimedIntercept, block, "eff_skill_target_block", {.waits = true}},
    {cause::aimedIntercept, block, interceptSmoke, {.pause = 0.5f, .stays = true}},
    {cause::winterRobbery, block, "eff_skill_Robbery_4", {.waits = true}},
    {cause::blockShield, block, "eff_goods_BlockShield"},
    {cause::meteor, block, "Effect/Prefab/ingame/eff_starwars_meteor", {.waits = true}},
};

constexpr CauseEffect grades[] = {
    {ST_RAPID_GROWTH, block, "eff_skill_RapidGrowth"},
    {ST_CRAPPY_SCIENTIST, block, "eff_skill_MovetheBlessing2"},
    {ST_HAPPINESS_OF_MELODY, block, "eff_skill_HappinessOfMelody"},
    {162005, block, "eff_skill_target_block"},
};

constexpr CauseEffect deals[] = {{buff(BFT_FRAUD_DEAL), to, "Eff_skill_FraudDeal2", {.pause = 0.1f}}};

}  // namespace

const std::span<const CauseEffect> moneyEffects = money;
const std::span<const CauseEffect> transferEffects = transfers;
const std::span<const CauseEffect> ownerEffects = owners;
const std::span<const CauseEffect> gradeEffects = grades;
const std::span<const CauseEffect> dealEffects = deals;

std::string alertOfAbility(int32_t causeType) {
  using enum Define::ABILITY_TYPE::Type;
  constexpr std::pair<int32_t, std::string_view> named[] = {
      {ABILITY_STRENGTHEN_BETTING, "BATTING_UP"},     {ABILITY_STRENGTHEN_MONOPOLY, "3RATE_COLORMONOPOLY"},
      {ABILITY_STRENGTHEN_LANDMARK, "4CITY_UPGRADE"}, {ABILITY_STRENGTHEN_VACATION, "VACATION_UPGRADE"},
      {ABILITY_SECRET_PATH, "SECRET_PATH"},           {ABILITY_LUCKY_LOAD_JUMP, "LUCKY_LOAD_JUMP"},
      {ABILITY_GOOD_TAXPLAYER, "BEST_TAX"},           {ABILITY_CRISIS_TO_CHANCE, "MISERY_MOVE_LUCKY"},
      {ABILITY_START_TO_PRISON, "START_MOVE_JAIL"}};
  const int32_t ability = causeType - cause::ability(0);
  std::string name = "Ability_" + std::to_string(ability);
  for (const auto& [type, own] : named)
    if (type == ability) name = own;
  return "INGAME_ALERT_ITEM_STATUS_" + name;
}

engine::Routine tellOnPiece(const MatchStage& stage, int64_t playerID, std::string alert) {
  const auto alerts = stage.GetCharAlert(playerID);
  const auto shown = alerts ? alerts->OnShowItemAlert(alert) : nullptr;
  if (shown) co_await engine::seconds(lengthOf(shown, {"ingame_item_in", "ingame_item_out"}));
}

engine::Routine showCause(MatchStage& stage, std::span<const CauseEffect> table, int32_t cause,
                          CauseParties parties) {
  const auto controlOf = [&](CauseEffect::On on) -> engine::Ref<buffEffect_control> {
    switch (on) {
      case from:
        return stage.GetCharEffect(parties.from);
      case to:
        return stage.GetCharEffect(parties.to);
      case block:
        return stage.GetBlockEffect(parties.block);
      case start:
        return stage.GetBlockEffect(parties.start);
      case board:
        break;
    }
    return stage._particleEffectRoot->get<buffEffect_control>();
  };
  for (const CauseEffect& shown : table) {
    if (shown.cause != cause) continue;
    if (shown.effect == swellingBuff) {
      EnlargeBuffUI(stage, shown.on == from ? parties.from : parties.to);
      continue;
    }
    const auto control = controlOf(shown.on);
    if (!control) continue;
    const auto& [slot, waits, pause, stays] = shown.manner;
    const engine::Pending over = control->StartBuffEffect(
        shown.effect, slot, {.bAutoClear = !stays, .useFullPath = isWholePath(shown.effect)});
    if (waits) co_await over;
    if (pause > 0) co_await engine::seconds(pause);
  }
}
