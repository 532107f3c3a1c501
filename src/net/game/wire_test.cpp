// The connection over real sockets: framing, the queue and its lock, who hears what, and every way to lose
// it.
#include "engine/input.h"
#include "net/game/test_wire.h"
#include "net/game/waiting_messages.h"
#include "net/messages/adverts.h"
#include "net/messages/chat.h"
#include "net/messages/errors.h"
#include "net/messages/guild_raid.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "net/messages/map_dive.h"
#include "net/messages/mastery.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "net/messages/message_registry.h"
#include "net/messages/owned_items.h"
#include "net/messages/pets.h"
#include "net/messages/tournament.h"
#include "net/messages/tournament_betting.h"
#include "testing/log_watch.h"
#include "ui/replies.h"

namespace {

using engine::Object;
using testing::ElementsAre;
using testing::IsEmpty;
using Reason = ClientSocket::Reason;
using Locked = P_CG_CHECK_NICKNAME;
using Release = P_GC_CHECK_NICKNAME;

struct Ear : engine::Component {};

P_GC_GIVE_TURN turnOf(int64_t player) {
  P_GC_GIVE_TURN turn;
  turn.toId = player;
  return turn;
}

P_GC_ERROR refusal(bool isLock) {
  P_GC_ERROR error;
  error.errorCode = PACKET_ERROR_CODE::ERROR_USE_FREE_CHARGE;
  error.isLock = isLock;
  return error;
}

std::vector<bool>* outcomes = nullptr;
const net::At made{net::Moment::connected, [](net::Line) {
                     if (outcomes) outcomes->push_back(true);
                   }};
const net::At failed{net::Moment::connectFailed, [](net::Line) {
                       if (outcomes) outcomes->push_back(false);
                     }};

int unanswered = 0;

// Numbers behind those of all former messages.
struct P_CG_BUY_LATER : net::Request<19999> {};
struct P_GC_BUY_LATER : net::Message<29999> {};
struct P_CG_ASK_LATER : net::Question<19998> {
  static constexpr bool LOCKED = false;
};
struct P_GC_ASK_LATER : net::Message<29998> {};
REGISTER_MESSAGES(P_CG_BUY_LATER, P_GC_BUY_LATER, P_CG_ASK_LATER, P_GC_ASK_LATER)
const net::OnMessage boughtLater{[](const P_GC_BUY_LATER&) {}};

struct Wire : WireTest {
  Ear& ear = Object::create("ear").add<Ear>();
  std::vector<int64_t> turns;
  std::vector<Reason> ends;
  std::vector<bool> connects;
  std::vector<std::string> answers;
  engine::Hook<void()> toldBefore = NetworkManager::waitedInVain;

  Wire() {
    outcomes = &connects;
    unanswered = 0;
    NetworkManager::waitedInVain = [] { ++unanswered; };
    on<P_GC_GIVE_TURN>(ear, [this](const P_GC_GIVE_TURN& turn) { turns.push_back(turn.toId); });
    on<Release>(ear, [](const Release&) {});
    on<P_GC_PING>(ear, [](const P_GC_PING&) {});
    on<P_GC_PET_LIST>(ear, [](const P_GC_PET_LIST&) {});
    on<P_GC_PET_EQUIP_INFO>(ear, [](const P_GC_PET_EQUIP_INFO&) {});
    on<P_GC_UPDATE_ADVERTISING>(ear, [](const P_GC_UPDATE_ADVERTISING&) {});
    on<P_GC_ERROR>(ear, [this](const P_GC_ERROR& error) {
      if (error.errorCode == PACKET_ERROR_CODE::ERROR_SERVER_DISCONNECT)
        ends.push_back(Reason(error.errorValue - ClientSocket::firstErrorValue));
    });
  }
  ~Wire() override {
    outcomes = nullptr;
    NetworkManager::waitedInVain = toldBefore;
  }

