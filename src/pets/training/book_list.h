// The skill books that are owned. One is looked at, then chosen, and applied once a slot was chosen for it.
#pragma once

#include "pets/pet_panel.h"
#include "pets/training/book_row.h"

class UIPetTraining_ItemInventory : public GUIPetChildPanel {
 public:
  int32_t SelectedItemId = -1;
  std::function<void()> OnItemClickCallback;
  std::function<std::string()> forgotten;  // the ability in the place that was chosen for the book

  void Initialize() override;
  void Release() override { ResetData(); }
  void UpdateContent() override { rows_.refresh(); }
  void OnShow() override;
  void OnHide() override { ResetData(); }

  void OrderByValue(bool detail);
  void OrderById(bool detail);
  void UpdateApplyButton() { changeState(PetItemState::Selected, PetItemState::Apply); }
  void UpdatePrevStateButton() { changeState(PetItemState::Apply, PetItemState::Selected); }
  void ResetItem() {
    state_ = PetItemState::None;
    rows_.refresh();
  }
  void ResetData();

 private:
  void order(bool detail, const auto& key);
  void changeState(PetItemState from, PetItemState to);
  void decorate(ITEM_pet_item_icon& row);
  void OnItemClick(const USER_ITEM_OTHER& item);
  void OnItemSelected(const USER_ITEM_OTHER& item);
  void OnItemApply(const USER_ITEM_OTHER& item);

  Rows<ITEM_pet_item_icon> rows_{this, "scroll_view", "Prefab/GUI/Pet/PET_SKILL_BOOK", "empty_desc"};
  items::Part selectedObj_{this, "select"}, skillDetailObj_{this, "skillbook_info"};
  Bound<widget::Label> trainingTimeLabel_{this, "skillbook_info/time/label_1"},
      skillDesc_{this, "skillbook_info/label"};
  int64_t selected_ = 0;  // the book's serial number
  PetItemState state_ = PetItemState::None;
};
