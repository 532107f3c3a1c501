/*
 * Works out what the player may buy in the malls, how entries are sorted and when the shop gets
 * its mark. The rules keep hardly any state of their own: they combine an entry and its table row
 * with the player's purchase counts, wallet, level, inventory and pets. ProcessCanBuyAllMall runs
 * them in a fixed order and stops at the first refusal. The mileage shop has its own rules, which
 * also look at the prizes already drawn.
 */
#include "commerce/shared/mall_rules.h"

#include "app/game_global.h"
#include "app/player_status.h"
#include "core/item_terms.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/json_node.h"
#include "data/records/rows_ads.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_pet.h"
#include "data/records/stamp_types.h"
#include "data/tables/data_manager.h"
#include "engine/text_parts.h"
#include "items/owned/inventory.h"
#include "items/wallet_checks.h"
#include "pets/shared/pet_manager.h"
#include "rules/alert_marks.h"
#include "ui/popup_manager.h"

namespace util {

namespace {

using enum Define::ITEM_TYPE::Type;
using enum Define::MALL_TYPE::Type;

// Returns false so that a rule can show its reason and fail in one expression.
bool refuse(const char* key) {
  PopupManager::ShowToastID(key);
  return false;
}

const OtherItem* ownedDecoration(const ALL_MALL_INFO& row) {
  const REWARD_ITEM_INFO& reward = row.rewardItemInfo;
  return reward.reward_ItemType == ITEM_TYPE_DECORATION
             ? inventory().GetOtherItem(reward.reward_ItemType, reward.reward_iteminfoID)
             : nullptr;
}

// An object at namespace scope, so the shop's mark has IsMileageShopNew as a source without anyone
// having to call for it.
const MarkSource affordableBox{Mark::shop, IsMileageShopNew, true};

}  // namespace

// Prices and point limits are listed per purchase, and the last one holds for all later purchases.
// With five prices, a count of 2 gives index 2 and a count of 7 gives 4. The other arrays indexed
// with this must be at least as long as sell_value.
size_t purchaseIndex(const MALL_INFO& mall) {
  constexpr int32_t last = std::tuple_size_v<decltype(ALL_MALL_INFO::sell_value)> - 1;
  return std::clamp(allMall().userInfo(mall).buyCount, 0, last);
}

int32_t neededLadderPoints(const MALL_INFO& mall, const ALL_MALL_INFO& row) {
  return row.lp_limit[purchaseIndex(mall)];
}

bool lacksLadderPoints(const MALL_INFO& mall, const ALL_MALL_INFO& row) {
  const int32_t needed = neededLadderPoints(mall, row);
  // A need of 0 or less is no condition. Exactly the needed points are enough: for 1200, 1199 is
  // too few and 1200 passes.
  return needed > 0 && global().gameRecordInfo.ladder_point < needed;
}

bool isSoldOut(const MALL_INFO& mall) {
  // A limit below 1 means no limit. With a limit of 3, the entry is sold out once the count
  // reaches 3.
  return mall.buyLimit >= 1 && allMall().userInfo(mall).buyCount >= mall.buyLimit;
}

Refusal whyNotOnSale(const MALL_INFO& mall) {
  // The end is tested first, so an entry that is both over and sold out is told as over.
  if (hasEnded(mall.endDate)) return Refusal::toast("shop_0980");
  return isSoldOut(mall) ? Refusal::toast("TIME_OVER_SELLING_ITEM") : Refusal();
}

void tellNothingIsOnSale(const char* why) { PopupManager::ShowToastID(knowsMalls() ? why : "loading"); }

bool isEndless(int64_t endDate) {
  // An end that is 4015 days or more away counts as endless, as does a negative one.
  constexpr int64_t asGoodAsEndless = int64_t{11} * 365 * TimeManager::DAY_SEC;
  return endDate < 0 || endDate - now() >= asGoodAsEndless;
}

bool IsUserTypeCheck(int32_t userType) {
  return userType == Define::USER_STAMP_TYPE::ALL ||
         stampType::includes(userType, global().userStampInfo.type);
}

bool IsOneOfUserTypes(std::string_view userTypes) {
  // One matching type is enough; a list without any types matches nobody.
  return std::ranges::any_of(engine::filledParts(userTypes, ";"),
                             [](std::string_view type) { return IsUserTypeCheck(data::toInt(type)); });
}

const ALL_MALL_INFO* recommendedProduct(const MALL_INFO& entry) {
  // The mall index picks the group and the product ID picks the row within it. The result is null
  // if either is missing.
  return data::firstWhere(tables()._recommendMallMap.find(entry.BytesMallIndex()),
                          [&](const auto& row) { return row.productID == entry.productID; });
}

bool isOwnedDecoration(const ALL_MALL_INFO& row) { return ownedDecoration(row) != nullptr; }
bool isOwnedDecoration(const MALL_INFO& recommended) {
  const ALL_MALL_INFO* row = recommendedProduct(recommended);
  return row && isOwnedDecoration(*row);
}

bool ProcessCanBuyAllMall(const MALL_INFO& mall, const ALL_MALL_INFO& row) {
  if (util::vipGrade() < row.vipGrade) return refuse("s_VIP_level");
  if (IsUserLevelLimitAllMall(row)) return false;
  if (lacksLadderPoints(mall, row)) return refuse("RIZOduv_LP_Buy");
  // A sold-out entry still passes here if its row has `refresh` set.
  if (isSoldOut(mall) && !row.refresh) return refuse("buy_count_error");
  if (isTermOver(mall.endDate)) return refuse("shop_0980");
  return IsCheckInventoryAllMall(mall, row) &&
         CheckWallet(row.sell_ItemType, priceOf(mall, row), mall.mallType == MALL_TYPE_RIZODUV);
}

bool IsUserLevelLimitAllMall(const ALL_MALL_INFO& row) {
  const int32_t level = global().GetMyLevel();
  // Returns true for a player who is shut out. Both bounds are inclusive, and a maxLevel of 0 or
  // less sets no upper bound: with 10 and 20, levels 9 and 21 are shut out.
  return level < row.minLevel || (row.maxLevel > 0 && level > row.maxLevel);
}

bool IsCheckInventoryAllMall(const MALL_INFO& mall, const ALL_MALL_INFO& row) {
  const int32_t type = row.rewardItemInfo.reward_ItemType;
  const bool isPet = type == ITEM_TYPE_PET_EGG || type == ITEM_TYPE_PET;
  if (isPet && pets().AllPetCount() >= tables().PetConfig->inventoryCnt) return refuse("petinventory_full");
  const OtherItem* decoration = ownedDecoration(row);
  // Passes if the reward is no decoration or is not owned yet. An owned one passes while its value
  // is below the limit: with a limit of 1 and a value of 1 it is refused. The toast shows only
  // when both tests fail.
  return !decoration || decoration->value < mall.buyLimit || refuse("buy_count_error");
}

void SortAllMall(std::vector<ADS_MALL_INFO>& list, int32_t mallIndex) {
  enum Place { advertToWatch, product, advertUsedUp };
  // Tuples compare field by field, and false sorts before true. So adverts to watch come first,
  // then products, then used-up adverts; a product with order 9 that is on sale precedes a
  // sold-out one with order 1. Adverts with equal keys keep their order because the sort is
  // stable.
  std::ranges::stable_sort(
      list, {}, [&](const ADS_MALL_INFO& entry) -> std::tuple<Place, bool, bool, int32_t> {
        if (!entry._adsInfo)
          return {product, mallIndex == medalMall && isOwnedDecoration(entry), isSoldOut(entry),
                  entry.displayOrder};
        return {tables().IsAdsMaxRepeatCount(entry._adsInfo->type) ? advertUsedUp : advertToWatch, false,
                false, 0};
      });
}

void UpdateRecommendShopMarkList() {
  std::string seen;
  // Product 75 that ends at 1000 adds "75;1000|". The end is part of the text, so a product
  // offered again with a new end differs from what was saved.
  for (const MALL_INFO& entry : allMall().GetMallInfoList(MALL_TYPE_RECOMMEND, 0))
    seen += std::to_string(entry.productID) + ';' + std::to_string(entry.endDate) + '|';
  Saved<std::string>("RECOMMEND_SHOP_MARK_LIST").set(seen);
}

bool IsRizoduvLimitTime() {
  const VEY_MALL_BUY_LIMIT& limit = *tables()._rizoduvBuyLimit;
  // The window opens prevLimitMin minutes before the reward and lasts durationMin minutes, both
  // ends included. For a reward at 100000 with 30 and 45 minutes, it runs from 98200 to 100900.
  const int64_t start = global().gameRecordInfo.ladderPointReward - int64_t{60} * limit.prevLimitMin;
  const int64_t now = ::now();
  return start <= now && now <= start + int64_t{60} * limit.durationMin;
}

// --- the mileage shop

int64_t GetOwnedPriceCountInMileageShop(const MILEAGE_MALL_INFO& row) {
  if (row.priceType == ITEM_TYPE_MILEAGE_POINT) return global().WalletInfo.mileage_value;
  int64_t count = 0;
  // Adds up all stacks of the price type that have not expired; a priceID of -1 accepts any item
  // of that type. Stacks of 3 and 4 with an expired one of 5 give 7.
  for (const OtherItem* item : inventory().GetOtherItemList(row.priceType))
    if ((row.priceID == -1 || item->iteminfo_ID == row.priceID) && !isTermOver(item->limittime))
      count += item->value;
  return count;
}

bool CanBuyInMileageShop(const MALL_INFO& mall, const MILEAGE_MALL_INFO& row) {
  return GetOwnedPriceCountInMileageShop(row) >= row.mileagePrice[purchaseIndex(mall)] &&
         CanBuyInMileageShopByComplete(mall, row);
}

std::vector<const MILEAGE_MALL_PROB_INFO*> prizesOf(const MILEAGE_MALL_INFO& row) {
  return data::allWhere(tables().MileageMallProbDic, [&](const MILEAGE_MALL_PROB_INFO& prize) {
    return prize.relatedProductID == row.productID;
  });
}

bool CanBuyInMileageShopByComplete(const MALL_INFO& mall, const MILEAGE_MALL_INFO& row) {
  // A box can be bought while at least one of its prizes has not been drawn. With prizes 1, 2 and
  // 3 and 1 and 2 drawn, 3 is left. A box without prizes is never for sale.
  const std::vector<int32_t> drawn = mileageRewardedIds(allMall().userInfo(mall));
  return std::ranges::any_of(prizesOf(row),
                             [&](auto* prize) { return std::ranges::count(drawn, prize->rewardID) == 0; });
}

bool IsMileageShopNew() {
  return std::ranges::any_of(allMall().GetMallInfoList(MALL_TYPE_MILEAGE, 0), [](const MALL_INFO& mall) {
    const MILEAGE_MALL_INFO* row = tables().GetMileageMallInfo(mall.productID);
    return row && isBoxNew(mall, *row);
  });
}

bool isBoxNew(const MALL_INFO& mall, const MILEAGE_MALL_INFO& row) {
  // Boxes priced in mileage points never count as new, even when the player can afford them.
  return row.priceType != ITEM_TYPE_MILEAGE_POINT && CanBuyInMileageShop(mall, row);
}

}  // namespace util
