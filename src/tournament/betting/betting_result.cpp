// How a bet has gone.
#include "engine/clip.h"
#include "engine/world.h"
#include "items/icons/item_parts.h"
#include "tournament/betting/betting_args.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using Label = Bound<widget::Label>;

// Tells how a bet has gone in several steps. A tap leads to the next one.
class POPUP_lobby_popup_tournament_betting_result : public PopupWith<BettingResultArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] {
      step_ = std::max(step_, steps() - 1);
      start(next(), "next");
    });
    Set_CbClickBackBoard([this] { start(next(), "next"); });
    items::onTap(*tapArea_, *this, [this] { start(next(), "next"); });
    showLabels();
    play();
  }

 private:
  static constexpr int32_t payout = 3;  // the step at which what was won is counted over
  bool isWon() { return arg().rewardState == BettingResultArg::won; }
  bool isPoints() { return arg().rewardType == Define::ETournamentBettingType::LadderPoint; }
  int32_t steps() { return isWon() ? 4 : 2; }

  void showLabels() {
    const auto rate = text::format("{0:0.0}", arg().betRate);
    const auto plus = [](int64_t value) { return "+" + std::to_string(value); };
    origin_->setText(std::to_string(arg().originValue));
    for (const Label* label : {&pointRate_, &chipRate_}) (*label)->setText(rate);
    for (const Label* label : {&pointStake_, &chipStake_}) (*label)->setText(plus(arg().betValue));
    for (const Label* label : {&pointGain_, &chipGain_}) (*label)->setText(plus(arg().getValue));
    unused_->setText(plus(arg().unusedValue));
    lostUnused_->setText(plus(arg().getValue));  // all points that come back
  }

  engine::Pending play() {
    const std::string clip = std::string("lobby_popuop_betting_") + (isPoints() ? "lp_" : "coin_") +
                             (isWon() ? "success_0" : "fail_0") + std::to_string(step_);
    engine::ClipPlayer& clips = object().getOrAdd<engine::ClipPlayer>();
    clips.stop();
    return clips.run(clip);
  }

  engine::Routine next() {
    if (step_ >= steps()) co_return;  // the popup is closing
    ++step_;
    if (step_ == steps()) {
      co_await play();
      Close();
    } else {
      if (step_ == payout && isPoints()) start(countUp(), "countUp");
      play();
    }
  }

  // Counts the points that were won, and those that were not bet, over to the ladder points.
  engine::Routine countUp() {
    const auto left = [](int64_t value) { return (value > 0 ? "+" : "") + std::to_string(value); };
    for (double time = 0; step_ == payout;) {
      const double done = std::min(time, 1.0);
      const auto rest = [done](int64_t value) { return value - static_cast<int64_t>(double(value) * done); };
      const int64_t gain = arg().getValue, unused = arg().unusedValue;
      pointGain_->setText(left(rest(gain)));
      unused_->setText(left(rest(unused)));
      origin_->setText(std::to_string(arg().originValue + gain + unused - rest(gain + unused)));
      if (time > 1) co_return;
      co_await engine::nextFrame();
      time += engine::World::current().time.frame;
    }
  }

  int32_t step_ = 1;
  items::Part tapArea_{this, "bg_black"};
  Label origin_{this, "betting/lp_betting/success/lp_betting/lp_info/money/num_label"},
      pointRate_{this, "betting/lp_betting/success/lp_betting/grid/grid_01/dividend_rate/bg/label_num"},
      pointStake_{this, "betting/lp_betting/success/lp_betting/grid/grid_01/betting/bg/label_num"},
      pointGain_{this, "betting/lp_betting/success/lp_betting/grid/grid_02/get/bg/label_num"},
      unused_{this, "betting/lp_betting/success/lp_betting/grid/grid_02/unused/bg/label_num"},
      lostUnused_{this, "betting/lp_betting/fail/lp_betting/unused/bg/label_num"},
      chipRate_{this, "betting/coin_betting/success/coin_betting/grid/grid_01/dividend_rate/bg/label_num"},
      chipStake_{this, "betting/coin_betting/success/coin_betting/grid/grid_01/betting/bg/label_num"},
      chipGain_{this, "betting/coin_betting/success/coin_betting/grid/grid_02/get/bg/label_num"};
};
const Popup<POPUP_lobby_popup_tournament_betting_result> registered{
    "POPUP_lobby_popup_tournament_betting_result"};

}  // namespace
