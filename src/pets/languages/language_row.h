#pragma once

#include "data/records/user_items.h"
#include "items/icons/item_parts.h"
#include "ui/rows.h"

class ITEM_pet_inventory_lang : public ListRow<USER_ITEM_OTHER> {
 public:
  void Show(const USER_ITEM_OTHER& item) override;
  void SetSelected(bool isSelected) const {
    _selectedBg->setActive(isSelected), _normalBg->setActive(!isSelected);
  }

 private:
  items::Part _normalBg{this, "ItemInfo/BG"}, _selectedBg{this, "ItemInfo/BG_2"};
  Bound<widget::Label> _name{this, "ItemInfo/ItemName/lblItemName"},
      _count{this, "ItemInfo/item_count/label"};
  Bound<widget::Sprite> _icon{this, "ItemInfo/icon"};
};
