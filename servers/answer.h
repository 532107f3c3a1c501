// How a feature's file tells the servers what they answer:
//
//   const Answer buy{[](Player& player, const P_CG_BUY_ITEM& request) { ... player.send(reply); }};
//   const WebAnswer ranks("/friend/GetRankList", [](const WebRequest& request) { return success({...}); });
//
//   // also before a login
//   const Answer hello{[](Connection& connection, const P_CH_LOGIN& request) { ... }};
#pragma once

#include "servers/player.h"
#include "servers/web.h"

struct P_GC_LOGIN_USER_INFO;

namespace servers {

// An answer, whatever its request.
struct AnyAnswer {
  template <class Lambda>
  explicit AnyAnswer(Lambda lambda) : AnyAnswer(std::move(lambda), &Lambda::operator()) {}

  int id;
  bool needsLogin;
  std::function<void(Connection&, const PACKET_BASE&)> run;

 private:
  template <class Lambda, class Who, class Request>
  AnyAnswer(Lambda lambda, void (Lambda::*)(Who&, const Request&) const)
      : id(Request::ID),
        needsLogin(std::is_same_v<Who, Player>),
        run([lambda = std::move(lambda)](Connection& connection, const PACKET_BASE& request) {
          if constexpr (std::is_same_v<Who, Player>)
            lambda(*connection.player, static_cast<const Request&>(request));
          else
            lambda(connection, static_cast<const Request&>(request));
        }) {}
};

struct Answer {
  template <class Lambda>
  explicit Answer(Lambda lambda) {
    add(AnyAnswer(std::move(lambda)));
  }
  static void add(AnyAnswer answer);
  static const AnyAnswer* find(int id);
};

// The path begins with its service, as in "/friend/GetRankList". One that ends with * answers all paths that
// begin like it, unless there is a longer one that fits.
struct WebAnswer {
  using Run = std::function<WebReply(const WebRequest&)>;
  using Paths = std::map<std::string, Run, std::less<>>;
  WebAnswer(std::string path, Run run);
  static const Paths& all();
};

// A moment at which every feature may do something: `const OnLogout leave{[](Player& player) { ... }};`.
template <class Tag, class... Arguments>
class Moment {
 public:
  explicit Moment(std::function<void(Arguments...)> action) { actions().push_back(std::move(action)); }
  static void tell(Arguments... arguments) {
    for (const auto& action : actions()) action(arguments...);
  }

 private:
  static auto& actions() {
    static std::vector<std::function<void(Arguments...)>> all;
    return all;
  }
};

// A client has connected to the game server, a chat server or the relay. Each of them speaks first.
using OnConnect = Moment<struct Connecting, Connection&>;
using OnDisconnect = Moment<struct Disconnecting, Connection&>;
// An account was furnished, also one of the other people. A feature adds the items that it needs to those of
// the account. A state that only the feature itself reads can be filled by its constructor instead.
using OnNewAccount = Moment<struct Furnishing, Player&>;
// The login is good. A feature fills in its records; what it sends here comes before them.
using OnUserInfo = Moment<struct Informing, Player&, P_GC_LOGIN_USER_INFO&>;
using OnLogin = Moment<struct LoggingIn, Player&>;  // after the user info
// The game connection has ended, or gives way to a second login.
using OnLogout = Moment<struct LoggingOut, Player&>;

}  // namespace servers
