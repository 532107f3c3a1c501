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
  void MarkAsFavourite();  // of the pet that it is for, which likes its own toy more than others do

  std::function<void()> OnSellClick, OnUsedClick;

 private:
  void OnViewInfo() const;

  using Part = items::Part;
  Part bg_{this, "ItemInfo/BG"}, selectedBg_{this, "ItemInfo/BG_2"}, view_{this, "ItemInfo/BG_2/btn_choice"},
      sell_{this, "ItemInfo/BG_2/btn_sell"}, use_{this, "ItemInfo/BG_2/btn_use"};
  Bound<widget::Label> name_{this, "ItemInfo/ItemName/lblItemName"},
      effect_{this, "ItemInfo/ItemName/effect"}, count_{this, "ItemInfo/item_count/label"};
  Bound<widget::Texture> icon_{this, "ItemInfo/icon"};
  Bound<widget::Sprite> spIcon_{this, "ItemInfo/spIcon"};
  USER_ITEM_OTHER data_;
  std::optional<engine::Color> defaultColor_;  // of the name, as the template has it
};

std::string petItemNameOf(const USER_ITEM_OTHER& item);
// How much of which value a pet needs for a skill book: 1 stamina, 2 agility, 3 intelligence.
std::string skillBookRestriction(int32_t restrictionStat, int32_t needed);
