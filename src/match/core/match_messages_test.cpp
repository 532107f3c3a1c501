#include "match/script/test_script.h"
#include "net/messages/match_turn.h"

namespace {

using engine::Routine;
using testing::ElementsAre;
using testing::HasSubstr;
using MatchMessagesTest = ScriptedMatch;

TEST(MatchHandlers, ASecondOneForAMessageIsRefused) {
  EXPECT_THROW(MatchHandler(+[](ingame_main&, P_GC_GIVE_TURN) { return Routine(); }), std::logic_error);
}

TEST_F(MatchMessagesTest, AMessageThatNobodyHearsIsLogged) {
  begin("PAPER_TRIGGER_INFO\nMOVE_FORWARD playerID=1 step=2 fakeStep=2");
  EXPECT_THAT(errors(), ElementsAre(HasSubstr("unknown packet P_GC_PAPER_TRIGGER_INFO")));
  EXPECT_EQ(player(1).CurrentBlockId(), 2);
}

}  // namespace
