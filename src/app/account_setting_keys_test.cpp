#include "app/account_setting_keys.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "engine/settings.h"

namespace StoredSettingKeys {
namespace {

namespace settings = engine::settings;
using testing::ElementsAre;

TEST(StoredKeys, KeepAccountsApart) {
  global().account_Seq = 1002;
  EXPECT_EQ(LOBBY_ENTER_COUNT(), "1002_LOBBY_ENTER_COUNT");
  EXPECT_EQ(IAP_PACKAGE_SHOW_REMAIN_TIME(7), "1002_Package_7");
  EXPECT_EQ(LOOBY_DECOREATE_NOTIFY(3), "LOOBY_DECOREATE_NOTIFY_1002/DECORATE/3");
}

TEST(StoredKeys, HoldListsOfNumbers) {
  EXPECT_THAT(GetListInt("list", ","), ElementsAre());
  settings::setText("list", "3,,x,-7,");
  EXPECT_THAT(GetListInt("list", ","), ElementsAre(3, -7));
  SetListInt("list", std::array{3, 7}, "; ");
  EXPECT_EQ(settings::getText("list"), "3; 7");
  EXPECT_THAT(GetListInt("list", "; "), ElementsAre(3, 7));
}

TEST(StoredKeys, AWithdrawalKeepsOnlyWhatIsTheDevices) {
  for (const auto& [before, after] : {std::pair{"vn", "en"}, {"jp", "jp"}, {"kr", "none"}}) {
    settings::setText("LOCAL_LANGUAGE", before);
    settings::setInt("LAST_VERSION", 12);
    settings::setInt(BGM_INDEX, 2);
    DeleteAllForWithdrawal();
    EXPECT_EQ(settings::getText("LOCAL_LANGUAGE", "none"), after);
    EXPECT_EQ(settings::getInt("LAST_VERSION"), 12);
    EXPECT_FALSE(settings::has(BGM_INDEX) || settings::has(LOCAL_PUSH));
  }
}

}  // namespace
}  // namespace StoredSettingKeys
