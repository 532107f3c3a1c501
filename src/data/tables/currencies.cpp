/*
 * Ties each wallet field to the item type that stands for it, along with its limit, its shop and
 * its text keys. One constant table holds the rows, and each look-up reads it. The whole list goes
 * out through currencies(), dust included, while currencyOf() hides rows that nothing is priced
 * in, and isMoney() builds on that answer.
 */
#include "data/tables/currencies.h"

#include <algorithm>

#include "data/records/define.h"
#include "data/records/diamonds.h"
#include "data/records/rows_item.h"

using enum Define::ITEM_TYPE::Type;
using enum GLOBAL_DATA::Type;

namespace {

using W = WALLET_INFO;
using Shop = UIDefine::DIRECT_MOVE_TYPE;

constexpr Currency table[] = {
    {ITEM_TYPE_CASH, &W::cash_value, MAX_WALLET_CASH, "s1938", "r_low_cash", Shop::SHOP, "p_1003",
     "p_diacount"},
    {ITEM_TYPE_CASH_P, &W::cash_p_value, MAX_WALLET_CASH_P, "s1938", "r_low_cash", Shop::SHOP},
    {ITEM_TYPE_GOLD, &W::gold_value, MAX_WALLET_GOLD, "s1939", "r_low_gold", Shop::SHOP_GOLD, "p_1005",
     "p_goldcount"},
    {ITEM_TYPE_VEY, &W::vey_value, MAX_WALLET_VEY, "s2179", "r_low_vey", Shop::NONE, "p_1004", "p_veycount"},
    {ITEM_TYPE_DUST, &W::dust_value},  // nothing costs it
    {ITEM_TYPE_SOCIAL, &W::social_value, MAX_WALLET_SPOINT, "s1937", "Time_Capsule21", Shop::FRIEND, "p_1006",
     "p_gpcount"},
    {ITEM_TYPE_MILEAGE_POINT, &W::mileage_value, MAX_WALLET_MILEAGE_POINT, "MAX_MILEAGE_POINT",
     "LOW_MILEAGE_POINT"},
    {ITEM_TYPE_MYSTIC_POWDER, &W::mystic_powder_value, MAX_WALLET_MYSTIC_POWDER, "MAX_MYSTIC_POWDER",
     "ERROR_LOW_POWDER_MALL", Shop::NONE, "p_1001", "p_powder"},
    {ITEM_TYPE_TOPAZ, &W::topaz_vlaue, MAX_WALLET_TOPAZ, "MAX_TOPAZ", "LOW_TOPAZ_POINT", Shop::BANNER_MALL},
    {ITEM_TYPE_EVENT_CASH, &W::event_cash, MAX_EVENT_CASH, "MAX_EVENT_CASH", "LOW_EVENT_CASH_POINT"},
};
// Compares sizes: ten rows and the one uncounted field make 11 * 8 = 88 bytes, so a field added to
// the wallet without a row stops the build.
static_assert(
    sizeof(W) == (std::size(table) + 1) * sizeof(int64_t),
    "each field of the wallet needs a row here, but for the mileage of mixing, which recipes count");
static_assert(std::ranges::count(table, nullptr, &Currency::lacking) == 1,
              "all but dust pay for something, and need the limit and the texts of their purse");

}  // namespace

// Both diamond rows give the same number, so a sum of heldIn() over all rows counts diamonds
// twice.
int64_t Currency::heldIn(const WALLET_INFO& wallet) const {
  return itemType == ITEM_TYPE_CASH || itemType == ITEM_TYPE_CASH_P ? diamondsIn(wallet) : wallet.*purse;
}

std::span<const Currency> currencies() { return table; }

const Currency* currencyOf(int32_t itemType) {
  const auto* found = std::ranges::find(table, itemType, &Currency::itemType);
  // The end must be ruled out before `lacking` is read.
  return found == std::end(table) || !found->lacking ? nullptr : found;
}

bool isMoney(int32_t itemType) { return currencyOf(itemType) && itemType != ITEM_TYPE_SOCIAL; }
