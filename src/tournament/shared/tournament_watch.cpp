#include "tournament/shared/tournament_watch.h"

#include "app/game_global.h"
#include "app/late_taps.h"
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "match/entry/match_making.h"
#include "rules/alert_marks.h"
#include "rules/tournament_rules.h"
#include "text/text_of.h"
#include "tournament/shared/cup_requests.h"
#include "tournament/shared/lobby_states.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"
#include "ui/scene_watch.h"

namespace {

using SCENE = GameGlobal::SCENE;
using enum Define::TOURNAMENT_STATE::Type;

// `Cup` and `League` tell `watch` what differs between the two. `followUp` is called at the end of each
// count-down; false ends the watch.
struct Cup {
  static constexpr int32_t room = SCENE::SCENE_TOURNAMENT_ROOM;
  static constexpr int64_t lingers = 0;
  static TOURNAMENT_INFO& bracket() { return cup(); }
  static bool& isMatching() { return tournamentLobby()._isTournamentMatching; }
  static bool& isCheckJoin() { return tournamentLobby()._isCheckTournamentJoin; }
  static int64_t& target() { return tournamentLobby().tournamentTime; }
  static std::array<int64_t, 4> phaseEnds() {
    const P_GC_TOURNAMENT_INFO& info = *bracket().info;
    return {info.timestampForRegistrationEnd, info.timestampForDoingMatchBegin,
            info.timestampForShowResultBegin, info.timestampForShowResultEnd};
  }
  static bool isPlayed() { return bracket().matchTableInfo && bracket().matchTableInfo->isPlayingGame; }
  static void askEntry() { NetworkProcess::Send_CG_TOURNAMENT_PLAYER_INFO(); }
  static bool followUp() {
    askEntry();
    return true;
  }
  static void askOnce() {}
};

struct League {
  static constexpr int32_t room = SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM;
  static constexpr int64_t lingers = StageTimes::lingers;
  static LEAGUE_TOURNAMENT_INFO& bracket() { return league(); }
  static bool& isMatching() { return tournamentLobby()._isLeagueTournamentMatching; }
  static bool& isCheckJoin() { return tournamentLobby()._isCheckLeagueTournamentJoin; }
  static int64_t& target() { return tournamentLobby().leagueTournamentTime; }
  static std::array<int64_t, 4> phaseEnds() {
    const LEAGUE_TOURNAMENT_TIME_INFO& times = *bracket().timeInfo;
    return {times.registEndTime, times.matchStartTime, times.resultGuideStartTime, times.resultGuideEndTime};
  }
  // Who does not play is shown the stage to its end, whether a match still runs or not, and the final to the
  // end of all matches.
  static bool isPlayed() {
    if (!bracket().matchTableInfo) return false;
    return bracket().IsCurrentRoundApplicant() ? bracket().matchTableInfo->isPlayingGame
                                               : !bracket().IsFinalStage();
  }
  static void askEntry() { NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_PLAYER_INFO(); }
  static bool followUp() {
    if (tournamentLobby()._leagueTournamentLobbyState == Define::TOURNAMENT_LOBBY_STATE::TOURNAMENT_REWARD &&
        bracket().state() == TST_NONE) {
      bracket() = {};
      marksChanged()();
      if (global().isIn(SCENE::SCENE_LEAGUE_TOURNAMENT_REWARD)) global().ChangeScene(SCENE::SCENE_LOBBY);
      return false;
    }
    NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO(bracket().stage());  // the entry comes with it
    return true;
  }
  static void askOnce() {
    if (bracket().state() == TST_DOING_TOURNAMENT && !std::exchange(bracket()._isRefreshRankLadderList, true))
      NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_RANK_LADDER_INFO();
  }
};

template <class Kind>
void callToRoom() {
  if (std::exchange(Kind::isCheckJoin(), true)) return;
  NetworkProcess::CancelMatch();
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::OKCANCEL, .message = text::of("Tournament_73"), .okAction = [] {
         if (!Kind::isCheckJoin()) return PopupManager::ShowToastID("Tournament_89");
         PopupManager::CloseAllPopup();
         global().ChangeScene(Kind::room);
       }});
  engine::startFree(letTapsPass(), "letTapsPass");
}

struct Moment {
  int64_t time;
  bool canJoin = false;  // the player's match can be joined until then
};

