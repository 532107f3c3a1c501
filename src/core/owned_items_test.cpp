/*
 * Checks the order of a CustomDictionary and the changes it notes.
 */
#include "core/owned_items.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::Pair;

TEST(CustomDictionary, KeepsTheOrderOfArrival) {
  CustomDictionary<int64_t, int> items;
  for (const int key : {900, 3, 41, 7}) items.Add(key, 0);
  items.Remove(3);
  items[900] = 1;
  // Removed and then added again, 3 loses its place before 41 and comes last.
  items[3] = 2;
  auto copy = items;
  items.clear();
  // Works after the original is cleared because the copy has an index into its own entries.
  copy.at(41) = 5;
  EXPECT_THAT(std::vector(copy.begin(), copy.end()),
              ElementsAre(Pair(900, 1), Pair(41, 5), Pair(7, 0), Pair(3, 2)));
  EXPECT_TRUE(items.find(7) == items.end());
}

TEST(CustomDictionary, TellsWhenWhatItHoldsHasChanged) {
  CustomDictionary<int64_t, int> items;
  ownedItemsChanged = false;
  items.Add(1, 5);
  EXPECT_TRUE(ownedItemsChanged);
  ownedItemsChanged = false;
  EXPECT_THROW(items.Add(1, 6), std::invalid_argument);
  EXPECT_FALSE(ownedItemsChanged);
  items.Remove(1);
  EXPECT_TRUE(ownedItemsChanged);
}

}  // namespace
