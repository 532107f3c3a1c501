// The tab of the pet screen on which a pet learns what it can say in a match: one thing for each of the three
// occasions.
#pragma once

#include "pets/lobby_pet.h"
#include "pets/pet_list.h"
#include "pets/pet_slots.h"
#include "pets/sort_buttons.h"

struct PET_DATA;
struct PET_LANG_INFO;

// A language that is owned, and how many of it.
class ITEM_pet_inventory_lang : public ListRow<USER_ITEM_OTHER> {
 public:
  void Show(const USER_ITEM_OTHER& item) override;
  void SetSelected(bool isSelected) const {
    selectedBg_->setActive(isSelected);
    normalBg_->setActive(!isSelected);
  }

 private:
  items::Part normalBg_{this, "ItemInfo/BG"}, selectedBg_{this, "ItemInfo/BG_2"};
  Bound<widget::Label> name_{this, "ItemInfo/ItemName/lblItemName"},
      count_{this, "ItemInfo/item_count/label"};
  Bound<widget::Sprite> icon_{this, "ItemInfo/icon"};
};

// The left half of the tab: the chosen pet and what it says.
class UIPetLangInfo : public GUIPetChildPanel {
 public:
  std::function<void()> DetachPetSubject;

  void Initialize() override;
  void Release() override { SelectPet(0); }
  void UpdateContent() override;
  void OnEquipLang(int32_t equipSlotIdx);

 private:
  void SetEmpty(bool isEmpty);
  void showFigure(const PET_DATA& kind);
  void SetLangSlot(const USER_PET_INFO& pet) const;
  void OnClickSlot(int32_t langType) const;

  using Part = items::Part;
  Part emptyObj_{this, "left_stat_skill_info/empty"},
      slotObj_{this, "left_stat_skill_info/pet_info/PET_INFO"},
      petRootObj_{this, "left_stat_skill_info/pet_info/PET_INFO/ItemInfo/pet_icon/hatch_state/pet"},
      goPetInfo_{this, "left_stat_skill_info/pet_info/info_desc"},
      close_{this, "left_stat_skill_info/pet_info/PET_INFO/ItemInfo/btn_close"},
      guide_{this, "left_stat_skill_info/btn_guide"};
  Bound<widget::Label> lblInfoDesc_{this, "left_stat_skill_info/info_desc"},
      petName_{this, "left_stat_skill_info/pet_info/info_desc/Label_pet_name"},
      petLevel_{this, "left_stat_skill_info/pet_info/info_desc/lv/level"},
      petPropensity_{this, "left_stat_skill_info/pet_info/info_desc/propensity"};
  BoundList<engine::Object> slots_{this, "left_stat_skill_info/slots/{support,defence,attack}"};
  PetFigures figures_;
};

class GUIPet_Lang : public GUIPetChildPanel, public PetScreenTypes {
 public:
  void created() override;
  void Initialize() override;
  void Release() override;
  void SelectPet(int64_t seq) override;
  void OnShow() override;
  void OnHide() override { SelectPet(0); }
  void UpdateContent() override;

 private:
  void showLists();
  void OnEquipLang(int32_t equipSlotIdx);
  void OnItemSelected(const USER_ITEM_OTHER& item);
  void orderLanguages(bool isDescending, bool byType);

  using Part = items::Part;
  Part pets_{this, "right_pet_info"}, languages_{this, "right_lang"},
      inventoryPetCount_{this, "right_pet_info/tab/pet_count"}, byLevel_{this, "right_pet_info/tab/btn_Sort"},
      byKind_{this, "right_pet_info/tab/btn_Latest"}, byType_{this, "right_lang/tab/btn_Sort"},
      byId_{this, "right_lang/tab/btn_Latest"};
  Bound<widget::Label> count_{this, "right_pet_info/tab/pet_count/value"},
      countMax_{this, "right_pet_info/tab/pet_count/max"};
  Rows<ITEM_pet_inventory_lang> rows_{this, "right_lang/scroll_view", "Prefab/GUI/Pet/PET_INVENTORY_LANG",
                                      "right_lang/empty_desc"};
  engine::Ref<UIPetHouseInventory> petInventory_;
  engine::Ref<UIPetLangInfo> info_;
  PetSortButtons sortedPet_, sortedLang_;
  int64_t selected_ = 0;  // the item's serial number
};
