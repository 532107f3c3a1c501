// Badges, and rewards around play: the gauge of drops, phases of missions, matching cards, lucky draws,
// recommended players.
#pragma once

#include "data/tables/table.h"

struct BADGE_CONFIG_INFO;
struct BADGE_GACHA_INFO;
struct BADGE_INFO;
struct BADGE_REWARD_INFO;
struct DROP_REWARD_INFO;
struct DROP_REWARD_TABLE;
struct LUCKY_DRAW_REWARD_INFO;
struct LuckyDrawBadgeRow;
struct MATCHING_CARD_REWARD_INFO;
struct MISSION_CVAL_EXCEPTION;
struct MISSION_GUIDE_EXTRA_REWARD;
struct NEWBIE_LOCAL_PUSH;
struct RECOMMEND_ACHIEVE_INFO;
struct RECOMMEND_INFO;
struct REWARD_ITEM_INFO;
struct SingleRewardRow;
struct TIMEBOX_REWARD;

class RewardTables {
 public:
  // The season that runs or comes next, else the last one.
  const BADGE_CONFIG_INFO* GetBadgeConfigInfo() const;
  bool IsOpenBadge() const;
  int32_t ConvertIdToBadgeId(int32_t luckyDrawId) const;  // 0 for an unknown one, -1 without a table

  const RECOMMEND_INFO& GetRecommendInfo() const;
  const RECOMMEND_ACHIEVE_INFO* GetRecommendAchieveInfo(int32_t find_index) const;  // from 0

  std::vector<const NEWBIE_LOCAL_PUSH*> GetNewbieLocalPushInfoList(int32_t group) const;
  const MATCHING_CARD_REWARD_INFO* GetMatchCardRewardInfo(int32_t rewardId) const;
  const REWARD_ITEM_INFO* GetMatchCardFirstRewardInfo() const;
  std::vector<const LUCKY_DRAW_REWARD_INFO*> GetLuckyRewardInfo(int32_t rewardType) const;

  data::TableList<BADGE_CONFIG_INFO> _badgeConfigInfoList;
  data::TableList<BADGE_INFO> _badgeInfoList;
  data::TableList<BADGE_GACHA_INFO> _badgeGachaInfoList;
  data::TableList<BADGE_REWARD_INFO> _badgeRewardInfoList;
  data::TableMap<LuckyDrawBadgeRow> _dicLuckyDrawId;

  data::TableRecord<RECOMMEND_INFO> _recommend_info;
  data::TableList<RECOMMEND_ACHIEVE_INFO> _recommend_achieve_info_list;

  data::TableRecord<DROP_REWARD_INFO> _drop_reward_ui_info;
  data::TableList<DROP_REWARD_TABLE> _repeat_drop_reward;
  data::TableList<DROP_REWARD_TABLE> _accrue_drop_reward;
  data::TableList<TIMEBOX_REWARD> _timeBoxRewardList;
  data::TableList<MISSION_GUIDE_EXTRA_REWARD> _lstMissionGuideExtraReward;
  data::TableMap<MISSION_CVAL_EXCEPTION> _dicMissionCvalException;  // by mltVal
  data::TableList<NEWBIE_LOCAL_PUSH> _newbieMissionPushInfo;
  data::TableMap<MATCHING_CARD_REWARD_INFO> _dicMatchCardRewardInfo;
  data::TableList<SingleRewardRow> _matchCardFirstRewardInfo;
  data::TableList<LUCKY_DRAW_REWARD_INFO> _listLuckyDrawRewardInfo;

 protected:
  RewardTables();
  ~RewardTables();
};
