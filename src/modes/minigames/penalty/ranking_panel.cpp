#include "modes/minigames/penalty/ranking_panel.h"

#include "app/friend_manager.h"
#include "app/friend_requests.h"
#include "app/mini_game_requests.h"
#include "data/records/names.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using Panel = MiniGamePenaltyKickRankingController;
const engine::ComponentClass<Panel> registered{"MiniGamePenaltyKickRankingController"};

struct POPUP_minigame_popup_penalty_guide : POPUP_GuideBase {};
const Popup<POPUP_minigame_popup_penalty_guide> rules{"POPUP_minigame_popup_penalty_guide"};
struct POPUP_minigame_popup_penalty_ranking_guide : POPUP_GuideBase {};
const Popup<POPUP_minigame_popup_penalty_ranking_guide> rankingRules{
    "POPUP_minigame_popup_penalty_ranking_guide"};

}  // namespace

void Panel::RankingData::take(const UserInfo& user) {
  nickName = data::withoutNull(user.nickname);
  guildName = data::withoutNull(user.guildname);
  mcc = user.mcc;
  pin = user.pin;
}

// While it is hidden it asks for nothing; it does so when it is shown again.
void Panel::created() {
  miniGames().OnChange_UserMiniGameRanking.listen(*this, [this] {
    if (activeAndEnabled()) Request_UserInfo();
  });
  OnRefreshMiniGameRanking().listen(*this, [this] {
    if (activeAndEnabled()) NetworkProcess::Send_CG_MINIGAME_RANKING();
  });
}

void Panel::Initialize() {
  items::onTap(*guide_, *this,
               [] { PopupManager::ShowPopupEx({.popupType = PopupType::MINIGAME_GUIDE_PENALTY_RANKING}); });
  NetworkProcess::Send_CG_MINIGAME_RANKING();
  rankers_ = {};
  Refresh();
}

void Panel::Request_UserInfo() {
  const auto& ranking = miniGames().userMiniGameRanking;
  std::string unknown;
  for (size_t i = 0; i < places; ++i) {
    const int64_t seq = ranking.rankers_account_seq[i];
    rankers_[i] = {seq, ranking.rankers_account_score[i]};
    if (const UserInfo* known = FriendManager::instance().GetUserPic(seq))
      rankers_[i].take(*known);
    else if (seq > 0)
      unknown += (unknown.empty() ? "" : ",") + std::to_string(seq);
  }
  if (unknown.empty()) return Refresh();
  WebNetworkMgr::SendGetUsersInfo(
      [self = engine::Ref<Panel>(this)](const web::Outcome<ReceiveGetUsersInfoPacket>& reply) {
        if (self) self->hear(reply ? reply->lstUserInfo : std::vector<UserInfo>());
      },
      unknown, web::unlocked);
}

void Panel::hear(const std::vector<UserInfo>& users) {
  for (const UserInfo& user : users) {
    FriendManager::instance().UpdateUserPic(user);
    const auto ranker = std::ranges::find(rankers_, user._userkey64, &RankingData::seq);
    if (ranker != rankers_.end()) ranker->take(user);
  }
  Refresh();
}

void Panel::Refresh() {
  const int64_t own = miniGames().userMiniGameRanking.my_rank;
  myRankingLabel_->setText(own < 1 ? "-" : std::to_string(own));
  for (size_t i = 0; i < places; ++i) {
    const RankingData& ranker = rankers_[i];
    filled_[i]->setActive(ranker.seq > 0);
    empty_[i]->setActive(ranker.seq < 1);
    if (ranker.seq < 1) continue;
    names_[i]->setText(ranker.nickName);
    guilds_[i]->setText(ranker.guildName);
    scores_[i]->setText(std::to_string(ranker.score));
    ITEM_UserPic::at(*pictures_[i]).Refresh(ranker.seq, ranker.mcc, ranker.pin);
  }
}
