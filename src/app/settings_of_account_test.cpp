#include "app/settings_of_account.h"

#include <gtest/gtest.h>

#include "app/application.h"
#include "app/game_global.h"
#include "app/remembered.h"
#include "core/notification_extension.h"
#include "core/player_options.h"
#include "data/tables/data_manager.h"
#include "engine/device.h"
#include "engine/settings.h"

namespace {

TEST(SettingsOfAccount, EachAccountFindsWhatItHasLeft) {
  const Saved<int32_t>& guildLevel = remembered::guildLevelSeen;
  const Saved<bool> startItem = Saved<bool>("USE_INSTANCE_", true).of(1);
  const auto hasHeard = [] { return tables().LocalTutorialStates.at("tutorial_badge"); };
  guildLevel.set(7);
  options::vibration.set(false);  // by a version that kept no accounts apart
  useSettingsOf(1);
  EXPECT_EQ(guildLevel, 7);
  const Saved<std::string> shopGuide{"Shop"};
  startItem.set(false);
  noteLessonHeard("tutorial_badge");
  shopGuide.set("seen");
  remembered::guildLooksOpened.set(true);

  useSettingsOf(2);
  EXPECT_EQ(guildLevel, 0);
  EXPECT_TRUE(startItem);
  EXPECT_FALSE(hasHeard() || shopGuide.exists() || remembered::guildLooksOpened);
  EXPECT_FALSE(options::vibration) << "that is the device's";
  guildLevel.set(3);

  useSettingsOf(1);
  useSettingsOf(1);
  EXPECT_EQ(guildLevel, 7);
  EXPECT_FALSE(startItem);
  EXPECT_TRUE(hasHeard() && shopGuide.exists());
  useSettingsOf(2);
  EXPECT_EQ(guildLevel, 3);
}

TEST(SettingsOfAccount, OlderVersionsPutThoseOfOthersAside) {
  using namespace engine::settings;
  const Saved<int32_t>& guildLevel = remembered::guildLevelSeen;
  setText("SETTINGS_OWNER", "1");
  setInt("GuildLevelOldData", 7);
  setInt("@2/GuildLevelOldData", 3);
  EXPECT_EQ(guildLevel, 7);
  useSettingsOf(2);
  EXPECT_EQ(guildLevel, 3);
  useSettingsOf(1);
  EXPECT_EQ(guildLevel, 7);
}

TEST(SettingsOfAccount, AWithdrawalCostsNoOtherAccountItsOwn) {
  const Saved<int32_t>& guildLevel = remembered::guildLevelSeen;
  const AccountSaved<int64_t>& offeredAt = remembered::veyRecoveryOfferedAt;
  const AccountSaved<int32_t>& petShop = remembered::petShopVisited;
  const auto newThing = [] { return withAccount("NEW_{account}/THINGS/9"); };
  const auto play = [](int64_t account) {
    global().ownRecords().account_Seq = account;
    useSettingsOf(account);
  };
  for (const int closed : {1, 2, 3}) {
    for (const int account : {1, 2, 3}) {
      play(account);
      guildLevel.set(account);
      offeredAt.set(account);
      petShop.set(account);
      NotificationExtension::Set(newThing());
    }
    play(closed);
    forgetSettingsOfAccount();
    for (const int account : {3, 2, 1}) {
      const int left = account == closed ? 0 : account;
      play(account);
      EXPECT_EQ(std::tuple(guildLevel.get(), offeredAt.get(), petShop.get()), std::tuple(left, left, left));
      EXPECT_EQ(NotificationExtension::Exist(newThing()), account != closed);
    }
  }
}

TEST(SettingsOfAccount, AWithdrawalKeepsOnlyWhatIsTheDevices) {
  using namespace engine::settings;
  const std::string device = engine::device::id();
  for (const auto& [before, after] : {std::pair{"vn", "en"}, {"jp", "jp"}, {"kr", "none"}}) {
    setText("LOCAL_LANGUAGE", before);
    setInt("LAST_VERSION", 12);
    setInt("BGM_INDEX", 2);
    setInt("LOCAL_PUSH", 3);
    remembered::cupPlaceTold.of(7).set(1);
    forgetSettingsOfAccount();
    EXPECT_EQ(getText("LOCAL_LANGUAGE", "none"), after);
    EXPECT_EQ(getInt("LAST_VERSION"), 12);
    EXPECT_EQ(getInt("LOCAL_PUSH"), 3);
    EXPECT_FALSE(has("BGM_INDEX") || remembered::cupPlaceTold.of(7).exists());
    EXPECT_EQ(engine::device::id(), device);
  }
}

}  // namespace
