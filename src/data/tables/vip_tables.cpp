/*
 * Looks up VIP grades, their rewards and the most a match can win. Row order matters here: the
 * rewards are sorted once read, while grades and stakes are walked as they stand and need rising
 * limits.
 */
#include "data/tables/vip_tables.h"

#include "data/records/rows_channel.h"
#include "data/records/rows_mall.h"
#include "data/tables/table_reading.h"

VipTables::VipTables() {
  _vipRewardsList.afterReading(
      [](std::vector<VipRewardsInfo>& rows) { std::ranges::sort(rows, {}, &VipRewardsInfo::display_order); });
}

VipTables::~VipTables() = default;

const VipRewardsInfo* VipTables::GetVipReward(int32_t type) const {
  return data::firstWhere(_vipRewardsList,
                          [&](const VipRewardsInfo& row) { return row.vip_reward_type == type; });
}

int32_t VipTables::GetVipInfoCount() const { return static_cast<int32_t>(_vipInfoList.size()); }

const VIP_INFO* VipTables::ExpToVipInfo(int64_t vipExp) const {
  if (vipExp < 0) return nullptr;
  const VIP_INFO* reached = _vipInfoList.at(0);
  // There is no early exit, as the last row whose limit is met wins: with limits 0, 100 and 500,
  // an exp of 100 gives the second row.
  for (const VIP_INFO& grade : _vipInfoList)
    if (grade.limitVipExp <= vipExp) reached = &grade;
  return reached;
}

int64_t VipTables::GetMatchingRoomVey(int64_t ownVey) const {
  // Starting at the first row makes it the floor: if it begins at 500, a player with 100 still
  // gets its stake.
  int64_t i = 0;
  while (i + 1 < std::ssize(_matchingVeyList) && _matchingVeyList[i + 1].fromVey <= ownVey) ++i;
  return _matchingVeyList[i].gainVeyMax;
}
