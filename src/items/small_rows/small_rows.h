// Rows of one screen each: a dice's dust, a country to choose, the last reward of a mini-game.
#pragma once

#include "data/records/rows_dice.h"
#include "data/records/rows_minigame.h"
#include "data/records/rows_tip.h"
#include "ui/bound.h"
#include "widgets/label.h"
#include "widgets/texture.h"

class ITEM_dice_dust_item : public engine::Component {
 public:
  void Initialize(const ITEM_DICE_DUST& diceDustInfo);  // a row of the tables, which is kept
  void Refresh();

 private:
  const ITEM_DICE_DUST* itemDiceDust_ = nullptr;
  Bound<widget::Label> lblDiceDustName_{this, "Title/label"};
  Bound<widget::Label> lblDiceDustName_powder_{this, "Title/label_powder"};
  Bound<widget::Texture> txtrDiceDust_{this, "txtrDiceDust"};
  Bound<engine::Object> count_{this, "DiceDustCount"};
  Bound<widget::Label> lblDiceDustCount_{this, "DiceDustCount/label"};
};

class ITEM_national_flag_setting : public engine::Component {
 public:
  using SelectAction = std::function<void(ITEM_national_flag_setting&)>;
  void Initialize(const NationalFlagInfo& info, bool isSelected, SelectAction selectAction);
  void SetUI(bool isSelected);
  void SetSelect(bool val) { goSelect_->setActive(val); }
  int32_t MCC() const { return nationFlagInfo_.mcc; }

 private:
  NationalFlagInfo nationFlagInfo_;
  Bound<widget::Texture> txtrNationalFlag_{this, "national_flag/flag"};
  Bound<widget::Label> lblNationalName_{this, "Label"}, lblNationalName_select_{this, "select/Label"};
  Bound<engine::Object> goSelect_{this, "select"};
};

class ITEM_minigame_score_reward : public engine::Component {
 public:
  const MINIGAME_FINAL_REWARD_INFO* _minigameFinalRewardInfo = nullptr;
  void Initialize();  // hides the row when it has no reward

 private:
  Bound<widget::Label> lblRewardScore_{this, "label_score"}, lblRewardName_{this, "label_name"};
  Bound<widget::Texture> textureItem_{this, "img/list_box/img_item"};
};
