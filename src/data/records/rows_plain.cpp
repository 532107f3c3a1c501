#include "data/records/rows_plain.h"

#include "data/records/row_registry.h"
#include "engine/numbers.h"

TABLE_ROWS(UiSettingRow, ServerSettingRow, PreloadRow, ListedIdRow, SingleRewardRow, PortraitReverseRow,
           GoodsEquipGroupRow, GoodsTranscendProbRow, GoodsEffectRow, ImprintSkillTypeRow, ExpeditionPointRow,
           LandmarkGachaRow, LuckyDrawBadgeRow, GachaShopDefaultTab, DecreaseGoodsRow, TransformProbRow)

std::vector<int32_t> looseIntegers(std::string_view text) {
  std::vector<int32_t> values;
  for (const std::string_view part : engine::splitAt(text, ",;"))
    if (!part.empty()) values.push_back(engine::toNumber<int32_t>(part).value_or(0));
  return values;
}
