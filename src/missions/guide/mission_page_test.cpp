#include "app/web_data_manager.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "missions/guide/entries.h"
#include "missions/guide/test_guide.h"
#include "servers/missions.h"

namespace {

using Kind = Define::USER_GUIDE_POPUP;

TEST_F(EventGuideMissions, AllOfThemTogetherPayOnceMore) {
  openAt(Kind::MISSION_REWARD);
  picture("guide_missions");
  EXPECT_EQ(textOf("graph/num"), "0%");
  const size_t before = mails();
  tap("btn_on/background");
  pass(1.5);
  picture("guide_missions_one");
  EXPECT_EQ(textOf("graph/num"), "25%");
  EXPECT_FALSE(sees("CheckPanel"));
  complete();
  back();
  openAt(Kind::MISSION_REWARD);
  for (int left = 3; left > 0; --left) {
    tap("btn_on/background");
    pass(1.5);
  }
  EXPECT_EQ(mails(), before + 4);
  picture("guide_missions_last");
  tap("CheckButton");
  pass(1.5);
  picture("guide_missions_done");
  EXPECT_EQ(mails(), before + 5);
  EXPECT_FALSE(sees("CheckPanel"));
}

// An item's missions lead to it, and go on once the player has it.
TEST_F(EventGuideMissions, AnItemOpensItsOwn) {
  openAt(Kind::ITEM_MISSION_REWARD);
  picture("item_missions");
  EXPECT_FALSE(sees("graph/num"));
  tap("get_btn");
  pass(2);
  picture("item_missions_place");
  EXPECT_EQ(scene(), SCENE_DICE);
  back();
  go(SCENE_LOBBY);
  servers::countMission(player(), Define::MISSION_LOG_TYPE::MLT_GACHAMALL_DICE_ID_RUN);
  pass(0.5);
  openAt(Kind::ITEM_MISSION_REWARD);
  picture("item_missions_open");
  EXPECT_FALSE(sees("get_btn"));
  tap("btn_on/background");
  pass(1.5);
  picture("item_missions_one");
  EXPECT_EQ(textOf("graph/num"), "33%");
}

TEST_F(EventGuideMissions, OfAnItemEndWithItsDaysOrBeginAnew) {
  const auto passTheirEnd = [this] {
    const auto* entry = guide::openEntry(Kind::ITEM_MISSION_REWARD);
    const int64_t nearEnd = guide::itemMissionEnd(*entry) - 2;
    servers().clock.set(nearEnd);
    TimeManager::SetUTCStandard(nearEnd);
    pass(10);
  };
  openAt(Kind::ITEM_MISSION_REWARD);
  passTheirEnd();
  picture("item_missions_anew");
  EXPECT_NE(textOf("label_title/label_time"), "00:00:00");
  servers().replace("/misc/MiscUserGuidePopup", [](const auto&) { return servers::WebReply{.status = 500}; });
  passTheirEnd();
  picture("item_missions_over");
  EXPECT_FALSE(sees("get_btn"));
}

TEST_F(EventGuideMissions, WithoutAnEndTheyStayAndShowNoClock) {
  for (USER_GUIDE_POPUP& entry : WebDataManager::instance()._lstUserGuidePopup) entry.endDate = -1;
  servers::countMission(player(), Define::MISSION_LOG_TYPE::MLT_GACHAMALL_DICE_ID_RUN);
  pass(0.5);
  openAt(Kind::ITEM_MISSION_REWARD);
  picture("item_missions_endless");
  EXPECT_TRUE(sees("btn_on/background"));
  EXPECT_FALSE(sees("label_title/clock"));
}

}  // namespace
