#include "data/records/mission_records.h"

#include <gtest/gtest.h>

namespace {

TEST(MissionRecords, EndTheirListsAtTheFirstNone) {
  USER_RESERVED_MISSION_INFO mission;
  mission.cseqs = {11, 12, -1, 13};
  EXPECT_TRUE(mission.IsValidSeq(12));
  EXPECT_FALSE(mission.IsValidSeq(13));
  EXPECT_FALSE(mission.IsValidSeq(-1));
}

}  // namespace
