#include "match/effects/cause_effects.h"

#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/causes.h"
#include "match/pieces/buff_effect_control.h"
#include "ui/awaited_motions.h"

namespace {

using enum CauseEffect::On;
using enum BUFF_TYPE::Type;
using enum SKILL_TYPE::Type;
using cause::buff;

constexpr CauseEffect money[] = {
    {ST_STEAL_FIRST_PLACE, from, "eff_skill_Steal_1st_Place", 0, false, 0.1f},
    {ST_STAR_FAVORITE, to, "eff_skill_Star_Favorite", 0, false, 0.1f},
    {ST_DONATION_ANGEL, from, "eff_skill_Steal_1st_Place", 0, false, 0.1f},
    {ST_WITHDRAWAL_SERVICE, to, "eff_skill_RentalService", 0, false, 0.1f},
    {ST_MINIBATTLE_COUNTER, from, "eff_skill_Minibattlecounter", 0, false, 0.1f},
    {ST_RELEASE_BY_BAIL, from, "eff_skill_ReleaseByBail", 0, true},
    {ST_ROULETTE_OF_ROZIVAR, to, "eff_skill_RouletteOfRozivar_1"},
    {ST_ROULETTE_OF_ROZIVAR, from, "eff_skill_RouletteOfRozivar_2", 0, true},
    {ST_BANKRUPTCY_INSURANCE, to, "eff_skill_RentalService", 0, false, 0.1f},
    {ST_WORSE, from, "eff_skill_Worse", 0, true},
    {ST_NO_FREE, block, "eff_skill_target_block", 0, true, 1},
    {ST_MULCH, from, "eff_life_drain"},
    {buff(BFT_LOSE_MONEY_AT_ARRIVE), start, "eff_skill_CookieOfMelody_2"},
    {buff(BFT_MYSTERY_COMMISSION), from, "eff_skill_MysteryCommission"},
    {buff(BFT_MYSTERY_COMMISSION), to, "eff_skill_MysteryCommission", 0, false, 0.1f},
    {buff(BFT_SUPER_COUNTER), from, "eff_skill_SuperCounter3", 0, false, 0.1f},
    {buff(BFT_BET_WINNIG_MOVE), to, "eff_skill_BetWinnigMove3", 0, true},
    {buff(BFT_BET_WINNIG_MOVE), to, "eff_skill_BetWinnigMove2", 0, false, 0.1f, true},
    {cause::goodsMoveMoney, from, "eff_goods_moneymove"},
};

constexpr CauseEffect transfers[] = {
    {buff(BFT_GET_MONEY_BY_DICE), to, nullptr},
    {buff(BFT_GET_MONEY_BY_DICE), board, "eff_skill_Dice_of_blessing_2"},
    {buff(BFT_LOSE_MONEY_BY_DICE), from, nullptr},
    {buff(BFT_LOSE_MONEY_BY_DICE), board, "eff_skill_Divine_Judgment_2"},
    {buff(BFT_GET_MONEY_FROM_PASSED_CHAR), to, nullptr},
    {buff(BFT_GET_MONEY_FROM_PASSED_CHAR), from, "eff_skill_Ambush_2"},
    {buff(BFT_SPEEDING), from, nullptr},
    {buff(BFT_SPEEDING), from, "eff_skill_Speeding_2"},
    {buff(BFT_LUCKY_SEVEN), from, nullptr},
    {buff(BFT_LUCKY_SEVEN), from, "eff_skill_Lucky_Seven_2"},
    {buff(BFT_RUN_AND_HEAT), to, nullptr},
    {buff(BFT_RUN_AND_HEAT), from, "eff_skill_Ambush_2"},
    {buff(BFT_DAGGER_OF_DARKNESS), to, nullptr},
    {buff(BFT_DAGGER_OF_DARKNESS), from, "eff_skill_Ambush_2"},
    {buff(BFT_THIEF_AREA), to, nullptr},
    {buff(BFT_THIEF_AREA), from, "eff_skill_Ambush_2"},
    {buff(BFT_NAUGHTY_CAT), from, nullptr},
    {buff(BFT_NAUGHTY_CAT), from, "eff_skill_NaughtyCat_02", 1},
    {buff(BFT_STRANGE_THIEF_AREA), to, nullptr},
    {buff(BFT_STRANGE_THIEF_AREA), from, "eff_skill_Ambush_2"},
};

constexpr CauseEffect owners[] = {
    {cause::luckForAll, block, "eff_skill_LuckforAll"},
    {26, block, "eff_skill_City_Conquest"},
    {cause::intercept, block, "eff_skill_Intercept_1", 0, false, 0.5f, true},
    {39, block, "eff_skill_AllKill"},
    {51, to, "eff_skill_LetsTravel"},
    {51, block, "eff_skill_target_block", 0, true},
    {54, block, "eff_skill_Revenge", 0, true},
    {ST_DANGEROUS_DEAL, block, "eff_skill_target_block", 0, true},
    {99, block, "eff_skill_PublicExecution"},
    {ST_FLIP_SNATCHER, block, "eff_skill_target_block", 0, true},
    {ST_BLOOD_SUCKING, block, "eff_skill_BloodSucking_1", 0, true},
    {208, block, "eff_skill_target_block", 0, true},
    {ST_EVENT_HORIZON, block, "eff_skill_target_block", 0, true},
    {ST_EVENT_HORIZON, block, "eff_skill_event_horizon_01", 0, true},
    {ST_COMEBACK_HOME, to, nullptr},
    {ST_COMEBACK_HOME, block, "eff_skill_Robbery_4"},
    {ST_GO_SEA, block, "eff_skill_Robbery_4"},
    {ST_CLOWN_CURSE, block, "eff_skill_ClownCurse_1"},
    {256, to, nullptr},
    {256, block, "eff_skill_Robbery_4"},
    {257, to, nullptr},
    {257, block, "eff_skill_Robbery_4"},
    {buff(BFT_RESERVED_DESTORY), block, "eff_skill_EmergencePirateKing_2", 0, true},
    {buff(BFT_RESERVED_GET_2), block, "eff_skill_RemotelyConquest_3", 1},
    {buff(BFT_STEAL_BLOCK), to, nullptr},
    {buff(BFT_STEAL_BLOCK), block, "eff_skill_Robbery_4"},
    {1140, block, "eff_skill_critical_hit_1"},
    {buff(BFT_TYRANT), to, nullptr},
    {buff(BFT_TYRANT), block, "eff_skill_Robbery_4"},
    {buff(BFT_WHAT_A_LUCKY), to, nullptr},
    {buff(BFT_WHAT_A_LUCKY), block, "eff_skill_Robbery_4"},
    {buff(BFT_INSPIRATION), to, nullptr},
    {buff(BFT_INSPIRATION), block, "eff_skill_Robbery_4"},
    {buff(BFT_INSPIRATION_MAX), to, nullptr},
    {buff(BFT_INSPIRATION_MAX), block, "eff_skill_Robbery_4"},
    {4020, block, "eff_skill_target_block", 0, true},
    {cause::conqueringCharm, block, "eff_skill_target_block", 0, true},
    {161001, block, "eff_skill_target_block", 0, true},
    {cause::aimedIntercept, block, "eff_skill_target_block", 0, true},
    {cause::aimedIntercept, block, "eff_skill_Intercept_1", 0, false, 0.5f, true},
    {cause::winterRobbery, block, "eff_skill_Robbery_4", 0, true},
    {cause::blockShield, block, "eff_goods_BlockShield"},
    {cause::meteor, block, "Effect/Prefab/ingame/eff_starwars_meteor", 0, true},
};

constexpr CauseEffect grades[] = {
    {ST_RAPID_GROWTH, block, "eff_skill_RapidGrowth"},
    {ST_CRAPPY_SCIENTIST, block, "eff_skill_MovetheBlessing2"},
    {ST_HAPPINESS_OF_MELODY, block, "eff_skill_HappinessOfMelody"},
    {162005, block, "eff_skill_target_block"},
};

constexpr CauseEffect deals[] = {{buff(BFT_FRAUD_DEAL), to, "Eff_skill_FraudDeal2", 0, false, 0.1f}};

// Whose effects look the same share the rows of one of them; see lookOf.
constexpr CauseEffect departing[] = {
    {3, from, "eff_skill_CollectingSupport", 0, true},
    {7, from, "eff_skill_Pro_Gambler", 0, true},
    {14, from, "eff_skill_LetsTravel", 0, true},
    {16, from, "eff_skill_Capture", 0, true},
    {27, from, "eff_skill_Illegal_Invention", 0, true},
    {29, from, "eff_skill_TaxSubmission", 0, true},
    {50, block, "eff_skill_BigMatch"},
    {50, from, "eff_skill_Pro_Gambler", 0, true},
    {53, from, "eff_skill_Scourge", 0, true},
    {56, from, "eff_skill_WorldTour1", 0, true},
    {62, from, "eff_skill_Jump1"},
    {73, from, "eff_skill_Ghostcitymove", 0, true},
    {81, from, "eff_skill_GoOrCome", 0, true},
    {81, block, "eff_skill_GoOrCome_2", 0, true},
    {94, from, "eff_skill_TreasureMapFound", 0, true},
    {100, from, "eff_skill_Capture2", 0, true},
    {104, from, "eff_skill_VisitOfDuvev", 0, true},
    {118, from, "eff_skill_WeirdInvitation1", 0, true},
    {122, from, "eff_skill_CrazyTornado2", 0, true},
    {136, from, "eff_skill_AngryCow", 0, true},
    {140, from, "eff_skill_Change", 0, false, 1},
    {144, from, "eff_skill_Teleport_1", 0, true},
    {170, from, "eff_skill_rainbow_of_charm_1", 0, true},
    {171, from, "eff_skill_BubbleBubble", 0, true},
    {176, from, "eff_skill_IntoTheMirror", 0, true},
    {207, panel, "eff_Target_hud"},
    {207, from, "eff_skill_target_character", 0, true},
    {214, from, "eff_skill_Change2", 0, false, 1},
    {218, from, "eff_skill_Colorfinale_ticket"},
    {218, block, "eff_skill_Colorfinale", 0, true},
    {228, from, "eff_skill_SmallTornado_2", 0, true},
    {228, block, "eff_skill_SmallTornado_2"},
    {234, from, "eff_skill_legaldefense", 3, true},
    {237, from, "eff_skill_mermaid_summon", 1},
    {239, panel, "eff_Target_hud", 0, true},
    {239, start, "eff_skill_GoSea"},
    {246, start, "Effect/Prefab/map/eff_heart_portal", 0, false, 0.5},
    {248, from, "eff_skill_StealNumbers_03", 0, true},
    {249, panel, "eff_Target_hud", 0, true},
    {249, block, "eff_skill_target_block"},
    {254, from, "eff_skill_Capture2", 1, true},
    {255, start, "eff_skill_target_block", 0, true},
    {263, from, "eff_skill_Discharge_2", 0, true},
    {269, start, "eff_skill_target_block", 0, true},
    {270, from, "eff_skill_target_character", 0, true},
    {282, block, "eff_skill_target_block", 0, true},
    {1012, from, "eff_skill_NavalBase_2", 0, true},
    {1013, from, "eff_skill_NavyEnforcement_2", 0, true},
    {1028, start, "eff_skill_IceBarrier_2", 1},
    {1059, panel, "eff_Target_hud"},
    {1059, from, "eff_skill_Diceupchar_2", 0, true},
    {1073, from, "eff_skill_RevengeOfRedizi_3", 0, true},
    {1074, from, "eff_skill_MischiefOfRuzadavad_3", 0, true},
    {1077, panel, "eff_Target_hud"},
    {1077, from, "eff_skill_Rubber3", 0, true},
    {1079, from, "eff_skill_NoEntry2", 0, true},
    {1085, from, "eff_skill_SeaFishing_2", 0, true},
    {1138, from, "eff_skill_already_dead_2", 0, true},
    {1143, panel, "eff_Target_hud"},
    {1143, from, "eff_skill_rubber_reverse_3", 0, true},
    {1145, panel, "eff_Target_hud"},
    {1145, from, "eff_skill_IntoTheMirror", 0, true},
    {1210, from, "eff_skill_trinity_force_2", 1, true},
    {1227, from, "eff_skill_Abracadabra_open", 0, true},
    {1236, panel, "eff_Target_hud"},
    {1236, from, "eff_skill_Discharge_2", 0, true},
    {1276, start, "eff_skill_target_block", 0, true},
    {1300, from, "eff_skill_target_character", 0, true},
    {1300, block, "eff_skill_target_block", 0, true},
    {1304, from, "eff_skill_target_character", 0, true},
    {1304, block, "eff_skill_target_block", 0, true},
    {1500, start, "eff_skill_ExitOfPrison_3", 0, true},
    {1561, block, "eff_skill_SweetTrap_end", 3, true},
    {1561, block, "eff_skill_target_block", 0, true},
    {4010, start, "eff_skill_Dimension_Teleport", 0, true},
    {5005, from, "eff_goods_CharWhirlwind", 0, true},
    {5040, from, "eff_goods_Cursemove", 0, true},
    {100100, block, "eff_skill_target_block", 0, true},
    {100100, panel, "eff_Target_hud"},
    {100100, start, "eff_skill_target_block", 0, true},
    {120103, panel, "eff_Target_hud", 0, true},
    {120103, block, "eff_skill_target_block", 0, true},
    {150001, start, "Effect/Prefab/ingame/eff_spa_water_1"},
    {160001, start, "Effect/Prefab/ingame/eff_paper_1"},
    {162001, panel, "eff_Target_hud"},
    {180048, block, "eff_skill_target_block", 0, true},
    {930065, start, "Effect/Prefab/ingame/eff_spa_water_1"},
};

constexpr CauseEffect arriving[] = {
    {56, block, "eff_skill_WorldTour2", 0, true},
    {62, block, "eff_skill_Jump2"},
    {104, block, "eff_skill_VisitOfDuvev2", 0, true},
    {144, block, "eff_skill_Teleport_2", 0, true},
    {246, block, "Effect/Prefab/map/eff_heart_portal_arrival"},
    {1236, block, "eff_skill_target_block", 0, true},
    {1500, block, "eff_skill_ExitOfPrison_3", 0, true},
    {4010, block, "eff_skill_Dimension_Teleport", 0, true},
    {150001, block, "Effect/Prefab/ingame/eff_spa_water_2"},
    {160001, block, "Effect/Prefab/ingame/eff_paper_2"},
    {200001, block, "eff_skill_target_block"},
    {930065, block, "Effect/Prefab/ingame/eff_spa_water_2", 0, true},
};

}  // namespace

