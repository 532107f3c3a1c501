#include "app/timed_records.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "core/time_manager.h"
#include "net/game/network_manager.h"

namespace {

auto& records() {
  static std::vector<TimedRecord::Terms> all;
  return all;
}

constexpr int64_t shortestWait = 5, longestWait = 600;

struct Asked {
  static constexpr int64_t notYet = std::numeric_limits<int64_t>::max();
  int64_t first = notYet;  // since the record is missing
  int64_t last = 0;        // or when it was still known
  bool wasKnown = false;   // then, and it has not been asked for since
  int64_t askedAt = 0;
  int64_t pause = 0;  // before the next time; some servers tell an end that is there at once
};
struct AllAsked {
  std::vector<Asked> records = std::vector<Asked>(::records().size());
};
Asked& asked(size_t record) { return gameState<AllAsked>().records[record]; }

void noteAsked(size_t record) {
  Asked& times = asked(record);
  const bool isSoon = now() - times.askedAt < times.pause + TimeManager::MIN_SEC;
  times.pause = isSoon ? std::min(times.pause + shortestWait, longestWait) : 0;
  times.askedAt = now();
  times.last = now();
  times.wasKnown = false;
  times.first = std::min(times.first, now());
}

// The servers may be late, refuse, or have nothing new yet. The longer a record is over or unknown, the more
// seldom it is asked for.
bool isDue(size_t record) {
  const int64_t end = records()[record].end();
  Asked& times = asked(record);
  if (now() <= end) {
    times.first = Asked::notYet, times.last = now(), times.wasKnown = true;
    return false;
  }
  if (now() - times.askedAt < times.pause) return false;
  if (times.last <= end || times.wasKnown) return true;  // what is called off ends before its time
  const int64_t missingSince = end > 0 ? end : times.first;
  return now() - times.last > std::clamp(times.last - missingSince, shortestWait, longestWait);
}

const net::AfterLogin allAnew{net::LoginStep::clock,
                              [](const P_GC_LOGIN_USER_INFO&) { gameState<AllAsked>() = {}; }};

void askForDue() {
  if (!net::isConnected()) return;  // the next login asks for all
  for (size_t record = 0; record < records().size(); ++record) {
    if (!records()[record].isWanted()) {
      records()[record].forget();
      asked(record) = {};
    } else if (isDue(record)) {
      noteAsked(record);
      NetworkManager::Instance().askUnnoticed(records()[record].ask);
    }
  }
}

// The match tells of some records at its end, and no lobby has asked for them.
const net::AfterLogin beforeAMatch{net::LoginStep::autoMatchOff, [](const P_GC_LOGIN_USER_INFO&) {
                                     if (global().isContinueGame) askForDue();
                                   }};

}  // namespace

TimedRecord::TimedRecord(Terms terms) {
  const size_t place = records().size();
  records().push_back(terms);
  if (terms.login)
    net::AfterLogin(*terms.login, [place](const P_GC_LOGIN_USER_INFO&) {
      records()[place].forget();
      noteAsked(place);
      NetworkManager::Instance().askByItself(records()[place].ask);
    });
}

engine::Routine keepRecordsFresh() {
  for (;; co_await engine::seconds(1)) askForDue();
}
