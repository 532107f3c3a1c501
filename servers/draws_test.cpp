#include "servers/draws.h"

#include <gtest/gtest.h>

#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"

namespace servers {
namespace {

TEST(DrawnPrizes, AreThereForEachPlaceOfADrawHoweverOftenItWasBought) {
  DataManager::get().LoadData();
  int places = 0;
  for (int32_t mall = GACHA_MALL_INDEX_CHARACTER; mall <= GACHA_MALL_INDEX_IMPRINT_GOODS; ++mall)
    for (const GACHA_MALL_INFO& product : tables()._gachaMallMap.find(mall))
      for (int32_t buyCount = 0; buyCount <= std::ssize(product.gachaProbID); ++buyCount)
        for (const int32_t table : tablesOf(mall, product, buyCount)) {
          ++places;
          EXPECT_FALSE(prizesOf(mall, table).empty()) << product.productID << " after " << buyCount;
        }
  EXPECT_GT(places, 0);
}

TEST(DrawnPrizes, AreThereForEachTicket) {
  using enum Define::ITEM_TYPE::Type;
  DataManager::get().LoadData();
  for (const ITEM_CHARACTER_TICKET& ticket : tables()._itemCharacterTicketMap)
    EXPECT_FALSE(prizesOfTicket(ITEM_TYPE_CHARACTER_TICKET, ticket.itemInfoID).empty()) << ticket.itemInfoID;
  for (const ITEM_SKILLCARD_TICKET& ticket : tables()._itemSkillcardTicketMap)
    EXPECT_FALSE(prizesOfTicket(ITEM_TYPE_SKILLCARD_TICKET, ticket.itemInfoID).empty()) << ticket.itemInfoID;
  for (const ITEM_GOODS_TICKET& ticket : tables()._itemGoodsTicketMap)
    EXPECT_FALSE(prizesOfTicket(ITEM_TYPE_GOODS_TICKET, ticket.iteminfoID).empty()) << ticket.iteminfoID;

  constexpr int32_t penguinsTicket = 3, penguin = 5;
  const std::vector<Prize> only = prizesOfTicket(ITEM_TYPE_CHARACTER_TICKET, penguinsTicket);
  ASSERT_EQ(only.size(), 1u);
  EXPECT_EQ(only[0].id, penguin);
}

}  // namespace
}  // namespace servers