  void greeted() {
    connect();
    serverSends(turnOf(0));
    turns.clear();
  }
  engine::Routine await(std::string name, net::Sent sent) {
    const auto checked = co_await reply<Release>(sent);
    answers.push_back(name + (!checked ? " none" : checked->overlap ? " taken" : " free"));
  }
  void waitWhileTheServerSpeaks(double seconds = NetworkManager::answerTimeOut + 1) {
    constexpr double betweenPings = 10;
    for (; seconds > betweenPings; seconds -= betweenPings) {
      pass(betweenPings);
      serverSends(P_GC_PING());
    }
    pass(seconds);
  }
  void ask(std::string name, const PACKET_BASE& request) { ear.start(await(name, net::send(request))); }
};

// --- framing

TEST_F(Wire, PlaysAMessageThatComesAByteAtATime) {
  connect();
  for (const uint8_t byte : bytesOf(turnOf(7))) {
    EXPECT_THAT(turns, IsEmpty());
    server.send({&byte, 1});
    settle();
  }
  EXPECT_THAT(turns, ElementsAre(7));
}

TEST_F(Wire, PlaysAHundredThatComeAtOnceInOrderAndOneAFrame) {
  connect();
  std::vector<uint8_t> bytes;
  for (int player = 0; player < 100; ++player)
    std::ranges::copy(bytesOf(turnOf(player)), std::back_inserter(bytes));
  server.send(bytes);
  server.hangUp();  // what came before the end still counts
  while (turns.empty()) frame();
  EXPECT_EQ(turns.size(), 1u);
  untilDisconnected();
  ASSERT_EQ(turns.size(), 100u);
  for (int player = 0; player < 100; ++player) EXPECT_EQ(turns[player], player);
  EXPECT_THAT(ends, ElementsAre(Reason::closedByServer));
}

TEST_F(Wire, GoesOnAfterAMessageThatIsUnknownForeignOrTooShort) {
  expectError("not handled packet:20760");
  expectError("not handled packet:CG_PONG");
  expectError("P_GC_GIVE_TURN needs 8 bytes");
  connect();
  const int32_t headers[] = {8, 20760, 8, P_CG_PONG::ID, 8, P_GC_GIVE_TURN::ID};
  server.send({reinterpret_cast<const uint8_t*>(headers), sizeof headers});
  serverSends(turnOf(3));
  EXPECT_THAT(turns, ElementsAre(3));
  EXPECT_TRUE(wire.IsServerConnected());
}

// --- losing it

TEST_F(Wire, EndsOnASizeThatNoMessageHas) {
  expectError("the server sent a message of");
  for (const uint32_t size : {0u, 7u, 1u << 31, 1u << 30}) {
    connect();
    server.send(bytesOf(turnOf(size)));
    const uint32_t header[] = {size, P_GC_GIVE_TURN::ID};
    server.send({reinterpret_cast<const uint8_t*>(header), sizeof header});
    untilDisconnected();
    EXPECT_THAT(std::exchange(turns, {}), ElementsAre(size));
    EXPECT_THAT(std::exchange(ends, {}), ElementsAre(Reason::badSize)) << size;
  }
}

TEST_F(Wire, ReportsEveryEndButItsOwn) {
  connect();
  server.send(std::span<const uint8_t>(bytesOf(turnOf(1))).first(20));
  server.hangUp();
  untilDisconnected();
  connect();
  server.abort();
  untilDisconnected();
  connect();
  wire.Disconnect_All();
  settle();
  EXPECT_THAT(ends, ElementsAre(Reason::closedByServer, Reason::receiveFailed));
  EXPECT_THAT(turns, IsEmpty());
}

TEST_F(Wire, WhatAServerDoesNotReadIsKeptForNoOtherNorForever) {
  P_CH_CHAT much;
  much.chatData.resize(15 << 20);
  greeted();
  while (wire.isQuiet()) {
    net::send(much);
    frame();
  }
  greeted();
  net::send(P_CG_PONG());
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_PONG::ID));
  while (wire.IsServerConnected()) {
    net::send(much);
    frame();
  }
  EXPECT_THAT(ends, ElementsAre(Reason::sendFailed));
}

TEST_F(Wire, TellsOnceHowEachConnectWent) {
  wire.ConnectGameServer("", server.port);
  settle();
  wire.ConnectGameServer("127.0.0.1", 70000);
  settle();
  wire.ConnectGameServer("localhost", server.port);
  settle();                                      // often also ::1, where nobody listens
  wire.ConnectGameServer("127.1", server.port);  // given up while it is looked up
  server.stopListening();
  wire.ConnectGameServer("127.0.0.1", server.port);
  settle();
  pass(60);
  EXPECT_THAT(connects, ElementsAre(false, false, true, false));
  EXPECT_THAT(ends, IsEmpty());
}

