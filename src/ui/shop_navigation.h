// Nothing in the game uses this: take DirectMoveManager (ui/direct_move_manager.h).
//
// The tray at the bottom edge of the shops, which leads from one to the other:
//
//   ShopNavigation::Create(object())->Initialize(0.2F, SHOP_NAVI_STATE::SHOP_CASH);
#pragma once

#include "ui/bound.h"

struct SHOP_NAVI_STATE {
  // clang-format off
  enum Type : int32_t { NONE, SHOP_CASH, RIZODUV, CHARACTER, SKILL, DICE_DUST, GOODS, POWDER_MALL, LUXURY, SHOP_TOPAZ };
  // clang-format on
};

class ShopNavigation : public engine::Component {
 public:
  static engine::Ref<ShopNavigation> Create(engine::Object& parent);

  void Initialize(float waitSec, SHOP_NAVI_STATE::Type state);  // shows the tray after so long
  void SetNavigationBtnOn(SHOP_NAVI_STATE::Type state);         // the shop that the player is in

 private:
  engine::Routine show(float waitSec);
  void RefreshLevelLock();
  void leaveFor(int32_t shop) const;

  Bound<engine::Object> anchor_{this, "AnchorBottom"};
  Bound<engine::Object> goPivot_{this, "AnchorBottom/pivot"};
  Bound<engine::Object> goBtn_{this, "AnchorBottom/pivot/menu"};
  Bound<engine::Object> goodsLock_{this, "AnchorBottom/pivot/menu/btn_goods/level_lock"};
  Bound<engine::Object> topazLock_{this, "AnchorBottom/pivot/menu/btn_topaz/level_lock"};
  SHOP_NAVI_STATE::Type state_ = SHOP_NAVI_STATE::NONE;
  bool isExistTopazItem_ = false;
};
