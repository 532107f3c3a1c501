#include "tournament/betting/betting_popup.h"

#include "core/time_manager.h"
#include "rules/event_times.h"
#include "ui/wait_lock.h"

namespace {

std::string timeText(int64_t seconds) { return util::GetRemainTime(seconds, "SKILL_EVENT_TIME"); }

// Covers the screen until the answer has come.
template <class Told>
engine::Task<bool> awaitInfo(net::Sent sent) {
  const WaitLock lock;
  co_return (co_await reply<Told>(sent)).has_value();
}

}  // namespace

template <class Told>
void BettingPopup::hearInfo() {
  on<Told>(*this, [this](const Told&) {
    if (isAsking_ && !hasBet_) PopupManager::ShowToastID("tounament_betting_refresh");
    Refresh();
  });
}

void BettingPopup::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  items::onTap(*charge_, *this, [this] {
    if (const auto purse = BettingPurse::of(mode())) purse->charge();
  });
  hearInfo<P_GC_TOURNAMENT_ROUND_BETTING_INFO>();
  hearInfo<P_GC_TOURNAMENT_WINNER_BETTING_INFO>();
  hearInfo<P_GC_TOURNAMENT_WINLOSE_BETTING_INFO>();
  const auto charged = [this](const auto&) { SetBettingPool(); };
  on<P_GC_TOURNAMENT_ROUND_BETTING_CHARGE>(*this, charged);
  on<P_GC_TOURNAMENT_WINNER_BETTING_CHARGE>(*this, charged);
  on<P_GC_TOURNAMENT_WINLOSE_BETTING_CHARGE>(*this, charged);
  const auto placed = [this](const auto&) {
    hasBet_ = true;
    Refresh();
    RequestBettingInfo();
  };
  on<P_GC_TOURNAMENT_ROUND_BET>(*this, placed);
  on<P_GC_TOURNAMENT_WINNER_BET>(*this, placed);
  on<P_GC_TOURNAMENT_WINLOSE_BET>(*this, placed);
  Refresh();
  if (isOpen()) RequestBettingInfo();
}

void BettingPopup::Refresh() {
  SetBettingPool();
  if (BettingPurse::of(mode())) draw();
  restart(CoRefreshTime(), "CoRefreshTime");
  restart(UpdateMatchTimeRefresh(), "UpdateMatchTimeRefresh");
}

void BettingPopup::RequestBettingInfo() {
  if (!isAsking_) start(request(), "RequestBettingInfo");
}

engine::Routine BettingPopup::request() {
  isAsking_ = true;
  bool isTold = false;
  using namespace NetworkProcess;
  if (mode() == Mode::Round)
    isTold = co_await awaitInfo<P_GC_TOURNAMENT_ROUND_BETTING_INFO>(Send_CG_TOURNAMENT_ROUND_BETTING_INFO());
  else if (mode() == Mode::Winner)
    isTold =
        co_await awaitInfo<P_GC_TOURNAMENT_WINNER_BETTING_INFO>(Send_CG_TOURNAMENT_WINNER_BETTING_INFO());
  else if (mode() == Mode::Winlose)
    isTold =
        co_await awaitInfo<P_GC_TOURNAMENT_WINLOSE_BETTING_INFO>(Send_CG_TOURNAMENT_WINLOSE_BETTING_INFO());
  isAsking_ = hasBet_ = false;
  if (!isTold) Refresh();  // the bets may have ended meanwhile, which closes the popup
}

void BettingPopup::SetBettingPool() {
  const auto purse = BettingPurse::of(mode());
  const bool usesPoints = purse && purse->usesPoints(), usesChips = purse && purse->usesChips();
  goLpIcon_->setActive(usesPoints);
  goCheeringIcon_->setActive(usesChips);
  lblPoolPoint_->setText(purse ? betAmountText(purse->left()) : "");
  const Refusal refusal = purse ? purse->whyNotTakePart() : Refusal();
  plus_->setActive(!refusal);
  if (refusal)
    lblBottomDesc_->setText(refusal.message);
  else if (usesPoints || usesChips)
    lblBottomDesc_->setText(text::of(usesPoints ? "betting_lppopup_desc" : "betting_chippopup_desc"));
}

Refusal BettingPopup::whyNotWatch() const {
  return state() == State::WaitResult ? Refusal() : Refusal::toast("cannot_observation_time");
}

engine::Routine BettingPopup::CoRefreshTime() {
  const State::Type state = this->state();
  if (state == State::NotOpen || state == State::ResultTime) {
    PopupManager::ShowToastID(state == State::ResultTime ? "result_betting" : "close_betting");
    Close();
    co_return;
  }
  const bool takesBets = state == State::BettingTime;
  lblSchedule_->setText(text::of(takesBets ? "bet_endtime" : "bet_resulttime"));
  while (this->state() == state) {
    const BettingTimes times = Info::scheduled(mode());
    const int64_t end = takesBets ? times.startEnd : times.resultBegin;
    lblTime_->setText(timeText(std::max<int64_t>(end - now(), 0)));
    co_await engine::realSeconds(1);
  }
  RequestBettingInfo();
}

engine::Routine BettingPopup::UpdateMatchTimeRefresh() {
  constexpr int64_t pause = 10;  // seconds between two questions about a match that is late
  std::vector<int64_t> times = changes();
  std::erase_if(times, [now = ::now()](int64_t time) { return time <= now; });
  std::ranges::sort(times);
  size_t next = 0;
  for (int64_t lastAsked = now();; co_await engine::seconds(1)) {
    const int64_t now = ::now();
    if (next < times.size() && now >= times[next]) {
      while (next < times.size() && now >= times[next]) ++next;
      RequestBettingInfo();
      lastAsked = now;
    } else if (now >= lastAsked + pause && isMatchLate()) {
      lastAsked = now;
      Info::ask(mode());  // without a wait for the player
    }
  }
}
