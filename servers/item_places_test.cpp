// Where the game sends players who ask for an item, they can get it there.
#include "items/info/item_places.h"

#include <gtest/gtest.h>

#include "data/records/define.h"
#include "data/records/lesson_dice.h"
#include "data/records/rows_character.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_powder_mall.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "servers/draws.h"

namespace servers {
namespace {

using enum Define::ITEM_TYPE::Type;
using Place = UIDefine::DIRECT_MOVE_TYPE;
using Items = std::set<std::pair<int32_t, int32_t>>;  // type and id

Items drawnFrom(int32_t mall, int32_t itemType) {
  Items items;
  for (const GACHA_MALL_INFO& product : tables()._gachaMallMap.find(mall))
    for (int32_t buyCount = 0; buyCount <= std::ssize(product.gachaProbID); ++buyCount)
      for (const int32_t table : tablesOf(mall, product, buyCount))
        for (const Prize& prize : prizesOf(mall, table)) items.emplace(itemType, prize.id);
  return items;
}

void add(Items& items, const REWARD_ITEM_INFO& reward) {
  items.emplace(reward.reward_ItemType, reward.reward_iteminfoID);
}

std::map<std::string, Items> offers() {
  std::map<int32_t, Items> all{
      {Place::CHARACTER_DRAW, drawnFrom(GACHA_MALL_INDEX_CHARACTER, ITEM_TYPE_CHARACTER)},
      {Place::SKILLCARD_DRAW, drawnFrom(GACHA_MALL_INDEX_SKILLCARD, ITEM_TYPE_SKILLCARD)},
      {Place::GOODS_DRAW, drawnFrom(GACHA_MALL_INDEX_GOODS, ITEM_TYPE_GOODS)},
      {Place::DICE_DRAW, drawnFrom(GACHA_MALL_INDEX_DICE_DUST, ITEM_TYPE_DICE_DUST)}};
  for (const auto& [type, id] : Items(all[Place::DICE_DRAW]))
    all[Place::DICE_DRAW].emplace(ITEM_TYPE_DICE, id);
  for (const int32_t type : {ITEM_TYPE_DICE_DUST, ITEM_TYPE_DICE})
    all[Place::DICE_DRAW].emplace(type, lessonDice);  // the lesson there gives them
  for (const auto& row : tables()._recommendMallMap.find(RECOMMEND_MALL_INFO::ofShop))
    add(all[Place::SHOP_NO_DOWORK], row.rewardItemInfo);
  for (const auto& row : tables()._powderMallItemProbMap.find(1))
    add(all[Place::POWDER_MALL], row.rewardItemInfo);
  Items& made = all[Place::COMPLETE];
  for (const auto& recipe : tables()._completeItemLimitInfoList) add(made, recipe.rewardInfo);
  for (const auto& recipe : tables()._completeItemNoLimitInfoList) add(made, recipe.rewardInfo);
  for (const auto& chain : tables()._makeItemInfoNoLimitList)
    for (const auto& step : tables()._makeItemDetailInfoMap.find(chain.detailIndex))
      add(made, step.rewardInfo);
  std::map<std::string, Items> byPlace;
  for (const ITEM_GET_PLACE_INFO& place : tables()._itemGetPlaceInfoMap)
    if (const auto found = all.find(place.type); found != all.end())
      byPlace[std::to_string(place.ID)] = found->second;
  return byPlace;
}

TEST(ItemPlaces, LeadWhereTheItemCanBeHad) {
  DataManager::get().LoadData();
  const auto offered = offers();
  int hints = 0;
  const auto check = [&](int32_t type, const auto& table, auto id) {
    for (const auto& row : table)
      if (const auto info = GetItemPlaceInfo(type, row.*id))
        for (const std::string& place : info->_lstItemGetPlaceInfoID)
          if (const auto items = offered.find(place); items != offered.end()) {
            ++hints;
            EXPECT_TRUE(items->second.contains({type, row.*id}))
                << "item " << row.*id << " of type " << type << " at place " << place;
          }
  };
  check(ITEM_TYPE_CHARACTER, tables()._itemCharacterMap, &ITEM_CHARACTER::itemInfoID);
  check(ITEM_TYPE_DICE, tables()._itemDiceMap, &ITEM_DICE::itemInfoID);
  check(ITEM_TYPE_DICE_DUST, tables()._itemDiceDustMap, &ITEM_DICE_DUST::itemInfoID);
  check(ITEM_TYPE_SKILLCARD, tables()._itemSkillCardMap, &ITEM_SKILLCARD::id);
  check(ITEM_TYPE_GOODS, tables()._itemGoodsMap, &ITEM_GOODS::itemInfoID);
  check(ITEM_TYPE_CHARACTER_TICKET, tables()._itemCharacterTicketMap, &ITEM_CHARACTER_TICKET::itemInfoID);
  check(ITEM_TYPE_SKILLCARD_TICKET, tables()._itemSkillcardTicketMap, &ITEM_SKILLCARD_TICKET::itemInfoID);
  check(ITEM_TYPE_GOODS_TICKET, tables()._itemGoodsTicketMap, &ITEM_GOODS_TICKET::iteminfoID);
  check(ITEM_TYPE_RANDOM_BOX, tables()._itemRandomBoxtMap, &ITEM_RANDOM_BOX::itemInfoID);
  check(ITEM_TYPE_SELECT_BOX, tables()._itemSelectionBoxMap, &ITEM_SELECTION_BOX::itemInfoID);
  check(ITEM_TYPE_CRAFT, tables()._item_craft_map, &ITEM_CRAFT::itemInfoID);
  check(ITEM_TYPE_SKILLENCHANT_MATERIAL, tables()._skillEnchantMaterial, &ITEM_SKILL_ENCHANT_MATERIAL::id);
  EXPECT_GT(hints, 100);
}

}  // namespace
}  // namespace servers
