#include "core/debug_console.h"
#include "engine/settings.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "net/messages/lobby.h"
#include "servers/match/hosted_match.h"
#include "testing/playing.h"

namespace {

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
    type("dice/input", total);
    tap("dice/btn_send");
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
  tap("money/unit_1");
  type("money/input", "5");
  tap("money/btn_me");
  waitUntil([&] { return main->isIdle() && me.PlayMoney == had + 50'000; });
  tap("money/btn_you");
  waitUntil([&] { return main->isIdle() && me.PlayMoney == had; });
  type("money/input", "99999999999999999");
  tap("money/unit_3");
  tap("money/btn_me");
  EXPECT_EQ(commands().size(), 2u) << "more than a number holds";

  main->_players.at(1)->Bankruptcy = true;
  type("money/input", "1");
  tap("money/unit_1");
  tap("money/btn_me");
  EXPECT_EQ(commands().back(), "mm -1 " + std::to_string(me.SlotIndex) + " 10000") << "nobody is left to pay";

  type("card/input", "4A");
  tap("card/btn_send");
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
