/*
 * Plays whole matches between two players who answer by chance, and checks that the match on show
 * agrees with the server. playMatch builds a Table from a seed and steps it frame by frame.
 * Whenever everything has been played back, the Table compares both sides and then, unless the
 * match is shown, answers what the server is waiting for. A Bank follows the messages to check
 * that no money appears or disappears. The first mistake is kept and handed back with the result,
 * which playHeadless turns into output and an exit code.
 */
#include "match/local/headless.h"

#include <charconv>
#include <cstdio>

#include "app/game_global.h"
#include "engine/app.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/local/dummy_server.h"
#include "match/local/local_match.h"
#include "net/messages/match_money.h"

namespace {

// Where the money is that no player has. What is paid has to arrive somewhere.
class Bank {
 public:
  // Has to be called once the players are there with their starting money, since the sum taken
  // here is what all later ones are measured against.
  void watch(ingame_main& main) {
    main_ = &main;
    brought_ = owned();
    watching_ += main.played.listen([this](const PACKET_GAME_BASE& message) { count(message); });
    for (const auto& player : main._players)  // bets
      watching_ += player->msgUpdateVey.listen([this](const Player&, int64_t change) { held_ -= change; });
  }
  // Stays 0 as long as the players' money and the bank's add up to the sum at the start. A tax of
  // 100'000 lowers owned() and raises held_ by the same amount.
  int64_t missing() const { return brought_ - owned() - held_; }

 private:
  int64_t owned() const {
    int64_t sum = 0;
    for (const auto& player : main_->_players) sum += player->PlayMoney + player->VeyMoney;
    return sum;
  }
  // Counts what leaves the players or comes to them from outside. Tolls and loans need no case,
  // because they move money between players or between a player's balance and reserve. held_ may
  // go below 0, as lotto money comes from nowhere else.
  void count(const PACKET_GAME_BASE& message) {
    switch (message.type) {
      case P_GC_PAY_TAX::ID:
        held_ += message.as<P_GC_PAY_TAX>().curAmount;
        break;
      case P_GC_PAY_PRISON_BREAK_CHARGE::ID:
        held_ += message.as<P_GC_PAY_PRISON_BREAK_CHARGE>().charge;
        break;
      case P_GC_MOVE_MONEY::ID:  // to the money box
        held_ += message.as<P_GC_MOVE_MONEY>().amount;
        break;
      case P_GC_GET_REWARD::ID:
        held_ -= message.as<P_GC_GET_REWARD>().amount;
        break;
      case P_GC_LOTTO::ID:
        held_ -= message.as<P_GC_LOTTO>().lottoMoney;
        break;
      default:
        break;
    }
  }

  const ingame_main* main_ = nullptr;
  int64_t brought_ = 0, held_ = 0;
  engine::Subscriptions watching_;
};

class Table {
 public:
  Table(uint64_t seed, bool isShown) : isShown_(isShown) {
    // Errors in the log count as mistakes of the match. The listener holds this, so the destructor
    // has to remove it.
    listener_ = engine::addLogListener([this](const engine::LogEntry& entry) {
      if (entry.kind >= engine::LogKind::error) note("the log says: " + entry.text);
    });
    // Seeded before the match is set up, so that random choices made during the setup repeat as
    // well.
    engine::random::seed(seed);
    GameGlobal::DoReset();
    if (isShown) {
      beginLocalMatch(localMatch(LocalMatchKind::demo));
      // The scene needs some frames to load, and until then the match may not exist or may not be
      // ready.
      while (!main_ || !main_->_isLoadEnd) {
        world_.frame(frame());
        main_ = world_.findComponent<ingame_main>().get();
      }
      server_ = world_.findComponent<dummy_server>().get();
    } else {
      GameGlobal::Instance().localMatch.emplace();
      engine::Object& place = engine::Object::create("MainMessage");
      server_ = &place.add<dummy_server>();
      main_ = &place.add<ingame_main>();
      main_->LoadGamePlayData();
    }
    bank_.watch(*main_);
  }
  ~Table() { engine::removeLogListener(listener_); }

  // Goes on until all has been played, and then answers.
  void step() {
    world_.frame(frame());
    // The server is ahead while messages are still being played back, so comparing now would
    // report differences that are about to vanish.
    if (!main_->isIdle() || main_->_curDirectionPlayCount > 0) return;
    compare();
    if (!isShown_) answer();
  }

  // The server decides the end first; waiting for idleness lets the last messages be played before
  // the result is read.
  bool isOver() const { return server_->IsOver() && main_->isIdle(); }

  HeadlessMatch result() const {
    const Player* winner = main_->GetPlayer(server_->Winner());
    std::string line =
        (winner ? winner->NickName() : "nobody") + " wins after " + std::to_string(turns_) + " turns;";
    for (const auto& player : main_->_players)
      line += " " + player->NickName() + " has " + std::to_string(player->PlayMoney) + " and " +
              std::to_string(player->VeyMoney) + " in reserve;";
    // Each part ends in a semicolon, and the last one becomes the full stop.
    line.back() = '.';
    return {server_->Winner(), turns_, line, mistakes_};
  }

