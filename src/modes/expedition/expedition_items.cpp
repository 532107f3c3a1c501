#include "modes/expedition/expedition_items.h"

#include "app/game_global.h"
#include "app/web_data_manager.h"
#include "data/records/equip_flag.h"
#include "data/records/rows_character.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "items/owned/character_order.h"
#include "items/owned/inventory.h"
#include "rules/dice_rules.h"
#include "rules/held_items.h"

using enum Define::ITEM_TYPE::Type;

namespace expeditions {

namespace {

const EXPEDITION_POWER_POINT_INFO& weights() { return *tables()._expeditionPowerPointInfo; }

template <class Points>
int32_t at(const Points& points, int64_t index) {
  return index >= 0 && index < std::ssize(points) ? points[index] : 0;
}

// --- what the player does not wear

bool isSpare(const Character& character) {
  return character.isPlayable() && character.userItemCharacter.seq != global().EquipInfo.character.seq;
}
bool isSpare(const USER_ITEM_DICE& dice) { return dice.seq != global().EquipInfo.dice.seq; }
bool isSpare(const SkillCard& card) {
  return card.skillCardInfo()->equip_flag == EquipFlag::playable &&
         !Inventory::HasSkillCardInDeck(card.seq());
}
bool isSpare(const Goods& goods) {
  return goods._equipFlag() == Define::GOODS_EQUIP_FLAG::EQUIP && !goods.IsEquipped();
}

// Visits the owned items of a type until `visit` answers false. It gets each item and its server's record.
void eachOwned(int32_t itemType, auto&& visit) {
  if (itemType == ITEM_TYPE_CHARACTER) {
    for (const auto& [seq, owned] : inventory()._characterList)
      if (!visit(*owned, owned->userItemCharacter)) return;
  } else if (itemType == ITEM_TYPE_DICE) {
    for (const auto& [seq, owned] : inventory()._diceList)
      if (!visit(*owned, *owned)) return;
  } else if (itemType == ITEM_TYPE_SKILLCARD) {
    for (const auto& owned : inventory()._skillCardList)
      if (!visit(*owned, owned->UserItemSkill())) return;
  } else if (itemType == ITEM_TYPE_GOODS) {
    for (const auto& owned : inventory()._lstGoods)
      if (!visit(*owned, owned->_userItemGoods)) return;
  }
}

bool isFree(const auto& owned, const auto& record) {
  return isSpare(owned) && !ExtensionDefine::whyBanned(record);
}

}  // namespace

// --- power

PowerPoints::PowerPoints(ItemKind itemType) : itemType_(itemType) {
  const auto rank = [this](const auto& ordered) {
    for (const int32_t key : ordered) ranks_.emplace(key, static_cast<int32_t>(ranks_.size()) + 1);
  };
  const auto rankWeek = [this](const std::vector<WeekWinningItem>& week) {
    for (size_t i = 0; i < week.size(); ++i) ranks_.emplace(week[i].ItemGroup, static_cast<int32_t>(i) + 1);
  };
  if (itemType == ITEM_TYPE_CHARACTER) {
    std::set<int32_t, std::greater<>> groups;
    for (const CharacterBookInfo& row : tables()._characterBookInfoList) groups.insert(row.group);
    rank(groups);
    characterGroups_ = util::characterGroups();
  } else if (itemType == ITEM_TYPE_DICE) {
    std::set<int32_t> orders;
    for (const ITEM_DICE& row : tables()._itemDiceMap) orders.insert(row.displayOrder);
    rank(orders);
  } else if (itemType == ITEM_TYPE_SKILLCARD) {
    rankWeek(WebDataManager::instance()._lstSkillWinningInfo);
  } else if (itemType == ITEM_TYPE_GOODS) {
    rankWeek(WebDataManager::instance()._lstGoodsWinningInfo);
  }
}

int32_t PowerPoints::rankPoint(int32_t key) const {
  const auto found = ranks_.find(key);
  return found == ranks_.end() ? 0 : tables().GetExpeditionItemRankPoint(itemType_, found->second);
}

int32_t PowerPoints::GetItemPowerPoint(const LoadoutItem& item) const {
  if (item.itemType != itemType_) return 0;
  if (const auto character = item.character()) return of(*character);
  if (const auto card = item.card()) return of(*card);
  if (const auto goods = item.goods()) return of(*goods);
  const auto dice = item.dice();
  return dice ? of(*dice) : 0;
}

int32_t PowerPoints::of(const Character& character) const {
  const auto group = characterGroups_.find(character.iteminfo_char_ID());
  return character._level() * weights().charLevelPoint + (character._isPlus() ? weights().charPlusFlag : 0) +
         at(weights().charGradePoint, character.grade()) +
         (group == characterGroups_.end() ? 0 : rankPoint(group->second));
}

int32_t PowerPoints::of(const USER_ITEM_DICE& dice) const {
  const ITEM_DICE* row = tables()._itemDiceMap.find(dice.iteminfo_dice_ID);
  return at(weights().diceGradePoint, dice.enchant_value) +
         at(weights().diceTranscendPoint, ExtensionDefine::GetHoleCount(dice) - 1) +
         (row ? rankPoint(row->displayOrder) : 0);
}

int32_t PowerPoints::of(const SkillCard& card) const {
  const ITEM_SKILLCARD& row = *card.skillCardInfo();
  if (row.illusionTime >= 1 || card.limittime() >= 1) return 0;
  const int32_t steps = card.GetTranscendLevel() > 0 ? card.GetTranscendLevel(true) : 0;
  return at(weights().skillGradePoint, row.level - 2) + at(weights().skillTranscendPoint, steps - 1) +
         (card.enchant_ability_id() > 0 ? weights().skillEnchantFlag : 0) +
         (row.IsHologram() ? weights().skillHologramFlag : 0) + rankPoint(row.type);
}

int32_t PowerPoints::of(const Goods& goods) const {
  if (goods.IsTermLimitGoods()) return 0;
  return goods._grade() * weights().goodsGradePoint +
         at(weights().goodsTranscendPoint, goods._transcendGrade() - 1) +
         goods._level() * weights().goodsEnchantPoint +
         (goods.IsHologram() ? weights().goodsHologramPoint : 0) + rankPoint(goods._type());
}

void sortByPower(std::vector<LoadoutItem>& items, ItemKind itemType) {
  const PowerPoints power(itemType);
  std::vector<std::pair<int32_t, LoadoutItem>> ranked;
  for (LoadoutItem& item : items) ranked.emplace_back(power.GetItemPowerPoint(item), std::move(item));
  std::ranges::stable_sort(ranked, std::greater<>(), [](const auto& one) { return one.first; });
  for (size_t i = 0; i < items.size(); ++i) items[i] = std::move(ranked[i].second);
}

// --- which items may go

std::vector<LoadoutItem> candidates(ItemKind itemType) {
  std::vector<LoadoutItem> items;
  const int64_t secondDice = itemType == ITEM_TYPE_DICE ? global().EquipInfo.secondDice.seq : 0;
  eachOwned(itemType, [&](const auto& owned, const auto& record) {
    if (isSpare(owned) && (secondDice < 1 || record.seq != secondDice))
      items.push_back({itemType, record.seq});
    return true;
  });
  sortByPower(items, itemType);
  return items;
}

std::vector<LoadoutItem> freeItems(ItemKind itemType) {
  std::vector<LoadoutItem> items;
  eachOwned(itemType, [&](const auto& owned, const auto& record) {
    if (isFree(owned, record)) items.push_back({itemType, record.seq});
    return true;
  });
  return items;
}

bool hasFree(ItemKind itemType, size_t atLeast) {
  size_t found = 0;
  eachOwned(itemType, [&](const auto& owned, const auto& record) {
    if (isFree(owned, record)) ++found;
    return found < atLeast;
  });
  return found >= atLeast;
}

}  // namespace expeditions
