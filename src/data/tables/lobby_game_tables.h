// The small games and events of the lobby: stairs, penalty kicks, up-down, jackpot, rock-paper-scissors,
// stepping stones, team tag and mission betting. Also the levels of a season.
#pragma once

#include "data/tables/table.h"

struct GAMBLER_INFO;
struct JACKPOT_AMOUNT_INFO;
struct JACKPOT_OTHER_REWARD_INFO;
struct MINIGAME_FINAL_REWARD_INFO;
struct MINIGAME_PENALTY_REWARD;
struct MINIGAME_PENALTY_SCORE;
struct MinigameBlock;
struct MinigameDisplayReward;
struct MinigameGradeToHP;
struct MinigameItem;
struct MinigamePreset;
struct MinigameRewardBox;
struct MinigameSetting;
struct MissionBettingInfo;
struct REWARD_ITEM_INFO;
struct RPS_BONUS_INFO;
struct RPS_CONST_INFO;
struct RPS_REWARD_INFO;
struct STEPPING_STONE_REWARD_INFO;
struct TEAM_TAG_APPLY_INFO;
struct TEAM_TAG_REWARD_INFO;
struct UPDOWN_REWARD_INFO;

class LobbyGameTables {
 public:
  const MINIGAME_FINAL_REWARD_INFO* GetMinigameFinalReward(int32_t index, int32_t step) const;
  const MINIGAME_PENALTY_REWARD* GetMinigamePenaltyReward(int32_t index, int32_t score) const;
  const MINIGAME_PENALTY_SCORE* GetMinigamePenaltyScore(int32_t charGrade) const;

  const REWARD_ITEM_INFO* GetRPSRewardInfo(int32_t winType) const;  // a Define::RPS_WIN_TYPE
  int32_t GetRPSStreakID(int32_t winCount) const;                   // 0 for none
  float GetRPSStreakValue(int32_t winCount) const;                  // how full the gauge is, up to 1
  const STEPPING_STONE_REWARD_INFO* GetSteppingStoneReward(int32_t key) const;
  const TEAM_TAG_REWARD_INFO* GetTeamTagRewardInfo(int32_t key) const;

  const MissionBettingInfo* GetMissionBettingInfo(int32_t id) const;
  const MissionBettingInfo* GetMissionBettingInfoBySlotId(int32_t slotId) const;
  std::vector<const MissionBettingInfo*> GetMissionBettingList(int32_t slotId) const;

  // Season levels count from 1.
  int32_t ExpToUserGamblerLevel(int64_t exp) const;
  int32_t GetMaxUserGamblerLevel() const;
  const GAMBLER_INFO* GetUserGamblerInfo(int32_t level) const;
  const GAMBLER_INFO* GetNextUserGamblerLevelInfo(int64_t curExp) const;  // never the last level
  const GAMBLER_INFO* GetNextUserGamblerInfo(int64_t curExp) const;       // the next that pays something

  data::TableMap<MinigameGradeToHP> _minigameGradeToHPList;  // by character grade
  data::TableMap<MinigameBlock> _minigameBlockInfo;
  data::TableMap<MinigamePreset> _minigamePresetInfo;
  data::TableMap<MinigameItem> _minigameItemInfo;
  data::TableList<MinigameDisplayReward> _minigameDisplayReward;
  data::TableList<MinigameRewardBox> _minigameRewardBoxList;
  data::TableRecord<MinigameSetting> _minigameSetting;
  data::TableFamily<MINIGAME_FINAL_REWARD_INFO> _minigameFinalRewardMap;

  data::TableList<MINIGAME_PENALTY_REWARD> _listMiniGamePenaltyReward;
  data::TableMap<MINIGAME_PENALTY_SCORE> _dicMiniGamePenaltyScore;  // by character grade
  data::TableGroups<UPDOWN_REWARD_INFO> UpdownRewards;              // by reward type
  data::TableRecord<JACKPOT_AMOUNT_INFO> JackpotAmountInfo;
  data::TableRecord<JACKPOT_OTHER_REWARD_INFO> JackpotOtherRewardInfo;

  data::TableList<RPS_CONST_INFO> _listRPSConstInfo;
  data::TableList<RPS_REWARD_INFO> _listRPSRewardInfo;
  data::TableList<RPS_BONUS_INFO> _listRPSBonusInfo;
  data::TableMap<STEPPING_STONE_REWARD_INFO> _dicSteppingStoneRewardInfo;
  data::TableRecord<TEAM_TAG_APPLY_INFO> _teamTagApplyInfo;
  data::TableMap<TEAM_TAG_REWARD_INFO> _dicTeamTagRewardInfos;  // by points
  data::TableMap<MissionBettingInfo> _dicMissionBettingInfo;

  data::TableList<GAMBLER_INFO> _listGamblerInfo;  // the first is level 1

 protected:
  LobbyGameTables();
  ~LobbyGameTables();
};
