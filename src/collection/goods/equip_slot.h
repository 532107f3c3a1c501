// One of the eight places for equipment ("frames/goods_slot").
#pragma once

#include "collection/goods/goods_panel.h"

class GoodsEquipSlot : public engine::Component {
 public:
  void show(int slot);  // what is worn there now; the two marks below are taken off
  void SetSelectable(bool isPossible) { goSelect_->setActive(isPossible); }
  void SetRestrict(bool isRestrict);
  void playEquip();

  // Opens the information about the piece in it, whose button calls `takeOff`. A closed slot is offered for
  // sale.
  void inspect(std::function<void()> takeOff) const;

 private:
  items::Part goEmpty_{this, "empty"}, goEquip_{this, "equip"}, goLock_{this, "lock"},
      goRestrict_{this, "restrict"}, goSelect_{this, "select"}, icon_{this, "equip/equip_goods"};
  Bound<widget::Label> name_{this, "equip/name", mayBeMissing},
      description_{this, "equip/desc", mayBeMissing};
  int index_ = 0;
};

// These two ask the server and tell the player when it is done. They return whether it is.
engine::Task<bool> takeOff(int slot);
engine::Task<bool> putOn(GoodsPtr goods, int slot);

namespace util {
void OpenGoodsSubSlot();  // offers the next closed slot for sale
}
