/*
 * Works out from the server's times which phase and stage each of the three tournaments is in,
 * updates the player's own standing when a match ends, and builds the requests for brackets and
 * players. The tournament and the league tournament share one search for phase and stage; the
 * final between two players has its own. When a match ends, `takeMatchEnd` first changes the held
 * state by itself and then asks the server for its view. The request functions read that same
 * state to choose a stage and a group.
 */
#include "app/tournament_state.h"

#include "app/game_global.h"
#include "app/schedules.h"
#include "core/mlog.h"
#include "core/time_window.h"
#include "net/messages/match_turn.h"
#include "net/messages/rankings.h"
#include "rules/play_type_helper.h"
#include "text/format.h"

namespace {

using Result = Define::TOURNAMENT_MATCH_RESULT;
using Times = std::span<const int64_t>;

// Searches from the final upwards, so the latest stage that has begun is found first. A stage also
// gives way to the next once it has been over for `lingers` seconds, even if the next has not
// begun. With begins {300, 200, 100} and ends {350, 250, 150}, second 159 gives index 2 and second
// 160 gives index 1.
int32_t stageIndexNow(int32_t count, int64_t matchBegin, int64_t matchEnd, Times begins, Times ends) {
  const int64_t now = ::now();
  // Keeps the loop within `begins`; `ends` must be at least as long.
  count = std::clamp<int32_t>(count, 0, static_cast<int32_t>(begins.size()));
  // Before the matches, the stage that is played first counts, which has the highest index. A
  // count of 0 makes this -1, which callers read as no stage.
  if (now < matchBegin) return count - 1;
  if (now > matchEnd) return 0;
  for (int32_t i = 0; i < count; ++i) {
    if (i > 0 && now >= ends[i] + StageTimes::lingers) return i - 1;
    if (now >= begins[i]) return i;
  }
  return count - 1;
}

// The five phases follow each other; each has its end second and not its first.
int32_t phaseNow(const std::array<int64_t, 6>& bounds) {
  // The clock is read once, so all bounds are compared with the same instant. With bounds {100,
  // 200, 300, ...}, second 100 is in no phase, 101 to 200 are phase 1, and 201 is phase 2.
  const int64_t now = ::now();
  for (int32_t phase = 1; phase < std::ssize(bounds); ++phase)
    if (bounds[phase - 1] < now && now <= bounds[phase]) return phase;
  return Define::TOURNAMENT_STATE::TST_NONE;
}

// The player's line of the result, if they have played. They may also watch one of their own earlier matches. After a
// restart into the match their entry may be unknown.
const BATTLE_RESULT_PLAYER_INFO* ownResult(const P_GC_GAME_END& end) {
  const int64_t own = global().OwnerInfo.accountSeq;
  if (own == -1 || global().isObserverMode || !end.roomInitPlaySuccess) return nullptr;
  // The returned pointer leads into `end` and must not outlive the message.
  const auto found = std::ranges::find(end.playResultInfoList, own, &BATTLE_RESULT_PLAYER_INFO::_playerId);
  return found == end.playResultInfoList.end() ? nullptr : &*found;
}

// A match of another kind, or one that was only watched, resets the result to TMR_NONE and leaves
// the standing alone. A win in stage 3 lowers the player's stage to 2. `hasMatch` then fails,
// because it wants the player's stage to equal the present one, so a repeated report in the same
// stage cannot lower it twice.
void noteResult(auto& bracket, const P_GC_GAME_END& end, bool isItsMatch) {
  const BATTLE_RESULT_PLAYER_INFO* own = isItsMatch ? ownResult(end) : nullptr;
  bracket._tournamentResult = !own ? Result::TMR_NONE : own->_isWin ? Result::TMR_WIN : Result::TMR_LOSE;
  // Also while the service that tells their entry hangs, who has won is called to the next stage, and who has lost is
  // out.
  if (own && own->_isWin && bracket.hasMatch()) --bracket._tournamentPlayInfo->stage;
  // Tests `takesPart` and not `hasMatch`, so a defeat is recorded even if the present stage has
  // moved on meanwhile.
  if (own && !own->_isWin && bracket.takesPart()) bracket._tournamentPlayInfo->matchResult = Result::TMR_LOSE;
}

// The service that tells the score may hang, too.
void countGame(FinalTournamentInfo& theFinal, const P_GC_GAME_END& end) {
  const BATTLE_RESULT_PLAYER_INFO* own = ownResult(end);
  // The sum of wins is compared with the number of the running game. In game 2, a score of 1:0
  // gives 1 < 2 and is raised; at 1:1 the game is already included. Between tournaments
  // `ClientStage` is 0, so nothing is counted.
  const bool isCounted = theFinal.ClientScore() >= FinalTournamentInfo::ClientStage();
  if (!own || isCounted || !theFinal.IsApplicantPlayer()) return;
  // The comparison gives the win to the owner's entry if they won, and to the opponent's if they
  // lost. `IsApplicantPlayer` has already made sure that the list exists.
  for (FINAL_TOURNAMENT_PLAYER_INFO& player : *theFinal._listPlayerInfo)
    player._score += global().IsOwner(player._accountId) == own->_isWin;
}

// Leads from a replay back to the lobby. False when none was watched.
bool leaveReplay() {
  // The flag is cleared in the same step, so only the first call after a replay changes the scene.
  if (!std::exchange(tournaments()._playFromBeginning, false)) return false;
  global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
  return true;
}

}  // namespace

