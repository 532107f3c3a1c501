#include "data/records/rows_plain.h"

#include "data/records/row_registry.h"

TABLE_ROWS(UiSettingRow, ServerSettingRow, PreloadRow, ListedIdRow, SingleRewardRow, PortraitReverseRow,
           GoodsEquipGroupRow, GoodsTranscendProbRow, GoodsEffectRow, ImprintSkillTypeRow, ExpeditionPointRow,
           LandmarkGachaRow, LuckyDrawBadgeRow, GachaShopDefaultTab)