// What comes next for the player while the matches are played.
template <class Kind>
std::optional<Moment> nextOfStages() {
  const auto times = Kind::bracket().stageTimes();
  if (!times) return {};
  const int64_t now = ::now(), end = times->end + Kind::lingers;
  const bool plays = Kind::bracket().IsCurrentRoundApplicant();
  if (Kind::bracket().hasMatch() && times->canJoin(now)) return Moment{times->joinsEnd, true};
  if (Kind::isPlayed() && now <= end) return Moment{end};
  if (plays && now < times->begin) return Moment{times->begin};
  return Moment{now >= times->begin && now < times->next ? times->next : times->matchesEnd};
}

template <class Kind>
std::optional<Moment> nextMoment() {
  if (!Kind::bracket().info) return {};
  const auto ends = Kind::phaseEnds();
  switch (Kind::bracket().state()) {
    case TST_DOING_REGISTRATION:
      return Moment{ends[0]};
    case TST_PREPARE_DOING_TOURNAMENT:
      return Moment{ends[1]};
    case TST_DOING_TOURNAMENT:
      return nextOfStages<Kind>();
    case TST_PREPARE_RESULTING:
      return Moment{ends[2]};
    case TST_RESULTING:
      return Moment{ends[3]};
    default:
      return {};
  }
}

template <class Kind>
engine::Routine watch() {
  constexpr int64_t soon = 10;  // seconds
  for (;; co_await engine::seconds(0.5)) {
    Kind::target() = 0;
    if (Kind::bracket().info) Kind::askOnce();
    const std::optional<Moment> next = nextMoment<Kind>();
    Kind::isMatching() = next && next->canJoin;
    if (Kind::isMatching())
      callToRoom<Kind>();
    else
      Kind::isCheckJoin() = false;  // the time to join may have ended in a scene that has no watch
    if (!next) co_return;
    Kind::target() = next->time;
    bool hasAsked = false;
    for (; now() <= next->time; co_await engine::seconds(0.5)) {
      if (!Kind::bracket().info) {
        Kind::isMatching() = false;
        Kind::isCheckJoin() = false;
        marksChanged()();
        co_return;
      }
      if (next->time - now() < soon && !std::exchange(hasAsked, true)) Kind::askEntry();
    }
    // Matches are over with their stage, but not with the time to join them.
    if (Kind::bracket().matchTableInfo && !Kind::isMatching())
      Kind::bracket().matchTableInfo->isPlayingGame = false;
    Kind::isCheckJoin() = false;
    if (!Kind::followUp()) co_return;
    marksChanged()();
  }
}

engine::Routine watchFinal() {
  for (;; co_await engine::seconds(1)) {
    const int64_t next = util::GetFTLimitTime();
    tournamentLobby().finalTournamentTime = next;
    marksChanged()();
    if (next == 0) co_return;
    while (now() <= next) co_await engine::seconds(1);
  }
}

// The lobby begins its own when it has asked for the tournaments; their own scenes count by themselves.
const SceneWatch everywhere{[](SceneMessageEx& scene) {
  if (global().isIn(SCENE::SCENE_NONE, SCENE::SCENE_LOGIN, SCENE::SCENE_CHARCREATE, SCENE::SCENE_LOBBY,
                    SCENE::SCENE_GAME, SCENE::SCENE_MINIGAME))
    return;
  if (!global().isIn(SCENE::SCENE_TOURNAMENT_LOBBY, SCENE::SCENE_TOURNAMENT_MATCH,
                     SCENE::SCENE_TOURNAMENT_ROOM, SCENE::SCENE_TOURNAMENT_REWARD))
    CheckTournamentRemainTime(scene);
  if (!global().isIn(SCENE::SCENE_LEAGUE_TOURNAMENT_LOBBY, SCENE::SCENE_LEAGUE_TOURNAMENT_MATCH,
                     SCENE::SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH, SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM,
                     SCENE::SCENE_MINIGAME_TAPTAP, SCENE::SCENE_MINIGAME_PENALTY))
    CheckLeagueTournamentRemainTime(scene);
}};

}  // namespace

void CheckTournamentRemainTime(SceneMessageEx& scene) {
  scene.restart(watch<Cup>(), "CheckTournamentRemainTime");
}

void CheckLeagueTournamentRemainTime(SceneMessageEx& scene) {
  scene.restart(watch<League>(), "CheckLeagueTournamentRemainTime");
}

void CoFinalTournamentRemainTime(SceneMessageEx& scene) {
  scene.restart(watchFinal(), "CoFinalTournamentRemainTime");
}
