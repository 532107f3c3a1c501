// The roll button in front of a game server.
#include "match/pieces/dice_control.h"

#include "match/popups/ingame_popup_manager.h"
#include "match/script/test_script.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct Rolling : ScriptedMatch {
  static constexpr const char* myTurn =
      "GIVE_TURN toId=1 remainedCycle=20 diceNum=2\nPAUSE_TURN playerID=1 bIs=false\n";
  void beginWith(const std::string& text) { begin(text), requests(); }
};

TEST_F(Rolling, IsForWhoHasTheTurnWhoeverThePauseNames) {
  begin("GIVE_TURN toId=2 remainedCycle=20 diceNum=2\nPAUSE_TURN playerID=1 bIs=false");
  EXPECT_FALSE(shown("btn_roll"));
  play("GIVE_TURN playerID=2 toId=1 remainedCycle=20 diceNum=2\nPAUSE_TURN playerID=2 bIs=false");
  EXPECT_TRUE(shown("double", "btn_roll"));
}

TEST_F(Rolling, IsHeldByTheKey) {
  beginWith(myTurn);
  engine::Input& input = engine::Input::get();
  input.press(engine::Key::space);
  input.hold(engine::Key::space, true);
  pass(0.75);
  picture("roll_held");
  tap("btn_roll");  // the button is held by its key, and a finger does not take it over
  EXPECT_THAT(requests(), IsEmpty());
  input.hold(engine::Key::space, false);
  pass(0.1);
  EXPECT_THAT(requests(), ElementsAre(testing::ContainsRegex("THROW_DICE.*gaugeValue=5[0-9]")));
}

TEST_F(Rolling, HasAllTheTimeWhereTheMapSetsNoLimit) {
  beginWith(std::string("map playerTurnLimiTime=0\n") + myTurn);
  pass(20);
  EXPECT_THAT(requests(), IsEmpty());
}

TEST_F(Rolling, KeepsToOneDieOnAFairysTurn) {
  begin(
      "map mapAbilityID=41\nGIVE_TURN toId=1 remainedCycle=20 diceNum=1 isFairyTurn=true\nPAUSE_TURN "
      "playerID=1 bIs=false");
  play("MOVE_FORWARD playerID=1 step=1 fakeStep=1 causeType=-1");
  EXPECT_TRUE(shown("single", "btn_roll"));
}

TEST_F(Rolling, ChangesDiceAtOnceWhereThatIsFree) {
  beginWith(std::string("seat 1 secondDice.iteminfo_dice_ID=3\n") + myTurn);
  tap("btn_select_second");
  EXPECT_THAT(requests(), ElementsAre(testing::ContainsRegex("CHANGE_DICE.*=1")));
}

TEST_F(Rolling, AsksBeforeTheSecondDiceAreBought) {
  const std::string room =
      "room playType=" + std::to_string(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_PRO);
  beginWith(room + "\nseat 1 secondDice.iteminfo_dice_ID=3\n" + myTurn + "wait 2");
  tap("btn_select_second");
  pass(0.5);
  picture("second_dice");
  EXPECT_THAT(requests(), IsEmpty());
  tap("btn_buy");
  EXPECT_THAT(requests(), ElementsAre(testing::ContainsRegex("CHANGE_DICE.*=1")));

  play(
      "GIVE_TURN toId=1 remainedCycle=20 diceNum=2 enableSecondDice=-2\nPAUSE_TURN playerID=1 "
      "bIs=false\nwait 1");
  tap("btn_select_second");
  pass(0.5);
  EXPECT_TRUE(shown("btn_HiddenDice"));
  play(
      "GIVE_TURN toId=1 remainedCycle=20 diceNum=2 enableSecondDice=2\nPAUSE_TURN playerID=1 bIs=false\nwait "
      "1");
  EXPECT_FALSE(shown("btn_HiddenDice"));  // the question has gone with its turn
  tap("btn_select_dis");
  pass(0.3);
  ASSERT_TRUE(shown("INGAME_ALERT_TREASURE_ISLAND"));
  EXPECT_THAT(shown("INGAME_ALERT_TREASURE_ISLAND", "main/text_sub")->get<widget::Label>()->text(),
              HasSubstr("diamonds"));
  EXPECT_THAT(requests(), IsEmpty());
}

TEST_F(Rolling, ShowsItsNumberBehindAPopup) {
  begin(myTurn);
  const auto exit = ingame_popup_manager::of(main()).Show(INGAME_POPUP_TYPE::EXIT);
  EXPECT_LT(stage()._uiRoot->find("INGAME_DICE_NUM")->get<widget::Panel>()->depth(),
            exit->object().get<widget::Panel>()->depth());
}

}  // namespace
