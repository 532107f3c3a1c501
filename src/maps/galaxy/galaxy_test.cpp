#include "match/script/test_script.h"

namespace {

using GalaxySign = ScriptedMatch;

TEST_F(GalaxySign, StandsInTheMiddleWhereAThirdPanelHasItsPlace) {
  begin("room seats=4 teams=1 galaxyData.galaxyID=1\nGIVE_TURN toId=1 remainedCycle=20 diceNum=2");
  EXPECT_NEAR(shown("txt_type_galaxy")->worldPosition().x, 0, 0.01);
}

}  // namespace