int32_t TOURNAMENT_INFO::state() const {
  if (!info) return Define::TOURNAMENT_STATE::TST_NONE;
  return phaseNow({info->timestampForRegistrationBegin, info->timestampForRegistrationEnd,
                   info->timestampForDoingMatchBegin, info->timestampForDoingMatchEnd,
                   info->timestampForShowResultBegin, info->timestampForShowResultEnd});
}

int32_t LEAGUE_TOURNAMENT_INFO::state() const {
  if (!info || !timeInfo) return Define::TOURNAMENT_STATE::TST_NONE;
  constexpr int64_t opensEarly = 10;  // seconds
  // `phaseNow` leaves out the first bound itself, hence the extra 1: a start at 1000 gives the
  // bound 989, and registration opens at 990, exactly ten seconds early.
  return phaseNow({timeInfo->registStartTime - opensEarly - 1, timeInfo->registEndTime,
                   timeInfo->matchStartTime, timeInfo->matchEndTime, timeInfo->resultGuideStartTime,
                   timeInfo->resultGuideEndTime});
}

int32_t TOURNAMENT_INFO::stageIndex() const {
  if (!info) return -1;
  return stageIndexNow(info->maxStageCount, info->timestampForDoingMatchBegin,
                       info->timestampForDoingMatchEnd, info->timestampForStageBegin,
                       info->timestampForStageEnd);
}

std::optional<StageTimes> TOURNAMENT_INFO::stageTimes() const {
  const int32_t index = stageIndex();
  // This also covers a missing `info`, for which the index is -1, so `info` can be read below.
  if (index < 0) return {};
  const int64_t begin = info->timestampForStageBegin[index], matchesEnd = info->timestampForDoingMatchEnd;
  return StageTimes{.begin = begin,
                    .joinsEnd = begin + info->timeForWaiting[index],
                    .end = info->timestampForStageEnd[index],
                    .next = index > 0 ? info->timestampForStageBegin[index - 1] : matchesEnd,
                    .matchesEnd = matchesEnd,
                    .resultBegin = info->timestampForShowResultBegin};
}

std::optional<int64_t> TOURNAMENT_INFO::stageEnd() const {
  const auto times = stageTimes();
  return times ? std::optional(times->end) : std::nullopt;
}

// Equality leaves out a winner whose stage was already lowered: with own stage 2 this is false
// during stage 3 and true again when stage 2 comes.
bool TOURNAMENT_INFO::IsCurrentRoundApplicant() const {
  return isStillIn() && _tournamentPlayInfo->stage == stage();
}

void TOURNAMENT_INFO::takeInfo(const P_GC_TOURNAMENT_INFO& message) {
  // Must be compared before `info` is overwritten. News of the same tournament keeps the group
  // table and the winner; a different one must not show those of its predecessor.
  if (!info || info->tournamentID != message.tournamentID) {
    matchTableInGroup.reset();
    winner.reset();
  }
  info = message;
  enteredAt = 0;
  // The loop is bounded by `rewardList`, so the message needs a row for each number of wins, with
  // no more items than a row here holds.
  for (size_t wins = 0; wins < rewardList.size(); ++wins)
    std::ranges::transform(message.rewards[wins], rewardList[wins].begin(), [](const ITEM_BASE& item) {
      return REWARD_ITEM_INFO{item.itemType, item.itemInfoID, item.itemValue};
    });
}