const std::span<const CauseEffect> moneyEffects = money;
const std::span<const CauseEffect> transferEffects = transfers;
const std::span<const CauseEffect> ownerEffects = owners;
const std::span<const CauseEffect> gradeEffects = grades;
const std::span<const CauseEffect> dealEffects = deals;
const std::span<const CauseEffect> departures = departing;
const std::span<const CauseEffect> arrivals = arriving;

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
      default:
        return stage._particleEffectRoot->get<buffEffect_control>();
    }
  };
  for (const CauseEffect& shown : table) {
    if (shown.cause != cause) continue;
    engine::Pending over;
    if (!shown.effect) {
      EnlargeBuffUI(stage, shown.on == from ? parties.from : parties.to);
    } else if (shown.on == panel) {
      const auto hud = stage.GetHUD(parties.from);
      const auto light = hud ? hud->findDeep(shown.effect) : nullptr;
      if (!light) continue;
      over = stage.start(util::DelayDeactive(light, 3));
    } else {
      const auto control = controlOf(shown.on);
      if (!control) continue;
      const bool isPath = std::string_view(shown.effect).starts_with("Effect/");
      over = control->StartBuffEffect(shown.effect, shown.slot,
                                      {.bAutoClear = !shown.stays, .useFullPath = isPath});
    }
    if (shown.waits) co_await over;
    if (shown.pause > 0) co_await engine::seconds(shown.pause);
  }
}
