// The pets and eggs at the right of the pet screen's tabs. A tap on another one publishes EVENT_UPDATE_PET;
// the owner passes the choice back with `SelectPet` and `UpdateContent`.
#pragma once

#include "pets/pet_icon.h"
#include "pets/pet_panel.h"

class UIPetHouseInventory : public GUIPetChildPanel {
 public:
  PetScreenTypes::ItemState ItemState = PetScreenTypes::ItemState::House;

  void Initialize() override;
  void Release() override {}
  void UpdateContent() override;
  void show(std::vector<USER_PET_INFO> all) { rows_.set(std::move(all)); }
  void AddInventory(int64_t seq);  // at the end
  void OnShow() override;

  void SetNotify(bool isNotify) {
    isNotify_ = isNotify;
    rows_.refresh();
  }

  // --- the pet that is taken along comes first, then those that wait for the player: hatched eggs, but not
  // by `Latest`, and finished trainings, but not by `Status`. `detail`: the greatest value first
  void OrderByLevel(bool detail, int32_t tabType);
  void OrderByStamina(bool detail);
  void OrderByLatest(bool detail);
  void OrderByStatus(bool detail);
  void OrderByTutorial();  // eggs first, the next to hatch at the top

 private:
  std::vector<USER_PET_INFO> current() const;  // the listed pets with their present values
  void order(const auto& key);

  Rows<ITEM_pet_icon> rows_{this, "scroll_view", ITEM_pet_icon::templatePath, "empty_desc"};
  items::Part empty_{this, "empty_desc"};
  bool isNotify_ = false;
};
