/*
 * Holds the rules and sums behind equipping, enchanting, transcending, smelting and selling, apart
 * from any display. The questions about slots read the current equipment afresh at each call.
 * Enchantment and Transcendence work instead on a target and a list of materials, and derive
 * prices, experience and chances from them whenever asked. Nothing here sends a request or changes
 * what the player owns: without() returns a new set of slots and MakeGoods() a piece outside the
 * inventory.
 */
#include "collection/goods/goods_rules.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "rules/goods_groups.h"

namespace {

using Flag = Define::GOODS_EQUIP_FLAG;
using ITEM = Define::ITEM_TYPE;

// `valueOf` may be a member function or a lambda, and an empty list gives 0.
int64_t sum(const GoodsList& list, auto valueOf) {
  int64_t total = 0;
  for (const GoodsPtr& goods : list) total += std::invoke(valueOf, *goods);
  return total;
}

bool areGrouped(const Goods& worn, const Goods& goods) {
  return std::ranges::count(tables().GetGoodsEquipGroup(goods._type()), worn._type()) > 0;
}

// Empty slots are skipped, so `matches` always gets a real piece.
bool anyWorn(auto matches) {
  for (int slot = 0; slot < wearing::slots; ++slot)
    if (const GoodsPtr worn = wearing::in(slot); worn && matches(*worn)) return true;
  return false;
}

}  // namespace

namespace wearing {

// Main slots come first, and the sub slot of main slot n is at n + mainSlots. A value above 0 is a
// piece, 0 an open but empty slot, and a negative one a slot that is not open.
Seqs now() {
  Seqs seqs;
  std::ranges::transform(global().EquipInfo.goodsList.goodsList, seqs.begin(), &USER_ITEM_GOODS::seq);
  return seqs;
}

GoodsPtr in(int slot) { return inventory().GetGoods(now().at(slot)); }

bool excludes(const Goods& worn, const Goods& goods) {
  return std::ranges::count(typesExcludedBy(goods._type()), worn._type()) > 0;
}

bool canReplaceOnly(const Goods& goods) {
  // One worn piece that excludes the new one is enough.
  return anyWorn([&](const Goods& worn) { return excludes(worn, goods); });
}

Refusal whyNot(const Goods& goods, int slot) {
  // A sub slot can be filled only while its main slot holds a piece.
  if (slot >= mainSlots && now()[slot - mainSlots] < 1) return Refusal::toast("goods_slot_noti_02");
  const auto clashes = [&](const Goods& worn) {
    return (worn._type() == goods._type() && worn._group() == goods._group()) || areGrouped(worn, goods);
  };
  const GoodsPtr replaced = in(slot);
  // A clash is allowed if the piece now in this slot is one of those that clash, since the new
  // piece takes its place.
  if (anyWorn(clashes) && !(replaced && clashes(*replaced))) return Refusal::toast("goods_slot_noti_03");
  return {};
}

Seqs without(int slot) {
  Seqs seqs = now();
  seqs.at(slot) = 0;
  // A sub slot cannot stay filled without its main slot, so both are cleared. The test for a piece
  // matters: writing 0 over a negative value would make a closed slot look open.
  if (slot < mainSlots && seqs[slot + mainSlots] > 0) seqs[slot + mainSlots] = 0;
  return seqs;
}

std::string takenOffText(int slot) {
  // Follows without(): taking off a main piece takes its sub piece along, so the text names both.
  // An empty slot gives an empty text.
  const GoodsPtr goods = in(slot), sub = slot < mainSlots ? in(slot + mainSlots) : nullptr;
  if (!goods) return {};
  return sub ? text::of("UNEQUIP_GOODS_2", goods->_star(), goods->_name(), sub->_star(), sub->_name())
             : text::of("UNEQUIP_GOODS", goods->_star(), goods->_name());
}

int openSubSlots() {
  const Seqs seqs = now();
  return int(std::count_if(seqs.begin() + mainSlots, seqs.end(), [](int64_t seq) { return seq >= 0; }));
}

int64_t nextSubSlotPrice() {
  const int open = openSubSlots();
  // The settings for the prices must follow one another: with no sub slot open the first is read,
  // with one open the second. When all are open the price is 0.
  return open < slots - mainSlots ? setting(GLOBAL_DATA::BUY_SLOT_GOODS_1 + open) : 0;
}

}  // namespace wearing

