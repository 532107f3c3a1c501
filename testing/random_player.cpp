#include "testing/random_player.h"

#include <malloc.h>

#include "engine/device.h"
#include "engine/random.h"
#include "items/owned/inventory.h"
#include "net/messages/login.h"
#include "net/messages/match_turn.h"
#include "net/messages/observer.h"
#include "platform/desktop/back_end.h"
#include "servers/line_faults.h"
#include "servers/servers.h"
#include "servers/strict.h"
#include "testing/hold_ups.h"
#include "testing/pictures.h"
#include "widgets/text_input.h"

using engine::Object;
using engine::Ref;

namespace {

constexpr size_t stepsTold = 12;

const std::string texts[] = {
    "", "Fox", "0", "-1", "99999999999999999999", "여우 굴", "%s [FF0000] \" '", " ", std::string(300, 'w')};

int findings() { return testing::UnitTest::GetInstance()->current_test_info()->result()->total_part_count(); }

bool leadsToMatch(const Object& object) {
  constexpr std::string_view way[] = {"/btn_game_start", "/btn_01",        "/btn_02",
                                      "/btn_03",         "/test_mode/btn", "/btn_start"};
  return std::ranges::any_of(way, [path = object.path()](auto end) { return path.ends_with(end); });
}

// The least memory in use in the lobby, in MB, stretch by stretch: what stands open there comes on top of it.
class MemoryReadings {
 public:
  // From now on the allocator counts large blocks by themselves. Nearly all of them are pictures and sounds.
  MemoryReadings() {
    constexpr int large = 128 << 10;
    mallopt(M_MMAP_THRESHOLD, large);
  }
  void look() {
    const struct mallinfo2 now = mallinfo2();
    if (now.uordblks < least_.uordblks) least_ = now;
  }
  void endStretch() {
    const bool wasThere = least_.uordblks != SIZE_MAX;
    small += wasThere ? ' ' + std::to_string(least_.uordblks >> 20) : " -";
    large += wasThere ? ' ' + std::to_string(least_.hblkhd >> 20) : " -";
    taken += ' ' + std::to_string(engine::device::memory().used >> 20);
    least_ = nothing;
  }
  std::string small, large, taken;

 private:
  static constexpr struct mallinfo2 nothing{.uordblks = SIZE_MAX};
  struct mallinfo2 least_ = nothing;
};

// What the servers heard last of the player, who goes on with a match.
struct LastHeard {
  int logins = 0;
  int64_t turnAt = 0;
  int32_t seen = 0;  // the number of the last message of a watched match
};
const servers::OnRequest noted{[](servers::Connection& connection, const PACKET_BASE& request) {
  LastHeard& last = connection.servers.state<LastHeard>();
  last.logins += request.type == P_CG_LOGIN::ID;
  bool goesOn = request.type == P_CG_FINISH_TURN::ID;
  // Who watches has no turns, and asks for what follows the last message.
  if (request.type == P_CO_INGAME_DATA::ID) {
    const int32_t seen = request.as<P_CO_INGAME_DATA>().seq;
    goesOn = std::exchange(last.seen, seen) != seen;
  }
  if (goesOn) last.turnAt = connection.servers.clock.now();
}};

bool leavesMatch(const Object& object) { return object.path().find("btn_exit") != std::string::npos; }

}  // namespace

int RandomPlayer::fromEnvironment(const char* name, int otherwise) {
  const char* const given = std::getenv(name);
  return given != nullptr ? std::atoi(given) : otherwise;
}

void RandomPlayer::playAtRandom(uint64_t seed, int steps) {
  play(seed, 1, [&] { return steps-- > 0; });
}

void RandomPlayer::playAtLength(uint64_t seed, int minutes) {
  constexpr int mostFindings = 12;
  hasTime_ = true;
  const int64_t begin = servers().clock.now();
  const auto seconds = [&] { return int(servers().clock.now() - begin); };
  const auto played = [&] { return seconds() / 60; };
  constexpr int stretches = 6;
  // Records for tests would grow for as long as it plays.
  servers().options.remembers = false;
  MemoryReadings memory;
  play(seed, mostFindings, [&, next = 1]() mutable {
    desktop::recordCalls();
    if (scene() == SCENE_LOBBY) memory.look();
    if (seconds() >= next * minutes * 60 / stretches) {
      memory.endStretch();
      ++next;
    }
    return played() < minutes;
  });
  std::printf(
      "Seed %llu: %d minutes, %zu steps, %d logins, %d times in the lobby, %d in a match, %d of them to the "
      "end\n",
      static_cast<unsigned long long>(seed), played(), done_.size(), servers().state<LastHeard>().logins,
      visits_[SCENE_LOBBY], visits_[SCENE_GAME], matchesEnded_);
  std::printf("Megabytes in the lobby, sixth by sixth:%s; pictures and sounds:%s; taken from the system:%s\n",
              memory.small.c_str(), memory.large.c_str(), memory.taken.c_str());
}

void RandomPlayer::play(uint64_t seed, int mostFindings, const std::function<bool()>& goesOn) {
  chance_.seed(seed);
  engine::random::seed(seed);
  if (logsIn) servers().state<servers::Strict>().isLively = true;
  lastTurnAt_ = lastChoiceAt_ = lastMatchAt_ = servers().clock.now();
  try {
    for (int told = findings(); findings() < mostFindings && goesOn();) {
      step();
      seen_.note(world());
      watchProgress();
      for (const std::string& error : takeErrors()) {
        ADD_FAILURE() << "In the log: " << error;
        allowError(error);
      }
      if (std::exchange(told, findings()) != findings()) tellLastSteps(seed);
    }
  } catch (const testing::AssertionException&) {  // reported already
    tellLastSteps(seed);
  }
}

