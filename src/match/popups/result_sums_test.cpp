// What a result says beside what the lobby then shows.
#include "app/game_global.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "servers/match/hosted_match.h"
#include "testing/match_end.h"
#include "testing/quick_taps.h"
#include "text/string_manager.h"

namespace {

struct AfterAMatch : Playing, testing::WithParamInterface<bool> {};

// Goes the whole way from the lobby through a match and back, once won and once lost, and compares
// two sums that are kept apart: the one in the popup's text and the one in the wallet afterwards.
TEST_P(AfterAMatch, TheLobbyHasTheVeyThatTheResultNamed) {
  const bool isWon = GetParam();
  tap("btn_game_start");
  tap("btn_03");
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  pass(3);
  endMatch(*this, isWon);
  pass(3);
  picture("result_sum");
  // Read before back(), which takes the popup away.
  const std::string now = textOf("text_now");
  back();
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 40);
  EXPECT_EQ(now, "Your Vey: " + StringManager::GetStringFromMoney(global().WalletInfo.vey_value, false));
}

TEST_F(Playing, HurriedTapsInAMatchDoNotGoOnIntoTheLobby) {
  // Remembered from the lobby, because the taps on the result must fall exactly where this button
  // will appear again.
  const engine::Vec2 place = sight::middleOf(the("btn_game_start"));
  askForPracticeMatch();
  const auto match = [this] { return world().findComponent<ingame_main>(); };
  waitUntil([&] { return match() && match()->_remainedCycle > 0; }, 60);
  match()->GiveUp(false);
  tapHurriedly(*this, place, 10);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  // After a short pause the same tap has to work: only the hurried ones may be swallowed.
  pass(0.5);
  tapAt(place);
  waitUntil([this] { return scene() == SCENE_CHANNEL; });
}
INSTANTIATE_TEST_SUITE_P(WonOrLost, AfterAMatch, testing::Bool());

}  // namespace