// --- enchanting

Refusal Enchantment::whyNoMore() const {
  if (materials.size() >= mostMaterials) return Refusal::toast("GOODS_ENCHANT_SLOT_MAX");
  // Counts the materials already chosen, so the last one may overshoot the maximum, but none can
  // be added after it.
  if (target->_exp() + exp() >= Goods::MaxExp(target->_id()))
    return Refusal::toast("GOODS_ENCHANT_SLOT_EXP_MAX");
  return {};
}

int64_t Enchantment::exp() const { return sum(materials, &Goods::_enchantExp); }
int64_t Enchantment::fullPrice() const { return sum(materials, &Goods::_enchantPrice); }

int32_t Enchantment::discount() {
  const VIP_INFO* vip = global().curUserVipInfo;
  // No VIP row, or a negative value in it, means no discount.
  return vip ? std::max(vip->discountEnchant_goods, 0) : 0;
}

int64_t Enchantment::price() const {
  // Fractions are cut off: with a discount of 15 and a full price of 990, 85 * 990 * 0.01 is
  // 841.5, so 841 is charged. Without a discount the sum stays in whole numbers.
  return discount() < 1 ? fullPrice() : int64_t(double((100 - discount()) * fullPrice()) * 0.01);
}

int64_t Enchantment::expAfter() const {
  return std::min(target->_exp() + exp(), Goods::MaxExp(target->_id()));
}

std::string Enchantment::levelsAfter() const {
  constexpr size_t excellent = Define::GOODS_ENCHANT_TYPE::GOODS_ENCHANT_EXCELLENT;
  // The rate is a percentage and applies to the materials' experience only, not to what the target
  // already has. At a rate of 50, materials worth 1000 could bring 500 more.
  const auto bonus = int64_t(tables()._goodsDataInfo->enchantRate[excellent].value * 0.01 * double(exp()));
  const int32_t level = Goods::ExpToLevel(target->_id(), expAfter());
  const int32_t best = Goods::ExpToLevel(target->_id(), expAfter() + bonus);
  // A range such as "12~14" appears only if the bonus would reach a higher level; otherwise there
  // is one number.
  return best == level ? std::to_string(level) : text::format("{0}~{1}", level, best);
}

// --- transcending

const GOODS_TRANSCEND* Transcendence::next() const {
  // Null when the table has no row for the following grade, which callers must check.
  return tables()._goodsTranscendMap.find(target->_transcendGrade() + 1);
}

int64_t Transcendence::GetMaterialRate() const {
  return sum(materials, [](const Goods& goods) -> int64_t {
    // A rate fixed for the id takes precedence over the rate for the grade. A piece found in
    // neither table adds 0.
    if (const auto* fixed = tables()._goodsTranscendFixConsumeMap.find(goods._id()))
      return fixed->request_rate;
    const auto* byGrade = tables()._goodsTranscendConsumeMap.find(goods._grade());
    return byGrade ? int64_t(byGrade->request_rate) : 0;
  });
}

int32_t Transcendence::chance() const {
  constexpr int32_t best = Define::MAX_TRANSCEND_ENCHANT_RATE;
  const int64_t given = GetMaterialRate();
  // Leaves before the division if there is no further grade or the materials give nothing.
  if (!next() || given < 1) return 0;
  const auto needed = float(next()->request_rate);
  // More than nine tenths of the needed rate already gives the best chance. If 200 is needed, 190
  // is above 180 and gets it, while 150 gives 75. Rounding up keeps even the smallest contribution
  // from showing as 0.
  return needed * 0.9f < float(given) ? best : int32_t(std::ceil(float(given * 100) / needed));
}

