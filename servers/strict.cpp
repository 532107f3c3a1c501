#include "servers/strict.h"

#include "engine/numbers.h"
#include "net/messages/message_registry.h"
#include "servers/match/hosted_match.h"

namespace servers {
namespace {

constexpr double longest = 3, longestInMatch = 0.4, longestWeb = 2;  // seconds

// The same for all requests of a kind. Most are answered soon.
double lagOf(Servers& servers, std::string_view kind, double most) {
  uint64_t sum = *servers.state<Strict>().seed;
  for (const unsigned char letter : kind) sum = Chance(sum + letter).next();
  constexpr int64_t steps = 20;
  const double share = static_cast<double>(Chance(sum).between(1, steps)) / steps;
  return most * share * share;
}

double noteAnswer(Servers& servers, double lag) {
  double& last = servers.state<Strict>().answeredAt;
  last = std::max(last, servers.state<Line>().clock.running() + lag);
  return lag;
}

bool isQuestion(const MessageKind& kind) {
  const auto has = [&](std::string_view part) { return kind.name.find(part) != kind.name.npos; };
  return !isLockedRequest(kind.id) && !has("CG_UPDATE_") &&
         (has("_INFO") || has("_LIST") || has("_SCHEDULE"));
}

// `connection.state<Changes>()`
struct Changes {
  double doneAt = 0;
};

}  // namespace

std::optional<uint64_t> Strict::seedFromOutside() {
  const char* const given = std::getenv("PAVLEK_STRICT");
  return given ? engine::toNumber<uint64_t>(given) : std::nullopt;
}

// Questions may overtake each other. What changes something is done in the order in which it was asked for, and
// who asks later hears of it.
double strictLag(Connection& connection, const PACKET_BASE& request) {
  Servers& servers = connection.servers;
  const MessageKind& kind = messageKind(request);
  const bool isInMatch = connection.player && HostedMatch::of(*connection.player);
  const double now = servers.state<Line>().clock.running();
  double& changed = connection.state<Changes>().doneAt;
  const double at = std::max(changed, now + lagOf(servers, kind.name, isInMatch ? longestInMatch : longest));
  if (!isQuestion(kind)) changed = at;
  return noteAnswer(servers, at - now);
}

double strictLag(const WebRequest& request) {
  return noteAnswer(request.servers, lagOf(request.servers, request.path, longestWeb));
}

}  // namespace servers
