// What --debug shows: overlays, labels, and the panel of cheats in a match.
#include "commerce/packages/packages.h"
#include "commerce/shop/wallet_mall.h"
#include "core/debug_console.h"
#include "core/time_manager.h"
#include "devtools/debug_switch.h"
#include "devtools/overlays.h"
#include "engine/settings.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "net/messages/lobby.h"
#include "servers/match/hosted_match.h"
#include "testing/playing.h"
#include "testing/whole_start.h"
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

struct DeveloperViews : Playing {};

TEST_F(DeveloperViews, TheClockMovesAllSchedules) {
  devtools::showOverlays({"fps", "memory", "clock"});
  go(SCENE_SHOP);
  picture("overlays");
  EXPECT_EQ(textOf("lblFPS"), "20.00");
  EXPECT_TRUE(shows(" MB Allocated"));
  const int64_t before = now();
  tap("plus_86400"), tap("plus_3600"), tap("minus_60");
  EXPECT_NEAR(double(now() - before), 86400 + 3600 - 60, 10);
  const CalendarTime now = TimeManager::ToCalendarTime(::now());
  EXPECT_TRUE(shows("UTC Time " + std::to_string(now.year) + '-' + std::to_string(now.month) + '-' +
                    std::to_string(now.day) + ' ' + std::to_string(now.hour) + ':'));
  tap("btn_reset");
  EXPECT_NEAR(double(::now() - before), 0, 10);
  tap("btn_fold");
  EXPECT_FALSE(shows("UTC Time"));
}

TEST_F(DeveloperViews, ProductsTellTheirNamesInTheStores) {
  DebugConsole::_isDebugShop = true;
  openWalletMall(WalletMallTab::CASH), pass(1), picture("products");
  EXPECT_TRUE(shows("pavlek.diamonds.270"));
  openWalletMall(WalletMallTab::GOLD), pass(1);
  EXPECT_TRUE(shows("NOT INAPP"));
  back();
  IapPackageHelper::ShowPackagePopup_InAppLimitMonthly(true), pass(1), picture("monthly_products");
}

TEST_F(DeveloperViews, TheLastQuestionTellsItsLinks) {
  DebugConsole::_isDebugEndingPopup = true;
  open(PopupType::ENDING), pass(1), picture("links");
  EXPECT_TRUE(shows("ImageLinkURL:"));
}

struct DeveloperViewsFromTheStart : Playing {
  DeveloperViewsFromTheStart() { startsAsAWhole = true; }
};

TEST_F(DeveloperViewsFromTheStart, StayWhenTheGameBeginsAgain) {
  devtools::showOverlays({"fps", "clock"});
  downloadAndPlay(*this);
  waitUntil([this] { return scene() == SCENE_LOBBY && player().isOnline(); }, 40), pass(2);
  servers().cut();
  waitFor("The connection was lost", 20), tap("OK");
  waitUntil([this] { return scene() == SCENE_LOGIN; }, 40);
  waitFor("UTC Time", 40), pass(1);
  picture("begun_again");
  EXPECT_TRUE(shows("20.00") && shows("Reset"));
}

struct Cheating : Playing {
  void enter() {
    DebugConsole::SetIngameCheat(true);
    askForPracticeMatch();
    waitUntil([&] { return (main = world().findComponent<ingame_main>()) && main->_isLoadEnd; }, 30);
    waitUntil([&] { return main->isIdle() && main->IsOwnerTurn() && !main->Viewer()->_isPausedTurn; }, 120);
    tap("INGAME_CHEAT/btn_fold");
  }
  std::vector<std::string> commands() {
    std::vector<std::string> all;
    for (const auto& one : servers().heard<P_CG_CHEAT_COMMAND>()) all.push_back(one.command.str());
    return all;
  }
  std::string fixed(std::string_view total) {
    type("dice/input", total), tap("dice/btn_send");
    return commands().empty() ? "" : commands().back();
  }
  engine::Ref<ingame_main> main;
};

TEST_F(Cheating, FixesTheDiceForOneThrow) {
  enter();
  picture("cheats");
  EXPECT_EQ(fixed("x"), "");
  EXPECT_EQ(fixed("2"), "fd 1 1");
  EXPECT_EQ(fixed("3"), "fd 1 2");
  EXPECT_EQ(fixed("12"), "fd 5 7");
  EXPECT_EQ(fixed("-3"), "fd -1 -2");
  tap("dice/double");
  EXPECT_EQ(fixed("12"), "fd 6 6");
  EXPECT_EQ(fixed("0"), "fd 0 0");
  tap("dice/once");
  EXPECT_EQ(fixed("7"), "fd 3 4");
  const size_t sent = commands().size();
  const int32_t stood = main->Viewer()->CurrentBlockId();
  main->OnDiceButton(0, false);
  waitUntil([&] { return main->Viewer()->CurrentBlockId() == stood + 7; });
  EXPECT_EQ(commands().size(), sent + 1);
  EXPECT_EQ(commands().back(), "fd 0 0");
}

TEST_F(Cheating, MovesMoneyAndAsksForACard) {
  enter();
  const Player& me = *main->Viewer();
  const int64_t had = me.PlayMoney;
  tap("money/unit_1"), type("money/input", "5"), tap("money/btn_me");
  waitUntil([&] { return main->isIdle() && me.PlayMoney == had + 50'000; });
  tap("money/btn_you");
  waitUntil([&] { return main->isIdle() && me.PlayMoney == had; });
  type("money/input", "99999999999999999"), tap("money/unit_3"), tap("money/btn_me");
  EXPECT_EQ(commands().size(), 2u) << "more than a number holds";

  main->_players.at(1)->Bankruptcy = true;
  type("money/input", "1"), tap("money/unit_1"), tap("money/btn_me");
  EXPECT_EQ(commands().back(), "mm -1 " + std::to_string(me.SlotIndex) + " 10000") << "nobody is left to pay";

  type("card/input", "4A"), tap("card/btn_send");
  EXPECT_EQ(commands().back(), "ts 4a");
  EXPECT_EQ(engine::settings::getText("_skillCardIDInput"), "4A");
  waitUntil([&] { return main->isIdle(); });
  EXPECT_EQ(servers::HostedMatch::of(player())->handOf(player().id).back().iteminfo_skill_ID, 4);
  picture("card");
}

TEST_F(Cheating, TheTimeRunsAsUsualAfterTheMatch) {
  enter();
  tap("time/on");
  EXPECT_EQ(world().time.scale, 1);
  tap("time/slider");
  EXPECT_NEAR(world().time.scale, 5, 0.3);
  go(SCENE_LOBBY);
  EXPECT_EQ(world().time.scale, 1);
}

}  // namespace
