#include "missions/board/mission_manager.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/mission_link.h"
#include "app/player_status.h"
#include "core/program_state.h"
#include "core/time_manager.h"
#include "core/time_window.h"
#include "data/records/define.h"
#include "data/records/rows_ads.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_membership.h"
#include "data/records/rows_mission.h"
#include "data/records/stamp_types.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/corner_widgets.h"
#include "missions/board/mission_packets.h"
#include "platform/front/local_push.h"
#include "rules/alert_marks.h"
#include "rules/refusal.h"
#include "session/ads_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/wait_lock.h"

using Type = Define::USER_MISSION_TYPE;
using Category = Define::MISSION_CATEGORY;
using Log = Define::MISSION_LOG_TYPE;
using Stamp = Define::USER_STAMP_TYPE;
using Mission = MissionManager::Mission;
using Missions = MissionManager::Missions;

namespace {

constexpr int64_t day = TimeManager::DAY_SEC;
constexpr int64_t daysOfPeriod = TimeManager::WEEK_DAY, daysOfPeriodWeeks = 6 * TimeManager::WEEK_DAY;

bool isOneOf(int32_t value, std::initializer_list<int32_t> values) {
  return std::ranges::find(values, value) != values.end();
}

// The type of the main mission that holds parts of this type.
int32_t mainTypeOf(int32_t type) {
  switch (type) {
    case Type::MT_PURCHASE_SUB:
      return Type::MT_PURCHASE_MAIN;
    case Type::MT_PERIOD_SUB:
      return Type::MT_PERIOD_MAIN;
    case Type::MT_BUNDLE_SUB:
      return Type::MT_BUNDLE_MAIN;
    case Type::MT_ITEM_SUB:
      return Type::MT_ITEM_MAIN;
    case Type::MT_PERIOD_WEEKS_SUB:
      return Type::MT_PERIOD_WEEKS_MAIN;
    default:
      return Type::MT_NONE;
  }
}

Missions partsOfDay(const Mission& main, int32_t type, int32_t weekDay) {
  Missions found;
  if (main)
    std::ranges::copy_if(main->missions, std::back_inserter(found), [&](const Mission& part) {
      return part->mission_type == type && (weekDay == MissionManager::allDays || part->week_day == weekDay);
    });
  return found;
}

// The latest day up to today on which parts begin.
int32_t todaysDay(const Mission& main, int64_t start, int64_t lastDay) {
  if (!main) return 1;
  const int64_t passed = (now() - start) / day;
  auto today = static_cast<int32_t>(std::max<int64_t>(std::min(passed + 1, lastDay), 0));
  if (now() < start) return today;
  while (today > 0 &&
         std::ranges::none_of(main->missions, [&](auto& part) { return part->week_day == today; }))
    --today;
  return today;
}

void sortByGroup(Missions& missions) {
  std::ranges::stable_sort(missions, {}, [](const Mission& mission) {
    return std::pair(mission->mission_group, mission->mission_groupseq);
  });
}

MissionInfo missionOf(const GUILD_WEEKDAY_MISSION& row) {
  MissionInfo mission;
  mission.mission_category = Category::MC_PERSONAL_GUILD;
  mission.mission_type = Type::MT_WEEKDAY;
  mission.mission_seq = row.index;
  mission.complete.key = row.completeType;
  mission.complete.value = row.completeArg;
  mission.reward = row.reward;
  mission.mission_title = row.mission_title.str();
  mission.mission_desc = row.mission_desc.str();
  mission.start_time = TimeManager::NowDayTime();
  mission.end_time = mission.start_time + day;
  return mission;
}

int64_t afterWeeks(int64_t time, int64_t weeks) { return time + weeks * TimeManager::WEEK_DAY * day; }

// When a newcomer's four weeks end. The stamps' end is that of the present week.
int64_t lastWeekEnd(const USER_STAMP_INFO& stamp) {
  return afterWeeks(stamp.limitTime, stamp.type == Stamp::NEWBIE_ALL ? 3 : Stamp::NEWBIE_4WEEK - stamp.type);
}

// Calendar missions for all newcomers end with the player's weeks as one, those for single weeks with the present stamp
// card (in the first week with the next one), those for returning players with their stamps, and all others at the time
// that was sent.
int64_t calendarEnd(int32_t requirement, int64_t sent) {
  const USER_STAMP_INFO& stamp = global().userStampInfo;
  if (requirement == Stamp::NEWBIE_ALL) return stampType::isNewcomer(stamp.type) ? lastWeekEnd(stamp) : sent;
  if (stampType::isNewcomer(requirement)) return stampType::trialEnd(stamp.type, stamp.limitTime);
  const bool isForReturning = stampType::hasComeBack(requirement) && stampType::hasComeBack(stamp.type);
  return isForReturning ? stamp.limitTime : sent;
}

// The newcomer's daily mission, of which the device reminds the player.
void updateReminder(const MissionManager& missions) {
  auto& reminder = reminderFacts().newbieMission;
  reminder.reset();
  for (const USER_MISSION_INFO& info : missions.GetUserMissions(Type::MT_NEWBIE_DAILY)) {
    const Mission mission = missions.GetMission({info.mission_type, info.mission_seq});
    if (!mission) continue;
    reminder = {mission->mission_group, info.begin_time, mission->start_second};
    break;
  }
  LocalPushController::SetPushNewbieMission();
}

engine::Routine reloadThen(std::function<void()> then) {
  co_await missionManager().WebGetMissionDatas(missionManager().isIncomplete());
  then();
}

struct Linked final : MissionLink {
  Linked() { use(); }
  void notice(KindOf<Define::MISSION_LOG_TYPE> logType, int64_t seq) override {
    missionManager().Send_CG_NOTICE_USER_MISSION(logType, seq);
  }
  void noticeAlways(KindOf<Define::MISSION_LOG_TYPE> logType) override {
    NetworkProcess::Send_CG_NOTICE_USER_MISSION(logType, -1, -1, -1);
  }
  void sceneEntered(SceneKind scene) override {
    missionManager().Send_CG_NOTICE_USER_MISSION_CHANGE_SCENE(scene);
  }
  void askProgress() override { NetworkProcess::Send_CG_USER_MISSION_LIST(-1, -1); }
  void refresh() override { missionManager().RefreshUserMission(); }
  void reload(const std::function<void()>& then) override { engine::startFree(reloadThen(then), "missions"); }
  int32_t count() const override { return missionManager().MissionInfoCount(); }
} linked;

}  // namespace

