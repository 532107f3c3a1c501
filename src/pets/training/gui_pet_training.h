// The tab of the pet screen on which a pet is trained, or taught by a skill book.
#pragma once

#include "pets/pet_abilities.h"
#include "pets/pet_list.h"
#include "pets/pet_status.h"
#include "pets/sort_buttons.h"
#include "pets/training/book_list.h"
#include "pets/training/status_panel.h"

struct PET_ITEM_DATA;

// The left half of the tab: the chosen pet, and what to do with it.
class UIPetTrainingInfo : public GUIPetChildPanel, public PetScreenTypes {
 public:
  std::function<void(PetTrainingState)> TrainingState;
  std::function<void()> CancelTrainingSubject, DetachPetSubject;
  std::function<void(bool isEmpty)> EmptyPanel;

  void Initialize() override;
  void Release() override { SelectPet(0); }
  void UpdateContent() override;

  void SetSkillSelectedVisible(bool isShown) const { skillSelectedBg_->setActive(isShown); }
  void SetBaseSkillGuideVisible(bool isShown) const { skillSelectedGuide_->setActive(isShown); }
  void SetAddedSkillGuideVisible(bool isShown) const { addSkillSelectedGuide_->setActive(isShown); }
  int32_t PanelDepth() const { return dimmed_->depth(); }

 private:
  void SetEmpty(bool isEmpty);
  void OnTrainingClick(PetTrainingState state);

  using Part = items::Part;
  Part emptyObj_{this, "left_stat_skill_info/empty"},
      emptySlotObj_{this, "left_stat_skill_info/pet_info/slot"},
      slotObj_{this, "left_stat_skill_info/pet_info/PET_INFO"},
      skillSelectedBg_{this, "left_stat_skill_info/box_disable"},
      skillSelectedGuide_{this, "left_stat_skill_info/skill_select_guide"},
      addSkillSelectedGuide_{this, "left_stat_skill_info/add_skill_select_guide"},
      statusButtonLock_{this, "left_stat_skill_info/btn_stat/box_disable"},
      skillButtonLock_{this, "left_stat_skill_info/btn_skill/box_disable"},
      status_{this, "left_stat_skill_info/btn_stat"}, skill_{this, "left_stat_skill_info/btn_skill"},
      close_{this, "left_stat_skill_info/pet_info/PET_INFO/ItemInfo/btn_close"},
      cancel_{this, "left_stat_skill_info/box_disable/select_guide_cancel"},
      guide_{this, "left_stat_skill_info/btn_guide"};
  Bound<widget::Panel> dimmed_{this, "left_stat_skill_info/box_disable"};
  Bound<widget::Texture> icon_{this, "left_stat_skill_info/pet_info/PET_INFO/ItemInfo/icon"};
  Bound<widget::Label> petName_{this, "left_stat_skill_info/pet_info/PET_INFO/ItemInfo/ItemName/lblItemName"};
  PetTrainingState currentTrainingState_ = PetTrainingState::None;
  std::optional<bool> isEmpty_;
};

class GUIPet_Training : public GUIPetChildPanel, public PetScreenTypes {
 public:
  void created() override;
  void Initialize() override;
  void Release() override;
  // A pet that is still learning isn't selected: the player is asked whether to finish that now.
  void SelectPet(int64_t seq) override;
  void OnShow() override { UpdateContent(); }  // another tab may have renamed or fed a pet
  void OnHide() override;
  void UpdateContent() override;

 private:
  void UpdateTraining(PetTrainingState state);
  void OnSelectedSkill(PetItemState state);
  void OnSlotChosen();
  void UpdateSkillState(PetItemState state);
  void ResetTrainingSkill();
  void OnTrainingStarted();
  void OnUpdateInventory(const EVENT_UPDATE_PET_INVENTORY& event);
  void RefreshBooks();
  void UpdateEmptyPanel(bool isEmpty);
  const PET_ITEM_DATA* book() const;

  using Part = items::Part;
  Part pets_{this, "right_pet_info"}, books_{this, "right_skill_book"}, statusPanel_{this, "right_stat_info"},
      abilities_{this, "left_stat_skill_info/skill"}, condition_{this, "left_stat_skill_info/stat"},
      inventoryPetCount_{this, "right_pet_info/tab/pet_count"}, byLevel_{this, "right_pet_info/tab/btn_Sort"},
      byPoints_{this, "right_pet_info/tab/btn_Latest"}, byId_{this, "right_skill_book/tab/btn_Sort"},
      byValue_{this, "right_skill_book/tab/btn_Latest"};
  Bound<widget::Label> count_{this, "right_pet_info/tab/pet_count/value"},
      countMax_{this, "right_pet_info/tab/pet_count/max"};

  engine::Ref<UIPetHouseInventory> petInventory_;
  engine::Ref<UIPetTraining_ItemInventory> itemInventory_;
  engine::Ref<UIPetTraining_Status> educationStatus_;
  engine::Ref<UIPetTrainingInfo> info_;
  engine::Ref<UIPetAbilityListAdditional> abilityAdditional_;
  engine::Ref<UIPetStatusAdditional> statusAdditional_;
  PetSortButtons sortedState_, sortedItemState_;
  PetItemState skillState_ = PetItemState::None;
};
