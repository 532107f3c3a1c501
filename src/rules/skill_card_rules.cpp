#include "rules/skill_card_rules.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "rules/play_type_helper.h"

namespace util {

int64_t GetHologramLimitTime() {
  return global().isInMatch() ? GameGlobal::Instance().RoomInfo.roomStartTime
                              : TimeManager::GetCurrentUTCTime();
}

bool IsCheckSkillCardTimeLimit() {
  const GameGlobal& game = GameGlobal::Instance();
  const int32_t type = global().isInMatch() ? game.RoomInfo.playType : game.currentGradeType;
  return !PlayTypeHelper::IsPlayTypeFree(type) || PlayTypeHelper::IsPlayTypeFriendlyMatch(type);
}

}  // namespace util