TEST_F(Wire, GivesUpAConnectAfterTenSeconds) {
  // A server that accepts nobody leaves those behind its backlog unanswered.
  std::array<ClientSocket, 8> crowd;
  for (ClientSocket& one : crowd) one.Connect("127.0.0.1", server.port, {});
  wire.ConnectGameServer("127.0.0.1", server.port);
  world.frame(0);
  world.frame(9.9);
  EXPECT_THAT(connects, IsEmpty());
  pass(0.2);
  EXPECT_THAT(connects, ElementsAre(false));
}

TEST_F(Wire, GivesUpAServerThatStaysSilentWhenItMustSpeak) {
  const std::function<void()> waits[] = {[&] { connect(); },
                                         [&] {
                                           greeted();
                                           ask("a", Locked());
                                         },
                                         [&] {
                                           greeted();
                                           wire.expectMessages(true);
                                         }};
  for (const auto& begin : waits) {
    begin();
    settle();
    waitWhileTheServerSpeaks(NetworkManager::answerTimeOut - 1);  // which answers nothing
    EXPECT_THAT(ends, IsEmpty());
    pass(2);
    EXPECT_THAT(std::exchange(ends, {}), ElementsAre(Reason::noAnswer));
    EXPECT_FALSE(wire.isLocked() || wire.IsServerConnected());
  }
  EXPECT_THAT(answers, ElementsAre("a none"));
  greeted();
  pass(3600);  // nobody waits
  EXPECT_THAT(ends, IsEmpty());
}

TEST_F(Wire, AStallDoesNotCountAsTimeToAnswer) {
  greeted();
  ask("a", Locked());
  settle();
  pass(NetworkManager::longestSilence - 1);
  serverSends(P_GC_PING());
  pass(5);
  serverSends(Release());
  EXPECT_THAT(answers, ElementsAre("a free"));
  ask("b", Locked());
  settle();
  pass(NetworkManager::longestSilence + 1);
  EXPECT_THAT(answers, ElementsAre("a free", "b none"));
  EXPECT_THAT(ends, ElementsAre(Reason::noAnswer));
}

TEST_F(Wire, WhatTheGameClaimsByItselfHoldsUpThePlayerForSomeSecondsOnly) {
  greeted();
  requests();
  const auto claims = [&] {
    ask("claim", P_CG_GUILD_RAID_REWARD());
    return requestIds() == std::vector<int32_t>{P_CG_GUILD_RAID_REWARD::ID};
  };
  EXPECT_TRUE(claims() && wire.isLocked());
  pass(6);
  serverSends(P_GC_PING());
  EXPECT_FALSE(wire.isLocked());
  EXPECT_THAT(answers, IsEmpty()) << "it may still come";
  waitWhileTheServerSpeaks(NetworkManager::answerTimeOut);
  EXPECT_THAT(answers, ElementsAre("claim none"));
  requests();
  EXPECT_FALSE(claims()) << "it rests";
  pass(11);
  EXPECT_TRUE(claims() && !wire.isLocked()) << "it is known to hang";
  EXPECT_THAT(ends, IsEmpty());
}

TEST_F(Wire, WhatTheGameClaimsByItselfEndsAConnectionOnWhichNothingComes) {
  greeted();
  ask("claim", P_CG_GUILD_RAID_REWARD());
  settle();
  pass(NetworkManager::longestSilence + 1);
  EXPECT_THAT(ends, ElementsAre(Reason::noAnswer));
}

TEST_F(Wire, WhatThePlayerAsksOfAHangingServiceCostsNoConnection) {
  greeted();
  const auto asksByTouch = [&] {
    {
      const engine::Because why(engine::Cause::player);
      ask("visit", P_CG_GUILD_RAID_USER_INFO());
    }
    settle();
    return wire.isLocked();
  };
  EXPECT_TRUE(asksByTouch());
  pass(6);
  serverSends(P_GC_PING());
  EXPECT_FALSE(wire.isLocked());
  waitWhileTheServerSpeaks(NetworkManager::answerTimeOut);
  EXPECT_THAT(answers, ElementsAre("visit none"));
  EXPECT_EQ(unanswered, 1) << "the player is told";
  EXPECT_FALSE(asksByTouch()) << "it is known to hang";
  EXPECT_THAT(ends, IsEmpty());
}

