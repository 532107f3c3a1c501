#include "modes/arena/arena_loadout.h"

#include "app/interleague_manager.h"
#include "core/time_manager.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mode.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "net/messages/arena.h"
#include "rules/dice_rules.h"

namespace arena {

using Kind = TournamentItem;
using enum Define::ITEM_TYPE::Type;

namespace {

const net::Store saved{[](const P_GC_MATCHUP_ARENA_EQUIP& told) {
  InterleagueManager::instance().UserMatchUpEquipInfo = told._info;
}};

const net::Store givenUp{[](const P_GC_MATCHUP_ARENA_GIVEUP&) {
  InterleagueManager::instance()._isGiveUp = 1;
  InterleagueManager::SendWarRecord(web::locked);
}};

const DataManager& tables() { return DataManager::get(); }

bool isOver(int64_t end) { return end >= 1 && end <= TimeManager::GetCurrentUTCTime(); }

bool isFree(const Goods& goods) {
  return !goods._userItemGoods.expeditionLock && goods._equipFlag() == Define::GOODS_EQUIP_FLAG::EQUIP &&
         !goods.IsTrialTime() && !isOver(goods._userItemGoods.limittime);
}

bool isFree(const SkillCard& card) {
  return !card.UserItemSkill().expeditionLock && card.skillCardInfo()->equip_flag == 1 &&
         !isOver(card.limittime());
}

// What an own item must have in common with a lent one.
int32_t sortOf(const LoadoutItem& item) {
  if (const auto card = item.card()) return card->skillCardInfo()->type;
  if (const auto goods = item.goods()) return goods->_type();
  return item.id;
}

// No two items of a loadout have this in common.
int32_t exclusionOf(const LoadoutItem& item) {
  if (const auto card = item.card()) return card->skillCardInfo()->equip_group;
  const auto goods = item.goods();
  return goods ? goods->_type() : -1;
}

std::set<int32_t> lentSorts(int32_t itemType) {
  std::set<int32_t> sorts;
  for (const LoadoutItem& item : lentItems(itemType)) sorts.insert(sortOf(item));
  return sorts;
}

// The greatest key first; equal ones keep their order.
template <class Key>
std::vector<LoadoutItem> sorted(std::vector<LoadoutItem> items, Key keyOf) {
  std::vector<std::pair<decltype(keyOf(LoadoutItem())), LoadoutItem>> keyed;
  for (const LoadoutItem& item : items) keyed.emplace_back(keyOf(item), item);
  std::ranges::stable_sort(keyed, std::greater<>(), [](const auto& one) { return one.first; });
  for (size_t i = 0; i < items.size(); ++i) items[i] = keyed[i].second;
  return items;
}

// --- the best loadout

struct Contender {
  LoadoutItem item;
  int32_t sort;
  std::array<int64_t, 3> strength;  // edition, level, id
  bool isCherished;                 // imprinted or transcended: no lent item pushes it back
};

// Own items first, then each lent one before the first that it beats in anything.
std::vector<LoadoutItem> ranked(const std::vector<Contender>& own, const std::vector<Contender>& lent) {
  std::vector<Contender> all;
  const auto has = [&](int32_t sort) { return std::ranges::count(all, sort, &Contender::sort) > 0; };
  for (const Contender& one : own)
    if (!has(one.sort)) all.push_back(one);
  for (const Contender& one : lent) {
    if (has(one.sort)) continue;
    const auto isBeaten = [&](const Contender& other) {
      for (size_t i = 0; i < one.strength.size(); ++i)
        if (!other.isCherished && one.strength[i] > other.strength[i]) return true;
      return false;
    };
    all.insert(own.empty() ? all.end() : std::ranges::find_if(all, isBeaten), one);
  }
  std::vector<LoadoutItem> items;
  for (const Contender& one : all) items.push_back(one.item);
  return items;
}

Contender contender(const LoadoutItem& item) {
  if (const auto card = item.card()) {
    const ITEM_SKILLCARD& row = *card->skillCardInfo();
    return {item,
            row.type,
            {row.edition, 0, row.id},
            item.seq > 0 && (card->UserItemSkill().imprintLevel > 0 || card->GetTranscendLevel() > 0)};
  }
  const auto goods = item.goods();
  return {item,
          goods->_type(),
          {goods->_edition(), item.seq > 0 ? goods->_level() : Goods::MaxLevel(goods->_id()), goods->_id()},
          item.seq > 0 && (goods->ImprintLevel() > 0 || goods->_transcendGrade() > 0)};
}

std::vector<LoadoutItem> rankedItems(int32_t itemType) {
  const auto strength = [](const LoadoutItem& item) {
    const Contender one = contender(item);
    return std::pair(one.strength[0], one.strength[2]);
  };
  const auto value = [](const LoadoutItem& item) {
    const auto [edition, level, id] = contender(item).strength;
    const auto card = item.card();
    const auto goods = item.goods();
    return std::array<int64_t, 5>{card ? card->UserItemSkill().imprintLevel : goods->ImprintLevel(),
                                  card ? card->GetTranscendLevel() : goods->_transcendGrade(), edition, level,
                                  id};
  };
  std::vector<Contender> own, lent;
  for (const LoadoutItem& item : sorted(ownItems(itemType), value)) own.push_back(contender(item));
  for (const LoadoutItem& item : sorted(lentItems(itemType), strength)) lent.push_back(contender(item));
  return ranked(own, lent);
}

// An own item is taken when it is the lent one's match in everything.
template <class Key>
LoadoutItem better(int32_t itemType, Key keyOf) {
  const auto lent = sorted(lentItems(itemType), keyOf), own = sorted(ownItems(itemType), keyOf);
  if (lent.empty()) return {};
  if (own.empty()) return lent.front();
  const auto best = keyOf(lent.front()), mine = keyOf(own.front());
  for (size_t i = 0; i < best.size(); ++i)
    if (mine[i] < best[i]) return lent.front();
  return own.front();
}

}  // namespace

// --- what there is to choose from

std::vector<LoadoutItem> lentItems(int32_t itemType) {
  std::vector<LoadoutItem> items;
  for (const MATCHUP_ARENA_ITEM_INFO& row : tables().MatchUpArenaList)
    if (const LoadoutItem item{itemType, 0, row._itemId};
        row._itemType == itemType && std::ranges::count(items, item) == 0 && item.isThere())
      items.push_back(item);
  return items;
}

std::vector<LoadoutItem> ownItems(int32_t itemType) {
  const std::set<int32_t> sorts = lentSorts(itemType);
  std::vector<LoadoutItem> items;
  if (itemType == ITEM_TYPE_CHARACTER) {
    for (const auto& [seq, owned] : inventory()._characterList)
      if (!owned->userItemCharacter.expeditionLock && sorts.contains(owned->iteminfo_char_ID()))
        items.push_back({itemType, seq});
  } else if (itemType == ITEM_TYPE_DICE) {
    for (const auto& [seq, owned] : inventory()._diceList)
      if (!owned->expeditionLock && sorts.contains(owned->iteminfo_dice_ID)) items.push_back({itemType, seq});
  } else if (itemType == ITEM_TYPE_GOODS) {
    for (const auto& owned : inventory()._lstGoods)
      if (isFree(*owned) && sorts.contains(owned->_type())) items.push_back({itemType, owned->_seq()});
    return sorted(std::move(items), [](const LoadoutItem& item) {
      const auto goods = item.goods();
      return std::array{goods->_type(), goods->_grade(), goods->_edition(), goods->_transcendGrade()};
    });
  } else {
    for (const auto& owned : inventory()._skillCardList)
      if (isFree(*owned) && sorts.contains(owned->skillCardInfo()->type))
        items.push_back({itemType, owned->seq()});
    return sorted(std::move(items), [](const LoadoutItem& item) {
      const auto card = item.card();
      const ITEM_SKILLCARD& row = *card->skillCardInfo();
      return std::array{row.equip_group, row.level, row.edition, card->GetTranscendLevel()};
    });
  }
  return items;
}

Loadout bestLoadout() {
  Loadout loadout;
  const LoadoutItem character = better(ITEM_TYPE_CHARACTER, [](const LoadoutItem& item) {
    const auto one = item.character();
    return std::array<int64_t, 3>{one->grade(), one->_level(), one->iteminfo_char_ID()};
  });
  loadout.characterSeq = character.seq;
  loadout.characterID = character.id;
  const LoadoutItem dice = better(ITEM_TYPE_DICE, [](const LoadoutItem& item) {
    const auto one = item.dice();
    return std::array<int64_t, 2>{one->enchant_value, one->iteminfo_dice_ID};
  });
  loadout.diceSeq = dice.seq;
  loadout.diceID = dice.id;

  const std::vector<LoadoutItem> goods = rankedItems(ITEM_TYPE_GOODS),
                                 cards = rankedItems(ITEM_TYPE_SKILLCARD);
  for (size_t i = 0; i < std::min(goods.size(), loadout.goodsSeq.size()); ++i)
    if (isOwnGoodsSlotOpen(static_cast<int32_t>(i))) {
      loadout.goodsSeq[i] = goods[i].seq;
      loadout.goodsID[i] = goods[i].id;
    }
  for (size_t i = 0; i < std::min(cards.size(), loadout.skillcardSeq.size()); ++i) {
    loadout.skillcardSeq[i] = cards[i].seq;
    loadout.skillcardID[i] = cards[i].id;
  }
  return loadout;
}

// --- the places

namespace {
std::array<LoadoutItem, 8> goodsOf(const Loadout& loadout) {
  std::array<LoadoutItem, 8> goods;
  for (size_t i = 0; i < goods.size(); ++i)
    goods[i] = {ITEM_TYPE_GOODS, loadout.goodsSeq[i], loadout.goodsID[i]};
  return goods;
}
}  // namespace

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

bool isComplete(const Loadout& loadout) {
  const ShownLoadout all = shown(loadout);
  return all.character.isThere() && all.dice.isThere() &&
         std::ranges::all_of(all.cards, &LoadoutItem::isThere);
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
  P_CG_MATCHUP_ARENA_EQUIP request;
  request._info = loadout;
  return net::send(request);
}

net::Sent NetworkProcess::Send_CG_MATCHUP_ARENA_GIVEUP() { return net::send(P_CG_MATCHUP_ARENA_GIVEUP()); }
