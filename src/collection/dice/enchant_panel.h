// The tab in which dust and gold raise a dice by a grade, or make one that the player does not own.
#pragma once

#include "collection/dice/dice_looks.h"
#include "collection/shared/price_button.h"
#include "widgets/progress_bar.h"

class GUIdice;

// An ability of a dice, now and at its top grade. The form with "lb_desc" explains it too.
class ITEM_dice_ability_list : public engine::Component {
 public:
  void SetInfo(const ITEM_DICE& kind, int32_t rowIndex, const USER_ITEM_DICE& dice);  // hidden without one

 private:
  Bound<widget::Label> _lblName{this, "lb_name"}, _lblCurrentValue{this, "lb_current"},
      _lblMaxValue{this, "lb_max"}, _lblDesc{this, "lb_desc", mayBeMissing};
  items::Part _goBlackCover{this, "black_cover"};  // while the grade is too low for it
};

class GUIDiceEnchant : public engine::Component {
 public:
  enum COMPOSE_RESULT_TOAST { NONE, CREATED, ENCHANTED };

  void Show(GUIdice& owner);  // with no dice chosen
  void SelectDice(const ITEM_DICE& kind);
  void Refresh(COMPOSE_RESULT_TOAST toast);

 private:
  void showPrice(const dice::NextStep& step);
  void showDust(const dice::NextStep& step);
  void showReady(bool on);
  void playStars(const std::string& clip);
  void OnButton_btn_compose();
  void OnButton_btn_play();
  engine::Routine OnButton_btn_DetailInfo();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  using Picture = Bound<widget::Texture>;
  Part _goEmpty{this, "dice_info/empty"}, _goDice{this, "dice_info/dice"},
      _goBtnPlay{this, "dice_info/dice/btn_play"}, _goDetailInfo{this, "dice_info/dice/btn_info"};
  Picture _textureSelectDice{this, "dice_info/dice/img_dice"},
      _textureSelectDiceDust{this, "dice_info/dice/dice_dust/img_dice_dust"};
  Label _lblName{this, "dice_info/dice/lb_name"}, _lblNeedDust{this, "dice_info/dice/dice_dust/lb_need_dust"},
      _lblCount{this, "dice_info/dice/dice_dust/lb_dust_num"};
  Bound<widget::ProgressBar> _uiProgressBar{this, "dice_info/dice/dice_dust/progressbar"};
  DiceGradeMarks grade_{this, "dice_info/dice/star", "{1..6}"};
  Part _starAnimation{this, "dice_info/dice/star"}, _goEffLight{this, "dice_info/dice/star/eff_Light_01"};

  PriceButton enchant_{this, "btn_enchant"}, compose_{this, "btn_compose"};
  Part _goSale{this, "btn_enchant/sale"};
  Label _lblVipSale{this, "btn_enchant/sale/num"};
  Picture _textureVip{this, "btn_enchant/sale/ico_vip"};
  Part _goProgressEff{this, "dice_info/dice/dice_dust/progressbar/eff_parts_full"},
      _goComposeBtnEff{this, "btn_compose/eff_btn_active"},
      _goEnchantBtnEff{this, "btn_enchant/eff_btn_active"};

  Part _goDiceAbility{this, "dice_info/dice/dice_ability"},
      _goDiceAbilityDetail{this, "dice_info/dice/dice_ability_detail"},
      _animationDetail{this, "dice_info/dice/dice_ability_detail/pivot"};
  BoundList<engine::Object> _arrayItemDiceAbility{this, "dice_info/dice/dice_ability/grid/ability_{0..3}"},
      _arrayItemDiceAbilityDetail{this,
                                  "dice_info/dice/dice_ability_detail/pivot/grid/ability_detail_{0..3}"};

  engine::Ref<GUIdice> _owner;
  const ITEM_DICE* _selectDice = nullptr;
  bool _isDetail = false;
};
