#include <unistd.h>

#include <boost/system/system_error.hpp>
#include <cstdio>
#include <random>

#include "core/time_manager.h"
#include "engine/lasting_clock.h"
#include "engine/log.h"
#include "engine/numbers.h"
#include "servers/match/room_numbers.h"
#include "servers/national_war.h"
#include "servers/offers.h"
#include "servers/servers.h"
#include "servers/strict.h"
#include "servers/tournament.h"

namespace {

using servers::AccountKind;

constexpr auto help = R"(Stand-ins for Pavlek's servers. Prints their address, for ./play --server ADDRESS.

--account sample|new|returning|hoarder|none  what a player gets who signs in for the first time; none: no user yet
--contest cup|league|final         which tournament comes first; the others follow
--season war|battle|arena|restrict which season of the national war is fought from the start; the others follow
--seed N                           other people, and chance that repeats; without it each run has another
--port N                           of the address; without it a free one
--try-port N                       that port if it is free
--with PID                         ends with its parent, which has that process number)";

constexpr double longestWait = 0.01;  // seconds; a timer can be late by as much

struct Switches {
  servers::Options options{.remembers = false};
  servers::Contest contest = servers::Contest::cup;
  std::optional<int32_t> season;  // of war_mode
  bool hasSeed = false;
  bool takesAnyPort = false;
  pid_t parent = 0;
};

template <class Value>
Value named(const std::string& kind, const std::string& name, const std::map<std::string, Value>& all) {
  const auto found = all.find(name);
  if (found == all.end()) throw std::invalid_argument("unknown " + kind + ' ' + name);
  return found->second;
}

uint64_t number(const std::string& text, uint64_t most) {
  const auto value = engine::toNumber<uint64_t>(text);
  if (!value || *value > most)
    throw std::invalid_argument(text + " is no number up to " + std::to_string(most));
  return *value;
}

using Option = void (*)(Switches& switches, const std::string& value);
const std::map<std::string, Option> options{
    {"--account",
     [](Switches& switches, const std::string& name) {
       switches.options.account = named<AccountKind>("kind of account", name,
                                                     {{"sample", AccountKind::sample},
                                                      {"new", AccountKind::newPlayer},
                                                      {"returning", AccountKind::returning},
                                                      {"hoarder", AccountKind::hoarder},
                                                      {"none", AccountKind::noUser}});
     }},
    {"--contest",
     [](Switches& switches, const std::string& name) {
       using servers::Contest;
       switches.contest = named<Contest>(
           "contest", name, {{"cup", Contest::cup}, {"league", Contest::league}, {"final", Contest::finals}});
     }},
    {"--season",
     [](Switches& switches, const std::string& name) {
       switches.season = named<int32_t>("season", name,
                                        {{"war", war_mode::SINGLE},
                                         {"battle", war_mode::FACTION_BATTLE},
                                         {"arena", war_mode::MATCHUP_ARENA},
                                         {"restrict", war_mode::SINGLE_RESTRICT}});
     }},
    {"--seed",
     [](Switches& switches, const std::string& value) {
       switches.options.seed = number(value, UINT64_MAX);
       switches.hasSeed = true;
     }},
    {"--port",
     [](Switches& switches, const std::string& value) {
       switches.options.port = static_cast<uint16_t>(number(value, UINT16_MAX));
       switches.takesAnyPort = false;
     }},
    {"--try-port",
     [](Switches& switches, const std::string& value) {
       switches.options.port = static_cast<uint16_t>(number(value, UINT16_MAX));
       switches.takesAnyPort = true;
     }},
    {"--with", [](Switches& switches, const std::string& value) {
       switches.parent = static_cast<pid_t>(number(value, INT32_MAX));
     }}};

Switches parse(const std::vector<std::string>& words) {
  Switches switches;
  for (size_t i = 0; i < words.size(); i += 2) {
    const std::string& name = words[i];
    const std::string value = i + 1 < words.size() && !words[i + 1].starts_with("--") ? words[i + 1] : "";
    if (!options.contains(name)) throw std::invalid_argument("unknown option " + name);
    if (value.empty()) throw std::invalid_argument(name + " needs a value");
    options.at(name)(switches, value);
  }
  return switches;
}

std::unique_ptr<servers::Servers> open(Switches switches) {
  try {
    return std::make_unique<servers::Servers>(switches.options);
  } catch (const boost::system::system_error& problem) {
    const int port = switches.options.port;
    if (port == 0) throw;
    if (!switches.takesAnyPort)
      throw std::runtime_error("Port " + std::to_string(port) + " cannot be opened: " +
                               problem.code().message() + ". --try-port takes a free one then.");
  }
  switches.options.port = 0;
  return std::make_unique<servers::Servers>(switches.options);
}

bool hasNewLuck = false;
const servers::OnLogin begin{[](servers::Player& player) {
  if (hasNewLuck) player.chance = servers::Chance(std::random_device()());
}};

void run(Switches switches) {
  using namespace std::chrono;
  switches.options.now = system_clock::to_time_t(system_clock::now());
  TimeManager::SetUTCStandard(switches.options.now);  // the tables ask it what is open
  const auto opened = open(switches);
  servers::Servers& all = *opened;
  all.state<servers::OfferPause>().isOver = true;
  all.state<servers::Strict>().isLively = true;
  if (switches.contest != servers::Contest::cup) servers::ContestTurn::give(all, switches.contest);
  // People and what everybody owns stay the same, but neither the dice nor the draws.
  hasNewLuck = !switches.hasSeed;
  if (hasNewLuck) all.state<servers::RoomNumbers>().last = std::random_device()() % 1'000'000;
  if (switches.season) {
    auto& war = all.state<servers::NationalWar>();
    war.mode = *switches.season;
    war.enter(war_state::start);
  }
  std::printf("%s\n", all.address().c_str());
  std::fflush(stdout);

  auto last = engine::LastingClock::now();
  while (switches.parent == 0 || getppid() == switches.parent) {
    all.wait(longestWait);
    const auto now = engine::LastingClock::now();
    all.step(duration<double>(now - std::exchange(last, now)).count());
    TimeManager::SetUTCStandard(all.clock.now());
    engine::deliverLog();
  }
}

}  // namespace

int main(int argc, char** argv) {
  try {
    const std::vector<std::string> words(argv + 1, argv + argc);
    if (std::ranges::count(words, "--help") != 0)
      std::puts(help);
    else
      run(parse(words));
    return 0;
  } catch (const std::invalid_argument& problem) {
    std::fprintf(stderr, "%s\n", problem.what());
    return 2;
  } catch (const std::exception& problem) {
    std::fprintf(stderr, "%s\n", problem.what());
    return 1;
  }
}
