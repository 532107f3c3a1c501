#include "rules/deck_locks.h"

#include "testing/playing.h"

namespace {

using DeckLocks = Playing;

TEST_F(DeckLocks, ALockedDeckNamesItsGrade) {
  EXPECT_FALSE(whyDeckIsLocked(2));
  EXPECT_EQ(whyDeckIsLocked(3).message, "This deck opens at VIP 3.");
}

}  // namespace
