#include "match/effects/cause_effects.h"

#include "engine/assets.h"
#include "match/board/match_stage.h"
#include "match/pieces/buff_effect_control.h"
#include "ui/awaited_motions.h"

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
    {5002, block, "eff_goods_BlockShield"},
    {999500, block, "Effect/Prefab/ingame/eff_starwars_meteor", 0, true},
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
    {263, from, "eff_skill_Discharge_2", 0, true},
    {269, start, "eff_skill_target_block", 0, true},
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
    {162001, panel, "eff_Target_hud"},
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
};

}  // namespace

const std::span<const CauseEffect> moneyEffects = money;
const std::span<const CauseEffect> transferEffects = transfers;
const std::span<const CauseEffect> ownerEffects = owners;
const std::span<const CauseEffect> gradeEffects = grades;
const std::span<const CauseEffect> moveEffects = moves;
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
    if (shown.on == panel) {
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

engine::Ref<engine::Object> childFrom(engine::Object& parent, const std::string& name,
                                      const std::string& path) {
  if (const auto found = parent.find(name)) return found;
  const auto made = engine::assets::instantiate(path, &parent);
  if (made) made->setName(name);
  return made;
}
