#include "core/probability.h"

#include <gmock/gmock.h>

namespace {

TEST(Probability, IsWrittenAsAPercentage) {
  const struct {
    double chance;
    const char* text;
  } cases[] = {{0, "0%"},
               {0.07, "7%"},
               {0.125, "12.5%"},
               {0.00125, "0.125%"},
               {0.0012345, "0.12345%"},
               {0.00123456, "0.1234%"},
               {0.00123551, "0.1236%"},
               {0.000001234567, "0.0001234%"},
               {0.0123004, "1.23004%"},
               {0.01999967, "2%"},
               {1e-9, "0.0000001%"}};
  for (const auto& [chance, text] : cases) EXPECT_EQ(util::GetProbValue(chance), text);
}

TEST(Probability, ChoosesByWeight) {
  const float weights[] = {1, 0, 3};
  std::map<int, int> picks;
  for (int i = 0; i < 2000; ++i) ++picks[util::Choose(weights)];
  EXPECT_NEAR(picks[0], 500, 70);
  EXPECT_EQ(picks[1], 0);
  EXPECT_EQ(util::Choose(std::vector{0.f, 0.f, 0.f}), 2);
}

}  // namespace
