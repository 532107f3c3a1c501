#include "app/game_global.h"
#include "app/privileges.h"
#include "match/core/ingame_main.h"
#include "net/messages/story.h"
#include "testing/playing.h"

namespace {

struct FirstMatch : Playing {
  FirstMatch() { account = servers::AccountKind::newPlayer, isTaught = false; }

  // Listens to the tutor until there is something to do.
  bool canDo(const char* what) { return bool(sees(what)) && !sees("description"); }
  void until(const char* what) {
    for (int taps = 0; taps < 40; ++taps) {
      if (!passUntil([&] { return canDo(what) || canTap("btn_touch"); }, 30)) break;
      if (canDo(what)) return pass(1);
      tap("btn_touch");
    }
    picture(std::string("stuck_before_") + what);
    FAIL() << "the lesson never comes to " << what;
  }
  void roll() { until("touch_roll"), hold("btn_roll", 0.5); }
};

TEST_F(FirstMatch, TeachesANewcomerToWin) {
  waitUntil([] {
    return GameGlobal::Instance().isIngameTutorial && GameGlobal::Instance().currentScene == SCENE_GAME;
  });
  passUntil([&] { return bool(canTap("btn_touch")); }, 30);
  pass(1), picture("match_hello");
  until("touch_roll"), picture("match_roll");
  hold("btn_roll", 0.5);
  until("touch_roll"), picture("match_toll"), hold("btn_roll", 0.5);
  until("touch_buy"), picture("match_take_over"), tap("ingame_button_takeover");
  until("touch_card"), picture("match_card"), tap("txt_name");
  until("touch_use"), picture("match_use"), tap("btn_use");
  until("reward/lb_reward"), pass(1), picture("match_done"), tap("touch");
  waitUntil([&] { return scene() == SCENE_LOBBY; });
  EXPECT_EQ(player().privilege.tutorial[0], 1);
}

}  // namespace
