/*
 * Checks that a player who is still aiming a card doesn't block the end of the turn: the aiming
 * must be dropped and FINISH_TURN requested.
 */
#include "maps/shared/card_offers.h"

#include "data/records/skill_script.h"
#include "match/core/ingame_main.h"
#include "match/script/test_script.h"
#include "net/messages/map_tarot.h"

namespace {

using OfferedCards = ScriptedMatch;

// The queue waits while the player aims, and what ends the turn waits in it.
TEST_F(OfferedCards, AreGivenUpWhenTheServerEndsTheTurn) {
  begin("room seats=3\nGIVE_TURN toId=1 remainedCycle=9 diceNum=2\nwait 1");
  const CardDeck deck{
      .look = "THEME_CHOICE",
      .title = "tarot_title",
      .answeredBy = P_GC_ACTIVE_TAROT::ID,
      .card = [](int32_t) { return OfferedCard{{}, parseScripts("select(enemy,char,pick)")}; },
      .send = [](int32_t, int32_t, int64_t) {}};
  // The handler returns the routine, which is what keeps the message queue waiting while the
  // player chooses and aims.
  main().after<P_GC_SELECT_TAROT>(
      main(), [&](const P_GC_SELECT_TAROT&) { return offerCards(main(), deck, 1, {1, 2}); });
  send("SELECT_TAROT playerID=1");
  pass(1);
  tap("option_1");
  pass(1);
  // Without an open aim the end of the turn would meet nothing to give up, and the test would
  // prove nothing.
  ASSERT_TRUE(shown("select_target"));
  requests();
  send("TURN_END playerID=1");
  pass(1);
  EXPECT_THAT(requests(), testing::Contains(testing::HasSubstr("FINISH_TURN")));
}

}  // namespace
