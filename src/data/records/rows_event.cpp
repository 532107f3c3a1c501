#include "data/records/rows_event.h"

#include "core/time_manager.h"
#include "data/records/row_registry.h"

TABLE_ROWS(EVENT_CHARACTER_STAT_BUFF_INFO, EVENT_CHAR_OPENABILITY, EVENT_DICE_STAT_BUFF_INFO,
           EVENT_GOODS_STAT_BUFF_INFO, EVENT_SKILL_ENCHANT_STAT_BUFF_INFO,
           EVENT_SKILL_TRANSCEND_STAT_BUFF_INFO, EVENT_GET_SKILL_CARD_INFO, EVENT_DROP_ITEM_PROB_INFO,
           DROP_REWARD_TABLE, DROP_REWARD_INFO, HOTTIME_SETTING, RECOMMEND_INFO, RECOMMEND_ACHIEVE_INFO,
           OBSERVER_EMOTICON_INFO, INGAME_HUD_EMOTICON, JACKPOT_AMOUNT_INFO, JACKPOT_OTHER_REWARD_INFO)

bool HOTTIME_SETTING::IsInTime(int64_t now) const {
  constexpr int64_t hour = TimeManager::HOUR_SEC, day = TimeManager::DAY_SEC;
  if (startHour < 0 || endHour < 0 || now < startTime) return false;
  const int64_t today = now - now % day;
  const int64_t end = today + endHour * hour + (endHour < startHour ? day : 0);
  return now >= today + startHour * hour && now < end;
}
