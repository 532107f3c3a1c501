#include <gtest/gtest.h>

#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "net/messages/equipment.h"
#include "servers/owned_items.h"
#include "servers/test_client.h"
#include "servers/trade.h"

namespace servers {
namespace {

Chance thatDraws(int64_t percent) {
  for (uint64_t seed = 0;; ++seed)
    if (Chance(seed).between(0, 99) == percent) return Chance(seed);
}

TEST(Transcending, HasTheChanceThatIsShownAtEachStepForAllMaterials) {
  constexpr int32_t sixStars = 21, starStone = 40000;
  DataManager::get().LoadData();
  Servers servers;
  TestClient client(servers);
  Player& ann = client.logIn("ann");
  ann.wallet.gold_value = 1'000'000'000;
  auto& owned = ann.state<Belongings>().goods;
  USER_ITEM_GOODS whole = newGoods(ann, sixStars);
  whole.exp = highestExp(*tables()._itemGoodsMap.find(sixStars));
  const int64_t ofPiece = tables()._goodsTranscendConsumeMap.find(whole.grade)->request_rate;
  const int64_t ofStone = tables()._goodsTranscendFixConsumeMap.find(starStone)->request_rate;

  for (const GOODS_TRANSCEND& step : tables()._goodsTranscendMap)
    for (int32_t pieces = 0; pieces <= 3; ++pieces)
      for (int32_t stones = pieces == 0 ? 1 : 0; stones <= 3 && step.grade > 0; ++stones) {
        const int64_t given = pieces * ofPiece + stones * ofStone;
        const auto shown =
            std::min<int64_t>(90, int64_t(std::ceil(100.0 * double(given) / step.request_rate)));
        for (const int64_t lot : {shown - 1, shown}) {
          P_CG_TRANSCEND_GOODS request;
          owned = {whole};
          owned[0].transcend_grade = step.grade - 1;
          request.userItemSeq = whole.seq;
          for (int32_t i = 0; i < pieces + stones; ++i) {
            owned.push_back(newGoods(ann, i < pieces ? sixStars : starStone));
            owned.back().exp = i < pieces ? whole.exp : 0;
            request.seq_list[i] = owned.back().seq;
          }
          ann.chance = thatDraws(lot);
          EXPECT_EQ(client.ask<P_GC_TRANSCEND_GOODS>(request).success, lot < shown)
              << pieces << " pieces and " << stones << " stones for step " << step.grade;
        }
      }
}

}  // namespace
}  // namespace servers
