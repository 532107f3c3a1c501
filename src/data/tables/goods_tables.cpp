#include "data/tables/goods_tables.h"

#include "data/records/rows_goods.h"
#include "data/records/rows_plain.h"
#include "data/tables/table_reading.h"

using data::by;
using data::Repeated;

GoodsTables::GoodsTables()
    : _itemGoodsTicketMap(by<&ITEM_GOODS_TICKET::iteminfoID>),
      _itemGoodsMap(by<&ITEM_GOODS::itemInfoID>),
      _durabilityGoodsInfo(by<&DURABILITY_GOODS_INFO::itemId>),
      _itemGoodsTimeLimitMap(by<&ITEM_GOODS_TIME_LIMIT::id>),
      _mapGoodsSmeltText(by<&GOODS_SMELT_TEXT::level_index>),
      _goodsTranscendMap(by<&GOODS_TRANSCEND::grade>),
      _goodsTranscendConsumeMap(by<&GOODS_TRANSCEND_CONSUME::grade>),
      _goodsTranscendFixConsumeMap(by<&GOODS_TRANSCEND_FIXED_CONSUME::item_id>),
      _goodsTranscendAbilityMap(by<&GOODS_TRANSCEND_ABILITY::ability_id>),
      _goodsTranscendAbilityProbMap(by<&GoodsTranscendProbRow::probId>),
      _dicGoodsIngameEffect(by<&GoodsEffectRow::goodsType>, Repeated::keepsFirst),
      _dicChangeItemGoodsMap(by<&CHANGE_ITEM_GOODS_INFO::itemId>),
      _itemGoodsSubMap(by<&ITEM_GOODS_SUB::targetGoodsItemInfoId>) {
  _goodsDataInfo.keepFirst();
}

GoodsTables::~GoodsTables() = default;

std::vector<int32_t> GoodsTables::GetGoodsEquipGroup(int32_t goodsType) const {
  std::vector<int32_t> others;
  for (const GoodsEquipGroupRow& group : _goodsEquipGroups) {
    if (std::ranges::find(group.types, goodsType) == group.types.end()) continue;
    for (int32_t type : group.types)
      if (type != goodsType && std::ranges::find(others, type) == others.end()) others.push_back(type);
  }
  return others;
}

bool GoodsTables::IsDurabilityGoods(int32_t id) const { return _durabilityGoodsInfo.contains(id); }

const CHANGE_ITEM_GOODS_INFO* GoodsTables::TryGetChangeItemGoods(int32_t itemId) const {
  return _dicChangeItemGoodsMap.find(itemId);
}

int32_t GoodsTables::GetGoodsIngameEffectId(int32_t goodsType) const {
  const GoodsEffectRow* row = _dicGoodsIngameEffect.find(goodsType);
  return row ? row->effectId : -1;
}
