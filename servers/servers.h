// All stand-in servers, on free ports of the loopback address. docs/stand-in-servers.md tells how to use
// them.
#pragma once

#include "servers/answer.h"
#include "servers/clock.h"

namespace servers {

struct Options {
  AccountKind account = AccountKind::sample;  // what somebody who signs in for the first time gets
  uint64_t seed = 1;
  int64_t now = 1781697600;  // Wednesday, 17 June 2026, at noon
  uint16_t port = 0;         // of the web services; 0: a free one
  bool remembers = true;     // what it heard, for tests
  bool dealsCards = true;    // in its matches
  bool taught = false;       // new players have their tutorials behind them
};

class Servers : public HasStates<Servers> {
 public:
  static constexpr int32_t gameServerId = 1;
  static constexpr const char* host = "127.0.0.1";

  explicit Servers(Options options = {});
  Servers(const Servers&) = delete;
  ~Servers();

  std::string address() const;  // "http://127.0.0.1:41234"; the web services are paths below it
  uint16_t port(Service service) const { return ports_.at(service); }

  // Lets that much time pass, then answers what has come. False when the sockets had nothing to do.
  bool step(double seconds = 0);
  // The same, but no time passes on the servers' clock, and it waits up to `real` seconds for the sockets.
  bool wait(double real);

  // --- people
  // The account that a platform's token stands for, made at its first use, with a new check sum.
  Player& signIn(std::string_view token);
  Player* find(int64_t id);                                           // also the other people
  Player* findSignedIn(int64_t id, int32_t checkSum);                 // none: the check sum is not its own
  Player& person(int number);                                         // one of 10,000 other people, from 0
  const std::vector<Player*>& accounts() const { return accounts_; }  // who signed in, in that order
  std::vector<Player*> met() const;                             // whoever was named so far, accounts too
  std::vector<Connection*> connections(Service service) const;  // the open ones

  // --- for tests
  template <class Lambda>
  void replace(Lambda answer) {
    AnyAnswer any(std::move(answer));
    replaced_.insert_or_assign(any.id, any);
  }
  void replace(std::string path, WebAnswer::Run answer) { replacedWeb_[path] = std::move(answer); }
  template <class Request>
  void refuse(int32_t code, int32_t value = 0) {
    replace([=](Connection& connection, const Request&) { connection.refuse(code, value); });
  }
  template <class Request>
  void delay(double seconds) {
    delays_[Request::ID] = seconds;
  }
  void delay(std::string path, double seconds) { webDelays_[path] = seconds; }
  static constexpr double forever = 1e9;  // as a delay
  int heldBack() const;                   // how many web requests are delayed while their clients wait
  void restore();                         // the usual answers again, and no delays

  void cut(Service service = Service::game);  // all its connections
  void loseReply(std::string path);           // once: all is done, and the connection ends without a word
  void moveClient() { network_.moveClient(); }
  void setAccepting(Service service, bool accepting) { network_.setAccepting(port(service), accepting); }
  bool greets = true;  // off: a new connection hears nothing

  template <class Request>
  std::vector<Request> heard() const {
    std::vector<Request> found;
    for (const auto& request : heard_)
      if (request->type == Request::ID) found.push_back(static_cast<const Request&>(*request));
    return found;
  }
  const std::vector<std::shared_ptr<const PACKET_BASE>>& heard() const { return heard_; }
  std::vector<WebRequest> heard(std::string_view path) const;
  // Requests without an answer, malformed ones, answers that threw. Each is also an error in the log.
  std::vector<std::string> complaints;
  void complain(const std::string& what);

  Options options;
  Clock clock;
  Chance chance;

 private:
  friend class Connection;
  void accept(Service service, std::shared_ptr<Socket> socket);
  void end(Connection& connection);
  void hear(Connection& connection, std::span<const uint8_t> bytes);
  void answer(Connection& connection, const PACKET_BASE& request);
  void hear(HttpRequest request, Network::Respond respond);
  WebReply answer(const WebRequest& request);
  Player& add(int64_t id, AccountKind kind);

  Network network_;
  std::map<Service, uint16_t> ports_;
  std::vector<std::shared_ptr<Connection>> connections_;
  std::map<int64_t, std::unique_ptr<Player>> players_;
  std::map<std::string, Player*, std::less<>> byToken_;
  std::vector<Player*> accounts_;

  std::map<int, AnyAnswer> replaced_;
  WebAnswer::Paths replacedWeb_;
  std::map<int, double> delays_;
  std::map<std::string, double, std::less<>> webDelays_;
  std::vector<std::shared_ptr<const PACKET_BASE>> heard_;
  std::vector<WebRequest> heardWeb_;
  std::vector<std::shared_ptr<const bool>> heldBack_;  // whether the client waits
};

// The player leaves the game server; the connection itself stays as it is.
void logOut(Player& player);

}  // namespace servers
