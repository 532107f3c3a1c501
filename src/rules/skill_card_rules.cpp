#include "rules/skill_card_rules.h"

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "core/time_manager.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "rules/play_type_helper.h"

namespace util {

int64_t GetHologramLimitTime() { return global().isInMatch() ? global().RoomInfo.roomStartTime : now(); }

bool IsCheckSkillCardTimeLimit() {
  const int32_t type = global().isInMatch() ? global().RoomInfo.playType : global().currentGradeType;
  return !PlayTypeHelper::IsPlayTypeFree(type) || PlayTypeHelper::IsPlayTypeFriendlyMatch(type);
}

const TODAY_SKILL_CARD_INFO* cardsOfToday() {
  const TODAY_SKILL_CARD_INFO* today = tables().GetTodaySkillCardInfo(lobbyState().todaySkillSetting);
  return today && today->onOff != -1 ? today : nullptr;
}

}  // namespace util
