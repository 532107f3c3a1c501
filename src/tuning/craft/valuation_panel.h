// A card's transformation: stones fill its gauge, and then the card turns into another.
#pragma once

#include "collection/cards/skill_editions.h"
#include "items/cards/large_card.h"
#include "widgets/progress_bar.h"

class UIRootEx;
struct P_GC_REWARD_TRANSFORM_SKILL;

// Keeps no state of the transformation but its id; the gauge, the lock and the buttons are derived
// from the shared list at each Show. Call Initialize first, since without a screen the two button
// routines and TransformSkill return at once.
class ValuationPanel : public engine::Component {
 public:
  void Initialize(UIRootEx& screen);  // at each visit
  void Show(int32_t scheduleId);      // -1: there is none
  void hideEffects();

  // May be left empty. It is called once the fill's effects are over, and after the reward popup
  // has been opened.
  std::function<void()> changed;  // the gauge or the card

  // The transformations that are offered now. `current` also counts the player's cards for them, and has those
  // that are done last.
  static std::vector<const SkillTransform*> offered();
  static std::vector<const SkillTransform*> current();

 private:
  // Null when no entry has scheduleId_, so each caller tests the result.
  const SkillTransform* transform() const;
  void showGauge(const SkillTransform& transform);
  void showPrice(const SkillTransform& transform);
  // Copies the id and the card before its first wait, as Show may choose another entry meanwhile.
  engine::Routine OnButton_Btn_valuation_on();
  void praise(int32_t gain);
  void OnButton_Btn_valuation_off() const;
  engine::Routine OnButton_Btn_complete_on();
  engine::Routine TransformSkill();

  using Part = items::Part;
  // The paths name children of this object, so a child renamed in the layout has to be renamed
  // here too.
  Part baseSkill_{this, "Transform_detail/Basic/skillcard_grid"},
      targetSkill_{this, "Transform_detail/Transform/skillcard_grid"},
      gaugeSkill_{this, "Base_card/skillcard_grid"};
  Bound<widget::ProgressBar> pbGauge_{this, "Base_card/valuation/valuation_info/gauge"};
  Part thumb_{this, "Base_card/valuation/valuation_info/gauge/thumb"};
  Bound<widget::Label> lblStatus_{this, "Base_card/valuation/valuation_info/desc_valuation"},
      lblStatusValue_{this, "Base_card/valuation/valuation_info/Status/num_label"},
      lockText_{this, "Base_card/off/desc_Lock"};
  Part goNoneSrc_{this, "Base_card/valuation/black"}, goNoneSrcLock_{this, "Base_card/off"};
  Part goTransformOn_{this, "Btn_complete_on"}, goTransformOff_{this, "Btn_complete_off"},
      goTransformComplete_{this, "Btn_complete_finish"};
  Part goValuationOn_{this, "Btn_valuation_on"}, goValuationOff_{this, "Btn_valuation_off"};
  // The braces stand for both buttons, so one loop keeps the icon the same on the one that is
  // shown and the one that isn't.
  BoundList<widget::Texture> stones_{this, "Btn_valuation_{on,off}/Background/ico_flour"};
  BoundList<widget::Label> prices_{this, "Btn_valuation_{on,off}/Background/lblPrice"};
  Part goEffValuation_{this, "Base_card/valuation/eff_Transform_valuation"},
      goEffTransformSrc_{this, "Base_card/valuation/eff_Transform_valuation_sub"},
      goEffTransformTarget_{this, "Transform_detail/Transform/eff_Transform_valuation_main"};
  Part goEffEnchantGood_{this, "Base_card/valuation/enchant_txt_good"},
      goEffEnchantGreat_{this, "Base_card/valuation/enchant_txt_great"},
      goEffEnchantExcellent_{this, "Base_card/valuation/enchant_txt_excellent"};

  engine::Ref<UIRootEx> screen_;
  // Set by Show alone.
  int32_t scheduleId_ = -1;
};
