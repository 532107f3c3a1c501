#include "items/owned/equipping.h"

#include "app/game_global.h"
#include "net/messages/friends.h"
#include "net/messages/owned_items.h"
#include "testing/log_watch.h"
#include "testing/playing.h"

namespace {

struct Equipping : Playing {};

TEST_F(Equipping, TakesOnlyGoodsThatThePlayerOwns) {
  // The lobby has come to the last requests of its start.
  waitUntil([this] { return !servers().heard<P_CG_USER_RECOMMEND_INFO>().empty(); }, 40);
  const auto& worn = global().EquipInfo.goodsList.goodsList;
  P_GC_EQUIP_USER_ITEM_GOODS change;
  change.userItemSeq = {worn[2].seq, 987'654, -1};
  expectError("which the player does not own");
  player().send(change), pass(0.5);
  EXPECT_EQ(worn[0].seq, change.userItemSeq[0]);
  EXPECT_EQ(worn[1].seq, 0);
  EXPECT_EQ(worn[2].seq, -1);
}

}  // namespace
