/*
 * Decides which effects accompany a cause, such as a skill or a buff, and plays them on the board.
 * The tables map a cause to a list of effects, each with the place it appears at and the manner of
 * its timing. showCause looks the cause up in the table its caller chose and hands the list to
 * showEffects, which finds the control for each place and starts the effects in order. Abilities
 * go another way: alertOfAbility makes the name of an alert and tellOnPiece shows it over the
 * piece.
 */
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

}  // namespace

// The rows are built on the first call and live until the program ends, so the span stays valid
// for routines that are still running. Effects of a row start in the order they are written.
// Without waits or a pause the next one starts at once: both parts of ST_ROULETTE_OF_ROZIVAR run
// together, and only the second is waited for.
std::span<const CauseRow> moneyCauses() {
  static const std::vector<CauseRow> rows{
      {ST_STEAL_FIRST_PLACE, {{from, "eff_skill_Steal_1st_Place", {.pause = 0.1f}}}},
      {ST_STAR_FAVORITE, {{to, "eff_skill_Star_Favorite", {.pause = 0.1f}}}},
      {ST_DONATION_ANGEL, {{from, "eff_skill_Steal_1st_Place", {.pause = 0.1f}}}},
      {ST_WITHDRAWAL_SERVICE, {{to, "eff_skill_RentalService", {.pause = 0.1f}}}},
      {ST_MINIBATTLE_COUNTER, {{from, "eff_skill_Minibattlecounter", {.pause = 0.1f}}}},
      {ST_RELEASE_BY_BAIL, {{from, "eff_skill_ReleaseByBail", {.waits = true}}}},
      {ST_ROULETTE_OF_ROZIVAR,
       {{to, "eff_skill_RouletteOfRozivar_1"}, {from, "eff_skill_RouletteOfRozivar_2", {.waits = true}}}},
      {ST_BANKRUPTCY_INSURANCE, {{to, "eff_skill_RentalService", {.pause = 0.1f}}}},
      {ST_WORSE, {{from, "eff_skill_Worse", {.waits = true}}}},
      {ST_NO_FREE, {{block, "eff_skill_target_block", {.waits = true, .pause = 1}}}},
      {ST_MULCH, {{from, "eff_life_drain"}}},
      {buff(BFT_LOSE_MONEY_AT_ARRIVE), {{start, "eff_skill_CookieOfMelody_2"}}},
      {buff(BFT_MYSTERY_COMMISSION),
       {{from, "eff_skill_MysteryCommission"}, {to, "eff_skill_MysteryCommission", {.pause = 0.1f}}}},
      {buff(BFT_SUPER_COUNTER), {{from, "eff_skill_SuperCounter3", {.pause = 0.1f}}}},
      {buff(BFT_BET_WINNIG_MOVE),
       {{to, BetMarks::onPiece, {.waits = true}},
        {to, BetMarks::strikesCity, {.pause = 0.1f, .stays = true}}}},
      {cause::goodsMoveMoney, {{from, "eff_goods_moneymove"}}},
  };
  return rows;
}

// Each row first makes the buff's sign swell on the piece named by from or to, then starts one
// effect. No row here waits or pauses, so showing them holds up nobody.
std::span<const CauseRow> transferCauses() {
  static const std::vector<CauseRow> rows{
      {buff(BFT_GET_MONEY_BY_DICE), {{to, swellingBuff}, {board, "eff_skill_Dice_of_blessing_2"}}},
      {buff(BFT_LOSE_MONEY_BY_DICE), {{from, swellingBuff}, {board, "eff_skill_Divine_Judgment_2"}}},
      {buff(BFT_GET_MONEY_FROM_PASSED_CHAR), {{to, swellingBuff}, {from, "eff_skill_Ambush_2"}}},
      {buff(BFT_SPEEDING), {{from, swellingBuff}, {from, "eff_skill_Speeding_2"}}},
      {buff(BFT_LUCKY_SEVEN), {{from, swellingBuff}, {from, "eff_skill_Lucky_Seven_2"}}},
      {buff(BFT_RUN_AND_HEAT), {{to, swellingBuff}, {from, "eff_skill_Ambush_2"}}},
      {buff(BFT_DAGGER_OF_DARKNESS), {{to, swellingBuff}, {from, "eff_skill_Ambush_2"}}},
      {buff(BFT_THIEF_AREA), {{to, swellingBuff}, {from, "eff_skill_Ambush_2"}}},
      {buff(BFT_NAUGHTY_CAT), {{from, swellingBuff}, {from, "eff_skill_NaughtyCat_02", {.slot = 1}}}},
      {buff(BFT_STRANGE_THIEF_AREA), {{to, swellingBuff}, {from, "eff_skill_Ambush_2"}}},
  };
  return rows;
}

