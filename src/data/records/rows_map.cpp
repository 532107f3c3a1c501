#include "data/records/rows_map.h"

#include "data/records/row_registry.h"
#include "engine/numbers.h"

TABLE_ROWS(MAP_BASE_INFO, MAP_LOGIC_INFO, MINI_BATTLE_SETTING_INFO, MAP_DISPLAY_INFO, MAP_PROB_INFO,
           BLOCK_TOLL_INFO, MAP_SKIN_ROW, MAP_ABILITY_INFO, REINFORCE_CONDITION_INFO, BUFF_INFO,
           MAP_4TH_BUFF_DATA, MAP_BUFF_SLOT_DATA, MAP_QUEST_DATA, TAROT_DATA, CHARM_DATA, SINGLE_NPC)

std::pair<int32_t, int32_t> levelRange(std::string_view text) {
  const size_t middle = text.find(';');
  if (middle == text.npos) return {-1, -1};
  const auto level = [](std::string_view part) { return engine::toNumber<int32_t>(part).value_or(0); };
  const std::string_view rest = text.substr(middle + 1);
  return {level(text.substr(0, middle)), level(rest.substr(0, rest.find(';')))};
}