TEST_F(Wire, WhatTheGameTellsByItselfCostsNoConnection) {
  greeted();
  const auto tell = [&](const PACKET_BASE& request) {
    SCOPED_TRACE(request.type);
    net::send(request);
    settle();
    pass(6);
    serverSends(P_GC_PING());
    EXPECT_FALSE(wire.isLocked());
    waitWhileTheServerSpeaks(NetworkManager::answerTimeOut);
    EXPECT_THAT(ends, IsEmpty());
    waitWhileTheServerSpeaks(3 * NetworkManager::answerTimeOut);  // until no service is known to hang
  };
  tell(P_CG_EQUIP_USER_GOODS());
  tell(P_CG_TOURNAMENT_ROUND_REWARD());
  tell(P_CG_TOURNAMENT_WINNER_REWARD());
  tell(P_CG_AD_MISSION_VIEW());
  tell(P_CG_UNLOCK_CHARACTER_TITLE());
}

TEST_F(Wire, AQuestionThatTheServersLeaveUnansweredIsAskedAgainUntilItIsAnswered) {
  greeted();
  const auto check = [&](const PACKET_BASE& question, const auto& answer) {
    const auto timesAsked = [&] { return std::ranges::count(requestIds(), question.type); };
    for (int time = 0; time < 3; ++time) net::send(question);
    settle();
    requests();
    waitWhileTheServerSpeaks();
    EXPECT_FALSE(wire.isLocked());
    EXPECT_EQ(timesAsked(), 0);
    pass(11);
    EXPECT_EQ(timesAsked(), 1);
    EXPECT_FALSE(wire.isLocked()) << "it is known to hang";
    waitWhileTheServerSpeaks(50);
    EXPECT_EQ(timesAsked(), 1);
    serverSends(answer);
    waitWhileTheServerSpeaks(600);
    EXPECT_EQ(timesAsked(), 0) << "the answer came late, and counts";
  };
  check(P_CG_PET_LIST(), P_GC_PET_LIST());
  check(P_CG_PET_EQUIP_INFO(), P_GC_PET_EQUIP_INFO());  // which locks nothing
  EXPECT_THAT(ends, IsEmpty());
}

TEST_F(Wire, AQuestionThatWasAskedTwiceAndRefusedOnceIsAskedAgain) {
  greeted();
  pass(100);
  net::send(P_CG_PET_LIST());
  settle();
  serverSends(P_GC_UPDATE_ADVERTISING());  // frees the lock
  net::send(P_CG_PET_LIST());
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_PET_LIST::ID));
  serverSends(refusal(true));
  pass(5);
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_PET_LIST::ID));
}

TEST_F(Wire, AQuestionThatIsRefusedForLongIsAskedEverMoreSeldom) {
  greeted();
  net::send(P_CG_PET_LIST());
  settle();
  const auto timesRefused = [&](int seconds) {
    int times = 0;
    for (; seconds > 0; --seconds, pass(1)) {
      if (seconds % 10 == 0) serverSends(P_GC_PING());
      const auto asked = std::ranges::count(requestIds(), int32_t(P_CG_PET_LIST::ID));
      if (asked > 0) serverSends(refusal(true));
      times += asked;
    }
    return times;
  };
  EXPECT_EQ(timesRefused(15), 4);
  EXPECT_EQ(timesRefused(60), 2);
  EXPECT_THAT(timesRefused(3600),
              testing::AllOf(testing::Ge(5), testing::Le(8)));  // long pauses are scattered
  timesRefused(3600);
  EXPECT_EQ(timesRefused(3600), 0) << "by now that is the answer";

  const net::Questions kept([] { net::send(P_CG_PET_LIST()); });
  timesRefused(2 * 3600);
  EXPECT_TRUE(kept.areOpen());
  EXPECT_THAT(timesRefused(2 * 3600), testing::AllOf(testing::Ge(1), testing::Le(5)));
  wire.askWhatFailed();
  EXPECT_EQ(timesRefused(2), 1) << "the player may be waiting for it";
  EXPECT_THAT(ends, IsEmpty());
}

