#include "tournament/shared/lobby_ways.h"

#include "app/game_global.h"
#include "app/input_hold.h"
#include "app/tournament_state.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "rules/ladder_grades.h"
#include "tournament/shared/cup_requests.h"
#include "tournament/shared/lobby_states.h"
#include "tournament/shared/tournament_texts.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/replies.h"

namespace {

using enum Define::FINAL_TOURNAMENT_LOBBY_STATE::Type;
using enum Define::TOURNAMENT_STATE::Type;

// Shows the league's guide once for each kind of league, but not when there is hardly time left to apply.
// True when it is shown now.
bool showGuideOnce() {
  const LeagueTournamentGuideArg guide{isLimitedLeague()};
  const int64_t left = tournamentLobby().leagueTournamentTime - now();
  if (guide.wasSeen() != 0 || left <= tables().GetUiDefineValue(UIDefine::TYPE::LEAGUE_TOURNAMENT_GUIDE_TIME))
    return false;
  PopupManager::ShowPopupEx({.popupType = PopupType::LEAGUE_TOURNAMENT_GUIDE, .arg = guide});
  return true;
}

void askForBracket();

engine::Routine askForBracketCount() {
  const auto told = co_await reply<P_GC_LEAGUE_TOURNAMENT_RANK_LADDER_INFO>(
      NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_RANK_LADDER_INFO());
  if (told && league()._rankLadderInfo && global().isIn(SCENE::SCENE_LOBBY)) askForBracket();
}

// Asks for the table of the player's group, or else of the first one. The bracket opens when it comes.
void askForBracket() {
  const auto& own = league()._tournamentPlayInfo;
  const auto ask = [](int32_t group, int32_t tournamentGroup) {
    tournamentLobby()._isEntireLeagueTournament =
        static_cast<bool>(NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP(
            league().stage(), group, tournamentGroup));
  };
  if (league().IsCurrentRoundApplicant()) return ask(own->group, own->tournamentGroupNumber);
  if (!league()._rankLadderInfo) {
    engine::startFree(askForBracketCount(), "askForBracketCount");
    return;
  }
  const int32_t bracketCount = league()._rankLadderInfo->tournamentGroupNumber;
  if (bracketCount < 1) {
    PopupManager::ShowPopupEx({.message = text::of("s_leaguetournamet_not_open")});
    return;
  }
  const bool hasOwn =
      own && own->isApplyed && own->tournamentGroupNumber >= 0 && own->tournamentGroupNumber < bracketCount;
  if (hasOwn)
    ask(league().ownGroup(), own->tournamentGroupNumber);
  else
    ask(1, 0);
}

}  // namespace

Saved<int32_t> LeagueTournamentGuideArg::wasSeen() const {
  return Saved<int32_t>{isLimitMode ? "LIMIT_TOURNAMENT_GUIDE_POPUP" : "LEAGUE_TOURNAMENT_GUIDE_POPUP"};
}

bool refreshFinalTournament() {
  const int32_t state = CurFinalTournamentLobbyState();
  return std::exchange(tournamentLobby()._finalTournamentLobbyState, state) != state && state != FT_NONE;
}

void enterLeagueTournament() {
  const USER_GAME_RECORD& record = global().gameRecordInfo;
  if (refused(ladder::whyIsBanned())) return;
  if (league().state() < TST_DOING_TOURNAMENT) {
    if (record.isBeingPlaced()) return PopupManager::ShowToastID("cannot_league_tour_alert_desc_2");
    if (record.ladderType == Define::LADDER_TYPE_NEWBIE)
      return PopupManager::ShowToastID("cannot_league_tour_alert_desc_1");
    if (showGuideOnce()) return;
  }
  if (tournamentLobby()._isLeagueTournamentMatching)
    return global().ChangeScene(SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM);
  if (league().state() < TST_DOING_TOURNAMENT) return ChangeSceneLeagueTournament();
  askForBracket();
}

engine::Routine ChangeSceneFinalTournament() {
  {
    const InputHold hold;
    finals().ObserverInfoReset();
    NetworkProcess::Send_CG_FINAL_TOURNAMENT_INFO();
    if (!co_await reply<P_GC_FINAL_TOURNAMENT_PLAYER_INFO>(
            NetworkProcess::Send_CG_FINAL_TOURNAMENT_PLAYER_INFO()))
      co_return;  // refused, or the connection is lost
  }
  refreshFinalTournament();
  const bool plays = finals().IsApplicantPlayer();
  switch (CurFinalTournamentLobbyState()) {
    case FT_NONE:
      co_return;
    case FT_RESULT:
      co_return global().ChangeScene(SCENE::SCENE_FINAL_TOURNAMENT_RESULT);
    case FT_PRESET:
      co_return global().ChangeScene(plays ? SCENE::SCENE_FINAL_TOURNAMENT_READY
                                           : SCENE::SCENE_FINAL_TOURNAMENT_MATCH);
    case FT_MATCH_JOIN:
      co_return global().ChangeScene(plays ? SCENE::SCENE_FINAL_TOURNAMENT_ROOM
                                           : SCENE::SCENE_FINAL_TOURNAMENT_MATCH);
    default:
      global().ChangeScene(SCENE::SCENE_FINAL_TOURNAMENT_MATCH);
  }
}

PopupInfo registrationIsOver() {
  return {.message = text::of("Tournament_42"), .okAction = [] {
            global().ClearPrevScene();
            global().ChangeScene(SCENE::SCENE_LOBBY);
          }};
}
