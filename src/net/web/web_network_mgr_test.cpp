// Web requests over real HTTP, against the stand-in servers.
#include "app/guild_manager.h"
#include "core/deployment.h"
#include "core/game_state.h"
#include "net/game/network_manager.h"
#include "net/web/middleware.h"
#include "net/web/test_web_requests.h"

namespace {

using servers::WebReply;
using testing::HasSubstr;
using testing::Not;
using WWW = WWW_ERROR_CODE;

// Has one field for each way of writing a value into a form: a negative number, a flag, a
// fraction, an enum constant, text that needs escaping, and a secret.
struct SendAllKinds : BaseNuboSendPacket {
  using Reply = ReceiveUsers;
  SendAllKinds() : BaseNuboSendPacket(SendType::Banner) {
    ForceUrl = "banner/list";
    gcode = 7;
    lan = "en";
  }
  int64_t key = -5;
  bool flag = true;
  float rating = 4.8f;
  ServerType::Type role = ServerType::MiscServer;
  std::string name = "a b&c=가", paymentKey = "k3y";
  void fields(auto&& f) { FIELDS(key, flag, rating, role, name, paymentKey); }
};

// The body of a middleware request, which goes out as JSON instead of a form. Its auth_key counts
// as secret because isSecret drops underscores before it compares.
struct req_bid {
  int64_t user_seq = 1001;
  std::string auth_key = "0perator";
  void fields(auto&& f) { FIELDS(user_seq, auth_key); }
};
struct SendBid : BaseMiddleWareSendPacket<req_bid> {
  using Reply = BaseMiddleWareReceivePacket<rep_base>;
  SendBid() : BaseMiddleWareSendPacket(SendType::rizoduv_auction_bidding, "rizoduv/bidding") {}
};

TEST_F(WebRequests, ALockedOneHoldsTheInputAndIsStoredBeforeItIsHeard) {
  answer(ranks, {.body = R"({"lstUserInfo":[{"nickname":"[FF0000]Ann"}]})"});
  servers.delay(ranks, 2);
  std::string told;
  const auto sent = web::send(SendRanks(), web::locked, [&](const auto& reply) { told += "stored "; });
  // The routine gets its values as parameters, since those live in its frame, while captures would
  // go with the temporary lambda. It awaits the same answer twice: one that is done can be awaited
  // again.
  engine::startFree([](web::Sent<ReceiveUsers> sent, std::string& told) -> engine::Routine {
    co_await web::WhenAllWeb(sent);
    if (const auto reply = co_await sent) told += reply->lstUserInfo.at(0).nickname;
  }(sent, told));
  pass(1);
  EXPECT_TRUE(global().IsLockPacket());
  pass(1);
  settle();
  // The callback runs before the answer is completed, so "stored" comes first. The colour tag in
  // front of the nickname is gone by then.
  EXPECT_EQ(told, "stored Ann");
  EXPECT_FALSE(global().IsLockPacket());
  EXPECT_EQ(servers.heard(ranks).at(0).body, "minRank=3&maxRank=5");
}

TEST_F(WebRequests, OneThatBeganInAMatchTakesNobodysOverlayAway) {
  constexpr const char* rankers = "/friend/GetLastWeekRanker";
  answer(ranks, servers::success());
  answer(rankers, servers::success());
  servers.delay(ranks, 1);
  servers.delay(rankers, 3);
  global().currentScene = SCENE_GAME;
  // The overlay is asked for once, when the transfer starts. Begun in the match, this request gets
  // none, and it doesn't get one later when the scene changes.
  const auto early = web::send(SendRanks(), web::locked);
  EXPECT_FALSE(global().IsLockPacket());
  global().currentScene = SCENE_LOBBY;
  const auto late = web::send(Bare<BaseFriendSendPacket>{SendType::GetLastWeekRanker}, web::locked);
  pass(2);
  settle();
  // After two seconds the first reply (delay 1) is in and the second (delay 3) is not. The end of
  // the first must leave the overlay of the second alone.
  EXPECT_TRUE(early.done() && !late.done());
  EXPECT_TRUE(global().IsLockPacket());
  pass(2);
  settle();
  EXPECT_FALSE(global().IsLockPacket());
}

TEST_F(WebRequests, FieldsGoOutEscapedAndSecretsStayOutOfTheLog) {
  deployment().values["NuboServer"] = servers.address() + "/gsys";
  answer("/gsys/banner/list", {.body = R"({"result":0,"list":[{"authData":"s3cret"}]})"});
  SendAllKinds request;
  const auto reply = outcome(web::send(request));
  // Success stays false for the NuboServer even with result 0, so the reply itself is what shows
  // that the request worked.
  EXPECT_TRUE(!reply && reply.ReceivePacket);
  request._isGetMethod = true;
  const auto sent = web::send(request, web::locked);
  // A request sent as GET gives up its lock in send(), although it was asked for with web::locked.
  EXPECT_FALSE(global().IsLockPacket());
  settle();

  const auto heard = servers.heard("/gsys/banner/list");
  ASSERT_EQ(heard.size(), 2u);
  // The packet's own fields come first, then those of its role. The flag and the enum are written
  // as words, 4.8f without rounding digits, and the Korean letter as its three UTF-8 bytes.
  EXPECT_EQ(heard[0].body,
            "key=-5&flag=True&rating=4.8&role=MiscServer&name=a%20b%26c%3d%ea%b0%80&paymentKey=k3y&gcode=7&"
            "mcc=0&lan=en");
  auto fields = heard[0].fields;
  fields["_DevServerRestricted"] = "False";
  EXPECT_EQ(heard[1].method, "GET");
  EXPECT_EQ(heard[1].fields, fields);
  // The key may be seen in the log, its value may not. This covers the form, the address of the
  // GET and the reply.
  EXPECT_THAT(log, AllOf(HasSubstr("authData"), Not(HasSubstr("k3y")), Not(HasSubstr("s3cret"))));
}

TEST_F(WebRequests, AFormIsNeverEmpty) {
  answer("/friend/GetLastWeekRanker", servers::success());
  EXPECT_TRUE(outcome(web::send(Bare<BaseFriendSendPacket>{SendType::GetLastWeekRanker})));
  // With no fields at all, formPost puts in temp=0 so that the body has something in it.
  EXPECT_EQ(servers.heard("/friend/GetLastWeekRanker").at(0).body, "temp=0");
}

TEST_F(WebRequests, AnEndlessListIsCut) {
  servers.replace(ranks, [](const servers::WebRequest&) {
    return servers::success({{"lstUserInfo", boost::json::array(50'000, {{"nickname", "Bob"}})}});
  });
  const auto reply = outcome(web::send(SendRanks()));
  ASSERT_TRUE(reply);
  // A list of 50,000 is no failure: the reply succeeds with the first part of it.
  EXPECT_EQ(reply->lstUserInfo.size(), 10'000u);
}

TEST_F(WebRequests, ABrokenServiceEndsInAPopupAndNoLock) {
  expectError("ReceiveUsers Json extract failed.");
  // The codes show how far a reply came. A bad status, or text that is no JSON object, gives
  // UNKNOWN, and a connection cut before the first byte gives TIME_OUT. The last two are objects
  // that JsonToPacket throws on, so the code stays OK and only the lacking packet tells of the
  // failure.
  const struct {
    const char* what;
    WebReply reply;
    WWW::Type code;
  } cases[] = {{"500", {.status = 500, .body = R"({"result":0})"}, WWW::UNKNOWN},
               {"nothing", {}, WWW::UNKNOWN},
               {"no JSON", {.body = "<html>"}, WWW::UNKNOWN},
               {"no object", {.body = "[]"}, WWW::UNKNOWN},
               {"cut at once", {.body = R"({"result":0})", .cutAfter = 0}, WWW::TIME_OUT},
               {"a result in words", {.body = R"({"result":"fail"})"}, WWW::OK},
               {"another shape", {.body = R"({"lstUserInfo":7})"}, WWW::OK}};
  for (const auto& [what, reply, code] : cases) {
    SCOPED_TRACE(what);
    answer(ranks, reply);
    const auto failed = outcome(web::send(SendRanks(), web::locked));
    EXPECT_TRUE(!failed && !failed.ReceivePacket);
    EXPECT_EQ(failed._wwwErrorCode, code);
    ASSERT_EQ(popups(), 1);
    waitFor("The server did not answer.");
    tap("btn_ok");
    EXPECT_FALSE(global().IsLockPacket());
    EXPECT_FALSE(outcome(web::send(SendRanks())));
    EXPECT_EQ(popups(), 0) << "nobody waited";
    SendRanks request;
    request.tellsOwnFailure = true;
    EXPECT_FALSE(outcome(web::send(request, web::locked)));
    EXPECT_EQ(popups(), 0) << "the sender tells it";
  }
}

TEST_F(WebRequests, ASilentServiceTimesOutAfterFifteenSeconds) {
  servers.delay(ranks, servers.forever);
  // Neither has failed when the other is sent, so both hold the overlay and both fail, yet one
  // popup is expected.
  const auto first = web::send(SendRanks(), web::locked), second = web::send(SendRanks(), web::locked);
  pass(14.5);
  EXPECT_FALSE(first.done());
  pass(0.5);
  // The game's clock stands still at frame(0) while the real connection gets time to report its
  // end. The bound keeps a request that never ends from hanging the test.
  for (int i = 0; i < 10000 && !(first.done() && second.done()); ++i) {
    servers.wait(0.001);
    world().frame(0);
  }
  EXPECT_EQ(first.value()._wwwErrorCode, WWW::TIME_OUT);
  EXPECT_EQ(popups(), 1);
  pass(0.5);
  picture("web_not_reached");
  tap("btn_ok");
  EXPECT_FALSE(global().IsLockPacket());
}

TEST_F(WebRequests, ASilentServiceHoldsThePlayerUpOnceForAllThatAScreenAsks) {
  servers.delay(ranks, servers.forever);
  int asked = 0;
  // Asks anew as soon as the last question has ended, as a screen does that needs several records.
  const auto screen = engine::startFree([](int& asked) -> engine::Routine {
    for (;;) {
      ++asked;
      co_await web::send(SendRanks(), web::locked);
    }
  }(asked));
  // The first question fails after 15 seconds behind the overlay, and that moment is noted before
  // the routine goes on. The second comes within half a second, so it is sent without a lock. When
  // it hangs as well, the moment is noted again, which spares the player the third.
  for (int question = 2; question <= 3; ++question) {
    pass(15);
    for (int i = 0; i < 10000 && asked < question; ++i) {
      servers.wait(0.001);
      world().frame(0);
    }
    EXPECT_EQ(asked, question);
    EXPECT_FALSE(global().IsLockPacket());
    EXPECT_EQ(popups(), 1);
  }
  // The routine would go on forever and refers to the local counter, so it has to end before the
  // counter goes.
  screen.end();
}

TEST_F(WebRequests, AResultCodeHasItsPopup) {
  // The sign counts: 2155 has a text of its own, while -2155 shows the bare number. A code without
  // a text is shown with the name of the reply.
  const std::pair<int, const char*> cases[] = {
      {2155, "checked in yesterday"},
      {-2154, "already checked in"},
      {-2001, "You are friends already, or your friend list is full."},
      {-99999, "ReceiveUsers:-99999)"},
      {-2155, "(-2155)"}};
  for (const auto& [code, text] : cases) {
    answer(ranks, servers::failure(code));
    const auto refused = outcome(web::send(SendRanks()));
    EXPECT_FALSE(refused);
    // A refusal still brings its packet, unlike a lost answer, so the caller can look at the code.
    EXPECT_EQ(refused->result, code);
    waitFor(text);
    pass(0.5);
    picture("web_result_" + std::to_string(code));
    tap("btn_ok");
    EXPECT_EQ(global()._nextScene, SCENE_NONE);
  }
  answer(ranks, {.body = R"({"result":4,"isNoShowErrorLog":true})"});
  EXPECT_FALSE(outcome(web::send(SendRanks())));
  EXPECT_EQ(popups(), 0);
}

TEST_F(WebRequests, TheGuildsScreensAreLeftAfterAFailure) {
  global().ownRecords().OwnerInfo.guildSeq = 7;
  global().currentScene = SCENE_GUILD_AGIT;
  servers.setAccepting(servers::Service::web, false);
  EXPECT_EQ(outcome(web::send(SendRanks(), web::locked))._wwwErrorCode, WWW::TIME_OUT);
  // A service that can't be reached leads the player out by itself, with no button to tap.
  waitFor("did not answer in time");
  EXPECT_EQ(popups(), 0);
  waitUntil([&] { return scene() == SCENE_LOBBY; });

  servers.setAccepting(servers::Service::web, true);
  global().currentScene = SCENE_GUILD_AGIT;
  guild()._ownerInfo.emplace();
  answer(ranks, servers::failure(ResultType::ERROR_NOT_GUILD_MEMBER));
  outcome(web::send(SendRanks()));
  // A refusal by the service waits for the button instead; the scene changes after the tap.
  EXPECT_EQ(scene(), SCENE_GUILD_AGIT);
  tap("btn_ok");
  waitUntil([&] { return scene() == SCENE_LOBBY; });
}

TEST_F(WebRequests, TheRestartCodeReachesNobodyAndQuits) {
  answer(ranks, servers::failure(ResultType::NEED_TO_CLIENT_TERMINATE));
  const auto sent = web::send(SendRanks(), web::locked, [](const auto&) { ADD_FAILURE(); });
  // The reply ends the routine without calling FinishCb. What runs at its end cancels the answer,
  // so whoever waits gets Cancelled and not an outcome.
  EXPECT_THROW(outcome(sent), engine::Cancelled);
  tap("btn_ok");
  EXPECT_TRUE(world().quitting());
}

TEST_F(WebRequests, NeitherAResetNorAFaultyReceiverLeavesTheOverlay) {
  expectError("faulty");
  answer(ranks, servers::success());
  // The exception is caught around the callback alone, so the answer is still completed and the
  // waiting routine sees a success.
  EXPECT_TRUE(
      outcome(web::send(SendRanks(), web::locked, [](const auto&) { throw std::runtime_error("faulty"); })));
  EXPECT_FALSE(global().IsLockPacket());

  const auto sent = web::send(SendRanks(), web::locked, [](const auto&) { ADD_FAILURE(); });
  // Dropping the state retires the manager, and its requests end without a callback. The next send
  // finds no manager and makes a new one.
  dropGameState();
  EXPECT_THROW(outcome(sent), engine::Cancelled);
  EXPECT_FALSE(global().IsLockPacket());
  EXPECT_TRUE(outcome(web::send(SendRanks())));
  web::send(SendRanks(), web::locked, [](const auto&) { ADD_FAILURE(); });
  restart();
  EXPECT_EQ(web::transfersUnderWay(), 0);
}

TEST_F(WebRequests, WhatMayNotOrCannotBeSentFailsAtOnce) {
  BuildSetting::WebConnectType = BuildSetting::ConnectType::LOCAL;
  Bare<BaseBillingSendPacket> grant{SendType::GiveMeInAppItem};
  grant.DevServerRestricted = true;
  // The value can be read at once, because a request that can't be sent calls its FinishCb before
  // send returns.
  EXPECT_FALSE(web::send(grant).value());
  waitFor("Not available packet: GiveMeInAppItem");
  EXPECT_FALSE(web::send(SendAllKinds()).value()) << "no address in the deployment, and no error";
  expectError("URL is Invalid!! url:Invalid ServerType:12");
  EXPECT_FALSE(web::send(Bare<BaseSendPacket>{{ServerType::Type(12), SendType::Banner}}).value());
  EXPECT_EQ(web::transfersUnderWay(), 0);
}

// What the game asks by itself. The stores hear more than one outcome.
struct OwnQuestions : WebRequests {
  static constexpr const char* friends = "/friend/AcceptFriend";
  template <class Request = SendRanks>
  auto ask(Request request = {}) {
    // The type of this lambda is the store by which questions are told apart. Two calls with the
    // same Request type therefore count as the same place asking, and another Request type makes
    // another store.
    return web::send(request, web::unlocked, [this](const auto& reply) {
      told += reply ? reply->lstUserInfo.at(0).nickname + ' ' : "- ";
    });
  }
  void tellFrom(const char* path, const std::string& name) {
    answer(path, {.body = R"({"lstUserInfo":[{"nickname":")" + name + R"("}]})"});
  }
  void await(double seconds) {  // with all answers that come meanwhile
    // Goes in quarters of a second so that replies can arrive, and repeats can start, in between.
    for (; seconds > 0; seconds -= 0.25) pass(0.25);
    settle();
  }
  size_t asked(const char* path = ranks) { return servers.heard(path).size(); }
  std::string told;
};

TEST_F(OwnQuestions, AreAskedUntilTheyAreAnsweredAndToldOnce) {
  for (const WebReply& failure :
       {servers::failure(ResultType::DB_ERROR), WebReply{.status = 500, .body = "{}"}}) {
    told.clear();
    answer(ranks, failure);
    const size_t before = asked();
    const auto first = outcome(ask());
    EXPECT_FALSE(first);
    EXPECT_EQ(popups(), failure.status == 200 ? 1 : 0);
    while (popups() > 0) tap("btn_ok");
    // The pauses are 5, 10 and 20 seconds, so three repeats join the first request. The fourth, 40
    // seconds later, falls into the next wait and gets the answer.
    await(40);  // after 5, 15 and 35 seconds
    EXPECT_EQ(asked(), before + 4);
    EXPECT_EQ(popups(), 0);
    tellFrom(ranks, "Ann");
    await(100);
    // The callback hears the first failure and the answer, not the failed repeats between them.
    EXPECT_EQ(told, "- Ann ");
    EXPECT_EQ(asked(), before + 5);
  }
}

TEST_F(OwnQuestions, AreNotRepeatedWhileTheAnswerIsTooLong) {
  // 33 MiB of blanks is more than a transfer takes. The service is well and would send as much
  // again, so the question is dropped and its turn raised, which stops the repeat that finish()
  // has just begun.
  answer(ranks, {.body = std::string(33 << 20, ' ')});
  ask();
  await(40);
  EXPECT_EQ(asked(), 1u);
  tellFrom(ranks, "Ann");
  ask();
  await(1);
  EXPECT_EQ(told, "- Ann ");
}

TEST_F(OwnQuestions, DoNotAllComeAtOnceToAServiceThatWasDownForLong) {
  answer(ranks, servers::failure(ResultType::DB_ERROR));
  ask();
  // Another lambda is another store, so this is a second question though its fields are the same.
  web::send(SendRanks(), web::unlocked, [](const auto&) {});
  await(80);
  // Both ask at about 0, 5, 15, 35 and 75 seconds, which makes five each. Later their repeats must
  // drift apart, to at most one request in a second.
  EXPECT_EQ(asked(), 10u);
  for (int second = 0; second < 400; ++second) {
    const size_t before = asked();
    await(1);
    EXPECT_LE(asked(), before + 1);
  }
  EXPECT_GE(asked(), 14u);
}

TEST_F(OwnQuestions, TryAServiceThatIsDownOneByOneAndComeSoonOnceItIsBack) {
  answer(ranks, {.status = 500, .body = "{}"});
  constexpr int stores = 6;
  // The template parameter gives each call a lambda type of its own, and so six separate questions
  // from one piece of code.
  const auto askFor = [this]<int store>(std::integral_constant<int, store>) {
    web::send(SendRanks(), web::unlocked, [this](const auto& reply) { told += reply ? "+" : "-"; });
  };
  [&]<int... store>(std::integer_sequence<int, store...>) {
    (askFor(std::integral_constant<int, store>()), ...);
  }(std::make_integer_sequence<int, stores>());
  await(600);
  // With pauses of their own, six questions would come to about 42 requests in this time. A lost
  // service is tried with one question at a time, so few are added to the first six.
  EXPECT_LE(asked(), stores + 10u);
  tellFrom(ranks, "Ann");
  await(620);
  // Six failures are told once each. The first repeat that gets through hurries the other five,
  // which follow within seconds.
  EXPECT_EQ(told, "------++++++");
}

TEST_F(OwnQuestions, OnlyQuestionsAreRepeatedThatThePlayerHasNotAsked) {
  answer(ranks, servers::failure(ResultType::DB_ERROR));
  answer(friends, servers::failure(ResultType::DB_ERROR));
  ask(Bare<BaseFriendSendPacket>{SendType::AcceptFriend});
  settle();
  tap("btn_ok");
  {
    // The cause is read when the request is wrapped, so it must be set while ask() runs.
    const engine::Because why(engine::Cause::player);
    ask();
  }
  web::send(SendRanks(), web::unlocked);  // nobody stores it
  await(60);
  // Three reasons not to repeat: the first request is no question for a record, the second was
  // asked by the player, and the third has no callback to store an answer.
  EXPECT_EQ(asked(friends), 1u);
  EXPECT_EQ(asked(), 2u);
}

TEST_F(OwnQuestions, WhatIsAskedAgainAndAgainIsToldOnce) {
  for (const WebReply& failure :
       {servers::failure(ResultType::DB_ERROR), WebReply{.status = 500, .body = "{}"}}) {
    answer(ranks, failure);
    for (int times = 0; times < 3; ++times) {
      const engine::Because why(engine::Cause::again);
      // The cause "again" takes the lock away, so the lost answer brings no popup at all. A
      // refusal is told the first time, and then the question is known to have been told.
      web::send(SendRanks(), web::locked, [](const auto&) {});
      settle();
      EXPECT_EQ(popups(), times == 0 && failure.status == 200 ? 1 : 0);
      while (popups() > 0) tap("btn_ok");
    }
    // Forgets the question, or the next kind of failure would count as told already.
    dropGameState();
  }
}

TEST_F(OwnQuestions, AreAskedSoonOnceTheirServiceIsBack) {
  answer(ranks, {.status = 500, .body = "{}"});
  ask();
  await(900);
  tellFrom(ranks, "Ann");
  answer(friends, servers::success());
  // Any reply from the same service shows that it is back. The waiting question is then moved to
  // between 0.5 and 5 seconds from now, however long its pause had become, so 6 seconds are
  // enough.
  web::send(Bare<BaseFriendSendPacket>{SendType::AcceptFriend});
  await(6);
  EXPECT_EQ(told, "- Ann ");
}

TEST_F(OwnQuestions, AnOlderOneNeverFollowsANewer) {
  answer(ranks, servers::failure(ResultType::DB_ERROR));
  ask();
  pass(4.5);
  settle();
  tellFrom(ranks, "old");
  servers.delay(ranks, 3);
  // The repeat leaves at 5 seconds and its reply is held back for 3. The question asked at 6 takes
  // over with a higher turn, so "old" arrives with an outdated turn and is dropped.
  pass(1.5);  // the repeat is under way
  servers.delay(ranks, 0);
  tellFrom(ranks, "new");
  ask();
  await(60);
  EXPECT_EQ(told, "- new ");

  answer(ranks, servers::failure(ResultType::DB_ERROR));
  ask();
  settle();
  const size_t before = asked();
  dropGameState();
  await(60);
  EXPECT_EQ(asked(), before) << "nothing goes on after a logout";
}

struct AskForPlayer : BaseFriendSendPacket {
  using Reply = ReceiveUsers;
  AskForPlayer() : BaseFriendSendPacket(SendType::GetUsersInfo) {}
  int32_t userKeys = 0;
  void fields(auto&& f) { FIELDS(userKeys); }
};

TEST_F(OwnQuestions, OfOneRankingAtATimeButOfAllPlayers) {
  constexpr const char* players = "/friend/GetUsersInfo";
  for (const char* path : {ranks, players}) answer(path, {.status = 500, .body = "{}"});
  SendRanks season;
  AskForPlayer player;
  for (int number = 1; number <= 3; ++number) {
    season.minRank = player.userKeys = number;
    ask(season);
    ask(player);
    // The failure has to be told before the next number is asked, since a question with other
    // fields is given up only after that.
    settle();
  }
  told.clear();
  tellFrom(ranks, "R");
  tellFrom(players, "P");
  await(60);
  // Asking for another ranking replaces the failed one, so one answer comes. Questions for players
  // are exempt, and all three stay.
  EXPECT_EQ(std::ranges::count(told, 'R'), 1);
  EXPECT_EQ(std::ranges::count(told, 'P'), 3);
}

TEST_F(WebRequests, TheMiddlewareGetsAndGivesJson) {
  constexpr const char* path = "/middleware/rizoduv/bidding";
  answer(path, {.body = R"({"result":4,"isNoShowErrorLog":true})"});
  const auto refused = outcome(web::send(SendBid()));
  EXPECT_FALSE(refused);
  EXPECT_EQ(refused->rep.result, middleware::code::rizoduv_auction_exceeded_max_bid_count);
  EXPECT_EQ(servers.heard(path).at(0).body, R"({"user_seq":1001,"auth_key":"0perator"})");
  EXPECT_EQ(servers.heard(path).at(0).number("user_seq"), 1001);
  answer(path, {});
  // An empty reply is an error of its own for the middleware, found before any JSON is read.
  EXPECT_EQ(outcome(web::send(SendBid()))._wwwErrorCode, WWW::UNKNOWN);
  EXPECT_THAT(log, HasSubstr("MiddleWareServer is Dead(rizoduv_auction_bidding)\nempty response"));
  // The request's body is logged as well, with the value of auth_key masked and the other field
  // left readable.
  EXPECT_THAT(log, AllOf(HasSubstr("\"user_seq\":1001"), Not(HasSubstr("0perator"))));
}

}  // namespace