TEST_F(Wire, APaymentThatMayNotBeTheOneRefusedIsNotPaidAgain) {
  on<P_GC_GUILD_RAID_BUY_TICKET>(ear, [](const P_GC_GUILD_RAID_BUY_TICKET&) {});
  greeted();
  ask("claim", P_CG_GUILD_RAID_REWARD());
  settle();
  waitWhileTheServerSpeaks();
  requests();
  const auto pays = [&] {
    const engine::Because why(engine::Cause::player);
    answers.clear();
    unanswered = 0;
    ask("payment", P_CG_GUILD_RAID_BUY_TICKET());
    return !requests().empty();
  };
  P_GC_ERROR named = refusal(true);
  named.errorCode = PACKET_ERROR_CODE::ERROR_GUILD_RAID_BUY_TICKET;
  EXPECT_TRUE(pays());
  serverSends(named);
  EXPECT_TRUE(pays());
  serverSends(refusal(true));  // perhaps of the claim
  EXPECT_THAT(answers, ElementsAre("payment none"));
  EXPECT_FALSE(pays());
  EXPECT_EQ(unanswered, 1) << "the player is told";
  serverSends(P_GC_GUILD_RAID_BUY_TICKET());
  EXPECT_TRUE(pays());
  serverSends(refusal(true));
  pass(NetworkManager::answerTimeOut + 1);
  EXPECT_TRUE(pays());
  serverSends(P_GC_GUILD_RAID_BUY_TICKET());

  net::send(P_CG_PET_LIST());
  settle();
  waitWhileTheServerSpeaks();
  for (int time = 0; time < 15; ++time) pass(150);  // it is asked ever more seldom
  requests();
  do pass(100);
  while (!requests().empty());
  EXPECT_TRUE(pays());
  serverSends(refusal(true));
  EXPECT_TRUE(pays()) << "only the payment can have been refused";
  EXPECT_THAT(ends, IsEmpty());
}

TEST_F(Wire, AnUnlockedRequestWithoutItsReplyEndsItsOwnWaitOnly) {
  greeted();
  ask("a", P_CG_USER_INFO());
  settle();
  waitWhileTheServerSpeaks(NetworkManager::answerTimeOut - 1);
  ask("b", P_CG_USER_INFO());
  settle();
  EXPECT_THAT(answers, IsEmpty());
  pass(2);
  EXPECT_THAT(answers, ElementsAre("a none"));
  EXPECT_EQ(unanswered, 1);

  expectError("P_GC_CHECK_NICKNAME needs");
  ask("c", P_CG_USER_INFO());
  settle();
  const int32_t header[] = {8, Release::ID};
  server.send({reinterpret_cast<const uint8_t*>(header), sizeof header});
  settle();
  EXPECT_THAT(answers, ElementsAre("a none", "b none"));
  EXPECT_EQ(unanswered, 2);
  serverSends(Release());
  EXPECT_THAT(answers, ElementsAre("a none", "b none", "c free"));
  EXPECT_THAT(ends, IsEmpty());
  EXPECT_TRUE(wire.IsServerConnected());
}

TEST_F(Wire, FindsAnAnswerThatCameWhileTheGameStoodStill) {
  greeted();
  ask("a", Locked());
  settle();
  server.send(bytesOf(turnOf(1)));
  server.send(bytesOf(Release()));
  while (wire.traffic().received < server.sent) wire.exchange();
  pass(600);
  EXPECT_THAT(answers, ElementsAre("a free"));
  EXPECT_THAT(ends, IsEmpty());
}

// --- the queue

TEST_F(Wire, HoldsRequestsBehindALockedOne) {
  net::send(P_CG_PONG());  // there is no connection yet
  greeted();
  net::send(P_CG_SERVER_TIME());
  net::send(Locked());
  net::send(P_CG_USER_INFO());
  net::send(Locked());
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_SERVER_TIME::ID, Locked::ID));
  EXPECT_TRUE(wire.CheckCurLock(Locked::ID));
  net::send(P_CG_PONG());
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_PONG::ID)) << "who doesn't answer in time is dropped";

  net::sendNow(P_CG_PONG());
  serverSends(turnOf(1));
  serverSends(refusal(false));
  EXPECT_THAT(requestIds(), IsEmpty());

  serverSends(Release());
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_USER_INFO::ID, Locked::ID));
  serverSends(refusal(true));
  EXPECT_FALSE(wire.isLocked());
}

TEST_F(Wire, ARequestWhoseClassSaysNothingHoldsTheLockUntilItsOwnAnswer) {
  greeted();
  requests();
  net::send(P_CG_ASK_LATER());
  net::send(P_CG_BUY_LATER());
  net::send(P_CG_USER_INFO());
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_ASK_LATER::ID, P_CG_BUY_LATER::ID));
  serverSends(turnOf(1));
  EXPECT_TRUE(wire.isLocked());
  serverSends(P_GC_BUY_LATER());
  EXPECT_FALSE(wire.isLocked());
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_USER_INFO::ID));
}

