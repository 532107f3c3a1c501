// An imprint as it is shown wherever an item has one ("frames/imprint_info").
#pragma once

#include "data/records/rows_imprint.h"
#include "items/icons/item_parts.h"

const IMPRINT_MATERIAL_INFO* imprintMaterial(int32_t id);  // none for an id that the table lacks
const IMPRINT_RARE_INFO* imprintRarity(const IMPRINT_MATERIAL_INFO& material);

// "icon_frame": the picture of a material, and its rarity.
class ImprintIcon {
 public:
  explicit ImprintIcon(engine::Component* owner) : owner_(owner) {}
  void show(const IMPRINT_MATERIAL_INFO* material) const;

 private:
  engine::Component* owner_;
  Bound<widget::Texture> picture_{owner_, "icon_frame/ico_ticket"};
  Bound<widget::Sprite> gradeMark_{owner_, "icon_frame/grade_mark"};
  Bound<widget::Label> gradeName_{owner_, "icon_frame/grade_mark/Label"};
};

class GoodsImprintInfo : public engine::Component {
 public:
  static constexpr int32_t changedInMatch = 1000;  // added to a level, which is then shown in red

  void Initialize(int32_t imprintID, int32_t imprintLevel);
  // Shows the imprint without the text about its level's colour.
  void preview(const IMPRINT_MATERIAL_INFO* material, int32_t level);

 private:
  ImprintIcon icon_{this};
  Bound<widget::Label> name_{this, "imprint/name"}, level_{this, "imprint/lv"},
      description_{this, "imprint/label"}, ability_{this, "count/count"};
};
