#pragma once

#include "data/records/user_items.h"
#include "items/icons/item_parts.h"
#include "ui/rows.h"

class ITEM_pet_inventory_lang : public ListRow<USER_ITEM_OTHER> {
 public:
  void Show(const USER_ITEM_OTHER& item) override;
  void SetSelected(bool isSelected) const {
    selectedBg_->setActive(isSelected), normalBg_->setActive(!isSelected);
  }

 private:
  items::Part normalBg_{this, "ItemInfo/BG"}, selectedBg_{this, "ItemInfo/BG_2"};
  Bound<widget::Label> name_{this, "ItemInfo/ItemName/lblItemName"},
      count_{this, "ItemInfo/item_count/label"};
  Bound<widget::Sprite> icon_{this, "ItemInfo/icon"};
};
