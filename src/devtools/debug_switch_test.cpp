#include "devtools/debug_switch.h"

#include "commerce/packages/packages.h"
#include "commerce/shop/wallet_mall.h"
#include "core/debug_console.h"
#include "engine/settings.h"
#include "testing/playing.h"
#include "ui/popup_types.h"

namespace {

using testing::ElementsAre;

TEST(DebugSwitch, LastsForOneStart) {
  std::vector<std::string> words{"--match", "two", "--debug", "cheats,fps,products"};
  EXPECT_THAT(devtools::takeDebugSwitch(words), ElementsAre("fps"));
  EXPECT_THAT(words, ElementsAre("--match", "two"));
  EXPECT_TRUE(DebugConsole::IsIngameCheat() && DebugConsole::_isDebugShop);
  EXPECT_FALSE(DebugConsole::_isDebugEndingPopup);
  devtools::takeDebugSwitch(words);
  EXPECT_FALSE(DebugConsole::IsIngameCheat());
  engine::settings::setText("IsIngameCheat", "1");
  EXPECT_FALSE(DebugConsole::IsIngameCheat());
  words = {"--debug", "fps,everything"};
  EXPECT_THROW(devtools::takeDebugSwitch(words), std::invalid_argument);
}

struct DebugTexts : Playing {};

TEST_F(DebugTexts, ProductsTellTheirNamesInTheStores) {
  DebugConsole::_isDebugShop = true;
  openWalletMall(WalletMallTab::CASH);
  pass(1);
  picture("products");
  EXPECT_TRUE(shows("pavlek.diamonds.270"));
  openWalletMall(WalletMallTab::GOLD);
  pass(1);
  EXPECT_TRUE(shows("NOT INAPP"));
  back();
  IapPackageHelper::ShowPackagePopup_InAppLimitMonthly(true);
  pass(1);
  picture("monthly_products");
  EXPECT_TRUE(shows("pavlek.month."));
}

TEST_F(DebugTexts, TheLastQuestionTellsItsLinks) {
  DebugConsole::_isDebugEndingPopup = true;
  open(PopupType::ENDING);
  pass(1);
  picture("links");
  EXPECT_TRUE(shows("ImageLinkURL:"));
}

}  // namespace
