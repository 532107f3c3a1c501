#include "match/aiming/select_region.h"

#include "app/test_room.h"
#include "match/aiming/test_cards.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/packet_ids.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct BoardChoice : ScriptedCards {
  void sitDown(int32_t mapAbility) {
    begin("room seats=2\nmap regionBlockSelectTime=10 teleportBlockSelectTime=5 mapAbilityID=" +
          std::to_string(mapAbility) +
          "\nblock 1 owner=1 grade=1\nblock 3 owner=1 grade=1\nblock 8 owner=2 grade=1");
    requests();
  }
  void expectBoardAsBefore() {
    pass(0.5);
    EXPECT_THAT(framed(), IsEmpty());
    EXPECT_EQ(darkBlocks(), 0);
    EXPECT_FALSE(shown("time_num"));
    choice().Close();
    EXPECT_THAT(decisions(), IsEmpty());
  }
  SelectRegion& choice() const { return *main().object().get<SelectRegion>(); }
};

TEST_F(BoardChoice, AColourIsNamedByOneOfItsCities) {
  sitDown(24);
  play("SELECT_REGION playerID=1\nwait 1");
  EXPECT_THAT(framed(), ElementsAre(1, 2, 4, 5, 7, 8, 10, 11));
  EXPECT_THAT(textOf("txt_effect"), HasSubstr("whole colour"));
  picture("colour");
  tapBlock(10);
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("SELECT_REGION _block_group=2")));
  expectBoardAsBefore();
}

TEST_F(BoardChoice, IsAnsweredWithNothingWhenTheTimeIsOver) {
  sitDown(6);
  play("SELECT_TELEPORT_CITY playerID=1");
  EXPECT_EQ(textOf("time_num"), "5");
  EXPECT_EQ(framed().size(), 16u);
  pass(4.6);
  EXPECT_THAT(decisions(), IsEmpty());
  pass(0.8);
  EXPECT_THAT(decisions(), ElementsAre("CG_SELECT_TELEPORT_CITY _blockID=-1"));
  expectBoardAsBefore();
}

TEST_F(BoardChoice, TakesNoTapThatWasMeantForTheBlocksCard) {
  sitDown(6);
  play("SELECT_TELEPORT_CITY playerID=1");
  pass(0.1);
  tapBlock(10);
  pass(0.4);
  EXPECT_THAT(decisions(), IsEmpty());
  tapBlock(10);
  EXPECT_THAT(decisions(), ElementsAre("CG_SELECT_TELEPORT_CITY _blockID=10"));
}

TEST_F(BoardChoice, ABlockIsAskedForWithItsCausesWords) {
  sitDown(6);
  const std::string ask =
      "SELECT_BLOCK playerID=1 _ownerType=5 _selectType=1 _excludeBlockList=1,-1 _causeId=";
  play(ask + "999300\nwait 0.5");
  EXPECT_THAT(framed(), ElementsAre(8));
  EXPECT_THAT(textOf("INGAME_ALERT_SELECT_BLOCK", "text"), HasSubstr("dive"));
  picture("block");
  tap("INGAME_ALERT_SELECT_BLOCK", "btn_cancel");
  EXPECT_THAT(decisions(), ElementsAre("CG_SELECT_BLOCK blockID=-1"));
  expectBoardAsBefore();

  play(ask + "7\nwait 0.5");
  EXPECT_FALSE(shown("INGAME_ALERT_SELECT_BLOCK", "btn_cancel"));
  picture("block_plain");
  tapBlock(8);
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("blockID=8")));
  expectBoardAsBefore();

  play(ask + "7\nwait 5.5");
  EXPECT_THAT(decisions(), ElementsAre("CG_SELECT_BLOCK blockID=-1"));
  expectBoardAsBefore();
}

TEST_F(BoardChoice, AutoPlayAnswersWhatIsOpenAndOpensNothing) {
  sitDown(15);
  play("SELECT_BLOCK_WHEN_START_TURN playerID=1 _excludeBlockList=3,-1\nwait 12");
  EXPECT_THAT(framed(), ElementsAre(1));
  main().IsAutoPlay = true;
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("SELECT_BLOCK_WHEN_START_TURN")));
  play("SELECT_BLOCK playerID=1");
  expectBoardAsBefore();
}

TEST_F(BoardChoice, EndsWithTheMatchWithoutAnAnswer) {
  sitDown(6);
  play("SELECT_TELEPORT_CITY playerID=1");
  ASSERT_EQ(framed().size(), 16u);
  send("GAME_END roomInitPlaySuccess=1 playResultInfoList[0]._playerId=1 playResultInfoList[0]._isWin=1");
  pass(1);
  expectBoardAsBefore();
}

