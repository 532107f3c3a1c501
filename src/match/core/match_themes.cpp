#include "match/core/match_themes.h"

#include "data/records/effect_types.h"
#include "data/records/match_player.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"

namespace {

using Theme = MAP_ABILITY_TYPE;

bool is(const ingame_main& main, int32_t theme, int32_t twin = -1) {
  const int32_t own = main.MapLogicInfo().mapAbilityID;
  return own == theme || own == twin;
}

}  // namespace

bool IsMasquerade(const ingame_main& main) {
  return is(main, Theme::MAT_MASQUERADE, Theme::MAT_MASQUERADE_EX);
}
bool IsPhantom(const ingame_main& main) { return is(main, Theme::MAT_PHANTOM, Theme::MAT_PHANTOM_EX); }
bool IsDive(const ingame_main& main) { return is(main, Theme::MAT_DIVE, Theme::MAT_DIVE_EX); }
bool IsDrX(const ingame_main& main) { return is(main, Theme::MAT_DRX, Theme::MAT_DRX_EX); }
bool IsGuildRaidRedVeyLand(const ingame_main& main) { return is(main, Theme::MAT_GUILD_RAID_RED_VEY_LAND); }

std::vector<int32_t> GetMatTowerActiveMats(const ingame_main& main, int32_t towerType) {
  const auto tower = main._matTowerIds.find(towerType);
  return tower == main._matTowerIds.end() ? std::vector<int32_t>()
                                          : main.ExpectBlock(tower->second).ActiveMats();
}

int32_t GetPirateSwordNumber(int32_t blockId) {
  return blockId < 7 ? 3 : blockId < 13 ? 4 : blockId < 19 ? 1 : 2;
}

float GetBossLevelUpScale(int32_t level) {
  constexpr std::array scales{1.1f, 1.2f, 1.3f};
  return level >= 1 && level <= std::ssize(scales) ? scales.at(level - 1) : 1;
}
