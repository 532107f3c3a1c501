#include "items/owned/boosts.h"

#include "core/time_manager.h"
#include "testing/playing.h"
#include "text/text_of.h"

namespace {

using BoostsPlayed = Playing;

TEST_F(BoostsPlayed, AreShownLevelByLevel) {
  EXPECT_TRUE(sees("btn_boost/on")) << "one of them is the player's";
  EXPECT_TRUE(sees("btn_boost/new"));
  picture("lobby_boost");
  tap("btn_boost");
  picture("boosts");
  EXPECT_TRUE(shows(text::of("char_boost_title")));
  EXPECT_FALSE(sees("btn_L"));
  tap("btn_R");
  picture("boosts_next_level");
  EXPECT_TRUE(sees("btn_L"));
  EXPECT_EQ(textOf("slot_1/level"), text::of("LV_MAX1", 2));
  tap("btn_close");
  EXPECT_FALSE(sees("btn_boost/new"));
}

TEST_F(BoostsPlayed, ThePopupGoesWhenTheBoostsChange) {
  tap("btn_boost");
  TimeManager::SetUTCStandard(boosts::nextChange());
  waitFor(text::of("boost_end_alert_desc"));
  waitUntil([this] { return popups() == 0; });
}

}  // namespace
