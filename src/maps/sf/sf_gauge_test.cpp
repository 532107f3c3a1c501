/*
 * Plays scripted matches on map 126 and reads the bar, the gauge's size and the toll effects from
 * the stage.
 */
#include "match/script/test_script.h"
#include "widgets/progress_bar.h"

namespace {

using FutureCity = ScriptedMatch;

TEST_F(FutureCity, ItsBalanceFollowsTheLeadUntilOneSideRules) {
  begin("room seats=2 mapID=126");
  // The "wait" lets the bar finish moving before its value is read.
  const auto shareAfter = [this](const std::string& points) {
    play("ACTIVE_TAROT playerID=2 activeTarotID=1 maxPoint=4 " + points + "\nwait");
    return shown("INGAME_GAUGE_SF", "gauge/bar")->get<widget::ProgressBar>()->value();
  };
  // A lead of -8 gives 0.5 - 8 / 4 / 2 = -0.5, which is cut to 0.
  EXPECT_FLOAT_EQ(shareAfter("midasPoint=9 rebelPoint=1"), 0);
  EXPECT_FLOAT_EQ(shareAfter("midasPoint=1 rebelPoint=3"), 0.75f);

  // From here a side rules, so the even score that follows must neither move the bar to 0.5 nor
  // bring the gauge back.
  play("SHOW_POPUP playerID=1 popupType=0 arg1=1 arg2=1 arg3=1\nwait");
  EXPECT_FLOAT_EQ(shareAfter("midasPoint=2 rebelPoint=2"), 0.75f);
  EXPECT_FLOAT_EQ(shown("INGAME_GAUGE_SF", "gauge")->scale().x, 0);
}

TEST_F(FutureCity, TollsRiseInTheLookOfWhoRules) {
  begin("room seats=2 mapID=126");
  for (const auto& [ruler, look] : {std::pair("1", "eff_sf_tollup_B"), {"2", "eff_sf_tollup_C"}}) {
    play("SHOW_POPUP playerID=1 popupType=0 arg1=1 arg2=1 arg3=" + std::string(ruler) + "\nwait");
    play("ADD_BUFF_TO_BLOCK playerID=1 blockID=2 buffType=4 causeType=800071 buffValue=50 triggerPlayerID=1");
    EXPECT_TRUE(shown(std::string("Effect/Prefab/skill/") + look)) << look;
  }
}

}  // namespace
