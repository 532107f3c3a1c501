#include "data/records/play_type_category.h"
#include "match/script/test_script.h"

namespace {

using testing::ElementsAre;

struct OverLimitBetting : ScriptedMatch {};

TEST_F(OverLimitBetting, IsAnsweredOnceAlsoByTheClock) {
  begin("room playType=" + std::to_string(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE));
  requests();
  play("OVER_LIMIT_BETTING playerID=1\nwait 0.5");
  tap("betting_button_3");
  picture("stakes");
  pass(15);
  EXPECT_THAT(requests(), ElementsAre(testing::HasSubstr("=2")));
  play("OVER_LIMIT_BETTING playerID=1\nwait 0.5");
  tap("betting_button_on");
  pass(15);
  EXPECT_THAT(requests(), ElementsAre("CG_OVER_LIMIT_BETTING"));
}

TEST_F(OverLimitBetting, ItsStakesAreToldForAMoment) {
  begin("room playType=" + std::to_string(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE));
  constexpr const char* thinks = "INGAME_STATUS_ALERT_OVER_LIMIT_BETTING";
  play("OVER_LIMIT_BETTING playerID=2\nwait 0.5");
  EXPECT_TRUE(shown(thinks));
  send("OVER_LIMIT_BETTING_RESULT playerID=2 loanPlayerId=1 selectedIndex=1");
  pass(0.5);
  EXPECT_TRUE(reads("The stakes chosen: Higher"));
  settle();
  EXPECT_FALSE(reads("The stakes chosen"));
  pass(1);
  EXPECT_FALSE(shown(thinks));
}

}  // namespace