// --- loading

engine::Pending MissionManager::WebGetMissionDatas(bool isAskedAgain) {
  // The first answers. Those that are missing may come later.
  struct Load {
    ~Load() { over.cancel(); }
    std::optional<WaitLock> lock;
    size_t left = services;
    bool isFailureTold = false;
    engine::Completion over;
  };
  const auto load = std::make_shared<Load>();
  load->isFailureTold = isAskedAgain;
  if (!isAskedAgain) load->lock.emplace();
  loading_ = load->over;
  const auto store = [load](size_t service) {
    return [load, service](const auto& reply) {
      MissionManager& missions = missionManager();
      if (reply) {
        missions.told_[service].list = reply->lstItem;
        missions.collect();
      }
      missions.told_[service].isCurrent = bool(reply);
      if (!reply.ReceivePacket && !std::exchange(load->isFailureTold, true))
        PopupManager::ShowToastID("web_not_reached");
      if (load->left > 0 && --load->left > 0) return;
      missions.RefreshUserMission();
      load->lock.reset();
      load->over.complete();
    };
  };
  const engine::Pending over = load->over;
  WebNetworkMgr::SendMissions([keep = store(0)](const web::Outcome<PacketReceiveMissions>& reply) {
    if (reply) {
      missionManager().guild_mission_daily_endtime = reply->guild_mission_daily_endtime;
      missionManager().guild_mission_weekly_endtime = reply->guild_mission_weekly_endtime;
    }
    keep(reply);
  });
  WebNetworkMgr::SendPurchaseMissions(store(1));
  WebNetworkMgr::SendGuildSkinMissions(store(2));
  WebNetworkMgr::SendMembershipMissions(store(3));
  WebNetworkMgr::SendItemMissions(store(4));
  return over;
}

void MissionManager::collect() {
  ClearMissionList();
  for (const Told& service : told_)
    for (const Mission& mission : service.list) AddOrUpdateMissionInfo(mission);
}

void MissionManager::ClearMissionList() {
  all_.clear();
  places_.clear();
  _ingameQuestMissionInfoList.clear();
}

