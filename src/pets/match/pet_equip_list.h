// The list that slides out before a match, to choose who comes along. It asks nothing of the server: its
// owner hears the choice, and tells it who is equipped then.
#pragma once

#include "pets/pet_icon.h"

class UIPetEquipList : public engine::Component {
 public:
  engine::Vec3 from, to;  // the list's hidden place, and its place on the screen
  float duration = 0.25f;
  std::function<void(int64_t petSeq)> OnPetEquip;

  void Initialize(std::vector<USER_PET_INFO> ready, int64_t equippedSeq);  // -1 for none
  void UpdateContent(int64_t equippedSeq);
  void SetVisible(bool isVisible);
  bool IsVisible() const { return isVisible_; }
  void fields(engine::FieldVisitor& f) override {
    f("from", from);
    f("to", to);
    f("duration", duration);
  }

 private:
  engine::Routine TogglePetInfoPopup(bool isVisible);
  void OnClickInfo(const USER_PET_INFO& pet);

  Rows<ITEM_pet_icon> rows_{this, "ScrollView", ITEM_pet_icon::templatePath};
  items::Part close_{this, "btn_close"}, empty_{this, "empty"};
  int64_t equippedPetSeq_ = -1, selected_ = -1;
  bool isVisible_ = false;
};
