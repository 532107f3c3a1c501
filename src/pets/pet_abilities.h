// What a pet can do: its basic ability, and one line for each further slot.
#pragma once

#include "items/icons/item_parts.h"
#include "pets/pet_panel.h"
#include "pets/shared/pet_events.h"
#include "ui/rows.h"

struct PET_ABILITY_DATA;

// An ability of the level that the pet has, with all that adds to its value. Slot 0 is the basic one.
struct PetAbility {
  PetAbility(const USER_PET_INFO& pet, int32_t slot);
  const PET_ABILITY_DATA* row = nullptr;
  int64_t value = 0;
};

// A line about one ability. The row's item is the number of the slot.
class UIAbilityItem : public ListRow<int32_t> {
 public:
  static constexpr const char* smallPath = "Prefab/GUI/Pet/ITEM_PET_ABILITY_ITEM";
  static constexpr const char* largePath = "Prefab/GUI/Pet/ITEM_PET_ABILITY_SELECT_ITEM";

  void Show(const int32_t& slot) override;
  void tell(const std::string& title, const std::string& value = {}) const;
  void tell(const PetAbility& ability) const;  // shows nothing for an ability without a row
  void SetSelected(bool isSelected) const { items::show(selected_, isSelected); }

 private:
  items::Part basic_{this, "bg"}, further_{this, "addSkillBg"}, typeBox_{this, "box_skill_type"},
      selected_{this, "tap_on", mayBeMissing};
  Bound<widget::Label> type_{this, "box_skill_type/Label"}, title_{this, "Label_skill"},
      value_{this, "Label_skill/Label_number"};
};

// One line about a further ability: how good it is, and what it does. Nothing in the game uses it: take UIAbilityItem.
class ITEM_pet_addtional_ability : public engine::Component {
 public:
  int32_t Index = 0;
  void SetAdditionalGrade(const std::string& grade) const { additionalLabel_->setText(grade); }
  void SetDescription(const std::string& description) const { description_->setText(description); }

 private:
  Bound<widget::Label> additionalLabel_{this, "grade"}, description_{this, "description"};
};

// All slots of its kind, also those that are still closed.
class UIPetAbilityList : public GUIPetChildPanel {
 public:
  std::string Prefab;  // of the rows: one of UIAbilityItem; set before `Initialize`

  void Initialize() override;
  void Release() override {}
  void UpdateContent() override;

 private:
  bool isEgg() const;  // true also without a pet
  void describe(const UIAbilityItem& row) const;

  items::Part baseAbilityObj_{this, "base_ability"};
  std::optional<Rows<UIAbilityItem>> rows_;
};

// The open slots. While a skill book is being used the player chooses one of them, which publishes
// EVENT_TRAINING_PET_SKILL.
class UIPetAbilityListAdditional : public GUIPetChildPanel {
 public:
  PetItemState State = PetItemState::None;
  int32_t SelectedSlot = -1;

  void Initialize() override;
  void Release() override {
    SelectPet(0);
    ResetItem();
  }
  void UpdateContent() override;
  void OnHide() override { ResetItem(); }

  int32_t SelectedAbilityId() const;  // -1 without a choice, 0 for an empty slot
  // The further slots that are open. One that needs no intelligence doesn't count here.
  int32_t EnableSlotCount() const;
  void ResetItem();

  // --- what lies below the dimmed layer looks closed; a tap on it is refused
  void UpdateBaseAbilityPanel(int32_t depth) const { basePanel_->setDepth(depth); }
  void UpdateAdditionalAbilityPanel(int32_t depth) const { listPanel_->setDepth(depth); }
  void ResetPanelDepth() const;

 private:
  void OnItemClick(int32_t slot);
  void describe(const UIAbilityItem& row) const;
  void refresh();

  items::Part baseAbilityObj_{this, "base_ability/row"};
  Bound<widget::Panel> basePanel_{this, "base_ability"}, listPanel_{this, "ScrollView_add_skill"};
  Rows<UIAbilityItem> rows_{this, "ScrollView_add_skill", UIAbilityItem::largePath};
  std::optional<std::pair<int32_t, int32_t>> defaultDepth_;
};
