/*
 * Chooses the loading screen's tip by holding each row of the tip table against the player's
 * present state and then drawing among those that fit, by weight. The filter reads the room's map,
 * the account, the level, the clock and ranking lists held by other managers, so a row can fit at
 * one call and not at the next. For that reason the candidates are gathered anew for every draw.
 * Play counts are stored per map: countPlayOnThisMap raises the one that the filter compares with
 * a tip's limit.
 */
#include "start/loading_tips.h"

#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/patch_version.h"
#include "app/web_data_manager.h"
#include "core/mlog.h"
#include "core/saved.h"
#include "core/time_window.h"
#include "data/tables/data_manager.h"
#include "items/player_display.h"
#include "rules/fixed_groups.h"
#include "rules/play_rules.h"
#include "text/format.h"

namespace {

using TipType = LOADING_TIP_INFO_TYPE;

// Belongs to the map that the room holds at the moment of the call, so the room must be set before
// a play is counted or a tip is drawn.
Saved<int32_t> playsOnThisMap() { return Saved<int32_t>("{}_MAP_PLAY_COUNT").of(global().RoomInfo.mapID); }

// Only the first map counts. Below 1 it stands for every map, but -1 for none.
bool fitsMap(const LoadingTipInfo& tip) {
  // An empty list is treated like -1, so such a tip fits nowhere. {5, 7} fits map 5 but not map 7,
  // and {0} fits every map.
  const int32_t map = tip.lstMapID.empty() ? -1 : tip.lstMapID[0];
  return map != -1 && (map < 1 || map == global().RoomInfo.mapID);
}

// Some tips are only for accounts with an odd number, others only for those with an even one.
bool fitsAccount(const LoadingTipInfo& tip) {
  // A target other than 1 and 2, such as 0, fits both kinds. The remainder is compared with 0 and
  // not with 1 because it is -1 for a negative odd number.
  enum Target { odd = 1, even };
  const bool isOdd = global().OwnerInfo.accountSeq % 2 != 0;
  return isOdd ? tip.targetUser != even : tip.targetUser != odd;
}

// Holds back the tips whose content is not there: a ranking shorter than the podium would leave
// places empty.
bool canBeShown(int32_t type) {
  switch (type) {
    case TipType::SEASON_RANK:
      return FriendManager::instance()._lstLastWeekRanker.size() >= util::podium;
    case TipType::ASSET_RANK:
      return FriendManager::instance()._lstLastWeekRankerAsset.size() >= util::podium;
    case TipType::GUILD_RANK:
      return guild()._lstLastWeekRanker.size() >= util::podium;
    case TipType::INTERLEAGUE_NATION:
    case TipType::INTERLEAGUE_PLAYER:
    case TipType::RUN:
      return false;
    case TipType::RANKER:  // their characters may come with the optional download
      return !bestLadderRankers().empty() &&
             StoredSettingKeys::SAVED_ADDITIONAL_VERSION >= global().patch_additional_version;
    default:
      return true;
  }
}

}  // namespace

bool fitsNow(const LoadingTipInfo& tip) {
  const TimeWindow shown = TimeWindow{tip.exposureStartTime, tip.exposureEndTime}.openEnded();
  // The ratio must be at least 1 so that the sums in GetLoadingTip grow with each candidate.
  return tip.randomRatio >= 1 && global().GetMyLevel() >= tip.limitUserLevel &&
         playsOnThisMap() >= tip.limitPlayCount && fitsMap(tip) && fitsAccount(tip) &&
         shown.isOpen(TimeWindow::withEnd, std::max<int64_t>(now(), 0)) && canBeShown(tip.type);
}

const LoadingTipInfo* GetLoadingTip() {
  const auto& tips = tables()._loadingTipInfoList;
  std::vector<std::pair<const LoadingTipInfo*, int32_t>> candidates;  // with the weights up to each
  int32_t sum = 0;
  for (const LoadingTipInfo& tip : tips) {
    if (!fitsNow(tip)) continue;
    sum += tip.randomRatio;
    candidates.emplace_back(&tip, sum);
  }

  // The first sum to reach the draw wins: weights 10, 30 and 60 give the sums 10, 40 and 100, so a
  // draw of 25 takes the second tip.
  const int32_t draw = util::GetRandomNum(0, sum);
  for (const auto& [tip, upTo] : candidates)
    if (upTo >= draw) return tip;
  MLog::LogCritical(text::format("GetLoadingTip failed.{0}:{1}:{2}", global().GetMyLevel(), sum, draw));
  return tips.empty() ? nullptr : &tips[0];
}

void countPlayOnThisMap() { playsOnThisMap().set(playsOnThisMap() + 1); }

const LoadingTipInfo* firstLoadingTip(int32_t type) {
  for (const LoadingTipInfo& tip : tables()._loadingTipInfoList)
    if (tip.type == type) return &tip;
  return nullptr;
}

std::vector<LadderRanker> bestLadderRankers() {
  const auto& known = WebDataManager::instance()._ladderRankerInfo;
  // A copy, so that removing the lower ranks leaves the stored ranking whole. Before a ranking is
  // known the result is empty, which also holds back the RANKER tips.
  std::vector<LadderRanker> best = known ? known->ladderRankerList : std::vector<LadderRanker>();
  std::erase_if(best, [](const LadderRanker& one) { return !util::hasMedal(one.rank); });
  return best;
}