void RandomPlayer::tellLastSteps(uint64_t seed) {
  std::printf("PAVLEK_SEED=%llu found that after:\n", static_cast<unsigned long long>(seed));
  for (size_t i = done_.size() - std::min(done_.size(), stepsTold); i < done_.size(); ++i)
    std::printf("  %zu. %s\n", i + 1, done_[i].c_str());
  std::fflush(stdout);
  pictures::take("random_" + std::to_string(seed) + "_step_" + std::to_string(done_.size()));
}

// A dead end logs nothing. So it is noticed by the time in which nothing changes.
void RandomPlayer::watchProgress() {
  constexpr int64_t longestWithoutChoice = 90, longestTurn = 180;  // seconds
  const int64_t now = servers().clock.now();
  if (std::exchange(lastScene_, scene()) != scene()) {
    ++visits_[scene()];
    matchesEnded_ += staysInMatch_;
    staysInMatch_ = hasTime_ && scene() == SCENE_GAME && below(3) == 0;
  }
  if (scene() == SCENE_GAME) lastMatchAt_ = now;
  if (scene() != SCENE_GAME || !logsIn) lastTurnAt_ = now;
  lastTurnAt_ = std::max(lastTurnAt_, servers().state<LastHeard>().turnAt);
  if (now - lastTurnAt_ > longestTurn) giveUp("The match stands still", Where::current());
  if (now - lastChoiceAt_ > longestWithoutChoice) giveUp("Nothing can be tapped any more", Where::current());
}

void RandomPlayer::step() {
  if (doesFirst()) {
    lastChoiceAt_ = servers().clock.now();
    return;
  }
  const int roll = below(100);
  const auto isWelcome = [this](const Object& one) { return !staysInMatch_ || !leavesMatch(one); };
  if (world().quitting()) {
    done_.push_back("start again");
    restart();
  } else if (logsIn && !startsAsAWhole && scene() == SCENE_LOBBY && inventory()._skillCardList.empty()) {
    done_.push_back("log in again");  // a game that began at the lobby comes back without an account
    restart();
  } else if (roll < 1 && logsIn && !staysInMatch_ && (!hasTime_ || below(3) == 0)) {
    done_.push_back("lose the connection");
    servers().cut();
    follow();
  } else if (const Ref<Object> onward = wantsMatch() ? leastUsed(leadsToMatch) : nullptr) {
    use(*onward);
    pass(below(8));  // gives the game time to find the other players
  } else if (roll < (hasTime_ ? 6 : 12) && !staysInMatch_) {
    done_.push_back("back");
    back();
  } else if (const Ref<Object> object = roll < 95 ? leastUsed(isWelcome) : nullptr) {
    use(*object);
  } else {
    done_.push_back("wait");
    pass(2);
    lookOver(Where::current());
  }
}

// It does not always wait for servers that take their time.
void RandomPlayer::follow() {
  const bool isHasty = logsIn && servers::isStrict(servers()) && below(2) == 0;
  if (!isHasty) return Playing::follow(Where::current());
  pass(0.5);
  if (whatHoldsUp().empty()) lookOver(Where::current());  // panels may be on their way
}

// By chance alone it would never get through the screens before a match.
bool RandomPlayer::wantsMatch() {
  constexpr int64_t longestPause = 90;  // seconds
  return hasTime_ && servers().clock.now() - lastMatchAt_ > longestPause && below(3) != 0;
}

// The thing that was used least, so that the player gets on and does not walk in circles.
Ref<Object> RandomPlayer::leastUsed(const std::function<bool(const Object&)>& counts) {
  const sight::Objects choices = sight::reachable();
  if (!choices.empty()) lastChoiceAt_ = servers().clock.now();
  sight::Objects least;
  int fewest = INT_MAX;
  for (const Ref<Object>& one : choices) {
    if (!counts(*one)) continue;
    const int uses = uses_[one->path()];
    if (uses < fewest) {
      least.clear();
      fewest = uses;
    }
    if (uses == fewest) least.push_back(one);
  }
  return least.empty() ? nullptr : least[below(static_cast<int>(least.size()))];
}

// Taps its place without waiting for it, because people also tap things that are just disappearing.
void RandomPlayer::use(Object& object) {
  const std::string path = object.path();
  ++uses_[path];
  const engine::Vec2 place = sight::middleOf(object);
  const int roll = below(100);
  if (object.get<widget::TextInput>()) {
    const std::string& text = texts[below(std::size(texts))];
    done_.push_back("type \"" + text.substr(0, 20) + "\" into " + path);
    swipe(place, place, 0);
    engine::Input::get().type(text);
    frame();
    if (roll < 50) engine::Input::get().press(engine::Key::enter);
  } else if (roll < 10) {
    constexpr int farthest = 300;  // pixels
    done_.push_back("drag " + path);
    const float across = float(below(2 * farthest) - farthest), up = float(below(2 * farthest) - farthest);
    swipe(place, place + engine::Vec2(across, up), roll < 4 ? 1 : 0);
  } else if (roll < 18) {
    done_.push_back("tap twice " + path);
    swipe(place, place, 0);
    swipe(place, place, 0);
  } else {
    done_.push_back("tap " + path);
    swipe(place, place, 0);
  }
  follow();
}
