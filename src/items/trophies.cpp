/*
 * Shows how often a player won each trophy, with a lit icon from one win on and a dark one at
 * none. Tournament counts come with the player's record; league counts start at 0 and are replaced
 * when the reply arrives.
 */
#include "items/trophies.h"

#include "app/friend_requests.h"
#include "data/records/user_account.h"

namespace {
const engine::ComponentClass<GUITournamentRankInfo> registered{"GUITournamentRankInfo"};
}

void GUITournamentRankInfo::Trophies::Set(size_t index, int32_t winCount) const {
  on[index]->setActive(winCount > 0);
  off[index]->setActive(winCount < 1);
  counts[index]->setText(std::to_string(winCount));
}

void GUITournamentRankInfo::Show(const USER_INFO& info) {
  first_.Set(0, info.tournament1stCount);
  second_.Set(0, info.tournament2ndCount);
  fourth_.Set(0, info.tournament4thCount);
  eighth_.Set(0, info.tournament8thCount);
  league_.Set(0, 0);
  league_.Set(1, 0);
  if (!isPopup_) return;
  // The reply can come after this object is gone, so the weak reference is tested first. A failed
  // request leaves the zeros.
  const auto show = [self = engine::Ref<GUITournamentRankInfo>(this)](const auto& reply) {
    if (!self || !reply) return;
    self->league_.Set(0, reply->winnerCount);
    self->league_.Set(1, reply->runnerUpCount);
  };
  WebNetworkMgr::SendGetUserLeagueTournamentInfo(show, info.accountSeq);
}
