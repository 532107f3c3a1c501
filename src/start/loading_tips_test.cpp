/*
 * Checks the tip filter one condition at a time: a row that fits is copied, one condition is
 * changed, and fitsNow has to give the expected answer. A second test waits until the tips about
 * last week's rankings fit.
 */
#include "start/loading_tips.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/test_room.h"
#include "app/web_data_manager.h"
#include "core/time_manager.h"
#include "testing/playing.h"

namespace {

using TipType = LOADING_TIP_INFO_TYPE;

struct LoadingTips : Playing {};

TEST_F(LoadingTips, FitThePlayerTheMapAndTheTime) {
  const LoadingTipInfo plain = *firstLoadingTip(TipType::NORMAL);
  testRoom().mapID = 5;
  // An even account, so the case with targetUser 1 must fail and the one with 2 must pass.
  global().ownRecords().OwnerInfo.accountSeq = 8;
  // Rank 4 earns no medal, so bestLadderRankers is empty and the RANKER case fails although a
  // ranking is known. The cleared guild list does the same for GUILD_RANK.
  WebDataManager::instance()._ladderRankerInfo.emplace().ladderRankerList = {LadderRanker{.rank = 4}};
  guild()._lstLastWeekRanker.clear();
  const std::pair<void (*)(LoadingTipInfo&), bool> cases[] = {
      {[](LoadingTipInfo&) {}, true},
      {[](LoadingTipInfo& tip) { tip.randomRatio = 0; }, false},
      {[](LoadingTipInfo& tip) { tip.limitUserLevel = 999; }, false},
      {[](LoadingTipInfo& tip) { tip.limitPlayCount = 1; }, false},
      {[](LoadingTipInfo& tip) { tip.lstMapID = std::vector{-1}; }, false},
      {[](LoadingTipInfo& tip) { tip.lstMapID = std::vector{5, 7}; }, true},
      {[](LoadingTipInfo& tip) { tip.lstMapID = std::vector{7, 5}; }, false},
      {[](LoadingTipInfo& tip) { tip.targetUser = 1; }, false},
      {[](LoadingTipInfo& tip) { tip.targetUser = 2; }, true},
      {[](LoadingTipInfo& tip) { tip.exposureStartTime = now() + 60; }, false},
      {[](LoadingTipInfo& tip) { tip.exposureEndTime = now() - 60; }, false},
      {[](LoadingTipInfo& tip) {
         tip.exposureStartTime = now() - 60;
         tip.exposureEndTime = now() + 60;
       },
       true},
      {[](LoadingTipInfo& tip) { tip.type = TipType::RUN; }, false},
      {[](LoadingTipInfo& tip) { tip.type = TipType::GUILD_RANK; }, false},
      {[](LoadingTipInfo& tip) { tip.type = TipType::RANKER; }, false}};
  int number = 0;
  for (const auto& [change, fits] : cases) {
    // Each case starts from a fresh copy, so that no change carries over into the next one.
    LoadingTipInfo tip = plain;
    change(tip);
    EXPECT_EQ(fitsNow(tip), fits) << "case " << number;
    ++number;
  }
}

TEST_F(LoadingTips, NameLastWeeksBest) {
  // The rankings need not be there when the test starts, so each type is asked again until its
  // list is long enough.
  for (const auto type : {TipType::SEASON_RANK, TipType::ASSET_RANK, TipType::GUILD_RANK})
    waitUntil([type] { return fitsNow(*firstLoadingTip(type)); });
}

}  // namespace
