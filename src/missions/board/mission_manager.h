// The missions: what the mission service defines, and how far the player is, which the game server tells.
//
//   const MissionManager& missions = missionManager();
//   for (const auto& mission : missions.GetMissionList({Category::MC_DAILY}))
//     if (missions.IsRewardPossibleMission(*mission)) ...;
//
// Definitions never change; lists share them, so they outlast a new load. Progress is looked up at each call.
// Whoever shows missions listens to `changed`.
#pragma once

#include <array>
#include <functional>
#include <map>
#include <optional>
#include <span>

#include "app/scene_kind.h"
#include "core/game_state.h"
#include "core/kind_of.h"
#include "data/records/mission_info.h"
#include "data/records/mission_records.h"
#include "engine/event.h"
#include "engine/task.h"
#include "net/game/wire.h"

class MissionManager {
 public:
  using Mission = std::shared_ptr<const MissionInfo>;
  using Missions = std::vector<Mission>;

  MissionManager() = default;
  MissionManager(const MissionManager&) = delete;

  // --- definitions
  // Asks all services for them. Done with the last answer or failure, cancelled if there is none. What a service has
  // told stays until it tells anew. Nobody waits for what is asked for again: that locks nothing and tells no failure.
  engine::Pending WebGetMissionDatas(bool isAskedAgain = false);
  bool isIncomplete() const { return loading_ != engine::Pending() && !hasAllDefinitions(); }
  bool isLoading() const { return !loading_.done(); }
  bool hasAllDefinitions() const { return std::ranges::all_of(told_, &Told::isCurrent); }
  bool hasCommonDefinitions() const { return told_.front().isCurrent; }  // also those of the week
  void ClearMissionList();
  bool AddOrUpdateMissionInfo(const Mission& mission);  // false: dropped, as it is never shown
  int32_t MissionInfoCount() const { return static_cast<int32_t>(all_.size()); }

  Mission GetMission(const MissionPrimaryKey& key) const;  // also a part of a main mission; null for none
  Missions GetMissionList(int32_t missionType) const;  // the guild's personal ones with those of the weekday
  Missions GetMissionList(std::initializer_list<int32_t> categories) const;
  Missions GetCommonMissionList() const;  // of the popup's first tab, without its chains
  Missions GetCommonChainList() const;
  Missions GetMembershipMissionList() const;
  // The chains of the player's own programme, in their order; all programmes' for who is in none.
  Missions GetContentsMissionList() const;
  Mission GetPeriodMainMission() const;
  Mission GetPeriodWeeksMainMission() const;
  static constexpr int32_t allDays = -1;             // in place of a day
  Missions GetPeriodMissionList(int32_t day) const;  // from 1
  Missions GetPeriodWeeksMissionList(int32_t day) const;
  int32_t GetTodaysDayNumOfPeriod() const;
  int32_t GetTodaysDayNumOfPeriodWeeks() const;
  bool IsPeriodMissionTime() const;
  Mission GetPurchaseMainMission(int32_t purchaseGroup) const;
  Missions GetPurchaseMissionList(int32_t purchaseGroup) const;
  Mission GetNextPurchaseMission() const;  // the first that the player has not bought
  bool IsProgressingPurchaseMission() const;
  bool CanBuyPurchaseMission() const;

  // --- the player's progress
  void AddOrUpdateUserMissionInfo(const USER_MISSION_INFO& info, int32_t optionValue);  // -1: as it was
  void AddOrUpdateUserMissionInfo(const USER_RESERVED_MISSION_INFO& info, int32_t optionValue);
  void AddOrUpdateUserMissionGuideExtraReward(const USER_MISSION_GUIDE_EXTRA_REWARD& reward);
  void ClearUserMissionInfos() { progress_.clear(); }
  void ClearUserReservedMissionInfos() { reserved_.clear(); }
  void ClearGuideExtraReward() { _lstUserMissionGuideExtraReward.clear(); }
  bool RemoveMission(int32_t missionType, int64_t missionSeq);  // its progress; false: there was none

  const USER_MISSION_INFO* GetUserMission(const MissionPrimaryKey& key) const;  // null before the first step
  std::vector<USER_MISSION_INFO> GetUserMissions(int32_t missionType) const;    // by rising seq
  const USER_MISSION_INFO* userInfo(const MissionInfo& mission) const {
    return GetUserMission(mission.key());
  }
  const USER_RESERVED_MISSION_INFO* userReservedInfo(const MissionInfo& mission) const;
  int64_t cval(const MissionInfo& mission) const;  // how much is done
  bool rval(const MissionInfo& mission) const;     // the reward was taken
  int32_t optionValue(const MissionInfo& mission) const;
  int64_t r_cval(const MissionInfo& mission) const;
  int64_t r_rval(const MissionInfo& mission) const;  // -1: no progress; 0: taken; else the mission's seq
  int32_t GetLastClearChallengeRank() const;         // the best rank whose reward was taken; 0: none

  // --- rules
  int64_t start_time(const MissionInfo& mission) const;  // for this player
  int64_t end_time(const MissionInfo& mission) const;
  bool IsCompleted(const MissionInfo& mission) const { return cval(mission) >= mission.complete.value; }
  bool isAtGoal(const MissionInfo& mission) const;  // it has one, and exactly that much is done
  bool CanReceive(const MissionInfo& mission) const { return !rval(mission) && IsCompleted(mission); }
  bool isLastRewardWaiting(const MissionInfo& main) const;  // all its parts have paid, and it has not
  bool IsValidMission(const MissionInfo& mission) const;    // it runs for this player, and has not paid
  bool CanShowMission(const MissionInfo& mission) const;
  bool IsRewardPossibleMission(const MissionInfo& mission) const;
  bool IsReservedRewardReady(const MissionInfo& mission) const;        // whatever its day
  bool IsPeriodWeeksRewardPossible(const MissionInfo& mission) const;  // ready, and its day has come

