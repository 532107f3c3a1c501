/*
 * Runs a page that counts the accounts a player has brought in, compares them with two reward
 * goals and lets a reached goal be claimed. InitRecommendInfo must run first, since it fills the
 * icons, rewards and buttons that are not set again. The server's data waits in
 * user_recommend_info; ShowUserRecommendInfo draws it, and showTargets decides which goals can be
 * claimed. A claim only sends a request, and OnFinishReceivedRecommendReward redraws the goals
 * with the new flags.
 */
#include "society/friends/recommender_panel.h"

#include "app/friend_requests.h"
#include "core/mlog.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "session/disconnected.h"
#include "society/friends/friendship.h"
#include "text/string_manager.h"
#include "ui/touch_blocker.h"

namespace {

const RECOMMEND_ACHIEVE_INFO& goal(size_t index) {
  // A missing row yields this shared default record, so callers can read the result without a null
  // test.
  static const RECOMMEND_ACHIEVE_INFO none;
  const auto* row = tables().GetRecommendAchieveInfo(static_cast<int32_t>(index));
  return row ? *row : none;
}

// A place with account_Seq 0 is empty, so counts go through this test and not through the list's
// size.
bool isUsed(const USER_RECOMMEND_INFO& place) { return place.account_Seq > 0; }

}  // namespace

RecommenderPanel::Target RecommenderPanel::target(const std::string& path) {
  return {.level{this, path + "/label_num"},
          .count{this, path + "/label"},
          .coverText{this, path + "/cover/Label"},
          .reward1{this, path + "/btn/Label1"},
          .reward2{this, path + "/btn/Label2"},
          .icon{this, path + "/btn/reward/Texture"},
          .cover{this, path + "/cover"},
          .button{this, path + "/btn"}};
}

void RecommenderPanel::InitRecommendInfo(std::function<void()> closed) {
  closed_ = std::move(closed);
  engine::Object& beside = util::AddLockBack(object());
  items::setAlpha(beside, 0);  // the window has darkened the lobby already
  items::onTap(beside, *this, [this] { close(); });
  close_->clicked.set(*this, &RecommenderPanel::close);
  count_->setText(text::of("RECOMMEND_COUNT_ME", 0));
  recommender_->setText(text::of("b1296"));
  for (size_t i = 0; i < targets_.size(); ++i) {
    Target& shown = targets_[i];
    const REWARD_ITEM_INFO& reward = goal(i).rewardItemInfo;
    shown.level->setText(std::to_string(goal(i).achieve_level));
    shown.count->setText(text::of("RECOMMEND_COUNT", 0, goal(i).achieve_limit_value));
    shown.icon->setPath(
        StringManager::GetTextureNameFromItemType(reward.reward_ItemType, reward.reward_iteminfoID));
    shown.reward1->setText(text::of("RECOMMEND_ACHIEVE", goal(i).achieve_limit_value));
    shown.reward2->setText(strings().GetItemCountString(reward, true));
    shown.button->clicked.set([this, i] { claim(i); }, this);
  }
  // Hidden directly, because close() would also run closed_, although the player has not left
  // anything yet.
  object().setActive(false);
}

bool RecommenderPanel::ShowUserRecommendInfo() {
  if (!user_recommend_info) {
    MLog::Log("[ShowUserRecommendInfo] null");  // tapped before the server has told
    return false;
  }
  object().setActive(true);
  // Showing an open page again would otherwise overwrite the item in backKey_ and leave the old
  // one registered.
  BackButtonController::Remove(backKey_);
  backKey_ = BackButtonController::AddComponentEvent(*this, &RecommenderPanel::close);
  count_->setText(
      text::of("RECOMMEND_COUNT_ME", std::ranges::count_if(user_recommend_info->recommendInfo, isUsed)));
  showTargets();

  const int64_t recommender = user_recommend_info->recommendee_account_Seq;
  if (recommender < 1) return true;
  // The reply comes later, so self is tested before recommender_ is touched.
  const auto name = [self = engine::Ref<engine::Component>(this), this](const auto& reply) {
    if (util::Disconnected(self) || !reply || reply->lstUserInfo.empty()) return;
    recommender_->setText(reply->lstUserInfo[0].nickname);
  };
  WebNetworkMgr::SendGetUsersInfo(name, std::to_string(recommender), web::locked);
  return true;
}

void RecommenderPanel::showTargets() {
  for (size_t i = 0; i < targets_.size(); ++i) {
    Target& shown = targets_[i];
    // Levels 12, 9 and 10 plus an empty place against an achieve_level of 10 give 2; with a limit
    // of 3 the goal stays covered.
    const int64_t reached =
        std::ranges::count_if(user_recommend_info->recommendInfo, [&](const USER_RECOMMEND_INFO& one) {
          return isUsed(one) && tables().ExpToUserLevel(one.exp) >= goal(i).achieve_level;
        });
    const bool isTaken = user_recommend_info->achieved[i];
    shown.can_receive_reward = !isTaken && reached >= goal(i).achieve_limit_value;
    shown.count->setText(text::of("RECOMMEND_COUNT", reached, goal(i).achieve_limit_value));
    shown.cover->setActive(!shown.can_receive_reward);
    shown.coverText->setText(text::of(isTaken ? "s2606" : "s2607"));
  }
}

void RecommenderPanel::claim(size_t index) {
  if (!targets_[index].can_receive_reward)
    return MLog::Log("OnButton_btn_reward_target_" + std::to_string(index + 1));
  // The table row's own index is sent, not the button's position.
  NetworkProcess::Send_CG_REWARD_RECOMMEND_ACHIEVE(goal(index).index);
}

void RecommenderPanel::OnFinishReceivedRecommendReward(const std::array<bool, 2>& achieved) {
  if (!user_recommend_info) return;
  user_recommend_info->achieved = achieved;
  showTargets();
}

void RecommenderPanel::close() {
  // A second call finds the page inactive and stops here, so closed_ runs once for each showing.
  if (!object().active()) return;
  BackButtonController::Remove(std::exchange(backKey_, {}));
  object().setActive(false);
  if (closed_) closed_();
}
