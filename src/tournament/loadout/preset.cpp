/*
 * Reads and changes a single loadout, without knowing its stage or tournament. Items travel as
 * LoadoutItem: seq names an owned piece, while a card with a seq below 1 is a lent one, known by
 * its id. whyNotFill judges the place and put judges the item, so a caller that fills a place
 * needs both answers. In goodsSeq a positive value is a piece, 0 an empty place and a negative
 * value a locked one; lockGoods, shown and swap rest on that.
 */
#include "tournament/loadout/preset.h"

#include "data/records/rows_skillcard.h"
#include "items/loadouts/lost_items.h"
#include "rules/goods_groups.h"

namespace preset {

using Kind = TournamentItem;
using enum Define::ITEM_TYPE::Type;

namespace {

int32_t itemTypeOf(TournamentItem::EItem kind) {
  switch (kind) {
    case Kind::SkillCard:
      return ITEM_TYPE_SKILLCARD;
    case Kind::Dice:
      return ITEM_TYPE_DICE;
    case Kind::Goods:
      return ITEM_TYPE_GOODS;
    default:
      return ITEM_TYPE_CHARACTER;
  }
}

LoadoutItem cardAt(const Preset& preset, size_t slot, bool isLent) {
  return isLent ? LoadoutItem{ITEM_TYPE_SKILLCARD, 0, preset.skillcardID[slot]}
                : LoadoutItem{ITEM_TYPE_SKILLCARD, preset.skillcardSeq[slot]};
}

std::shared_ptr<Goods> goodsAt(const Preset& preset, int32_t slot) {
  return preset.goodsSeq[slot] > 0 ? inventory().GetGoods(preset.goodsSeq[slot]) : nullptr;
}

// Two cards clash when their equip_group is equal. exceptSlot is passed over because its card is
// about to be replaced: a card may follow another of its group in the same place, but not sit
// beside it.
bool hasGroup(const Preset& preset, int32_t group, int32_t exceptSlot, bool isLent) {
  for (int32_t slot = 0; slot < std::ssize(preset.skillcardSeq); ++slot) {
    if (slot == exceptSlot) continue;
    const auto card = cardAt(preset, slot, isLent).card();
    if (card && card->skillCardInfo()->equip_group == group) return true;
  }
  return false;
}

// No place is passed over here, unlike in hasGroup: the piece in the very place to be filled
// counts, too, and can keep out its successor.
bool wears(const Preset& preset, int32_t type) {
  const std::vector<int32_t> excluded = typesExcludedBy(type);
  for (int32_t slot = 0; slot < std::ssize(preset.goodsSeq); ++slot)
    if (const auto worn = goodsAt(preset, slot); worn && std::ranges::count(excluded, worn->_type()) > 0)
      return true;
  return false;
}

// isLent picks both the array that is searched for the group and the one that is written, so owned
// and lent cards are not compared with each other.
bool putCard(Preset& preset, int32_t slot, const LoadoutItem& item) {
  const auto card = item.card();
  const bool isLent = item.seq < 1;
  if (!card || hasGroup(preset, card->skillCardInfo()->equip_group, slot, isLent)) return false;
  if (isLent)
    preset.skillcardID[slot] = item.id;
  else
    preset.skillcardSeq[slot] = item.seq;
  return true;
}

bool putGoods(Preset& preset, int32_t slot, const LoadoutItem& item) {
  const auto goods = item.goods();
  if (!goods || wears(preset, goods->_type())) return false;
  preset.goodsSeq[slot] = item.seq;
  return true;
}

}  // namespace

// The leading :: matters, because inside this namespace the bare name would find this very
// function. Helpers that are gone become 0, an empty place.
void dropLost(Preset& preset) {
  ::dropLost(preset);
  for (int64_t& seq : preset.characterSubSeq)
    if (seq > 0 && !inventory().GetCharacter(seq, false)) seq = 0;
}

// Works out each value below 1 anew, old marks included. It has to follow any step that sets
// places to 0, or a locked place would pass for an empty one.
void lockGoods(Preset& preset) {
  for (int32_t slot = 0; slot < std::ssize(preset.goodsSeq); ++slot)
    if (preset.goodsSeq[slot] < 1) preset.goodsSeq[slot] = emptyGoodsSlot(slot);
}

ShownLoadout shown(const Preset& preset, size_t teamPlaces, bool isLent) {
  ShownLoadout all;
  all.character = {ITEM_TYPE_CHARACTER, preset.characterSeq};
  all.dice = {ITEM_TYPE_DICE, preset.diceSeq};
  for (size_t i = 0; i < std::min(teamPlaces, preset.characterSubSeq.size()); ++i)
    all.team.push_back({ITEM_TYPE_CHARACTER, preset.characterSubSeq[i]});
  for (size_t i = 0; i < all.cards.size(); ++i) all.cards[i] = cardAt(preset, i, isLent);
  for (size_t i = 0; i < all.goods.size(); ++i) {
    all.goods[i] = {ITEM_TYPE_GOODS, preset.goodsSeq[i]};
    all.isLocked[i] = preset.goodsSeq[i] < 0;
  }
  return all;
}

LoadoutOffer offer(LoadoutSlot slot, const std::vector<int64_t>& seqs) {
  const int32_t itemType = itemTypeOf(slot.kind);
  std::vector<LoadoutItem> items;
  for (const int64_t seq : seqs) items.push_back({itemType, seq});
  return {.title = listTitle(itemType), .pages = {std::move(items)}};
}

Refusal whyNotFill(const Preset& preset, LoadoutSlot slot) {
  if (slot.kind != Kind::Goods) return {};
  if (!isOwnGoodsSlotOpen(slot.index)) return Refusal::toast("goods_slot_noti_01");
  // If mainGoodsSlots is 4, place 6 can be filled only while place 2 holds a piece that the
  // inventory still finds.
  if (slot.index >= mainGoodsSlots && !goodsAt(preset, slot.index - mainGoodsSlots))
    return Refusal::toast("must_set_main_slot_first");
  return {};
}

Refusal put(Preset& preset, LoadoutSlot slot, const LoadoutItem& item) {
  bool isPut = true;
  switch (slot.kind) {
    case Kind::SkillCard:
      isPut = putCard(preset, slot.index, item);
      break;
    case Kind::Goods:
      isPut = putGoods(preset, slot.index, item);
      break;
    case Kind::Dice:
      preset.diceSeq = item.seq;
      break;
    case Kind::TeamCharacter:
      preset.characterSubSeq.at(slot.index) = item.seq;
      break;
    default:
      preset.characterSeq = item.seq;
      preset.characterSubSeq = {};  // who may help depends on the character
  }
  return isPut ? Refusal() : Refusal::toast("s_testMode_Change_Fail");
}

bool swap(Preset& preset, LoadoutSlot target, LoadoutSlot origin) {
  if (target == origin || target.kind != origin.kind) return false;
  if (target.kind == Kind::SkillCard) {
    std::swap(preset.skillcardSeq.at(target.index), preset.skillcardSeq.at(origin.index));
    std::swap(preset.skillcardID.at(target.index), preset.skillcardID.at(origin.index));
    return true;
  }
  if (target.kind != Kind::Goods) return false;
  // The exchange is tried on a copy, so that a refusal leaves the loadout untouched. Locks are
  // read from the state before, the pairing of places from both.
  Preset after = preset;
  std::swap(after.goodsSeq.at(target.index), after.goodsSeq.at(origin.index));
  // Only the pairs that the two places belong to are checked. With 4 main places and pieces in 0
  // and 1 alone, exchanging 4 and 0 fails, as 4 would be filled over an empty 0; exchanging 4 and
  // 1 passes, as 0 keeps its piece.
  for (const LoadoutSlot& slot : {target, origin}) {
    if (preset.goodsSeq[slot.index] < 0) return false;  // it is locked
    if (slot.index >= mainGoodsSlots && !goodsAt(preset, slot.index - mainGoodsSlots)) return false;
    const int32_t main = slot.index % mainGoodsSlots;
    if (goodsAt(after, main + mainGoodsSlots) && !goodsAt(after, main)) return false;
  }
  preset = after;
  return true;
}

}  // namespace preset
