// Enchanting: the chosen card with its gauge and its abilities at the left, the materials at the right. A
// full gauge draws an ability. A name plate in place of the inks makes the card an edition instead.
#pragma once

#include "collection/cards/enchant_materials.h"
#include "collection/cards/upgrade_parts.h"
#include "collection/cards/upgrade_requests.h"
#include "collection/shared/material_slots.h"
#include "collection/shared/price_button.h"
#include "data/records/define.h"
#include "net/messages/crafting.h"
#include "ui/picker.h"

// The material side of the enchant tab. GUISkillEnchant shows and hides it and reads the pick from
// it; in return it reads the card from there and reports each change through materialsChanged().
// They find each other through the screen, so neither owns the other.
class GUISkillEnchantIventory : public SkillPanel {
 public:
  // The places below are written out as {0..5}, so this must not exceed six:
  // RefreshSelectedMaterial takes numbers_ by slot.
  static constexpr size_t slotCount = Define::MAX_ENCHANT_SKILL_SOURCE;

  void Initialize() override;
  void Show() override;  // with empty slots, for the tab's card
  void update() override;
  // The kind of the first one stands for the whole pick. A reference into it does not outlast a
  // change of the pick.
  const std::vector<MaterialInfo>& chosen() const { return chosen_.items(); }
  int32_t CalculateEnchantCost() const;
  int32_t CalculateEnchantValue() const;
  void CreateTutorialMaterial(int32_t itemInfoId);
  // The materials are used up one after the other. `multiplies` are the percentages at which they have
  // worked, which are then shown on them.
  engine::Routine RefreshSelectedMaterial(std::vector<int32_t> multiplies);

 private:
  // Sort saves these numbers on the device and compares them by size, so their order and values
  // have to stay as they are.
  enum ESort { TypeUp, TypeDown, TimeUp, TimeDown };

  // Valid only once the tab has a card, as it dereferences the tab's Selected_Card().
  const SkillCard& card() const;
  void CreateMaterialInfo();
  void Sort(int32_t order);
  bool isGaugeFull() const;  // once the chosen materials are used
  Refusal whyNotAdd(const MaterialInfo& material) const;
  void OnRefresh();
  void OnButton_Auto_Select();

  MaterialShelf shelf_{this};
  MaterialSlots select_material_{this, "select_material/list/img_{0..5}"};
  BoundList<engine::Object> numbers_{this, "select_material/list/img_{0..5}/effect_number"};
  items::Part autoButton_{this, "select_material/btn_auto"};
  // MaterialInfo compares by seq, so two records of the same ink are two separate choices.
  Picker<MaterialInfo> chosen_{slotCount, [] { return Refusal::silent(); }};
  bool goesDown_[2] = {};  // whether the list is sorted downwards, by MaterialShelf::Key
};

class GUISkillEnchant : public SkillPanel {
 public:
  // select() leads to SELECTED, and OnNotSelectState() back to NOT_SELECT. Between SELECTED and
  // EDITION_NAME the pick decides: a plate as its first material gives EDITION_NAME, inks or an
  // empty pick give SELECTED.
  enum class ENCHANT_STATE { NOT_SELECT, SELECTED, EDITION_NAME };

  void Initialize() override;
  void Show() override;
  void Hide() override;
  void OnListRefreshed() override;
  void ProcessItemClick(const cards::Card& card, GUIRuvDragDropItem&) override { select(card); }
  void OnSkillCardDrop(GUIRuvDragDropItem& srcItem, GUIRuvDragDropItem* targetItem) override;
  bool OnBack() override;

  ENCHANT_STATE State() const { return state_; }
  const cards::Card& Selected_Card() const { return card_; }
  // Reads card_ unchecked, so callers make sure first that a card is selected.
  bool CheckAbleEnchant() const { return card_->enchant_count() < card_->max_enchant_count(); }
  void OnNotSelectState();
  void SetChangeAbilityCost();
  // To be called after each change of the pick. It does nothing without a card or while a result
  // plays.
  void materialsChanged();

