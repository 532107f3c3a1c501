#include "servers/strict.h"

#include "engine/numbers.h"
#include "net/messages/message_registry.h"
#include "servers/match/hosted_match.h"

namespace servers {
namespace {

constexpr double longest = 1, longestLively = 3, longestInMatch = 0.4;  // seconds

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
// When each kind of request was answered last.
struct Answers {
  std::map<int32_t, double> at;
};

auto& incidents() {
  static std::vector<std::function<void(Player&)>> all;
  return all;
}

struct Life {
  explicit Life(Servers& servers)
      : chance(*servers.state<Strict>().seed), eventsEnd(servers.clock.now() + 240) {
    constexpr double pause = 30;
    servers.clock.every(pause, [this, &servers] {
      if (!isLively(servers)) return;
      for (Player* player : servers.accounts())
        if (player->isOnline()) chance.among(incidents())(*player);
    });
  }
  Chance chance;
  int64_t eventsEnd;
};
const OnLogin begin{[](Player& player) {
  if (isStrict(player.servers)) player.servers.state<Life>();
}};

// `connection.state<Refusal>()`
struct Refusal {
  int64_t heard = 0, refused = 0;  // how many requests, and the number of the one that is refused
};

}  // namespace

std::optional<uint64_t> Strict::seedFromOutside() {
  const char* const given = std::getenv("PAVLEK_STRICT");
  return given ? engine::toNumber<uint64_t>(given) : std::nullopt;
}

bool isLively(Servers& servers) { return isStrict(servers) && servers.state<Strict>().isLively; }

Incident::Incident(std::function<void(Player&)> happen) { incidents().push_back(std::move(happen)); }

int64_t eventEnd(Servers& servers, int64_t usual) {
  return isLively(servers) ? std::min(usual, servers.state<Life>().eventsEnd) : usual;
}

bool refusesByChance(Connection& connection) {
  constexpr int64_t firstRequests = 40;
  // A match would wait without end for a client whose word that it is there was refused.
  if (!connection.player || !isLively(connection.servers) || HostedMatch::of(*connection.player))
    return false;
  auto& [heard, refused] = connection.state<Refusal>();
  if (heard == 0) refused = connection.servers.state<Life>().chance.between(1, firstRequests);
  return ++heard == refused;
}

void soon(Servers& servers, std::function<void()> action) {
  constexpr double seconds = 5;
  if (!isStrict(servers)) return action();
  servers.clock.after(seconds, std::move(action));
}

// Questions may overtake each other. What changes something is done in the order in which it was asked for, and
// who asks later hears of it.
double strictLag(Connection& connection, const PACKET_BASE& request) {
  Servers& servers = connection.servers;
  // Further accounts of a test are bare clients, which take their answers at once.
  if (!connection.player || connection.player != servers.accounts().front()) return 0;
  const MessageKind& kind = messageKind(request);
  const bool isInMatch = HostedMatch::of(*connection.player) != nullptr;
  const double now = servers.state<Line>().clock.running();
  double& changed = connection.state<Changes>().doneAt;
  const double most = isInMatch ? longestInMatch : isLively(servers) ? longestLively : longest;
  // Who asks again at once wants the next page. A long list would take minutes.
  double& answered = connection.state<Answers>().at.try_emplace(kind.id, -1).first->second;
  const bool isNextPage = isQuestion(kind) && answered >= 0 && now - answered < 0.15;
  const double at = std::max(changed, now + (isNextPage ? 0.05 : lagOf(servers, kind.name, most)));
  answered = at;
  if (!isQuestion(kind)) changed = at;
  return noteAnswer(servers, at - now);
}

double strictLag(const WebRequest& request) {
  return noteAnswer(request.servers, lagOf(request.servers, request.path, longest));
}

}  // namespace servers
