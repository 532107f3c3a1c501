#include "match/core/test_handlers.h"
#include "net/messages/match_turn.h"

namespace {

using engine::Routine;
using testing::ElementsAre;
using testing::HasSubstr;
using MatchMessagesTest = Handlers;

TEST(MatchHandlers, ASecondOneForAMessageIsRefused) {
  EXPECT_THROW(MatchHandler(+[](ingame_main&, P_GC_GIVE_TURN) { return Routine(); }), std::logic_error);
}

TEST_F(MatchMessagesTest, AMessageThatNobodyHearsIsLogged) {
  begin("PAPER_TRIGGER_INFO\nMOVE_FORWARD playerID=1 step=2 fakeStep=2");
  EXPECT_THAT(errors(), ElementsAre(HasSubstr("unknown packet P_GC_PAPER_TRIGGER_INFO")));
  EXPECT_EQ(player(1).CurrentBlockId(), 2);
}

TEST_F(MatchMessagesTest, WhatFitsNothingChangesNothing) {
  open();
  for (const auto& [message, told] : {std::pair{"CHANGE_BLOCK_OWNER blockID=-1 newOwnerID=1 grade=1", "-1"},
                                      {"CHANGE_BLOCK_OWNER blockID=1 newOwnerID=77 grade=1", "77"},
                                      {"GET_BLOCK playerID=78 blockID=1 grade=1", "78"},
                                      {"ADD_BUFF_TO_BLOCK blockID=99", "99"},
                                      {"MOVE_TO_BLOCK playerID=1 blockID=98", "98"},
                                      {"MOVE_FORWARD playerID=1 step=2000000000", "2000000000"},
                                      {"BANKRUPT playerID=79", "79"}}) {
    expectError(told);
    play(message);
  }
  EXPECT_EQ(block(1).Owner(), -1);
  EXPECT_EQ(player(1).CurrentBlockId(), 0);
  EXPECT_EQ(main()._curDirectionPlayCount, 0);
}

}  // namespace
