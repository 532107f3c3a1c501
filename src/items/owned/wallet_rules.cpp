/*
 * Tells what the player has room for, can pay and may recover, by comparing the wallet, inventory
 * and other holdings with limits from the tables. Item types that currencyOf knows share one path,
 * through the purse and limit named in their row; the others are told apart in a switch. The two
 * main checks differ on types they don't know: whyNoRoom lets them in, while CheckWalletCost
 * refuses them as payment. The functions only read, so a caller must ask again once the holdings
 * have changed.
 */
#include "items/owned/wallet_rules.h"

#include "app/content_records.h"
#include "app/game_global.h"
#include "app/holdings.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_guild.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_membership.h"
#include "data/records/rows_tip.h"
#include "data/tables/currencies.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/badges.h"
#include "items/owned/inventory.h"
#include "items/owned/research_holdings.h"

using enum Define::ITEM_TYPE::Type;
using enum GLOBAL_DATA::Type;

namespace {

const WALLET_INFO& wallet() { return global().WalletInfo; }

bool holdsPieces(const MEDAL_ITEM_DATA* kind, int32_t itemType, int64_t value) {
  // A kind that the tables don't know counts as not held, so even a cost of 0 is refused.
  const OtherItem* held = kind ? inventory().GetOtherItem(itemType, kind->itemId) : nullptr;
  return held && held->value >= value;
}

}  // namespace

// An empty result means that there is room; otherwise it holds the reason to show.
std::optional<NoRoom> whyNoRoom(ItemKind itemType, int64_t receiveVal, int32_t itemID) {
  const auto within = [&](int64_t limit, int64_t held, NoRoom reason) {
    // Compares with the room left instead of adding to what is held, so a huge receiveVal can't
    // overflow the sum. With a limit of 100 and 90 held, 10 fits and 11 doesn't. A negative
    // holding counts as 0.
    return receiveVal <= limit - std::max<int64_t>(held, 0) ? std::nullopt : std::optional(reason);
  };
  const auto money = [&](GLOBAL_DATA::Type limit, int64_t held, const char* text) {
    return within(setting(limit), held, {text});
  };
  // Currencies are settled here, so the switch sees only the types that have no row among them.
  if (const Currency* currency = currencyOf(itemType))
    return within(setting(currency->limit), wallet().*currency->purse, {currency->full});
  const Inventory& owned = inventory();
  const USER_INVENTORY_COUNT& room = holdings().InventoryCount;
  const BADGE_CONFIG_INFO* season = nullptr;
  switch (itemType) {
    case ITEM_TYPE_DICE_DUST:
      return money(MAX_WALLET_DUST, wallet().dust_value, "s1940");
    case ITEM_TYPE_CHARACTER:
      receiveVal = 1;  // a character's value is its grade
      [[fallthrough]];
    case ITEM_TYPE_CHARACTER_TICKET:
      // Tickets are measured against the room for characters, by their full receiveVal, since that
      // one is set to 1 only for a character.
      return within(room.max_character, owned._characterList.size(), {"s1936", "b1273"});
    case ITEM_TYPE_SKILLCARD:
    case ITEM_TYPE_SKILLCARD_TICKET:
      return within(room.max_skillcard, owned._skillCardList.size(), {"s1936", "b1274"});
    case ITEM_TYPE_GOODS:
    case ITEM_TYPE_GOODS_TICKET:
      return within(room.max_goods, owned._lstGoods.size(), {"s1936", "b1307"});
    case ITEM_TYPE_TIMEBOX:
      // This is a reason without a text, not an empty result, so a time box is refused whatever
      // the amount.
      return NoRoom();
    case ITEM_TYPE_SKILLENCHANT_MATERIAL:
      return within(tables()._skillEnchantInfo->inventoryCount, owned.GetOtherItemCount(itemType, -1),
                    {"s1936", "craft3187"});
    case ITEM_TYPE_SKILLMIX_MILEAGE_POINT:
      // Without a mileage record for this item there is nothing to measure, and the points are let
      // in.
      if (const USER_SKILLCARD_MIX_INFO* mix = skillMixMileage().UserSkillMixInfo(itemID))
        return money(MAX_SKILLMIX_MILEAGE_POINT, mix->mileage, "MAX_SKILL_MIX_MILEAGE_POINT");
      return std::nullopt;
    case ITEM_TYPE_CAPSULE:
      return within(Define::CAPSULE_MAX, researchHoldings().GetResearchCapsuleCount(itemID),
                    {"ERROR_CAPSULE_EXCEEDED"});
    case ITEM_TYPE_BADGE:
      season = tables().GetBadgeConfigInfo();
      // Without a badge config the limit is 0, so any amount above 0 is refused. The tickets below
      // follow the same rule.
      return within(season ? season->badge_max : 0, badges().quantityOf(itemID), {"ERROR_BADGE_EXCEEDED"});
    case ITEM_TYPE_BADGE_GACHA_TICKET:
      season = tables().GetBadgeConfigInfo();
      return within(season ? season->ticket_max : 0, badges().ticketCount(),
                    {"ERROR_BADGE_GACHA_TICKET_EXCEEDED"});
    default:
      return std::nullopt;
  }
}

