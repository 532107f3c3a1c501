#include "rules/tournament_rules.h"

#include "app/game_global.h"
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"

namespace {

// During the games: the end of the time to join one, or the beginning of the next.
int64_t nextOfGames(const auto& times, bool plays, int64_t now) {
  const auto& begins = times.timestampForStageBegin;
  for (size_t game = 0; game < begins.size(); ++game) {
    const int64_t joinsEnd = util::finalJoinsEnd(times, game, plays);
    const int64_t next = game + 1 < begins.size() ? begins[game + 1] : times.timestampForShowResultBegin;
    if (begins[game] <= now && now <= joinsEnd) return joinsEnd;
    if (joinsEnd <= now && now < next) return next;
  }
  return 0;
}

// When the present state is over for the player; 0 for one without an end.
int64_t endOf(auto state, const auto& times, bool plays, int64_t now) {
  using enum Define::TOURNAMENT_STATE::Type;
  switch (state) {
    case TST_DOING_REGISTRATION:
      return times.timestampForRegistrationEnd;
    case TST_PREPARE_DOING_TOURNAMENT:
      return times.timestampForStageBegin[0] + (plays ? 0 : times.timeForWaiting[0]);
    case TST_DOING_TOURNAMENT:
      return nextOfGames(times, plays, now);
    case TST_PREPARE_RESULTING:
      return times.timestampForShowResultBegin;
    case TST_RESULTING:
      return times.timestampForShowResultEnd;
    default:
      return 0;
  }
}

using util::OwnMatch;

std::optional<OwnMatch> ifNear(int64_t begin, int64_t joinsEnd, int64_t soon) {
  return begin - soon < now() && now() < joinsEnd ? std::optional(OwnMatch{begin, joinsEnd}) : std::nullopt;
}

// The stage that the player plays next; 0: none. Who has applied may still get a place.
int32_t nextStage(const auto& bracket, int64_t registrationEnd, int32_t firstStage) {
  const auto& own = bracket._tournamentPlayInfo;
  if (bracket.isStillIn()) return own->stage;
  return own && own->isApplyed && now() <= registrationEnd ? firstStage : 0;
}

std::optional<OwnMatch> nearInCup(int64_t soon) {
  const auto& info = cup().info;
  if (!info) return {};
  const int32_t stage = nextStage(cup(), info->timestampForRegistrationEnd, info->maxStageCount);
  if (stage < 1 || stage > info->maxStageCount) return {};
  const int64_t begin = info->timestampForStageBegin[stage - 1];
  return ifNear(begin, begin + info->timeForWaiting[stage - 1], soon);
}

std::optional<OwnMatch> nearInLeague(int64_t soon) {
  const auto& times = league().timeInfo;
  if (!times) return {};
  const int32_t stage = nextStage(league(), times->registEndTime, league().GetMaxStage());
  if (stage < 1 || stage > league().GetMaxStage()) return {};
  const int64_t begin = times->stageStartTime[stage - 1];
  return ifNear(begin, begin + times->matchingWaitTime, soon);
}

std::optional<OwnMatch> nearInFinal(int64_t soon) {
  const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
  if (!times || !finals().IsApplicantPlayer()) return {};
  for (size_t game = finals().ClientScore(); game < times->timestampForStageBegin.size(); ++game)
    if (const auto near =
            ifNear(times->timestampForStageBegin[game], util::finalJoinsEnd(*times, game, true), soon))
      return near;
  return {};
}

// A team's player may be needed at any time until the group is decided. Who has no group then gets none.
std::optional<OwnMatch> nearInTeamTag(int64_t soon) {
  const auto* day = schedules().GetTeamTagMatchTime();
  const TEAM_TAG_USER_INFO& own = global()._teamTagUserInfo;
  const TEAM_TAG_TOURNAMENT_GROUP_INFO& group = global()._teamTagGroupInfo;
  if (!day || !own._applyed) return {};
  const int64_t begin = day->_matchStartTime;
  const bool hasGroup = util::placeInTeamTag() >= 0;
  if (now() >= begin && hasGroup && (group.IsMatchEnd() || group.IsObserverState(global().account_Seq, own)))
    return {};
  return ifNear(
      begin,
      hasGroup ? day->_matchEndTime : begin + schedules()._teamTagInfo._teamTagTournament._matchingWaitTime,
      soon);
}

}  // namespace

std::optional<OwnMatch> util::ownMatchNear(int64_t soon) {
  std::optional<OwnMatch> first;
  for (const auto nearIn : {nearInCup, nearInLeague, nearInFinal, nearInTeamTag})
    if (const auto match = nearIn(soon); match && (!first || match->begin < first->begin)) first = match;
  return first;
}

int32_t util::placeInTeamTag() {
  const auto& players = global()._teamTagGroupInfo._players;
  const auto found =
      std::ranges::find(players, global().account_Seq, &TEAM_TAG_TOURNAMENT_PLAYER_INFO::_accountSeq);
  return found == players.end() ? -1 : static_cast<int32_t>(found - players.begin());
}

int64_t util::finalJoinsEnd(const SCHEDULE_FINAL_TOURNAMENT_TIME_INFO& times, size_t game, bool plays) {
  return times.timestampForStageBegin[game] + times.timeForWaiting[game] +
         (plays ? 0 : Define::MAX_FINAL_TOURNAMENT_WAIT_TIME);
}

int64_t util::GetFTLimitTime() {
  const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
  if (!times) return 0;
  const FinalTournamentInfo& theFinal = finals();
  const int64_t now = ::now();
  const int64_t end = endOf(theFinal.State(), *times, theFinal.IsApplicantPlayer(), now);
  if (end != 0) return end;
  return now < times->timestampForRegistrationBegin ? times->timestampForRegistrationBegin : 0;
}
