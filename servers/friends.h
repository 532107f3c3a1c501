// Who knows whom: `servers.state<Friendships>()`.
#pragma once

#include <boost/json/object.hpp>
#include <map>
#include <set>

namespace servers {

class Player;
class Servers;

struct Friendships {
  struct Tie {
    int64_t lastSendGPTime = 0;  // a gift to the friend
    bool received = false;       // a gift from the friend waits
  };
  using Friends = std::map<int64_t, Tie>;

  // A new account begins with some friends, and with others who ask it.
  Friends& of(Player& player);
  std::set<int64_t>& whoAsk(Player& player);  // to become friends, by their accounts

 private:
  std::map<int64_t, Friends> friends_;
  std::map<int64_t, std::set<int64_t>> requests_;  // by the account that is asked
};

void befriend(Player& one, Player& other);

int32_t pinOf(const Player& user);  // what others see in place of the flag; 0: the flag

// As the friend service describes somebody.
boost::json::object describe(const Player& user);
// Adds to a row of the middleware's rankings whose it is.
void tellRanker(boost::json::object& row, const Player& user);

}  // namespace servers
