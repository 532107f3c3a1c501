// A page of the friends' window: whom the player has brought into the game, what that earns, and who brought
// them.
#pragma once

#include "items/icons/item_parts.h"
#include "net/messages/friends.h"
#include "ui/back_button.h"
#include "widgets/button.h"

class RecommenderPanel : public engine::Component {
 public:
  // `closed` runs when the player leaves the page.
  void InitRecommendInfo(std::function<void()> closed);
  void SetUserRecommendInfo(const P_GC_USER_RECOMMEND_INFO& told) { user_recommend_info = told; }
  bool ShowUserRecommendInfo();  // false before the server has told
  void OnFinishReceivedRecommendReward(const std::array<bool, 2>& achieved);
  void close();

  std::optional<P_GC_USER_RECOMMEND_INFO> user_recommend_info;

 private:
  struct Target {
    Bound<widget::Label> level, count, coverText, reward1, reward2;
    Bound<widget::Texture> icon;
    items::Part cover;
    Bound<widget::Button> button;
    bool can_receive_reward = false;
  };
  Target target(const std::string& path);
  void showTargets();
  void claim(size_t index);

  Bound<widget::Label> count_{this, "info/txt1/tit"}, recommender_{this, "info/txt2/Label"};
  std::array<Target, 2> targets_{target("target_01"), target("target_02")};
  Bound<widget::Button> close_{this, "btn_close"};
  std::function<void()> closed_;
  BackButtonController::Item backKey_;
};
