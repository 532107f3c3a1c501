/*
 * Checks that bytes come out in the order written, that room is reclaimed, and that too long a
 * read takes nothing.
 */
#include "net/game/circular_buffer.h"

#include <gmock/gmock.h>

#include "testing/log_watch.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(CircularBuffer, KeepsTheOrderAndGivesReadRoomBack) {
  expectError("too few bytes");
  CircularBuffer buffer;
  uint8_t written = 0, read = 0;
  for (int round = 0; round < 1000; ++round) {  // never empty in between
    const uint8_t chunk[] = {written++, written++, written++};
    buffer.WriteBytes(chunk);
    // Round 0 leaves one of three bytes; later rounds take three of four, so one always remains.
    for (const uint8_t byte : buffer.ReadBytes(round == 0 ? 2 : 3, false)) ASSERT_EQ(byte, read++);
  }
  EXPECT_LT(buffer.Count(), 16u);
  EXPECT_THAT(buffer.ReadBytes(2, false), IsEmpty());
  EXPECT_THAT(buffer.ReadBytes(1, true), ElementsAre(read));
  EXPECT_EQ(buffer.Length(), 1u);
}

}  // namespace
