// The national war in numbers, as the game server and the web service both tell it.
#pragma once

#include "core/named_constants.h"

inline constexpr int32_t lowestWarLevel = 5;  // of the players who can take part

struct war_state {
  NAMED_CONSTANTS(na, ready, start, wait, calc, open, final, eof)
};
struct war_group {
  NAMED_CONSTANTS(A, B, eof)
};
struct war_mode {
  NAMED_CONSTANTS(SINGLE, FACTION_BATTLE, MATCHUP_ARENA, SINGLE_RESTRICT, eof)
};
struct war_reward_type {
  NAMED_CONSTANTS(rank_reward, win_count_reward, fb_rank_reward, fb_point_reward, mua_rank_reward,
                  mua_win_count_reward, sr_rank_reward, sr_win_count_reward, eof)
};
struct war_config_key {
  NAMED_CONSTANTS(map_id, data_update_interval, fake_win_count_condition, ladderSeason, ladderRound,
                  fake_fb_point_count_condition, kill_fb_point, win_fb_point, restrict_1, restrict_2,
                  restrict_3, restrict_point_hardcore, restrict_point_1, restrict_point_2, restrict_point_3,
                  eof)
};
