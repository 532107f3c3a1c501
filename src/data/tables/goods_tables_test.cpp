#include "data/tables/goods_tables.h"

#include <gmock/gmock.h>

#include "data/tables/test_tables.h"

namespace {

struct GoodsTablesTest : TablesTest {};

TEST_F(GoodsTablesTest, GoodsOfAGroupExcludeEachOther) {
  tables.put("Goods_Equip_Groups", "types", {"1;2", "2;3;1", "4"});
  EXPECT_THAT(store.GetGoodsEquipGroup(2), testing::ElementsAre(1, 3));
  EXPECT_THAT(store.GetGoodsEquipGroup(4), testing::IsEmpty());
  EXPECT_THAT(store.GetGoodsEquipGroup(5), testing::IsEmpty());
}

}  // namespace
