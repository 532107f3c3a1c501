#include "data/records/rows_minigame.h"

#include "data/records/row_registry.h"

TABLE_ROWS(MinigameGradeToHP, MinigameBlock, MinigamePreset, MinigameItem, MinigameDisplayReward,
           MinigameRewardBox, MinigameSetting, MINIGAME_FINAL_REWARD_INFO, MINIGAME_PENALTY_REWARD,
           MINIGAME_PENALTY_SCORE, RPS_CONST_INFO, RPS_REWARD_INFO, RPS_BONUS_INFO, UPDOWN_REWARD_INFO)