TEST_F(BoardChoice, DoesNotOutlastTheTurn) {
  sitDown(15);
  play("GIVE_TURN toId=1 remainedCycle=9\nSELECT_BLOCK_WHEN_START_TURN playerID=1\nwait 1");
  EXPECT_THAT(framed(), ElementsAre(1, 3));
  play("GIVE_TURN playerID=1 toId=2 remainedCycle=9");
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("SELECT_BLOCK_WHEN_START_TURN")));
  expectBoardAsBefore();
}

TEST_F(BoardChoice, TheSummerLeavesOutCitiesAtTheirCap) {
  sitDown(5);
  const std::string raise = "ADD_BUFF_TO_BLOCK playerID=1 buffType=20 turnCount=-1 triggerPlayerID=1 ";
  play(raise + "blockID=1 buffValue=100\n" + raise +
       "blockID=8 buffValue=99\nSELECT_REGION playerID=1\nwait 1");
  EXPECT_THAT(framed(), testing::AllOf(testing::Contains(8), testing::Not(testing::Contains(1))));
  picture("summer");
  tapBlock(8);
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("SELECT_REGION _block_group=2")));
  expectBoardAsBefore();

  play("SELECT_BLOCK playerID=1 _ownerType=2 _selectType=1\nwait 0.5");  // a block, also here
  tapBlock(8);
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("blockID=8")));
}

TEST_F(BoardChoice, TheWinterAsksForAColourWithAnOwnerOrForAnOwnBlock) {
  sitDown(23);
  play("SELECT_REGION playerID=1\nwait 1");
  EXPECT_THAT(framed(), ElementsAre(1, 2, 4, 5, 7, 8, 10, 11));
  picture("winter");
  tapBlock(2);
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("_block_group=1")));
  expectBoardAsBefore();

  choice().Show(Packet_GC::GC_SELECT_CHARM_BLOCK, {1});
  pass(0.5);
  EXPECT_THAT(framed(), ElementsAre(3));
  EXPECT_FALSE(shown("time_num"));
  tapBlock(3);
  EXPECT_THAT(decisions(), ElementsAre(testing::AllOf(HasSubstr("SELECT_CHARM_BLOCK"), HasSubstr("ID=3"))));
  expectBoardAsBefore();
}

TEST_F(BoardChoice, AConcertIsGivenInAnOwnCity) {
  sitDown(15);
  play("SELECT_CONCERT_BLOCK playerID=2 _excludeBlockList=-1,-1\nwait 0.5");
  EXPECT_THAT(framed(), IsEmpty());
  play("SELECT_CONCERT_BLOCK playerID=1 _excludeBlockList=-1,-1\nwait 0.5");
  EXPECT_THAT(framed(), ElementsAre(1));
  picture("concert_choice");
  tapBlock(1);
  EXPECT_THAT(decisions(), ElementsAre(testing::AllOf(HasSubstr("SELECT_BLOCK"), HasSubstr("blockID=1"))));
  expectBoardAsBefore();
}

TEST_F(BoardChoice, AWeddingsGiftIsAnsweredOnlyWithABlock) {
  sitDown(48);
  const auto ask = [&] {
    choice().Show(Packet_GC::GC_SELECT_BLOCK, 1, 1, 0, {}, 996001);
    pass(0.5);
  };
  ask();
  picture("wedding");
  choice().Close();
  expectBoardAsBefore();
  ask();
  tapBlock(1);
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("blockID=1")));
  expectBoardAsBefore();
}

TEST_F(BoardChoice, GoesOnWhenThePlayerDoesNotLeaveAfterAll) {
  sitDown(6);
  testRoom().playType = Define::PLAY_TYPE::PLAY_TYPE_AI_2;
  play("SELECT_BLOCK playerID=1 _ownerType=5 _selectType=1 _causeId=999300\nwait 0.5");
  engine::Input::get().press(engine::Key::escape);
  pass(0.5);
  tap("INGAME_POPUP_EXIT", "btn_cancel");
  pass(1);
  EXPECT_TRUE(ingame_popup_manager::of(main()).IsWaitingDecision());
  tapBlock(8);
  pass(0.5);
  EXPECT_FALSE(shown("INGAME_POPUP_BLOCK_INFO"));
  EXPECT_THAT(decisions(), ElementsAre(HasSubstr("SELECT_BLOCK")));
}

}  // namespace
