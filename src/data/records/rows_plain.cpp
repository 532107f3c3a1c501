#include "data/records/rows_plain.h"

#include "data/records/row_registry.h"

TABLE_ROWS(UiSettingRow, ServerSettingRow, PreloadRow, ListedIdRow, SingleRewardRow, PortraitReverseRow,
           GoodsEquipGroupRow, GoodsTranscendProbRow, GoodsEffectRow, ImprintSkillTypeRow, ExpeditionPointRow,
           LandmarkGachaRow, LuckyDrawBadgeRow, GachaShopDefaultTab, DecreaseGoodsRow, TransformProbRow,
           AnimationSkipRow)

std::vector<int32_t> looseIntegers(std::string_view text) {
  std::vector<int32_t> values;
  while (!text.empty()) {
    const size_t end = std::min(text.find_first_of(",;"), text.size());
    if (end) values.push_back(static_cast<int32_t>(data::integer(text.substr(0, end)).value_or(0)));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return values;
}