TEST_F(Wire, ChatHasItsOwnConnectionAndNoLock) {
  greeted();
  BareServer chat;
  ASSERT_TRUE(wire.Connect_GuildChat("127.0.0.1", chat.port));
  chat.accept();
  net::send(Locked());
  settle();
  net::send(net::Line::guildChat, P_CH_PONG());
  EXPECT_EQ(chat.take(wire.traffic(net::Line::guildChat).sent).size(), 1u);

  std::optional<std::pair<net::Line, int32_t>> lost;
  on<P_HC_ERROR>(ear, [&](const P_HC_ERROR& error) { lost = {net::heardOn(), error.errorValue}; });
  chat.hangUp();
  while (!lost) frame();
  EXPECT_EQ(lost, std::pair(net::Line::guildChat, -90001));
  EXPECT_TRUE(wire.IsServerConnected());
}

// --- waiting for a reply

TEST_F(Wire, GivesEachRequestItsOwnReplyOrNone) {
  greeted();
  ear.start(await("refused", net::Sent()));
  for (const char* name : {"a", "b", "c", "d", "e"}) ask(name, Locked());
  settle();
  Release taken;
  taken.overlap = true;
  serverSends(refusal(false));  // of something else
  serverSends(taken);
  serverSends(refusal(true));
  serverSends(Release());
  server.hangUp();
  untilDisconnected();
  EXPECT_THAT(answers, ElementsAre("refused none", "a taken", "b none", "c free", "d none", "e none"));
}

TEST_F(Wire, AReplyFromBeforeTheRequestHasLeftIsNotItsOwn) {
  greeted();
  net::send(Locked());
  ask("a", P_CG_USER_INFO());  // held behind the locked one
  settle();
  Release taken;
  taken.overlap = true;
  serverSends(taken);
  serverSends(Release());
  EXPECT_THAT(answers, ElementsAre("a free"));
}

TEST_F(Wire, AWaitDoesNotOutliveItsConnection) {
  greeted();
  ask("a", P_CG_USER_INFO());
  settle();
  greeted();
  EXPECT_THAT(answers, ElementsAre("a none"));
  pass(3600);
  EXPECT_THAT(ends, IsEmpty());
}

TEST_F(Wire, OwesNothingToWhoHasStoppedWaiting) {
  greeted();
  const auto ask = [this](std::string name) { return ear.start(await(name, net::send(P_CG_USER_INFO()))); };
  const auto first = ask("a");
  settle();
  first.end();
  ask("b");
  settle();
  Release taken;
  taken.overlap = true;
  serverSends(taken);  // late, and not what "b" has asked for
  serverSends(Release());
  EXPECT_THAT(answers, ElementsAre("b free"));

  const auto last = ask("c");
  settle();
  last.end();
  pass(60);
  EXPECT_EQ(unanswered, 0);
  EXPECT_THAT(ends, IsEmpty());
}

TEST_F(Wire, AnErrorEndsTheWaitOfAnUnlockedRequest) {
  greeted();
  ask("a", P_CG_USER_INFO());
  settle();
  serverSends(refusal(false));
  EXPECT_THAT(answers, ElementsAre("a none"));
}

TEST_F(Wire, WhatMayCostSomethingOutlastsAnErrorThatMayHaveRefusedAQuestion) {
  greeted();
  allowError("not handled packet:GC_USER_INFO");  // without the rest of the game nobody hears it
  const P_CG_MASTERY_RUN payment;
  const P_CG_USER_INFO question;
  const auto told = [this] { return std::exchange(answers, {}); };
  ask("payment", payment);
  ask("question", question);
  settle();
  serverSends(refusal(false));
  pass(3);
  EXPECT_THAT(told(), ElementsAre("question none"));
  serverSends(Release());
  EXPECT_THAT(told(), ElementsAre("payment free"));

  ask("payment", payment);
  settle();
  serverSends(refusal(false));
  EXPECT_THAT(told(), ElementsAre("payment none")) << "the question was refused before";

  ask("payment", payment);
  net::send(question);
  settle();
  serverSends(refusal(false));
  EXPECT_THAT(told(), IsEmpty());
  serverSends(P_GC_USER_INFO());
  EXPECT_THAT(told(), ElementsAre("payment none"));
}

