#include "devtools/table_rows.h"

#include <gmock/gmock.h>

#include "data/tables/test_tables.h"

namespace {

TEST(TableRows, TellsEachFieldAndWhereItEnds) {
  TestTables tables;
  tables.put("Pet_Level_Info", "dispositionType | level | limitExp", {"1 | 2 | 30"});
  tables.files["Pet_Level_Info"].push_back(7);
  const std::string rows = devtools::tableRows("Pet_Level_Info");
  EXPECT_EQ(rows.rfind("# PET_LEVEL_DATA 1\ndispositionType: 1\nlevel: 2\nlimitExp: 30\nstatus: 0\n", 0), 0u)
      << rows;
  EXPECT_THAT(rows, testing::HasSubstr("# PET_LEVEL_DATA 2\nneeds "));
  EXPECT_THAT(rows, testing::EndsWith(", has 1\n"));
  EXPECT_THROW(devtools::tableRows("no_such_table"), std::invalid_argument);
}

}  // namespace
