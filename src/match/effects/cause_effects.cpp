#include "match/effects/cause_effects.h"

#include "match/board/match_stage.h"
#include "match/pieces/buff_effect_control.h"

namespace {

using enum CauseEffect::On;

constexpr CauseEffect money[] = {
    {6, from, "eff_skill_StealWealth", 0, false, 0.1f},
    {15, from, "eff_skill_Steal_1st_Place", 0, false, 0.1f},
    {19, to, "eff_skill_Star_Favorite", 0, false, 0.1f},
    {21, from, "eff_skill_Steal_1st_Place", 0, false, 0.1f},
    {36, to, "eff_skill_Birthday_Party", 0, false, 0.1f},
    {68, to, "eff_skill_RentalService", 0, false, 0.1f},
    {75, from, "eff_skill_Minibattlecounter", 0, false, 0.1f},
    {82, to, "eff_skill_SideOneShot_1"},
    {82, from, "eff_skill_SideOneShot_2"},
    {84, from, "eff_skill_ReleaseByBail", 0, true},
    {102, to, "eff_skill_RouletteOfRozivar_1"},
    {102, from, "eff_skill_RouletteOfRozivar_2", 0, true},
    {159, to, "eff_skill_RentalService", 0, false, 0.1f},
    {172, from, "eff_skill_Worse", 0, true},
    {175, block, "eff_skill_target_block", 0, true, 1},
    {236, from, "eff_life_drain"},
    {1014, from, "eff_skill_CookieOfMelody_2"},
    {1080, from, "eff_skill_MysteryCommission"},
    {1080, to, "eff_skill_MysteryCommission", 0, false, 0.1f},
    {1081, from, "eff_skill_SuperCounter3", 0, false, 0.1f},
    {1082, to, "eff_skill_BetWinnigMove3", 0, true},
    {1082, to, "eff_skill_BetWinnigMove2", 0, false, 0.1f, true},
    {5028, from, "eff_goods_moneymove"},
};

constexpr CauseEffect transfers[] = {
    {1036, board, "eff_skill_Dice_of_blessing_2"},
    {1037, board, "eff_skill_Divine_Judgment_2"},
    {1038, from, "eff_skill_Ambush_2"},
    {1039, from, "eff_skill_Speeding_2"},
    {1041, from, "eff_skill_Lucky_Seven_2"},
    {1055, from, "eff_skill_YourStop_2", 0, false, 0, true},
    {1058, to, "eff_skill_XmarsMoney_2", 0, false, 0, true},
    {1096, from, "eff_skill_Ambush_2"},
    {1103, from, "eff_skill_Ambush_2"},
    {1562, from, "eff_skill_Ambush_2"},
    {1582, from, "eff_skill_NaughtyCat_02", 1},
    {1617, from, "eff_skill_Ambush_2"},
};

constexpr CauseEffect owners[] = {
    {25, block, "eff_skill_LuckforAll"},
    {26, block, "eff_skill_City_Conquest"},
    {35, block, "eff_skill_Intercept_1", 0, false, 0.5f, true},
    {39, block, "eff_skill_AllKill"},
    {51, to, "eff_skill_LetsTravel"},
    {51, block, "eff_skill_target_block", 0, true},
    {54, block, "eff_skill_Revenge", 0, true},
    {55, block, "eff_skill_target_block", 0, true},
    {99, block, "eff_skill_PublicExecution"},
    {162, block, "eff_skill_target_block", 0, true},
    {164, block, "eff_skill_BloodSucking_1", 0, true},
    {208, block, "eff_skill_target_block", 0, true},
    {209, block, "eff_skill_target_block", 0, true},
    {209, block, "eff_skill_event_horizon_01", 0, true},
    {220, block, "eff_skill_Robbery_4"},
    {239, block, "eff_skill_Robbery_4"},
    {241, block, "eff_skill_ClownCurse_1"},
    {256, block, "eff_skill_Robbery_4"},
    {257, block, "eff_skill_Robbery_4"},
    {1010, block, "eff_skill_SetNewStrongPoint_2", 1},
    {1011, block, "eff_skill_EmergencePirateKing_2", 0, true},
    {1029, block, "eff_skill_RemotelyConquest_3", 1},
    {1032, block, "eff_skill_Robbery_4"},
    {1140, block, "eff_skill_critical_hit_1"},
    {1168, block, "eff_skill_Robbery_4"},
    {1236, block, "eff_skill_Robbery_4"},
    {1274, block, "eff_skill_Robbery_4"},
    {1275, block, "eff_skill_Robbery_4"},
    {4020, block, "eff_skill_target_block", 0, true},
    {10074, block, "eff_skill_ImmunityDeleted", 2},
    {100005, block, "eff_skill_target_block", 0, true},
    {161001, block, "eff_skill_target_block", 0, true},
    {162004, block, "eff_skill_target_block", 0, true},
    {162004, block, "eff_skill_Intercept_1", 0, false, 0.5f, true},
    {300059, block, "eff_skill_Robbery_4", 0, true},
};

constexpr CauseEffect grades[] = {
    {41, block, "eff_skill_RapidGrowth"},
    {52, block, "eff_skill_MovetheBlessing2"},
    {103, block, "eff_skill_HappinessOfMelody"},
    {162005, block, "eff_skill_target_block"},
};

constexpr CauseEffect moves[] = {
    {38, from, "eff_skill_WindRun", 0, false, 0, true},
    {1071, from, "eff_skill_PushOfRozivar_2", 0, true},
    {1236, block, "eff_skill_target_block", 0, true},
};

}  // namespace

const std::span<const CauseEffect> moneyEffects = money;
const std::span<const CauseEffect> transferEffects = transfers;
const std::span<const CauseEffect> ownerEffects = owners;
const std::span<const CauseEffect> gradeEffects = grades;
const std::span<const CauseEffect> moveEffects = moves;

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
      default:
        return stage._particleEffectRoot->get<buffEffect_control>();
    }
  };
  for (const CauseEffect& shown : table) {
    const auto control = shown.cause == cause ? controlOf(shown.on) : nullptr;
    if (!control) continue;
    const engine::Pending over =
        control->StartBuffEffect(shown.effect, shown.slot, {.bAutoClear = !shown.stays});
    if (shown.waits) co_await over;
    if (shown.pause > 0) co_await engine::seconds(shown.pause);
  }
}
