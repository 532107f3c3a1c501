#include "data/records/rows_map.h"
#include "match/script/test_script.h"
#include "net/messages/packet_base.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

TEST(MatchScript, AMessageIsWrittenAsItWasRead) {
  for (const auto& [read, written] : std::initializer_list<std::pair<const char*, const char*>>{
           {"GIVE_TURN toId=2 skipInTurnAni=true  # hurry", "GC_GIVE_TURN toId=2 skipInTurnAni=1"},
           {"GC_GIVE_TURN isEnableClockWork=2,0", "GC_GIVE_TURN isEnableClockWork[1]=0"},
           {R"(SHARED_STATUS status="a, #\"b")", R"(GC_SHARED_STATUS status="a, #\"b")"},
           {"CHANGE_BLOCK_TYPE changeCount=1 blockList[0].blockID=4 blockList[0].blockType=8",
            "GC_CHANGE_BLOCK_TYPE changeCount=1 blockList[0].blockID=4 blockList[0].blockType=8"}})
    EXPECT_EQ(scriptLineOf(*ScriptLine(read, 1).message()), written);
}

TEST_F(ScriptedMatch, MistakesAreToldWithTheirLine) {
  for (const auto& [text, told] : std::initializer_list<std::pair<const char*, const char*>>{
           {"\nGIVE_TURNS", "line 2: there is no message GIVE_TURNS"},
           {"GIVE_TURN to=1", "line 1: GIVE_TURN has no field to"},
           {"GIVE_TURN toId=x", "\"x\" does not fit toId"},
           {"GIVE_TURN toId", "\"toId\" has no value"},
           {"SHARED_STATUS status=\"a", "does not end"},
           {"TURN_END\nseat 1", "line 2: seat belongs before"},
           {"await NOTHING", "there is no request NOTHING"},
           {"wait long", "needs a number"},
           {"room me=3", "me is the number of a seat"},
           {"room seats=5", "2 to 4 seats"},
           {"seat 3", "no such seat"},
           {"seat 1 money=3", "seat has no field money"}})
    EXPECT_THAT([&] { ScriptPlayer::begin(text); },
                testing::ThrowsMessage<std::invalid_argument>(HasSubstr(told)));
}

TEST_F(ScriptedMatch, TheHeadSetsTheRoomUp) {
  begin(R"(room teams=1 me=3 views=0
           map mapAbilityID=31
           seat 2 nickName="Bo Peep" _playMoney=5 _currentBlockId=7
           block 4 owner=2 grade=3)");
  EXPECT_EQ(main()._players.size(), 4);
  EXPECT_EQ(main().MapLogicInfo().mapAbilityID, 31);
  EXPECT_TRUE(main().IsLocalPlayer(3));
  EXPECT_TRUE(main().IsOnMySide(4));
  EXPECT_FALSE(main().IsOnMySide(2));
  EXPECT_EQ(player(2).NickName(), "Bo Peep");
  EXPECT_EQ(player(2).PlayMoney, 5);
  EXPECT_EQ(player(2).CurrentBlockId(), 7);
  EXPECT_EQ(block(4).Owner(), 2);
  EXPECT_EQ(block(4).Grade(), 3);
}

TEST_F(ScriptedMatch, AScriptWaitsForTheClientAndNotesItsRequests) {
  begin("room views=0\nGIVE_TURN toId=1 remainedCycle=20");
  requests();
  send("await LOAN\nMOVE_FORWARD playerID=1 step=3 fakeStep=3");
  pass(1);
  EXPECT_EQ(player(1).CurrentBlockId(), 0);
  main().OnUseLoan(true, 2);
  settle();
  EXPECT_EQ(player(1).CurrentBlockId(), 3);
  EXPECT_THAT(requests(), ElementsAre("CG_LOAN _useLoan=1 _subCharEquipIndex=2"));
}

TEST_F(ScriptedMatch, IsShownAndTakesTouches) {
  begin(R"(room seats=4
           GIVE_TURN toId=1 remainedCycle=20 diceNum=2 diceId=1
           PAUSE_TURN playerID=1 bIs=0
           wait 2)");
  picture("script_four_seats");
  EXPECT_THAT(requests(), Not(Contains(HasSubstr("CG_THROW_DICE"))));
  tap("Roll_btn_point");
  pass(0.5);
  EXPECT_THAT(requests(), Contains(HasSubstr("CG_THROW_DICE")));
}

}  // namespace
