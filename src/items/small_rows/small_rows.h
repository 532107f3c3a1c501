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
  void Initialize(const ITEM_DICE_DUST& diceDustInfo);  // a row of the tables
  void Refresh();

 private:
  const ITEM_DICE_DUST* _itemDiceDust = nullptr;
  Bound<widget::Label> _lblDiceDustName{this, "Title/label"};
  Bound<widget::Label> _lblDiceDustName_powder{this, "Title/label_powder"};
  Bound<widget::Texture> _txtrDiceDust{this, "txtrDiceDust"};
  Bound<engine::Object> count_{this, "DiceDustCount"};
  Bound<widget::Label> _lblDiceDustCount{this, "DiceDustCount/label"};
};

class ITEM_national_flag_setting : public engine::Component {
 public:
  using SelectAction = std::function<void(ITEM_national_flag_setting&)>;
  void Initialize(const NationalFlagInfo& info, bool isSelected, SelectAction selectAction);
  void SetUI(bool isSelected);
  void SetSelect(bool val) { _goSelect->setActive(val); }
  int32_t MCC() const { return _nationFlagInfo.mcc; }

 private:
  NationalFlagInfo _nationFlagInfo;
  Bound<widget::Texture> _txtrNationalFlag{this, "national_flag/flag"};
  Bound<widget::Label> _lblNationalName{this, "Label"}, _lblNationalName_select{this, "select/Label"};
  Bound<engine::Object> _goSelect{this, "select"};
};

class ITEM_minigame_score_reward : public engine::Component {
 public:
  const MINIGAME_FINAL_REWARD_INFO* _minigameFinalRewardInfo = nullptr;
  void Initialize();  // hides the row when it has no reward

 private:
  Bound<widget::Label> _lblRewardScore{this, "label_score"}, _lblRewardName{this, "label_name"};
  Bound<widget::Texture> _textureItem{this, "img/list_box/img_item"};
};
