#include "app/timed_records.h"

#include "app/match_entry.h"
#include "core/game_state.h"
#include "core/pauses.h"
#include "core/time_manager.h"
#include "core/tomorrow.h"
#include "engine/cause.h"
#include "net/game/questions.h"
#include "net/game/wire.h"

namespace {

auto& records() {
  static std::vector<TimedRecord::Terms> all;
  return all;
}

struct Asked {
  net::Questions questions;
  int64_t nextAt = 0;
  Pauses pauses{5, 1800};
  bool isOver = false;
  int64_t runsSince = 0, noneAt = 0;
};
struct AllAsked {
  std::vector<Asked> records = std::vector<Asked>(::records().size());
};
Asked& asked(size_t record) { return gameState<AllAsked>().records[record]; }

void ask(size_t record) {
  Asked& last = asked(record);
  last.questions = net::Questions(records()[record].ask);
  last.nextAt = now() + std::lround(last.pauses.next());
  if (last.nextAt < tomorrow()) return;
  last.nextAt = tomorrow();  // with which most seasons begin
  last.pauses = Asked().pauses;
}

// The servers may be late, and tell an end that is there at once or over. So all begins anew only with a record that
// lasts for a while.
bool isDue(size_t record) {
  Asked& last = asked(record);
  const int64_t end = records()[record].end();
  const bool isAnswered = last.questions.areAnswered();
  if (isAnswered) last.questions = {};
  if (now() <= end) {
    if (last.runsSince == 0) last.runsSince = now();
    if (now() - last.runsSince >= TimeManager::MIN_SEC)
      last = {.questions = last.questions, .runsSince = last.runsSince};
    return false;
  }
  const bool hasRun = std::exchange(last.runsSince, 0) > 0;
  if (hasRun && end > 0 && !std::exchange(last.isOver, true)) records()[record].over();
  const bool isNone = end <= 0 && end != TimedRecord::missing;
  if (isAnswered && isNone) last.nextAt = countsUntil(last.noneAt);
  return !last.questions.areOpen() && now() >= last.nextAt;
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
      const engine::Because why(engine::Cause::again);
      ask(record);
    }
  }
}

// The match tells of some records at its end, and no lobby has asked for them.
const net::AfterLogin beforeAMatch{net::LoginStep::autoMatchOff, [](const P_GC_LOGIN_USER_INFO&) {
                                     if (matchEntry().isContinueGame) askForDue();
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
