#include "tournament/league/league_requests.h"

#include "app/game_global.h"
#include "app/tournament_state.h"
#include "core/mlog.h"
#include "net/messages/errors.h"
#include "net/messages/league_tournament.h"

bool isTableRefused(int32_t errorCode) {
  return errorCode == PACKET_ERROR_CODE::ERROR_TOURNAMENT_MATCHTABLE_IN_GROUP ||
         errorCode == PACKET_ERROR_CODE::ERROR_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP;
}

bool isTopRank(int64_t rank) { return rank >= 1 && rank <= Define::RANK_TOP_COUNT; }

int32_t ownBracket() {
  const auto& own = league()._tournamentPlayInfo;
  return own && own->isApplyed ? own->tournamentGroupNumber : -1;
}

int32_t shownBracket() {
  return league().matchTableInGroup ? league().matchTableInGroup->tournamentGroupNumber : 0;
}

bool showsOthersBracket() {
  return ownBracket() < 0 || (league().matchTableInGroup && shownBracket() == 0 && ownBracket() > 0);
}

void leaveBracket() {
  if (league().info) NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO(league().stage());
  global().PrevScene();
}

net::Sent NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_APPLY() {
  return net::send(P_CG_LEAGUE_TOURNAMENT_APPLY());
}

net::Sent NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_WINNER(int32_t rankLadderGrade) {
  return net::send(P_CG_LEAGUE_TOURNAMENT_WINNER{.rankLadderGrade = rankLadderGrade});
}

net::Sent NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO(int32_t groupNumber) {
  return net::send(P_CC_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO{.tournamentGroupNumber = groupNumber});
}

net::Sent NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP() {
  if (!league()._tournamentPlayInfo || !league().matchTableInGroup) return {};
  const P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO& play = *league()._tournamentPlayInfo;
  MLog::Log("Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP()");
  const int32_t stage = std::min(league().stage(), league().GetMaxStage());
  const bool isOut =
      play.tindex < 0 || stage < play.stage || play.matchResult == Define::TOURNAMENT_MATCH_RESULT::TMR_LOSE;
  if (isOut) league().matchTableInGroup->group = 1;
  return Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP(stage, isOut ? 1 : play.group,
                                                       league().matchTableInGroup->tournamentGroupNumber);
}
