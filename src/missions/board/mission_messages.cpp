// What the game server tells of missions, and what it is asked.
#include "app/guild_manager.h"
#include "app/timed_records.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_mission.h"
#include "data/tables/data_manager.h"
#include "items/owned/mailbox.h"
#include "items/reward_toasts.h"
#include "missions/board/level_package.h"
#include "missions/board/mission_manager.h"
#include "net/game/after_login.h"
#include "net/game/numbered_pages.h"
#include "net/messages/attendance.h"
#include "net/messages/guild.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "net/messages/missions.h"
#include "session/ads_manager.h"
#include "ui/replies.h"
#include "ui/ui_events.h"

using namespace NetworkProcess;
using net::LoginStep;
using Login = P_GC_LOGIN_USER_INFO;
using Type = Define::USER_MISSION_TYPE;

namespace {

// Three meanings share the value -1: a cursor for the first page, the end mark in a reply, and an
// option value the message does not supply. An end mark sent back as a cursor would count as
// fromTheStart and clear the stored progress, so the handlers test for noMore before they ask on.
constexpr int32_t fromTheStart = -1, noMore = -1, asItWas = -1;

// --- after the login

const net::AfterLogin steps[] = {
    {LoginStep::guideMissionGroup,
     [](const Login& login) { missionManager().GuideMissionGroup = login.guideMissionGroup; }},
    {LoginStep::duelistMissions,
     [](const Login& login) {
       missionManager().MissionDuelistType = login.missionDuelistType;
       missionManager().MissionDuelistGroup = login.missionDuelistGroup;
     }},
    {LoginStep::guideMissionReward, [](const Login&) { Send_CG_USER_MISSION_GUIDE_EXTRA_REWARD(); }}};

// Asks for the first list only. Its last page sets off the reserved list and, for members of a
// guild, the guild list.
void askForProgress() { Send_CG_USER_MISSION_LIST(fromTheStart, fromTheStart); }

// A new week begins with a new day.
int64_t dayEnd() {
  // The end of the first daily mission stands for the end of the day. Without daily missions the
  // day has no end, so isNewDay() stays false.
  const MissionManager& missions = missionManager();
  const auto daily = missions.GetMissionList({Define::MISSION_CATEGORY::MC_DAILY});
  return daily.empty() ? std::numeric_limits<int64_t>::max() : missions.end_time(*daily.front());
}
// The comparison is strict: in the very second of the end it is not a new day yet.
bool isNewDay() { return now() > dayEnd(); }

void askForDefinitions() {
  MissionManager& missions = missionManager();
  // True when definitions are missing or when those at hand belong to a day that is over.
  missions.WebGetMissionDatas(missions.isIncomplete() || isNewDay());
}

// Other missions have other progress.
void askForAll() {
  askForDefinitions();
  askForProgress();
}

// The definitions tell when the day ends, so they go last.
const TimedRecord ofTheDay[] = {
    {{.ask = askForProgress,
      .end =
          [] {
            const MissionManager& missions = missionManager();
            // Both flags fall with a request and rise with the last page, so progress that is only
            // half read counts as missing. The guild list has no flag and is not waited for.
            const bool isKnown = missions.HasAllUserMissionList && missions.HasAllUserReservedMissionList;
            return isKnown ? dayEnd() : TimedRecord::missing;
          },
      .login = LoginStep::missions}},
    {{.ask =
          [] {
            // A download already under way is left to finish; a second one is not started beside
            // it.
            if (!missionManager().isLoading()) askForDefinitions();
          },
      .end = [] { return missionManager().hasAllDefinitions() ? dayEnd() : TimedRecord::missing; },
      .login = LoginStep::missionDefinitions}}};

// --- lists

void take(std::span<const USER_MISSION_INFO> page) {
  // Entries without a positive sequence are passed over. The lists carry no option value, hence
  // asItWas.
  for (const USER_MISSION_INFO& info : page)
    if (info.mission_seq > 0) missionManager().AddOrUpdateUserMissionInfo(info, asItWas);
}

// Stores the page first, then asks for the next one from the cursor in the reply. Only the last
// page gets past the return; it raises the flag, refreshes, and asks for the reserved and guild
// lists.
const net::OnMessage listed{[](const P_GC_USER_MISSION_LIST& page) {
  take(page.missionInfo);
  if (net::turnPage(page, page.nextMissionType == noMore, {page.nextMissionType, page.nextMissionSeq})) {
    // The cursor is not fromTheStart here, so the sender keeps what earlier pages brought. It
    // lowers the flag again, which is why the flag is raised only after the last page.
    Send_CG_USER_MISSION_LIST(page.nextMissionType, page.nextMissionSeq);
    return;
  }
  missionManager().HasAllUserMissionList = true;
  missionManager().RefreshUserMission();
  Send_CG_USER_RESERVED_MISSION_LIST(fromTheStart, fromTheStart);
  if (GuildManager::IsGuildJoin()) Send_CG_USER_GUILD_MISSION_LIST(fromTheStart);
}};

// Pages like the list above, but reserved progress goes by its complete_type instead of a
// sequence, both in the check for empty entries and in the cursor.
const net::OnMessage reservedListed{[](const P_GC_USER_RESERVED_MISSION_LIST& page) {
  for (const USER_RESERVED_MISSION_INFO& info : page.missionInfo)
    if (info.complete_type > 0) missionManager().AddOrUpdateUserMissionInfo(info, asItWas);
  if (net::turnPage(page, page.nextMissionType == noMore, {page.nextMissionType, page.nextCompleteType})) {
    Send_CG_USER_RESERVED_MISSION_LIST(page.nextMissionType, page.nextCompleteType);
    return;
  }
  missionManager().HasAllUserReservedMissionList = true;
  missionManager().RefreshUserMission();
}};

// Guild missions page by sequence alone, so the second half of the cursor is always 0. The entries
// take the same way into the manager as the player's own.
const net::OnMessage guildListed{[](const P_GC_USER_GUILD_MISSION_LIST& page) {
  take(page.missionInfo);
  if (net::turnPage(page, page.nextMissionSeq == noMore, {page.nextMissionSeq, 0}))
    Send_CG_USER_GUILD_MISSION_LIST(page.nextMissionSeq);
  else
    missionManager().RefreshUserMission();
}};

// Only adds or updates. Old entries disappear because the request clears them before it is sent.
const net::OnMessage extraRewards{[](const P_GC_USER_MISSION_GUIDE_EXTRA_REWARD& told) {
  for (const auto& reward : told.rewardInfo) missionManager().AddOrUpdateUserMissionGuideExtraReward(reward);
}};

// Web data of other kinds is left to other listeners.
const net::OnMessage outdated{[](const P_GC_REFRESH_WEB_DATA& notice) {
  if (notice.webRefreshType == Define::WEB_REFRESH_TYPE::MISSION) askForAll();
}};

// --- steps forward

void tell(const USER_MISSION_INFO& info, bool isForce) {
  publish(EVENT_UPDATE_USER_MISSION_INFO{info, isForce});
}

// Before the definitions have come there is nothing to show; they are asked for instead.
void refreshOrLoad() {
  // While a download is running, neither branch is taken: there is nothing to refresh and no need
  // to ask twice.
  MissionManager& missions = missionManager();
  if (missions.MissionInfoCount() > 0)
    missions.RefreshUserMission();
  else if (!missions.isLoading())
    missions.WebGetMissionDatas(true);
}

// The promotion toast runs while the manager still holds the earlier progress, the megaphone only
// after the new one is stored and refreshed. Keep this order when adding steps. A mission may
// begin before its definition is here, so this may start a download.
const net::OnMessage begun{[](const P_GC_INSERT_USER_MISSION& notice) {
  const USER_MISSION_INFO& info = notice.userMissionInfo;
  if (info.mission_seq < 1) return;
  MissionManager& missions = missionManager();
  missions.ShowToast_MLT_BILLING_PROMOTION(info);
  missions.AddOrUpdateUserMissionInfo(info, info.option_value);
  refreshOrLoad();
  missions.SendReward_MC_MEGAPHONE(info);
  tell(info, false);
}};

// Same order as for a mission that begins, but a missing set of definitions is not asked for here.
const net::OnMessage advanced{[](const P_GC_UPDATE_USER_MISSION& notice) {
  const USER_MISSION_INFO& info = notice.userMissionInfo;
  if (info.mission_seq < 1) return;
  MissionManager& missions = missionManager();
  missions.ShowToast_MLT_BILLING_PROMOTION(info);
  missions.AddOrUpdateUserMissionInfo(info, info.option_value);
  missions.RefreshUserMission();
  missions.SendReward_MC_MEGAPHONE(info);
  tell(info, false);
}};

// Reserved missions are valid by complete_type. They bring no toast, no megaphone and no event for
// listeners.
const net::OnMessage reservedBegun{[](const P_GC_INSERT_USER_RESERVED_MISSION& notice) {
  if (notice.userMissionInfo.complete_type < 1) return;
  missionManager().AddOrUpdateUserMissionInfo(notice.userMissionInfo, notice.userMissionInfo.option_value);
  refreshOrLoad();
}};

const net::OnMessage reservedAdvanced{[](const P_GC_UPDATE_USER_RESERVED_MISSION& notice) {
  if (notice.userMissionInfo.complete_type < 1) return;
  missionManager().AddOrUpdateUserMissionInfo(notice.userMissionInfo, notice.userMissionInfo.option_value);
  missionManager().RefreshUserMission();
}};

// --- rewards; they come by mail

void askForMail() { NetworkProcess::Send_CG_USER_MAIL_LIST(); }

// Without a definition there is no reward to show, so the key is dropped silently. Guide missions
// get a popup to confirm, the others a toast.
void showReward(const MissionPrimaryKey& key) {
  const MissionManager::Mission mission = missionManager().GetMission(key);
  if (!mission) return;
  if (key.type == Type::MT_GUIDE)
    MissionManager::ShowRewardConfirmPopup(mission->reward, -1, true);
  else
    util::ShowMissionRewardToast(mission->reward);
}

// Shows the package's own reward on top of the mission's. The first row with this sequence wins;
// without one nothing appears.
void showLevelReward(int64_t seq) {
  for (const LEVELUP_PACKAGE_INFO& row : tables().LevelUpPackageList)
    if (row.missionSeq() == seq) return util::ShowMissionRewardToast(row.rewardItemInfo);
}

// The reward is marked as taken before the megaphone checks and the refresh, so both see the new
// state. The mail list is asked for because the items arrive there.
const net::OnMessage rewarded{[](const P_GC_REWARD_USER_MISSION& reply) {
  const USER_MISSION_INFO& info = reply.userMissionInfo;
  // A sequence below 1 means that nothing was given; claimMission() reads the same reply the same
  // way.
  if (info.mission_seq < 1) return;
  MissionManager& missions = missionManager();
  missions.AddOrUpdateUserMissionInfo(info, asItWas);
  missions.CheckMegaphone();
  missions.SendMissionMegaphone_MC_SPECIAL_MEGAPHONE(info);
  missions.RefreshUserMission();
  askForMail();
  showReward({info.mission_type, info.mission_seq});
  if (info.mission_type == Type::MT_LEVELUP) showLevelReward(info.mission_seq);
  tell(info, true);
}};

// Shows no toast: the mission popup, which sent the claim, does that itself when the reply
// arrives.
const net::OnMessage contentsRewarded{[](const P_GC_REWARD_CONTENTS_USER_MISSION& reply) {
  if (reply.userMissionInfo.mission_seq < 1) return;
  missionManager().AddOrUpdateUserMissionInfo(reply.userMissionInfo, asItWas);
  missionManager().RefreshUserMission();
  askForMail();
  // A reward claimed by way of an advert changes the adverts too, so their list is fetched again.
  if (reply.isAdversiting) AdsManager::Send_CG_ADVERTISING_LIST();
}};

// The progress entry is checked by its complete_type, while the definition is looked up with the
// mission_seq that stands beside it in the reply.
const net::OnMessage reservedRewarded{[](const P_GC_REWARD_USER_RESERVED_MISSION& reply) {
  if (reply.userMissionInfo.complete_type < 1) return;
  missionManager().AddOrUpdateUserMissionInfo(reply.userMissionInfo, asItWas);
  missionManager().RefreshUserMission();
  askForMail();
  showReward({reply.userMissionInfo.mission_type, reply.mission_seq});
  if (reply.userMissionInfo.mission_type == Type::MT_LEVELUP) showLevelReward(reply.mission_seq);
}};

}  // namespace

