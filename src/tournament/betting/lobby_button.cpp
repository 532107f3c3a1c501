// The lobby's button for bets. It is there while bets are taken and while their result is awaited.
#include "core/time_manager.h"
#include "items/icons/item_parts.h"
#include "lobby/lobby_feeds.h"
#include "rules/event_times.h"
#include "text/string_manager.h"
#include "tournament/betting/betting_purse.h"
#include "ui/find.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using Info = TournamentBettingInfo;
using Mode = Info::Mode;
using State = Info::State;

class GUITournamentBettingButton : public engine::Component {
 public:
  void Initialize() {
    items::onTap(object(), *this, [] { OnButton_btn_click(); });
    object().setActive(false);
  }

  void Refresh() {
    bettingState_ = Info::BettingState(tournamentBetting().CurrentBettingMode());
    stop("countDown");
    const bool isSeen = endOf(bettingState_) > now();
    object().setActive(isSeen);
    if (isSeen) restart(countDown(), "countDown");
  }

 private:
  static void OnButton_btn_click() {
    const Mode::Type mode = tournamentBetting().CurrentBettingMode();
    if (mode == Mode::None) return;
    PopupManager::ShowPopupEx({.popupType = mode == Mode::Winner
                                                ? PopupType::TOURNAMENT_WINNER_BETTING_POPUP
                                                : PopupType::TOURNAMENT_ROUND_WINLOSE_BETTING_POPUP});
  }

  // When the bets close, or when their result comes; 0 at other times.
  static int64_t endOf(State::Type state) {
    const BettingTimes times = Info::announced(tournamentBetting().CurrentBettingMode());
    if (state == State::BettingTime) return times.startEnd;
    return state == State::WaitResult ? times.resultBegin : 0;
  }

  std::string_view invitation() const {
    if (bettingState_ == State::WaitResult) return "bet_resulttime_L";
    const auto purse = BettingPurse::of(tournamentBetting().CurrentBettingMode());
    return purse && purse->whyNotTakePart() ? "bet_others_L" : "bet_endtime_L";
  }

  static std::string timeText(int64_t seconds) { return seconds < 1 ? "0" : util::GetRemainTime(seconds); }

  engine::Routine countDown() {
    int64_t remain = 0;
    do {
      remain = std::max<int64_t>(endOf(bettingState_) - now(), 0);  // 0 when the tournament is cancelled, too
      lblTooltip_->setText(text::of(invitation(), timeText(remain)));
      co_await engine::seconds(1);
    } while (remain > 0);
    Refresh();
  }

  Bound<widget::Label> lblTooltip_{this, "idon_cheer/tooltip/label"};
  State::Type bettingState_ = State::NotOpen;
};
const engine::ComponentClass<GUITournamentBettingButton> buttonClass{"GUITournamentBettingButton"};

GUITournamentBettingButton& buttonOf(engine::Object& lobby) {
  return *util::GetOrAddComponent<GUITournamentBettingButton>(lobby, "AnchorTopLeft_Wide/tournament_betting");
}

const LobbyPanel panel{LobbyPanel::tournamentBetting,
                       {.begin =
                            [](engine::Object& lobby) {
                              buttonOf(lobby).Initialize();
                              buttonOf(lobby).Refresh();
                              tournamentBetting().askAll();
                            },
                        .refresh = [](engine::Object& lobby) { buttonOf(lobby).Refresh(); }}};

}  // namespace