 private:
  double frame() const { return isShown_ ? 0.04 : 1.0 / 60; }
  static bool yes() { return engine::random::range(0, 2) == 1; }

  void answer() {
    using Waiting = dummy_server::Waiting;
    switch (server_->waiting()) {
      case Waiting::roll:
        // Counts rolls, so rolling again after doubles counts as another turn.
        ++turns_;
        return server_->DiceProcess();
      case Waiting::prison:
        return server_->PrisonBreakResultProcess(yes());
      case Waiting::loan:
        return server_->LoanResultProcess(yes());
      case Waiting::buyout:
        // The server ignores an answer about any other block than the one it asked about.
        return server_->BuyoutResultProcess(yes(), server_->AskedAbout());
      case Waiting::betting:
        // Takes the second bet or none, so the first bet by itself doesn't come up in these
        // answers.
        return server_->BettingResultProcess(yes() ? 2 : 0, server_->AskedAbout());
      case Waiting::crossBlock:
        // May say yes to an offer that was sent disabled; with no city to act on, the server then
        // does nothing.
        return server_->CrossBlockProcess(yes());
      default:
        return;
    }
  }

  // Whatever the server knows, the match has to show.
  void compare() {
    if (const int64_t missing = bank_.missing()) note(std::to_string(missing) + " of the money is missing");
    for (const auto& player : main_->_players) {
      const USER_PLAY_INFO& told = server_->infoOf(player->PlayerID());
      const std::string who = "player " + std::to_string(player->PlayerID());
      expect(who + "'s money", told._playMoney, player->PlayMoney);
      expect(who + "'s Vey", told._veyMoney, player->VeyMoney);
      expect(who + "'s block", told._currentBlockId, player->CurrentBlockId());
      expect(who + "'s take-overs", told._buyoutCount, player->GetBuyoutCount());
      expect(who + "'s turns in prison", told._prisonRemainedCount, player->PrisonRemainedCount());
      expect(who + "'s bankruptcy", told._isBankrup, player->Bankruptcy);
    }
    for (const Block& block : server_->Board()) {
      const ingame_main::Block& shown = main_->ExpectBlock(block.GetId());
      const std::string which = "block " + std::to_string(block.GetId());
      expect(which + "'s owner", block.GetOwner(), shown.Owner());
      // The server's grade may be below 0, where the match shows 0.
      expect(which + "'s grade", std::max(block.GetGrade(), 0), shown.Grade());
      if (shown.Grade() > 0)
        expect(which + "'s toll", block.CurrentToll(), main_->GetBlockCurrentToll(&shown));
    }
  }

  void expect(const std::string& what, int64_t server, int64_t client) {
    if (server != client)
      note(what + " is " + std::to_string(server) + " for the server and " + std::to_string(client) +
           " for the client");
  }
  void note(const std::string& mistake) {
    // Later differences often follow from the first, so that is the one worth reporting.
    if (mistakes_.empty()) mistakes_ = "After turn " + std::to_string(turns_) + ' ' + mistake;
  }

  const bool isShown_;
  engine::World world_;
  Bank bank_;
  int listener_ = 0;
  ingame_main* main_ = nullptr;
  dummy_server* server_ = nullptr;
  int32_t turns_ = 0;
  std::string mistakes_;
};

}  // namespace

HeadlessMatch playMatch(uint64_t seed, bool isShown) {
  Table table(seed, isShown);
  constexpr int longest = 100'000;  // frames; a match takes some hundreds
  for (int frame = 0; frame < longest && !table.isOver(); ++frame) table.step();
  HeadlessMatch match = table.result();
  // Added to a mistake found earlier, which may explain why there is no end.
  if (!table.isOver()) match.mistakes += "The match does not end";
  return match;
}

uint64_t parseSeed(const std::string& text) {
  uint64_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // from_chars stops at the first character that isn't a digit, so "7x" leaves end before the
  // closing zero and is refused. An empty text, a minus sign or a number too large for 64 bits
  // gives an error.
  if (error != std::errc() || *end != 0) throw std::invalid_argument("--seed takes a number");
  return number;
}

// Returns nothing if no headless match was asked for, so that the caller can go on as usual. The
// result is 0 for a match without mistakes and 1 otherwise, with the mistakes on stderr.
std::optional<int> playHeadless(const engine::AppOptions& options) {
  const auto seed = std::ranges::find(options.rest, "--seed");
  const bool hasScreen = std::ranges::count(options.rest, "--match") != 0;
  if (seed == options.rest.end() || !options.headless || hasScreen) return {};

  // With --seed as the last word there is no number to read, and the empty text makes parseSeed
  // throw.
  const HeadlessMatch match = playMatch(parseSeed(seed + 1 == options.rest.end() ? "" : seed[1]));
  std::puts(match.line.c_str());
  if (match.mistakes.empty()) return 0;
  std::fprintf(stderr, "%s\n", match.mistakes.c_str());
  return 1;
}
