#include "app/timed_records.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "core/scattered.h"
#include "core/time_manager.h"
#include "net/game/network_manager.h"
#include "net/web/web_network_mgr.h"

namespace {

auto& records() {
  static std::vector<TimedRecord::Terms> all;
  return all;
}

struct Asked {
  int64_t at = 0, pause = 0;  // the pause before the next time
};
struct AllAsked {
  std::vector<Asked> records = std::vector<Asked>(::records().size());
};
Asked& asked(size_t record) { return gameState<AllAsked>().records[record]; }

// The servers may be late, refuse, or have nothing new yet. The longer a record is over or unknown, the more
// seldom it is asked for.
void noteAsked(size_t record) {
  constexpr int64_t shortest = 5, longest = 600;
  const int64_t end = records()[record].end(), overFor = end > 0 ? now() - end : 0;
  Asked& last = asked(record);
  const int64_t pause = std::clamp(std::max(2 * last.pause, overFor), shortest, longest);
  last = {.at = now(), .pause = std::lround(scattered(static_cast<float>(pause)))};
}

// Some servers tell an end that is there at once, so only what lasts is asked for without a pause once it is over, or
// called off.
bool isDue(size_t record) {
  Asked& last = asked(record);
  if (now() > records()[record].end()) return now() >= last.at + last.pause;
  if (now() > last.at + TimeManager::MIN_SEC) last.pause = 0;
  return false;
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
      NetworkManager::Instance().askUnnoticed([record] { web::askOnce(records()[record].ask); });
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
