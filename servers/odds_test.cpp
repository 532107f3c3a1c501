#include "servers/odds.h"

#include <gtest/gtest.h>

#include "data/records/define.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "net/messages/map_tuning.h"
#include "net/messages/mastery.h"
#include "servers/mastery.h"
#include "servers/test_client.h"
#include "servers/trade.h"

namespace servers {
namespace {

using ITEM = Define::ITEM_TYPE;
using Shares = std::map<int32_t, double>;  // by what is drawn

struct PublishedOdds : testing::Test {
  // The share of each outcome may be off by what chance makes of so many draws.
  static void expectDrawn(const Shares& drawn, const Shares& published) {
    const auto sum = [](const Shares& all) {
      double total = 0;
      for (const auto& [what, weight] : all) total += weight;
      return total;
    };
    const double draws = sum(drawn), weights = sum(published);
    for (const auto& [what, count] : drawn) EXPECT_TRUE(published.contains(what)) << what;
    for (const auto& [what, weight] : published) {
      const double share = weight / weights, usual = std::sqrt(share * (1 - share) / draws);
      EXPECT_NEAR(drawn.contains(what) ? drawn.at(what) / draws : 0, share, 5 * usual) << what;
    }
  }

  const bool loaded = (DataManager::get().LoadData(), true);
  Servers servers{{.account = AccountKind::sample}};
  TestClient client{servers};
  Player& ann = client.logIn("ann");
};

TEST_F(PublishedOdds, OfLandmarksAreThoseOfAllDrawsButThePromisedOne) {
  std::vector<Prize> prizes;
  OnOdds::tell(ITEM::ITEM_TYPE_LANDMARK, 0, prizes);
  Shares published, drawn;
  for (const Prize& prize : prizes)
    published[prize.id > 0 ? tables().ItemLandmarks.find(prize.id)->type : 0] += prize.weight;
  ASSERT_EQ(published.size(), tables().LandmarkGachaItems.size() + 1);

  constexpr int32_t draws = 6000;
  size_t whole = 0;
  grant(ann, ITEM::ITEM_TYPE_LANDMARK_TICKET, draws);
  P_CG_ENHANCED_LANDMARK_BUY request;
  request.buyCount = 1;
  for (int32_t draw = 1; draw <= draws; ++draw) {
    const ITEM_BASE item = client.ask<P_GC_ENHANCED_LANDMARK_BUY>(request).items[0];
    if (draw % tables().MapTuningData->maxGachaCount == 0) continue;
    const bool isWhole = item.itemType == ITEM::ITEM_TYPE_LANDMARK;
    ++drawn[isWhole ? tables().ItemLandmarks.find(item.itemInfoID)->type : item.itemInfoID];
    if (isWhole) ++whole;
  }
  EXPECT_LE(whole, tables().LandmarkGachaItems.size())
      << "the others are pieces, though all wait in the mailbox";
  expectDrawn(drawn, published);
}

TEST_F(PublishedOdds, OfAMasterysStarsAndAbilitiesAreThoseThatAreDrawn) {
  constexpr int32_t draws = 2000;
  ann.wallet.topaz_vlaue = int64_t{1000} * draws;
  for (const MASTERY_INFO& row : tables()._dicMasteryInfo) {
    SCOPED_TRACE(row._masteryId);
    Shares stars, lit, abilities, drawn;
    for (int32_t star = 0; star < USER_MASTERY_INFO::nodeCount; ++star) stars[star] = 1;
    for (const MASTERY_ABILITY_PROB& one : tables()._masteryAbilityProbs)
      if (one.id == row._masteryId) abilities[one.abilityId] += one.prob;
    ann.wallet.topaz_vlaue = int64_t{1000} * draws;
    P_CG_MASTERY_RUN run;
    run.masteryID = row._masteryId;
    run.masteryType = row._masteryType;
    for (int32_t i = 0; i < draws; ++i) ++lit[client.ask<P_GC_MASTERY_RUN>(run).slotIndex];
    expectDrawn(lit, stars);

    USER_MASTERY_INFO& board = boardOf(ann, row._masteryId);
    board.rewardValue = USER_MASTERY_INFO::nodeCount;
    board._abilityId = int32_t(abilities.begin()->first);
    P_CG_MASTERY_ABILITY_GACHA redraw;
    redraw.masteryID = row._masteryId;
    redraw.masteryType = row._masteryType;
    for (int32_t i = 0; i < draws; ++i)
      ++drawn[client.ask<P_GC_MASTERY_ABILITY_GACHA>(redraw).info._abilityId];
    expectDrawn(drawn, abilities);
  }
}

}  // namespace
}  // namespace servers
