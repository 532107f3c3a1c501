#include "data/records/rows_map_tuning.h"

#include <numeric>

#include "data/records/row_registry.h"
#include "engine/text_parts.h"

TABLE_ROWS(BLOCK_ENHANCE_ABILITY_INFO, BLOCK_ENHANCE_LEVEL_EXP, BLOCK_ENHANCE_RESET_INFO, ITEM_LANDMARK,
           MAPTUNING_DATA, LANDMARK_LEVEL_EXP, LANDMARK_BREAKTHROUGH_EXP, LANDMARK_ABILITY,
           MAP_TUING_ITEM_INFO, LANDMARK_PIECE_SELL_DATA)

std::vector<double> levelValues(std::string_view text) {
  std::vector<double> values;
  for (const std::string_view part : engine::splitAt(text, ";")) {
    const auto value = data::real(part);
    if (!value) throw std::invalid_argument("\"" + std::string(text) + "\" is no list of numbers");
    values.push_back(*value);
  }
  return values;
}

std::pair<int32_t, double> breakThrough(std::string_view text) {
  const std::vector<double> parts = levelValues(text);
  if (parts.size() > 2) return {};
  return {parts.empty() ? 0 : static_cast<int32_t>(parts[0]), parts.size() < 2 ? 0 : parts[1]};
}

double BLOCK_ENHANCE_ABILITY_INFO::GetAbilityValue(int level) const {
  return level >= 1 && level <= std::ssize(*abilityValues) ? abilityValues[level - 1] : 0;
}

int BLOCK_ENHANCE_LEVEL_EXP::GetNextExp(int curLevel) const {
  return curLevel >= 0 && curLevel < MaxLevel() ? _dicExps[curLevel] : 0;
}

BLOCK_ENHANCE_LEVEL_EXP::Price BLOCK_ENHANCE_LEVEL_EXP::GetNextPrice(int curLevel) const {
  if (curLevel < 0 || curLevel >= std::min<int>(MaxLevel(), std::ssize(*_dicPrices))) return {};
  return {_enhanceCostPriceType, _enhanceCostPriceId, _dicPrices[curLevel]};
}

int BLOCK_ENHANCE_LEVEL_EXP::GetResetPieceCount(int curLevel) const {
  const int levels = std::clamp(curLevel, 0, MaxLevel());
  return std::accumulate(_dicExps.begin(), _dicExps.begin() + levels, 0);
}
