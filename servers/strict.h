// Servers that are no kinder than any server has to be, so that the client can't live by their kindness. They
// leave out what it can ask for, answer each kind of request after a time of its own, speak in between, and
// hold all contests at once. PAVLEK_STRICT=seed makes them so, or a test, before it starts:
//
//   servers().state<servers::Strict>().seed = 1;
#pragma once

#include "servers/servers.h"

namespace servers {

struct Strict {
  std::optional<uint64_t> seed = seedFromOutside();  // none: the usual, kind servers
  double answeredAt = 0;                             // when all has been answered, by the clock of `Line`
  // Events end soon, others call, searches fail, a request is refused, and the player is in the final. Whoever
  // plays by a plan would wait in vain for much, so only ./play --strict and the random player have it so.
  bool isLively = false;

  static std::optional<uint64_t> seedFromOutside();
};

inline bool isStrict(Servers& servers) { return servers.state<Strict>().seed.has_value(); }
// Whether the player is also told what the client could ask for.
inline bool hearsUnasked(const Player& player) { return !isStrict(player.servers); }

bool isLively(Servers& servers);
// What others or the operators do to a player. On lively servers something of it happens twice a minute.
struct Incident {
  explicit Incident(std::function<void(Player&)> happen);
};
// When an event ends: as usual, or on lively servers a few minutes after their start.
int64_t eventEnd(Servers& servers, int64_t usual);

// Kind servers do it at once, strict ones some seconds later. The player may have gone on by then.
void soon(Servers& servers, std::function<void()> action);

// What can be said at any time, also between a request and its answer.
using AtAnyTime = Moment<struct Interjecting, Player&>;

// `servers.state<Line>()`: the time of delayed answers, which come also while the servers' own timers wait.
struct Line {
  Clock clock{0};
};

// How many seconds strict servers take to answer.
double strictLag(Connection& connection, const PACKET_BASE& request);
double strictLag(const WebRequest& request);
bool refusesByChance(Connection& connection);

}  // namespace servers
