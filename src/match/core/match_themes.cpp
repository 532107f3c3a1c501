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

std::vector<int32_t> GetMatTowerActiveMats(const ingame_main& main, int32_t towerType) {
  const auto tower = main._matTowerIds.find(towerType);
  return tower == main._matTowerIds.end() ? std::vector<int32_t>()
                                          : main.ExpectBlock(tower->second).ActiveMats();
}

int32_t GetPirateSwordNumber(int32_t blockId) {
  return blockId < 7 ? 3 : blockId < 13 ? 4 : blockId < 19 ? 1 : 2;
}
