// For tests of matches on the servers alone: two people who have logged in, and a match of theirs.
#pragma once

#include <gmock/gmock.h>

#include "data/tables/data_manager.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "servers/match/hosted_match.h"
#include "servers/match/rooms.h"
#include "servers/test_client.h"

namespace servers {

struct Person : TestClient {
  Person(Servers& servers, std::string_view token) : TestClient(servers), account(logIn(token)) {}
  // All messages of this kind that have come since the last look. Those of other kinds are dropped.
  template <class Message>
  std::vector<Message> got() {
    std::vector<Message> found;
    while (const auto message = next())
      if (message->type == Message::ID) found.push_back(message->template as<Message>());
    return found;
  }
  void say(const PACKET_BASE& request) {
    send(request);
    while (account.servers.step()) {
    }
  }
  void search(int32_t playType) {
    P_CG_AUTO_MATCH request;
    request.playType = playType;
    say(request);
  }
  Player& account;
};

struct Hosting : testing::Test {
  using Type = Define::PLAY_TYPE;
  using Waiting = BoardRules::Waiting;

  Hosting() { servers.options.dealsCards = false; }  // each decision is a throw
  void begin(int32_t playType = Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE) {
    ann.search(playType);
    bob.search(playType);
    servers.step(searchTime);
    match = HostedMatch::of(ann.account);
    ASSERT_TRUE(match && match == HostedMatch::of(bob.account));
    both(P_CG_LOADING_SUCCESS());
    both(P_CG_READY_OK());
  }
  void both(const PACKET_BASE& request) {
    ann.say(request);
    bob.say(request);
  }
  Person& mover() { return match->CurrentPlayerID() == ann.account.id ? ann : bob; }
  Person& other() { return &mover() == &ann ? bob : ann; }

  struct LoadedTables {
    LoadedTables() { DataManager::get().LoadData(); }
  } loaded;  // before the first account is furnished from them
  Servers servers;
  Person ann{servers, "ann"}, bob{servers, "bob"};
  std::shared_ptr<HostedMatch> match;
};

}  // namespace servers
