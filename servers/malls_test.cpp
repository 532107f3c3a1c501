#include "servers/malls.h"

#include <gtest/gtest.h>

#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "net/messages/map_tuning.h"
#include "net/messages/shop.h"
#include "servers/pets.h"
#include "servers/stamps.h"
#include "servers/test_client.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum Define::MALL_TYPE::Type;
using enum Define::ITEM_TYPE::Type;

struct Malls : testing::Test {
  Malls() {
    ann.wallet = {};
    for (int64_t* money : {&ann.wallet.cash_value, &ann.wallet.gold_value, &ann.wallet.vey_value})
      *money = plenty;
    for (const int32_t type : {ITEM_TYPE_MEDAL, ITEM_TYPE_MEDAL_LOWER}) grant(ann, type, plenty, 1);
    grant(ann, ITEM_TYPE_LANDMARK_BRICK, plenty);
    membershipOf(ann).currentPoint = int32_t(plenty);
    ann.privilege.vip_exp = plenty;
    ann.record.ladder_point = int32_t(plenty);
    ann.state<Mailbox>().mails.clear();
  }

  int64_t held(int32_t type) {
    if (type == ITEM_TYPE_MEMBERSHIP_POINT) return membershipOf(ann).currentPoint;
    return amountOf(ann, type, type == ITEM_TYPE_MEDAL || type == ITEM_TYPE_MEDAL_LOWER ? 1 : 0);
  }

  // Each product takes its present price and mails what the mall shows, as often as it is for sale.
  template <class Request>
  int buyAll(int32_t mallType, const auto& rows) {
    int bought = 0;
    for (const ALL_MALL_INFO& row : rows) {
      const MALL_INFO* entry = data::firstWhere(
          servers.state<Catalogue>().entries,
          [&](const MALL_INFO& one) { return one.mallType == mallType && one.productID == row.productID; });
      if (!entry) {
        ADD_FAILURE() << row.productID << " is not on sale";
        continue;
      }
      for (size_t step = 0; step <= row.sell_value.size() && !isSoldOut(ann, *entry); ++step) {
        const int64_t before = held(row.sell_ItemType);
        Request request;
        request.mallSeq = entry->seq;
        request.productID = row.productID;
        client.send(request);
        while (client.next()) continue;
        const std::string product = std::to_string(mallType) + "/" + std::to_string(row.productID) + " no. " +
                                    std::to_string(step + 1);
        EXPECT_EQ(before - held(row.sell_ItemType), row.sell_value[std::min<size_t>(step, 11)]) << product;
        const auto& mails = ann.state<Mailbox>().mails;
        const REWARD_ITEM_INFO& reward = row.rewardItemInfo;
        const bool isThere = !mails.empty() && mails.back().itemType == reward.reward_ItemType &&
                             mails.back().iteminfo_ID == reward.reward_iteminfoID &&
                             mails.back().itemValue == reward.reward_iteminfo_value;
        EXPECT_TRUE(isThere) << product;
        ann.state<Mailbox>().mails.clear();
        if (!isThere) break;
        ++bought;
      }
    }
    return bought;
  }

  static constexpr int64_t plenty = 1'000'000'000;
  const bool loaded = (DataManager::get().LoadData(), true);
  Servers servers{{.account = AccountKind::sample}};
  TestClient client{servers};
  Player& ann = client.logIn("ann");
};

TEST_F(Malls, TakeThePriceAndGiveTheProductThatTheyShow) {
  ann.wallet.vey_value = 100 * plenty;
  EXPECT_GT(buyAll<P_CG_BUY_RECOMMEND_MALL>(MALL_TYPE_RECOMMEND,
                                            tables()._recommendMallMap.find(RECOMMEND_MALL_INFO::ofShop)),
            0);
  for (int32_t mall = 0; mall < 3; ++mall)
    EXPECT_GT(buyAll<P_CG_BUY_VEY_MALL>(MALL_TYPE_RIZODUV, tables()._rizoduvMap.find(mall)), 0);
  EXPECT_GT(buyAll<P_CG_BUY_BRICK_MALL>(MALL_TYPE_BRICK, tables().BrickMallList), 0);
}

TEST_F(Malls, SellForPetsAtThePriceThatTheyShow) {
  auto& pets = ann.state<PetHouse>().pets;
  int bought = 0;
  for (const MALL_INFO& entry : servers.state<Catalogue>().entries) {
    if (entry.mallType != MALL_TYPE_PET_SHOP) continue;
    const auto* row = data::firstWhere(tables()._recommendMallMap.find(RECOMMEND_MALL_INFO::ofPetShop),
                                       [&](const auto& one) { return one.productID == entry.productID; });
    const REWARD_ITEM_INFO& reward = row->rewardItemInfo;
    const auto owned = [&] {
      if (reward.reward_ItemType == ITEM_TYPE_PET_EGG)
        return int64_t(std::ranges::count(pets, reward.reward_iteminfoID, &USER_PET_INFO::id));
      return amountOf(ann, reward.reward_ItemType, reward.reward_iteminfoID);
    };
    for (size_t step = 0; step <= row->sell_value.size() && !isSoldOut(ann, entry); ++step, ++bought) {
      pets.clear();
      const int64_t money = held(row->sell_ItemType), before = owned();
      P_CG_BUY_RECOMMEND_MALL request;
      request.mallSeq = entry.seq;
      request.productID = row->productID;
      client.send(request);
      while (client.next()) continue;
      EXPECT_EQ(money - held(row->sell_ItemType), row->sell_value[std::min<size_t>(step, 11)])
          << row->productID;
      EXPECT_EQ(owned() - before, reward.reward_iteminfo_value) << row->productID;
    }
  }
  EXPECT_GT(bought, 0);
}

}  // namespace
}  // namespace servers
