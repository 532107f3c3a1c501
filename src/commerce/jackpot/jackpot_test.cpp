#include "net/messages/jackpot.h"

#include "commerce/jackpot/jackpot_news.h"
#include "commerce/jackpot/scratch_coat.h"
#include "core/time_manager.h"
#include "data/records/jackpot_data.h"
#include "servers/malls.h"
#include "society/chat/megaphones.h"
#include "testing/own_and_said.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/panel.h"

namespace {

class Jackpot : public Playing {
 protected:
  size_t mails() { return player().state<servers::Mailbox>().mails.size(); }
  float scratched() { return the("scratch/coat").get<ScratchCoat>()->PartScratched(); }
  // Lets the next draw win this rank.
  void drawRank(int32_t rank) {
    servers().replace([rank](servers::Player& player, const P_CG_JACKPOT_BUY&) {
      P_GC_JACKPOT_BUY reply;
      reply._info._season = 4;
      reply._info._resetTime = player.servers.clock.now() + 90000;
      reply._jackpot = {
          ._rank = rank, ._luckyNumber = 7, ._drawNumber = {7, 3, 7, 9}, ._rewardVey = 12'000'000};
      reply._accumedVey = 50'000'000;
      player.send(reply);
    });
  }
  void enter() {
    open(PopupType::JACKPOT);
    waitFor("@jackpot_scratch_here");
    pass(0.5);
  }
};

TEST_F(Jackpot, ATicketIsScratchedByHandAndWins) {
  drawRank(3);
  enter();
  picture("jackpot_ticket");
  dragBy("img_ticket", {150, 60});
  dragBy("skip/area", {-200, -40});
  EXPECT_GT(scratched(), 0);
  picture("jackpot_scratching");
  for (int stroke = 0; stroke < 9 && scratched() < 0.6f && canTap("skip/area"); ++stroke)
    dragBy("skip/area", {stroke % 2 ? 280.f : -280.f, -50.f * float(stroke % 4)});
  if (!shows(text::of("jackpot_win_title", 3))) {
    pass(0.8);
    picture("jackpot_revealed");
  }
  waitFor(text::of("jackpot_win_title", 3));
  pass(1);
  picture("jackpot_won");
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(shows("@jackpot_play_more"));
  EXPECT_EQ(servers().heard<P_CG_JACKPOT_BUY>().size(), 1u);
  picture("jackpot_empty");
  back();
  EXPECT_EQ(popups(), 0);
}

TEST_F(Jackpot, ATapIsEnoughAndClosingWaitsForTheResult) {
  drawRank(9);
  enter();
  tap("img_ticket");
  pass(0.7);
  picture("jackpot_coin");
  back();
  EXPECT_EQ(popups(), 1) << "it shows the result first";
  tap("season_winner");
  tap("jackpot_tab");
  waitFor("@jackpot_no_prize");
  picture("jackpot_lost");
  pass(2);
  EXPECT_EQ(popups(), 1);
}

TEST_F(Jackpot, TheBackKeyUncoversTheNumbersAtOnce) {
  drawRank(3);
  enter();
  tap("img_ticket");
  pass(0.3);
  press(engine::Key::escape);
  pass(0.5);
  picture("jackpot_hurried");
  EXPECT_LT(the("scratch/coat").get<widget::Panel>()->alpha(), 0.5f);
  waitFor("Prize 3!");
}

TEST_F(Jackpot, ARefusalGivesTheTicketBack) {
  drawRank(9);
  enter();
  servers().refuse<P_CG_JACKPOT_BUY>(PACKET_ERROR_CODE::ERROR_JACKPOT);
  tap("img_ticket");
  pass(1);
  servers().restore();
  tap("img_ticket");
  waitFor("@jackpot_no_prize");
  EXPECT_EQ(servers().heard<P_CG_JACKPOT_BUY>().size(), 2u);
}

TEST_F(Jackpot, WinnersAreListedAndAPastSeasonIsRewardedOnce) {
  enter();
  tap("@jackpot_this_season");
  pass(0.5);
  picture("jackpot_winners");
  EXPECT_TRUE(shows(UserJackpotData().SeasonWinners().at(0).userInfo.nickname));
  tap("@jackpot_earlier");
  pass(0.5);
  picture("jackpot_earlier");
  const size_t before = mails();
  tap("btn_reward_on");
  pass(1);
  EXPECT_EQ(mails(), before + 1);
  EXPECT_THAT(differencesFrom(player()), testing::IsEmpty());
  tap("btn_reward_off");
  waitFor("@already_get_reward");
  EXPECT_EQ(mails(), before + 1);
}

TEST_F(Jackpot, ANewSeasonBeginsInTheOpenPopup) {
  const JACKPOT_HISTORY_SEASON best = UserJackpotData().SeasonWinners().at(0);
  servers().clock.set(UserJackpotData().UserJackpotInfo()._resetTime - 20);
  restart();
  enter();
  TimeManager::AddTestAddTime(2);  // the servers are a little behind
  EXPECT_TRUE(shows("00:00:")) << "the season's end is told";
  waitFor("@jackpot_play_more", 30);
  waitFor(" days");
  picture("jackpot_next_season");
  EXPECT_TRUE(shows(text::of("s3033", 5)));
  tap("@jackpot_earlier");
  pass(0.5);
  picture("jackpot_next_season_winners");
  EXPECT_TRUE(shows(best.userInfo.nickname));
}

TEST_F(Jackpot, WinnersAreAnnounced) {
  const JACKPOT_HISTORY_SEASON best = UserJackpotData().SeasonWinners().at(0);
  PopupManager::ShowPopupEx({.popupType = PopupType::JACKPOT_ALERT, .arg = best});
  pass(1);
  picture("jackpot_season_winner");
  EXPECT_EQ(textOf("winner/nickname"), best.userInfo.nickname);
  tap("btn_ok");
  pass(0.5);
  announceTenWins("Bob has won ten times.");
  pass(1);
  announceJackpotWin({"Mia", 1, 48'000'000});
  pass(1);
  EXPECT_TRUE(shows("Bob has won"));
  waitFor("Mia has won");
  pass(1);
  picture("jackpot_toast");
  announceJackpotWin({"Ben", 4, 400'000});
  pass(1);
  EXPECT_TRUE(shows("Mia has won prize 1."));
  pass(3);
  EXPECT_TRUE(shows("Ben has won prize 4."));
  pass(5);
  EXPECT_FALSE(shows("Ben has won"));
}

TEST_F(Jackpot, AFullTicketIsNotForgottenOnTheLastDay) {
  USER_JACKPOT_INFO ticket = UserJackpotData().UserJackpotInfo();
  ticket._resetTime = now() + 7200;
  UserJackpotData().UpdateUserJackpotInfo(ticket, false);
  waitFor("Scratch it now");
  pass(0.5);
  picture("jackpot_at_stake");
  tap("btn_ok");
  waitFor("@jackpot_scratch_here");
}

TEST_F(Jackpot, NobodyIsRemindedOfATicketThatIsLost) {
  const int64_t last = UserJackpotData().UserJackpotInfo()._resetTime - 60;
  servers().clock.set(last);
  TimeManager::SetUTCStandard(last);
  waitFor("Scratch it now", 20);
  pass(65);
  EXPECT_FALSE(shows("Scratch it now"));
}

TEST_F(Jackpot, IsAnnouncedOnceItsWinnersAreKnown) {
  int announced = 0;
  const auto heard = engine::Broker::common().received<P_GC_JACKPOT_BUY>().listen(
      [&](const P_GC_JACKPOT_BUY&) { ++announced; });
  servers().delay("/friend/GetJackpotHistoryList", 1);
  player().send(P_GC_JACKPOT_BUY());
  pass(0.3);
  EXPECT_EQ(announced, 0);
  pass(1.5);
  EXPECT_EQ(announced, 1);
}

}  // namespace
