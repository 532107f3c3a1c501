// Transfers against a bare HTTP server. They need no screens, so the thread sanitizer's build has them too.
#include <gmock/gmock.h>

#include "engine/world.h"
#include "net/web/web_network_mgr.h"
#include "servers/network.h"

namespace {

struct WebTransfers : testing::Test {
  engine::Request request() const {
    return {.address = "http://127.0.0.1:" + std::to_string(port), .budget = engine::webReply};
  }
  // Gives up silently after 10000 rounds, so the expectations that follow must catch a condition
  // that never came true. Frames advance by 0, so waiting here uses up none of a transfer's time.
  void runUntil(auto condition) {
    for (int i = 0; i < 10000 && !condition(); ++i) {
      network.poll(std::chrono::milliseconds(1));
      world.frame(0);
    }
  }

  engine::World world;
  servers::Network network;
  std::vector<servers::Network::Respond> asked;
  // The handler only stores the responder, which lets each test choose when and how to answer.
  // This initializer uses `network` and `asked`, so both must be declared before it.
  uint16_t port = network.serve(0, [this](auto, auto respond) { asked.push_back(respond); });
};

TEST_F(WebTransfers, ManyEndSideBySideEachInItsOwnWay) {
  const servers::HttpReply replies[] = {
      {.body = "whole"}, {.status = 500}, {}, {.body = "a half", .cutAfter = 2}};
  std::vector<engine::Answer<engine::Transfer>> all;
  // Starts five transfers for four replies, waiting for each to arrive before the next begins.
  // That makes asked[i] belong to all[i], and leaves the fifth unanswered.
  for (size_t count = 1; count <= std::size(replies) + 1; ++count) {
    all.push_back(engine::startFree(web::transfer(request())));
    runUntil([&] { return asked.size() == count; });
  }
  for (size_t i = 0; i < std::size(replies); ++i) asked.at(i)(replies[i]);
  runUntil([] { return web::transfersUnderWay() == 1; });
  EXPECT_EQ(all[0].value().text(), "whole");
  EXPECT_EQ(all[1].value().status(), 500);
  EXPECT_EQ(all[2].value().error(), "");
  EXPECT_NE(all[3].value().error(), "");

  // Time moves on only after the other four have ended, so the timeout can strike the fifth alone.
  world.frame(web::_timeOutSeconds);
  runUntil([&] { return all[4].done(); });
  EXPECT_EQ(all[4].value().ending(), engine::Ending::nothingCame);
}

TEST_F(WebTransfers, OnlyAQuestionIsSentAgainWhenAKeptConnectionEndsWithoutAReply) {
  const auto answer = [this](const servers::HttpReply& reply) {
    runUntil([&] { return !asked.empty(); });
    // The list is emptied before the reply goes out, so whatever is asked next is again at index
    // 0.
    std::exchange(asked, {}).at(0)(reply);
  };
  for (const bool isQuestion : {true, false}) {
    const auto earlier = engine::startFree(web::transfer(request()));
    answer({});
    runUntil([&] { return earlier.done(); });  // its connection stays

    engine::Request posted = request();
    posted.form = {{"a", "b"}};
    posted.isQuestion = isQuestion;
    const auto transfer = engine::startFree(web::transfer(posted));
    // A 307 makes the client repeat the same method and form at the given address, here the same
    // server.
    answer({.status = 307, .headers = {{"Location", posted.address}}});
    size_t timesSent = 0;
    while (!transfer.done()) {
      // The responders taken out are dropped without a reply. Only requests after the redirect are
      // counted, as `answer` has already removed the first.
      timesSent += std::exchange(asked, {}).size();
      runUntil([&] { return transfer.done() || !asked.empty(); });
    }
    EXPECT_EQ(timesSent > 1, isQuestion);
    // Together with the line above, this demands exactly one sending when the request is no
    // question; without it, zero would pass too.
    EXPECT_GE(timesSent, 1u);
  }
}

TEST_F(WebTransfers, OneEndsWithTheRoutineThatWaitsForIt) {
  // The request is a parameter, not a capture, so it lives in the coroutine's own frame after the
  // lambda is gone.
  const auto routine = engine::startFree([](engine::Request request) -> engine::Routine {
    co_await web::transfer(request);
    ADD_FAILURE();
  }(request()));
  runUntil([&] { return !asked.empty(); });
  routine.end();
  EXPECT_EQ(web::transfersUnderWay(), 0);
  // Answers after the routine has ended. The poll and the frame give a late reply its chance to
  // resume the routine, which would reach ADD_FAILURE.
  asked.at(0)({.body = "too late"});
  EXPECT_TRUE(network.poll(std::chrono::seconds(5)));
  world.frame(0);
}

}  // namespace
