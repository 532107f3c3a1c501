#include "core/list_ex.h"

#include <gmock/gmock.h>

namespace {

TEST(ListEx, MissingElementsReadAsEmptyOnes) {
  const std::vector<int> list{1, 2, 3};
  const std::map<std::string, std::string> map{{"a", "x"}};
  EXPECT_EQ(ListEx::Get(list, 2), 3);
  EXPECT_EQ(ListEx::Get(list, 3) + ListEx::Get(list, -1), 0);
  EXPECT_EQ(ListEx::Get(map, "a") + ListEx::Get(map, "b"), "x");
}

}  // namespace
