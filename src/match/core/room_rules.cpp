#include "match/core/room_rules.h"

#include "app/game_global.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"

int32_t playType() { return global().RoomInfo.playType; }

bool IsFreeOfVey() {
  return PlayTypeHelper::IsPlayTypeFree(playType()) && !PlayTypeHelper::IsPlayTypeFriendlyMatch(playType());
}

bool IsForOwnVey() { return !PlayTypeHelper::IsPlayTypeFree(playType()) && !IsTournamentMatch(); }

bool IsAgainstComputer() {
  return playType() >= Define::PLAY_TYPE::PLAY_TYPE_AI_2 && playType() <= Define::PLAY_TYPE::PLAY_TYPE_AI_4;
}

bool IsRaidMatch() { return PlayTypeHelper::IsPlayGuildRaid(playType()); }

bool IsTournamentMatch() {
  return util::IsSingleTournament(playType()) || PlayTypeHelper::IsPlayTeamTagMode(playType());
}

bool IsWatchedMatch() { return global().isObserverMode || global().isTeamTagObserver; }

std::optional<TeamTagSide> teamTagSide(int64_t playerID) {
  const auto& players = global()._teamTagGroupInfo._players;  // half of them blue, then the red ones
  const auto own = std::ranges::find(players, playerID, &TEAM_TAG_TOURNAMENT_PLAYER_INFO::_accountSeq);
  if (own == players.end()) return {};
  return own - players.begin() < std::ssize(players) / 2 ? TeamTagSide::blue : TeamTagSide::red;
}