  engine::Routine OnReceive_Use_Enchant(P_GC_ENCHANT_SKILL packet);
  void OnReceive_Change_Enchant_Ability(const P_GC_ENCHANT_SKILL_ABILITY_CHANGE& packet);
  engine::Routine OnReceive_Edition_Name(P_GC_USE_MAKE_SKILLCARD_RANKER_EDITION packet);

  bool IsTutorial = false;  // then the buttons send nothing: the tutorial shows the results itself

 private:
  struct AbilityInfo : ListRow<const SKILL_ENCHANT_ABILITY*> {
    void Show(const SKILL_ENCHANT_ABILITY* const& ability) override;
    Bound<widget::Label> title{this, "title"}, description{this, "desc"};
    items::Part other{this, "No"}, own{this, "select"};
  };

  GUISkillEnchantIventory& materials() const { return screen().panel<GUISkillEnchantIventory>(); }
  void select(cards::Card card);
  void SetState(ENCHANT_STATE state);
  void OnRefresh_Info();
  void SetEnchantButton();
  void SetEnchantAblity();
  void showPercent(float part);
  engine::Routine UpdateProgressBar(widget::ProgressBar& gauge, float target);
  engine::Routine OnButton_Enchant();
  engine::Routine writeName();
  engine::Routine enchant();
  Refusal whyNoMaterials() const;
  bool checkPayment(bool withPoints) const;  // tells the player what is lacking
  engine::Routine OnButton_Change_Enchant();
  void ShowResultEnchantEffect(const USER_ITEM_SKILL& skillInfo);

  using Part = items::Part;
  Part not_select_card_tip_{this, "not_select_card"}, drop_area_{this, "not_select_card/card"},
      emptyLabel_{this, "label_empty"}, btn_Desc_Info_{this, "btn_start_deck_desc"};
  Part selected_card_tip_{this, "select_card"}, cardPlace_{this, "select_card/PI_SKILL"},
      abilities_{this, "select_card/abilities"}, listedAbilities_{this, "select_card/ScrollView"},
      progress_{this, "select_card/progress"}, naming_{this, "select_card/select_ranker_material"},
      effect_enchant_complete_{this, "select_card/progress/skillcard_full"};
  // The first gauge holds the card's real experience, the second a preview with the chosen
  // materials added. Both share one percent label, which follows whichever moved last.
  Bound<widget::ProgressBar> enchant_exp_gauge_{this, "select_card/progress/gauge"},
      exam_exp_gauge_{this, "select_card/progress/exam_gauge"};
  Bound<widget::Label> enchant_exp_label_{this, "select_card/progress/gauge/lblMileage"},
      bonus_material_value_{this, "select_card/progress/bonus_material_label"},
      enchant_change_count_off_{this, "btn_select_card_group/btn_reinforce_off/label"};
  Bound<widget::Texture> bonus_material_icon_{this, "select_card/progress/bonus_material"};
  Rows<AbilityInfo> abilityList_{this, "select_card/ScrollView",
                                 "Prefab/GUI/Skill/SKILL_UI_ENCHANT_ABILITY_LIST"};
  Part btn_reinforce_off_{this, "btn_select_card_group/btn_reinforce_off"};
  // btn_once_enchant_ is for a first enchant and for a name plate; the other two belong to a card
  // that has been enchanted already.
  PriceButton btn_reinforce_on_{this, "btn_select_card_group/btn_reinforce"},
      btn_once_enchant_{this, "btn_select_card_group/btn_once_enchant"},
      btn_ticket_{this, "btn_select_card_group/btn_effect"};

  ENCHANT_STATE state_ = ENCHANT_STATE::NOT_SELECT;
  // Empty until the first selection and kept when the player leaves the card, so state_ is what
  // tells whether a card is selected.
  cards::Card card_;
  // The routine that moves the preview gauge. It is ended before another starts or the gauge is
  // set directly, as two would pull it to different targets.
  engine::RoutineHandle update_exam_gauge_;
  // True while used-up materials are being played. It holds back OnBack and materialsChanged, and
  // has to be false again before OnRefresh_Info.
  bool isPlayingResult_ = false;
};
