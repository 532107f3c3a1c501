#include "data/tables/item_tables.h"

#include "core/time_window.h"
#include "data/records/define.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_character.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_item.h"
#include "data/records/rows_map.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/currencies.h"
#include "data/tables/data_manager.h"
#include "data/tables/reached_level.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"

using data::by;
using data::firstWhere;
using ItemType = Define::ITEM_TYPE;

ItemTables::ItemTables()
    : _itemInstanceMap(by<&ITEM_INSTANCE::itemInfoID>),
      _itemDayPassMap(by<&ITEM_DAYPASS::itemInfoID>),
      _itemPackageMap(by<&ITEM_PACKAGE::itemInfoID>),
      _itemChangeNickNameMap(by<&ITEM_CHANGE_NICKNAME::itemInfoID>),
      _itemChannelTicketMap(by<&ITEM_CHANNEL_TICKET::itemInfoID>),
      _itemRandomBoxtMap(by<&ITEM_RANDOM_BOX::itemInfoID>),
      _itemSelectionBoxMap(by<&ITEM_SELECTION_BOX::itemInfoID>),
      _channelGradeInfoMap(by<&CHANNEL_GRADE_INFO::playtype>),
      _buffInfoMap(by<&BUFF_INFO::buffType>),
      _itemGetPlaceInfoMap(by<&ITEM_GET_PLACE_INFO::ID>),
      _itemGetInfoMap([](const ITEM_GET_INFO& row) { return std::pair(row.itemType, row.itemInfoID); }),
      characterBoosts_("char_boost_ability_{0}"),
      diceBoosts_("dice_boost_ability_{0}"),
      skillCardBoosts_("skill_boost_ability_{0}"),
      goodsBoosts_("goods_boost_ability_{0}") {
  _itemRandomBoxProbtMap.rememberMissing();
  _itemRandomBoxProbtMap.logMissing("[LoadRandomBoxProbItem] {0} null");
  _itemGetInfoMap.logRepeats("LoadItemGetInfo key duplicated: itemType:{0},iteminfoID:{1}");
}

ItemTables::~ItemTables() = default;

#define ITEM_INFO(Item, table)                                          \
  template <>                                                           \
  const Item* ItemTables::GetItemInfo<Item>(int32_t itemInfoID) const { \
    return tables().table.find(itemInfoID);                             \
  }
ITEM_INFO(ITEM_CHARACTER, _itemCharacterMap)
ITEM_INFO(ITEM_DICE, _itemDiceMap)
ITEM_INFO(ITEM_SKILLCARD, _itemSkillCardMap)
ITEM_INFO(ITEM_GOODS, _itemGoodsMap)
ITEM_INFO(ITEM_DICE_DUST, _itemDiceDustMap)
ITEM_INFO(ITEM_INSTANCE, _itemInstanceMap)
ITEM_INFO(ITEM_CHARACTER_TICKET, _itemCharacterTicketMap)
ITEM_INFO(ITEM_SKILLCARD_TICKET, _itemSkillcardTicketMap)
ITEM_INFO(ITEM_GOODS_TICKET, _itemGoodsTicketMap)
ITEM_INFO(ITEM_DICE_DUST_TICKET, _itemDiceDustTicketMap)
#undef ITEM_INFO

std::span<const SELECTION_BOX_PROB> ItemTables::GetSelectionBoxProbMap(int32_t itemInfoID) const {
  const ITEM_SELECTION_BOX* box = _itemSelectionBoxMap.find(itemInfoID);
  if (box) return GetSelectionBoxProbMapByProbIndex(box->prob_index);
  engine::logError("itemInfoID error: " + std::to_string(itemInfoID));
  return {};
}

std::span<const SELECTION_BOX_PROB> ItemTables::GetSelectionBoxProbMapByProbIndex(int32_t probIndex) const {
  if (probIndex != 0 && probIndex != -1) return _selectionBoxProbMap.find(probIndex);
  engine::logError("prob_index error: " + std::to_string(probIndex));
  return {};
}

const CHANNEL_GRADE_INFO* ItemTables::GetChannelGradeInfo(int32_t playType) const {
  return _channelGradeInfoMap.find(playType);
}

const ITEM_CHANNEL_TICKET* ItemTables::GetChannelTicketItem(int32_t itemID) const {
  return _itemChannelTicketMap.find(itemID);
}

