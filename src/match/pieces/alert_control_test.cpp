/*
 * Runs test matches and checks the notices and bubbles over the pieces: when they come and go,
 * which object is used again, and whether they overlap on the screen. A test sets up its match,
 * feeds it messages or calls the alert objects directly, lets time run with pass, and then looks
 * at the objects drawn. The timing tests depend on the sum of their pass calls. The layout tests
 * turn objects into boxes and compare those.
 */
#include "match/pieces/alert_control.h"

#include "engine/clip.h"
#include "match/board/stage_parts.h"
#include "match/local/test_match.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "widgets/measure.h"

namespace {

using testing::HasSubstr;

struct Alerts : ScriptedMatch {
  // Each object given here needs a child "bg", since that is what is measured, in terms of the
  // object's own parent.
  static void expectApart(const std::vector<engine::Ref<engine::Object>>& alerts) {
    std::vector<widget::Bounds> boxes;
    for (const auto& alert : alerts) {
      boxes.push_back(widget::bounds(*alert->find("bg"), alert->parent().get()));
      // The newest box meets all earlier ones, so three alerts give the pairs 0-1, then 0-2 and
      // 1-2. The boxes may share up to one unit: one that ends at 100 and another that begins at
      // 99.5 are apart, as 99.5 > 99.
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
  // The number handed over with a notice is its key here. It must be found while the notice still
  // waits, and no longer once the notice has been shown and is over.
  EXPECT_TRUE(queue->isExist(26));
  // That makes 2.1 seconds since the start: the first notice must be over by then and the second
  // in its place. At 4.1 seconds the second must be over, too.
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
  // One way names the alert, the other takes off whichever is current; both must give in to a new
  // showing.
  const std::function<void()> ways[] = {[&] { alerts.Off(name); }, [&] { alerts.OffCurrentAlert(); }};
  for (const auto& takeOff : ways) {
    alerts.OnShowAlert(name);
    pass(0.5);
    // No time passes between taking off and showing again, so the alert is asked for while it is
    // just starting to leave. The second that follows gives a leftover hiding time to strike.
    takeOff();
    alerts.OnShowAlert(name);
    pass(1);
    ASSERT_TRUE(shown(name));
    // Being active is not enough: the way out must not leave the alert at another size.
    EXPECT_NEAR(shown(name)->scale().x, 1, 0.01);
  }
}

TEST_F(Alerts, ACounterThatComesAgainAndAgainStirsAsSeldomAsEver) {
  begin("room seats=2");
  engine::Ref<engine::Object> alert;
  // The same counter is attached four times, 0.7 seconds apart, and the watching begins 0.7
  // seconds after the last time. If each attachment kept a rhythm of its own, more stirs than two
  // would be counted below.
  for (int turn = 0; turn < 4; ++turn, pass(0.7))
    alert = stage().GetCharAlert(2)->OnAttachAlert("INGAME_STATUS_ALERT_SKILL_WAITING", 1);
  const auto clips = alert->get<engine::ClipPlayer>();
  int stirs = 0;
  bool wasStirring = false;
  for (double left = 7; left > 0; left -= frameLength) {
    frame();
    const bool isStirring = clips->playing("ingame_alert_idle");
    // Counts beginnings, not frames: a clip that plays for forty frames in a row adds one, at the
    // change from still to stirring.
    stirs += isStirring && !wasStirring;
    wasStirring = isStirring;
  }
  EXPECT_EQ(stirs, 2);
}

TEST_F(Alerts, AStatusIsNotToldTwiceInARow) {
  begin("room seats=2");
  requests();
  // Five calls lead to three requests. The second "A" repeats the one before it, and the 600
  // characters are refused with the one error expected below. The last "A" goes out because "B"
  // came in between: only the status sent last is compared.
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
  // The second alert hides the first, but the object is kept: asking for the first name again
  // below must answer the very same one. A name without a drawing answers an empty reference.
  EXPECT_FALSE(first->active());
  EXPECT_TRUE(second->active());
  pass(1.5);
  EXPECT_FALSE(second->active());
  EXPECT_EQ(alerts->OnShowAlert("INGAME_STATUS_ALERT_BETTING"), first);
  EXPECT_FALSE(alerts->OnShowAlert("INGAME_STATUS_ALERT_THAT_NOBODY_DREW"));
}

TEST_F(Alerts, BubblesAtTheTopMakeWayForOneAnother) {
  // Seats 2, 3 and 4 stand on blocks 12, 12 and 13, so their bubbles want nearly the same place.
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

// Whoever pays speaks close to the own piece, on a full board, too, and the sum in the middle leaves that
// free.
struct Payers : Alerts, testing::WithParamInterface<int> {
  static std::string place() { return std::to_string(GetParam()); }
  void expectFreeSums(int seats);
};

TEST_P(Payers, SpeakWithTheTipAtTheirPiece) {
  std::string cities;
  // Gives seat 2 twenty of the blocks 1 to 23; 6, 12 and 18 stay out, as they divide by six.
  for (int id = 1; id < 24; ++id)
    if (id % 6 != 0) cities += "\nblock " + std::to_string(id) + " owner=2 grade=3";
  begin("room seats=2\nseat 1 _currentBlockId=" + place() + cities);
  send("PAY_TOLL playerID=1 toId=2 amount=1500000 fromBeforeMoney=10000000 toBeforeMoney=10000000");
  pass(1);
  picture("pays_at_" + place());
  const auto bubble = stage().GetCharAlert(1)->GetAlert("INGAME_STATUS_ALERT_PAY_TOLL");
  ASSERT_TRUE(bubble && bubble->active());
  const auto sum = stage()._uiRoot->find("Anchor/Panel/HUD_Money/effect_MoneyInfo");
  ASSERT_TRUE(sum->active());
  expectApart({bubble, sum});
  // A bubble below the piece has its tip at the top, one above it at the bottom. This decides
  // which tip is measured, whether it should meet the piece's foot or a point one unit higher, and
  // which edge of the tip counts.
  const bool isBelow = bubble->find("Img_frame_end_top")->active();
  const auto tip = widget::bounds(*bubble->find(isBelow ? "Img_frame_end_top" : "Img_frame_end_bottom"),
                                  stage()._uiRoot.get());
  const engine::Object& piece = *stage().GetIngameCharacter(1)->RenderObject();  // beside another one
  // Takes the point into the coordinates of _uiRoot, the same in which the tip was measured;
  // otherwise the two could not be compared.
  const engine::Vec3 end = stage()._uiRoot->toWorld().inverse().point(
      widget::seenFrom(piece.worldPosition() + engine::Vec3(0, isBelow ? 0 : 1.0f), piece, *stage()._uiRoot));
  EXPECT_NEAR(tip.center().x, end.x, 12);
  EXPECT_NEAR(isBelow ? tip.max.y : tip.min.y, end.y, 30);
}

// Equipment works on both sides of a toll, and tells so below or above the panels.
void Payers::expectFreeSums(int seats) {
  std::string room = "room seats=" + std::to_string(seats) + "\nseat 1 _currentBlockId=" + place(), goods;
  // Each seat gets one item and a message that uses it, so that every panel tells of something at
  // the moment of the toll.
  for (int id = 1; id <= seats; ++id) {
    const std::string seat = std::to_string(id);
    room += "\nseat " + seat + " goodsList.goodsList[0].iteminfo_ID=1";
    goods += "RUN_GOODS playerID=" + seat + " targetPlayerID=" + seat +
             " goodsID=1 slotIdx=0 remainCount=1 activeDefeceGoodsId=-1\n";
  }
  begin(room);
  play("GIVE_TURN toId=1 remainedCycle=18 diceNum=2 diceId=1\nwait 1");
  for (const int width : {960, 1280, 1600}) {
    SCOPED_TRACE(width);
    engine::Screen::resize(width, 720);
    // The widths follow one another in the same match, so this keeps the messages of one apart
    // from those of the next.
    pass(4);
    send(goods + "PAY_TOLL playerID=1 toId=2 amount=500000 fromBeforeMoney=10000000 toBeforeMoney=10000000");
    pass(0.8);
    picture("sum_at_" + place() + "_of_" + std::to_string(seats));
    const engine::Object* screen = stage()._uiRoot.get();
    const auto bubble = stage().GetCharAlert(1)->GetAlert("INGAME_STATUS_ALERT_PAY_TOLL");
    ASSERT_TRUE(bubble && bubble->active());
    const widget::Bounds sum = widget::bounds(*bubble->find("main/txt_money"), screen);
    for (int id = 1; id <= seats; ++id) {
      const auto plate = stage().GetHUD(id)->find("GOODS_BONUS/goods_ani/room");
      // A hidden plate would let the comparison below pass without proving anything.
      ASSERT_TRUE(plate && plate->activeInHierarchy()) << id;
      const widget::Bounds told = widget::bounds(*plate, screen);
      // Stricter than expectApart: boxes that just touch count as covered.
      EXPECT_TRUE(sum.min.x > told.max.x || sum.max.x < told.min.x || sum.min.y > told.max.y ||
                  sum.max.y < told.min.y)
          << "covered at the panel of " << id;
    }
  }
}

TEST_P(Payers, SaySumsThatNoPanelOfTwoCovers) { expectFreeSums(2); }
TEST_P(Payers, SaySumsThatNoPanelOfFourCovers) { expectFreeSums(4); }

// Eight blocks with three tests each make 24 runs.
INSTANTIATE_TEST_SUITE_P(AroundTheBoard, Payers, testing::Values(0, 3, 5, 9, 12, 15, 18, 21));

TEST_F(Alerts, NamesOfPiecesThatStandCloseTogetherStandSideBySide) {
  begin("room seats=4\nseat 2 _currentBlockId=13\nseat 3 _currentBlockId=14\nseat 4 _currentBlockId=14");
  std::vector<engine::Ref<engine::Object>> alerts;
  for (const int64_t id : {2, 3, 4}) {
    alerts.push_back(stage().GetCharAlert(id)->OnShowAlert("INGAME_ALERT_CHARACTER_NAME", 1));
    // Written before time passes, so that the alerts are laid out with the real names in them.
    writePart(alerts.back(), "txt_name", player(id).NickName());
  }
  pass(1);
  picture("names_side_by_side");
  expectApart(alerts);
}

}  // namespace
