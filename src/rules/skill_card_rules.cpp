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

const TODAY_SKILL_CARD_INFO* cardsOfDay(int32_t daySkillSettingIndex) {
  const TODAY_SKILL_CARD_INFO* day = tables().GetTodaySkillCardInfo(daySkillSettingIndex);
  return day && day->onOff != -1 ? day : nullptr;
}

const TODAY_SKILL_CARD_INFO* cardsOfToday() { return cardsOfDay(lobbyState().todaySkillSetting); }

Refusal whyNoCardsOfToday() {
  return cardsOfToday() ? Refusal() : Refusal::toast("today_skillcard_empty_msg");
}

}  // namespace util
