#include "missions/up_down/up_down.h"

#include "app/web_data_manager.h"
#include "missions/guide/test_guide.h"
#include "net/game/wire.h"
#include "net/messages/mini_games.h"

namespace {

using Kind = Define::USER_GUIDE_POPUP;

struct HiddenNumber : EventGuide {
  static const USER_UP_DOWN_INFO& state() { return upDown().UserUpDownInfo; }
  // The number nearest to the middle of what is left.
  static int best() {
    const int middle = (state()._rangeMin + state()._rangeMax) / 2;
    const auto& offered = state()._diceValue;
    return int(std::ranges::min_element(offered, {}, [&](int number) { return std::abs(number - middle); }) -
               offered.begin());
  }
  // The object that tells where the hidden number lies.
  static const char* hintAt(int32_t picked) {
    if (picked == state()._targetValue) return "info_success";
    return picked < state()._targetValue ? "info_up" : "info_down";
  }
};

TEST_F(HiddenNumber, TheHintsLeadToTheNumber) {
  const size_t before = mails();
  openAt(Kind::UPDOWN);
  picture("updown_ready");
  tap("btn_tooltip");
  pass(0.5);
  picture("updown_rules");
  back();
  for (int attempt = 1; !state()._isReward && attempt <= 10; ++attempt) {
    tap("btn_use_ticket");
    pass(1.2);
    if (attempt == 1) picture("updown_numbers");
    const int slot = best();
    const int32_t picked = state()._diceValue[slot];
    tap("slot_0" + std::to_string(slot + 1));
    pass(0.4);
    EXPECT_TRUE(sees(hintAt(picked))) << picked;
    if (attempt == 1) picture("updown_hint");
    pass(1.5);
  }
  ASSERT_TRUE(state()._isReward);
  picture("updown_won");
  tap("btn_ok");
  pass(0.5);
  picture("updown_finished");
  EXPECT_GT(mails(), before);
  tap("btn_use_ticket");
  waitFor("@updown_wait_nexttime");
}

TEST_F(HiddenNumber, AServerThatIsLateWithTheNewNumberIsAskedNowAndThen) {
  openAt(Kind::UPDOWN);
  servers().replace([end = servers().clock.now()](servers::Player& player, const P_CG_REFRESH_UP_DOWN_INFO&) {
    P_GC_REFRESH_UP_DOWN_INFO reply;
    reply._info = {._remainCount = 1, ._resetTime = end, ._targetValue = 5};
    player.send(reply);
  });
  const size_t asked = servers().heard<P_CG_REFRESH_UP_DOWN_INFO>().size();
  net::send(P_CG_REFRESH_UP_DOWN_INFO());
  pass(20);
  EXPECT_GT(servers().heard<P_CG_REFRESH_UP_DOWN_INFO>().size(), asked + 2);
  EXPECT_LT(servers().heard<P_CG_REFRESH_UP_DOWN_INFO>().size(), asked + 7);
}

TEST_F(HiddenNumber, CanBeLookedForAlsoIfItsEntryHasNoEnd) {
  for (USER_GUIDE_POPUP& entry : WebDataManager::instance()._lstUserGuidePopup)
    if (entry.naviType == Kind::UPDOWN) entry.endDate = -1;
  pass(2);
  openAt(Kind::UPDOWN);
  pass(2);
  tap("btn_use_ticket");
  pass(1);
  EXPECT_GT(state()._diceValue[0], 0);
}

TEST_F(HiddenNumber, ThePageAsksUntilItIsTold) {
  upDown() = {};
  servers().refuse<P_CG_REFRESH_UP_DOWN_INFO>(PACKET_ERROR_CODE::ERROR_UP_DOWN);
  openAt(Kind::UPDOWN);
  pass(5);
  picture("updown_unknown");
  EXPECT_TRUE(shows("@loading") && popups() == 1) << "no error either";
  servers().restore();
  pass(10);
  EXPECT_FALSE(shows("@loading"));
  EXPECT_EQ(textOf("btn_use_ticket/Count"), "10");
}

TEST_F(HiddenNumber, ARefusedThrowLeavesTheTicketButtonAlive) {
  openAt(Kind::UPDOWN);
  servers().refuse<P_CG_UP_DOWN_THROW>(PACKET_ERROR_CODE::ERROR_UP_DOWN);
  tap("btn_use_ticket");
  pass(1);
  servers().restore();
  tap("btn_use_ticket");
  pass(1);
  EXPECT_GT(state()._diceValue[0], 0);
}

}  // namespace
