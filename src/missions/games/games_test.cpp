#include "app/event_states.h"
#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "net/messages/lobby_events.h"
#include "net/messages/mail.h"
#include "net/messages/mini_games.h"
#include "servers/malls.h"
#include "session/ads_manager.h"
#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

namespace {

using Kind = Define::USER_GUIDE_POPUP;

struct EventGames : Playing {
  void openGame(int32_t kind) { open({.popupType = PopupType::USER_GUIDE_POPUP, .arg = kind}), pass(0.5); }
  size_t mails() { return player().state<servers::Mailbox>().mails.size(); }
};

TEST_F(EventGames, YesterdaysBadgesAreDrawnAndNewOnesPicked) {
  const size_t before = mails();
  openGame(Kind::LUCKY_DRAW), picture("lucky_result_waits");
  tap("result_btn"), pass(1), picture("lucky_draw_begins");
  waitUntil([this] { return shows("It is yours!") || shows("Not this time"); });
  pass(0.6), picture("lucky_draw_result");
  waitFor("Your rewards"), pass(0.5), picture("lucky_rewards");
  tap("skip_btn"), pass(1);
  EXPECT_GT(mails(), before);

  for (const char* badge : {"badge_8", "badge_15", "badge_22"}) {
    tap(badge), pass(0.4);
    if (badge == std::string("badge_8")) picture("lucky_question");
    tap("btn_yes"), pass(0.3);
  }
  picture("lucky_picked");
  EXPECT_EQ(textOf("ticket/lblPrice"), "0/3");
  tap("badge_3"), waitFor("You have picked your 3 badges");
  EXPECT_EQ(servers().heard<P_CG_LUCKY_DRAW_RUN>().size(), 3u);
}

TEST_F(EventGames, ABadgeThatWasRefusedIsNotLit) {
  openGame(Kind::LUCKY_DRAW), tap("result_btn"), pass(1), tap("skip_btn"), pass(0.3), tap("skip_btn"),
      pass(0.3);
  tap("skip_btn"), pass(1);
  servers().refuse<P_CG_LUCKY_DRAW_RUN>(PACKET_ERROR_CODE::ERROR_USER_LUCKY_DRAW);
  tap("badge_8"), tap("btn_yes"), pass(1);
  EXPECT_FALSE(sees("badge_8/FX_Activation"));
  servers().restore();
  tap("badge_8"), tap("btn_yes"), pass(1);
  EXPECT_TRUE(sees("badge_8/FX_Activation"));
}

TEST_F(EventGames, ALostConnectionCostsNothing) {
  const int64_t points = player().wallet.social_value;
  openGame(Kind::GP_GACHA);
  servers().delay<P_CG_GP_GACHA_RUN>(servers::Servers::forever);
  tap("btn_gacha"), tap("btn_ok"), pass(1);
  servers().cut(), waitFor("The connection was lost");
  servers().restore(), restart();
  EXPECT_EQ(player().wallet.social_value, points);
  while (popups() > 0) back();
  openGame(Kind::GP_GACHA), tap("btn_gacha"), tap("btn_ok"), waitFor("You got a token!");
}

struct KoreanEventGames : EventGames {
  KoreanEventGames() { language = "kr"; }
};

TEST_F(KoreanEventGames, FitTheirPages) {
  for (const int32_t kind : {Kind::LUCKY_DRAW, Kind::MATCHING_CARD, Kind::GP_GACHA, Kind::UPDOWN}) {
    openGame(kind), picture("korean_game_" + std::to_string(kind));
    back();
  }
  openGame(Kind::UPDOWN), tap("btn_tooltip"), pass(0.5), picture("korean_updown_rules"), back();
  tap("btn_use_ticket"), pass(1.2), tap("slot_01"), pass(2), picture("korean_updown_hint");
}

struct MatchingCards : EventGames {
  static const USER_MATCHING_CARD_INFO& board() { return eventStates().UserMatchingCardInfo; }
  void turn(int slot) { tap("CardItem_" + std::to_string(slot + 1)), pass(0.4); }
  int partnerOf(int slot) const {
    for (int other = 0; other < 16; ++other)
      if (other != slot && board().cardIds[other] == board().cardIds[slot]) return other;
    return -1;
  }
};

TEST_F(MatchingCards, APairStaysOpenAndPays) {
  const size_t before = mails();
  openGame(Kind::MATCHING_CARD), picture("cards_dealt");
  bool isFound = false;
  for (int slot = 0; slot < 16 && !isFound; ++slot) {
    turn(slot);
    if (slot == 0) picture("cards_first");
    const int partner = partnerOf(slot);
    const int second = partner >= 0 ? partner : ++slot;
    turn(second), picture("cards_second");
    isFound = board().state[second] == Define::MATCHING_CARD_SLOT_STATE::MATCHING_CARD_SLOT_REWARDED;
    pass(1.2);
  }
  EXPECT_TRUE(isFound);
  picture("cards_pair"), pass(2), picture("cards_first_pair_of_the_day");
  tap("btn_ok"), pass(0.5);
  const size_t asked = servers().heard<P_CG_USER_MAIL_LIST>().size();
  back(), pass(1);
  EXPECT_EQ(servers().heard<P_CG_USER_MAIL_LIST>().size(), asked + 1) << "the prizes are fetched at the end";
  EXPECT_GE(mails(), before + 2) << "the pair's prize and that for the first one";
}

TEST_F(MatchingCards, ATryGoesOnAfterALostConnection) {
  openGame(Kind::MATCHING_CARD), turn(4);
  servers().cut(), pass(3);
  restart(), openGame(Kind::MATCHING_CARD), picture("cards_try_goes_on");
  EXPECT_EQ(board().openCount, 1);
  turn(9), pass(1.5);
  EXPECT_EQ(board().openCount, 0);
  EXPECT_EQ(board().remainCount, 11);
}

TEST_F(MatchingCards, ThoseDealtAnewHaveNothingOfTheLastResult) {
  openGame(Kind::MATCHING_CARD);
  servers().replace([](servers::Player& player, const P_CG_MATCHING_CARD_RUN& asked) {
    P_GC_MATCHING_CARD_RUN reply;
    reply.slot = asked.slotId, reply.id = 1, reply.reward = asked.slotId == 6;
    player.send(reply);
    if (!reply.reward) return;
    P_GC_REFRESH_MATCHING_CARD_INFO dealt;
    dealt.info = {.season = 1, .resetTime = player.servers.clock.now() + 3600, .remainCount = 12};
    player.send(dealt);
  });
  turn(5), turn(6), pass(3), picture("cards_dealt_anew");
  servers().restore();
  turn(6);
  EXPECT_EQ(board().openCount, 1);
}

TEST_F(MatchingCards, AnAdvertGivesAnotherTry) {
  AdsManager::Initialize(), waitUntil([] { return AdsManager::CanAds(ADVERTISING_TYPE::AD_MATCHING_CARD); });
  openGame(Kind::MATCHING_CARD);
  servers().replace([](servers::Player& player, const P_CG_REFRESH_MATCHING_CARD_INFO&) {
    P_GC_REFRESH_MATCHING_CARD_INFO reply;
    reply.info = {.season = 1, .resetTime = player.servers.clock.now() + 3600};
    player.send(reply);
  });
  NetworkProcess::Send_CG_REFRESH_MATCHING_CARD_INFO(), pass(0.5);
  turn(2), waitFor("You have no tries left");
  EXPECT_EQ(textOf("btn_ad/lblPrice"), "0/2");
  picture("cards_advert");
  tap("btn_ad"), tap("btn_ok"), waitFor("Tries left: 13");
  turn(2);
  EXPECT_EQ(board().openCount, 1);
}

TEST_F(EventGames, TheGiftMachineGivesATokenAndThenAPrize) {
  const size_t before = mails();
  const int64_t points = global().WalletInfo.social_value;
  openGame(Kind::GP_GACHA), picture("gift_machine");
  tap("btn_gacha"), tap("btn_ok"), pass(1.2), picture("gift_capsule");
  waitFor("You got a token!"), pass(0.4), picture("gift_token");
  tap("result/btn_ok"), pass(1.5), picture("gift_complete");
  EXPECT_EQ(global().WalletInfo.social_value, points - 100);
  EXPECT_TRUE(shows("Tap the shelf"));
  tap("reward_bg"), waitFor("Your reward is in the mailbox"), pass(0.5);
  EXPECT_EQ(mails(), before + 1);
  EXPECT_FALSE(shows("Tap the shelf"));
}

struct UpDown : EventGames {
  static const USER_UP_DOWN_INFO& state() { return eventStates().UserUpDownInfo; }
  // The number nearest to the middle of what is left.
  static int best() {
    const int middle = (state()._rangeMin + state()._rangeMax) / 2;
    const auto& offered = state()._diceValue;
    return int(std::ranges::min_element(offered, {}, [&](int number) { return std::abs(number - middle); }) -
               offered.begin());
  }
};

TEST_F(UpDown, TheHintsLeadToTheNumber) {
  const size_t before = mails();
  openGame(Kind::UPDOWN), picture("updown_ready");
  tap("btn_tooltip"), pass(0.5), picture("updown_rules"), back();
  for (int attempt = 1; !state()._isReward && attempt <= 10; ++attempt) {
    tap("btn_use_ticket"), pass(1.2);
    if (attempt == 1) picture("updown_numbers");
    tap("slot_0" + std::to_string(best() + 1)), pass(0.4);
    if (attempt == 1) picture("updown_hint");
    pass(1.5);
  }
  ASSERT_TRUE(state()._isReward);
  picture("updown_won"), tap("btn_ok"), pass(0.5), picture("updown_finished");
  EXPECT_GT(mails(), before);
  tap("btn_use_ticket"), waitFor("A new number comes tomorrow");
}

TEST_F(UpDown, AServerThatIsLateWithTheNewNumberIsAskedNowAndThen) {
  openGame(Kind::UPDOWN);
  servers().replace([](servers::Player& player, const P_CG_REFRESH_UP_DOWN_INFO&) {
    P_GC_REFRESH_UP_DOWN_INFO reply;
    reply._info = {
        ._remainCount = 1, ._resetTime = player.servers.clock.now() / 3600 * 3600, ._targetValue = 5};
    player.send(reply);
  });
  const size_t asked = servers().heard<P_CG_REFRESH_UP_DOWN_INFO>().size();
  NetworkProcess::Send_CG_REFRESH_UP_DOWN_INFO(), pass(11);
  EXPECT_EQ(servers().heard<P_CG_REFRESH_UP_DOWN_INFO>().size(), asked + 4);
}

TEST_F(UpDown, ARefusedThrowLeavesTheTicketButtonAlive) {
  openGame(Kind::UPDOWN);
  servers().refuse<P_CG_UP_DOWN_THROW>(PACKET_ERROR_CODE::ERROR_UP_DOWN);
  tap("btn_use_ticket"), pass(1);
  servers().restore();
  tap("btn_use_ticket"), pass(1);
  EXPECT_GT(state()._diceValue[0], 0);
}

}  // namespace
