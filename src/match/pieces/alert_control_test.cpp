#include "match/pieces/alert_control.h"

#include "engine/clip.h"
#include "match/board/stage_parts.h"
#include "match/local/test_match.h"
#include "match/script/test_script.h"
#include "widgets/measure.h"

namespace {

using testing::HasSubstr;

struct Alerts : ScriptedMatch {
  static void expectApart(const std::vector<engine::Ref<engine::Object>>& alerts) {
    std::vector<widget::Bounds> boxes;
    for (const auto& alert : alerts) {
      boxes.push_back(widget::bounds(*alert->find("bg"), alert->parent().get()));
      for (size_t i = 0; i + 1 < boxes.size(); ++i)
        EXPECT_TRUE(boxes[i].min.x > boxes.back().max.x - 1 || boxes.back().min.x > boxes[i].max.x - 1 ||
                    boxes[i].min.y > boxes.back().max.y - 1 || boxes.back().min.y > boxes[i].max.y - 1)
            << boxes.size() - 1 << " lies over " << i;
    }
  }
};

TEST_F(Alerts, QueuedNoticesAreSeenOneAfterAnother) {
  begin("room seats=2");
  const std::string first = "INGAME_ALERT_ITEM_STATUS_BEST_TAX",
                    second = "INGAME_ALERT_ITEM_STATUS_Ability_26";
  const auto queue = stage().GetCharAlertQueue(1);
  queue->OnShowItemAlert(first, 17, false);
  queue->OnShowItemAlert(second, 26, false);
  pass(0.5);
  EXPECT_TRUE(shown(first));
  EXPECT_FALSE(shown(second));
  EXPECT_TRUE(queue->isExist(26));
  pass(1.6);
  picture("queued_notice");
  EXPECT_FALSE(shown(first));
  EXPECT_TRUE(shown(second));
  pass(2);
  EXPECT_FALSE(shown(second));
  EXPECT_FALSE(queue->isExist(26));
}

TEST_F(Alerts, AnAlertThatIsNeededAgainOnItsWayOutStays) {
  begin("room seats=2");
  const std::string name = "INGAME_STATUS_ALERT_SKILL_WAITING";
  alert_control& alerts = *stage().GetCharAlert(2);
  const std::function<void()> ways[] = {[&] { alerts.Off(name); }, [&] { alerts.OffCurrentAlert(); }};
  for (const auto& takeOff : ways) {
    alerts.OnShowAlert(name);
    pass(0.5);
    takeOff();
    alerts.OnShowAlert(name);
    pass(1);
    ASSERT_TRUE(shown(name));
    EXPECT_NEAR(shown(name)->scale().x, 1, 0.01);
  }
}

TEST_F(Alerts, ACounterThatComesAgainAndAgainStirsAsSeldomAsEver) {
  begin("room seats=2");
  engine::Ref<engine::Object> alert;
  for (int turn = 0; turn < 4; ++turn, pass(0.7))
    alert = stage().GetCharAlert(2)->OnAttachAlert("INGAME_STATUS_ALERT_SKILL_WAITING", 1);
  const auto clips = alert->get<engine::ClipPlayer>();
  int stirs = 0;
  bool wasStirring = false;
  for (double left = 7; left > 0; left -= frameLength) {
    frame();
    const bool isStirring = clips->playing("ingame_alert_idle");
    stirs += isStirring && !wasStirring;
    wasStirring = isStirring;
  }
  EXPECT_EQ(stirs, 2);
}

TEST_F(Alerts, AStatusIsNotToldTwiceInARow) {
  begin("room seats=2");
  requests();
  for (const std::string& status : {std::string("A"), {"A"}, {"B"}, std::string(600, 'x'), {"A"}})
    SendOnceInTurn_CG_SHARED_STATUS(stage(), status);
  EXPECT_THAT(requests(), testing::ElementsAre(HasSubstr("\"A\""), HasSubstr("\"B\""), HasSubstr("\"A\"")));
  EXPECT_THAT(errors(), testing::SizeIs(1));
}

struct AlertSlots : DrawnMatch {};

TEST_F(AlertSlots, AnAlertTakesTheSlotOfTheLastOneAndGoesWhenItsTimeIsOver) {
  const auto alerts = stage->GetCharAlert(match()->_players.front()->PlayerID());
  const auto first = alerts->OnShowAlert("INGAME_STATUS_ALERT_BETTING");
  ASSERT_TRUE(first);
  const auto second = alerts->OnShowAlert("INGAME_STATUS_ALERT_LOAN", 1.0f);
  EXPECT_FALSE(first->active());
  EXPECT_TRUE(second->active());
  pass(1.5);
  EXPECT_FALSE(second->active());
  EXPECT_EQ(alerts->OnShowAlert("INGAME_STATUS_ALERT_BETTING"), first);
  EXPECT_FALSE(alerts->OnShowAlert("INGAME_STATUS_ALERT_THAT_NOBODY_DREW"));
}

TEST_F(Alerts, BubblesAtTheTopMakeWayForOneAnother) {
  begin(
      "room seats=4\nseat 1 _currentBlockId=10\nseat 2 _currentBlockId=12\nseat 3 _currentBlockId=12\nseat 4 "
      "_currentBlockId=13");
  play("GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nwait 2");
  std::vector<engine::Ref<engine::Object>> bubbles;
  for (const auto& [id, name] : {std::pair{2, "BETTING"}, {3, "LOAN"}, {4, "BLIZZARD"}})
    bubbles.push_back(stage().GetCharAlert(id)->OnShowAlert(std::string("INGAME_STATUS_ALERT_") + name));
  pass(0.5);
  picture("top_corner");
  expectApart(bubbles);
}

TEST_F(Alerts, NamesOfPiecesThatStandCloseTogetherStandSideBySide) {
  begin("room seats=4\nseat 2 _currentBlockId=13\nseat 3 _currentBlockId=14\nseat 4 _currentBlockId=14");
  std::vector<engine::Ref<engine::Object>> alerts;
  for (const int64_t id : {2, 3, 4}) {
    alerts.push_back(stage().GetCharAlert(id)->OnShowAlert("INGAME_ALERT_CHARACTER_NAME", 1));
    writePart(alerts.back(), "txt_name", player(id).NickName());
  }
  pass(1), picture("names_side_by_side");
  expectApart(alerts);
}

}  // namespace