// All of these appear on the block, so the caller has to fill in the block of the parties.
std::span<const CauseRow> gradeCauses() {
  static const std::vector<CauseRow> rows{
      {ST_RAPID_GROWTH, {{block, "eff_skill_RapidGrowth"}}},
      {ST_CRAPPY_SCIENTIST, {{block, "eff_skill_MovetheBlessing2"}}},
      {ST_HAPPINESS_OF_MELODY, {{block, "eff_skill_HappinessOfMelody"}}},
      {cause::paperGrowth, {{block, "eff_skill_target_block"}}},
  };
  return rows;
}

std::span<const CauseRow> dealCauses() {
  static const std::vector<CauseRow> rows{
      {buff(BFT_FRAUD_DEAL), {{to, "Eff_skill_FraudDeal2", {.pause = 0.1f}}}},
  };
  return rows;
}

std::string alertOfAbility(int32_t causeType) {
  using enum Define::ABILITY_TYPE::Type;
  constexpr std::pair<int32_t, std::string_view> named[] = {
      {ABILITY_STRENGTHEN_BETTING, "BATTING_UP"},     {ABILITY_STRENGTHEN_MONOPOLY, "3RATE_COLORMONOPOLY"},
      {ABILITY_STRENGTHEN_LANDMARK, "4CITY_UPGRADE"}, {ABILITY_STRENGTHEN_VACATION, "VACATION_UPGRADE"},
      {ABILITY_SECRET_PATH, "SECRET_PATH"},           {ABILITY_LUCKY_LOAD_JUMP, "LUCKY_LOAD_JUMP"},
      {ABILITY_GOOD_TAXPLAYER, "BEST_TAX"},           {ABILITY_CRISIS_TO_CHANCE, "MISERY_MOVE_LUCKY"},
      {ABILITY_START_TO_PRISON, "START_MOVE_JAIL"}};
  // The cause carries the ability as an offset from cause::ability(0). An ability without a name
  // in the list keeps its number: 26 gives INGAME_ALERT_ITEM_STATUS_Ability_26.
  const int32_t ability = causeType - cause::ability(0);
  std::string name = "Ability_" + std::to_string(ability);
  for (const auto& [type, own] : named)
    if (type == ability) name = own;
  return "INGAME_ALERT_ITEM_STATUS_" + name;
}

// The alert's name is taken by value because the routine may go on after the caller's string is
// gone. The stage is only referred to and has to outlive it.
engine::Routine tellOnPiece(const MatchStage& stage, int64_t playerID, std::string alert) {
  const auto alerts = stage.GetCharAlert(playerID);
  const auto shown = alerts ? alerts->OnShowItemAlert(alert) : nullptr;
  // Waits as long as the coming and going of the alert take together. With no control for the
  // piece, or no alert shown, the routine ends at once.
  if (shown) co_await engine::seconds(lengthOf(shown, {"ingame_item_in", "ingame_item_out"}));
}

engine::Routine showCause(MatchStage& stage, std::span<const CauseRow> table, int32_t cause,
                          CauseParties parties) {
  const auto row = std::ranges::find(table, cause, &CauseRow::cause);
  // A cause that is not in the table is no error and gives an empty routine. The list passed on is
  // a view into the table, so the table must last as long as the routine runs.
  return row == table.end() ? engine::Routine() : showEffects(stage, row->effects, parties);
}

engine::Routine showEffects(MatchStage& stage, std::span<const CauseEffect> effects, CauseParties parties) {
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
    // Effects on the board belong to no piece or block and go to the control at the root of the
    // stage's particle effects.
    return stage._particleEffectRoot->get<buffEffect_control>();
  };
  for (const CauseEffect& shown : effects) {
    if (shown.effect == swellingBuff) {
      // Any place other than from is taken as to here, so a swelling buff makes sense only on a
      // piece. It is never waited for, and its manner is not looked at.
      EnlargeBuffUI(stage, shown.on == from ? parties.from : parties.to);
      continue;
    }
    const auto control = controlOf(shown.on);
    // Where there is no control, the effect is left out together with its wait and pause, and the
    // rest of the list goes on.
    if (!control) continue;
    const auto& [slot, waits, pause, stays] = shown.manner;
    // An effect that stays is not cleared when it ends, so something else has to remove it.
    const engine::Pending over = control->StartBuffEffect(
        shown.effect, slot, {.bAutoClear = !stays, .useFullPath = isWholePath(shown.effect)});
    if (waits) co_await over;
    // The pause comes on top of the wait: ST_NO_FREE lets its effect finish and then holds for one
    // more second. With a pause alone, as in most of the money rows, the effect is still running
    // when the routine goes on after 0.1.
    if (pause > 0) co_await engine::seconds(pause);
  }
}
