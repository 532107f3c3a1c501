#include "missions/matching_cards/matching_cards.h"

#include "data/records/define.h"
#include "missions/guide/test_guide.h"
#include "net/game/wire.h"
#include "net/messages/lobby_events.h"
#include "net/messages/mail.h"
#include "session/ads_manager.h"

namespace {

using Kind = Define::USER_GUIDE_POPUP;

struct CardGame : EventGuide {
  static const USER_MATCHING_CARD_INFO& board() { return matchingCards().UserMatchingCardInfo; }
  void turn(int slot) {
    tap("CardItem_" + std::to_string(slot + 1));
    pass(0.4);
  }
  int partnerOf(int slot) const {
    for (int other = 0; other < 16; ++other)
      if (other != slot && board().cardIds[other] == board().cardIds[slot]) return other;
    return -1;
  }
};

TEST_F(CardGame, APairStaysOpenAndPays) {
  const size_t before = mails();
  openAt(Kind::MATCHING_CARD);
  picture("cards_dealt");
  int found = -1;
  for (int slot = 0; slot < 16 && found < 0; ++slot) {
    turn(slot);
    if (slot == 0) picture("cards_first");
    const int partner = partnerOf(slot);
    const int second = partner >= 0 ? partner : ++slot;
    turn(second);
    picture("cards_second");
    if (board().state[second] == Define::MATCHING_CARD_SLOT_STATE::MATCHING_CARD_SLOT_REWARDED)
      found = second;
    pass(1.2);
  }
  ASSERT_GE(found, 0);
  picture("cards_pair");
  pass(2);
  picture("cards_first_pair_of_the_day");
  EXPECT_TRUE(sees("CardItem_" + std::to_string(found + 1) + "/cardImage/icon"));
  tap("btn_ok");
  pass(0.5);
  const size_t asked = servers().heard<P_CG_USER_MAIL_LIST>().size();
  back();
  pass(1);
  EXPECT_EQ(servers().heard<P_CG_USER_MAIL_LIST>().size(), asked + 1) << "the prizes are fetched at the end";
  EXPECT_GE(mails(), before + 2) << "the pair's prize and that for the first one";
}

TEST_F(CardGame, ATryCountsAlsoWhileTheCardsAreOutOfSight) {
  using Slot = Define::MATCHING_CARD_SLOT_STATE;
  matchingCards().UserMatchingCardInfo.remainCount = 3;
  const auto turned = [this](int32_t slot, bool isPair) {
    P_GC_MATCHING_CARD_RUN reply;
    reply.slot = slot;
    reply.id = 1;
    reply.reward = isPair;
    player().send(reply);
    pass(0.3);
  };
  turned(0, false);
  EXPECT_EQ(std::tuple(board().remainCount, board().openCount, board().state[0]),
            std::tuple(3, 1, Slot::MATCHING_CARD_SLOT_OPEN));
  turned(1, true);
  EXPECT_EQ(std::tuple(board().remainCount, board().openCount, board().state[0], board().state[1]),
            std::tuple(2, 0, Slot::MATCHING_CARD_SLOT_REWARDED, Slot::MATCHING_CARD_SLOT_REWARDED));
  turned(2, false);
  turned(3, false);
  EXPECT_EQ(board().state[2], Slot::MATCHING_CARD_SLOT_CLOSE);
  turned(2, false);
  openAt(Kind::MATCHING_CARD);
  picture("cards_one_open");
  EXPECT_TRUE(sees("CardItem_3/cardImage/icon") && sees("CardItem_1/cardImage/icon"));
  EXPECT_FALSE(sees("CardItem_4/cardImage/icon"));
}

TEST_F(CardGame, ATryGoesOnAfterALostConnection) {
  openAt(Kind::MATCHING_CARD);
  turn(4);
  servers().cut();
  pass(3);
  restart();
  openAt(Kind::MATCHING_CARD);
  picture("cards_try_goes_on");
  EXPECT_EQ(board().openCount, 1);
  turn(9);
  EXPECT_TRUE(shows("@mc_success") || shows("@mc_fail")) << "the first card still counts";
  pass(1.5);
  EXPECT_EQ(board().openCount, 0);
  EXPECT_EQ(board().remainCount, 11);
}

TEST_F(CardGame, ThoseDealtAnewHaveNothingOfTheLastResult) {
  openAt(Kind::MATCHING_CARD);
  servers().replace([](servers::Player& player, const P_CG_MATCHING_CARD_RUN& asked) {
    P_GC_MATCHING_CARD_RUN reply;
    reply.slot = asked.slotId;
    reply.id = 1;
    reply.reward = asked.slotId == 6;
    player.send(reply);
    if (!reply.reward) return;
    P_GC_REFRESH_MATCHING_CARD_INFO dealt;
    dealt.info = {.season = 1, .resetTime = player.servers.clock.now() + 3600, .remainCount = 12};
    player.send(dealt);
  });
  turn(5);
  turn(6);
  pass(3);
  picture("cards_dealt_anew");
  servers().restore();
  turn(6);
  EXPECT_EQ(board().openCount, 1);
}

TEST_F(CardGame, AnAdvertGivesAnotherTry) {
  AdsManager::Initialize();
  waitUntil([] { return AdsManager::CanAds(ADVERTISING_TYPE::AD_MATCHING_CARD); });
  openAt(Kind::MATCHING_CARD);
  servers().replace([](servers::Player& player, const P_CG_REFRESH_MATCHING_CARD_INFO&) {
    P_GC_REFRESH_MATCHING_CARD_INFO reply;
    reply.info = {.season = 1, .resetTime = player.servers.clock.now() + 3600};
    player.send(reply);
  });
  net::send(P_CG_REFRESH_MATCHING_CARD_INFO());
  pass(0.5);
  turn(2);
  waitFor("@mc_info_fail");
  EXPECT_EQ(textOf("btn_ad/lblPrice"), "0/2");
  picture("cards_advert");
  servers().restore();
  tap("btn_ad");
  tap("btn_ok");
  waitFor(text::of("mc_tries", 13));
  turn(2);
  EXPECT_EQ(board().openCount, 1);
}

// Somebody with a good memory, who finds all pairs on some days.
struct GoodMemory : CardGame {
  static bool isClosed(int slot) {
    return board().state[slot] == Define::MATCHING_CARD_SLOT_STATE::MATCHING_CARD_SLOT_CLOSE;
  }
  int look(int slot) {
    const int32_t open = board().openCount;
    net::send(P_CG_MATCHING_CARD_RUN{.slotId = slot});
    waitUntil([&] { return board().openCount != open; });
    return seen[slot] = board().cardIds[slot];
  }
  int partner(int slot) {
    for (const auto& [other, card] : seen)
      if (other != slot && card == seen[slot] && isClosed(other)) return other;
    return -1;
  }
  int anyUnseen() {
    int slot = 0;
    while (seen.contains(slot)) ++slot;
    return slot;
  }
  void tryOnce() {
    int first = anyUnseen();
    for (const auto& [slot, card] : std::map(seen))
      if (isClosed(slot) && partner(slot) >= 0) first = slot;
    look(first);
    const int second = partner(first);
    look(second >= 0 ? second : anyUnseen());
  }
  std::map<int, int> seen;  // the cards by slot
};

TEST_F(GoodMemory, FindsNewCardsWhileTriesAreLeft) {
  using Slot = Define::MATCHING_CARD_SLOT_STATE;
  const auto found = [] {
    return std::ranges::count(board().state, int32_t{Slot::MATCHING_CARD_SLOT_REWARDED});
  };
  for (int day = 0; day < 27 && found() < 16; ++day) {
    servers().clock.set(servers().clock.now() + 24 * 3600);
    net::send(P_CG_REFRESH_MATCHING_CARD_INFO());
    waitUntil([] { return board().remainCount == 12; });
    seen.clear();
    while (board().remainCount > 1 && found() < 16) tryOnce();
  }
  ASSERT_EQ(found(), 16);
  pass(4);
  EXPECT_EQ(found(), 0);
  openAt(Kind::MATCHING_CARD);
  turn(0);
  EXPECT_EQ(board().openCount, 1);
}

}  // namespace