bool MissionManager::isDropped(const MissionInfo& mission) const {
  const bool isGuildSkin = mission.mission_type == Type::MT_GUILD_SKIN;
  const int32_t category = mission.mission_category;
  if (!isGuildSkin && (category == Category::MC_HIDDEN ||
                       (category >= Category::MC_MAIL_TYPE_THAX && category <= Category::MC_MAIL_TYPE_CS)))
    return true;
  const bool isGuide = mission.mission_type == Type::MT_GUIDE;
  // Bought missions are kept, because the next ones are only sold while the last are known.
  const bool isBought = mission.mission_type == Type::MT_PURCHASE_MAIN;
  if (rval(mission) && mission.hasGoal() && !isGuide && !isGuildSkin && !isBought &&
      !mission.IsBillingPromotion())
    return true;
  return isGuide && mission.mission_group != GuideMissionGroup;
}

bool MissionManager::AddOrUpdateMissionInfo(const Mission& mission) {
  if (mission->IsIngameQuest() &&
      std::ranges::none_of(_ingameQuestMissionInfoList, [&](const Mission& known) {
        return known->mission_seq == mission->mission_seq;
      })) {
    _ingameQuestMissionInfoList.push_back(mission);
    OnUpdateIngameQuestMissionInfo(mission);
  }
  if (isDropped(*mission)) return false;
  const auto [place, isNew] = places_.try_emplace(mission->key(), all_.size());
  if (isNew)
    all_.push_back(mission);
  else
    all_[place->second] = mission;
  return true;
}

// --- finding definitions

Mission MissionManager::GetMission(const MissionPrimaryKey& key) const {
  if (const int32_t mainType = mainTypeOf(key.type))
    for (const Mission& main : all_)
      if (main->mission_type == mainType)
        for (const Mission& part : main->missions)
          if (part->key() == key) return part;
  const auto place = places_.find(key);
  return place == places_.end() ? nullptr : all_[place->second];
}

Mission MissionManager::firstOf(int32_t missionType) const {
  const auto found = std::ranges::find_if(
      all_, [&](const Mission& mission) { return mission->mission_type == missionType; });
  return found == all_.end() ? nullptr : *found;
}

Missions MissionManager::GetMissionList(int32_t missionType) const {
  Missions found;
  std::ranges::copy_if(all_, std::back_inserter(found),
                       [&](const Mission& mission) { return mission->mission_type == missionType; });
  const int today = TimeManager::NowDayOfWeek();
  const bool isWeekend = today == 0 || today == 6;
  if (missionType != Type::MT_PERSONAL_GUILD || isWeekend) return found;
  for (const GUILD_WEEKDAY_MISSION* row : tables().GetGuildWeekDayMissionList(today))
    found.push_back(std::make_shared<const MissionInfo>(missionOf(*row)));
  return found;
}

Missions MissionManager::GetMissionList(std::initializer_list<int32_t> categories) const {
  Missions found;
  std::ranges::copy_if(all_, std::back_inserter(found), [&](const Mission& mission) {
    if (!isOneOf(mission->mission_category, categories) ||
        isOneOf(mission->mission_type,
                {Type::MT_PERIOD_MAIN, Type::MT_GUILD_DAILY, Type::MT_GUILD_WEEKLY, Type::MT_PURCHASE_MAIN,
                 Type::MT_BUNDLE_MAIN, Type::MT_MEMBERSHIP, Type::MT_ITEM_MAIN}))
      return false;
    if (mission->mission_category == Category::MC_GUIDE && !hasDuelistMissions()) return false;
    return mission->mission_type != Type::MT_CALENDAR || util::CheckedRequirementMission(*mission);
  });
  return found;
}

Missions MissionManager::GetCommonMissionList() const {
  return GetMissionList({Category::MC_SPECIAL_MEGAPHONE, Category::MC_SPECIAL_EVENT, Category::MC_DAILY,
                         Category::MC_NEWBIE, Category::MC_EVENT});
}
Missions MissionManager::GetCommonChainList() const {
  return GetMissionList({Category::MC_SPECIAL_LINK, Category::MC_LINK});
}

bool hasMemberMissions() {
  return global().UserMembershipInfo.GetBenefits(Define::MEMBERSHIP_BENEFITS_TYPE::MISSION) != nullptr;
}

Missions MissionManager::GetMembershipMissionList() const {
  constexpr int32_t classOfOthers = Define::MEMBERSHIP_CLASS_TYPE::CLASS_SS;
  const USER_MEMBERSHIP_INFO& own = global().UserMembershipInfo;
  const int32_t classType = hasMemberMissions() ? own.classType : classOfOthers;
  Missions found;
  std::ranges::copy_if(all_, std::back_inserter(found), [&](const Mission& mission) {
    return mission->mission_type == Type::MT_MEMBERSHIP && mission->membershipGroup == own.groupID &&
           mission->classType == classType;
  });
  return found;
}

