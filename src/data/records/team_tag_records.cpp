#include "data/records/team_tag_records.h"

#include "core/time_window.h"

void TEAM_TAG_INFO::Release() {
  _teamTagTournament._teamTagStartTime = 0;
  _teamTagTournament._rewardEndTime = 0;
  _teamTagTournament._isCancel = true;
  _matchTimeInfos = {};
}

bool TEAM_TAG_INFO::IsOpen(int64_t now) const {
  constexpr int64_t margin = TimeManager::MIN_SEC;
  const TimeWindow open{_teamTagTournament._teamTagStartTime - margin,
                        _teamTagTournament._rewardEndTime + margin};
  return !_teamTagTournament._isCancel && open.isOpen(TimeWindow::withoutEnd, now);
}

bool TEAM_TAG_INFO::IsMatchTime(int64_t now) const {
  now -= Define::TEAM_TAG_DELAY_TIME;
  for (size_t i = 0; i < _matchTimeInfos.size(); ++i) {
    const bool nextDayHasOpened =
        i + 1 < _matchTimeInfos.size() && _matchTimeInfos[i + 1]._registStartTime < now;
    if (nextDayHasOpened) continue;
    const TimeWindow match{_matchTimeInfos[i]._matchStartTime, _matchTimeInfos[i]._resultGuideEndTime};
    if (match.isOpen(TimeWindow::withEnd, now)) return true;
  }
  return false;
}

void TEAM_TAG_TOURNAMENT_GROUP_INFO::GetMatchResult(int32_t& bluePoint, int32_t& redPoint) const {
  const auto defeated = [](std::span<const TEAM_TAG_TOURNAMENT_PLAYER_INFO> team) {
    return static_cast<int32_t>(
        std::ranges::count_if(team, [](const auto& player) { return player._winState > 0; }));
  };
  const std::span players(_players);
  redPoint = defeated(players.first(3));
  bluePoint = defeated(players.last(3));
}

bool TEAM_TAG_TOURNAMENT_GROUP_INFO::IsMatchEnd() const {
  int32_t blue = 0, red = 0;
  GetMatchResult(blue, red);
  return blue == 3 || red == 3;
}

bool TEAM_TAG_TOURNAMENT_GROUP_INFO::IsObserverState(int64_t accountSeq,
                                                     const TEAM_TAG_USER_INFO& own) const {
  for (const auto& player : _players)
    if (player._accountSeq == accountSeq) return player._winState == 1;
  return !own._applyed;
}
