#include "engine/random.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

TEST(Random, RangesIncludeWhatTheyShould) {
  random::seed(7);
  std::set<int> met;
  for (int i = 0; i < 1000; ++i) met.insert(random::range(-1, 2));
  EXPECT_THAT(met, testing::ElementsAre(-1, 0, 1));
  EXPECT_EQ(random::range(5, 5), 5);
  EXPECT_EQ(random::range(5, 1), 5);
  random::seed(7);
  const int first = random::range(0, 1000000);
  random::seed(7);
  EXPECT_EQ(random::range(0, 1000000), first);
  std::vector<float> values(1000);
  for (float& value : values) value = random::range(2.f, 3.f);
  const auto [least, most] = std::ranges::minmax(values);
  EXPECT_TRUE(least >= 2 && least < 2.01f) << least;
  EXPECT_TRUE(most > 2.99f && most <= 3) << most;
}

}  // namespace
}  // namespace engine
