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
    constexpr double longEnough = 3;  // seconds
    if (!isBack_ || !pausedAt_) return;
    engine::Time& time = engine::World::current().time;
    if (time.real - *pausedAt_ > longEnough) time.scale = catchingUp;
    isBack_ = false;
    pausedAt_.reset();
  }

 private:
  std::optional<double> pausedAt_;
  bool isBack_ = false;
};
const MatchView<MatchPause> view{ViewOrder::pause};

}  // namespace
