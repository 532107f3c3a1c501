#include "modes/expedition/expedition_loadout.h"

#include "app/game_global.h"
#include "core/build_setting.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/tables/data_manager.h"
#include "items/owned/character_order.h"
#include "items/owned/inventory.h"
#include "modes/expedition/expedition_items.h"
#include "rules/goods_groups.h"

using enum Define::ITEM_TYPE::Type;
using Kind = TournamentItem;

namespace expeditions {

namespace {

constexpr int64_t locked = -1;

// --- the lists

std::vector<LoadoutItem> cardsFor(const Loadout& loadout, int32_t slot) {
  const auto typeAt = [&](int64_t seq) {
    const auto card = inventory().GetSkillCard(seq);
    return card ? card->skillCardInfo()->type : -1;
  };
  const int32_t replaced = typeAt(loadout.skillcardSeq.at(slot));
  std::set<int32_t> types;
  for (const int64_t seq : loadout.skillcardSeq) types.insert(typeAt(seq));
  types.erase(replaced);

  std::vector<LoadoutItem> items = freeItems(ITEM_TYPE_SKILLCARD);
  std::erase_if(items, [&](const LoadoutItem& item) {
    return types.contains(typeAt(item.seq)) || std::ranges::count(loadout.skillcardSeq, item.seq) > 0;
  });
  sortByPower(items, ITEM_TYPE_SKILLCARD);
  return items;
}

// The best grades first.
std::vector<LoadoutItem> charactersFor(const Loadout& loadout) {
  const util::CharacterOrder order;
  std::vector<std::pair<std::array<int64_t, 5>, LoadoutItem>> ranked;
  for (const LoadoutItem& item : freeItems(ITEM_TYPE_CHARACTER))
    if (item.seq != loadout.characterSeq) ranked.emplace_back(order.strengthOf(*item.character()), item);
  std::ranges::stable_sort(ranked, std::greater<>(), [](const auto& one) { return one.first; });
  std::vector<LoadoutItem> items;
  for (auto& [strength, item] : ranked) items.push_back(std::move(item));
  return items;
}

std::vector<LoadoutItem> diceFor(const Loadout& loadout) {
  std::vector<LoadoutItem> items = freeItems(ITEM_TYPE_DICE);
  std::erase_if(items, [&](const LoadoutItem& item) { return item.seq == loadout.diceSeq; });
  sortByPower(items, ITEM_TYPE_DICE);
  return items;
}

std::vector<LoadoutItem> goodsFor(const Loadout& loadout) {
  std::set<int32_t> wornTypes, chosenTypes;
  for (const USER_ITEM_GOODS& one : global().EquipInfo.goodsList.goodsList)
    if (const auto goods = inventory().GetGoods(one.seq)) wornTypes.insert(goods->_type());
  for (const int64_t seq : loadout.goodsSeq)
    if (const auto goods = inventory().GetGoods(seq)) chosenTypes.insert(goods->_type());

  std::map<int32_t, bool> excluded;  // by type
  const auto isExcluded = [&](int32_t type) {
    const auto [known, isNew] = excluded.try_emplace(type, chosenTypes.contains(type));
    if (isNew && !known->second) {
      const std::vector<int32_t> group = tables().GetGoodsEquipGroup(type);
      known->second = std::ranges::any_of(
          group, [&](int32_t other) { return wornTypes.contains(other) || chosenTypes.contains(other); });
    }
    return known->second;
  };
  std::vector<LoadoutItem> items = freeItems(ITEM_TYPE_GOODS);
  std::erase_if(items, [&](const LoadoutItem& item) { return isExcluded(item.goods()->_type()); });
  sortByPower(items, ITEM_TYPE_GOODS);
  return items;
}

}  // namespace

// --- the loadout

Loadout toEdit(const Loadout& saved) {
  Loadout copy = saved;
  std::fill(copy.goodsSeq.begin() + mainGoodsSlots, copy.goodsSeq.end(), locked);
  return copy;
}

Loadout best() {
  Loadout loadout = toEdit({});
  const auto first = [](int32_t itemType) {
    const std::vector<LoadoutItem> items = candidates(itemType);
    return items.empty() ? 0 : items.front().seq;
  };
  loadout.characterSeq = first(ITEM_TYPE_CHARACTER);
  loadout.diceSeq = first(ITEM_TYPE_DICE);

  std::set<int32_t> goodsTypes, cardTypes;
  for (size_t slot = 0; const LoadoutItem& item : candidates(ITEM_TYPE_GOODS)) {
    if (slot == mainGoodsSlots) break;
    const int32_t type = item.goods()->_type();
    if (std::ranges::any_of(typesExcludedBy(type), [&](int32_t other) { return goodsTypes.contains(other); }))
      continue;
    goodsTypes.insert(type);
    loadout.goodsSeq[slot++] = item.seq;
  }
  for (size_t slot = 0; const LoadoutItem& item : candidates(ITEM_TYPE_SKILLCARD)) {
    if (slot == loadout.skillcardSeq.size()) break;
    if (cardTypes.insert(item.card()->skillCardInfo()->type).second) loadout.skillcardSeq[slot++] = item.seq;
  }
  return loadout;
}

bool isComplete(const Loadout& loadout) {
  const auto isFilled = [](int64_t seq) { return seq >= 1; };
  return isFilled(loadout.characterSeq) && isFilled(loadout.diceSeq) &&
         std::all_of(loadout.goodsSeq.begin(), loadout.goodsSeq.begin() + mainGoodsSlots, isFilled) &&
         std::ranges::all_of(loadout.skillcardSeq, isFilled);
}

namespace {

LoadoutItem own(int32_t itemType, int64_t seq) { return {itemType, std::max<int64_t>(seq, 0)}; }

// --- an opponent's items; a place whose item the tables lack stays empty

LoadoutItem itemOf(const ExpeditionCharacter& one) {
  if (!tables()._itemCharacterMap.contains(one.iteminfo_char_ID)) return {};
  const USER_ITEM_CHARACTER record{
      .seq = -1, .iteminfo_char_ID = one.iteminfo_char_ID, .grade = one.grade, .exp = one.exp};
  return LoadoutItem::othersOwn(ITEM_TYPE_CHARACTER, {.character = Character::Create(record)});
}

LoadoutItem diceOf(const rep_expedition_item_info& rival) {
  if (rival.dice.empty()) return {};
  const ExpeditionDice& sent = rival.dice.front();
  if (!tables()._itemDiceMap.contains(sent.iteminfo_dice_ID)) return {};
  USER_ITEM_DICE dice{
      .seq = -1, .iteminfo_dice_ID = sent.iteminfo_dice_ID, .enchant_value = sent.enchant_value};
  dice.hole = {rival.diceHole.hole1, rival.diceHole.hole2, rival.diceHole.hole3};
  size_t next = 1;  // the dice in the sockets follow the one that was sent
  for (size_t hole = 0; hole < dice.hole.size() && next < rival.dice.size(); ++hole)
    if (dice.hole[hole] > 0) dice.dice_id[hole] = rival.dice[next++].iteminfo_dice_ID;
  return LoadoutItem::othersOwn(ITEM_TYPE_DICE, {.dice = dice});
}

LoadoutItem itemOf(const ExpeditionSkillcard& one) {
  if (!tables()._itemSkillCardMap.contains(one.iteminfo_skill_ID)) return {};
  const USER_ITEM_SKILL record{.seq = -1,
                               .iteminfo_skill_ID = one.iteminfo_skill_ID,
                               .grade = one.grade,
                               .limittime = -1,
                               .enchantAbilityID = one.enchant_ability_id,
                               .subEnchantAbilityID = one.subEnchantAbilityID,
                               .transcendExp = one.transcend_exp};
  return LoadoutItem::othersOwn(ITEM_TYPE_SKILLCARD, {.card = SkillCard::Create(record)});
}

LoadoutItem itemOf(const ExpeditionGoods& one) {
  if (!tables()._itemGoodsMap.contains(one.iteminfo_goods_ID)) return {};
  const USER_ITEM_GOODS record{.seq = -1,
                               .iteminfo_ID = one.iteminfo_goods_ID,
                               .grade = one.grade,
                               .exp = one.exp,
                               .transcend_grade = one.transcend_grade,
                               .transcend_ability = one.transcend_ability};
  return LoadoutItem::othersOwn(ITEM_TYPE_GOODS, {.goods = Goods::Create(record)});
}

}  // namespace

ShownLoadout shown(const Loadout& loadout) {
  ShownLoadout all;
  all.character = own(ITEM_TYPE_CHARACTER, loadout.characterSeq);
  all.dice = own(ITEM_TYPE_DICE, loadout.diceSeq);
  for (size_t i = 0; i < all.cards.size(); ++i)
    all.cards[i] = own(ITEM_TYPE_SKILLCARD, loadout.skillcardSeq[i]);
  for (size_t i = 0; i < all.goods.size(); ++i) {
    all.goods[i] = own(ITEM_TYPE_GOODS, loadout.goodsSeq[i]);
    all.isLocked[i] = loadout.goodsSeq[i] < 0;
  }
  return all;
}

ShownLoadout shown(const rep_expedition_item_info& rival) {
  ShownLoadout all;
  if (!rival.character.empty()) all.character = itemOf(rival.character.front());
  all.dice = diceOf(rival);
  for (size_t i = 0; i < std::min(all.cards.size(), rival.skillList.size()); ++i)
    all.cards[i] = itemOf(rival.skillList[i]);
  for (size_t i = 0; i < std::min(all.goods.size(), rival.goodsList.size()); ++i) {
    all.goods[i] = itemOf(rival.goodsList[i]);
    all.isLocked[i] = i >= mainGoodsSlots;
  }
  return all;
}

// --- the places

Refusal whyNotFill(LoadoutSlot slot) {
  return slot.kind == Kind::Goods && slot.index >= mainGoodsSlots ? Refusal::toast("goods_slot_noti_01")
                                                                  : Refusal();
}

LoadoutOffer offer(const Loadout& loadout, LoadoutSlot slot) {
  const auto make = [](int32_t itemType, std::vector<LoadoutItem> items) {
    LoadoutOffer made{.title = listTitle(itemType), .pages = {std::move(items)}};
    if (BuildSetting::_isQA)
      made.note = [power = PowerPoints(itemType)](const LoadoutItem& item) {
        return std::to_string(power.GetItemPowerPoint(item));
      };
    return made;
  };
  switch (slot.kind) {
    case Kind::Character:
      return make(ITEM_TYPE_CHARACTER, charactersFor(loadout));
    case Kind::Dice:
      return make(ITEM_TYPE_DICE, diceFor(loadout));
    case Kind::Goods:
      return make(ITEM_TYPE_GOODS, goodsFor(loadout));
    default:
      return make(ITEM_TYPE_SKILLCARD, cardsFor(loadout, slot.index));
  }
}

Refusal put(Loadout& loadout, LoadoutSlot slot, const LoadoutItem& item) {
  const Refusal clashes = Refusal::toast("s_testMode_Change_Fail");
  if (slot.kind == Kind::Character) {
    loadout.characterSeq = item.seq;
  } else if (slot.kind == Kind::Dice) {
    loadout.diceSeq = item.seq;
  } else if (slot.kind == Kind::SkillCard) {
    const auto card = item.card();
    if (!card) return clashes;
    for (int32_t i = 0; i < std::ssize(loadout.skillcardSeq); ++i) {
      const auto other = i == slot.index ? nullptr : inventory().GetSkillCard(loadout.skillcardSeq[i]);
      if (other && other->skillCardInfo()->equip_group == card->skillCardInfo()->equip_group) return clashes;
    }
    loadout.skillcardSeq.at(slot.index) = item.seq;
  } else {
    const auto goods = item.goods();
    if (!goods) return clashes;
    const std::vector<int32_t> excluded = typesExcludedBy(goods->_type());
    for (const int64_t seq : loadout.goodsSeq)
      if (const auto other = inventory().GetGoods(seq);
          other && std::ranges::count(excluded, other->_type()) > 0)
        return clashes;
    loadout.goodsSeq.at(slot.index) = item.seq;
  }
  return {};
}

}  // namespace expeditions
