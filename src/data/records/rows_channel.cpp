#include "data/records/rows_channel.h"

#include "data/records/define.h"
#include "data/records/row_registry.h"
#include "engine/log.h"

TABLE_ROWS(CHANNEL_GRADE_INFO, CHANNEL_OPEN_INFO, MATCHING_ROOMVEY, ChannelTicketDisplayInfo, USER_LEVEL_INFO,
           CONTINUOUS_LOSE_REWARD, ContentLevelLimitInfo, FREE_CHARGE_INFO, BEGINNER_CHARGE_INFO,
           VEYSHIELD_INFO, BUY_TICKET_INFO, APP_REVIEW_REWARD_INFO, VEY_GRADE_DISPLAY_INFO, PingLatencyInfo,
           UrgentLockInfo, FREE_CHARGE_LEVEL_INFO)

int32_t contentLevelLimit(std::string_view name) {
  constexpr std::string_view names[] = {"LL_CRAFT",           "LL_GUILD",         "LL_GOODS",
                                        "LL_WINNING_STREAK",  "LL_GRAND_CHANNEL", "LL_UNIVERSE_CHANNEL",
                                        "LL_INGAME_TOOL_TIP", "LL_TIMECAPSULE",   "LL_SKILLCARD_ENCHANT"};
  static_assert(std::size(names) == Define::CONTENT_LEVEL_LIMIT::CONVENT_LEVEL_LIMIT_END);
  const auto* const found = std::ranges::find(names, name);
  if (found != std::end(names)) return static_cast<int32_t>(found - names);
  engine::logWarning("Didn't Find \"CONTENT_LEVEL_LIMIT\" :" + std::string(name));
  return -1;
}
