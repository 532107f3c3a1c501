// Food, a toy, a skill book or a language, with how many there are. Its buttons show while it is selected.
#pragma once

#include "data/records/user_items.h"
#include "items/icons/item_parts.h"
#include "ui/rows.h"

class ITEM_pet_inventory_item : public ListRow<USER_ITEM_OTHER> {
 public:
  void Show(const USER_ITEM_OTHER& item) override { Initialize(item); }
  void Initialize(const USER_ITEM_OTHER& item);
  void SetUseItem(bool isUse);  // a button to use it, or one to sell it
  void SetSelected(bool isSelected);
  void MarkAsFavourite() { _name->setColor(engine::Color::hex(0x00A651FF)); }

  std::function<void()> OnSellClick, OnUsedClick;

 private:
  void OnViewInfo() const;

  using Part = items::Part;
  Part _bg{this, "ItemInfo/BG"}, _selectedBg{this, "ItemInfo/BG_2"}, view_{this, "ItemInfo/BG_2/btn_choice"},
      sell_{this, "ItemInfo/BG_2/btn_sell"}, use_{this, "ItemInfo/BG_2/btn_use"};
  Bound<widget::Label> _name{this, "ItemInfo/ItemName/lblItemName"}, _count{this, "ItemInfo/item_count/label"};
  Bound<widget::Texture> _icon{this, "ItemInfo/icon"};
  Bound<widget::Sprite> _spIcon{this, "ItemInfo/spIcon"};
  USER_ITEM_OTHER _data;
  engine::Color _defaultColor;
  bool _initialized = false;
};

std::string petItemNameOf(const USER_ITEM_OTHER& item);
