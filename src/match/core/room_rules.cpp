#include "match/core/room_rules.h"

#include "app/game_global.h"
#include "rules/play_type_helper.h"

namespace {

int32_t playType() { return global().RoomInfo.playType; }

}  // namespace

bool IsFreeOfVey() {
  return PlayTypeHelper::IsPlayTypeFree(playType()) && !PlayTypeHelper::IsPlayTypeFriendlyMatch(playType());
}

bool IsAgainstComputer() {
  return playType() >= Define::PLAY_TYPE::PLAY_TYPE_AI_2 && playType() <= Define::PLAY_TYPE::PLAY_TYPE_AI_4;
}

bool IsTournamentMatch() {
  return IsSingleTournament(playType()) || PlayTypeHelper::IsPlayTeamTagMode(playType());
}

bool IsSingleTournament(int32_t playType) {
  return PlayTypeHelper::IsPlayTournamentMode(playType) ||
         PlayTypeHelper::IsPlayLeagueTournamentMode(playType) ||
         PlayTypeHelper::IsPlayFinalTournamentMode(playType);
}