Missions MissionManager::GetContentsMissionList() const {
  Missions found = GetMissionList({Category::MC_CONTENTS});
  const Mission current = util::GetContentsMissionInfo();
  if (!current) return found;
  std::erase_if(found, [&](const Mission& mission) {
    return mission->contents.mission_order != current->contents.mission_order ||
           mission->contents.eUserType != current->contents.eUserType ||
           mission->contents.limit_level > global().GetMyLevel();
  });
  sortByGroup(found);
  return found;
}

Mission MissionManager::GetPeriodMainMission() const { return firstOf(Type::MT_PERIOD_MAIN); }
Mission MissionManager::GetPeriodWeeksMainMission() const { return firstOf(Type::MT_PERIOD_WEEKS_MAIN); }

Missions MissionManager::GetPeriodMissionList(int32_t weekDay) const {
  return partsOfDay(GetPeriodMainMission(), Type::MT_PERIOD_SUB, weekDay);
}
Missions MissionManager::GetPeriodWeeksMissionList(int32_t weekDay) const {
  return partsOfDay(GetPeriodWeeksMainMission(), Type::MT_PERIOD_WEEKS_SUB, weekDay);
}

int32_t MissionManager::GetTodaysDayNumOfPeriod() const {
  const Mission main = GetPeriodMainMission();
  return todaysDay(main, main ? start_time(*main) : 0, daysOfPeriod);
}
int32_t MissionManager::GetTodaysDayNumOfPeriodWeeks() const {
  const Mission main = GetPeriodWeeksMainMission();
  return todaysDay(main, main ? start_time(*main) : 0, daysOfPeriodWeeks);
}

bool MissionManager::IsPeriodMissionTime() const {
  const Mission main = GetPeriodMainMission();
  return main && TimeWindow{start_time(*main), end_time(*main)}.isOpen(TimeWindow::withoutEnd);
}

Mission MissionManager::GetPurchaseMainMission(int32_t purchaseGroup) const {
  for (const Mission& mission : all_)
    if (mission->mission_type == Type::MT_PURCHASE_MAIN && mission->purchase_group == purchaseGroup)
      return mission;
  return nullptr;
}

Missions MissionManager::GetPurchaseMissionList(int32_t purchaseGroup) const {
  return partsOfDay(GetPurchaseMainMission(purchaseGroup), Type::MT_PURCHASE_SUB, allDays);
}

Mission MissionManager::GetNextPurchaseMission() const {
  Mission next;
  for (const Mission& mission : all_)
    if (mission->mission_type == Type::MT_PURCHASE_MAIN &&
        mission->purchase_group > global().privilegeInfo.purchase_mission &&
        (!next || mission->purchase_group < next->purchase_group))
      next = mission;
  return next;
}

bool MissionManager::IsProgressingPurchaseMission() const {
  const int32_t bought = global().privilegeInfo.purchase_mission;
  const Mission main = bought > 0 ? GetPurchaseMainMission(bought) : nullptr;
  return main && userInfo(*main) && IsValidMission(*main);
}

bool MissionManager::CanBuyPurchaseMission() const {
  const Mission next = GetNextPurchaseMission();
  if (!next || (next->limitlevel >= 1 && global().GetMyLevel() < next->limitlevel)) return false;
  const int32_t bought = global().privilegeInfo.purchase_mission;
  return bought <= 0 || GetPurchaseMainMission(bought);
}

// --- the player's progress

void MissionManager::AddOrUpdateUserMissionInfo(const USER_MISSION_INFO& info, int32_t optionValue) {
  const auto [found, isNew] = progress_.try_emplace({info.mission_type, info.mission_seq}, info);
  USER_MISSION_INFO& held = found->second;
  if (!isNew) {
    held.cval = info.cval;
    held.rval = info.rval;
    if (info.mission_type == Type::MT_RANKER) held.begin_time = info.begin_time;
  }
  if (optionValue != -1) held.option_value = optionValue;
}

