#include "rules/play_rules.h"

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "data/records/define.h"
#include "data/records/effect_types.h"
#include "engine/random.h"
#include "rules/level_locks.h"
#include "rules/play_type_helper.h"

namespace util {

int32_t GetRandomNum(int32_t min, int32_t max, int32_t restrictNum) {
  for (int draw = 0; draw < 10; ++draw)
    if (const int32_t number = engine::random::range(min, max + 1); number != restrictNum) return number;
  return min;
}

bool CanQuickMatch(PlayKind playType) {
  const auto* category = PlayTypeHelper::GetPlayTypeCategory(playType);
  return category && !category->isTeam;
}

SceneKind GetQuickMatchScene(PlayKind /*playType*/) { return GameGlobal::SCENE::SCENE_CHANNEL; }

void leaveForQuickMatch(const QuickMatch& next) {
  // The match may have brought the level from which on a deck has to be full.
  const SceneKind scene = sceneOrLobby(GetQuickMatchScene(next.PlayType));
  if (scene != GameGlobal::SCENE::SCENE_LOBBY) lobbyState()._QuickMatch = next;
  global().ChangeScene(scene);
}

int32_t GetPlayTypeGrade(PlayKind playType) {
  using Category = PlayTypeHelper::PlayTypeCategory;
  const Category* category = PlayTypeHelper::GetPlayTypeCategory(playType);
  if (!category || category->guildType == Category::NoGuild) return 0;
  return category->guildType == Category::Minor ? 1 : 3;
}

bool IsSingleTournament(PlayKind playType) {
  return PlayTypeHelper::IsPlayTournamentMode(playType) ||
         PlayTypeHelper::IsPlayLeagueTournamentMode(playType) ||
         PlayTypeHelper::IsPlayFinalTournamentMode(playType);
}

bool IsOverLimitBetting(PlayKind playType) {
  return PlayTypeHelper::IsPlayTypeGrade(playType) || PlayTypeHelper::IsGuildMatch(playType);
}

bool IsEnablePetEmoticon(PlayKind playType) {
  return IsOverLimitBetting(playType) || PlayTypeHelper::IsPlayGuildRaid(playType);
}

bool IsTrial(PlayKind playType) {
  return playType == Define::PLAY_TYPE::PLAY_TYPE_AI_2 && global().RoomInfo.trialStage > 0;
}

bool IsCharacterSkinMode(PlayKind playType) {
  if (playType == Define::PLAY_TYPE::PLAY_TYPE_AI_2) return IsTrial(playType);
  if (PlayTypeHelper::IsPlayTypeFriendlyMatch(playType)) return true;
  return !PlayTypeHelper::IsPlayTypeFree(playType) && !IsSingleTournament(playType);
}

bool IsCharacterSkinMode(PlayKind playType, int64_t playerId) {
  // In a trial the opponent shows no skin.
  return IsCharacterSkinMode(playType) && (!IsTrial(playType) || global().IsOwner(playerId));
}

bool IsBettingBuffType(int32_t buffType) {
  return buffType == BUFF_TYPE::BFT_BETTING_TYPE_1 || buffType == BUFF_TYPE::BFT_BETTING_TYPE_2 ||
         buffType == BUFF_TYPE::BFT_SUGAR_HIGH_CHOCO || buffType == BUFF_TYPE::BFT_SUGAR_HIGH_CANDY;
}

}  // namespace util
