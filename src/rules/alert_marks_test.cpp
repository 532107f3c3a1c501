#include "rules/alert_marks.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "app/remembered.h"
#include "app/schedules.h"
#include "app/server_times.h"
#include "core/time_manager.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_decoration.h"
#include "data/tables/test_tables.h"

namespace {

constexpr int64_t day = TimeManager::DAY_SEC, today = 20'000 * day;

struct AlertMarks : TablesTest {
  AlertMarks() { at(today); }
  static void at(int64_t time) { TimeManager::SetUTCStandard(time); }
};

TEST_F(AlertMarks, AreLitForEachAccountByItself) {
  tables.put(DECORATION_ITEM_DATA::table.name(), "id", {"4"});
  global().ownRecords().account_Seq = 1;
  EXPECT_FALSE(util::UpdateDecorateNotify(9, true));
  EXPECT_FALSE(isMarked(Mark::decoration));
  util::UpdateDecorateNotify(4, true);
  util::UpdateDecorateNotify(4, true);
  EXPECT_TRUE(isMarked(Mark::decoration));
  global().ownRecords().account_Seq = 2;
  EXPECT_FALSE(isMarked(Mark::decoration));
  global().ownRecords().account_Seq = 1;
  util::UpdateDecorateNotify(4, false);
  EXPECT_FALSE(isMarked(Mark::decoration));
}

TEST_F(AlertMarks, GiftDrawsCountForOneDay) {
  tables.put(GIFT_POINT_MALL_INFO::table.name(), "limitBuyCount", {"5"});
  holdings().userChargeInfo.usecount_gift = 2;
  gameState<ServerTimes>().ResetTime_Gift = today + day;
  remembered::giftMallUsedAt.set(today);
  EXPECT_EQ(util::GetRemainedGpRewardDrawCount(), 3);
  at(today + day);
  EXPECT_EQ(util::GetRemainedGpRewardDrawCount(), 5);
}

}  // namespace
