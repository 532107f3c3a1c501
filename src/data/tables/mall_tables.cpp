/*
 * Answers lookups on the malls' tables by key, and draws the gift cards that were not picked. The
 * constructor settles which file or key column a table uses. A lookup then finds its row directly
 * by key, or takes a group or list and scans it for the first match, and hands back a pointer that
 * is null when nothing fits. The gift point methods share one family of rewards grouped by VIP
 * level, and the powder methods go by refresh count, probability group and slot.
 */
#include "data/tables/mall_tables.h"

#include "data/records/rows_attendance.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_powder_mall.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"
#include "engine/random.h"

using data::by;
using data::firstWhere;

// Several tables hold ALL_MALL_INFO rows, so the row type cannot tell them apart and each is given
// its file name here; {0} stands for the tab. Mileage rewards need the pair of product and reward
// as key because one product can have several rewards, and of two rows with the same pair the
// first one stays.
MallTables::MallTables()
    : _rizoduvMap("Vey_Mall_{0}"),
      _mileageOldMallMap("MileageOldMall_{0}"),
      _topazMallMap("TopazMall_{0}"),
      _mileageMallMap(by<&MILEAGE_MALL_INFO::productID>),
      MileageMallProbDic(
          [](const MILEAGE_MALL_PROB_INFO& row) { return std::pair(row.relatedProductID, row.rewardID); },
          data::Repeated::keepsFirst),
      BrickMallList("BrickMall_0", by<&ALL_MALL_INFO::productID>),
      _giftPointMallVipInfo(by<&GIFT_POINT_MALL_VIP_INFO::vipLevel>) {}

MallTables::~MallTables() = default;

const GACHA_MALL_INFO* MallTables::GetGachaMallInfo(int32_t mall_index, int32_t product_id) const {
  return firstWhere(_gachaMallMap.find(mall_index),
                    [&](const GACHA_MALL_INFO& row) { return row.productID == product_id; });
}

const MILEAGE_MALL_INFO* MallTables::GetMileageMallInfo(int32_t productID) const {
  return _mileageMallMap.find(productID);
}

int64_t MallTables::GetLimitUseVey() const { return _rizoduvGradeList[0].limit_use_vey; }

const GIFT_POINT_REWARD_INFO* MallTables::GetGiftPointRewardInfo(int32_t vipLevel, int32_t productID) const {
  return firstWhere(_giftPointRewardMap.find(vipLevel),
                    [&](const GIFT_POINT_REWARD_INFO& row) { return row.productID == productID; });
}

// Rows with showBestItem 0 are left out and the rest ascend by that number: products 1, 2 and 3
// with 2, 0 and 1 give 3, then 1. Equal numbers keep their table order.
std::vector<const GIFT_POINT_REWARD_INFO*> MallTables::GetGiftPointRewardList(int32_t vipLevel) const {
  auto best = data::allWhere(_giftPointRewardMap.find(vipLevel),
                             [](const GIFT_POINT_REWARD_INFO& row) { return row.showBestItem > 0; });
  std::ranges::stable_sort(best, {}, &GIFT_POINT_REWARD_INFO::showBestItem);
  return best;
}

const GIFT_POINT_MALL_VIP_INFO* MallTables::GetGiftPointMallVipInfo(int32_t vipLevel) const {
  return _giftPointMallVipInfo.find(vipLevel);
}

int64_t MallTables::GetGiftPointMallSellValue() const {
  constexpr int64_t priceWithoutTable = 200;
  return _giftPointMallInfo.empty() ? priceWithoutTable : _giftPointMallInfo[0].sellValue;
}

int32_t MallTables::GetGiftPointMallLimitCount() const { return _giftPointMallInfo[0].limitBuyCount; }

std::pair<int32_t, int32_t> MallTables::GetGiftPointFakeRewardProductID(int32_t vipLevel,
                                                                        int32_t exceptProductID) const {
  const auto rewards = _giftPointRewardMap.find(vipLevel);
  // The weight column is a parameter, so both cards are drawn by the same walk but with their own
  // probabilities.
  const auto draw = [&](int32_t GIFT_POINT_REWARD_INFO::* weight, int32_t drawn) {
    int32_t total = 0;
    // The total includes rows that cannot be drawn, because the walk below counts their weights
    // too; both sums must cover the same rows.
    for (const auto& reward : rewards) total += reward.*weight;
    const int32_t at = engine::random::range(0, total);
    int32_t product = 1, reached = 0;
    for (const auto& reward : rewards) {
      reached += reward.*weight;  // what cannot be drawn leaves its share to the next one
      // Stands after the sum and before the assignment, so a skipped row still moves the walk
      // forward but never becomes the result. With weights 10, 0, 10 and product 1 excepted,
      // reached goes 10, 10, 20 and product 3 is taken for every draw up to 20.
      if (reward.*weight < 1 || reward.productID == exceptProductID || reward.productID == drawn) continue;
      // Set before the check, so that the last drawable row also takes the share of skipped rows
      // behind it. If no row can be drawn, product keeps its starting value 1.
      product = reward.productID;
      if (reached >= at) break;
    }
    return product;
  };
  // Nothing has been drawn yet, so the excepted product fills both places. The second draw then
  // leaves out this result as well, which keeps two real products different.
  const int32_t first = draw(&GIFT_POINT_REWARD_INFO::dpItemProb_1, exceptProductID);
  return {first, draw(&GIFT_POINT_REWARD_INFO::dpItemProb_2, first)};
}

const POWDER_MALL_REFRESH_INFO* MallTables::GetPowderMallRefreshInfo(int32_t refresh_count) const {
  const POWDER_MALL_REFRESH_INFO* last =
      _powderMallRefreshInfoList.at(std::ssize(_powderMallRefreshInfoList) - 1);
  // Relies on the last row having the highest refreshCount. With rows for 1 and 3, a count of 9
  // gets row 3, while 2 finds no exact match below and gives null.
  if (!last || refresh_count >= last->refreshCount) return last;
  return firstWhere(_powderMallRefreshInfoList,
                    [&](const POWDER_MALL_REFRESH_INFO& row) { return row.refreshCount == refresh_count; });
}

const POWDER_MALL_ITEM_INFO* MallTables::GetPowderMallItemInfo(int32_t prob_index, int32_t item_index) const {
  const auto items = _powderMallItemProbMap.find(prob_index);
  // An empty group is logged but the search still runs and gives null. An unknown item in a filled
  // group gives null without a log entry.
  if (items.empty())
    engine::logError("[DataManager]GetPowderMallItemInfo fail: " + std::to_string(prob_index));
  return firstWhere(items, [&](const POWDER_MALL_ITEM_INFO& row) { return row.itemIndex == item_index; });
}

const POWDER_MALL_SLOT_INFO* MallTables::GetPowderMallSlotInfo(int32_t slot_index) const {
  // Callers count slots from 0 and the table from 1, so slot 0 matches slotIndex 1. The match is
  // by number, so the order of the rows does not matter.
  return firstWhere(_powderMallSlotInfoList,
                    [&](const POWDER_MALL_SLOT_INFO& row) { return row.slotIndex == slot_index + 1; });
}
