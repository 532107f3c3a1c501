#include "match/script/test_script.h"

namespace {

using testing::ElementsAre;
using MatchInputTest = ScriptedMatch;

TEST_F(MatchInputTest, AutoPlayBeginsAndEndsBeforeTheFirstTurn) {
  begin("room views=0\nmap battleTotalCycle=25");
  requests();
  main().OnAutoPlay(true);
  for (int taps = 0; taps < 2; ++taps) main().OnAutoPlay(false);
  EXPECT_THAT(requests(), ElementsAre("CG_AUTO_PLAY _gameCycle=25 _on=1", "CG_AUTO_PLAY _gameCycle=25"));
}

}  // namespace