namespace util {

bool CheckWalletCost(ItemKind itemType, int64_t value) {
  if (currencyOf(itemType)) return GetWalletCount(itemType) >= value;
  switch (itemType) {
    case ITEM_TYPE_MEMBERSHIP_POINT:
      return global().UserMembershipInfo.currentPoint >= value;
    case ITEM_TYPE_MEDAL:
    case ITEM_TYPE_MEDAL_LOWER:
      // Medals and block pieces are inventory items, not purses: the table gives the item id for
      // the type, and the count held under it must cover the cost.
      return holdsPieces(tables().MedalItems.find(itemType), itemType, value);
    case ITEM_TYPE_BLOCK_PIECE:
      return holdsPieces(tables().MapTuningItems.find(itemType), itemType, value);
    default:
      return false;
  }
}

int64_t GetWalletCount(ItemKind itemType) {
  const Currency* currency = currencyOf(itemType);
  // A type that is no currency gives 0, just like an empty purse, so the result alone doesn't tell
  // the two apart.
  return currency ? currency->heldIn(wallet()) : 0;
}

bool IsWalletType(ItemKind itemType) {
  // These types count as wallet types whatever isMoney says of them.
  constexpr int32_t others[] = {ITEM_TYPE_INSTANCE, ITEM_TYPE_CHANNEL_TICKET, ITEM_TYPE_CRAFT,
                                ITEM_TYPE_SKILLENCHANT_MATERIAL, ITEM_TYPE_SKILLENCHANT_TICKET};
  return isMoney(itemType) || std::ranges::count(others, int32_t{itemType}) > 0;
}

bool hasLessVeyThan(int32_t limit) {
  // The table gives the limit in units of a hundred million: 5 stands for 500,000,000. Holding
  // exactly the limit isn't less.
  return wallet().vey_value < tables().GetUiDefineValue(limit) * Define::ONE_HUNDRED_MILLION;
}

int64_t GetRecoverableVey() {
  const CHANNEL_GRADE_INFO* channel = tables().GetChannelGradeInfo(global().gameRecordInfo.lastGameType);
  const VIP_INFO* vip = global().curUserVipInfo;
  // Both the channel of the last game and the player's VIP row must allow recovery. If either is
  // missing, nothing can be recovered.
  const bool recovers = channel && channel->veyRecovery >= 1 && vip && vip->veyRecoveryCount >= 1;
  return recovers ? global().gameRecordInfo.recovery_able_vey : 0;
}

Recharge guildMatches() {
  // The row is used without a null check, so the guild's rank table must be loaded before this is
  // called.
  const RANK_INFO_GUILD& rules = *tables()._rank_info_guild;
  return recharge(rules.limitPlayCount, holdings().userGuildInfo.chargePlayTime, rules.chargePlayCountTime,
                  now());
}
int32_t GetGuildStaminaCount() { return static_cast<int32_t>(guildMatches().count); }

const FREE_CHARGE_LEVEL_INFO& veyLimits() {
  // Static, so that the returned reference stays valid when the player's level has no row.
  static const FREE_CHARGE_LEVEL_INFO none;
  const auto* row = tables()._freeChargeLevelMap.find(global().GetMyLevel());
  return row ? *row : none;
}

int32_t GetUserMaxLevel() { return tables().GetMaxUserLevel(); }
int32_t GetUserLevel(int64_t exp) { return tables().ExpToUserLevel(exp); }
int32_t GetUserGamblerMaxLevel() { return tables().GetMaxUserGamblerLevel(); }
int32_t GetUserGamblerLevel(int64_t exp) { return tables().ExpToUserGamblerLevel(exp); }

}  // namespace util
