#include "app/version_state.h"

#include <gtest/gtest.h>

#include "app/game_global.h"
#include "core/mlog.h"
#include "engine/settings.h"

TEST(VersionState, TheLogOfAnAccountThatIsLookedAfterBeginsAtOnce) {
  MLog::SetLogEnable(false);
  global()._show_log = "3,,x,12";
  global().ownRecords().account_Seq = 4;
  global().SetShowLog();
  EXPECT_FALSE(MLog::LogEnable());
  global().ownRecords().account_Seq = 12;
  global().SetShowLog();
  EXPECT_TRUE(MLog::LogEnable());
  EXPECT_EQ(engine::settings::getText("SHOWLOG_ACCOUNTSEQ"), "12");
}