// Each stage doubles the places, so this finds the fewest stages that hold all players: 5 players
// need 3, as 4 < 5 <= 8. Fewer than 3 players still give 1.
int32_t LEAGUE_TOURNAMENT_INFO::GetMaxStage() const {
  if (!timeInfo) return 0;
  for (int32_t stages = 1; stages <= std::ssize(timeInfo->stageStartTime); ++stages)
    if (1 << stages >= timeInfo->userCount) return stages;
  return 0;
}

int32_t LEAGUE_TOURNAMENT_INFO::stageIndex() const {
  if (!timeInfo) return -1;
  // The count comes from the number of players, so stage times that this tournament does not need
  // are left out: with 5 players the first stage has index 2, whatever stands at index 3.
  return stageIndexNow(GetMaxStage(), timeInfo->matchStartTime, timeInfo->matchEndTime,
                       timeInfo->stageStartTime, timeInfo->stageEndTime);
}

std::optional<StageTimes> LEAGUE_TOURNAMENT_INFO::stageTimes() const {
  const int32_t index = stageIndex();
  if (index < 0) return {};
  const int64_t begin = timeInfo->stageStartTime[index];
  // One waiting time serves all stages here, while the other bracket has one for each stage.
  return StageTimes{.begin = begin,
                    .joinsEnd = begin + timeInfo->matchingWaitTime,
                    .end = timeInfo->stageEndTime[index],
                    .next = index > 0 ? timeInfo->stageStartTime[index - 1] : timeInfo->matchEndTime,
                    .matchesEnd = timeInfo->matchEndTime,
                    .resultBegin = timeInfo->resultGuideStartTime};
}

std::optional<int64_t> LEAGUE_TOURNAMENT_INFO::stageEnd() const {
  const auto times = stageTimes();
  return times ? std::optional(times->end) : std::nullopt;
}

bool LEAGUE_TOURNAMENT_INFO::IsCurrentRoundApplicant() const {
  // Stages count down, so a smaller number is a later stage: a winner who has already moved to
  // stage 2 still passes during stage 3. `hasMatch` adds the equality that excludes them.
  return isStillIn() && _tournamentPlayInfo->stage <= stage();
}

int32_t LEAGUE_TOURNAMENT_INFO::ownGroup() const {
  // Groups count from 1, which also stands in for missing play info. A player who went out in
  // group 5 gets group 2 once the table has only 2 groups.
  const int32_t group = _tournamentPlayInfo ? std::max(_tournamentPlayInfo->group, 1) : 1;
  return matchTableInfo ? std::min(group, std::max(matchTableInfo->groupCount, 1)) : group;
}

int32_t FinalTournamentInfo::State() const {
  const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
  if (!_info || !times) return Define::TOURNAMENT_STATE::TST_NONE;
  // Unlike in `phaseNow`, a phase includes its first second here, and only the last phase its end second.
  const std::array bounds{times->timestampForRegistrationBegin, times->timestampForRegistrationEnd,
                          times->timestampForStageBegin[0],     times->timestampForDoingMatchEnd,
                          times->timestampForShowResultBegin,   times->timestampForShowResultEnd + 1};
  // The search excludes the upper bound, which is why the last one was raised by 1: with a result
  // end at 500, second 500 still belongs to phase 5.
  const int64_t now = ::now();
  for (int32_t phase = 1; phase < std::ssize(bounds); ++phase)
    if (bounds[phase - 1] <= now && now < bounds[phase]) return phase;
  return Define::TOURNAMENT_STATE::TST_NONE;
}

bool FinalTournamentInfo::IsApplicantPlayer() const {
  const int64_t own = global().OwnerInfo.accountSeq;
  // An own account of -1 is ruled out first, so that it cannot match an entry that holds -1 as
  // well.
  return _listPlayerInfo && own != -1 &&
         std::ranges::count(*_listPlayerInfo, own, &FINAL_TOURNAMENT_PLAYER_INFO::_accountId) > 0;
}

int32_t FinalTournamentInfo::ClientScore() const {
  return _listPlayerInfo ? (*_listPlayerInfo)[0]._score + (*_listPlayerInfo)[1]._score : 0;
}

