// The choice of a kind of items above a mall's list.
#pragma once

#include "items/icons/item_parts.h"

// Template "Prefab/BANNER_MALL_DROP_DOWN". The categories: all, characters, dice, equipment, skill cards.
class BannerMallDropDownCtrl : public engine::Component {
 public:
  void Initialize(size_t selected, std::function<void(size_t category)> chosen);
  void Refresh_DropDown(size_t eItemCategory);

 private:
  items::Part btnDownGo_{this, "btn_down"}, downGo_{this, "grid_down"}, beside_{this, "grid_down/beside"};
  Bound<widget::Label> btnDownLabel_{this, "btn_down/on"};
  BoundList<engine::Object> downGoList_{this, "grid_down/btn_{0..4}"};
};