void MissionManager::AddOrUpdateUserMissionInfo(const USER_RESERVED_MISSION_INFO& info, int32_t optionValue) {
  const auto [found, isNew] = reserved_.try_emplace({info.mission_type, info.complete_type}, info);
  USER_RESERVED_MISSION_INFO& held = found->second;
  if (!isNew) {
    held.cval = info.cval;
    held.cseqs = info.cseqs;
    held.rseqs = info.rseqs;
    if (info.mission_type == Type::MT_RANKER) held.begin_time = info.begin_time;
  }
  if (optionValue != -1) held.option_value = optionValue;
}

void MissionManager::AddOrUpdateUserMissionGuideExtraReward(const USER_MISSION_GUIDE_EXTRA_REWARD& reward) {
  if (reward.mission_seq < 1) return;
  const auto held = std::ranges::find(_lstUserMissionGuideExtraReward, reward.mission_seq,
                                      &USER_MISSION_GUIDE_EXTRA_REWARD::mission_seq);
  if (held == _lstUserMissionGuideExtraReward.end())
    _lstUserMissionGuideExtraReward.push_back(reward);
  else
    held->rewarded_time = reward.rewarded_time;
}

bool MissionManager::RemoveMission(int32_t missionType, int64_t missionSeq) {
  return progress_.erase({missionType, missionSeq}) > 0;
}

const USER_MISSION_INFO* MissionManager::GetUserMission(const MissionPrimaryKey& key) const {
  const auto found = progress_.find(key);
  return found == progress_.end() ? nullptr : &found->second;
}

std::vector<USER_MISSION_INFO> MissionManager::GetUserMissions(int32_t missionType) const {
  std::vector<USER_MISSION_INFO> found;
  for (const auto& [key, info] : progress_)
    if (key.type == missionType) found.push_back(info);
  return found;
}

const USER_RESERVED_MISSION_INFO* MissionManager::userReservedInfo(const MissionInfo& mission) const {
  const auto found = reserved_.find(mission.reservedKey());
  return found == reserved_.end() ? nullptr : &found->second;
}

int64_t MissionManager::cval(const MissionInfo& mission) const {
  const auto* info = userInfo(mission);
  return info ? info->cval : 0;
}
bool MissionManager::rval(const MissionInfo& mission) const {
  const auto* info = userInfo(mission);
  return info && info->rval;
}
int32_t MissionManager::optionValue(const MissionInfo& mission) const {
  const auto* info = userInfo(mission);
  return info ? info->option_value : 0;
}

int64_t MissionManager::r_cval(const MissionInfo& mission) const {
  const auto* info = userReservedInfo(mission);
  return info && info->IsValidSeq(mission.mission_seq) ? info->cval : 0;
}
int64_t MissionManager::r_rval(const MissionInfo& mission) const {
  const auto* info = userReservedInfo(mission);
  if (!info) return -1;
  return info->IsRewardSeq(mission.mission_seq) ? 0 : mission.mission_seq;
}

int32_t MissionManager::GetLastClearChallengeRank() const {
  for (const int32_t rank : {1, 2, 3})
    if (const auto* info = GetUserMission({Type::MT_RANKER, rank}); info && info->rval) return rank;
  return 0;
}

// --- rules

int64_t MissionManager::start_time(const MissionInfo& mission) const {
  if (!isOneOf(mission.mission_type, {Type::MT_PURCHASE_MAIN, Type::MT_PURCHASE_SUB, Type::MT_NEWBIE_DAILY}))
    return mission.start_time;
  const auto* info = userInfo(mission);
  return info ? info->begin_time : 0;
}

int64_t MissionManager::end_time(const MissionInfo& mission) const {
  switch (mission.mission_type) {
    case Type::MT_PURCHASE_SUB: {
      const auto* main = GetUserMission({Type::MT_PURCHASE_MAIN, mission.mainSeq});
      return (main ? main->begin_time : 0) + mission.days * day;
    }
    case Type::MT_PURCHASE_MAIN:
      return start_time(mission) + mission.days * day;
    case Type::MT_NEWBIE_DAILY:
      return start_time(mission) + mission.end_second - mission.start_second;
    case Type::MT_CONTENTS:
      return util::GetNewbieEndTimeByContentsMission(mission.end_second);
    case Type::MT_CALENDAR:
      return calendarEnd(mission.requirement_type, mission.end_time);
    default:
      return mission.end_time;
  }
}

bool MissionManager::isAtGoal(const MissionInfo& mission) const {
  return mission.hasGoal() && cval(mission) == mission.complete.value;
}

