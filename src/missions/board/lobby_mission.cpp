// What the lobby knows of the missions: its numbers and marks, the mission of the week, the notice of new ones.
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "core/saved.h"
#include "data/records/define.h"
#include "lobby/lobby_feeds.h"
#include "lobby/start_up/popup_chain.h"
#include "missions/board/level_package.h"
#include "missions/board/mission_manager.h"
#include "session/ads_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

using Category = Define::MISSION_CATEGORY;
using Mission = MissionManager::Mission;

namespace {

constexpr int32_t allDays = MissionManager::allDays;

int32_t contentsAdverts() {
  if (!util::CanContentsMission()) return 0;
  const int32_t user = util::GetContentsMissionUserType();
  if (user == MissionInfo::Normal) return 0;
  return AdsManager::isMissionReached(util::contentsMissionAdvert(user)) ? 1 : 0;
}

const MarkCount rewards{Mark::mission, [] {
                          const MissionManager& missions = missionManager();
                          return missions.GetRewardPossibleMissionCount() +
                                 missions.GetRewardPossiblePeriodMissionCount(allDays) +
                                 missions.GetRewardPossiblePurchaseMissionCount() +
                                 missions.GetContentsMissionRewardPossibleMissionCount() +
                                 missions.GetMembershipMissionRewardPossibleMissionCount() +
                                 contentsAdverts() + util::GetCanReceiveLevelUpPackageReward();
                        }};

const MarkSource guildRewards{Mark::guild, [] {
                                const MissionManager& missions = missionManager();
                                return GuildManager::IsGuildJoin() &&
                                       (missions.GetRewardPossibleGuildMissionCount(true, true, true) > 0 ||
                                        missions.GetRewardPossibleGuildSkinMissionCount() > 0);
                              }};

const MarkSource tuningRewards{
    Mark::mapTuning, [] { return missionManager().GetRewardPossiblePeriodWeeksMissionCount(allDays) > 0; }};

const Shortcut week{UIDefine::DIRECT_MOVE_TYPE::PERIOD_MISSION,
                    {.isOpen = [] { return missionManager().IsPeriodMissionTime(); }}};

// Whether there are missions that were not announced yet. They count as announced from now on.
bool takeUnannounced() {
  const MissionManager& missions = missionManager();
  MissionManager::Missions found = missions.GetMissionList(
      {Category::MC_SPECIAL_MEGAPHONE, Category::MC_SPECIAL_EVENT, Category::MC_DAILY, Category::MC_EVENT});
  for (const Mission& link : missions.GetCommonChainList()) found.push_back(link);
  bool isNew = false;
  for (const Mission& mission : found) {
    const Saved<bool> wasAnnounced = Saved<bool>("{}_MISSION_POPUP").of(mission->mission_seq);
    if (mission->display_order == 0 || !missions.IsValidMission(*mission) || wasAnnounced) continue;
    wasAnnounced.set(true);
    isNew = true;
  }
  return isNew;
}

engine::Task<bool> MissionPopupAsync(LobbySceneMessage&) {
  constexpr int32_t levelForRewards = 3;
  const int32_t level = global().GetMyLevel();
  if (startUpNotes()._isShowLevelUp && level >= levelForRewards &&
      util::GetCanReceiveLevelUpPackageReward() > 0)
    co_return offer({.popupType = PopupType::MISSION, .arg = true});
  if (startUpNotes()._isAlertPopup) co_return false;
  startUpNotes()._isAlertPopup = takeUnannounced();
  if (!startUpNotes()._isAlertPopup || level < levelForNews) co_return false;
  co_return offer({.popupType = PopupType::MISSION});
}
const StartUpStep news{StartUpOrder::MISSION_POPUP, MissionPopupAsync};

class POPUP_common_popup_mission_reset : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    start(CoWaitAndClose());
  }

 private:
  engine::Routine CoWaitAndClose() {
    co_await engine::seconds(2.5);
    Close();
  }
};

const Popup<POPUP_common_popup_mission_reset> reset{"POPUP_common_popup_mission_reset"};

}  // namespace

void MissionManager::feedLobby() {
  LobbyFeeds& feeds = lobbyFeeds();
  const Mission mission = util::GetCurrentPlayWeekMission();
  feeds.weekMission = mission ? std::optional(*mission) : std::nullopt;
  feeds.weekProgress = util::GetCurrentPlayWeekUserMission();
}
