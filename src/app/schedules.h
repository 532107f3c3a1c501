// The time tables of the lobby's contents, as the servers last told them. They are asked for in a batch
// (`util::Send_Schedule`), and `OnScheduleRx` tells once when its last answer is in.
#pragma once

#include <span>

#include "core/game_state.h"
#include "data/records/define.h"
#include "data/records/lobby_events.h"
#include "data/records/mission_records.h"
#include "data/records/season_schedules.h"
#include "data/records/team_tag_records.h"
#include "data/records/tournament_records.h"
#include "engine/event.h"
#include "net/game/wire.h"

class Schedules {
 public:
  // --- the batch: a request adds its name before it leaves, and its answer removes it
  void AddPacket(std::string name) { packetList.push_back(std::move(name)); }
  void RemovePacket(std::string_view name);
  void ExecuteOnScheduleHandler();
  std::function<void()> OnScheduleHandler;  // called before the listeners of OnScheduleRx
  engine::Event<> OnScheduleRx;
  std::vector<std::string> packetList;

  // --- tournaments; none until they are received
  void Send_CG_SCHEDULE_INFO();  // sends nothing when all three are known
  void SendFinalTournamentInfos() const;
  engine::Pending SendNationalWarInfo();
  void ResetScheduleData();  // the next batch asks for them again
  std::optional<std::array<SCHEDULE_LEAGUE_TOURNAMENT_TIME_INFO, 5>> _scheduleLeagueTournamentTimeInfos;
  std::optional<SCHEDULE_TOURNAMENT_TIME_INFO> _scheduleTournamentTimeInfo;
  std::optional<SCHEDULE_FINAL_TOURNAMENT_TIME_INFO> _scheduleFinalTournamentTimeInfo;
  int32_t _leagueTournamentMapID = 0;
  bool _leagueTournamentStop = false;
  int32_t SubCharacterCount = 0;

  // --- the ladders; a look-up answers null when no round fits
  using Round = LADDER_SCHEDULE_INFO;
  std::span<const Round> _currentSchedule() const;  // of the player's ladder; empty without one
  const Round* GetCurrentScheduleInfo() const;
  const Round* GetCurrentGeniusScheduleInfo() const;
  const Round* GetLastRoundGeniusScheduleInfo() const;
  std::array<Round, 5> _geniusSchedule, _nextGeniusSchedule;
  std::array<Round, 4> _newbieSchedule;

  // --- the ladder of the best damage
  struct Season {
    int64_t start = -1, end = -1;
    bool operator==(const Season&) const = default;
  };
  const Round* GetCurrentBestDamageSchedule() const;
  const Round* GetLastBestDamageSchedule() const;
  static Season GetSeasonBestDamageTime(std::span<const Round> rounds);
  Season GetCurrentSeasonBestDamageTime() const;  // known only during one of the season's rounds
  Season GetNextSeasonBestDamageTime() const { return GetSeasonBestDamageTime(_nextBestDamageSchedule); }
  std::vector<Round> _currentBestDamageSchedule, _nextBestDamageSchedule;

  // --- the other modes
  WORLD_RUN_SCHEDULE worldRunSchedule;
  GUILD_RAID_SCHEDULE UserGuildRaidSchedule;
  TEAM_TAG_INFO _teamTagInfo;
  int32_t teamTagDayIndex = 0;
  // The match time on the day teamTagDayIndex.
  const TEAM_TAG_TOURNAMENT_MATCH_TIME_INFO* GetTeamTagMatchTime() const;
};
inline Schedules& schedules() { return gameState<Schedules>(); }

namespace NetworkProcess {
net::Sent Send_CG_REFRESH_LADDER_RANK_SCHEDULE();
net::Sent Send_CG_REFRESH_ODD_RANK_USER_INFO();
net::Sent Send_CG_REFRESH_ODD_RANK_SCHEDULE();
net::Sent Send_P_CG_REFRESH_WORLD_RUN_SCHEDULE();
net::Sent Send_CG_SCHEDULE_TEAM_TAG_TOURNAMENT();
}  // namespace NetworkProcess

namespace util {
void Send_Schedule();
engine::Pending Send_ScheduleAsync();  // done when the national war's answer is in
}  // namespace util
