#include <gmock/gmock.h>

#include "app/game_global.h"
#include "core/time_manager.h"
#include "missions/betting/betting_rules.h"
#include "net/messages/mission_betting.h"
#include "net/messages/missions.h"
#include "servers/mailbox.h"
#include "servers/missions.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"
#include "widgets/text_input.h"

namespace {

using namespace betting;
constexpr int64_t reserve = Define::MISSION_BETTING_BASE_VEY;

struct MissionBetting : Playing {
  MissionBetting() { startsByItself = false; }

  void enter(int64_t units, std::string_view date = "2026-06-22") {  // the season's second day
    servers().clock.set(TimeManager::ToUTCTime(date));
    player().wallet.vey_value = reserve + units * unit;
    start();
    pass(2);
    while (popups() > 0) back();
  }
  void openBoard() { open({.popupType = PopupType::MISSION_BETTING_POPUP, .arg = slotsUntil(*seasonEnd())}); }
  void setClock(int64_t time) {
    servers().clock.set(time);
    TimeManager::SetUTCStandard(time);
    pass(2);
  }
  void bet(std::string_view slot, std::string_view units) {
    tap(std::string(slot) + "/Anchor/btn_betting");
    type("input_group/Input", units);
    tap("Btn_gacha");
    tap("btn_ok");
  }
  size_t bets() { return servers().heard<P_CG_MISSION_BETTING_RUN>().size(); }
};

TEST_F(MissionBetting, AStakeWinsAMissionThatPays) {
  enter(20);
  openBoard();
  picture("betting_board");
  tap("btn_guide");
  picture("betting_guide");
  back();
  tap("unlimited/slot_1/Anchor/btn_betting");
  picture("betting_stake");
  type("input_group/Input", "4");
  tap("Btn_gacha");
  picture("betting_question");
  EXPECT_EQ(bets(), 0u);
  tap("btn_ok");
  EXPECT_TRUE(shows("@mb_complete_betting"));
  EXPECT_EQ(player().wallet.vey_value, reserve + 16 * unit);
  EXPECT_TRUE(sees("unlimited/slot_1/Anchor/btn_additional_bet"));

  setClock(TimeManager::ToUTCTime("2026-06-23") + 60);
  pass(3);
  while (popups() > 0) back();
  openBoard();
  picture("betting_result");
  tap("confirm");
  EXPECT_TRUE(shows("@betting_success_alert_title"));
  pass(3);
  picture("betting_won");
  servers::countMission(player(), Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD, 3);
  pass(1);
  tap("title_left/left_title/btn_purchase");
  picture("betting_missions");
  servers().replace([](servers::Player& other, const P_CG_REWARD_USER_MISSION&) {
    other.send(P_GC_REWARD_USER_MISSION());
  });
  tap("btn_on/background");
  pass(0.5);
  EXPECT_FALSE(shows("@betting_no_missions")) << "it has not been paid";
  const auto mails = [this] { return player().state<servers::Mailbox>().mails.size(); };
  const size_t before = mails();
  servers().restore();
  tap("btn_on/background");
  EXPECT_TRUE(shows("@betting_no_missions"));
  EXPECT_GT(mails(), before);
}

TEST_F(MissionBetting, TakesOnlyWhatMayBeStaked) {
  enter(7);
  openBoard();
  tap("limited/slot_1/Anchor/btn_betting");
  struct {
    const char *typed, *toast, *left;
  } const cases[] = {{"0", "Enter a whole number above 0.", ""},
                     {"x", "Enter a whole number above 0.", ""},
                     {"6", "That is more than you may bet.", "5"},
                     {"999999999999", "That is more than you may bet.", "5"}};
  for (const auto& c : cases) {
    type("input_group/Input", c.typed);
    tap("Btn_gacha");
    EXPECT_TRUE(shows(c.toast)) << c.typed;
    EXPECT_EQ(the("input_group/Input").get<widget::TextInput>()->value(), c.left) << c.typed;
  }
  type("input_group/Input", "6");
  tapTwiceQuickly(*this, "Btn_gacha");
  EXPECT_EQ(bets(), 0u);
  tap("Btn_gacha");
  tap("btn_ok");  // the largest stake was filled in
  EXPECT_EQ(bets(), 1u);
  EXPECT_TRUE(sees("limited/slot_1/Anchor/btn_betting_info"));
}

TEST_F(MissionBetting, WhoHasLostTheirLastVeySeesWhoHasWon) {
  enter(2);
  openBoard();
  bet("unlimited/slot_1", "2");
  setClock(TimeManager::ToUTCTime("2026-06-23") + 60);
  pass(3);
  while (popups() > 0) back();
  openBoard();
  tap("confirm");
  pass(1);
  EXPECT_TRUE(missionBets().MissionBettingSchedule.YesterdayHistory());
}

TEST_F(MissionBetting, FitsItsBoardInKorean) {
  language = "kr";
  enter(20);
  openBoard();
  picture("korean_betting");
  tap("limited/slot_1/Anchor/btn_betting");
  picture("korean_betting_stake");
}

TEST_F(MissionBetting, BeginsWhileThePlayerIsInTheLobby) {
  enter(7, "2026-07-04");
  EXPECT_FALSE(sees("my_vey/rizoduv_bid"));
  setClock(TimeManager::ToUTCTime("2026-07-05") + 60);
  pass(3);
  EXPECT_TRUE(sees("my_vey/rizoduv_bid"));
  tap("my_vey");
  EXPECT_TRUE(sees("unlimited/slot_1/Anchor/btn_betting"));
}

TEST_F(MissionBetting, ItsLastDayHasNoBets) {
  enter(7);
  setClock(TimeManager::ToUTCTime("2026-06-28") + 3600);
  openBoard();
  EXPECT_TRUE(shows("@betting_last_day"));
  picture("betting_last_day");
  EXPECT_FALSE(sees("unlimited/slot_1/Anchor/btn_betting"));
}

TEST_F(MissionBetting, ADaysResultIsAskedForUntilItHasComeButClosesTheBoardOnce) {
  enter(7);
  P_GC_REFRESH_MISSION_BETTING_SCHEDULE season;
  season.scheduleInfo = missionBets().MissionBettingSchedule;
  servers().replace([&season](servers::Player& player, const P_CG_REFRESH_MISSION_BETTING_SCHEDULE&) {
    player.send(season);
  });
  pass(65);
  openBoard();
  setClock(TimeManager::ToUTCTime("2026-06-23") + 1);
  pass(3);
  EXPECT_EQ(popups(), 0);
  openBoard();
  pass(60);
  EXPECT_EQ(popups(), 1);
  season.scheduleInfo.history[1].day = 2;
  pass(90);
  EXPECT_EQ(missionBets().MissionBettingSchedule.YesterdayHistory()->day, 2);
}

TEST_F(MissionBetting, TheBoardOpensWithYesterdaysBetsAlsoBeforeTheirResult) {
  enter(7);
  openBoard();
  bet("unlimited/slot_1", "4");
  servers().replace([season = missionBets().MissionBettingSchedule](
                        servers::Player& player, const P_CG_REFRESH_MISSION_BETTING_SCHEDULE&) {
    P_GC_REFRESH_MISSION_BETTING_SCHEDULE reply;
    reply.scheduleInfo = season;
    player.send(reply);
  });
  servers().clock.set(TimeManager::ToUTCTime("2026-06-23") + 600);
  restart();
  pass(10);
  EXPECT_TRUE(sees("unlimited/slot_1"));
}

}  // namespace
