#include "data/records/effect_types.h"
#include "match/aiming/region_rules.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/buff_waits.h"
#include "match/core/map_rules.h"
#include "match/core/theme_trait.h"
#include "net/messages/match_buffs.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<BuffLooks> buffs{
    {MAT_GUILD_RAID_RED_VEY_LAND, MAT_GUILD_RAID_RUINED_LIFE, MAT_GUILD_RAID_ISABEL},
    {.tollUp = {{"Effect/Prefab/ingame/eff_raid_tollup", 3}}}};
const ThemeTrait<BuffLooks> edenBuffs{
    {MAT_GUILD_RAID_EDEN_OF_THE_END},
    {.tollUp = {{.effect = "Effect/Prefab/ingame/eff_raid_tollup", .slot = 3, .isAwaited = false}}}};
const ThemeTrait<RegionRules> regions{{MAT_GUILD_RAID_RED_VEY_LAND},
                                      {.takesBlocks = true, .bossPrompt = "boss1_alert_01"}};
const ThemeTrait<RegionRules> isabelRegions{{MAT_GUILD_RAID_ISABEL},
                                            {.takesBlocks = true, .bossPrompt = "boss4_alert_01"}};
const ThemeTrait<MapRules> rules{{MAT_GUILD_RAID_RUINED_LIFE}, {.taxesWithoutBuildings = true}};
const ThemeTrait<MapRules> vaultRules{{MAT_GUILD_RAID_RED_VEY_LAND}, {.losesGuardsAtOnce = true}};
const ThemeTrait<BuffWaits> edenWaits{{MAT_GUILD_RAID_EDEN_OF_THE_END}, {[](const P_GC_ADD_BUFF_TO_BLOCK& p) {
                                        return p.buffType ==
                                               BUFF_TYPE::BFT_INCREASE_TOLL_BY_MACT_SPECIFIC_TURN;
                                      }}};

}  // namespace
