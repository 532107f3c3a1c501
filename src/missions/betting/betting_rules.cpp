#include "missions/betting/betting_rules.h"

#include "app/game_global.h"
#include "core/time_window.h"
#include "core/tomorrow.h"
#include "data/records/define.h"
#include "data/records/rows_mission.h"
#include "data/tables/data_manager.h"
#include "text/string_manager.h"

using Type = Define::USER_MISSION_TYPE;

namespace betting {

std::optional<int64_t> seasonEnd() {
  const MISSION_BETTING_SCHEDULE& season = missionBets().MissionBettingSchedule;
  const bool isOpen = TimeWindow{season.startTime, season.endTime}.isOpen(TimeWindow::withEnd);
  return isOpen ? std::optional(season.endTime) : std::nullopt;
}

MissionBettingArgs slotsUntil(int64_t endTime) {
  MissionBettingArgs args;
  args.ScheduleEndTime = endTime;
  for (int32_t slot = 1; slot <= MISSION_BETTING_HISTORY::slots; ++slot)
    if (const MissionBettingInfo* row = tables().GetMissionBettingInfoBySlotId(slot))
      (row->LimitVey < 0 ? args.UnlimitedSlotId : args.LimitedSlotId).push_back(row->Slot);
  return args;
}

int64_t MyVey() {
  const int64_t vey = global().WalletInfo.vey_value;
  return std::max<int64_t>(vey / unit * unit - Define::MISSION_BETTING_BASE_VEY, 0);
}

int64_t limitOf(int32_t slot) {
  const MissionBettingInfo* row = tables().GetMissionBettingInfoBySlotId(slot);
  return row && row->LimitVey >= 0 ? row->LimitVey * unit : -1;
}

const USER_MISSION_BETTING_INFO* stakeOf(int32_t slot) {
  const auto& all = missionBets().MissionBettingInfos;
  const auto found = all.find(slot);
  return found == all.end() ? nullptr : &found->second;
}

int64_t maximum(int32_t slot) {
  const int64_t limit = limitOf(slot);
  if (limit < 0) return MyVey();
  const USER_MISSION_BETTING_INFO* stake = stakeOf(slot);
  return std::clamp<int64_t>(limit - (stake ? stake->bettingAccumulateVey : 0), 0, MyVey());
}

bool isOver() { return missionBets().MissionBettingSchedule.endTime - TimeManager::DAY_SEC < now(); }

bool hasResult() {
  return std::ranges::any_of(missionBets().MissionBettingInfos, [](const auto& stake) {
    return stake.second.resetTime >= 1 && stake.second.resetTime < now();
  });
}

Refusal whyNotBet(int32_t slot) {
  if (isOver()) return Refusal::silent();
  if (MyVey() < unit)
    return Refusal::toast("betting_vey_is_deficient_alert",
                          StringManager::GetStringFromMoney(Define::MISSION_BETTING_BASE_VEY));
  return maximum(slot) < unit ? Refusal::toast("cannot_addition_betting_alert") : Refusal();
}

Refusal whyNotBet(int32_t slot, int64_t units) {
  if (const Refusal refusal = whyNotBet(slot)) return refusal;
  return amountOf(units) > maximum(slot) ? Refusal::toast("betting_vey_exceed_alert_desc") : Refusal();
}

int64_t amountOf(int64_t units) {
  constexpr int64_t largest = std::numeric_limits<int64_t>::max();
  return units > largest / unit ? largest : units * unit;
}

MissionManager::Mission missionOf(const MissionBettingInfo& row, int64_t end) {
  MissionInfo mission;
  mission.mission_type = Type::MT_MISSIONBETTING;
  mission.mission_seq = row.Id;
  mission.complete.key = row.MissionType;
  mission.complete.value = row.arg1;
  mission.reward = row.RewardInfo;
  mission.mission_desc = row.missionDescIndex.str();
  mission.end_time = end;
  return std::make_shared<const MissionInfo>(std::move(mission));
}

MissionManager::Missions ownMissions() {
  const MissionManager& missions = missionManager();
  MissionManager::Missions found;
  for (const USER_MISSION_INFO& info : missions.GetUserMissions(Type::MT_MISSIONBETTING))
    if (const auto* row = tables().GetMissionBettingInfo(static_cast<int32_t>(info.mission_seq));
        row && !(info.rval && info.cval >= row->arg1))
      found.push_back(missionOf(*row, tomorrow()));
  std::ranges::stable_sort(found, {}, [&](const auto& mission) { return !missions.CanReceive(*mission); });
  return found;
}

}  // namespace betting
