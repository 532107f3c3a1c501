// A skill book or another thing for pets, with the two steps of using it: to choose it, then to apply it.
#pragma once

#include "data/records/user_items.h"
#include "items/icons/item_parts.h"
#include "ui/rows.h"
#include "ui/ui_events.h"

class ITEM_pet_item_icon : public ListRow<USER_ITEM_OTHER> {
 public:
  void Show(const USER_ITEM_OTHER& item) override;
  void SetState(PetItemState state) const;
  void SetLock(bool isLock, const std::string& description) const;
  bool IsLock() const { return _lockObj->active(); }

  std::function<void()> OnClickSelected, OnClickApply;

 private:
  using Part = items::Part;
  Part icon_{this, "ItemInfo/PI_ALLTYPE"}, _defaultBg{this, "ItemInfo/BG"},
      _selectedBg{this, "ItemInfo/BG_2"}, _selectedButton{this, "ItemInfo/BG_2/btn_choice"},
      _applyButton{this, "ItemInfo/BG_2/btn_application"}, _lockObj{this, "ItemInfo/lock"};
  Bound<widget::Label> _itemName{this, "ItemInfo/ItemName/lblItemName"},
      _itemCount{this, "ItemInfo/item_count/label"}, _lockLabel{this, "ItemInfo/lock/desc_Lock"};
};
