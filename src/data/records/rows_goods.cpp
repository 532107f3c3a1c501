#include "data/records/rows_goods.h"

#include "data/records/listed_numbers.h"
#include "data/records/row_registry.h"

TABLE_ROWS(ITEM_GOODS, ITEM_GOODS_TICKET, GOODS_LEVEL_INFO, GOODS_DATA_INFO, GOODS_INVENTORY_INFO,
           EQUIP_GOODS_INFO, DURABILITY_GOODS_INFO, GOODS_SMELT_TEXT, ITEM_CRAFT, GOODS_TRANSCEND,
           GOODS_TRANSCEND_CONSUME, GOODS_TRANSCEND_FIXED_CONSUME, GOODS_TRANSCEND_ABILITY,
           GOODS_TRANSCEND_CHANGE, ITEM_GOODS_TIME_LIMIT, CHANGE_ITEM_GOODS_INFO, ITEM_GOODS_SUB)

std::array<int32_t, 16> goodsArguments(std::string_view text) { return data::numbersBetweenCommas<16>(text); }

bool ITEM_GOODS::IsFixedSmeltKit(const ITEM_GOODS& kit) const {
  using Flag = Define::GOODS_EQUIP_FLAG;
  const bool isKit = kit.equipFlag == Flag::KIT || kit.equipFlag == Flag::EDITION_NAME_KIT;
  return isKit && kit.group == group && kit.type == type && kit.fixedSmeltGrade == grade &&
         kit.fixedSmeltEditionMin <= edition && edition <= kit.fixedSmeltEditionMax;
}
