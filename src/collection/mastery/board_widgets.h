// The parts of a mastery board. An effect plays from its start whenever its object is activated.
#pragma once

#include "collection/mastery/mastery_board.h"
#include "items/icons/item_parts.h"
#include "ui/rows.h"

namespace mastery {
void replay(engine::Object& effect);
}

class MasteryNode : public engine::Component {
 public:
  void setOn(bool isOn);
  void setPicture(std::string_view path) { icon_->setPath(path); }  // of the node in the middle
  void SetProb(float prob, std::string_view suffix);
  void setVisibleProb(bool isVisible);

  // Each call with `true` plays the effect from its start.
  void VisibleRandomFx(bool isVisible) { show(*fxRandom_, isVisible); }
  void VisibleSelectFx(bool isVisible) { show(*fxSelect_, isVisible); }
  void VisibleSelectableFx(bool isVisible) { show(*fxSelectable_, isVisible); }

  void disabled() override { items::hide(fxRandom_, fxSelect_); }

 private:
  static void show(engine::Object& effect, bool isVisible);

  items::Part on_{this, "on"}, off_{this, "off"};
  items::Part rewardProb_{this, "reward_bg"}, rewardBgBlack_{this, "reward_bg_black"};
  items::Part fxRandom_{this, "FX_random"}, fxSelect_{this, "FX_Select"},
      fxSelectable_{this, "FX_Select_idle"};
  Bound<widget::Label> lblRewardProbOn_{this, "reward_bg/label_reward_on"},
      lblRewardProbOff_{this, "reward_bg/label_reward_off"};
  Bound<widget::Texture> icon_{this, "textureicon", mayBeMissing};
};

// A bar for the number of lit nodes. Each reward stands at the number that it takes, and is lit from there on
// until it is taken.
class MasteryRewardProgress : public engine::Component {
 public:
  void show(const mastery::Rewards& rewards, int32_t litNodes);

 private:
  Bound<widget::ProgressBar> progressBar_{this, "progress"};
  BoundList<engine::Object> mileageRewardIcon_{this, "progress/rewardList/ico_{1..3}"};
};

class ITEM_goods_mastery_list : public ListRow<mastery::Chapter> {
 public:
  void Show(const mastery::Chapter& chapter) override;
  void setSelected(bool isSelected) { goSelected_->setActive(isSelected); }

 private:
  items::Part goNew_{this, "new"}, goSelected_{this, "bg_select"}, goReward_{this, "ico_reward"};
  Bound<widget::Label> lblName_{this, "btn_unlock/unlock_desc"};
  Bound<widget::Texture> picture_{this, "ico"};
  Bound<widget::ProgressBar> progress_{this, "progress"};
};
