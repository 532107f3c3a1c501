// What wearing, enchanting, transcending and selling allow, cost and promise. The server has the last word.
#pragma once

#include "collection/goods/goods_list.h"
#include "data/records/define.h"

struct OtherItem;

// Four main slots, and after them a sub slot for each. A slot holds the serial number of its piece, 0 while
// it is empty, and a negative number until it is bought.
namespace wearing {

constexpr int mainSlots = Define::MAX_EQUIP_GOODS_HALF, slots = Define::MAX_EQUIP_GOODS;
using Seqs = std::array<int64_t, slots>;

Seqs now();
GoodsPtr in(int slot);
bool excludes(const Goods& worn, const Goods& goods);  // the two can't be worn together
bool canReplaceOnly(const Goods& goods);  // it excludes a worn piece, so it can only take that piece's place
Refusal whyNot(const Goods& goods, int slot);
Seqs without(int slot);  // what is worn without this slot; a main slot also empties its sub slot
std::string takenOffText(int slot);
int openSubSlots();
int64_t nextSubSlotPrice();  // in diamonds; below 1 when none is for sale

}  // namespace wearing

struct Enchantment {
  static constexpr size_t mostMaterials = Define::MAX_ENCHANT_GOODS_SOURCE;
  GoodsPtr target;
  GoodsList materials;

  Refusal whyNoMore() const;
  int64_t exp() const;
  int64_t fullPrice() const;
  static int32_t discount();  // per cent
  int64_t price() const;
  int64_t expAfter() const;
  std::string levelsAfter() const;  // "7", or "7~8" when an excellent result would reach 8
};

struct Transcendence {
  static constexpr size_t mostMaterials = Define::MAX_GOODS_TRANSCEND_MATERIAL_COUNT;
  static constexpr int32_t lastGrade = Define::MAX_TRANSCEND_GRADE;
  GoodsPtr target;
  GoodsList materials;

  const GOODS_TRANSCEND* next() const;  // none at the last grade
  int64_t GetMaterialRate() const;
  int32_t chance() const;  // per cent
};

// The chances of the abilities that a change can bring, from their weights.
std::map<int32_t, double> abilityChances(std::span<const std::pair<int32_t, int64_t>> weights,
                                         int32_t current);

// The player is asked before such a piece is used up or sold.
inline bool isValuable(const Goods& goods) {
  constexpr int32_t valuableStars = 4;
  return goods._star() >= valuableStars;
}

inline int32_t starsAfterSmelt(const Goods& goods) { return std::min(goods._star() + 1, topStars); }
const OtherItem* freeSmeltTicket(const Goods& goods);  // none while an event strengthens this piece
// What a kit makes of the target; not owned. None for an id that no table knows.
GoodsPtr MakeGoods(int32_t itemInfoID, int32_t transcendGrade, int32_t transcendAbility, int32_t nameTagID);

enum class SellItemSortType { Goods_3Star, Goods_4Star, EvolveMaterial, Goods_5Star, Goods_Mastery };
bool isPickedBy(SellItemSortType type, const Goods& goods, bool withKits);
int32_t currencyOf(SellItemSortType type);
int64_t fragmentsOf(const Goods& goods);
