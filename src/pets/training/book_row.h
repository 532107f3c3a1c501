// A skill book, with the two steps of using it: to choose it, then to apply it.
#pragma once

#include "data/records/user_items.h"
#include "items/icons/item_parts.h"
#include "pets/shared/pet_events.h"
#include "ui/rows.h"

class ITEM_pet_item_icon : public ListRow<USER_ITEM_OTHER> {
 public:
  void Show(const USER_ITEM_OTHER& item) override;
  void SetState(PetItemState state) const;
  void SetLock(bool isLock, const std::string& description) const;

  std::function<void()> OnClickSelected, OnClickApply;

 private:
  using Part = items::Part;
  Part icon_{this, "ItemInfo/PI_ALLTYPE"}, defaultBg_{this, "ItemInfo/BG"},
      selectedBg_{this, "ItemInfo/BG_2"}, selectedButton_{this, "ItemInfo/BG_2/btn_choice"},
      applyButton_{this, "ItemInfo/BG_2/btn_application"}, lockObj_{this, "ItemInfo/lock"};
  Bound<widget::Label> itemName_{this, "ItemInfo/ItemName/lblItemName"},
      itemCount_{this, "ItemInfo/item_count/label"}, lockLabel_{this, "ItemInfo/lock/desc_Lock"};
};
