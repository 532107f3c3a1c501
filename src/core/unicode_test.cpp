/*
 * Lowers capitals of several scripts and compares the result as UTF-8.
 */
#include "core/unicode.h"

#include <gtest/gtest.h>

namespace {

TEST(Letters, HaveTheirSmallFormInTheWritingsOfAllPlayers) {
  // Signs without a small form stay as they are: × stands among the Latin capitals, but adding 32
  // as for them would make it ÷.
  for (const auto& [large, small] : {std::pair{"AZ[1", "az[1"},
                                     {"ÀÞ×ĐĹŸŽ", "àþ×đĺÿž"},
                                     {"ƠƯẾỸ", "ơưếỹ"},
                                     {"ЁАЯ", "ёая"},
                                     {"ΑΩΆ", "αωά"},
                                     {"ＡＺ가ア", "ａｚ가ア"}})
    EXPECT_EQ(utf8(lowered(large)), small);
}

}  // namespace
