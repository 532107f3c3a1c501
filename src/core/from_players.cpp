#include "core/from_players.h"

#include "core/game_state.h"
#include "core/mlog.h"
#include "engine/world.h"

namespace {

struct ThisMinute {
  double begin = 0;  // real time
  std::map<std::pair<std::string_view, int64_t>, int> counts;
};

}  // namespace

bool fromPlayer(int64_t account, std::string_view kind, int mostAMinute) {
  constexpr double minute = 60;
  auto& now = gameState<ThisMinute>();
  if (engine::realTime() - now.begin >= minute) now = {engine::realTime(), {}};
  int& count = now.counts[{kind, account}];
  if (count > mostAMinute) return false;
  if (++count <= mostAMinute) return true;
  MLog::LogWarning("More than " + std::to_string(mostAMinute) + " a minute are not taken: " +
                   std::string(kind) + (account == 0 ? "" : " of " + std::to_string(account)));
  return false;
}
