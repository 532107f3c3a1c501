// The choice of a kind of items above a mall's list.
#pragma once

#include "items/icons/item_parts.h"

// Template "Prefab/BANNER_MALL_DROP_DOWN". The categories: all, characters, dice, equipment, skill cards.
class BannerMallDropDownCtrl : public engine::Component {
 public:
  void Initialize(size_t selected, std::function<void(size_t category)> chosen);
  void Refresh_DropDown(size_t eItemCategory);

 private:
  items::Part _btnDownGo{this, "btn_down"}, _downGo{this, "grid_down"}, beside_{this, "grid_down/beside"};
  Bound<widget::Label> _btnDownLabel{this, "btn_down/on"};
  BoundList<engine::Object> _downGoList{this, "grid_down/btn_{0..4}"};
};
