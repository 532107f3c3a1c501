#include "data/records/rows_channel.h"

#include "data/records/define.h"
#include "data/records/row_registry.h"
#include "engine/log.h"

TABLE_ROWS(CHANNEL_GRADE_INFO, CHANNEL_OPEN_INFO, MATCHING_ROOMVEY, ChannelTicketDisplayInfo, USER_LEVEL_INFO,
           CONTINUOUS_LOSE_REWARD, ContentLevelLimitInfo, FREE_CHARGE_INFO, BEGINNER_CHARGE_INFO,
           VEYSHIELD_INFO, BUY_TICKET_INFO, APP_REVIEW_REWARD_INFO, VEY_GRADE_DISPLAY_INFO, PingLatencyInfo,
           UrgentLockInfo, FREE_CHARGE_LEVEL_INFO)

int32_t contentLevelLimit(std::string_view name) {
  using Limit = Define::CONTENT_LEVEL_LIMIT;
  const int32_t limit = constantsOf(Limit::LL_CRAFT).value(name).value_or(-1);
  if (limit >= 0 && limit < Limit::CONVENT_LEVEL_LIMIT_END) return limit;
  engine::logWarning("Didn't Find \"CONTENT_LEVEL_LIMIT\" :" + std::string(name));
  return -1;
}
