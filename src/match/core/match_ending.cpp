// How a match ends for the player at this device: with its result, or by leaving it. docs/the-match.md tells
// the whole way.
#include "app/content_records.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/match_entry.h"
#include "app/remembered.h"
#include "app/spot_ads_action.h"
#include "app/story_flow.h"
#include "core/game_state.h"
#include "match/core/after_match.h"
#include "match/core/catching_up.h"
#include "match/core/ingame_main.h"
#include "match/core/leaving.h"
#include "match/core/match_booking.h"
#include "match/core/story_match.h"
#include "match/core/tournament_exit.h"
#include "match/entry/seating.h"
#include "net/messages/errors.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "platform/front/game_services.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "ui/popup_manager.h"
#include "ui/replies.h"

using engine::Routine;

namespace {

bool isRanked() { return PlayTypeHelper::IsPlayTypeGrade(global().RoomInfo.playType); }

// Leads from a match that did not come about back to where it was entered from.
void leaveBrokenMatch() {
  const int32_t playType = global().RoomInfo.playType;
  gameState<MatchEntry>().end();
  global().OutMatchRoom();
  remembered::awaitsResult.forget();
  tellOfFailedStart();
  if (PlayTypeHelper::IsPlayTournamentMode(playType) || PlayTypeHelper::IsPlayLeagueTournamentMode(playType))
    return leaveToBracket(playType);
  const bool isStory = gameState<StoryMatch>().isPlaying;
  if (isStory) storyFlow.Clear();
  global().ChangeScene(isStory ? storySceneOf(storymodeInfo().selectedMainPhase) : SCENE::SCENE_LOBBY);
}

// Whether the points are kept stands in the player's record alone.
Routine tellOfShield(int64_t before) {
  const auto told =
      co_await reply<P_GC_UPDATE_GAME_RECORD_INFO>(NetworkProcess::Send_CG_UPDATE_GAME_RECORD_INFO());
  if (told)
    PopupManager::ShowToastID(told->gameRecord.ladder_point >= before ? "s2666"
                                                                      : "ERROR_USE_RANK_SHIELD_LADDER");
}

// For the screens after the match.
void leaveBehind(const BATTLE_RESULT_PLAYER_INFO& own) {
  LobbyState& lobby = lobbyState();
  lobby._isReceiveWaitReward = own._userMatchingRewarded;
  if (!own._isWin) lobby.battleLoseMoney = own._originalVey - own._currentVey;
  if (!isRanked()) return;
  ++lobby._dicCheckIngameSpotAds[SpotAdsAction::PLAY_INGAME];
  if (own._isWin) ++lobby._dicCheckIngameSpotAds[SpotAdsAction::WIN_GRADE_GAME];
}

}  // namespace

// --- as the message arrives

void ingame_main::leave(const BATTLE_RESULT_PLAYER_INFO& result) {
  bookResult(result);
  if (state<ShieldAsked>().isAsked)
    tellAfterMatch(
        [before = PreRankpointLadder] { engine::startFree(tellOfShield(before), "tellOfShield"); });
  if (PlayTypeHelper::IsPlayNationalWarTeam(global().RoomInfo.playType)) {  // its result leads to the lobby
    IsAutoPlay = false;
    return;
  }
  remembered::awaitsResult.forget();
  leaveBehind(result);
  global().OutMatchRoom();
  if (const auto& next = notes<NextMatch>().asked)
    util::leaveForQuickMatch(*next);
  else
    global().ChangeScene(SCENE::SCENE_LOBBY);
}

void ingame_main::end(const P_GC_GAME_END& message) {
  if (!message.roomInitPlaySuccess) return leaveBrokenMatch();
  if (IsWatcher()) return;
  for (const BATTLE_RESULT_PLAYER_INFO& result : message.playResultInfoList)
    if (result._playerId == CurrentMyPlayerID) leaveBehind(result);
}

void ingame_main::receiveOther(const PACKET_BASE& packet) {
  if (packet.type == P_GC_ERROR::ID &&
      packet.as<P_GC_ERROR>().errorCode == PACKET_ERROR_CODE::ERROR_EXIT_PLAY) {
    notes<NextMatch>().asked.reset();
    moment(MayNotLeave{});
  }
  if (packet.type != P_GC_MATCHING_NOTICE::ID) return;
  // The room has broken up. Who practises or has come back to a match is led out of it.
  const bool isAlone =
      PlayTypeHelper::IsPlayTypePractice(global().RoomInfo.playType) || matchEntry().isContinueGame;
  const bool isBroken =
      packet.as<P_GC_MATCHING_NOTICE>().cause == Define::MatchingNoticeCause::MNC_MATCHING_BREAKED;
  if (isAlone && isBroken && !_isGameEnd) leaveBrokenMatch();
}

// --- when all before it has been shown

namespace {

// Booked before the result is shown: who leaves during the cheers loses nothing.
Routine Deferred_GC_GAME_END(ingame_main& main, P_GC_GAME_END p) {
  endCatchingUp();
  main.IsAutoPlay = false;
  main._isObserveFinish = true;
  const auto own =
      std::ranges::find(p.playResultInfoList, main.CurrentMyPlayerID, &BATTLE_RESULT_PLAYER_INFO::_playerId);
  if (main.IsWatcher() || own == p.playResultInfoList.end()) co_return;
  if (own->_isWin)  // unsigned, so that absurd amounts wrap
    GPGSController::Leaderboard_SetScore(int64_t(uint64_t(own->_currentVey) - uint64_t(own->_originalVey)));
  if (!own->_isWin) main.keepOwnLoss(own->_exp, own->_ladderpoint);
  bookResult(*own);
}
const MatchHandler gameEnd{Deferred_GC_GAME_END};

Routine Deferred_GC_DRAW_RESULT(ingame_main& main, P_GC_DRAW_RESULT) {
  main.state<TieDrawn>().isDecided = true;
  co_return;
}
const MatchHandler drawResult{Deferred_GC_DRAW_RESULT};

Routine Deferred_GC_EXIT_PLAY(ingame_main& main, P_GC_EXIT_PLAY p) {
  co_await main.whenBankruptcyShown();
  main.ExpectPlayer(p.userId).SetExitPlayer(true);
}
const MatchHandler exitPlay{Deferred_GC_EXIT_PLAY};

}  // namespace
