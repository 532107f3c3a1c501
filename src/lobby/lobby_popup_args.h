// What the lobby tells the popups that it opens.
#pragma once

#include <array>
#include <vector>

#include "commerce/packages/packages.h"
#include "data/records/item_base.h"
#include "missions/betting/betting_args.h"
#include "society/friends/community_arg.h"
#include "ui/user_info_arg.h"
#include "ui/wallet_mall_tab.h"

// RANKING_SEASON_END and LAST_SEASON_RANKING
struct LadderResultArg {
  enum RankingTypes { GENIUS, BEST_DAMAGE };

  bool isShowRankingPopup = false;
  RankingTypes rankingType = GENIUS;
  int32_t ladderType = 0, grade = 0, season = 0, round = 0;
  int64_t rank = 0, totalCount = 0, ladderPoint = 0;
  std::array<REWARD_ITEM_INFO, 5> rewardItem{};
};
