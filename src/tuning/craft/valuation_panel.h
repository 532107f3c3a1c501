// A card's transformation: stones fill its gauge, and then the card turns into another.
#pragma once

#include "collection/cards/skill_editions.h"
#include "items/cards/large_card.h"
#include "widgets/progress_bar.h"

class UIRootEx;
struct P_GC_REWARD_TRANSFORM_SKILL;

class ValuationPanel : public engine::Component {
 public:
  void Initialize(UIRootEx& screen);  // at each visit
  void Show(int32_t scheduleId);      // -1: there is none
  void hideEffects();

  std::function<void()> changed;  // the gauge or the card

  // The transformations that are offered now, those that are done last.
  static std::vector<const SkillTransform*> current();
  static bool canValuate(const SkillTransform& transform);  // there are stones enough, and the card

 private:
  const SkillTransform* transform() const;
  void showGauge(const SkillTransform& transform);
  void showPrice(const SkillTransform& transform);
  engine::Routine OnButton_Btn_valuation_on();
  void OnButton_Btn_valuation_off() const;
  engine::Routine OnButton_Btn_complete_on();
  engine::Routine TransformSkill();

  using Part = items::Part;
  Part _baseSkill{this, "Transform_detail/Basic/skillcard_grid"},
      _targetSkill{this, "Transform_detail/Transform/skillcard_grid"},
      _gaugeSkill{this, "Base_card/skillcard_grid"};
  Bound<widget::ProgressBar> _pbGauge{this, "Base_card/valuation/valuation_info/gauge"};
  Part thumb_{this, "Base_card/valuation/valuation_info/gauge/thumb"};
  Bound<widget::Label> _lblStatus{this, "Base_card/valuation/valuation_info/desc_valuation"},
      _lblStatusValue{this, "Base_card/valuation/valuation_info/Status/num_label"},
      lockText_{this, "Base_card/off/desc_Lock"};
  Part _goNoneSrc{this, "Base_card/valuation/black"}, _goNoneSrcLock{this, "Base_card/off"};
  Part _goTransformOn{this, "Btn_complete_on"}, _goTransformOff{this, "Btn_complete_off"},
      _goTransformComplete{this, "Btn_complete_finish"};
  Part _goValuationOn{this, "Btn_valuation_on"}, _goValuationOff{this, "Btn_valuation_off"};
  BoundList<widget::Texture> stones_{this, "Btn_valuation_{on,off}/Background/ico_flour"};
  BoundList<widget::Label> prices_{this, "Btn_valuation_{on,off}/Background/lblPrice"};
  Part _goEffValuation{this, "Base_card/valuation/eff_Transform_valuation"},
      _goEffTransformSrc{this, "Base_card/valuation/eff_Transform_valuation_sub"},
      _goEffTransformTarget{this, "Transform_detail/Transform/eff_Transform_valuation_main"};
  Part _goEffEnchantGood{this, "Base_card/valuation/enchant_txt_good"},
      _goEffEnchantGreat{this, "Base_card/valuation/enchant_txt_great"},
      _goEffEnchantExcellent{this, "Base_card/valuation/enchant_txt_excellent"};

  engine::Ref<UIRootEx> screen_;
  int32_t scheduleId_ = -1;
};