TEST_F(Wire, ASettingThatMayHaveBeenRefusedIsSentAgainUnlessItHasChanged) {
  greeted();
  P_CG_AUTOPLAY_OPTION first, second;
  second.option.autoBuyout = true;
  net::send(first);
  settle();
  serverSends(refusal(false));
  net::send(second);
  pass(5);
  EXPECT_THAT(requestIds(), ElementsAre(first.type, second.type));

  serverSends(refusal(false));
  pass(5);
  const auto again = requests();
  ASSERT_EQ(again.size(), 1u);
  EXPECT_EQ(again[0]->Encoding(), second.Encoding());
  pass(5);
  EXPECT_THAT(requestIds(), IsEmpty());
}

TEST_F(Wire, AMoveInAMatchIsNotMadeTwice) {
  greeted();
  net::send(P_CG_DIVE_SKILL_WAVE_INFO());
  net::send(P_CG_SELECT_SKILLCARD_LIST());
  settle();
  serverSends(refusal(false));
  pass(10);
  EXPECT_EQ(requestIds().size(), 2u);
}

TEST_F(Wire, ARefusalEndsTheWaitAlsoOnceAnotherMessageHasFreedTheLock) {
  greeted();
  ask("a", Locked());
  settle();
  serverSends(P_GC_UPDATE_ADVERTISING());
  serverSends(refusal(true));
  EXPECT_THAT(answers, ElementsAre("a none"));

  const net::Sent watched = net::send(Locked());
  settle();
  serverSends(P_GC_UPDATE_ADVERTISING());
  EXPECT_EQ(watched.state()->stage, net::Sent::Stage::released);
  serverSends(refusal(true));
  EXPECT_EQ(watched.state()->stage, net::Sent::Stage::failed);
}

TEST_F(Wire, WhatTheGameAsksByItselfIsRefusedInSilenceAlsoOnceAnotherMessageHasFreedTheLock) {
  greeted();
  const auto isSilent = [this](const PACKET_BASE& request) {
    net::send(request);
    settle();
    serverSends(P_GC_UPDATE_ADVERTISING());
    serverSends(refusal(true));
    return NetworkManager::Instance().refusesOwnQuestion();
  };
  EXPECT_TRUE(isSilent(P_CG_USER_TOURNAMENT_EQUIP_INFO()));
  EXPECT_FALSE(isSilent(Locked())) << "a choice";
}

TEST_F(Wire, ALateRefusalOfWhatTheGameAsksByItselfIsSilent) {
  for (const bool isLock : {false, true}) {
    greeted();
    if (isLock)
      net::send(P_CG_PET_LIST());
    else
      net::send(P_CG_PET_EQUIP_INFO());
    settle();
    waitWhileTheServerSpeaks();
    serverSends(refusal(isLock));
    EXPECT_TRUE(wire.refusesOwnQuestion()) << isLock;
  }
}

TEST_F(Wire, ARequestThatIsUnansweredLeavesOnceAlsoWhenAnotherMessageHasFreedTheLock) {
  greeted();
  P_CG_CHECK_NICKNAME other;
  other.nickName = "Ann";
  ask("a", Locked());
  ask("b", Locked());
  EXPECT_THAT(requestIds(), ElementsAre(Locked::ID));
  serverSends(P_GC_UPDATE_ADVERTISING());
  serverSends(refusal(false));  // of something else
  ask("c", Locked());
  EXPECT_THAT(requestIds(), IsEmpty());
  EXPECT_THAT(answers, ElementsAre("b none", "c none"));
  net::send(other);
  EXPECT_THAT(requestIds(), ElementsAre(Locked::ID)) << "it asks for something else";
  serverSends(Release());
  net::send(Locked());
  EXPECT_THAT(requestIds(), ElementsAre(Locked::ID));
}

TEST_F(Wire, ABetThatIsUnansweredLeavesOnceAlsoWhenTheBetsAreToldMeanwhile) {
  on<P_GC_TOURNAMENT_ROUND_BETTING_INFO>(ear, [](const P_GC_TOURNAMENT_ROUND_BETTING_INFO&) {});
  greeted();
  net::send(P_CG_TOURNAMENT_ROUND_BET());
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_TOURNAMENT_ROUND_BET::ID));
  serverSends(P_GC_TOURNAMENT_ROUND_BETTING_INFO());
  serverSends(P_GC_UPDATE_ADVERTISING());
  net::send(P_CG_TOURNAMENT_ROUND_BET());
  EXPECT_THAT(requestIds(), IsEmpty());
  pass(NetworkManager::answerTimeOut + 1);
  net::send(P_CG_TOURNAMENT_ROUND_BET());
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_TOURNAMENT_ROUND_BET::ID)) << "no answer comes any more";
}