void FinalTournamentInfo::UpdatePlayerInfo(const P_GC_FINAL_TOURNAMENT_PLAYER_INFO& message) {
  // Ends the wait in `RefreshFinalTournamentInfos`, so its next call may ask at once. The list
  // below also replaces wins that `countGame` added locally.
  _isRefreshFinalTournamentInfo = false;
  _listPlayerInfo = message.players;
  _playState = message.playerState;
  _observerGameserverID = message.gameserverID;
  _observerRoomStartTime = message.roomStartTime;
  _observerGameroomID = message.gameroomID;
}

void FinalTournamentInfo::ObserverInfoReset() {
  _playState = _observerGameserverID = -1;
  _observerRoomStartTime = _observerGameroomID = -1;
}

// A game counts as on until the next one begins, not just until its own end, so a result that
// comes in the pause still belongs to it. With begins {100, 200, 300} and results from 400, second
// 150 gives 1, second 350 gives 3 and second 450 gives 0.
int32_t FinalTournamentInfo::ClientStage() {
  const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
  if (!times) return 0;
  const auto& begins = times->timestampForStageBegin;
  for (int32_t game = 1; game <= std::ssize(begins); ++game) {
    const bool isLast = game == std::ssize(begins);
    const int64_t next = isLast ? times->timestampForShowResultBegin : begins[game];
    if (TimeWindow{begins[game - 1], next}.isOpen(TimeWindow::withoutEnd)) return game;
  }
  return 0;
}

std::optional<int64_t> FinalTournamentInfo::stageEnd() {
  const int32_t game = ClientStage();
  if (game == 0) return std::nullopt;
  // A game other than 0 implies that the schedule exists. The time returned may already be past,
  // during the pause before the next game.
  return schedules()._scheduleFinalTournamentTimeInfo->timestampForStageEnd[game - 1];
}

bool Tournaments::isAnnounced(PlayKind playType) const {
  if (PlayTypeHelper::IsPlayTournamentMode(playType)) return tournamentInfo.info.has_value();
  if (PlayTypeHelper::IsPlayLeagueTournamentMode(playType)) return _leagueTournamentInfo.info.has_value();
  return PlayTypeHelper::IsPlayFinalTournamentMode(playType) && _finalTournamentInfo._info;
}

// Both brackets are visited whatever was played, because a match of another kind must clear their
// last result. Only the bracket that the match belongs to asks the server again.
void Tournaments::takeMatchEnd(const P_GC_GAME_END& end, PlayKind playType) {
  if (tournamentInfo.info) {
    const bool isItsMatch = PlayTypeHelper::IsPlayTournamentMode(playType);
    noteResult(tournamentInfo, end, isItsMatch);
    if (isItsMatch) NetworkProcess::Send_CG_TOURNAMENT_PLAYER_INFO();
  }
  if (_leagueTournamentInfo.info) {
    const bool isItsMatch = PlayTypeHelper::IsPlayLeagueTournamentMode(playType);
    noteResult(_leagueTournamentInfo, end, isItsMatch);
    if (isItsMatch) NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_PLAYER_INFO();
  }
  if (PlayTypeHelper::IsPlayFinalTournamentMode(playType)) {
    countGame(_finalTournamentInfo, end);
    RefreshFinalTournamentInfos();
  }
}

void Tournaments::RefreshFinalTournamentInfos() {
  constexpr int64_t patience = 5;  // seconds; the answer may have been refused or lost
  const int64_t now = ::now();
  // A request at second 100 blocks further ones until 104; from 105 on a new one goes out even
  // without an answer.
  if (_finalTournamentInfo._isRefreshFinalTournamentInfo && now < _finalTournamentInfo.refreshedAt + patience)
    return;
  _finalTournamentInfo._isRefreshFinalTournamentInfo = true;
  _finalTournamentInfo.refreshedAt = now;
  // The room data may be out of date by now, so it is dropped until the answer brings it anew.
  _finalTournamentInfo.ObserverInfoReset();
  NetworkProcess::Send_CG_FINAL_TOURNAMENT_INFO();
  NetworkProcess::Send_CG_FINAL_TOURNAMENT_PLAYER_INFO();
}

