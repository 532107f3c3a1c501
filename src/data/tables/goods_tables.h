// Equipment, called goods: the catalogue, levels, smelting, transcendence, and which exclude each other.
#pragma once

#include "data/tables/table.h"

struct CHANGE_ITEM_GOODS_INFO;
struct DURABILITY_GOODS_INFO;
struct EQUIP_GOODS_INFO;
struct GOODS_DATA_INFO;
struct GOODS_INVENTORY_INFO;
struct GOODS_LEVEL_INFO;
struct GOODS_SMELT_TEXT;
struct GOODS_TRANSCEND;
struct GOODS_TRANSCEND_ABILITY;
struct GOODS_TRANSCEND_CHANGE;
struct GOODS_TRANSCEND_CONSUME;
struct GOODS_TRANSCEND_FIXED_CONSUME;
struct GoodsEffectRow;
struct GoodsEquipGroupRow;
struct GoodsTranscendProbRow;
struct ITEM_GOODS;
struct ITEM_GOODS_SUB;
struct ITEM_GOODS_TICKET;
struct ITEM_GOODS_TIME_LIMIT;

class GoodsTables {
 public:
  // The types that cannot be worn together with this one, each once, in the order of the table.
  std::vector<int32_t> GetGoodsEquipGroup(int32_t goodsType) const;
  bool IsDurabilityGoods(int32_t id) const;
  const CHANGE_ITEM_GOODS_INFO* TryGetChangeItemGoods(int32_t itemId) const;
  int32_t GetGoodsIngameEffectId(int32_t goodsType) const;  // -1 for none

  data::TableMap<ITEM_GOODS_TICKET> _itemGoodsTicketMap;
  data::TableMap<ITEM_GOODS> _itemGoodsMap;
  data::TableFamily<GOODS_LEVEL_INFO> _goodsLevelInfo;  // by levelIndex; row k holds level k + 1
  data::TableRecord<EQUIP_GOODS_INFO> _equipGoodsInfo;
  data::TableList<GOODS_INVENTORY_INFO> _goodsInventoryInfoList;  // the steps by which the inventory grows
  data::TableRecord<GOODS_DATA_INFO> _goodsDataInfo;
  data::TableList<GoodsEquipGroupRow> _goodsEquipGroups;
  data::TableMap<DURABILITY_GOODS_INFO> _durabilityGoodsInfo;
  data::TableMap<ITEM_GOODS_TIME_LIMIT> _itemGoodsTimeLimitMap;
  data::TableMap<GOODS_SMELT_TEXT> _mapGoodsSmeltText;  // by level_index
  data::TableMap<GOODS_TRANSCEND> _goodsTranscendMap;   // by grade
  data::TableRecord<GOODS_TRANSCEND_CHANGE> _goodsTranscendChange;
  data::TableMap<GOODS_TRANSCEND_CONSUME> _goodsTranscendConsumeMap;  // by grade
  data::TableMap<GOODS_TRANSCEND_FIXED_CONSUME> _goodsTranscendFixConsumeMap;
  data::TableMap<GOODS_TRANSCEND_ABILITY> _goodsTranscendAbilityMap;
  data::TableMap<GoodsTranscendProbRow> _goodsTranscendAbilityProbMap;
  data::TableMap<GoodsEffectRow> _dicGoodsIngameEffect;  // by the goods' type
  data::TableMap<CHANGE_ITEM_GOODS_INFO> _dicChangeItemGoodsMap;
  data::TableMap<ITEM_GOODS_SUB> _itemGoodsSubMap;  // by targetGoodsItemInfoId

 protected:
  GoodsTables();
  ~GoodsTables();
};
