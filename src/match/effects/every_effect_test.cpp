// Plays every buff once, and every cause that has a look: what they show has to be there.
#include "engine/assets.h"
#include "match/buffs/test_buffs.h"
#include "match/core/causes.h"
#include "match/effects/placement_looks.h"
#include "match/script/test_effects.h"
#include "testing/sight.h"

namespace {

using text::format;

struct EveryEffect : Buffs {
  EveryEffect() {
    begin("room seats=2\nblock 2 owner=2 grade=3\nblock 3 owner=1 grade=2\nwait 1");
    engine::assets::recordMissing(true);
  }
  void tell(const std::string& lines) {
    send(lines + "wait 0.3");
    for (int frames = 0; frames < 100 && !script->isDone(); ++frames) world.frame(0.25);
    ASSERT_TRUE(script->isDone()) << lines;
    EXPECT_THAT(sight::missingContent(), testing::IsEmpty()) << lines;
    engine::assets::recordMissing(true);
  }
  static std::vector<int32_t> buffTypes() {
    std::vector<int32_t> types;
    for (int32_t type = 1; type < 630; ++type) types.push_back(type);
    for (int32_t ofLandmarks = 5001; ofLandmarks < 5020; ++ofLandmarks) types.push_back(ofLandmarks);
    return types;
  }
};

TEST_F(EveryEffect, OfABuffOnABlockIsThere) {
  for (const int32_t type : buffTypes()) {
    tell(add(2, type));
    tell(remove(2, type));
  }
}

TEST_F(EveryEffect, OfABuffOnAPlayerIsThere) {
  for (const int32_t type : buffTypes()) {
    BUFF_INFO buff;
    buff.buffType = type;
    buff.value = 7;
    buff.triggerPlayerId = 2;
    buff.remainTurnCount = 3;
    player(1).SetBuff(buff, cause::none);
    tell("GIVE_TURN playerID=2 toId=1 remainedCycle=9 diceNum=2\n");
    tell(format("REMOVE_BUFF_FROM_CHAR targetPlayerID=1 buffType={0}\n", type));
  }
}

TEST_F(EveryEffect, OfACauseIsThere) {
  std::set<int32_t> causes;
  for (const CauseRow& row : shownCauses()) causes.insert(row.cause);
  std::ranges::copy(causesOfPlacements(), std::inserter(causes, causes.end()));
  for (int32_t other = 1; const int32_t one : causes) {
    tell(
        format("MOVE_MONEY playerID=1 fromId=1 toId=2 fromBeforeMoney=5000000 toBeforeMoney=5000000 "
               "amount=1000 causeType={0}\n"
               "CHANGE_BLOCK_OWNER playerID=1 blockID=2 newOwnerID={1} grade=3 causeType={0}\n"
               "CHANGE_BLOCK_GRADE playerID=1 blockID=2 grade={1} causeType={0}\n"
               "MOVE_TO_BLOCK playerID=1 blockID={2} causeType={0} causePlayerId=2\n",
               one, other, 4 * other));
    other = 3 - other;
  }
}

}  // namespace
