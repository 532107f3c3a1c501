/*
 * Works out from table rows what an imprint attempt is, what it costs and how likely it is to
 * succeed, without keeping any state of its own. The mode follows from the target and the
 * material, the price from the mode, and the odds from the material's chance plus the chosen
 * assistance. The list functions order, merge, subtract and value stacks for the shelf and the
 * sale. Merging and subtracting match stacks by seq, so two stacks of the same material stay
 * apart.
 */
#include "collection/shared/imprint_rules.h"

#include "app/game_global.h"
#include "collection/shared/list_order.h"
#include "data/tables/data_manager.h"
#include "items/imprint_info.h"
#include "items/owned/inventory.h"
#include "text/icon_texts.h"

namespace imprint {
namespace {

constexpr int32_t sure = 100;  // percent

int32_t rateOf(const Kind& kind) { return kind.assistance() ? kind.assistance()->rate : 0; }

// A material without a row counts as 0%. Holding the rest to 0..100 means that what is missing to
// 100 is never negative, which odds() and GetCountForMaxProb() build on.
int32_t chanceOf(const Stack& material) {
  const IMPRINT_MATERIAL_INFO* row = imprintMaterial(material.iteminfo_ID);
  return row ? std::clamp(row->successProb, 0, sure) : 0;
}

}  // namespace

const IMPRINT_CONST_INFO* Kind::rules() const {
  return data::firstWhere(tables().ImprintConstInfos, [this](auto& row) { return row.type == type; });
}

const IMPRINT_ASSISTANCE_INFO* Kind::assistance() const {
  return data::firstWhere(tables().ImprintAssistanceInfos,
                          [this](auto& row) { return row.rewardItemInfo.reward_iteminfoID == assistanceId; });
}

std::string Kind::assistanceIcon() const {
  return assistance() ? IconTexts::GetTextureNameFromItemType(assistanceType, assistanceId) : "";
}

Stacks Kind::ownedMaterials() const {
  Stacks owned;
  for (const OtherItem* item : inventory().GetOtherItemList(materialType))
    if (item->iteminfo_ID > 0) owned.push_back(*item);
  return owned;
}

bool Kind::isPayableInPoints() const { return global().UserMembershipInfo.GetBenefits(benefit); }

// Without a material, an imprinted target is up for recovery. With one, the material of the
// present imprint enhances it and a different one replaces it.
Attempt::Mode Attempt::mode() const {
  if (!target) return Mode::idle;
  if (!material) return target->imprintLevel > 0 ? Mode::recovery : Mode::idle;
  if (target->imprintID < 1) return Mode::imprint;
  return material->iteminfo_ID == target->imprintID ? Mode::enhance : Mode::reImprint;
}

std::optional<Price> Attempt::price() const {
  if (mode() == Mode::enhance) {
    // The price of the next level is paid for every try.
    const auto* next = data::firstWhere(tables().ImprintEnhanceInfos,
                                        [this](auto& row) { return row.level - 1 == target->imprintLevel; });
    // At level 1 this is the row of level 2: with a reqValue of 2,000, three tries cost 6,000.
    return next ? std::optional(Price{next->reqType, next->reqID, next->reqValue * tries()}) : std::nullopt;
  }
  const IMPRINT_CONST_INFO* rules = kind.rules();
  if (!rules || mode() == Mode::idle) return {};
  return mode() == Mode::recovery ? Price{rules->recoveryType, rules->recoveryID, rules->recoveryValue}
                                  : Price{rules->reqType, rules->reqID, rules->reqValue};
}

// Assistance raises the chance of the first try to 100%, then that of the next one, as far as it goes.
Attempt::Odds Attempt::odds() const {
  if (!material) return {};
  const int32_t base = chanceOf(*material);
  const int64_t pool = assistance ? assistance->value * rateOf(kind) : 0;
  // Has to come before the division below, whose divisor would be 0 here.
  if (base == sure) return {sure, tries()};
  // From 30% at a rate of 10, 10 units make a pool of 100, and 100 / 70 completes one try. 5 units
  // complete none, so the first try stands at 30 + 50 = 80%.
  const auto certain = int32_t(std::clamp<int64_t>(pool / (sure - base), 0, tries()));
  return {certain > 0 ? sure : int32_t(base + pool), certain};
}

int64_t GetCountForMaxProb(const Attempt& attempt) {
  const int32_t rate = rateOf(attempt.kind);
  // tries() is 0 without a material, so testing it first also protects the dereferences that
  // follow.
  if (rate <= 0 || attempt.tries() <= 0 || !imprintMaterial(attempt.material->iteminfo_ID)) return 0;
  // Rounds up for a single try, then multiplies: from 30% at a rate of 10, 79 / 10 gives 7 units a
  // try, 21 for three.
  return int64_t{attempt.tries()} * ((sure - chanceOf(*attempt.material) + rate - 1) / rate);
}

void sort(Stacks& stacks, int32_t order, int64_t Stack::* age, int32_t firstId) {
  const bool byAge = collection::isByAge(order);
  const int64_t way = collection::directionOf(order);
  std::ranges::stable_sort(stacks, {}, [&](const Stack& stack) {
    const IMPRINT_MATERIAL_INFO* row = imprintMaterial(stack.iteminfo_ID);
    const int64_t rarity = row ? row->rare : 0;
    // false sorts before true, so firstId leads whatever the direction. Ties go by ascending ID in
    // both directions.
    return std::tuple(stack.iteminfo_ID != firstId, way * (byAge ? stack.*age : rarity), stack.iteminfo_ID);
  });
}

void PlusUserItemOther(Stacks& list, const Stack& item) {
  if (const auto held = std::ranges::find(list, item.seq, &Stack::seq); held != list.end())
    held->value += item.value;
  else
    list.push_back(item);
}

void MinusUserItemOther(Stacks& list, const Stack& item) {
  const auto held = std::ranges::find(list, item.seq, &Stack::seq);
  if (held == list.end()) return;
  held->value -= item.value;
  // A stack that is used up leaves the list, so an empty list means that nothing is chosen.
  if (held->value <= 0) list.erase(held);
}

int64_t saleValue(const Stacks& stacks) {
  int64_t total = 0;
  for (const Stack& stack : stacks)
    if (const auto* row = imprintMaterial(stack.iteminfo_ID))
      total += row->subMaterialSellCount * stack.value;
  return total;
}

}  // namespace imprint
