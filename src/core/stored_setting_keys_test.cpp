#include "core/stored_setting_keys.h"

#include <gmock/gmock.h>

#include "engine/device.h"
#include "engine/settings.h"

namespace StoredSettingKeys {
namespace {

namespace settings = engine::settings;
using testing::ElementsAre;

TEST(StoredSettings, HoldListsOfNumbers) {
  EXPECT_THAT(GetListInt("list", ","), ElementsAre());
  settings::setText("list", "3,,x,-7,");
  EXPECT_THAT(GetListInt("list", ","), ElementsAre(3, -7));
  SetListInt("list", std::array{3, 7}, "; ");
  EXPECT_EQ(settings::getText("list"), "3; 7");
  EXPECT_THAT(GetListInt("list", "; "), ElementsAre(3, 7));
}

TEST(StoredSettings, AWithdrawalKeepsOnlyWhatIsTheDevices) {
  const std::string device = engine::device::id();
  for (const auto& [before, after] : {std::pair{"vn", "en"}, {"jp", "jp"}, {"kr", "none"}}) {
    settings::setText("LOCAL_LANGUAGE", before);
    settings::setInt("LAST_VERSION", 12);
    settings::setInt(BGM_INDEX, 2);
    settings::setInt(LOCAL_PUSH, 3);
    DeleteAllForWithdrawal();
    EXPECT_EQ(settings::getText("LOCAL_LANGUAGE", "none"), after);
    EXPECT_EQ(settings::getInt("LAST_VERSION"), 12);
    EXPECT_EQ(settings::getInt(LOCAL_PUSH), 3);
    EXPECT_FALSE(settings::has(BGM_INDEX));
    EXPECT_EQ(engine::device::id(), device);
  }
}

}  // namespace
}  // namespace StoredSettingKeys
