// A match on the server goes on while the program is in the background.
#include "app/game_global.h"
#include "engine/world.h"
#include "match/core/catching_up.h"
#include "match/core/ingame_main.h"
#include "match/core/match_requests.h"
#include "match/core/match_views.h"

namespace {

class MatchPause : public engine::Component {
 public:
  void paused(bool isPause) override {
    const auto match = ingame_main::of(*this);
    if (!match || match->_isGameEnd || !match->server().isOnline() || global().isObserverMode) return;
    NetworkProcess::Send_CG_APPLICATION_PAUSE(isPause);
    if (isPause) pausedAt_ = engine::realTime();
    isBack_ = !isPause;
  }

  // No frame passes in the background, so only the first one after it knows how long that was.
  void update() override {
    constexpr double longEnough = 3, toHearOfTurns = 1;  // seconds
    engine::Time& time = engine::World::current().time;
    if (isBack_ && pausedAt_) {
      if (time.real - *pausedAt_ > longEnough) {
        time.scale = catchingUp;
        hearsUntil_ = time.real + toHearOfTurns;
      }
      isBack_ = false;
      pausedAt_.reset();
    }
    // What was missed comes in one by one: the first turn passes for the newest until the next one is heard of.
    if (time.real < hearsUntil_ && !showsNewestTurn()) time.scale = catchingUp;
  }

 private:
  bool showsNewestTurn() const {
    const auto match = ingame_main::of(*this);
    return match->_remainedCycle == match->_serverRemainedCycle &&
           match->_currentTurnUserId == match->_serverCurPlayerID;
  }

  std::optional<double> pausedAt_;
  bool isBack_ = false;
  double hearsUntil_ = 0;
};
const MatchView<MatchPause> view{ViewOrder::pause};

}  // namespace
