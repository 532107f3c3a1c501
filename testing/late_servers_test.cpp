// Do servers that are a little behind lead to the same lobby? A week and a month end while the player is there. Some
// minutes later all places must show what they show with the usual servers.
#include "core/time_manager.h"
#include "net/game/request_kinds.h"
#include "servers/duelist_pass.h"
#include "servers/line_faults.h"
#include "testing/fresh_start.h"
#include "testing/tour.h"

namespace {

std::set<std::string> heardOnce;
bool knowsNothingAtFirst = false;
bool isToldNothing(const std::string& question) {
  return knowsNothingAtFirst && heardOnce.insert(question).second;
}

const servers::OnWebReply ofServices{[](const servers::WebRequest& request, servers::WebReply& reply) {
  if (!request.path.starts_with("/login/") && isToldNothing(request.path))
    reply = servers::WebReply{.body = R"({"result":0})"};
}};

// What seasons and events are asked for. That the player owns nothing would be believed.
void replaceSeasons(servers::Servers& servers) {
  for (const MessageKind* kind : allMessageKinds()) {
    const bool isOfSeason = kind->name.ends_with("_SCHEDULE") || kind->name.starts_with("P_CG_REFRESH_");
    const servers::AnyAnswer* usual = servers::Answer::find(kind->id);
    const auto reply = std::ranges::find_if(
        allMessageKinds(), [&](const MessageKind* one) { return net::requests::answers(*one, *kind); });
    if (!isOfSeason || !usual || reply == allMessageKinds().end()) continue;
    servers::AnyAnswer answer = *usual;
    answer.run = [=, reply = *reply](servers::Connection& connection, const PACKET_BASE& request) {
      if (isToldNothing(std::string(kind->name)))
        connection.send(*reply->make());
      else
        usual->run(connection, request);
    };
    servers.replace(answer);
  }
}

struct Lateness {
  int64_t seconds = 0;
  bool knowsNothingAtFirst = false;
};
Sights lobbyOf(const Lateness& late) {
  constexpr int64_t firstOfJune = 1780272000;  // 2026, a Monday
  emptyHome();
  forgetProgram();
  Tour tour;
  tour.servers().clock.set(firstOfJune - 40);
  tour.player().state<servers::SeasonPass>().info.level =
      0;  // each day the lobby would ask about its rewards
  heardOnce.clear();
  knowsNothingAtFirst = late.knowsNothingAtFirst;
  replaceSeasons(tour.servers());
  tour.start();
  TimeManager::AddTestAddTime(late.seconds);
  tour.pass(3);
  tour.closeAll();
  tour.pass(200);
  tour.closeAll();
  knowsNothingAtFirst = false;
  const Sights seen = tour.visitAll();
  takeErrors();
  return seen;
}

TEST(LateServers, LeadToTheSameLobby) {
  const Sights usual = lobbyOf({});
  for (const Lateness late : {Lateness{.seconds = 2}, Lateness{.knowsNothingAtFirst = true}}) {
    const Sights seen = lobbyOf(late);
    EXPECT_EQ(missing("- ", usual, seen) + missing("+ ", seen, usual), "") << late.seconds;
  }
}

}  // namespace
