/*
 * Plays offers from the server to a scripted match that names no map, and checks that each gets
 * exactly one request in reply, so these offers cannot depend on a map's theme.
 */
#include "match/script/test_script.h"

namespace {

struct Offer {
  const char *message, *answer;
};
struct OfferAnywhere : ScriptedMatch, testing::WithParamInterface<Offer> {};
INSTANTIATE_TEST_SUITE_P(
    Themes, OfferAnywhere,
    testing::Values(Offer{"ON_CONCERT playerID=1 _concertAbilityID=0,2", "SELECT_HIDDEN"},
                    Offer{"SELECT_SUGAR_HIGH playerID=1 _sugarHighSelect=5,5", "SELECT_SUGAR_HIGH"},
                    Offer{"SELECT_AQUA_CRASH playerID=1", "SELECT_AQUA_CRASH"},
                    Offer{"SELECT_COLORFUL_BLOCK_ONOFF playerID=1", "SELECT_COLORFUL_BLOCK_ONOFF"}));

TEST_P(OfferAnywhere, IsAnsweredOnAMapWithoutAThemeOfItsOwn) {
  begin("room seats=2\nGIVE_TURN toId=1 remainedCycle=20 diceNum=2\nPAUSE_TURN playerID=1 bIs=false");
  // Takes away what the opening has sent, leaving only the reply to be checked.
  requests();
  play(GetParam().message);
  pass(14);
  EXPECT_THAT(requests(), testing::ElementsAre(testing::HasSubstr(GetParam().answer)));
}

}  // namespace
