// What records answer with the help of the tables.
#include "data/records/box_gacha.h"
#include "data/tables/test_tables.h"

namespace {

struct RowLookups : TablesTest {};

TEST_F(RowLookups, ABoxHoldsWhatWasNotDrawn) {
  tables.put("box_gacha_prob", "index", {"1", "2", "3"});
  USER_BOX_GACHA_INFO box;
  box.ids[1] = 1;
  EXPECT_EQ(box.CurrentItemCount(), 2);
}

}  // namespace
