/*
 * Gives both masquerade maps the effect for a raised toll, whose path comes from the global
 * settings instead of being written here, and has their rules ask for the server's time.
 */
#include "data/records/effect_types.h"
#include "data/settings/global_so.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/map_rules.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

engine::Routine tollUp(BuffArrival buff) {
  co_await playEffect(buff, {util::LoadSo<GlobalSo>().Masquerade.MABT_INCREASE_BLOCK_BUFF_PATH, 3});
}

const ThemeTrait<BuffLooks> buffs{{MAT_MASQUERADE, MAT_MASQUERADE_EX}, {.tollUp = {{.action = tollUp}}}};
const ThemeTrait<MapRules> rules{{MAT_MASQUERADE, MAT_MASQUERADE_EX}, {.asksServerTime = true}};

}  // namespace