bool MissionManager::isLastRewardWaiting(const MissionInfo& main) const {
  return !rval(main) && std::ranges::all_of(main.missions, [&](const Mission& part) { return rval(*part); });
}

bool MissionManager::IsValidMission(const MissionInfo& mission) const {
  constexpr int64_t early = 5;  // seconds, in which the server has already begun to count
  if (rval(mission)) return false;
  switch (mission.mission_type) {
    case Type::MT_GUILD_DAILY:
    case Type::MT_GUILD_WEEKLY:
    case Type::MT_MEMBERSHIP:
      break;
    case Type::MT_PURCHASE_MAIN:
    case Type::MT_PURCHASE_SUB:
      if (now() >= end_time(mission)) return false;
      break;
    case Type::MT_CONTENTS: {
      const int64_t begin = util::GetContentMissionStampStart();
      if (now() >= end_time(mission) || now() < begin + mission.start_second ||
          (mission.end_second >= 1 && now() > begin + mission.end_second))
        return false;
      break;
    }
    default:
      if (start_time(mission) > now() + early || now() >= end_time(mission)) return false;
  }
  return mission.requirement_type == 0 || userInfo(mission);
}

bool MissionManager::CanShowMission(const MissionInfo& mission) const {
  return mission.hasGoal() && !rval(mission) &&
         (mission.mission_type == Type::MT_GUILD_SKIN || IsValidMission(mission));
}

// A new member has to wait for the guild's rewards, and the longest for those of the weekday.
static bool isMemberTooNew(const MissionInfo& mission) {
  if (!guild()._ownerInfo) return false;
  if (mission.mission_type == Type::MT_WEEKDAY) return bool(guild().whyNoDispatch());
  return isOneOf(mission.mission_type, {Type::MT_GUILD_DAILY, Type::MT_GUILD_WEEKLY, Type::MT_PERSONAL_GUILD,
                                        Type::MT_GUILD_SKIN}) &&
         guild().whyNoActivity();
}

bool MissionManager::IsRewardPossibleMission(const MissionInfo& mission) const {
  return CanShowMission(mission) && IsCompleted(mission) && !isMemberTooNew(mission);
}

bool MissionManager::IsReservedRewardReady(const MissionInfo& mission) const {
  return r_rval(mission) != 0 && r_cval(mission) >= mission.complete.value;
}

// The server tells the progress of these missions in the reserved values only.
bool MissionManager::IsPeriodWeeksRewardPossible(const MissionInfo& mission) const {
  return IsReservedRewardReady(mission) && mission.week_day <= GetTodaysDayNumOfPeriodWeeks();
}

std::optional<MissionManager::Progress> MissionManager::GetCompleteValue(const MissionInfo& mission) const {
  if (!mission.hasGoal()) return {};
  const auto upTo = [&](int64_t max) { return Progress{std::min(cval(mission), max), max}; };
  enum Shown : int32_t { whetherDone, usualAmount, secondAmount };  // MISSION_CVAL_EXCEPTION::arg
  const auto* exception = tables()._dicMissionCvalException.find(mission.complete.key);
  const int32_t shown = exception ? exception->arg : usualAmount;
  if (shown == whetherDone) return Progress{IsCompleted(mission) ? 1 : 0, 1};
  return upTo(shown == secondAmount ? mission.completeExt : mission.complete.value);
}

std::span<const MissionManager::AdvertSet> MissionManager::advertSets() {
  using Ad = ADVERTISING_TYPE;
  static constexpr AdvertSet sets[] = {
      {Ad::AD_NORMAL_MISSION_PLAY_INGAME, Ad::AD_MISSION_ADD_1, Ad::AD_MISSION_ADD_2, Ad::AD_MISSION_ADD_3},
      {Ad::AD_NORMAL_MISSION_SHOW_ADS, Ad::AD_NORMAL_MISSION_SHOW_ADS_ADD_1,
       Ad::AD_NORMAL_MISSION_SHOW_ADS_ADD_2, Ad::AD_NORMAL_MISSION_SHOW_ADS_ADD_3}};
  return sets;
}

// --- rewards that wait

int32_t MissionManager::countRewards(const Missions& missions) const {
  return static_cast<int32_t>(std::ranges::count_if(
      missions, [&](const Mission& mission) { return IsRewardPossibleMission(*mission); }));
}

