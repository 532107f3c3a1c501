#include "app/lobby_state.h"

#include "app/account_saved.h"
#include "app/bundle_change.h"
#include "app/game_global.h"
#include "app/holdings.h"
#include "app/ladder_users.h"
#include "app/timed_records.h"
#include "core/mlog.h"
#include "core/plain_text.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "net/game/after_login.h"
#include "net/messages/friends.h"
#include "net/messages/guild.h"
#include "net/messages/lobby.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "net/messages/matching.h"
#include "net/messages/skill_cards.h"
#include "net/messages/story.h"
#include "rules/alert_marks.h"

using net::LoginStep;

namespace {

const net::AfterLogin autoplay{LoginStep::autoplayOption, [](const P_GC_LOGIN_USER_INFO& info) {
                                 lobbyState().userAutoplayOption = info.userAutoplayOption;
                               }};

const net::AfterLogin comeback{LoginStep::comebackEquipment, [](const P_GC_LOGIN_USER_INFO& info) {
                                 lobbyState()._comebackUserEquipSetting = info.comebackUserEquipSetting;
                               }};

const net::AfterLogin askRecord{LoginStep::updateGameRecord, [](const P_GC_LOGIN_USER_INFO&) {
                                  NetworkProcess::Send_CG_UPDATE_GAME_RECORD_INFO();
                                }};

const TimedRecord cardOfTheDay{{.ask = NetworkProcess::Send_CG_DAY_BUFF_EVENT,
                                .end = [] { return lobbyState().todayBuffEventLimitTime; }}};
const net::OnMessage dayBuff{[](const P_GC_DAY_BUFF_EVENT& told) {
  MLog::Log("GC_DAY_BUFF_EVENT limitTime:" + std::to_string(told.limitTime));
  lobbyState().todayBuffEventLimitTime = told.limitTime;
  lobbyState().todaySkillSetting = told.daySkillSetting;
}};

int32_t goalsReached(const P_GC_USER_RECOMMEND_INFO& told) {
  int32_t count = 0;
  for (const USER_RECOMMEND_INFO& brought : told.recommendInfo) {
    if (brought.account_Seq < 1) continue;
    const int32_t level = tables().ExpToUserLevel(brought.exp);
    for (const RECOMMEND_ACHIEVE_INFO& goal : tables()._recommend_achieve_info_list)
      count += goal.achieve_level <= level;
  }
  return count;
}

const net::OnMessage recommended{[](const P_GC_USER_RECOMMEND_INFO& told) {
  const AccountSaved<int32_t> known("RECOMMEND_COUNT_{account}");
  const int32_t count = goalsReached(told);
  if (known.exists() && known.get() < count) {
    lobbyState().IsLobbyRecommendNew = true;
    marksChanged()();
  }
  known.set(count);
}};

const net::OnMessage guildInfo{
    [](const P_GC_UPDATE_USER_GUILD_INFO& told) { holdings().userGuildInfo = told.guildInfo; }};

const net::OnMessage recordAfterMatch{[](const P_GC_USER_GAME_RECORD& told) {
  const USER_GAME_RECORD before = std::exchange(global().ownRecords().gameRecordInfo, told.usergamerecord);
  const USER_GAME_RECORD& now = told.usergamerecord;
  if (now.ladderType != Define::LADDER_TYPE_NORMAL || now.isBeingPlaced()) return;
  LadderUsers& news = ladderUsers();
  if (before.ladderPlayCount < before.placementMatches) {
    news._endBatchPlayGrade = now.ladder_grade;
    news._isChangeLadderGrade = true;
  } else if (before.ladderPointReward < now.ladderPointReward) {
    news._isChangeLadderGrade = true;
  }
}};

const net::OnMessage record{[](const P_GC_UPDATE_GAME_RECORD_INFO& told) {
  global().ownRecords().gameRecordInfo = told.gameRecord;
  marksChanged()();  // the lobby shows the grade
}};

// --- news for the start-up popups

const net::OnMessage lostInARow{[](const P_GC_CONTINUOUS_LOSE_REWARD&) {
  lobbyState().continuousLoseCountForReward = Define::MAX_CONTINUOUS_LOSE_REWARD;
  return net::Pass::stop;
}};

const net::OnMessage dropped{[](const P_GC_DROP_REWARD& told) {
  USER_PRIVILEGE_INFO& held = global().ownRecords().privilegeInfo;
  if (told.dropreward_accrue_value == held.dropreward_accrue_value) return;
  held.dropreward_repeat_value = told.dropreward_repeat_value;
  held.dropreward_accrue_value = told.dropreward_accrue_value;
  lobbyState().gainDropRewardCount = told.gainDropReward;
  lobbyState().needDropRewardPopup = true;
}};

// --- known, and of no use unless a screen listens

const net::OnMessage waitTime{[](const P_GC_WAIT_MATCH_TIME&) {}};
const net::OnMessage cheated{[](const P_GC_CHEAT_COMMAND&) {}};
const net::OnMessage localLogin{[](const P_GC_LOCALLOGIN&) { return net::Pass::stop; }};
const net::OnMessage uiLocks{[](const P_GC_UI_LOCK_INFO&) { return net::Pass::stop; }};

}  // namespace

