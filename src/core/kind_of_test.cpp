#include "core/kind_of.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>

namespace {

struct Fruit {
  enum Type : int32_t { apple, pear };
};
struct Colour {
  enum Type : int32_t { red, green };
};
using FruitKind = KindOf<Fruit>;

template <class Other>
concept CanBeFruit = std::convertible_to<Other, FruitKind>;
template <class Other>
concept ComparesWithFruit = requires(FruitKind kind, Other other) { kind == other; };

TEST(KindOf, RefusesAnotherEnumerationsConstants) {
  EXPECT_TRUE(CanBeFruit<Fruit::Type> && CanBeFruit<int32_t>);
  EXPECT_FALSE(CanBeFruit<Colour::Type> || CanBeFruit<KindOf<Colour>>);
  EXPECT_TRUE(ComparesWithFruit<Fruit::Type> && ComparesWithFruit<int32_t>);
  EXPECT_FALSE(ComparesWithFruit<Colour::Type>);
}

TEST(KindOf, IsFoundAmongIntegers) {
  EXPECT_EQ(std::ranges::count(std::array{0, 1, 1}, FruitKind(Fruit::pear)), 2);
}

}  // namespace
