#include "data/records/rows_lobby_event.h"

#include "data/records/row_registry.h"

TABLE_ROWS(MATCHING_CARD_REWARD_INFO, LUCKY_DRAW_REWARD_INFO, STEPPING_STONE_REWARD_INFO,
           TEAM_TAG_REWARD_INFO, TEAM_TAG_APPLY_INFO)
