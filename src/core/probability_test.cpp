/*
 * Checks both ways of writing a chance and the draw by weight.
 */
#include "core/probability.h"

#include <gmock/gmock.h>

namespace {

TEST(Probability, IsWrittenAsAPercentage) {
  // Among them are a 5 after an even and after an odd digit, a rounding that carries 1.999967 up
  // to 2, and a chance too small for four decimals.
  const struct {
    double chance;
    const char *text, *legacy;
  } cases[] = {{0, "0%", "0.000%"},
               {0.07, "7%", "7.000%"},
               {0.125, "12.5%", "12.500%"},
               {0.00125, "0.125%", "0.125%"},
               {0.0012345, "0.12345%", "0.1234%"},
               {0.00123456, "0.1234%", "0.1234%"},
               {0.00123551, "0.1236%", "0.1235%"},
               {0.000001234567, "0.0001234%", "0.0001%"},
               {0.0123004, "1.23004%", "1.2301%"},
               {0.01999967, "2%", "1.9999%"},
               {1e-9, "0.0000001%", "0.0001%"}};
  for (const auto& [chance, text, legacy] : cases) {
    EXPECT_EQ(util::GetProbValue(chance), text);
    EXPECT_EQ(util::GetProbValueLegacy(chance), legacy);
  }
}

TEST(Probability, ChoosesByWeight) {
  const std::pair<int, float> entries[] = {{7, 1}, {8, 0}, {9, 3}};
  std::map<int, int> picks;
  for (int i = 0; i < 2000; ++i) ++picks[util::Choose(entries).first];
  // Weight 1 of 4 in 2000 draws gives 500 on average with a deviation of about 19, so 70 leaves
  // room for luck.
  EXPECT_NEAR(picks[7], 500, 70);
  EXPECT_EQ(picks[8], 0);
  EXPECT_EQ(util::Choose(std::vector{0.f, 0.f, 0.f}), 2);
}

}  // namespace