// In a chain only the first mission that is shown counts.
int32_t MissionManager::countChains(const Missions& missions, int32_t category) const {
  int32_t count = 0;
  std::vector<int32_t> groups;
  for (const Mission& mission : missions) {
    if (!CanShowMission(*mission)) continue;
    const bool isLater =
        mission->mission_category == category && std::ranges::count(groups, mission->mission_group);
    if (!isLater && IsRewardPossibleMission(*mission)) ++count;
    groups.push_back(mission->mission_group);
  }
  return count;
}

int32_t MissionManager::GetRewardPossibleMissionCount() const {
  const auto readySets = std::ranges::count_if(advertSets(), [](const AdvertSet& adverts) {
    return std::ranges::any_of(adverts, AdsManager::isMissionReached);
  });
  return static_cast<int32_t>(readySets) + countRewards(GetCommonMissionList()) +
         countRewards(GetCommonChainList());
}

int32_t MissionManager::GetRewardPossiblePeriodMissionCount(int32_t weekDay) const {
  Missions missions = GetPeriodMissionList(weekDay);
  std::erase_if(missions, [today = GetTodaysDayNumOfPeriod()](auto& part) { return part->week_day > today; });
  return countRewards(missions);
}

int32_t MissionManager::GetRewardPossiblePeriodWeeksMissionCount(int32_t weekDay) const {
  return static_cast<int32_t>(
      std::ranges::count_if(GetPeriodWeeksMissionList(weekDay),
                            [this](const Mission& part) { return IsPeriodWeeksRewardPossible(*part); }));
}

int32_t MissionManager::GetRewardPossiblePurchaseMissionCount() const {
  return countRewards(GetPurchaseMissionList(global().privilegeInfo.purchase_mission));
}

int32_t MissionManager::GetContentsMissionRewardPossibleMissionCount() const {
  if (!util::CanContentsMission()) return 0;
  return countChains(GetContentsMissionList(), Category::MC_CONTENTS);
}

int32_t MissionManager::GetMembershipMissionRewardPossibleMissionCount() const {
  if (!hasMemberMissions()) return 0;
  Missions missions = GetMembershipMissionList();
  sortByGroup(missions);
  return countChains(missions, Category::MC_EVENT);
}

int32_t MissionManager::GetRewardPossibleGuildMissionCount(bool includeDaily, bool includeWeekly,
                                                           bool includePersonal) const {
  return (includeDaily ? countRewards(GetMissionList(Type::MT_GUILD_DAILY)) : 0) +
         (includeWeekly ? countRewards(GetMissionList(Type::MT_GUILD_WEEKLY)) : 0) +
         (includePersonal ? countRewards(GetMissionList(Type::MT_PERSONAL_GUILD)) : 0);
}

int32_t MissionManager::GetRewardPossibleGuildSkinMissionCount() const {
  Missions missions = GetMissionList(Type::MT_GUILD_SKIN);
  std::erase_if(missions,
                [](const Mission& mission) { return guild().isSkinRewardTaken(mission->mission_seq); });
  return countRewards(missions);
}

// --- telling the server

void MissionManager::Send_CG_NOTICE_USER_MISSION(KindOf<Define::MISSION_LOG_TYPE> logType,
                                                 int64_t seq) const {
  const auto counts = [&](const Mission& mission) {
    return mission->complete.key == logType && !rval(*mission);
  };
  const bool isWanted = std::ranges::any_of(all_, [&](const Mission& mission) {
    return isOneOf(mission->mission_type,
                   {Type::MT_PURCHASE_MAIN, Type::MT_PERIOD_MAIN, Type::MT_BUNDLE_MAIN, Type::MT_ITEM_MAIN})
               ? std::ranges::any_of(mission->missions, counts)
               : counts(mission);
  });
  const bool isGuideWaiting =
      gameState<GuideMissionProgress>().IsProgressGuideMission &&
      std::ranges::any_of(progress_, [](const auto& entry) { return !entry.second.rval; });
  if (isWanted || isGuideWaiting) NetworkProcess::Send_CG_NOTICE_USER_MISSION(logType, seq, -1, -1);
}

void MissionManager::Send_CG_NOTICE_USER_MISSION_CHANGE_SCENE(SceneKind scene) const {
  const bool isWanted = std::ranges::any_of(all_, [&](const Mission& mission) {
    return isOneOf(mission->mission_category, {Category::MC_GUIDE, Category::MC_CONTENTS}) &&
           mission->complete.key == Log::MLT_MOVE_SCENE && !IsCompleted(*mission);
  });
  if (isWanted) NetworkProcess::Send_CG_NOTICE_USER_MISSION(Log::MLT_MOVE_SCENE, -1, scene, -1);
}