void forgetLastMatch() {
  USER_GAME_RECORD& record = global().ownRecords().gameRecordInfo;
  record.lastType = 0;
  record.lastWin = -1;
}

namespace NetworkProcess {

net::Sent Send_CG_LOCALLOGIN() {
  return net::send(P_CG_LOCALLOGIN{.timezone = TimeManager::GetLocalDateDiffMinutesUTC()});
}

net::Sent Send_CG_DAY_BUFF_EVENT() { return net::send(P_CG_DAY_BUFF_EVENT()); }
net::Sent Send_CG_USER_RECOMMEND_INFO() { return net::send(P_CG_USER_RECOMMEND_INFO()); }
net::Sent Send_CG_UPDATE_USER_GUILD_INFO() { return net::send(P_CG_UPDATE_USER_GUILD_INFO()); }
net::Sent Send_CG_UPDATE_GAME_RECORD_INFO() { return net::send(P_CG_UPDATE_GAME_RECORD_INFO()); }
net::Sent Send_CG_CLEAR_LAST_GAME_RECORD() { return net::send(P_CG_CLEAR_LAST_GAME_RECORD()); }
net::Sent Send_CG_CHECK_FRIENDS_COUNT() { return net::send(P_CG_CHECK_FRIENDS_COUNT()); }
net::Sent Send_CG_SCORING_SKILL_CARD() { return net::send(P_CG_SCORING_SKILL_CARD()); }

net::Sent Send_CG_AUTOPLAY_OPTION() {
  return net::send(P_CG_AUTOPLAY_OPTION{.option = lobbyState().userAutoplayOption});
}

net::Sent Send_CG_SKIP_TUTORIAL(int32_t tutorialIndex) {
  return net::send(P_CG_SKIP_TUTORIAL{.tutorialIndex = tutorialIndex});
}

net::Sent Send_CG_TESTMODE_MATCH(int32_t mapID, const USER_TEST_EQUIP_INFO& testEquipInfo,
                                 int32_t rankerModeValue) {
  holdBundleNotice();
  MLog::Log("Send_CG_TESTMODE_MATCH");
  return net::send(P_CG_TESTMODE_MATCH{
      .mapID = mapID, .rankerModeValue = rankerModeValue, .testEquipInfo = testEquipInfo});
}

net::Sent Send_CG_STORYMODE_MATCH(int32_t storyID) {
  holdBundleNotice();
  return net::send(P_CG_STORYMODE_MATCH{.storyID = storyID});
}

net::Sent Send_CG_CHEAT_COMMAND(std::string_view parameters) {
  P_CG_CHEAT_COMMAND request;
  if (!decltype(request.command)::fits(parameters)) {
    MLog::LogWarning("the command is too long to be sent");
    return {};
  }
  request.command = data::lowerCase(parameters);
  return net::send(request);
}

}  // namespace NetworkProcess