TEST_F(Wire, AnAwaitedReplyThatCannotBeReadEndsTheConnection) {
  expectError("P_GC_CHECK_NICKNAME needs");
  greeted();
  ask("a", Locked());
  settle();
  const int32_t header[] = {8, Release::ID};
  server.send({reinterpret_cast<const uint8_t*>(header), sizeof header});
  untilDisconnected();
  EXPECT_THAT(answers, ElementsAre("a none"));
  EXPECT_THAT(ends, ElementsAre(Reason::unreadable));
}

// --- who hears

// A message that no server sends, so no feature hears it.
struct Probe : net::Message<20221> {
  Probe(std::string* heard, net::Pass pass) : heard(heard), pass(pass) {}
  std::string* heard;
  net::Pass pass;
};
const net::OnMessage second{[](const Probe& probe) {
                              *probe.heard += "store2 ";
                              return probe.pass;
                            },
                            2};
const net::OnMessage first{[](const Probe& probe) { *probe.heard += "store1 "; }, 1};

// A message that only the handler below hears, until that opens a screen.
struct Opening : net::Message<20222> {
  Opening(Ear& screen, int& heard) : screen(screen), heard(heard) {}
  Ear& screen;
  int& heard;
};
const net::OnMessage opens{
    [](const Opening& opening) { on<Opening>(opening.screen, [](const Opening& same) { ++same.heard; }); }};

TEST_F(Wire, AScreenThatAStoreOpensHearsTheMessageToo) {
  int heard = 0;
  net::deliver(std::make_unique<Opening>(ear, heard));
  EXPECT_EQ(heard, 1);
}

TEST_F(Wire, AMessageIsHeardStepByStep) {
  const auto deliver = [](net::Pass pass = net::Pass::on) {
    std::string heard;
    net::deliver(MessagePtr(new Probe(&heard, pass)));
    return heard;
  };
  const auto listen = [](net::Step step, Ear& owner, std::string name) {
    net::listen(step, Probe::ID, owner,
                [name](const PACKET_BASE& probe) { *probe.as<Probe>().heard += name; });
  };
  Ear& popup = Object::create("popup").add<Ear>();
  listen(net::Step::popup, popup, "popup");
  listen(net::Step::screen, ear, "replaced ");
  on<Probe>(ear, [](const Probe& probe) { *probe.heard += "screen "; });
  listen(net::Step::controller, ear, "controller ");
  onBeforeStores<Probe>(ear, [](const Probe& probe) { *probe.heard += "early "; });
  EXPECT_EQ(deliver(), "early store1 store2 controller screen popup");
  EXPECT_EQ(deliver(net::Pass::stop), "early store1 store2 ");

  ear.object().setActive(false);
  EXPECT_EQ(deliver(), "store1 store2 popup");
  popup.object().destroyNow();
  net::takeMessages(ear, [](MessagePtr probe) { *probe->as<Probe>().heard += "match"; });
  EXPECT_EQ(deliver(), "store1 store2 match");
  EXPECT_EQ(deliver(net::Pass::stop), "store1 store2 ");
}

TEST_F(Wire, WhatAMatchHasNoRoomForWaitsAtTheServer) {
  greeted();
  const auto before = std::exchange(net::bytesToPlay, [] { return size_t(9 << 20); });
  server.send(bytesOf(turnOf(1)));
  server.send(bytesOf(turnOf(2)));
  for (int frames = 0; frames < 100; ++frames) {
    frame();
    wire.exchange();
  }
  EXPECT_THAT(turns, ElementsAre(1));
  net::bytesToPlay = before;
  settle();
  EXPECT_THAT(turns, ElementsAre(1, 2));
}

TEST_F(Wire, NamesArriveWithoutCodes) {
  std::string heard;
  on<P_HC_CHAT>(ear, [&](const P_HC_CHAT& chat) { heard = chat.nickName.str() + ": " + chat.chatData; });
  P_HC_CHAT chat;
  chat.nickName = "[FF0000]Ann";
  chat.chatData = "[FF0000]Hi";
  net::receive(net::Line::chat, P_HC_CHAT::ID, bytesOf(chat));
  EXPECT_EQ(heard, "Ann: [FF0000]Hi");
}

}  // namespace