std::map<int32_t, double> abilityChances(std::span<const std::pair<int32_t, int64_t>> weights,
                                         int32_t current) {
  std::map<int32_t, double> chances;
  double total = 0;
  for (const auto& [ability, weight] : weights)
    if (weight != 0 && ability != current) {
      total += double(weight);
      chances.try_emplace(ability, weight);
    }
  for (auto& [ability, chance] : chances) chance = total > 0 ? chance / total : 0;
  return chances;
}

// --- smelting

const OtherItem* freeSmeltTicket(const Goods& goods) {
  // Holograms get no free ticket, even if the inventory holds one that matches.
  if (goods.IsHologram()) return nullptr;
  return inventory().GetOtherItemFreeTicket(Define::FREE_TICKET_ENCHANT_TYPE::FREE_TICKET_ENCHANT_GOODS_SMELT,
                                            goods._id(), goods._grade(), goods._edition());
}

GoodsPtr MakeGoods(int32_t itemInfoID, int32_t transcendGrade, int32_t transcendAbility, int32_t nameTagID) {
  const ITEM_GOODS* row = tables()._itemGoodsMap.find(itemInfoID);
  // An unknown id gives null, so callers must check the result.
  if (!row) return nullptr;
  // The piece has no serial number set here. With a name tag it starts at full experience,
  // otherwise at none.
  return Goods::Create({.iteminfo_ID = itemInfoID,
                        .grade = row->grade,
                        .exp = nameTagID > 0 ? Goods::MaxExp(itemInfoID) : 0,
                        .transcend_grade = transcendGrade,
                        .transcend_ability = transcendAbility,
                        .nameTagID = nameTagID});
}

// --- selling

bool isPickedBy(SellItemSortType type, const Goods& goods, bool withKits) {
  using enum SellItemSortType;
  // These are never picked, whatever the type of sale.
  if (goods._equipFlag() == Flag::EDITION_NAME_KIT || whyHeld(goods)) return false;
  // Must come before the comparison of currencies: this type pays in fragments, not in the piece's
  // own selling currency.
  if (type == Goods_Mastery) return true;
  // All pieces of a sale must be paid in the same currency.
  if (goods._sellPriceType() != currencyOf(type)) return false;
  const bool isKit = goods._equipFlag() == Flag::KIT;
  // Takes pieces of any stars, and kits too, without regard to `withKits`.
  if (type == EvolveMaterial) return true;
  if (type == Goods_3Star) return goods._star() <= 3 && (!isKit || withKits);
  // The stars are an upper limit, so the type for four also picks three and fewer. Unlike the type
  // for three stars, `withKits` here admits enchanting kits only.
  return goods._star() <= (type == Goods_4Star ? 4 : 5) && (!isKit || (withKits && isEnchantKit(goods)));
}

int32_t currencyOf(SellItemSortType type) {
  if (type == SellItemSortType::EvolveMaterial) return ITEM::ITEM_TYPE_MILEAGE_POINT;
  return type == SellItemSortType::Goods_Mastery ? ITEM::ITEM_TYPE_FRAGMENT : ITEM::ITEM_TYPE_GOLD;
}

int64_t fragmentsOf(const Goods& goods) {
  const auto* reward =
      data::firstWhere(tables()._masteryGoodsRewardList, [&](const MASTERY_GOODS_REWARD& row) {
        // Both ends of the range of editions belong to it, and the first row that fits is used.
        return row._editionMin <= goods._edition() && goods._edition() <= row._editionMax;
      });
  // Below six stars a piece yields nothing, even if a row fits its edition.
  return reward && goods._star() >= topStars ? reward->_rewardCount : 0;
}
