// What the lobby keeps fresh while the player stays.
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/player_status.h"
#include "app/schedules.h"
#include "app/timed_records.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "lobby/hub/hub_rules.h"
#include "lobby/lobby_scene_message.h"
#include "missions/betting/betting_rules.h"
#include "rules/content_rules.h"
#include "tournament/betting/betting_state.h"
#include "tournament/shared/lobby_states.h"
#include "ui/questions.h"
#include "ui/scene_watch.h"
#include "ui/ui_events.h"

using engine::Routine;
using namespace NetworkProcess;

namespace {

// The membership of newcomers and returning players ends with their last period of stamps.
int64_t membershipEnd() {
  // Three outcomes: in the one-week newcomer stamps, or without newcomer membership, the reset
  // time stands alone; otherwise the earlier time wins. With resetTime 1000 and limitTime 800, the
  // result is 800.
  const int64_t end = global().UserMembershipInfo.resetTime;
  const USER_STAMP_INFO& stamp = global().userStampInfo;
  const bool endsWithStamps =
      util::IsMembershipNewbie() && stamp.type != Define::USER_STAMP_TYPE::NEWBIE_1WEEK;
  return endsWithStamps ? std::min(end, stamp.limitTime) : end;
}
// The end is worked out from the current records at each call, so a reply that moves resetTime or
// limitTime moves the end too. A resetTime of 0 or less means there is nothing to wait for.
const TimedRecord membership{{.ask = [] { Send_CG_USER_MEMBERSHIP_INFO(true); },
                              .end = membershipEnd,
                              .isWanted = [] { return global().UserMembershipInfo.resetTime > 0; },
                              .over = [] { publish(EVENT_MEMBERSHIP_REFRESH{true}); }}};

// The lobby begins its own once it has asked for all that a visit needs.
const SceneWatch besideTheLobby{[](SceneMessageEx& scene) {
  if (!global().isIn(SCENE::SCENE_NONE, SCENE::SCENE_LOGIN, SCENE::SCENE_CHARCREATE, SCENE::SCENE_LOBBY))
    scene.start(keepRecordsFresh(), "keepRecordsFresh");
}};

// Bets open and are decided at times of which the servers say nothing more.
Routine watchTournamentBets() {
  using Bets = TournamentBettingInfo;
  // Reads all three modes afresh. Arrays compare element by element, so a change in one mode is
  // enough to make two readings differ.
  const auto states = [] {
    return std::array{Bets::BettingState(Bets::Mode::Round), Bets::BettingState(Bets::Mode::Winner),
                      Bets::BettingState(Bets::Mode::Winlose)};
  };
  // The first reading is the state on entry, so starting the watch asks for nothing by itself. The
  // loop has no end of its own and must be stopped from outside.
  for (auto last = states();;) {
    co_await engine::seconds(1);
    // The new reading is stored while the old one is compared. If betting opens at second 5, that
    // second asks once, and second 6 finds both readings equal.
    if (const auto now = states(); std::exchange(last, now) != now) tournamentBetting().askAll();
  }
}

}  // namespace

void LobbySceneMessage::watchBets() { restartForVisit(watchTournamentBets(), "watchTournamentBets"); }

// --- mission betting

Routine LobbySceneMessage::CheckMissionBettingPopup() {
  co_await util::WaitPopupAsync();
  ShowMissionBettingPopup();
}

bool LobbySceneMessage::ShowMissionBettingPopup() {
  // Once a result has been found, later calls answer true without opening the popup again. Until
  // then the flag stays false, so each call looks anew.
  if (isShowMissionBettingPopup_) return true;
  const std::optional<int64_t> end = betting::seasonEnd();
  if (!end) return false;
  isShowMissionBettingPopup_ = betting::hasResult();
  if (isShowMissionBettingPopup_ && _guiLobby) _guiLobby->OpenMissionBettingPopup(*end);
  return isShowMissionBettingPopup_;
}

// The team tag's button changes with the time, until its rewards are over.
Routine LobbySceneMessage::CoTeamTagRemainTime() {
  co_await engine::seconds(1.5);
  // Checked anew each second, so a cancellation or a moved end time takes effect during the loop.
  const auto isOn = [] {
    const TEAM_TAG_TOURNAMENT& tournament = schedules()._teamTagInfo._teamTagTournament;
    return !tournament._isCancel && now() <= tournament._rewardEndTime + Define::TEAM_TAG_DELAY_TIME;
  };
  while (isOn()) {
    // The view is tested at each turn because it may have gone during the wait.
    if (_guiLobby) _guiLobby->RefreshTeamTag();
    co_await engine::seconds(1);
  }
  // Draws the state after the end, which the loop itself never reaches. It also runs when the
  // tournament was over from the start.
  if (_guiLobby) _guiLobby->RefreshTeamTag();
}

// --- the lobby's own highlights

// Tournaments may begin during the visit.
Routine LobbySceneMessage::revealTournaments() {
  // The wait stands in the loop header so that the continue below passes through it too; during
  // auto match the loop still pauses a second per turn.
  for (;; co_await engine::seconds(1)) {
    co_await util::WaitPopupAsync();
    if (global().IsAutoMatch()) continue;
    TournamentRefresh();
    LeagueTournamentRefresh();
  }
}

bool LobbySceneMessage::TournamentRefresh() {
  // Must come before the flag is touched: otherwise a look without a view or a tournament would
  // use up the one highlight.
  if (!_guiLobby || tournamentLobbyStateNow() == Define::TOURNAMENT_LOBBY_STATE::TOURNAMENT_NONE)
    return false;
  if (std::exchange(tournamentLobby()._isTournamentAnimation, true)) return false;
  _guiLobby->ActiveTournamentIcon();
  return true;
}

bool LobbySceneMessage::LeagueTournamentRefresh() {
  if (!_guiLobby || leagueTournamentLobbyStateNow() == Define::TOURNAMENT_LOBBY_STATE::TOURNAMENT_NONE)
    return false;
  // The start-up step for the league icon calls this method as well. Whichever caller comes first
  // gets true and lights the icon; the other gets false.
  if (std::exchange(lobbyState()._isLeagueTournamentAnimation, true)) return false;
  _guiLobby->ActiveLeagueTournamentIcon();
  return true;
}

void LobbySceneMessage::ShowLobbyPetReward() {
  if (_guiLobby) _guiLobby->RunLobbyPet();
}
