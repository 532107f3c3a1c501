#include "testing/random_player.h"

#include "net/messages/hardcore.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "net/messages/rankings.h"
#include "servers/offers.h"
#include "servers/stamps.h"
#include "servers/strict.h"

namespace {

TEST_F(RandomPlayer, FindsNothingWrong) {
  playAtRandom(fromEnvironment("PAVLEK_SEED", 1), fromEnvironment("PAVLEK_STEPS", 150));
}

// An account's number and luck follow from its token, which no two runs share. Here they follow from its turn.
struct Guests {
  std::map<std::string, size_t> turns;  // by token
  static servers::WebReply signIn(servers::WebRequest request) {
    std::string& token = request.fields["access_token"];
    auto& turns = request.servers.state<Guests>().turns;
    token = std::to_string(turns.try_emplace(token, turns.size()).first->second);
    return servers::WebAnswer::all().at(request.path)(request);
  }
};

// From the logos on, so that it signs in as a person does and gets back in after a lost connection.
struct LongWalk : RandomPlayer {
  LongWalk() {
    using enum servers::AccountKind;
    startsAsAWhole = true;
    account = std::array{newPlayer, sample, hoarder}[seed % 3];
    language = seed % 2 == 0 ? "kr" : "en";
  }
  // With strict servers it begins half a minute before a day, a week and a month end.
  void SetUp() override {
    constexpr int64_t endOfMay = 1780271970;  // a Sunday
    if (servers::isStrict(servers())) {
      servers().clock.set(endOfMay);
      servers().state<servers::Strict>().isLively = true;
      servers().state<servers::DailyLife>().isOn = true;
      servers().state<servers::OfferPause>().isOver = true;
    }
    servers().replace("/login/LoginProcess", Guests::signIn);
    RandomPlayer::SetUp();
  }
  template <class... Requests>
  void delay(double seconds) {
    (servers().delay<Requests>(seconds), ...);
  }
  const unsigned seed = fromEnvironment("PAVLEK_SEED", 1);
};

TEST_F(LongWalk, FindsNothingWrong) {
  // What takes its time can be overtaken by the next tap.
  if (seed % 4 == 0)
    delay<P_CG_REFRESH_LADDER_RANK_SCHEDULE, P_CG_USER_HARDCORE_INFO, P_CG_USER_HARDCORE_EQUIP_INFO,
          P_CG_AUTO_MATCH, P_CG_LEAVE_MATCH, P_CG_TESTMODE_MATCH, P_CG_LOADING_SUCCESS, P_CG_EXIT_PLAY>(3);
  playAtLength(seed, fromEnvironment("PAVLEK_MINUTES", 3));
  std::string names;
  for (const std::string& name : neverSeen()) names += ' ' + name;
  std::printf("The random player never saw:%s\n", names.c_str());
}

}  // namespace
