// What the rankings' popups are opened with.
#pragma once

#include "app/popup_type.h"
#include "data/records/item_base.h"
#include "data/records/mode_presets.h"
#include "data/records/rows_rank.h"
#include "data/records/web_user.h"

struct LadderResultArg {  // RANKING_SEASON_END and LAST_SEASON_RANKING
  enum RankingTypes { GENIUS, BEST_DAMAGE };

  bool isShowRankingPopup = false;
  RankingTypes rankingType = GENIUS;
  int32_t ladderType = 0, grade = 0, season = 0, round = 0;
  int64_t rank = 0, totalCount = 0, ladderPoint = 0;
  std::array<REWARD_ITEM_INFO, 5> rewardItem{};
};

struct LadderGuideArg {  // RANK_GUIDE, RANK_GUIDE_NEWBIE
  bool isAsset = false;
};
PopupType::Type ladderGuide();  // the one of these two popups that is meant for the player

struct LadderRewardArg {  // RANK_REWARD
  int32_t _myRank = -1;   // -1: none
  int32_t _totalCount = -1;
};

struct NewbieInviteArg {  // RANKING_NEWBIE_INVITE
  bool isShowRankingPopup = false;
};

// RANK_DAMAGE_REWARD takes a USER_DAMAGE_LADDER_INFO.

struct OddRankingArg {          // ODDRANKING, ODDRANKING_POPUP_MEGAPHONE
  std::vector<UserInfo> users;  // the best first; empty while there is no list
};

struct OddRankingRewardsArg {  // ODDRANKING_REWARD_INFO
  int32_t myIndex = -1;        // in the list, from 0; -1: not in it
};

struct OddRankingRewardArg {  // ODDRANKING_LIST_REWARD_INFO
  int32_t rank = -1;
  ODD_RANK_REWARD rewardData;
};
