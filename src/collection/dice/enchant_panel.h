// The tab in which dust and gold raise a dice by a grade, or make one that the player does not own.
#pragma once

#include "collection/dice/dice_looks.h"
#include "collection/shared/price_button.h"
#include "widgets/progress_bar.h"

class GUIdice;

// A row that shows an ability of a dice now and at its top grade. The rows that have an "lb_desc" explain it
// too.
class ITEM_dice_ability_list : public engine::Component {
 public:
  // Hides the row when there is no such ability.
  void SetInfo(const ITEM_DICE& kind, int32_t rowIndex, const USER_ITEM_DICE& dice);

 private:
  Bound<widget::Label> lblName_{this, "lb_name"}, lblCurrentValue_{this, "lb_current"},
      lblMaxValue_{this, "lb_max"}, lblDesc_{this, "lb_desc", mayBeMissing};
  items::Part goBlackCover_{this, "black_cover"};  // covers an ability that needs a higher grade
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
  Part goEmpty_{this, "dice_info/empty"}, goDice_{this, "dice_info/dice"},
      goBtnPlay_{this, "dice_info/dice/btn_play"}, goDetailInfo_{this, "dice_info/dice/btn_info"};
  Picture textureSelectDice_{this, "dice_info/dice/img_dice"},
      textureSelectDiceDust_{this, "dice_info/dice/dice_dust/img_dice_dust"};
  Label lblName_{this, "dice_info/dice/lb_name"}, lblNeedDust_{this, "dice_info/dice/dice_dust/lb_need_dust"},
      lblCount_{this, "dice_info/dice/dice_dust/lb_dust_num"};
  Bound<widget::ProgressBar> uiProgressBar_{this, "dice_info/dice/dice_dust/progressbar"};
  DiceGradeMarks grade_{this, "dice_info/dice/star", "{1..6}"};
  Part starAnimation_{this, "dice_info/dice/star"}, goEffLight_{this, "dice_info/dice/star/eff_Light_01"};

  PriceButton enchant_{this, "btn_enchant"}, compose_{this, "btn_compose"};
  Part goSale_{this, "btn_enchant/sale"};
  Label lblVipSale_{this, "btn_enchant/sale/num"};
  Picture textureVip_{this, "btn_enchant/sale/ico_vip"};
  Part goProgressEff_{this, "dice_info/dice/dice_dust/progressbar/eff_parts_full"},
      goComposeBtnEff_{this, "btn_compose/eff_btn_active"},
      goEnchantBtnEff_{this, "btn_enchant/eff_btn_active"};

  Part goDiceAbility_{this, "dice_info/dice/dice_ability"},
      goDiceAbilityDetail_{this, "dice_info/dice/dice_ability_detail"},
      animationDetail_{this, "dice_info/dice/dice_ability_detail/pivot"};
  BoundList<engine::Object> arrayItemDiceAbility_{this, "dice_info/dice/dice_ability/grid/ability_{0..3}"},
      arrayItemDiceAbilityDetail_{this,
                                  "dice_info/dice/dice_ability_detail/pivot/grid/ability_detail_{0..3}"};

  engine::Ref<GUIdice> owner_;
  const ITEM_DICE* selectDice_ = nullptr;
  bool isDetail_ = false;
};
