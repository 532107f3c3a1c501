// The way to the odd ranking, and the reward of its season.
#include "app/claimed_in_time.h"
#include "lobby/lobby_feeds.h"
#include "net/game/network_manager.h"
#include "net/messages/mini_games.h"
#include "society/rankings/odd_season.h"
#include "society/rankings/ranking_args.h"
#include "text/text_of.h"
#include "ui/find.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/told_once.h"
#include "widgets/label.h"

namespace {

void refreshLobby() { marksChanged()(); }

const TimedRecord reward = claimedInTime<[] { return oddSeason().isRewardDue(); },
                                         [] { NetworkProcess::Send_CG_ODD_RANK_REWARD(); }>();

const ToldOnce paid{[](const P_GC_ODD_RANK_REWARD& told) {
  return std::optional(
      PopupInfo{.popupType = PopupType::ODDRANKING_RESULT_REWARD, .arg = told, .cancelAction = refreshLobby});
}};

// After a season its reward is claimed first, and the popup about that leads on to the ranking.
engine::Routine show() {
  const auto list = co_await askOddRankList();
  if (!list) co_return;
  std::vector<UserInfo>& users = list->seasonRankInfo.lstUserInfo;
  const OddSeason::Step next = oddSeason().afterList(std::ssize(users));
  if (next == OddSeason::Step::askForReward) {
    engine::setCause(engine::Cause::program);  // nobody has asked for it, so it may hang
    if (co_await reply<P_GC_ODD_RANK_REWARD>(NetworkProcess::Send_CG_ODD_RANK_REWARD()) ||
        !net::isConnected())
      co_return;
  }
  if (next == OddSeason::Step::showWithoutList) users.clear();
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::ODDRANKING, .arg = OddRankingArg{users}, .cancelAction = refreshLobby});
}

void OnButton_btn_oddRanking() {
  constexpr TimeWindow::Bounds bounds = TimeWindow::withoutEnd;
  const OddSeason& season = oddSeason();
  const bool runs = season.matches().isOpen(bounds);
  if (!runs && !season.points().isOpen(bounds) && !season.rewards().isOpen(bounds)) {
    PopupManager::ShowToastID("not_oddrank_time");
    return refreshLobby();
  }
  if (!runs && season.UserOddRankingInfo.group < 0)
    PopupManager::ShowPopupEx({.message = text::of("non_group_alert_desc")});
  else if (SceneMessageEx* scene = SceneMessageEx::current())
    scene->start(show());
}

void dress(engine::Object& button) {
  const TimeWindow counting{oddSeason().matches().end, oddSeason().rewards().start};
  const bool isCounted = counting.isOpen(TimeWindow::withoutEnd);
  if (const auto label = util::GetComponent<widget::Label>(button, "Label"))
    label->setText(text::of(isCounted ? "compute_odd_ranking" : "btn_oddranking"));
}

const LobbyButton button{LobbyPlace::menu,
                         "Btn/btn_oddranking",
                         {.open = OnButton_btn_oddRanking,
                          .isMarked = marked(Mark::oddRanking),
                          .canBeTaken = [] { return oddSeason().isRewardDue(); },
                          .isShown = util::IsOpenOddRankingPopupTime,
                          .dress = dress}};

}  // namespace