namespace NetworkProcess {

net::Sent Send_CG_TOURNAMENT_PLAYER_INFO() { return net::send(P_CG_TOURNAMENT_PLAYER_INFO()); }

net::Sent Send_CG_TOURNAMENT_MATCHTABLE_INFO(int32_t stage) {
  // The caller gets the outcome of the table request; that of the second request is dropped.
  const net::Sent sent = net::send(P_CG_TOURNAMENT_MATCHTABLE_INFO{.stage = stage});
  Send_CG_TOURNAMENT_PLAYER_INFO();
  return sent;
}

net::Sent Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP(int32_t stage, int32_t group) {
  MLog::Log("Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP(stage, group)");
  MLog::Log(text::format("stage : {0} group : {1}", stage, group));
  return net::send(P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP{.stage = stage, .group = group});
}

net::Sent Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP() {
  if (!cup().info || !cup()._tournamentPlayInfo) return {};
  const P_GC_TOURNAMENT_PLAYER_INFO& play = *cup()._tournamentPlayInfo;
  MLog::Log(text::format("tindex : {0}", play.tindex));
  const int32_t stage = cup().stage();
  // A player with a place is out after a defeat, or when the tournament has passed their stage:
  // with own stage 3 and present stage 2 they did not advance. A winner's lowered stage does not
  // meet this test.
  const bool isOut = play.tindex >= 0 && (stage < play.stage || play.matchResult == Result::TMR_LOSE);
  // Changes the held table as well, so that a later request for the last shown group asks for the
  // first group, too.
  if (isOut && cup().matchTableInGroup) cup().matchTableInGroup->group = 1;
  MLog::Log("Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP()");
  return Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP(std::min(stage, cup().info->maxStageCount),
                                                isOut || play.tindex < 0 ? 1 : play.group);
}

net::Sent Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP_LAST() {
  MLog::Log("Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP_LAST()");
  // Comes before the test of the bracket, since the way to the lobby must work when no tournament
  // is announced.
  if (leaveReplay()) return {};
  if (!cup().info || !cup().matchTableInGroup) return {};
  return Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP(cup().stage(), cup().matchTableInGroup->group);
}

net::Sent Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP_MY_PLAYER() {
  // Unlike the call without arguments, this keeps a beaten player in their own group. Only someone
  // without a place falls back to it.
  if (!cup().takesPart()) return Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP();
  return Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP(cup().stage(), cup()._tournamentPlayInfo->group);
}

net::Sent Send_CG_LEAGUE_TOURNAMENT_PLAYER_INFO() { return net::send(P_CG_LEAGUE_TOURNAMENT_PLAYER_INFO()); }

net::Sent Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO(int32_t stage) {
  const net::Sent sent = net::send(P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO{.stage = stage});
  Send_CG_LEAGUE_TOURNAMENT_PLAYER_INFO();
  return sent;
}

net::Sent Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP(int32_t stage, int32_t group,
                                                        int32_t tournamentGroupNumber) {
  return net::send(P_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP{
      .stage = stage, .group = group, .tournamentGroupNumber = tournamentGroupNumber});
}

net::Sent Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP_MY_PLAYER() {
  if (!league()._tournamentPlayInfo) return {};
  const P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO& play = *league()._tournamentPlayInfo;
  MLog::Log(text::format("tindex : {0}", play.tindex));
  MLog::Log("Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP()");
  // The final has a single group, so at stage 1 the player's held group, which may come from an
  // earlier stage, is not used.
  const int32_t stage = std::min(league().stage(), league().GetMaxStage());
  return Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP(stage, stage == 1 ? 1 : play.group,
                                                       play.tournamentGroupNumber);
}

net::Sent Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP_LAST() {
  MLog::Log("Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP_LAST()");
  if (leaveReplay()) return {};
  if (!league().info || !league().matchTableInGroup) return {};
  // Repeats both numbers from the held table, because a group here is named together with its
  // tournament group.
  return Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP(league().stage(), league().matchTableInGroup->group,
                                                       league().matchTableInGroup->tournamentGroupNumber);
}

net::Sent Send_CG_FINAL_TOURNAMENT_INFO() { return net::send(P_CG_FINAL_TOURNAMENT_INFO()); }
// The answer to this request reaches `UpdatePlayerInfo`, which clears the pending flag.
net::Sent Send_CG_FINAL_TOURNAMENT_PLAYER_INFO() { return net::send(P_CG_FINAL_TOURNAMENT_PLAYER_INFO()); }

net::Sent Send_CG_HALL_OF_FAME_REWARD(int64_t accountSeq, int32_t tournamentID) {
  return net::send(P_CG_HALL_OF_FAME_REWARD{.accountSeq = accountSeq, .tournamentID = tournamentID});
}

}  // namespace NetworkProcess
