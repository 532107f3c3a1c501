// A part that a recipe or a collection asks for: how much of it there is, and how much it takes.
#pragma once

#include "data/records/rows_collection.h"
#include "items/icons/item_parts.h"
#include "ui/rows.h"

struct CraftMaterial {
  MAKE_ITEM_PARTS_INFO part;
  int64_t owned = 0;
};

// Template "Prefab/GUI/Complete/COMPLETE_ITEM_LIST".
class COMPLETE_complete_item : public ListRow<CraftMaterial> {
 public:
  void Show(const CraftMaterial& material) override;
  void SetName(std::string_view name) { ui_label_item_name_->setText(name); }
  void SetLevel(int32_t level);
  void SetCount(int64_t current_count, int64_t max_count);

  // After `delay` seconds shows with sparks how much there is now. `StopEffect` shows it at once, and ends the
  // sparks.
  void PlayEffect(double delay, int64_t owned);
  void StopEffect();

 private:
  engine::Routine StartRewardEffect(double delay);
  void OnButton_btn_view() const;

  items::Part go_item_deactive_{this, "img_off"}, go_item_level_{this, "info_level"},
      go_select_{this, "select"}, go_btn_view_{this, "btn_view"}, go_water_mark_{this, "water_mark"},
      icon_{this, "PI_ALLTYPE"}, ui_effect_reward_{this, "eff_complete_list_sub"};
  Bound<widget::Label> ui_label_item_level_{this, "info_level/Label"},
      ui_label_item_name_{this, "info_name/Label"}, ui_label_item_count_{this, "num/Label"};
  MAKE_ITEM_PARTS_INFO part_info_;
  std::optional<int64_t> ownedNow_;  // while `PlayEffect` is under way
};
