#include "app/timed_records.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "core/time_manager.h"

namespace {

auto& records() {
  static std::vector<TimedRecord::Terms> all;
  return all;
}

struct AskedAt {
  std::vector<int64_t> times = std::vector<int64_t>(records().size());
};
int64_t& askedAt(size_t record) { return gameState<AskedAt>().times[record]; }

void ask(size_t record) {
  askedAt(record) = now();
  records()[record].ask();
}

// The servers may be late, or have nothing new yet. The longer a record is over, the more seldom it is asked for.
bool isDue(size_t record) {
  constexpr int64_t shortestWait = 5, longestWait = 600;
  const int64_t end = records()[record].end(), asked = askedAt(record);
  if (now() <= end) return false;
  return asked <= end || now() - asked > std::clamp(asked - end, shortestWait, longestWait);
}

const net::AfterLogin allAnew{net::LoginStep::clock,
                              [](const P_GC_LOGIN_USER_INFO&) { gameState<AskedAt>() = {}; }};

void askForDue() {
  for (size_t record = 0; record < records().size(); ++record) {
    if (!records()[record].isWanted()) {
      records()[record].forget();
      askedAt(record) = 0;
    } else if (isDue(record)) {
      ask(record);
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
      ask(place);
    });
}

engine::Routine keepRecordsFresh() {
  for (;; co_await engine::seconds(1)) askForDue();
}
