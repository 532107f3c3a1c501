// The smaller kinds of items, boxes, channels, user levels, buffs, where items come from, and boosts. Also
// the look-up that all main kinds of items share.
#pragma once

#include "data/tables/table.h"

struct BUFF_INFO;
struct CHANNEL_GRADE_INFO;
struct CHANNEL_OPEN_INFO;
struct ITEM_BOOST;
struct ITEM_BOOST_ABILITY;
struct ITEM_CHANGE_NICKNAME;
struct ITEM_CHANNEL_TICKET;
struct ITEM_CHARACTER;
struct ITEM_CHARACTER_TICKET;
struct ITEM_DAYPASS;
struct ITEM_DAYPASS_EXTEND;
struct ITEM_DICE;
struct ITEM_DICE_DUST;
struct ITEM_DICE_DUST_TICKET;
struct ITEM_GET_INFO;
struct ITEM_GET_PLACE_INFO;
struct ITEM_GOODS;
struct ITEM_GOODS_TICKET;
struct ITEM_INSTANCE;
struct ITEM_PACKAGE;
struct ITEM_RANDOM_BOX;
struct ITEM_RANDOM_BOX_PROB;
struct ITEM_SELECTION_BOX;
struct ITEM_SKILLCARD;
struct ITEM_SKILLCARD_TICKET;
struct SELECTION_BOX_PROB;
struct USER_LEVEL_INFO;

class ItemTables {
 public:
  // GetItemInfo<ITEM_GOODS>(id): the row, or none. For the types that are listed below.
  template <class Item>
  const Item* GetItemInfo(int32_t itemInfoID) const;

  // What a player can choose from a selection box.
  std::span<const SELECTION_BOX_PROB> GetSelectionBoxProbMap(int32_t itemInfoID) const;
  std::span<const SELECTION_BOX_PROB> GetSelectionBoxProbMapByProbIndex(int32_t probIndex) const;

  const CHANNEL_GRADE_INFO* GetChannelGradeInfo(int32_t playType) const;
  const ITEM_CHANNEL_TICKET* GetChannelTicketItem(int32_t itemID) const;
  int32_t GetChannelTicketItemID(int64_t veyValue) const;  // 0 for none
  std::string GetChannelTicketItemNameIndex(int32_t item_info_id) const;

  // Levels count from 1. Who has less than the first level needs is at level 1.
  const USER_LEVEL_INFO* GetUserLevelInfo(int32_t level) const;
  int32_t GetMaxUserLevel() const;
  int64_t UserLevelToExp(int32_t level) const;
  int32_t ExpToUserLevel(int64_t exp) const;
  bool CheckUserLevelUp(int64_t beforeExp, int64_t afterExp) const;

  const BUFF_INFO* GetBuffInfo(int32_t buffType) const;  // a BUFF_TYPE; copy it to change it
  const ITEM_GET_PLACE_INFO* GetItemGetPlaceInfo(int32_t itemGetPlaceInfoID) const;
  const ITEM_GET_INFO* GetItemGetInfo(int32_t itemType, int32_t itemInfoID) const;

  // `itemType` is a Define::ITEM_TYPE.
  std::map<int32_t, std::vector<const ITEM_BOOST*>> GetItemBoostData(int32_t itemType) const;  // by id
  int32_t GetRecentItemBoostId() const;  // the highest that runs, 0 for none
  std::span<const ITEM_BOOST_ABILITY> GetItemBoostAbilityList(int32_t itemType, int32_t openId) const;
  int32_t GetItemBoostAbilityValue(int32_t itemType, int32_t openId, int32_t aType, int32_t level) const;

  data::TableMap<ITEM_INSTANCE> _itemInstanceMap;
  data::TableMap<ITEM_DAYPASS> _itemDayPassMap;
  data::TableList<ITEM_DAYPASS_EXTEND> _itemDayPassExtendList;
  data::TableMap<ITEM_PACKAGE> _itemPackageMap;
  data::TableMap<ITEM_CHANGE_NICKNAME> _itemChangeNickNameMap;
  data::TableMap<ITEM_CHANNEL_TICKET> _itemChannelTicketMap;
  data::TableMap<ITEM_RANDOM_BOX> _itemRandomBoxtMap;
  data::TableFamily<ITEM_RANDOM_BOX_PROB> _itemRandomBoxProbtMap;  // by prob_index
  data::TableMap<ITEM_SELECTION_BOX> _itemSelectionBoxMap;
  data::TableFamily<SELECTION_BOX_PROB> _selectionBoxProbMap;  // by prob_index
  data::TableMap<CHANNEL_GRADE_INFO> _channelGradeInfoMap;     // by play type
  data::TableRecord<CHANNEL_OPEN_INFO> _channelOpenInfo;
  data::TableList<USER_LEVEL_INFO> _userLevelInfoList;  // the first is level 1
  data::TableMap<BUFF_INFO> _buffInfoMap;
  data::TableMap<ITEM_GET_PLACE_INFO> _itemGetPlaceInfoMap;
  data::TableMap<ITEM_GET_INFO, std::pair<int32_t, int32_t>> _itemGetInfoMap;  // by itemType and itemInfoID
  data::TableList<ITEM_BOOST> _dicItemBoost;

 protected:
  ItemTables();
  ~ItemTables();

 private:
  data::TableFamily<ITEM_BOOST_ABILITY> characterBoosts_;
  data::TableFamily<ITEM_BOOST_ABILITY> diceBoosts_;
  data::TableFamily<ITEM_BOOST_ABILITY> skillCardBoosts_;
  data::TableFamily<ITEM_BOOST_ABILITY> goodsBoosts_;
};

template <>
const ITEM_CHARACTER* ItemTables::GetItemInfo(int32_t itemInfoID) const;
template <>
const ITEM_CHARACTER_TICKET* ItemTables::GetItemInfo(int32_t itemInfoID) const;
template <>
const ITEM_DICE* ItemTables::GetItemInfo(int32_t itemInfoID) const;
template <>
const ITEM_DICE_DUST* ItemTables::GetItemInfo(int32_t itemInfoID) const;
template <>
const ITEM_DICE_DUST_TICKET* ItemTables::GetItemInfo(int32_t itemInfoID) const;
template <>
const ITEM_GOODS* ItemTables::GetItemInfo(int32_t itemInfoID) const;
template <>
const ITEM_GOODS_TICKET* ItemTables::GetItemInfo(int32_t itemInfoID) const;
template <>
const ITEM_INSTANCE* ItemTables::GetItemInfo(int32_t itemInfoID) const;
template <>
const ITEM_SKILLCARD* ItemTables::GetItemInfo(int32_t itemInfoID) const;
template <>
const ITEM_SKILLCARD_TICKET* ItemTables::GetItemInfo(int32_t itemInfoID) const;