  // What a row shows: how much of how much.
  struct Progress {
    int64_t cur = 0, max = 0;
  };
  std::optional<Progress> GetCompleteValue(const MissionInfo& mission) const;

  // Missions for adverts come in sets. Of each set the first that still pays is offered.
  using AdvertSet = std::array<int32_t, 4>;
  static std::span<const AdvertSet> advertSets();

  // --- rewards that wait
  int32_t GetRewardPossibleMissionCount() const;  // of the common missions, adverts too
  int32_t GetRewardPossiblePeriodMissionCount(int32_t day) const;
  int32_t GetRewardPossiblePeriodWeeksMissionCount(int32_t day) const;
  int32_t GetRewardPossiblePurchaseMissionCount() const;
  int32_t GetContentsMissionRewardPossibleMissionCount() const;
  int32_t GetMembershipMissionRewardPossibleMissionCount() const;
  int32_t GetRewardPossibleGuildMissionCount(bool includeDaily, bool includeWeekly,
                                             bool includePersonal) const;
  int32_t GetRewardPossibleGuildSkinMissionCount() const;

  // --- telling the server what only the client sees, if a mission counts it
  void Send_CG_NOTICE_USER_MISSION(KindOf<Define::MISSION_LOG_TYPE> logType, int64_t seq = -1) const;
  void Send_CG_NOTICE_USER_MISSION_CHANGE_SCENE(SceneKind scene) const;

  void RefreshUserMission();  // after any change
  engine::Event<> changed;

  // --- announcements
  void CheckMegaphone() const;
  void SendReward_MC_MEGAPHONE(const USER_MISSION_INFO& info) const;
  void SendMissionMegaphone_MC_SPECIAL_MEGAPHONE(const USER_MISSION_INFO& info) const;
  void ShowToast_MLT_BILLING_PROMOTION(const USER_MISSION_INFO& info) const;  // before it is stored
  static void ShowRewardConfirmPopup(const REWARD_ITEM_INFO& reward, int64_t extraSeq, bool isGuideMission);

  bool HasAllUserMissionList = false, HasAllUserReservedMissionList = false;
  int32_t GuideMissionGroup = 0, MissionDuelistType = -1, MissionDuelistGroup = -1;
  bool hasDuelistMissions() const { return MissionDuelistType != -1 || MissionDuelistGroup != -1; }
  int64_t guild_mission_daily_endtime = 0, guild_mission_weekly_endtime = 0;
  std::vector<USER_MISSION_GUIDE_EXTRA_REWARD> _lstUserMissionGuideExtraReward;
  Missions _ingameQuestMissionInfoList;  // how many quests a day brings, and when
  engine::Event<Mission> OnUpdateIngameQuestMissionInfo;

 private:
  Mission firstOf(int32_t missionType) const;
  bool isDropped(const MissionInfo& mission) const;
  int32_t countRewards(const Missions& missions) const;
  int32_t countChains(const Missions& missions, int32_t category) const;
  void CheckMissionReset();
  static void feedLobby();

  void collect();

  struct Told {
    Missions list;
    bool isCurrent = false;  // the service has answered the last time
  };
  static constexpr size_t services = 5;
  std::array<Told, services> told_;
  engine::Pending loading_;
  Missions all_;
  std::map<MissionPrimaryKey, size_t> places_;
  std::map<MissionPrimaryKey, USER_MISSION_INFO> progress_;
  std::map<ReservedMissionPrimaryKey, USER_RESERVED_MISSION_INFO> reserved_;
};
inline MissionManager& missionManager() { return gameState<MissionManager>(); }

bool hasMemberMissions();  // the player's membership lets them claim the missions for members

// What newcomers and those who have come back are offered.
namespace util {

int64_t GetContentMissionStampStart();  // -1 for all others
int64_t GetNewbieEndTimeByContentsMission(int64_t endSecond);
MissionManager::Mission GetContentsMissionInfo();
bool CanContentsMission();
int32_t GetContentsMissionUserType();  // 0: none
int32_t contentsMissionAdvert(int32_t userType);
bool CheckedRequirementMission(const MissionInfo& mission);

std::optional<USER_MISSION_INFO> GetCurrentPlayWeekUserMission();
MissionManager::Mission GetCurrentPlayWeekMission();

}  // namespace util

namespace NetworkProcess {

net::Sent Send_CG_USER_MISSION_LIST(int32_t type, int64_t seq);
net::Sent Send_CG_USER_RESERVED_MISSION_LIST(int32_t type, int32_t ctype);
net::Sent Send_CG_USER_MISSION_GUIDE_EXTRA_REWARD();
net::Sent Send_CG_USER_MISSION_GUIDE_EXTRA_REWARD_REQ(int32_t missionType, int64_t missionSeq);
net::Sent Send_CG_USER_GUILD_MISSION_LIST(int64_t seq);
net::Sent Send_CG_NOTICE_USER_MISSION(int32_t mltType, int64_t mlSeq, int32_t mlSceneId, int32_t mlThirdId);
net::Sent Send_CG_CLEAR_USER_GUIDE_MISSION(int64_t missionSeq);
net::Sent Send_CG_REWARD_USER_MISSION(const MissionPrimaryKey& mission);
net::Sent Send_CG_REWARD_USER_RESERVED_MISSION(const MissionPrimaryKey& mission);
net::Sent Send_CG_REWARD_CONTENTS_USER_MISSION(int64_t missionSeq, bool isAdvertising);

// Asks for a mission's reward. False when there is none: it is refused, or the reply names no mission.
engine::Task<bool> claimMission(MissionPrimaryKey mission);

}  // namespace NetworkProcess
