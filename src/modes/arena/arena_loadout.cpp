#include "modes/arena/arena_loadout.h"

#include "app/interleague_manager.h"
#include "core/item_terms.h"
#include "data/records/equip_flag.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mode.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "net/messages/arena.h"

namespace arena {

using Kind = TournamentItem;
using enum Define::ITEM_TYPE::Type;

namespace {

const net::OnMessage saved{[](const P_GC_MATCHUP_ARENA_EQUIP& told) {
  InterleagueManager::instance().UserMatchUpEquipInfo = told._info;
}};

const net::OnMessage givenUp{[](const P_GC_MATCHUP_ARENA_GIVEUP&) {
  InterleagueManager::instance()._isGiveUp = 1;
  InterleagueManager::SendWarRecord(web::locked);
}};

bool isFree(const Goods& goods) {
  return !goods._userItemGoods.expeditionLock && goods._equipFlag() == Define::GOODS_EQUIP_FLAG::EQUIP &&
         !goods.IsTrialTime() && !hasEnded(goods._userItemGoods.limittime);
}

bool isFree(const SkillCard& card) {
  return !card.UserItemSkill().expeditionLock && card.skillCardInfo()->equip_flag == EquipFlag::playable &&
         !hasEnded(card.limittime());
}

// Characters and dice are lent one by one, equipment and cards as a type with all its editions.
int32_t lentTypeOf(const LoadoutItem& item) {
  if (const auto card = item.card()) return card->skillCardInfo()->type;
  if (const auto goods = item.goods()) return goods->_type();
  return item.id;
}

std::set<int32_t> lentTypes(int32_t itemType) {
  std::set<int32_t> types;
  for (const LoadoutItem& item : lentItems(itemType)) types.insert(lentTypeOf(item));
  return types;
}

// Two items with the same value here can't stand in one loadout.
int32_t exclusionOf(const LoadoutItem& item) {
  if (const auto card = item.card()) return card->skillCardInfo()->equip_group;
  const auto goods = item.goods();
  return goods ? goods->_type() : -1;
}

std::array<LoadoutItem, 8> goodsOf(const Loadout& loadout) {
  std::array<LoadoutItem, 8> goods;
  for (size_t i = 0; i < goods.size(); ++i)
    goods[i] = {ITEM_TYPE_GOODS, loadout.goodsSeq[i], loadout.goodsID[i]};
  return goods;
}

}  // namespace

// --- what there is to choose from

std::vector<LoadoutItem> lentItems(ItemKind itemType) {
  std::vector<LoadoutItem> items;
  for (const MATCHUP_ARENA_ITEM_INFO& row : tables().MatchUpArenaList) {
    const LoadoutItem item{itemType, 0, row._itemId};
    if (row._itemType == itemType && std::ranges::count(items, item) == 0 && item.isThere())
      items.push_back(item);
  }
  return items;
}

std::vector<LoadoutItem> ownItems(ItemKind itemType) {
  std::vector<LoadoutItem> items;
  const auto take = [&, types = lentTypes(itemType)](int32_t type, bool isFree, int64_t seq) {
    if (isFree && types.contains(type)) items.push_back({itemType, seq});
  };
  const Inventory& owned = inventory();
  if (itemType == ITEM_TYPE_CHARACTER) {
    for (const auto& [seq, character] : owned._characterList)
      take(character->iteminfo_char_ID(), !character->userItemCharacter.expeditionLock, seq);
  } else if (itemType == ITEM_TYPE_DICE) {
    for (const auto& [seq, dice] : owned._diceList) take(dice->iteminfo_dice_ID, !dice->expeditionLock, seq);
  } else if (itemType == ITEM_TYPE_GOODS) {
    for (const auto& goods : owned._lstGoods) take(goods->_type(), isFree(*goods), goods->_seq());
    std::ranges::stable_sort(items, std::greater(), [](const LoadoutItem& item) {
      const auto goods = item.goods();
      return std::array{goods->_type(), goods->_grade(), goods->_edition(), goods->_transcendGrade()};
    });
  } else {
    for (const auto& card : owned._skillCardList)
      take(card->skillCardInfo()->type, isFree(*card), card->seq());
    std::ranges::stable_sort(items, std::greater(), [](const LoadoutItem& item) {
      const auto card = item.card();
      const ITEM_SKILLCARD& row = *card->skillCardInfo();
      return std::array{row.equip_group, row.level, row.edition, card->GetTranscendLevel(),
                        card->enchant_count()};
    });
  }
  return items;
}

// --- the places

ShownLoadout shown(const Loadout& loadout) {
  ShownLoadout all;
  all.character = {ITEM_TYPE_CHARACTER, loadout.characterSeq, loadout.characterID};
  all.dice = {ITEM_TYPE_DICE, loadout.diceSeq, loadout.diceID};
  for (size_t i = 0; i < all.cards.size(); ++i)
    all.cards[i] = {ITEM_TYPE_SKILLCARD, loadout.skillcardSeq[i], loadout.skillcardID[i]};
  all.goods = goodsOf(loadout);
  for (size_t i = 0; i < all.goods.size(); ++i) {
    all.isLocked[i] = !isOwnGoodsSlotOpen(static_cast<int32_t>(i));
    if (i >= mainGoodsSlots && !all.goods[i - mainGoodsSlots].goods()) all.goods[i] = {};
  }
  return all;
}

bool hasLooseGoods(const Loadout& loadout) {
  const auto goods = goodsOf(loadout);
  for (size_t slot = mainGoodsSlots; slot < goods.size(); ++slot)
    if (goods[slot].goods() && !goods[slot - mainGoodsSlots].goods()) return true;
  return false;
}

LoadoutOffer offer(const Loadout& loadout, LoadoutSlot slot) {
  const ShownLoadout all = shown(loadout);
  const auto make = [](int32_t itemType, std::string_view title, const LoadoutItem& worn) {
    return LoadoutOffer{.title = title, .pages = {lentItems(itemType), ownItems(itemType)}, .worn = worn};
  };
  switch (slot.kind) {
    case Kind::Character:
      return make(ITEM_TYPE_CHARACTER, "matchup_item_ch", all.character);
    case Kind::Dice:
      return make(ITEM_TYPE_DICE, "matchup_item_dice", all.dice);
    case Kind::Goods:
      return make(ITEM_TYPE_GOODS, "matchup_item_goods", all.goods.at(slot.index));
    default:
      return make(ITEM_TYPE_SKILLCARD, "matchup_item_skill", all.cards.at(slot.index));
  }
}

Refusal put(Loadout& loadout, LoadoutSlot slot, const LoadoutItem& item) {
  const ShownLoadout all = shown(loadout);
  const auto isWorn = [&](const auto& places) {
    return std::ranges::any_of(places, [&](const LoadoutItem& other) {
      return other.isThere() && exclusionOf(other) == exclusionOf(item);
    });
  };
  if (slot.kind == Kind::Character) {
    loadout.characterSeq = item.seq;
    loadout.characterID = item.id;
  } else if (slot.kind == Kind::Dice) {
    loadout.diceSeq = item.seq;
    loadout.diceID = item.id;
  } else if (slot.kind == Kind::SkillCard) {
    if (isWorn(all.cards)) return Refusal::toast("ERROR_EQUIP_ITEM");
    loadout.skillcardSeq.at(slot.index) = item.seq;
    loadout.skillcardID.at(slot.index) = item.id;
  } else {
    const bool isSub = slot.index >= mainGoodsSlots;
    if (isWorn(goodsOf(loadout))) return Refusal::toast("ERROR_EQUIP_ITEM");
    if (isSub && all.isLocked.at(slot.index)) return Refusal::toast("goods_slot_noti_01");
    if (isSub && !all.goods[slot.index - mainGoodsSlots].goods()) return Refusal::toast("goods_slot_noti_02");
    loadout.goodsSeq.at(slot.index) = item.seq;
    loadout.goodsID.at(slot.index) = item.id;
  }
  return {};
}

}  // namespace arena

net::Sent NetworkProcess::Send_CG_MATCHUP_ARENA_EQUIP(const USER_MATCHUP_ARENA_EQUIP_INFO& loadout) {
  return net::send(P_CG_MATCHUP_ARENA_EQUIP{._info = loadout});
}

net::Sent NetworkProcess::Send_CG_MATCHUP_ARENA_GIVEUP() { return net::send(P_CG_MATCHUP_ARENA_GIVEUP()); }
