#include "servers/servers.h"

#include "engine/log.h"
#include "engine/numbers.h"
#include "net/messages/message_registry.h"
#include "net/messages/packet_ids.h"
#include "net/web/web_codes.h"
#include "servers/line_faults.h"
#include "servers/shared_content.h"
#include "servers/strict.h"

namespace servers {

namespace {

constexpr int64_t firstPerson = 1001, people = 10'000;
constexpr int64_t firstAccount = 100'000, accountNumbers = 900'000;
// The client goes on after an error with this code.
constexpr int32_t notAnswered = PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION;

// The same token is the same account number in every run, so that a client's stored settings still fit.
int64_t accountNumberOf(std::string_view token) {
  uint64_t sum = 0;
  for (const unsigned char letter : token) sum = Chance(sum + letter).next();
  return firstAccount + static_cast<int64_t>(sum % accountNumbers);
}

std::string_view directionTo(Service service) {
  if (service == Service::game) return "CG";
  return service == Service::relay ? "CO" : "CH";
}

// The entry with that path, or else the longest one with a * that fits.
template <class Value>
const Value* forPath(const std::map<std::string, Value, std::less<>>& entries, const std::string& path) {
  if (const auto exact = entries.find(path); exact != entries.end()) return &exact->second;
  for (int64_t length = std::ssize(path); length >= 0; --length) {
    const auto fitting = entries.find(path.substr(0, length) + '*');
    if (fitting != entries.end()) return &fitting->second;
  }
  return nullptr;
}

// How many seconds an answer takes if no test has set its delay.
double usualLag() {
  static const char* const milliseconds = std::getenv("PAVLEK_LAG");
  static const double lag = engine::toNumber<double>(milliseconds ? milliseconds : "").value_or(0) / 1000;
  return lag;
}

}  // namespace

Servers::Servers(Options given) : options(given), clock(given.now), chance(given.seed) {
  ports_[Service::web] = network_.serve(options.port, [this](HttpRequest request, Network::Respond respond) {
    hear(std::move(request), std::move(respond));
  });
  for (const Service service : {Service::game, Service::chat, Service::guildChat, Service::relay})
    ports_[service] =
        network_.listen(0, [this, service](auto socket) { accept(service, std::move(socket)); });
}

// The features' states go first: they may still look at players and timers.
Servers::~Servers() {
  dropStates();
  players_.clear();
  connections_.clear();
  clock.cancelAll();
}

std::string Servers::address() const {
  return std::string("http://") + host + ':' + std::to_string(port(Service::web));
}

bool Servers::step(double seconds) {
  SharedContent& content = state<SharedContent>();
  if (content.isThere()) {
    clock.advance(seconds);
  } else if (content.missed += seconds; content.missed >= 1) {
    const auto whole = static_cast<int64_t>(content.missed);
    clock.set(clock.now() + whole);  // moves no timer
    content.missed -= static_cast<double>(whole);
  }
  const bool hasHeard = wait(0);  // who has hung up gets no delayed answer
  state<Line>().clock.advance(seconds);
  return wait(0) || hasHeard;
}

bool Servers::wait(double real) { return network_.poll(std::chrono::microseconds(std::llround(real * 1e6))); }

Player& Servers::add(int64_t id, AccountKind kind) {
  Player& player = *(players_[id] = std::make_unique<Player>(*this, id, kind));
  if (kind != AccountKind::noUser) furnish(player);
  return player;
}

Player& Servers::signIn(std::string_view token) {
  Player*& player = byToken_[std::string(token)];
  if (!player) {
    int64_t id = accountNumberOf(token);
    while (players_.contains(id)) ++id;
    player = &add(id, options.account);
    accounts_.push_back(player);
  }
  player->checkSum = static_cast<int32_t>(chance.between(1, INT32_MAX));
  return *player;
}

Player* Servers::find(int64_t id) {
  if (const auto found = players_.find(id); found != players_.end()) return found->second.get();
  return id >= firstPerson && id < firstPerson + people ? &add(id, AccountKind::other) : nullptr;
}

Player* Servers::findSignedIn(int64_t id, int32_t checkSum) {
  Player* player = find(id);
  return player && player->checkSum != 0 && player->checkSum == checkSum ? player : nullptr;
}

Player& Servers::person(int number) { return *find(firstPerson + (number % people + people) % people); }

std::vector<Player*> Servers::met() const {
  std::vector<Player*> all;
  for (const auto& [id, player] : players_) all.push_back(player.get());
  return all;
}

std::vector<Connection*> Servers::connections(Service service) const {
  std::vector<Connection*> open;
  for (const auto& connection : connections_)
    if (connection->service == service && connection->isOpen()) open.push_back(connection.get());
  return open;
}

void Servers::restore() {
  replaced_.clear();
  replacedWeb_.clear();
  delays_.clear();
  webDelays_.clear();
}

void Servers::cut(Service service) {
  for (Connection* connection : connections(service)) connection->cut();
}

std::vector<WebRequest> Servers::heard(std::string_view path) const {
  std::vector<WebRequest> found;
  for (const WebRequest& request : heardWeb_)
    if (request.path == path) found.push_back(request);
  return found;
}

void Servers::loseReply(std::string path) {
  replace(path, [this, path](const WebRequest& request) {
    replacedWeb_.erase(path);
    WebReply reply = answer(request);
    reply.isLost = true;
    return reply;
  });
}

void Servers::complain(const std::string& what) {
  if (options.remembers) complaints.push_back(what);
  engine::logError("stand-in servers: " + what);
}

void Servers::accept(Service service, std::shared_ptr<Socket> socket) {
  Connection& connection = *connections_.emplace_back(std::make_shared<Connection>(*this, service, socket));
  socket->received = [&connection](auto bytes) { connection.take(bytes); };
  socket->ended = [this, &connection] { end(connection); };
  if (greets) engine::guarded("a greeting of the servers", [&] { OnConnect::tell(connection); });
}

void Servers::end(Connection& connection) {
  connection.open_ = false;
  engine::guarded("the end of a connection", [&] { OnDisconnect::tell(connection); });
  if (connection.player && connection.player->connection == &connection) logOut(*connection.player);
  std::erase_if(connections_, [&](const auto& known) { return known.get() == &connection; });
}

void logOut(Player& player) {
  if (!player.connection) return;
  player.connection->player = nullptr;
  player.connection = nullptr;
  player.userInfo.logouttime = player.servers.clock.now();
  if (player.kind != AccountKind::noUser) engine::guarded("a logout", [&] { OnLogout::tell(player); });
}

void Servers::hear(Connection& connection, std::span<const uint8_t> bytes) {
  std::shared_ptr<const PACKET_BASE> request;
  try {
    request = decodeMessage(bytes);
  } catch (const data::CodecError& error) {
    complain(error.what());
    std::memcpy(&connection.answering_, bytes.data() + sizeof(int32_t), sizeof(int32_t));
    return connection.refuse(notAnswered, connection.answering_);
  }
  if (options.remembers) heard_.push_back(request);
  const auto delay = delays_.find(request->type);
  double lag = delay != delays_.end() ? delay->second
               : isStrict(*this)      ? strictLag(connection, *request)
                                      : usualLag();
  OnDelay::tell(connection, *request, lag);
  if (lag <= 0) return answer(connection, *request);
  const auto afterwards = [&](double seconds, auto action) {
    state<Line>().clock.after(seconds, [asker = connection.weak_from_this(), action] {
      if (const auto still = asker.lock(); still && still->isOpen()) action(*still);
    });
  };
  if (isStrict(*this) && isLockedRequest(request->type))
    afterwards(lag / 2, [](Connection& asker) {
      if (asker.player) AtAnyTime::tell(*asker.player);
    });
  afterwards(lag, [this, request](Connection& asker) { answer(asker, *request); });
}

void Servers::answer(Connection& connection, const PACKET_BASE& request) {
  const MessageKind& kind = messageKind(request);
  const std::string name(kind.name);
  const auto refuse = [&](const std::string& why, int32_t code = notAnswered) {
    complain(why);
    connection.refuse(code, request.type);
  };
  connection.answering_ = request.type;
  const auto replaced = replaced_.find(request.type);
  const AnyAnswer* found = replaced != replaced_.end() ? &replaced->second : Answer::find(request.type);
  if (kind.direction() != directionTo(connection.service)) return refuse(name + " came to the wrong server");
  if (!found) return refuse("no answer to " + name);
  if (found->needsLogin && (!connection.player || connection.player->kind == AccountKind::noUser))
    return refuse(name + " came before the login", PACKET_ERROR_CODE::ERROR_LOGIN_ERROR);
  connection.hasRefused_ = false;
  OnRequest::tell(connection, request);
  if (connection.hasRefused_) return;
  if (refusesByChance(connection)) return connection.refuse(notAnswered, request.type);
  try {
    const auto run = found->run;  // an answer may replace itself
    run(connection, request);
  } catch (const std::exception& error) {
    refuse("the answer to " + name + " failed: " + error.what());
  }
}

int Servers::heldBack() const {
  return static_cast<int>(std::ranges::count_if(heldBack_, [](const auto& isAwaited) { return *isAwaited; }));
}

void Servers::hear(HttpRequest http, Network::Respond respond) {
  const auto isAwaited = http.isAwaited;
  const auto after = [&](double seconds, std::function<void()> action) {
    heldBack_.push_back(isAwaited);
    state<Line>().clock.after(seconds, [this, action, isAwaited] {
      std::erase(heldBack_, isAwaited);
      if (*isAwaited) action();
    });
  };
  if (http.givenUpAfter) return after(*http.givenUpAfter, [this, respond] { network_.endDead(); });
  const WebRequest request(*this, std::move(http));
  if (options.remembers) heardWeb_.push_back(request);
  OnWebRequest::tell(request);
  const auto reply = [this, request, respond] {
    WebReply written = answer(request);
    OnWebReply::tell(request, written);
    respond(written);
  };
  const double* delay = forPath(webDelays_, request.path);
  const double lag = delay ? *delay : isStrict(*this) ? strictLag(request) : usualLag();
  if (lag <= 0) return reply();
  after(lag, reply);
}

WebReply Servers::answer(const WebRequest& request) {
  const auto refuse = [&](const std::string& why, int status) {
    complain(why);
    WebReply reply = failure(ResultType::INVALID);
    reply.status = status;
    return reply;
  };
  const WebAnswer::Run* found = forPath(replacedWeb_, request.path);
  if (!found) found = forPath(WebAnswer::all(), request.path);
  if (!found) return refuse("no answer to " + request.method + ' ' + request.path, 404);
  try {
    const auto run = *found;
    return run(request);
  } catch (const std::exception& error) {
    return refuse("the answer to " + request.path + " failed: " + error.what(), 500);
  }
}

}  // namespace servers
