// An item of the hardcore mode in the list of those that may be put into the slots.
#pragma once

#include "data/records/kinds.h"
#include "items/icons/item_parts.h"
#include "modes/hardcore/hardcore_slots.h"
#include "ui/rows.h"

class ITEM_hardcoretype_icon : public ListRow<HardcoreItem> {
 public:
  static constexpr const char* templatePath = "Prefab/GUI/Hardcore/ITEM_HARDCORETYPE_ICON";
  enum class Choice { none, thisOne, anotherOne };  // of the item that waits for a slot

  void Show(const HardcoreItem& item) override;
  void mark(Choice choice);

 private:
  void showFace(ItemKind itemType, int32_t id);

  items::Part goEquip_{this, "equipped"}, goLock_{this, "hardcore"}, goSelect_{this, "frame_select"},
      goUnSelect_{this, "dimed"}, view_{this, "btn_view"};
  Bound<widget::Texture> texItem_{this, "item/img"};
  Bound<widget::Label> lblName_{this, "item/name/Label"}, price_{this, "hardcore/cell/label"};
};
