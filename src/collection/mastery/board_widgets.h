// The pieces of a mastery board. Their effects play by themselves whenever they appear.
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

  // Showing one starts it anew.
  void VisibleRandomFx(bool isVisible) { show(*_fxRandom, isVisible); }
  void VisibleSelectFx(bool isVisible) { show(*_fxSelect, isVisible); }
  void VisibleSelectableFx(bool isVisible) { show(*_fxSelectable, isVisible); }

  void disabled() override { items::hide(_fxRandom, _fxSelect); }

 private:
  static void show(engine::Object& effect, bool isVisible);

  items::Part _on{this, "on"}, _off{this, "off"};
  items::Part _rewardProb{this, "reward_bg"}, _rewardBgBlack{this, "reward_bg_black"};
  items::Part _fxRandom{this, "FX_random"}, _fxSelect{this, "FX_Select"},
      _fxSelectable{this, "FX_Select_idle"};
  Bound<widget::Label> _lblRewardProbOn{this, "reward_bg/label_reward_on"},
      _lblRewardProbOff{this, "reward_bg/label_reward_off"};
  Bound<widget::Texture> icon_{this, "textureicon", mayBeMissing};
};

// How many nodes are lit. Each reward stands at the count that it takes, and is lit while it waits.
class MasteryRewardProgress : public engine::Component {
 public:
  void show(const mastery::Rewards& rewards, int32_t litNodes);

 private:
  Bound<widget::ProgressBar> _progressBar{this, "progress"};
  BoundList<engine::Object> _mileageRewardIcon{this, "progress/rewardList/ico_{1..3}"};
};

class ITEM_goods_mastery_list : public ListRow<mastery::Chapter> {
 public:
  void Show(const mastery::Chapter& chapter) override;
  void setSelected(bool isSelected) { _goSelected->setActive(isSelected); }

 private:
  items::Part _goNew{this, "new"}, _goSelected{this, "bg_select"}, _goReward{this, "ico_reward"};
  Bound<widget::Label> _lblName{this, "btn_unlock/unlock_desc"};
  Bound<widget::Texture> picture_{this, "ico"};
  Bound<widget::ProgressBar> progress_{this, "progress"};
};
