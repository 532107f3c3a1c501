// A pet or an egg as a row of a list, and alone in popups. It tells by itself how long an egg, a training or
// a lesson still takes.
#pragma once

#include "data/records/pet_records.h"
#include "items/icons/item_parts.h"
#include "pets/pet_screen_types.h"
#include "ui/countdown.h"
#include "ui/rows.h"

// Which languages a pet speaks: "slots/support/on" and "off", and so on, below an object of a template.
class PetLangMarks {
 public:
  PetLangMarks(engine::Component* owner, const std::string& root, bool optional = false)
      : on_{owner, root + "slots/{support,defense,attack}/on", optional},
        off_{owner, root + "slots/{support,defense,attack}/off", optional} {}
  void show(const USER_PET_INFO& pet) const;

 private:
  BoundList<engine::Object> on_, off_;
};

class ITEM_pet_icon : public ListRow<USER_PET_INFO> {
 public:
  using ItemState = PetScreenTypes::ItemState;
  static constexpr const char* templatePath = "Prefab/GUI/Pet/PET_INVENTORY_ITEM";

  void Show(const USER_PET_INFO& pet) override { Initialize(pet); }
  void Initialize(const USER_PET_INFO& petInfo);
  void showAlone(const USER_PET_INFO& pet);  // in a popup
  void SetState(ItemState state);
  void SetEquipLabel(bool isEquipped) { equipLabelObj_->setActive(isEquipped); }
  void SetSelected(bool isSelected);
  bool IsSelected() const { return selectedObj_->active() || equipSelectedObj_->active(); }
  void SetNotify(bool isNew) { items::show(newObj_, isNew); }
  int64_t PetSeq() const { return data_.seq; }

  std::function<void()> OnEquipCallback, OnInfoCallback;  // the buttons of the state `Equip`

 private:
  void UpdateContent();
  void countTo(const items::Part& block, Countdown& time, int64_t end, const char* finished);

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Bound<widget::Texture> icon_{this, "ItemInfo/icon"};
  Label name_{this, "ItemInfo/ItemName/lblItemName"}, level_{this, "ItemInfo/Lv/level"},
      remainCompletedLabel_{this, "learn_complete/label"};
  Part levelObj_{this, "ItemInfo/Lv"}, hatchTimeObj_{this, "pet_egg"},
      skillEducationTimeObj_{this, "skill_learn"}, statusEducationTimeObj_{this, "stat_learn"},
      remainCompletedObj_{this, "learn_complete"}, equipLabelObj_{this, "ItemInfo/state_equip"};
  Countdown hatchTime_{this, "pet_egg/time"}, skillEducationTime_{this, "skill_learn/time"},
      statusEducationTime_{this, "stat_learn/time"};

  struct StateInfoItem {
    StateInfoItem(engine::Component* row, const std::string& root)
        : block{row, root}, stamina{row, root + "/stamina/label"}, points{row, root + "/point/label"} {}
    Part block;
    Label stamina, points;  // of its heart, or for its training
  };
  StateInfoItem houseItem_{this, "ItemInfo/bottom_info_house"},
      educationItem_{this, "ItemInfo/bottom_info_learn"};
  Part langItem_{this, "ItemInfo/bottom_info_lang"};
  PetLangMarks languages_{this, "ItemInfo/bottom_info_lang/"};

  Part selectedObj_{this, "ItemInfo/tap_on"}, bg_{this, "ItemInfo/BG"}, infoButtonObj_{this, "ItemInfo/BG_2"},
      equipSelectedObj_{this, "ItemInfo/BG_2/tap_on"}, equip_{this, "ItemInfo/BG_2/btn_equip"},
      info_{this, "ItemInfo/BG_2/btn_change"}, newObj_{this, "new", mayBeMissing};
  USER_PET_INFO data_;
  ItemState state_ = ItemState::House;
};
