// A pet or an egg as a row of a list, and alone in popups. It tells by itself how long an egg, a training or a
// lesson still takes.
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

std::string petNameOf(const USER_PET_INFO& pet);  // its nickname, or that of its kind; of an egg its kind

class ITEM_pet_icon : public ListRow<USER_PET_INFO> {
 public:
  using ItemState = PetScreenTypes::ItemState;

  void Show(const USER_PET_INFO& pet) override { Initialize(pet); }
  void Initialize(const USER_PET_INFO& petInfo);
  void SetState(ItemState state);
  void SetEquipLabel(bool isEquipped) { _equipLabelObj->setActive(isEquipped); }
  void SetSelected(bool isSelected);
  bool IsSelected() const { return _selectedObj->active() || _equipSelectedObj->active(); }
  void SetNotify(bool isNew) { items::show(_newObj, isNew); }
  int64_t PetSeq() const { return _data.seq; }

  std::function<void()> OnEquipCallback, OnInfoCallback;  // the buttons of the state `Equip`

 private:
  void UpdateContent();
  void countTo(const items::Part& block, Countdown& time, int64_t end, const char* finished);

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Bound<widget::Texture> _icon{this, "ItemInfo/icon"};
  Label _name{this, "ItemInfo/ItemName/lblItemName"}, _level{this, "ItemInfo/Lv/level"},
      _remainCompletedLabel{this, "learn_complete/label"};
  Part _levelObj{this, "ItemInfo/Lv"}, _hatchTimeObj{this, "pet_egg"},
      _skillEducationTimeObj{this, "skill_learn"}, _statusEducationTimeObj{this, "stat_learn"},
      _remainCompletedObj{this, "learn_complete"}, _equipLabelObj{this, "ItemInfo/state_equip"};
  Countdown _hatchTime{this, "pet_egg/time"}, _skillEducationTime{this, "skill_learn/time"},
      _statusEducationTime{this, "stat_learn/time"};

  struct StateInfoItem {
    StateInfoItem(engine::Component* row, const std::string& root)
        : Root{row, root}, Stamina{row, root + "/stamina/label"}, StatusOrHeart{row, root + "/point/label"} {}
    Part Root;
    Label Stamina, StatusOrHeart;
  };
  StateInfoItem _houseItem{this, "ItemInfo/bottom_info_house"},
      _educationItem{this, "ItemInfo/bottom_info_learn"};
  Part _langItem{this, "ItemInfo/bottom_info_lang"};
  PetLangMarks languages_{this, "ItemInfo/bottom_info_lang/"};

  Part _selectedObj{this, "ItemInfo/tap_on"}, _bg{this, "ItemInfo/BG"}, _infoButtonObj{this, "ItemInfo/BG_2"},
      _equipSelectedObj{this, "ItemInfo/BG_2/tap_on"}, equip_{this, "ItemInfo/BG_2/btn_equip"},
      info_{this, "ItemInfo/BG_2/btn_change"}, _newObj{this, "new", mayBeMissing};
  USER_PET_INFO _data;
  ItemState _state = ItemState::House;
};