namespace NetworkProcess {

// Used for the first page and for those that follow. Only a start from the beginning clears the
// stored progress; clearing on a later page would lose the pages before it.
net::Sent Send_CG_USER_MISSION_LIST(int32_t type, int64_t seq) {
  missionManager().HasAllUserMissionList = false;
  if (type == fromTheStart) missionManager().ClearUserMissionInfos();
  return net::send(P_CG_USER_MISSION_LIST{.lastMissionType = type, .lastMissionSeq = seq});
}

// Follows the same rule for the reserved progress, with its own flag and its own store.
net::Sent Send_CG_USER_RESERVED_MISSION_LIST(int32_t type, int32_t ctype) {
  missionManager().HasAllUserReservedMissionList = false;
  if (type == fromTheStart) missionManager().ClearUserReservedMissionInfos();
  return net::send(P_CG_USER_RESERVED_MISSION_LIST{.lastMissionType = type, .lastCompleteType = ctype});
}

// Clears first, because the handler of the reply only adds and would leave outdated entries
// standing.
net::Sent Send_CG_USER_MISSION_GUIDE_EXTRA_REWARD() {
  missionManager().ClearGuideExtraReward();
  return net::send(P_CG_USER_MISSION_GUIDE_EXTRA_REWARD());
}

net::Sent Send_CG_USER_MISSION_GUIDE_EXTRA_REWARD_REQ(int32_t missionType, int64_t missionSeq) {
  return net::send(
      P_CG_USER_MISSION_GUIDE_EXTRA_REWARD_REQ{.missionType = missionType, .missionSeq = missionSeq});
}

// Changes neither flags nor stored progress, unlike the two list requests above.
net::Sent Send_CG_USER_GUILD_MISSION_LIST(int64_t seq) {
  return net::send(P_CG_USER_GUILD_MISSION_LIST{.lastMissionSeq = seq});
}

net::Sent Send_CG_NOTICE_USER_MISSION(int32_t mltType, int64_t mlSeq, int32_t mlSceneId, int32_t mlThirdId) {
  return net::send(P_CG_NOTICE_USER_MISSION{
      .mltType = mltType, .mlSeq = mlSeq, .mlSceneId = mlSceneId, .mlThirdId = mlThirdId});
}

net::Sent Send_CG_CLEAR_USER_GUIDE_MISSION(int64_t missionSeq) {
  return net::send(P_CG_CLEAR_USER_GUIDE_MISSION{.mlSeq = missionSeq});
}

net::Sent Send_CG_REWARD_USER_MISSION(const MissionPrimaryKey& mission) {
  return net::send(P_CG_REWARD_USER_MISSION{.mission_type = mission.type, .mission_seq = mission.seq});
}

// Names the mission by its sequence, although its stored progress goes by complete_type.
net::Sent Send_CG_REWARD_USER_RESERVED_MISSION(const MissionPrimaryKey& mission) {
  return net::send(
      P_CG_REWARD_USER_RESERVED_MISSION{.mission_type = mission.type, .mission_seq = mission.seq});
}

net::Sent Send_CG_REWARD_CONTENTS_USER_MISSION(int64_t missionSeq, bool isAdvertising) {
  return net::send(
      P_CG_REWARD_CONTENTS_USER_MISSION{.mission_seq = missionSeq, .isAdversiting = isAdvertising});
}

// Takes the key by value, since the coroutine outlives the call that started it. No reply and a
// reply with sequence 0 both give false. Storing the progress and showing the reward is the work
// of the handler for rewards, not of this function.
engine::Task<bool> claimMission(MissionPrimaryKey mission) {
  const auto claimed = co_await reply<P_GC_REWARD_USER_MISSION>(Send_CG_REWARD_USER_MISSION(mission));
  co_return claimed && claimed->userMissionInfo.mission_seq > 0;
}

}  // namespace NetworkProcess
