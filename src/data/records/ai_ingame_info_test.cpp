#include "data/records/ai_ingame_info.h"

#include <gtest/gtest.h>

namespace {

TEST(AiIngameInfo, IsOneJsonObjectWithItsFieldsInOrder) {
  AI_INGAME_INFO info;
  EXPECT_EQ(info.json(), R"({"mapID":0,"remainedTurns":0,"doubles":0,"startMoney":0,)"
                         R"("goldCow":{"OwnerIndex":0,"Step":0},"map":[],"players":[]})");

  info.SetBaseData(3, 12, 1, 5000000000);
  info.SetGoldCowData(2, 4);
  info.SetMapBlockData({7, 1, 2, 3, 100, {}});
  info.SetMapBlockData({7, 1, 2, 5, 300, {{9, 2, -1}}});
  info.SetPlayerInfoData({false, 6, 0, 0, 0, 10, {{41}}, 1});
  EXPECT_EQ(
      info.json(),
      R"({"mapID":3,"remainedTurns":12,"doubles":1,"startMoney":5000000000,"goldCow":{"OwnerIndex":2,"Step":4},)"
      R"("map":[{"id":7,"type":1,"owner":2,"grade":5,"toll":300,"buffs":[{"type":9,"turn":2,"value":-1E0}]}],)"
      R"("players":[{"bankruptcy":false,"buff":6,"buyoutCount":0,"currentBlockId":0,"loanCount":0,)"
      R"("playMoney":10,"skills":[{"id":41}],"teamType":1}]})");
}

}  // namespace