// --- after a change

void MissionManager::RefreshUserMission() {
  engine::guarded("the notice of new missions", [this] { CheckMissionReset(); });
  feedLobby();
  changed();
  marksChanged()();
  updateReminder(*this);
}

namespace {

// The end of the daily missions that were seen last. Outlasts a login, so that one on the next day tells of the
// new ones.
int64_t lastDailyEnd = 0;
const ProgramState forgetDailyEnd{[] { lastDailyEnd = 0; }};

}  // namespace

void MissionManager::CheckMissionReset() {
  const auto daily = std::ranges::find_if(
      all_, [](const Mission& mission) { return mission->mission_category == Category::MC_DAILY; });
  if (daily == all_.end()) return;  // while they are being loaded
  const int64_t end = end_time(**daily);
  if (lastDailyEnd == 0) lastDailyEnd = end;
  if (lastDailyEnd == end || !global().isIn(GameGlobal::SCENE::SCENE_LOBBY)) return;
  lastDailyEnd = end;
  PopupManager::ShowPopupEx({.popupType = PopupType::MISSION_RESET});
}

// --- newcomers and those who have come back

namespace util {

int64_t GetContentMissionStampStart() {
  const USER_STAMP_INFO& stamp = global().userStampInfo;
  const int64_t week = stamp.type - Stamp::NEWBIE_1WEEK;
  if (IsNewbieStampUser() && week >= 0) return afterWeeks(stamp.limitTime, -(week + 1));
  if (!IsComebackStampUser()) return -1;
  return stamp.limitTime - tables()._comebackUserInfo->comebackStampLimitDay * day;
}

int64_t GetNewbieEndTimeByContentsMission(int64_t endSecond) {
  const USER_STAMP_INFO& stamp = global().userStampInfo;
  int64_t end = -1;
  if (IsNewbieStampUser() && stamp.type >= Stamp::NEWBIE_1WEEK)
    end = lastWeekEnd(stamp);
  else if (IsComebackStampUser())
    end = stamp.limitTime;
  return end < 0 ? -1 : end - std::max<int64_t>(endSecond, 0);
}

Mission GetContentsMissionInfo() {
  const MissionManager& missions = missionManager();
  const bool isNewbie = IsNewbieStampUser();
  if (!isNewbie && !IsComebackStampUser()) return nullptr;
  const int32_t userType = isNewbie ? MissionInfo::Newbie : MissionInfo::Comback;
  for (const Mission& mission : missions.GetMissionList({Category::MC_CONTENTS}))
    if (const auto* info = missions.userInfo(*mission);
        info && info->mission_seq > 0 && mission->contents.eUserType == userType &&
        mission->contents.limit_level <= global().GetMyLevel())
      return mission;
  return nullptr;
}

bool CanContentsMission() { return !IsAppleReview() && GetContentsMissionInfo(); }

int32_t GetContentsMissionUserType() {
  const Mission mission = GetContentsMissionInfo();
  return mission ? mission->contents.eUserType : int32_t{MissionInfo::Normal};
}

int32_t contentsMissionAdvert(int32_t userType) {
  return userType == MissionInfo::Newbie ? ADVERTISING_TYPE::AD_CONTENTS_MISSION_NEWBIE
                                         : ADVERTISING_TYPE::AD_CONTENTS_MISSION_COMBACK;
}

bool CheckedRequirementMission(const MissionInfo& mission) {
  const int32_t own = global().userStampInfo.type, wanted = mission.requirement_type;
  return missionManager().CanReceive(mission) || wanted == Stamp::NORMAL ||
         stampType::includes(wanted, own) ||
         (stampType::isInFirstWeeks(wanted) && stampType::isInFirstWeeks(own));
}

// Servers may also tell of missions of former weeks.
std::optional<USER_MISSION_INFO> GetCurrentPlayWeekUserMission() {
  for (const USER_MISSION_INFO& info : missionManager().GetUserMissions(Type::MT_WEEK))
    if (!info.rval && missionManager().GetMission({info.mission_type, info.mission_seq})) return info;
  return {};
}

Mission GetCurrentPlayWeekMission() {
  const auto info = GetCurrentPlayWeekUserMission();
  return info ? missionManager().GetMission({info->mission_type, info->mission_seq}) : nullptr;
}

}  // namespace util