int32_t ItemTables::GetChannelTicketItemID(int64_t veyValue) const {
  const auto* ticket = firstWhere(_itemChannelTicketMap,
                                  [&](const ITEM_CHANNEL_TICKET& row) { return row.veyValue == veyValue; });
  return ticket ? ticket->itemInfoID : 0;
}

std::string ItemTables::GetChannelTicketItemNameIndex(int32_t item_info_id) const {
  const ITEM_CHANNEL_TICKET* ticket = _itemChannelTicketMap.find(item_info_id);
  return ticket ? ticket->nameIndex.str() : "";
}

const USER_LEVEL_INFO* ItemTables::GetUserLevelInfo(int32_t level) const {
  return _userLevelInfoList.at(int64_t{level} - 1);
}

int32_t ItemTables::GetMaxUserLevel() const { return static_cast<int32_t>(_userLevelInfoList.size()); }

int64_t ItemTables::UserLevelToExp(int32_t level) const {
  return _userLevelInfoList[std::max(1, std::min(level, GetMaxUserLevel())) - 1].limitExp;
}

int32_t ItemTables::ExpToUserLevel(int64_t exp) const { return data::reachedLevel(_userLevelInfoList, exp); }

bool ItemTables::CheckUserLevelUp(int64_t beforeExp, int64_t afterExp) const {
  return ExpToUserLevel(beforeExp) != ExpToUserLevel(afterExp);
}

const BUFF_INFO* ItemTables::GetBuffInfo(int32_t buffType) const { return _buffInfoMap.find(buffType); }

const ITEM_GET_PLACE_INFO* ItemTables::GetItemGetPlaceInfo(int32_t itemGetPlaceInfoID) const {
  const ITEM_GET_PLACE_INFO* place = _itemGetPlaceInfoMap.find(itemGetPlaceInfoID);
  if (!place)
    engine::logError("GetItemGetPlaceInfo failed. itemGetPlaceInfoID:" + std::to_string(itemGetPlaceInfoID));
  return place;
}

const ITEM_GET_INFO* ItemTables::GetItemGetInfo(int32_t itemType, int32_t itemInfoID) const {
  return _itemGetInfoMap.find({itemType, currencyOf(itemType) ? -1 : itemInfoID});
}

std::map<int32_t, std::vector<const ITEM_BOOST*>> ItemTables::GetItemBoostData(int32_t itemType) const {
  std::map<int32_t, std::vector<const ITEM_BOOST*>> boosts;
  for (const ITEM_BOOST& row : _dicItemBoost)
    if (row.ItemType == itemType) boosts[row.id].push_back(&row);
  return boosts;
}

int32_t ItemTables::GetRecentItemBoostId() const {
  int32_t recent = 0;
  for (const ITEM_BOOST& row : _dicItemBoost)
    if (TimeWindow{row.startTime, row.endTime}.isOpen(TimeWindow::withEnd)) recent = std::max(recent, row.id);
  return recent;
}

std::span<const ITEM_BOOST_ABILITY> ItemTables::GetItemBoostAbilityList(int32_t itemType,
                                                                        int32_t openId) const {
  const auto* family = itemType == ItemType::ITEM_TYPE_CHARACTER   ? &characterBoosts_
                       : itemType == ItemType::ITEM_TYPE_DICE      ? &diceBoosts_
                       : itemType == ItemType::ITEM_TYPE_SKILLCARD ? &skillCardBoosts_
                       : itemType == ItemType::ITEM_TYPE_GOODS     ? &goodsBoosts_
                                                                   : nullptr;
  if (!family || openId < 0) return {};
  // Most boosts open no ability and say 0, for which there seldom is a file.
  if (openId == 0 && !data::hasTableFile(data::tableName(family->name(), "0"))) return {};
  return family->find(openId);
}

int32_t ItemTables::GetItemBoostAbilityValue(int32_t itemType, int32_t openId, int32_t aType,
                                             int32_t level) const {
  int32_t greatest = 0;
  for (const ITEM_BOOST_ABILITY& ability : GetItemBoostAbilityList(itemType, openId))
    if (ability.abilityType == aType && level >= 1 && level <= std::ssize(ability.abilityValue))
      greatest = std::max(greatest, ability.abilityValue[level - 1]);
  return greatest;
}
